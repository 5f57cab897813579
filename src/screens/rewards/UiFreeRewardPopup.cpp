/*
 * Shows the free gold, the row of video rewards, the popup around them and the home button that
 * leads there. These parts do not call each other to stay in step: each listens to the same server
 * replies, FreeRewardCountRes for the whole state and the two claim replies for a change, and runs
 * its own timer. The popup and the home button each ask for the state at the end of OnWake, once
 * their own listeners are in place. The home button makes the popup at the first click and keeps
 * it.
 */
#include "screens/rewards/UiFreeRewardPopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/FreeRewards.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/rewards/VideoReward.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AdManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UiUtils.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiFreeBaseRewardButton, "Rewards/FreeGold")
COMPONENT(UiFreeAdRewardButton, "Rewards/FreeVideo")
COMPONENT(UiFreeAdRewardManager)
COMPONENT(UiFreeRewardPopup, "Popup/UiFreeRewardPopup")
COMPONENT(UiFreeRewardButton, "Home/FreeRewardButton")
HOME_TAB(UiFreeRewardButton, Home)

using namespace PinewickGame;
using FreeRewards::Kind;

// --- Gold

void UiFreeBaseRewardButton::OnWake() {
  constexpr std::int32_t baseReward = 1;
  Listen(button->Clicked, [] { FreeRewards::Claim(baseReward); });
  Listen(Replies<FreeRewardCountRes>(), [this](const auto& reply) {
    if (reply.IsOk()) waitFor(FreeRewards::RemainSec(*reply.Message, Kind::BaseReward));
  });
  Listen(Replies<GetFreeBaseRewardRes>(), [this](const auto& reply) {
    // Only a successful check as a claim of this kind may change the gold and start the wait anew.
    if (!FreeRewards::IsClaimOf(Kind::BaseReward, reply)) return;
    // This number is only for the flying coins. The player's gold is set to the total in the
    // reply, not raised by 50.
    constexpr std::int32_t coins = 50;
    TheUser().Gold = reply.Message->Gold;
    UiGoodsParticleMaker::Fly(Reward(REWARD_TYPE::GOLD, 0, coins), goldIcon->Object());
    waitFor(reply.Message->RemainResetSec);
  });
}

// The rows write to one label, so with several of them the last amount stays, and with none the
// text is left as it was.
void UiFreeBaseRewardButton::UpdateFreeGoldText(std::int32_t tour) {
  for (const auto& row : FreeRewards::RowsOf(Kind::BaseReward)) {
    goldAmount->SetText(FormatText("x{0}", FreeRewards::Amount(*row, tour)));
  }
}

void UiFreeBaseRewardButton::waitFor(std::int32_t seconds) {
  // While time is left the button is locked and shows the timer; at 0 the timer gives way to the
  // active text and the button can be tapped.
  _timer.Start(TimeSpan::FromSeconds(seconds), [this](int left) {
    constexpr int units = 3;
    button->SetInteractable(left == 0);
    activeText->SetActive(left == 0);
    timerText->SetActive(left > 0);
    timerText->SetText(UiUtils::TimeLeft(TimeSpan::FromSeconds(left), units));
  });
}

// --- One video

void UiFreeAdRewardButton::OnWake() {
  Listen(goodsButton->Clicked, &UiFreeAdRewardButton::showChest);
  // The request goes out from the callback given to VideoReward::Offer. Its reply is not handled
  // here but in UiFreeAdRewardManager, which knows all the buttons.
  Listen(receiveButton->Clicked,
         [] { VideoReward::Offer("home", [] { TheNetwork().RequestProtocolToGameServer(GetFreeAdRewardReq()); }); });
}

// Has to come before UpdateGoodsCount and showChest, which read _row without a check. The amount
// of 1 only serves to pick the picture.
void UiFreeAdRewardButton::Initialize(Ptr<golf::TbFreeReward> row) {
  _row = std::move(row);
  goodsIcon->Sprite = RewardLook::Picture(Reward(REWARD_TYPE(_row->RewardType), _row->RewardSubtype, 1));
}

void UiFreeAdRewardButton::UpdateGoodsCount(std::int32_t tour) {
  // Kept for showChest, so that the chest it opens belongs to the same tour as the amount on the
  // button.
  _tour = tour;
  description->SetText("x" + tblStringEx::ToKMB(FreeRewards::Amount(*_row, tour)));
}

