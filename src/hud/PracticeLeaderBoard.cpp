/*
 * Adapts the competition board to practice, where one label tells the shots used and the shots
 * allowed. The label is written at the start, when the player's own count changes and when a hole
 * is finished, each time after the base class has done its part.
 */
#include "hud/PracticeLeaderBoard.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/PracticeResetButtonView.hpp"
#include "hud/UiLeaderBoardUserProfile.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/Player.hpp"
#include "match/RoundNews.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"

PracticeLeaderBoard::PracticeLeaderBoard(IngameLeaderBoard& board) : CompatitionLeaderBoard(board) {
  // Comes before showShots, which needs the limit; without the table row the default stays.
  if (const auto balance = TheTables().TbBalance()) _maxShot = balance->TRAINING_MODE_MAX_SHOT_COUNT;
  showShots();
  if (const auto reset = PracticeResetButtonView::Instance()) reset->SetActive(false);
  _intro = RoundNews::Instance().WhenGuideShown.Subscribe([this] {
    _board.UserViewParent()->SetActive(true);
    // Asked for again, since the button may have come or gone since the constructor ran.
    if (const auto reset = PracticeResetButtonView::Instance()) reset->SetActive(true);
  });
}

// Practice has no panel for the player himself: the count of shots says it all, and no clock runs.
void PracticeLeaderBoard::MakeLeaderBoardLayOut() {
  CompatitionLeaderBoard::MakeLeaderBoardLayOut();
  _mine->SetActive(false);
}

void PracticeLeaderBoard::showShots() const {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  const std::int32_t most = std::min(_maxShot, ShotsInPractice());
  // The lower limit counts: with 6 and 4, three shots read 3/4, and a fifth still reads 4/4.
  if (me) _board.practiceTotalShotCount->SetText(FormatText("{0}/{1}", std::min(me->ShotCount(), most), most));
}

void PracticeLeaderBoard::ChangeTargetShotCount(std::int64_t uid) {
  CompatitionLeaderBoard::ChangeTargetShotCount(uid);
  if (IsMyUid(uid)) showShots();
}

void PracticeLeaderBoard::TargetHoleOut(std::int64_t uid, std::int32_t shots, std::int32_t milliseconds) {
  CompatitionLeaderBoard::TargetHoleOut(uid, shots, milliseconds);
  showShots();
}
