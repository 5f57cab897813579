#pragma once

#include "screens/bag/ItemClub.hpp"

// What the options are like that fitting can give a club. Which it gives, the server decides.
namespace ClubFittingRules {
// One that the club could have got; nothing for a club without options.
Maybe<ItemClub::ClubFittingOption> RandomOption(const ItemClub& club);
// So good that it is celebrated.
bool IsSpecial(const ItemClub::ClubFittingOption& option);
}  // namespace ClubFittingRules