// At step 3, ids 1 and 2 are marked as collected, 3 can be tapped, and 4 and up are visible but
// locked. This relies on ids that rise along the row.
void UiFreeAdRewardButton::SetLayout(std::int32_t currentStep) {
  receiveButton->SetActive(Id() >= currentStep);
  receiveButton->SetInteractable(Id() == currentStep);
  collectedObject->SetActive(Id() < currentStep);
}

void UiFreeAdRewardButton::showChest() {
  // The type is checked first, so a tap on other goods never reaches AcceptTap.
  if (REWARD_TYPE(_row->RewardType) != REWARD_TYPE::ChestRandom || !RewardDetails::AcceptTap()) return;
  const auto chest = TheTables().ChestDatas.Find(_tour, _row->RewardSubtype);
  if (chest) TheModels().SafeResolve<ShopChestPopupViewModel>()->SetChestForView(chest);
}

// --- The row of videos

void UiFreeAdRewardManager::OnWake() {
  const PersonalUserData& user = TheUser();
  // The cells have to exist before startTimer(0) below, because the timer's callback at zero takes
  // the first step from the first cell.
  for (const auto& row : FreeRewards::RowsOf(Kind::AdReward)) {
    UiFreeAdRewardButton& cell = uiFreeAdRewardButtonTemplate.Make(freeAdRewardButtonParent.Get());
    cell.Initialize(row);
    cell.UpdateGoodsCount(user.GetMaxUnLockTour());
    _cells.push_back(cell);
  }
  startTimer(0);
  const auto updateAmounts = [this](auto) {
    for (const auto& cell : _cells) cell->UpdateGoodsCount();
  };
  Listen(user.PremiumPassState, updateAmounts);
  Listen(user.PremiumPassType, updateAmounts);
  Listen(Replies<FreeRewardCountRes>(), [this](const auto& reply) {
    if (reply.IsOk()) whenStateKnown(*reply.Message);
  });
  Listen(Replies<GetFreeAdRewardRes>(), [this](const auto& reply) {
    if (reply.IsOk()) return whenGranted(*reply.Message);
    // A refusal without a message is passed over in silence.
    if (reply.Message) PopupManager::Instance()->ShowConfirmPopUp("Notice", "Now Ad playing");
  });
}

// The step is set after the timer is started, because the timer's callback at zero returns to the
// first video and must not have the last word. If the state names no next video, the step stays as
// it is.
void UiFreeAdRewardManager::whenStateKnown(const FreeRewardCountRes& state) {
  startTimer(FreeRewards::RemainSec(state, Kind::AdReward));
  if (const auto next = FreeRewards::NextVideoReward(state)) setStep(*next);
  const std::vector<FreeRewardCount> rewards = Present(state.Rewards);
  for (const auto& cell : _cells) {
    const auto known = std::ranges::find(rewards, cell->Id(), &FreeRewardCount::RewardId);
    // A reward that the server did not list gets its amount from the highest tour the player has
    // unlocked.
    cell->UpdateGoodsCount(known != rewards.end() ? known->UnlockTour : TheUser().GetMaxUnLockTour());
  }
}

// The goods are taken while the cell is still the current one; then the row moves on to the step
// after the granted id.
void UiFreeAdRewardManager::whenGranted(const GetFreeAdRewardRes& answer) {
  for (const auto& cell : _cells) {
    if (cell->Id() == answer.FreeRewardId) take(*cell, answer);
  }
  startTimer(answer.RemainResetSec);
  setStep(FreeRewards::After(answer.FreeRewardId));
}

