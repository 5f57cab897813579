/*
 * Shows the wind that is left after the ball and the club have resisted it. Each setter stores its
 * part, then show() redraws everything and raises the signal. The two resistances are added before
 * they are applied: a wind of 10 with 5 and 15 percent leaves 8.
 */
#include "swing/boards/UiWindInfo.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"

COMPONENT(UiWindInfo)

void UiWindInfo::UpdateWindText(float power, float clubFittingOptionWindResistance) {
  if (power == _windPower && clubFittingOptionWindResistance == _clubResistance) return;
  _windPower = power;
  _clubResistance = clubFittingOptionWindResistance;
  WhenWindDataChanged.Raise(GetCalculatedWind(), totalResistance());
  show();
}

void UiWindInfo::UpdateDecreaseRatio(int registanceValue) {
  _ballResistance = registanceValue;
  show();
}

void UiWindInfo::show() {
  const float wind = GetCalculatedWind(), resistance = totalResistance();
  const int level = GetPercentIndex(resistance);
  // One decimal, with halves to the even digit: 2.25 becomes 22.5, then 22, and shows as 2.2.
  windText->SetText(FormatText("{0:N1}", Math::RoundEven(wind * 10) / 10));
  windText->Color = GetLevelColor(level);
  registanceObj->SetActive(resistance > 0);
  caption->SetActive(resistance <= 0);
  registanceText->SetText(FormatText("-{0:0}%", resistance));
  windLevelIcon->Sprite = atlas.Find("WINDRESISTANCE" + std::to_string(level));
  windLevelIcon->SetActive(bool(windLevelIcon->Sprite));
  WhenWindDataChanged.Raise(wind, resistance);
}

int UiWindInfo::GetPercentIndex(float percent) {
  constexpr std::array steps{20.0f, 30.0f, 40.0f, 50.0f};
  if (percent <= 0) return 0;
  // A value equal to a step belongs to the level above it: 19 gives 1, 20 gives 2, and 50 or more
  // gives 5.
  return static_cast<int>(std::upper_bound(steps.begin(), steps.end(), percent) - steps.begin()) + 1;
}

Color UiWindInfo::GetLevelColor(int level) {
  static constexpr const char* colors[] = {"#ffffff", "#10ff16", "#1ec2ff", "#ffda10", "#ff7d70", "#da59ff"};
  Color color{1, 1, 1, 1};
  // Level 0 and levels beyond the table stay white.
  if (level > 0 && level < static_cast<int>(std::size(colors))) ReadMember(colors[level], color);
  return color;
}
