/*
 * Lists the tiers of the pass, each with a line per track. UpdateInputData hands the tiers to a
 * recycling list, whose cells pass them on to their lines; a line takes its look from the pass
 * model. Taps send a request for the reward, and the reply sets the goods flying. Cells are used
 * again for other tiers, so a line has to set its whole look in each Show.
 */
#include "screens/progress/UiPremiumPassTierList.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/progress/UiPremiumPassPopups.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"

COMPONENT(UiPremiumPassLine, "Home/PassReward")
COMPONENT(UiPremiumPassViewCell, "Home/PassTier")
COMPONENT(UiPremiumPassTierList)

using golf::TbPremiumPass;

static PremiumPassModel& pass() { return PremiumPassModel::Instance(); }

// --- One reward

// Gold in full: there is room for it, and the player sees how it grows from tier to tier.
static std::string amountText(const ::Reward& reward) {
  if (reward.Type != REWARD_TYPE::GOLD && reward.Type != REWARD_TYPE::GOLD2) return FormatText("X{0}", reward.Amount);
  return reward.Amount == 0 ? "" : FormatText("{0:N0}", reward.Amount);
}

void UiPremiumPassLine::OnWake() {
  // Reads _tier and _track at the tap, not at waking, because the line may show another tier by
  // then.
  Listen(getButton->Clicked,
         [this] { ClientNetworkManager::RequestPremiumPassTierRewardItemReq(_tier->PassTier, _track); });
  Listen(reward->button->Clicked, &UiPremiumPassLine::explain);
  Listen(Replies<PinewickGame::PremiumPassTierRewardItemRes>(), [this](const auto& reply) {
    const auto request = reply.Request.template As<PinewickGame::PremiumPassTierRewardItemReq>();
    // Every line hears every reply. Only the one whose tier and track were asked for goes on; a
    // line that has shown nothing yet has no tier to compare.
    if (!reply.IsOk() || !_tier || request->Tier != _tier->PassTier || request->RewardStep != _track) return;
    const ::Reward taken = PremiumPassModel::RewardOf(*_tier, _track);
    // Chests are left out of the flight.
    if (!RewardLook::IsChest(taken.Type)) UiGoodsParticleMaker::Fly(taken, reward->Object());
  });
}

void UiPremiumPassLine::Show(const Ptr<TbPremiumPass>& tier, PremiumPassModel::Track track) {
  // A lock may still be falling from the line's last use. It is finished first, or its end would
  // later hide the lock that is set below for another tier.
  if (_unlocking) _unlocking.Complete();
  _tier = tier;
  _track = track;
  const ::Reward shown = PremiumPassModel::RewardOf(*tier, track);
  reward->SetActive(shown.Type != REWARD_TYPE::MESSAGE);
  reward->Show(shown);
  reward->amount->SetText(amountText(shown));
  lockIcon->SetActive(!pass().Owns(track));
  const bool isTaken = pass().IsTaken(*tier, track);
  clearMask->SetActive(isTaken);
  const float light = isTaken && tier->RepeatReward ? 0.5f : 1;  // the last tier has no more to give
  reward->image->Color = {light, light, light, 1};
  const bool canTake = pass().CanTake(*tier, track) > 0;
  getButton->SetActive(canTake);
  // A reward that can be taken shrinks from 88 to 56 and its amount moves up, which leaves room
  // for the button below.
  Layout::Place(reward->image->Object(), canTake ? "top 0 4 56 56" : "top 0 8 88 88");
  Layout::Place(reward->amount->Object(), canTake ? "top 0 58 130 22" : "top 0 98 130 26");
  const PremiumPassModel::Bonus bonus = pass().BonusOf(track);
  remainCount->SetActive(tier->RepeatReward);
  remainCount->SetText(FormatText("{0}/{1}", bonus.Taken, bonus.Most));
  // Only the repeating tier counts waiting rewards; 0 goes to the dot for the others.
  redDot->Initialize(tier->RepeatReward ? pass().Earned(*tier, track) : 0);
}

