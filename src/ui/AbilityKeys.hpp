#pragma once

#include <string>
#include <string_view>

#include "protocol/BallStatusType.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ClubAbility.hpp"

// Text and sprite keys of club types and abilities: mostly the names of the enumerators.
namespace ClubTypeToStringKey {
inline std::string ToStringKey(PinewickRTNetClass::CLUB_TYPE type) { return EnumName(type); }
// The name in the player's language; empty without a translation.
std::string ToTerms(PinewickRTNetClass::CLUB_TYPE type);
}  // namespace ClubTypeToStringKey

namespace ClubAbilValueToStringKey {
inline std::string ToStringKey(CLUB_ABIL_TYPE ability) { return EnumName(ability); }
}  // namespace ClubAbilValueToStringKey

// "ERROR" for an ability that is never shown.
namespace BallAbilNameToStringKey {
std::string_view ToTerm(BallStatusType ability);
std::string_view ToDescriptionTerm(BallStatusType ability);
}  // namespace BallAbilNameToStringKey
