/*
 * Shows one reward for a number of friends and lets the player claim it. SetTableData fills in a
 * row and resets the marks, after which SetAcquisition and SetCanAcquire set them. A tap asks the
 * server for a reward that is on offer and otherwise shows its details. The server's reply then
 * marks the element as taken.
 */
#include "screens/social/FriendsInviteRewardElement.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/TapGuard.hpp"

COMPONENT(FriendsInviteRewardElement, "Home/FriendsReward")

static Reward rewardOf(const golf::TbFriendsRewards& row) {
  return {REWARD_TYPE(row.RewardType), row.RewardSubtype, row.RewardValue};
}

void FriendsInviteRewardElement::OnWake() {
  Listen(rewardButton->Clicked, &FriendsInviteRewardElement::OnClick);
  Listen(Replies<PinewickGame::GetFriendsRewardItemRes>(), [this](const auto& reply) {
    rewardButton->SetInteractable(true);
    // Each element hears each reply, so the id picks the one concerned. The button is enabled
    // before this test, so a refused claim can be tried again.
    if (!reply.IsOk() || !Data || reply.Message->FriendRewardId != Data->Id) return;
    SetAcquisition();
    const Reward reward = rewardOf(*Data);
    if (!RewardLook::IsChest(reward.Type)) UiGoodsParticleMaker::Fly(reward, Object());
  });
}

void FriendsInviteRewardElement::SetTableData(const Ptr<golf::TbFriendsRewards>& row) {
  Data = row;
  _isAcquired = false;
  checkObject->SetActive(false);
  canAcquireObject->SetActive(false);
  gradeImage->SetActive(false);
  rewardImage->SetActive(bool(row));
  rewardText->SetText(row ? tblStringEx::GetItemAmountText(REWARD_TYPE(row->RewardType), row->RewardValue) : "");
  countText->SetText(row ? std::to_string(row->FriendsCount) : "");
  if (row) rewardImage->Sprite = RewardLook::Picture(rewardOf(*row));
}

void FriendsInviteRewardElement::SetAcquisition() {
  _isAcquired = true;
  checkObject->SetActive(true);
  canAcquireObject->SetActive(false);
}

void FriendsInviteRewardElement::SetCanAcquire(std::int32_t friendsCount) {
  // Reaching the number is enough: with FriendsCount 5, the fifth friend brings the offer.
  if (Data && !_isAcquired) canAcquireObject->SetActive(friendsCount >= Data->FriendsCount);
}

void FriendsInviteRewardElement::OnClick() {
  // Being static, the guard is shared by the elements: a tap on one also counts for its
  // neighbours.
  static PerRuntime<TapGuard> taps{TapGuard(0.5)};
  if (!Data || !taps->Accept()) return;
  if (!canAcquireObject->IsActiveSelf()) return RewardDetails::Show(rewardOf(*Data));
  rewardButton->SetInteractable(false);
  PinewickGame::GetFriendsRewardItemReq request;
  request.FriendRewardId = std::uint8_t(Data->Id);
  TheNetwork().RequestProtocolToGameServer(request);
}
