#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "tables/rows/Clubs.hpp"

namespace TbClubFittingCostEx {
Ptr<golf::TbClubFittingCost> GetClubFittingCost(std::int32_t clubIndex);
}

namespace TbClubFittingOptionEx {
Ptr<golf::TbClubFittingOption> GetClubFittingOption(std::int32_t clubIndex, std::int32_t optionType,
                                                    std::int32_t effectGrade);
// The largest effect, in hundredths, that an option can have on a club; 0 for none.
float GetClubFittingOptionMax(std::int32_t clubIndex, std::int32_t optionType);
}  // namespace TbClubFittingOptionEx