// Brings the granted goods into the player's state and lets them fly from the cell's icon. Gold
// and gems are set to the totals in the answer, so taking the same answer twice would not add them
// twice. A type without a branch here changes nothing.
void UiFreeAdRewardManager::take(const UiFreeAdRewardButton& cell, const GetFreeAdRewardRes& answer) {
  // Only the amount given to the flying show, not what was won.
  constexpr std::int32_t many = 100;
  PersonalUserData& user = TheUser();
  const REWARD_TYPE type{cell.Row().RewardType};
  const auto fly = [&](REWARD_TYPE goods, std::int32_t amount) {
    UiGoodsParticleMaker::Fly(Reward(goods, 0, amount), cell.goodsIcon->Object());
  };
  if (type == REWARD_TYPE::GOLD) {
    user.Gold = answer.Gold;
    fly(type, many);
  } else if (type == REWARD_TYPE::GEM) {
    user.Gem = answer.Gem;
    fly(type, many);
  } else if (type == REWARD_TYPE::TICKET) {
    const std::vector<PinewickCommon::TicketItem> tickets = Present(answer.ChestItem.OrEmpty().Ticket);
    // Without a ticket in the answer there is nothing to add or to show. Of several, only the
    // first is taken.
    if (tickets.empty()) return;
    user.GetTourChestKeyFromChest(tickets.front());
    fly(REWARD_TYPE::TOURCHEST_KEY, tickets.front().AddedCount);
  } else if (type == REWARD_TYPE::ChestRandom) {
    PlayerGoods::Take({answer.Inventory, answer.Gold, answer.Gem});
    // Set before the view model receives the chest, so that the grade is already in place when it
    // does.
    user.ClanLeagueChangeRewardBoxGrade = cell.Row().RewardSubtype;
    TheModels().SafeResolve<OpenBoxRewardItemsViewModel>()->OnGetItemClanLeagueChangeChest(answer.ChestItem);
  }
}

void UiFreeAdRewardManager::setStep(std::int32_t freeRewardId) {
  for (const auto& cell : _cells) cell->SetLayout(freeRewardId);
}

void UiFreeAdRewardManager::startTimer(std::int32_t seconds) {
  constexpr int units = 4;
  _reset.Start(TimeSpan::FromSeconds(seconds), [this](int left) {
    adRewardResetTimer->SetActive(left > 0);
    adRewardResetTimer->SetText(GameText("FREEREWARD_TIMER_PREFIX") + " " + BoxViewModel::TimeToString(left, units));
    // When the wait is over the row starts again from its first video. The timer also runs while
    // there are no cells, hence the check before front().
    if (left == 0 && !_cells.empty()) setStep(_cells.front()->Id());
  });
}

// --- The popup

void UiFreeRewardPopup::OnWake() {
  const PersonalUserData& user = TheUser();
  Listen(Replies<FreeRewardCountRes>(), [this, &user](const auto& reply) {
    if (!reply.IsOk() || !reply.Message->Rewards) return;
    rootObject->SetActive(true);
    // The player's highest tour is the fallback; the tour that the server gives for the gold
    // replaces it if the reply has one.
    _maxTourIdx = user.GetMaxUnLockTour();
    for (const FreeRewardCount& one : Present(reply.Message->Rewards)) {
      if (one.RewardType == Kind::BaseReward) _maxTourIdx = one.UnlockTour;
    }
    uiFreeBaseRewardButton->UpdateFreeGoldText(_maxTourIdx);
  });
  // Stays hidden until a reply with rewards arrives, so that no unfilled popup is seen.
  rootObject->SetActive(false);
  Listen(user.PremiumPassState, [this](auto) { updatePremiumpassPassive(); });
  Listen(user.PremiumPassType, [this](auto) { updatePremiumpassPassive(); });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  FreeRewards::RequestState();
}

// The home button switches the same popup on again, so the tour is written here and not in OnWake,
// where it would keep its first value.
void UiFreeRewardPopup::OnEnable() { tourText->SetParameter("0", TheUser().GetMaxUnLockTour()); }

// The background is hidden at 0 percent. The pass type is a set of flags, so a player with several
// passes gets the platinum look as soon as that flag is among them.
void UiFreeRewardPopup::updatePremiumpassPassive() {
  const std::int32_t percent = FreeRewards::PassBonusPercent();
  const std::int32_t passes = Number(TheUser().PremiumPassType.Get());
  const bool isPlatinum = (passes & Number(PinewickCommon::ePrimiumPassType::FLATINUM)) != 0;
  uiFreeBaseRewardButton->UpdateFreeGoldText(_maxTourIdx);
  premiumpassPassiveBg->SetActive(percent > 0);
  premiumpassPassiveBg->Sprite = isPlatinum ? platinumPassiveBg : goldPassiveBg;
  premiumpassPassiveIcon->Sprite = isPlatinum ? platinumIcon : goldIcon;
  premiumpassPassiveValue->Color = RewardLook::PassColors[isPlatinum ? 2 : 1];
  premiumpassPassiveValue->SetText(FormatText("+" + GameText("PERCENT"), percent));
}