void UiPremiumPassLine::PlayUnlock(PremiumPassModel::Track track) {
  if (track != _track) return;
  // Show may already have hidden the lock because the track is now owned, so it is put back for
  // the fall.
  lockIcon->SetActive(true);
  _unlocking = ScaleTo(*lockIcon, {}, 0.6f).SetEase(Ease::InBack).OnComplete([this] {
    lockIcon->SetActive(false);
    // Back to full size, or the next lock on this line would be shown at scale 0.
    lockIcon->SetLocalScale(Vector3::One());
  });
}

void UiPremiumPassLine::explain() {
  const auto& notice = UiPremiumPassAlarmDescription::Instance();
  // Silent when the reward can be taken or has been: nothing is missing then. Otherwise the text
  // depends on whether the track is owned.
  if (!notice || pass().CanTake(*_tier, _track) > 0 || pass().IsTaken(*_tier, _track)) return;
  // It covers the panel of the season: a smaller one would cut the panel's words. On a wide screen it stands below the
  // panel, beside the card that tells what the reward is.
  constexpr const char* place = "top 0 66 528 82 | top left 8 156 232 112";
  notice->Initialize(pass().Owns(_track) ? "PREMIUMPASS_GET_STAR" : "PREMIUMPASS_BUY_MEMBERSHIP", {}, place);
}

// --- One tier

void UiPremiumPassViewCell::UpdateItemData(const Ptr<TbPremiumPass>& tier) {
  tierText->SetText(std::to_string(tier->PassTier));
  bgMask->SetActive(tier->PassTier % 2 == 0);
  bgEndMask->SetActive(!pass().IsReached(*tier));
  // Takes the shorter of both, so a cell with fewer lines than tracks, or more, stays within
  // bounds.
  for (std::size_t i = 0; i < std::min(lines.size(), PremiumPassModel::Tracks.size()); ++i) {
    lines[i]->Show(tier, PremiumPassModel::Tracks[i]);
  }
  const auto* tiers = pass().Tiers();
  // The line belongs to the first tier not reached yet: with 4 of 10 tiers reached it appears at
  // the fifth. If none or all are reached there is no border to mark.
  const auto next = std::ranges::find_if(*tiers, [](const auto& one) { return !pass().IsReached(*one.Value); });
  rewardEndLine->SetActive(next != tiers->begin() && next != tiers->end() && next->Value == tier);
}

// --- All tiers

void UiPremiumPassTierList::UpdateInputData() {
  _tiers.clear();
  if (const auto* tiers = pass().Tiers()) {
    for (const auto& [number, tier] : *tiers) _tiers.push_back(tier);
  }
  scrollView->Show(itemBase, _tiers);
  // Has to be counted before the move below, which scrolls by it.
  _reached = std::ranges::count_if(_tiers, [](const auto& tier) { return pass().IsReached(*tier); });
  // Who has bought a pass sees the rewards that wait for him now.
  const auto& data = pass().Data();
  const auto standing = data ? std::pair(data->TotalPoint, data->PremiumPassState) : _standing;
  // Scrolls only if points or passes differ from the last time, so a refresh after taking a reward
  // leaves the player's place in the list alone. Without data the old standing stays, and nothing
  // moves.
  if (std::exchange(_standing, standing) != standing) MoveToMyMaxTier();
}

// Scrolls to the player's highest tier, with some of the tiers before it in sight.
void UiPremiumPassTierList::MoveToMyMaxTier() {
  constexpr int before = 3;
  // Rows count from 0: with 7 tiers reached the row is 6. The lower bound keeps it at 0 when none
  // is reached.
  _ownRow.Show(scrollView, std::max(int(_reached) - 1, 0), before);
}

void UiPremiumPassTierList::PlayUnlock(PremiumPassModel::Track track) {
  // Goes to all lines; each drops out by itself if it is on another track.
  for (const auto& line : Object().All<UiPremiumPassLine>()) line->PlayUnlock(track);
}
