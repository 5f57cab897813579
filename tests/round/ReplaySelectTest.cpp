#include <gtest/gtest.h>

#include "round/UIReplaySelect.hpp"
#include "support/Lobby.hpp"

TEST(ReplaySelect, KeepsAnOnlyHoleInTheMiddleWhenTheScreenIsTurned) {
  Lobby lobby;
  lobby.host.Folders.Content = "content";
  lobby.host.Assets = Assets(lobby.host.Folders);
  const Ref<UIReplaySelect> screen = Copy(*Templates::Find("Replay/UIReplaySelect")).Get<UIReplaySelect>();
  screen->SetPresets(PinewickCommon::ZRGameMode::ONE_VS_ONE, false);
  const auto& hole = RectTransform::Of(screen->mRoundDatas.front()->Object());
  for (const int width : {540, 1280, 540}) {
    lobby.host.Facts.ScreenWidth = width;
    lobby.stage.Frames();
    EXPECT_EQ(RectTransform::Of(*hole.Object().Parent()).Size(), hole.Size()) << width;
  }
}
