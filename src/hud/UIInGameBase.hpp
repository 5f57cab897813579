#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

// Tells how far the aimed shot carries and what lies there.
class UICarryInfo : public Component {
 public:
  ENUM_MEMBER(SET_STATE, std::int32_t, CAM_MODE, SHOT_MODE, OPEN, CLOSE)
  void Toggle(SET_STATE) {}
  void Set([[maybe_unused]] float height, [[maybe_unused]] float distance, [[maybe_unused]] float ballBuffDistance,
           PinewickRTNetClass::TERRAIN_TYPE) {}
};

class Button;
class IngameLeaderBoard;
class UIBallSpin;
class UIHoleIcon;
class UIIngameTimer;
class UiBallMarkController;

// The root of what lies over the course during a match.
class UIInGameBase : public SingletonMono<UIInGameBase> {
 public:
  Ref<UICarryInfo> uiCarryInfo;
  Ref<UIHoleIcon> uiHoleIcon;
  Ref<UIIngameTimer> uiIngameTimer;
  Ref<IngameLeaderBoard> leaderBoard;
  Ref<UiBallMarkController> ballMarks;
  Ref<UIBallSpin> spin;
  FIELDS(uiCarryInfo, uiHoleIcon, uiIngameTimer, leaderBoard, ballMarks, spin)

  void WhenStartGame() {}
  void SetTutorialLayout() {}
  void ReceiveSetUpShot() {}
  void ShowMainUi([[maybe_unused]] bool show) {}
  void ShowClubInfoUI([[maybe_unused]] bool show) {}
  // The rules of practice, which go when they are touched. None where there is nothing to show.
  Ref<Button> InstantiatePracticeRuleIntroduce() { return nullptr; }

  void ShowViewButton([[maybe_unused]] bool show) {}
  void ShowHidingUi([[maybe_unused]] bool show) {}
  void ShowImpactDragUI([[maybe_unused]] bool show) {}
  void ShowPuttingDragUI([[maybe_unused]] bool show) {}
  void ShowSelectBagButton([[maybe_unused]] bool show) {}
  void ShowBallSpinUi([[maybe_unused]] bool show) {}
  void ShowBallFlyUI([[maybe_unused]] bool show) {}
  void ShowEmoticonButton([[maybe_unused]] bool show) {}
  void SetEndPosition() {}
  void ShowWindInfo([[maybe_unused]] bool show) {}
  void ShowBallDistance([[maybe_unused]] bool show) {}
  void ShowObservingUi([[maybe_unused]] bool show) {}
  void CantUseInObserveButton([[maybe_unused]] bool hide) {}
  void SetCurrentObservingUserUID([[maybe_unused]] std::int64_t player) {}
  void SetInventoryTarget([[maybe_unused]] std::int64_t player) {}
  void SetClubInfoUi(PinewickRTNetClass::CLUB_TYPE) {}
  void UpdateWindText([[maybe_unused]] float power, [[maybe_unused]] float resistance) {}
  void UpdateDecreaseRatio([[maybe_unused]] int ballResistance) {}
  void UpdateBallPower([[maybe_unused]] int value, [[maybe_unused]] int level) {}
};
