/*
 * Draws one reward and keeps a copy of it, so that a later tap can open its details if the tap
 * guard shared by all cells lets it through.
 */
#include "screens/rewards/RewardCell.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(RewardCell, "Rewards/Cell")

void RewardCell::OnWake() {
  Listen(button->Clicked, [this] {
    if (RewardDetails::AcceptTap()) RewardDetails::Show(_reward);
  });
}

void RewardCell::Show(const ::Reward& reward) {
  _reward = reward;
  image->Sprite = RewardLook::Picture(reward);
  amount->SetText(tblStringEx::GetItemAmountText(reward.Type, reward.Amount));
}
