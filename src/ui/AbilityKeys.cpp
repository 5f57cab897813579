/*
 * Finds the text keys of club types and ball abilities. A club type is translated here at once,
 * with its enumerator's name as the key, while a ball ability only gives keys that the caller has
 * to translate.
 */
#include "ui/AbilityKeys.hpp"

#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"

std::string ClubTypeToStringKey::ToTerms(PinewickRTNetClass::CLUB_TYPE type) {
  return Host<Localization>().Translation(ToStringKey(type)).ValueOr("");
}

namespace {

struct Terms {
  // Both stay at ERROR for an ability that has no case below, as return {} uses these defaults.
  std::string_view Title = "ERROR";
  std::string_view Description = "ERROR";
};

constexpr Terms termsOf(BallStatusType ability) {
  switch (ability) {
    case BallStatusType::POWER:
      return {"INGAME_BALLSPIN_POWER_TITLE", "INGAME_BALLSPIN_POWER_DESCRIPTION"};
    case BallStatusType::WINDRESISTANCE:
      return {"INGAME_BALLSPIN_WINDRESISTANCE_TITLE", "INGAME_BALLSPIN_WINDRESISTANCE_DESCRIPTION"};
    case BallStatusType::SIDESPIN:
      return {"INGAME_BALLSPIN_SIDESPIN_TITLE", "INGAME_BALLSPIN_SIDESPIN_DESCRIPTION"};
    case BallStatusType::IMPACT:
      return {"BALL_ABILITY_ARROW_SPEED_DOWN", "INGAME_BALLSPIN_IMPACT_DESCRIPTION"};
    default:
      return {};
  }
}

}  // namespace

// The view outlives the temporary Terms because it points at a string literal.
std::string_view BallAbilNameToStringKey::ToTerm(BallStatusType ability) { return termsOf(ability).Title; }
std::string_view BallAbilNameToStringKey::ToDescriptionTerm(BallStatusType ability) {
  return termsOf(ability).Description;
}
