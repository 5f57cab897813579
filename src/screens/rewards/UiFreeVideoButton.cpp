/*
 * Runs the buttons that give something for a video and then rest. The base class turns the
 * server's replies into a countdown, and whatever the countdown reports sets _remainTime, redraws
 * the button and ends in updateState(). A click leads through canTake() to the video and from
 * there to the claim, whose answer goes to take() before the next rest begins. The subclasses
 * choose the row, add their own conditions and put the answer into the player's state.
 */
#include "screens/rewards/UiFreeVideoButton.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/rewards/VideoReward.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UiUtils.hpp"

COMPONENT(UiCourseViewAdButton)
COMPONENT(UiKeyPopupAdButton)

using namespace PinewickGame;

// The listeners are in place before RequestState() asks, so the reply finds them.
void UiFreeVideoButton::OnWake() {
  Listen(button->Clicked, &UiFreeVideoButton::click);
  Listen(Replies<FreeRewardCountRes>(), [this](const auto& reply) {
    if (reply.IsOk()) startTimer(FreeRewards::RemainSec(*reply.Message, _kind));
  });
  Listen(Replies<GetFreeBaseRewardRes>(), [this](const auto& reply) {
    // Each of these buttons hears the replies to all base reward claims. Without this test a
    // claimed key would also be handed to the gold button.
    if (!FreeRewards::IsClaimOf(_kind, reply)) return;
    take(*reply.Message);
    startTimer(reply.Message->RemainResetSec);
  });
  startTimer(0);
  FreeRewards::RequestState();
}

Ptr<golf::TbFreeReward> UiFreeVideoButton::row() const {
  const auto rows = FreeRewards::RowsOf(_kind);
  return rows.empty() ? nullptr : rows.front();
}

// _remainTime has to be set first, because updateState() reads it through HasDelay(). The row is
// looked up anew each time, as the player's tours may have unlocked another one since.
void UiFreeVideoButton::startTimer(std::int32_t seconds) {
  _timer.Start(TimeSpan::FromSeconds(seconds), [this](int left) {
    _remainTime = left;
    button->SetInteractable(left == 0);
    adObject->SetActive(left == 0);
    timerText->SetActive(left > 0);
    timerText->SetText(UiUtils::TimeLeft(TimeSpan::FromSeconds(left)));
    const auto reward = row();
    amountText->SetText("X" + tblStringEx::ToKMB(reward ? FreeRewards::Amount(*reward, 1) : 0));
    updateState();
  });
}

void UiFreeVideoButton::click() {
  const auto reward = row();
  // canTake() stands last because it may open a popup, which must not happen during a rest or
  // without a row.
  if (HasDelay() || !reward || !canTake()) return;
  // Only the id is kept, so the claim after the video is for the row offered at the click, even if
  // row() has changed by then.
  VideoReward::Offer(_placement, [id = reward->FreeRewardId] { FreeRewards::Claim(id); });
}

// --- Gold

void UiCourseViewAdButton::OnWake() {
  UiFreeVideoButton::OnWake();
  Listen(TheUser().Gold, [this](auto) { updateState(); });
  Listen(TheUser().WhenUpdateUserData, &UiCourseViewAdButton::updateState);
}

// With unlock tours of 1, 3 and 5 and a player at tour 4, the second row is returned. Later rows
// win, so this relies on the table being in ascending order. Before the first unlock the result is
// null.
Ptr<golf::TbFreeReward> UiCourseViewAdButton::row() const {
  Ptr<golf::TbFreeReward> last;
  for (const auto& one : FreeRewards::RowsOf(FreeRewards::Kind::TourFreeGold)) {
    if (one->ActiveUnlockTour <= TheUser().GetMaxUnLockTour()) last = one;
  }
  return last;
}

void UiCourseViewAdButton::updateState() {
  const auto offer = row();
  // The limit itself is excluded: with ActiveUnderGold at 500 the button shows at 499 gold and is
  // hidden at 500.
  SetActive(offer && TheUser().Gold < offer->ActiveUnderGold);
}

void UiCourseViewAdButton::take(const GetFreeBaseRewardRes& answer) {
  constexpr std::int32_t coins = 100;
  // The answer holds the new total, so it replaces the gold and isn't added to it. The 100 coins
  // are only for show.
  TheUser().Gold = answer.Gold;
  UiGoodsParticleMaker::Fly(Reward(REWARD_TYPE::GOLD, 0, coins), Object());
}

// --- Keys

static bool hasAllKeys() {
  const auto balance = TheTables().TbBalance();
  return balance && TheUser().KeyCount >= balance->TOUR_BOX_KEY_MAX;
}

void UiKeyPopupAdButton::OnWake() {
  UiFreeVideoButton::OnWake();
  Listen(TheUser().KeyCount, [this](auto) { updateState(); });
}

void UiKeyPopupAdButton::updateState() {
  constexpr Color grey{0.66f, 0.66f, 0.66f, 1}, yellow{1, 0.922f, 0.016f, 1};
  // With all keys and no rest the button stays interactable, so that a click still gets to
  // canTake() and the player is told why there is no video.
  button->Object().GetOrAdd<ButtonRole>().IsOff = hasAllKeys() && !HasDelay();
  freeText->Color = hasAllKeys() || HasDelay() ? grey : yellow;
}

bool UiKeyPopupAdButton::canTake() {
  if (!hasAllKeys()) return true;
  PopupManager::Instance()->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE", "BUY_KEY_AD_NOT_SHOW");
  return false;
}

void UiKeyPopupAdButton::take(const GetFreeBaseRewardRes& answer) {
  // Only the first ticket is booked. An answer without tickets leaves the key count as it is.
  const std::vector<PinewickCommon::TicketItem> tickets = Present(answer.ChestItem.OrEmpty().Ticket);
  if (!tickets.empty()) TheUser().GetTourChestKeyFromChest(tickets.front());
  UiGoodsParticleMaker::Fly(Reward(REWARD_TYPE::TOURCHEST_KEY, 0, 1), Object());
}
