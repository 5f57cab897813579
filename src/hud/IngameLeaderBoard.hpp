#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"

namespace PinewickRTNetClass {
struct NtShotLimitCountdown;
struct NtStrokeMoneyInfo;
}  // namespace PinewickRTNetClass

class Player;
class LeaderBoardEightUserView;
class LeaderBoardPracticeUserView;
class LeaderBoardUserView;
class LeaderboardBase;
class UiLeaderBoardUserProfile;
class UiObservingInfoFreeForAllTimerView;
class UiStrokeEffectMaker;
class UiTimerMask;

// Who plays, with how many shots, and who leads. What is shown, and how it follows the play, depends on the mode: a
// LeaderboardBase decides it.
class IngameLeaderBoard : public SingletonMono<IngameLeaderBoard> {
 public:
  // --- Rows, and what holds them: for players who take turns, for all at once, for practice
  Template<LeaderBoardUserView> userViewTemplate;
  Template<LeaderBoardEightUserView> eightUserViewTemplate;
  Template<LeaderBoardPracticeUserView> practiceUserViewTemplate;
  Ref<SceneObject> layoutGroup, layoutEightGroup, practiceRoot;
  std::map<std::int64_t, Ref<LeaderBoardUserView>> userViewContainer;  // by player

  Ref<UiLeaderBoardUserProfile> myProfile;  // the player's own panel
  Ref<Image> myRankFreeForAll;              // a badge, with a picture named by the rank
  SpriteAtlas resultAtlas;
  Ref<UiObservingInfoFreeForAllTimerView> timer;  // of the round
  Ref<UiTimerMask> uiTimerMask;                   // of another player's turn
  Ref<SceneObject> emoticonRoot;                  // greetings stand on it, above all rows
  Ref<Label> practiceTotalShotCount;
  Ref<UiStrokeEffectMaker> strokeEffect;
  FIELDS(userViewTemplate, eightUserViewTemplate, practiceUserViewTemplate, layoutGroup, layoutEightGroup, practiceRoot,
         myProfile, myRankFreeForAll, resultAtlas, timer, uiTimerMask, emoticonRoot, practiceTotalShotCount,
         strokeEffect)

  IngameLeaderBoard();
  ~IngameLeaderBoard() override;

  // --- What the match tells
  void ChangeTargetShotCount(std::int64_t player);
  void TargetHoleOut(std::int64_t player, std::int32_t shots, std::int32_t milliseconds);
  // Shows a player's last count of shots, and that he is done with the hole.
  void ShowHoleOut(const Player& player);
  void TargetToLeaveOut(std::int64_t player);
  void SetTargetUserToPlaying(std::int64_t player);
  void UpdateDistanceToHole(std::int64_t player, float distance, bool isFinal);
  void ShowMyNearpinDist();
  // How much of the time has passed, 0 to 1, and how many seconds are left.
  void UpdateTimeMask(float share, float remaining);
  void InitShotLimitCountDown();
  void UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock);
  void TimeOver();
  Maybe<std::int32_t> ShotsBehindBest() const;
  // Gold passes between four players.
  void StartStrokeEffect(const PinewickRTNetClass::NtStrokeMoneyInfo& money);
  float GetStrokeDirectionTime() const { return 4.3f; }

  void ShowLeaderBoard(bool show) { SetActive(show); }
  void ShowTimerMask(bool show);
  // Watches a player who plays, when the own one has nothing to do.
  void ObserveTargetUser(std::int64_t player) const;

  // --- Places on it
  Vector3 GetProfilePos(std::int64_t player) const;
  Ref<SceneObject> GetPlayerEmoticonSpawnTr(std::int64_t player) const;
  Ref<SceneObject> GetLeaderBoardPosit(std::int64_t player) const;

  // --- For the boards of the modes
  LeaderBoardUserView& MakeRow() const;
  const Ref<SceneObject>& UserViewParent() const;

  void OnStart() override;
  void OnEnable() override;

 private:
  void makeBoard();

  std::unique_ptr<LeaderboardBase> _leaderboardData;  // none in a mode without a board
};
