#pragma once

#include "screens/bag/ItemClub.hpp"

// Rules for the options that fitting can give a club. Which it gives, the server decides.
namespace ClubFittingRules {
// An option that the club could have got; nothing for a club without options.
Maybe<ItemClub::ClubFittingOption> RandomOption(const ItemClub& club);
// Whether the option is so good that it is celebrated.
bool IsSpecial(const ItemClub::ClubFittingOption& option);
}  // namespace ClubFittingRules
