/*
 * Opens the replay selection from its template and checks the first entry, once for its place at
 * several screen widths and once for the text that stands where a score would be. The screen reads
 * its rounds from the shared ReplayFullDataManager.
 */
#include <gtest/gtest.h>

#include "match/ReplayFullData.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/UIReplaySelect.hpp"
#include "support/Lobby.hpp"
#include "tables/lookups/tblStringEx.hpp"

namespace {

struct ReplaySelect : testing::Test {
  ReplaySelect() {
    // The folder has to be set first, since the assets are built from it.
    lobby.host.Folders.Content = "content";
    lobby.host.Assets = Assets(lobby.host.Folders);
  }
  static Ref<UIReplaySelect> open() { return Copy(*Templates::Find("Replay/UIReplaySelect")).Get<UIReplaySelect>(); }

  Lobby lobby;
};

}  // namespace

TEST_F(ReplaySelect, KeepsAnOnlyHoleInTheMiddleWhenTheScreenIsTurned) {
  const Ref<UIReplaySelect> screen = open();
  screen->SetPresets(PinewickCommon::ZRGameMode::ONE_VS_ONE, false);
  const auto& hole = RectTransform::Of(screen->mRoundDatas.front()->Object());
  // The narrow width comes twice, to see the layout shrink again after it has grown.
  for (const int width : {540, 1280, 540}) {
    lobby.host.Facts.ScreenWidth = width;
    lobby.stage.Frames();
    // A parent as large as its only hole leaves no room at either side.
    EXPECT_EQ(RectTransform::Of(*hole.Object().Parent()).Size(), hole.Size()) << width;
  }
}

TEST_F(ReplaySelect, TellsNoScoreOfAHoleThatTheRivalHasWon) {
  const auto round = Ptr<golf::ReplayFullRoundData>::Make();
  round->mPlayComplete = Ptr<PinewickRTNetClass::NtPlayComplete>::Make();
  round->mPlayComplete->FinishType = PinewickRTNetClass::PlayCompleteType::LOSE_SCORE_OF_WINNER_PAR;
  // Has to be stored before open(), because this test hands the screen nothing itself.
  ReplayFullDataManager::Instance().mData.mRoundDatas.Emplace().Add(1, round);
  const Ref<UIReplaySelect> screen = open();
  lobby.stage.Frames();
  EXPECT_EQ(screen->mRoundDatas.front()->mRoundScoreInfo->Text(), GameText("GAME_RESULT_NOT_FINISHED"));
}
