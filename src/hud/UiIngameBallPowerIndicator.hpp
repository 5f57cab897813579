#pragma once

#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

// Works out how much farther the chosen ball makes the aimed shot fly. The panel of the carry shows it.
class UiIngameBallPowerIndicator : public SingletonMono<UiIngameBallPowerIndicator> {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  void UpdateBallPower(std::int32_t powerPercent, std::int32_t level);
  // How far the player aims, and how far the club reaches, in metres.
  void UpdateBallPowerText(float aimedDistance, float reach);
  void UpdateBallPowerText(CLUB_TYPE club);

  // Whether a ball's extra power counts for this type of club.
  static bool IsVisibleClubType(CLUB_TYPE club);
  static float Bonus(float aimedDistance, float reach, std::int32_t powerPercent);

  void OnEnable() override;

 private:
  void refresh();
  Routine askForAim();

  std::int32_t _power = 0;
  float _curDistance = 0, _maxDistance = 0;
};