// --- The way there

void UiFreeRewardButton::OnWake() {
  const auto videos = FreeRewards::RowsOf(Kind::AdReward);
  // The first and last rows give the range of video ids, which isAnythingThere compares; the rows
  // must therefore be in order of id.
  if (!videos.empty()) _nextVideo = videos.front()->FreeRewardId, _lastVideo = videos.back()->FreeRewardId;
  Listen(button->Clicked, [this] {
    if (!_popup) _popup = freeRewardPopup.Make(homeTr ? homeTr.Get() : &Object());
    _popup->SetActive(true);
  });
  Listen(Replies<FreeRewardCountRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    // A state that names no next video leaves the earlier one.
    _nextVideo = FreeRewards::NextVideoReward(*reply.Message).ValueOr(_nextVideo);
    const std::int32_t base = FreeRewards::RemainSec(*reply.Message, Kind::BaseReward);
    setFreeReward(base == 0);
    // Both waits are handed over and the sooner one wins: with 600 s for the gold and 200 s for
    // the videos, the button counts down from 200.
    waitFor(base);
    waitFor(FreeRewards::RemainSec(*reply.Message, Kind::AdReward));
  });
  Listen(Replies<GetFreeBaseRewardRes>(), [this](const auto& reply) {
    if (!FreeRewards::IsClaimOf(Kind::BaseReward, reply)) return;
    setFreeReward(reply.Message->RemainResetSec < 1);
    waitFor(reply.Message->RemainResetSec);
  });
  Listen(Replies<GetFreeAdRewardRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    _nextVideo = FreeRewards::After(reply.Message->FreeRewardId);
    waitFor(reply.Message->RemainResetSec);
  });
  // A player who has linked his social network gets a reward for it, once; it comes by mail.
  Listen(Replies<FreeRewardCountRes>(), [](const auto& reply) {
    const bool isDue = reply.IsOk() && PersonalUserData::CanGetFacebookLinkReward(reply.Message);
    if (isDue) ClientNetworkManager::RequestFreeFacebookRewardReq();
  });
  Listen(Replies<GetFreeFacebookRewardRes>(), [](const auto& reply) {
    if (reply.IsOk()) ClientNetworkManager::RequestMailList();
  });
  // Until the first reply nothing is known about the gold, so the button starts without a red dot.
  setFreeReward(false);
  show();
  FreeRewards::RequestState();
}

// Some devices have no videos, and on others the next one takes a while to come.
bool UiFreeRewardButton::isAnythingThere() const {
  return _hasFreeReward || (_nextVideo <= _lastVideo && AdManager::CanSeeAd());
}

void UiFreeRewardButton::setFreeReward(bool isThere) {
  _hasFreeReward = isThere;
  uiBasicRedDot->Initialize(isThere ? 1 : 0, true);
}

// For whatever comes first. A wait that is over counts no more.
void UiFreeRewardButton::waitFor(std::int32_t seconds) {
  // If the current wait ends in 300 s, one of 200 s replaces it and one of 600 s does not. With 0
  // seconds _end stays, but the button is still drawn anew, as the gold or the next video may have
  // changed just before.
  const TimeSpan now = Time::Real(), end = now + TimeSpan::FromSeconds(seconds);
  if (seconds > 0 && (_end <= now || end < _end)) _end = end;
  show();
}

void UiFreeRewardButton::show() {
  // If there is something to take, the countdown starts at zero whatever _end says.
  const TimeSpan left = isAnythingThere() ? TimeSpan() : _end - Time::Real();
  _timer.Start(left, [this](int seconds) {
    // A video may become ready in the middle of a wait. Then show starts over with no time left,
    // and since seconds is 0 in that run, it does not call itself again.
    if (seconds > 0 && isAnythingThere()) return show();
    btnImage->Color = RewardLook::TileColor(seconds > 0);
    _swelling.Show(*icon, seconds == 0);
    if (seconds == 0) return timerText->SetTerm("FREEREWARD_GET");
    timerText->SetText(UiUtils::TimeLeft(TimeSpan::FromSeconds(seconds)));
  });
}
