/*
 * Shows the player's tier and a gauge of the points within it. It redraws on waking and at each
 * change of the pass model, going from the total points to one of three displays: full, bonus or
 * ordinary tier.
 */
#include "screens/progress/UiPremiumPassTierInfo.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/PremiumPass.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiPremiumPassTierInfo)

void UiPremiumPassTierInfo::OnWake() {
  const auto show = [this] {
    const auto& data = PremiumPassModel::Instance().Data();
    if (data) SetPremiumPassPoint(data->RewardGroup, data->TotalPoint);
  };
  Listen(PremiumPassModel::Instance().WhenChanged, show);
  show();
}

void UiPremiumPassTierInfo::SetPremiumPassPoint(std::int32_t group, std::int32_t totalPoint) {
  const auto passes = TheTables().TbPremiumPassEx();
  // A group that the table doesn't know leaves the display as it was.
  if (!passes || !passes->GetPremiumPassDataByRewardGroup(group)) return;
  const std::int32_t lastPoint = passes->GetMaxPoint(group);
  tierText->SetText(std::to_string(passes->GetTierByTotalPoint(group, totalPoint)));
  bonusIcon->SetActive(totalPoint >= lastPoint);
  // The highest limit is tested first, since a total beyond it also passes the test for the last
  // tier.
  if (totalPoint >= passes->GetMaxPointIncludeBonus(group)) {
    gaugeImage->SetFill(1);
    gaugeText->SetText(GameText("PREMIUMPASS_MAX"));
  } else if (totalPoint >= lastPoint) {
    // At least 1, as the remainder below can't be taken by 0.
    const std::int32_t step = std::max(passes->GetPassPoint(group), 1);
    SetGauge(totalPoint % step, step);
  } else {
    const auto progress = passes->GetCurrentAndMaxPointByTotalPoints(group, totalPoint);
    SetGauge(progress->Points, progress->Needed);
  }
}

void UiPremiumPassTierInfo::SetGauge(std::int32_t current, std::int32_t max) {
  // 3 of 12 fills a quarter and reads "3/12". A max of 0 gives an empty gauge instead of a
  // division by zero.
  gaugeImage->SetFill(max > 0 ? float(current) / float(max) : 0);
  gaugeText->SetText(FormatText("{0}/{1}", current, max));
}
