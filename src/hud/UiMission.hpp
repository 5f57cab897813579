#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "match/ImpactType.hpp"
#include "protocol/BattleEnums.hpp"

namespace golf {
struct TbMission;
}
namespace PinewickRTNetClass {
struct UserInGameMissionResult;
}

// A mission of the match, with its reward.
class MissionView : public Component {
 public:
  static constexpr Color Cleared{1, 1, 1, 1}, Failed{1, 0, 0, 1};  // of a star

  Ref<Label> descriptionText, rewardGoldText;
  Ref<Image> star;
  Ref<Label> outcomeText;
  FIELDS(descriptionText, rewardGoldText, star, outcomeText)

  void Initialize(const std::string& description, const std::string& rewardGold);
  // On the board, colour and star show that the mission is decided.
  void MissionClear();
  void MissionFail();
  // In the alarm a word says it, and only a success has a star.
  void Tell(bool isClear);

 private:
  void decide(Color text, Color mark);
  void showStar(Color color);
};

// Tells how missions ended, and what they bring. The result screen uses it, too.
class UiMissionClearAlarm : public Component {
 public:
  std::vector<Ref<MissionView>> textLines{3};
  FIELDS(textLines)

  // With `resetOnDisable` the alarm shows itself, and forgets its lines when it is hidden.
  void AddText(bool isClear, const golf::TbMission& mission, bool resetOnDisable);
  void ResetBoard();
  void DirectionEnd() { SetActive(false); }

  void OnDisable() override;

 private:
  std::size_t _textCount = 0;
  bool _resets = true;
};

// The missions that a match carries: shows them, and judges the player's shots by them.
class UiMission : public SingletonMono<UiMission> {
 public:
  // Numbered as in the table of missions.
  ENUM_MEMBER(MissionType, std::int32_t, START, HOLE_IN, DISTANCE, SPIN, TERRAIN, SHOT, OVER_SHOT, PUTTING, APPROACH)
  ENUM_MEMBER(Moment, std::int32_t, Score = 1, Terrain, Fly)  // at which an outcome is told

  Ref<SceneObject> uiMissionBoard;
  std::vector<Ref<MissionView>> missionList{3};
  Ref<Button> uiMissionButton;              // opens and closes the board
  std::vector<Ref<Image>> missionStars{3};  // on the button, for each that is decided
  Ref<UiMissionClearAlarm> uiMissionClearAlarm;
  FIELDS(uiMissionBoard, missionList, uiMissionButton, missionStars, uiMissionClearAlarm)

  // Shows one mission after the other. Ends at once where there are none.
  void StartMissionDirection(Callback<> whenOver, bool isNearPin);

  // --- What the player's shot was
  void CheckHoleInMIssion(PinewickRTNetClass::ParResult result);
  void CheckTerrainMission(PinewickRTNetClass::TERRAIN_TYPE surface);
  void CheckShotMission(golf::IMPACT_TYPE judgement);
  void ClearMission(MissionType type) { decide(type, true); }
  void FailMission(MissionType type) { decide(type, false); }
  // Tells the outcomes of that moment.
  void Announce(Moment moment);
  void MissionAlarmOff() { uiMissionClearAlarm->SetActive(false); }
  void ChangeMissionBoardState(bool isShown);

  // The outcome of a terrain mission with the ball at rest on this surface: true in the cup, false where the mission
  // forbids the ball to lie; nothing while the mission goes on.
  static Maybe<bool> JudgeTerrain(std::int32_t missionValue, PinewickRTNetClass::TERRAIN_TYPE surface);

  void OnWake() override;
  void OnStart() override;

 private:
  struct Mission {
    Ptr<golf::TbMission> Row;
    Ref<MissionView> View;
    Maybe<bool> Outcome;  // cleared or failed
    bool IsTold = false;
  };

  Routine start(Callback<> whenOver);
  void add(const PinewickRTNetClass::UserInGameMissionResult& mission);
  Mission* openMission(MissionType type);
  void decide(MissionType type, bool isClear);
  void hearShots();

  std::map<MissionType, Mission> _missions;
  std::int32_t _judgementCount = 0;  // shots that counted
  RoutineSlot _start;
  Subscription _alarm;
};
