#pragma once

#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "screens/competition/CourseGate.hpp"
#include "screens/competition/OwnRow.hpp"
#include "screens/competition/TournamentRanking.hpp"
#include "screens/competition/UiTournamentEnter.hpp"
#include "screens/competition/UiTournamentReset.hpp"
#include "screens/competition/UiTournamentRuleDetailBoard.hpp"
#include "screens/competition/UiTournamentStarRewardBoard.hpp"
#include "screens/competition/UiTournamentUserInfo.hpp"
#include "screens/progress/UiMissionRedDotManager.hpp"
#include "ui/ServerCountdown.hpp"

class UiTournamentRankButton;
namespace PinewickGame {
struct TournamentPlayInfoRes;
}

// Shows the player's own scores so far, and the way into the next match.
class UiTournamentMyInfo : public Component {
 public:
  Ref<UiTournamentGrid> grid;
  Ref<Button> playButton;
  Ref<Label> entryFee;  // the parameter "0" is the fee
  Ref<Image> progress;  // progress of the course's download
  Ref<Label> stateDescription;
  FIELDS(grid, playButton, entryFee, progress, stateDescription)

  void Initialize(const std::vector<std::int32_t>& scores, std::int32_t maxHoleCount);
  void SetTournamentGridForReward(const std::vector<std::int32_t>& scores, std::int32_t maxHoleCount);
  void OnClickPlayButton();

  void OnWake() override;

 private:
  static std::int32_t tour();
  static void SendBattleConnect();
  CourseGate _course;
  std::int32_t _fee = 0;
};

// The tournament for a player who is in the running step: the ranking, his own round, and what there is to win. This
// window also shows how a season has ended, to a player who hasn't seen that yet.
class UiTournamentRound : public Component {
 public:
  Ref<SceneObject> rewardMask;  // covers the lobby at the end of a season
  Ref<Image> stepIcon, tournamentIcon, leagueIcon;
  Ref<Label> stepText, remainTimeText;
  Ref<RecyclingList> rows;
  Template<UiTournamentRoundUserView> rowTemplate;
  Ref<UiTournamentMyInfo> myInfo;
  Ref<Button> prizesButton, starsButton, rulesButton;
  Ref<UiBasicRedDot> starsRedDot;
  Ref<Button> missionButton;
  Ref<UiMissionButtonRedDot> missionRedDot;
  Ref<UiTournamentResetButton> resetButton;
  Ref<UiTournamentRankButton> rankButton;
  Ref<Button> rankOkButton;
  Ref<UiTournamentEnterPopup> gradePopup;
  Ref<UiTournamentStarRewardBoard> starsPopup;
  Ref<UiTournamentUserInfo> playerPopup;
  Ref<UiTournamentResetBuyPopup> resetPopup;
  Ref<UiTournamentRuleDetailBoard> rulesPopup;
  FIELDS(rewardMask, stepIcon, tournamentIcon, leagueIcon, stepText, remainTimeText, rows, rowTemplate, myInfo,
         prizesButton, starsButton, rulesButton, starsRedDot, missionButton, missionRedDot, resetButton, rankButton,
         rankOkButton, gradePopup, starsPopup, playerPopup, resetPopup, rulesPopup)

  // Shows the running tournament. During a pre-season the regular season can be looked at, too.
  void Initialize(bool isPreSeasonHistory);
  // Shows how a season has ended. The callback runs when the player has seen it.
  void InitializeReward(Callback<> onClickRewardOkCallBack);

  Signal<> WhenTimeIsUp;

  void OnWake() override;
  void OnDisable() override;

 private:
  void ask();
  void showHeader(std::uint8_t step, std::uint8_t grade, std::int32_t season);
  void showTime();
  void take(const PinewickGame::TournamentPlayInfoRes& answer);
  void makeRoundView(const Maybe<std::vector<Maybe<PinewickCommon::TournamentPlayerRank>>>& ranks);
  void setMyData(const PinewickGame::TournamentPlayInfoRes& answer);
  void showPlayer(const UiTournamentUserInfo::Results& results, std::int64_t player);
  void showOwnResult(const UiTournamentUserInfo::Results& results);
  void whenReset();

  bool _isReward = false, _isPreSeason = false, _isHistory = false;
  bool _countsDown = false;    // whether the time until the end of the step is shown
  bool _awaitsResult = false;  // waits for the player's own scores, for the end of a season
  std::uint8_t _step = 0, _grade = 0;
  std::int32_t _season = -1;
  TournamentRankRow::List _ranking;
  OwnRow _ownRow;
  ServerCountdown _remaining;
  Callback<> _ok;
};
