/*
 * Takes a club through a fitting, from the payment to the reveal of its new options. A tap on a
 * price goes through payWithGold or payWithScrews to send, which locks the buttons and sends the
 * request. The reply handler stores the new options in the club and starts play, which rolls the
 * slots, turns over the cards and ends in redraw, where the buttons are unlocked and the prices
 * return. These steps share _club, which has to be set through WhenSetInfo before a price is
 * tapped.
 */
#include "screens/bag/ClubFittingPopupView.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Bag.hpp"
#include "screens/bag/ClubFittingRules.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ClubFitting.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(ClubFittingPriceView, "Bag/ClubFittingPrice")
COMPONENT(ClubFittingCardView, "Bag/ClubFittingCard")
COMPONENT(ClubFittingPopupView, "Bag/ClubFittingPopup")
COMPONENT(ClubFittingPopupViewLink)
HOME_POPUP(ClubFittingPopupViewLink)
HOME_MODEL(ClubFittingPopupViewModel)

using PinewickCommon::TicketKind;

namespace {

// A price as text, in red when the player has less.
std::string priceText(std::int32_t price, std::int64_t held) {
  // The colour tag is left open, so whoever adds text behind a price has to close it, as
  // showPrices does between cards and gold. Holding exactly the price is enough: 500 held for a
  // price of 500 stays uncoloured, 499 turns it red.
  return (held < price ? "<color=#ff0000>" : "") + tblStringEx::ToKMB(price);
}

// A kind of screw that the user has no entry for counts as zero.
std::int32_t heldScrews(TicketKind kind) {
  const PinewickCommon::TicketItem* held = TheUser().GetTicketItem(kind);
  return held ? held->TotalCount() : 0;
}

}  // namespace

void ClubFittingCardView::Show(const ItemClub& club, const ItemClub::ClubFittingOption& option) {
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    star->Sprite = pictures->GetClubFittingOptionTypeStarSprite(option.OptionType);
  }
  ClubFittingSlotView::ShowText(*text, club, &option);
  specialText->SetActive(ClubFittingRules::IsSpecial(option));
  SetActive(true);
  // Starts at no width and grows to full size in a quarter of a second; OutBack carries it
  // slightly past full size before it settles.
  Object().SetLocalScale(Vector3{0, 1, 1});  // the card turns over
  ScaleTo(Object(), Vector3::One(), 0.25f).SetEase(Ease::OutBack);
}

// --- What there is

void ClubFittingPopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->WhenSetInfo, [this](const Ptr<ItemClub>& club) {
    _club = club;
    redraw();
  });
  Listen(normal->button->Clicked, &ClubFittingPopupView::payWithGold);
  Listen(screw->button->Clicked, &ClubFittingPopupView::payWithScrews);
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(helpButton->Clicked, [] { PlayerHelp::Open(Norvik::Help::HelpItem::ZendeskProbability); });
  Listen(tipButton->Clicked, [this] {
    if (!_taps.Accept()) return;
    constexpr std::int32_t fittingTips = 7;
    gameTipPopup->Initalize(fittingTips);
    gameTipPopup->OpenPopup();
  });
  gameTipPopup->ClosePopup();
  Listen(Replies<PinewickGame::FittingClubRes>(), [this](const auto& reply) {
    if (!_club) return;
    // A refused request has no show to play, so redraw alone gives back the buttons that send had
    // locked.
    if (!reply.IsOk()) return redraw();
    // When only the second try was answered, the first one has unlocked the popup.
    setLocked(true);
    // The club is updated before the show starts, because redraw draws from the club when the show
    // ends. The show itself runs on the options in the reply.
    _club->clubFittingOptions = TheUser().GetClubFittingOption(_club->Index());
    _show.Start(*this, play(Present(reply.Message->FittingClubOptions)));
  });
}

// Brings the popup back to its resting state: for a newly set club, after a refused request and at
// the end of the show.
void ClubFittingPopupView::redraw() {
  // Has to come before showPrices, which may turn the gold button off again for a club whose level
  // is too low. Unlocking afterwards would undo that.
  setLocked(false);
  imple->SetInfo(_club);
  imple->itemClubView->SafeDisposeWhenFittingClubRes();
  for (const Ref<ClubFittingCardView>& card : cards) card->SetActive(false);
  for (const auto& price : {normal, screw}) price->SetActive(true);
  itemCountText->SetText(std::to_string(std::max(_club->Count().Get(), 0)));
  goldText->SetText(FormatText("{0:n0}", TheUser().Gold.Get()));
  if (const auto cost = TbClubFittingCostEx::GetClubFittingCost(_club->Index())) showPrices(*cost);
}

void ClubFittingPopupView::showPrices(const golf::TbClubFittingCost& cost) {
  const auto& pictures = CommonResourceContainer::Instance();
  const TicketKind kind{cost.ScrewTicketId};
  if (pictures) {
    itemCountImage->Sprite = pictures->GetClubSprite(_club->Index());
    screwImage->Sprite = screw->image->Sprite = pictures->GetTicketItemTypeSprite(kind);
    normal->frame->Sprite = pictures->GetClubSmallFramebyIdx(_club->Index());
    normal->image->Sprite = pictures->GetClubSprite(_club->Index());
  }
  screwText->SetText(FormatText("{0:n0}", heldScrews(kind)));
  // Cards and gold share one label. The closing tag between them keeps the red of missing cards
  // from running on into the coin and the gold.
  normal->text->SetText(priceText(cost.NoRmalFittingCardCnt, _club->Count()) + "</color>  <sprite name=\"coin\"> " +
                        priceText(cost.NoRmalFittingCost, TheUser().Gold));
  const bool isGoodEnough = _club->Level() >= cost.NoRmalFittngLevelMin;
  // Only the level turns this button off. With too little gold or too few cards it can still be
  // tapped, and payWithGold then says what is missing.
  normal->button->SetInteractable(isGoodEnough);
  normal->levelText->SetActive(!isGoodEnough);
  normal->levelText->SetText(FormatText(GameText("CLUB_FITTING_LEVEL"), cost.NoRmalFittngLevelMin));
  screw->text->SetText(priceText(cost.FittingScrewCnt, heldScrews(kind)));
  screw->levelText->SetActive(_club->Level() < cost.ScrewLevelMin);
  screw->levelText->SetText(FormatText(GameText("CLUB_FITTING_LEVEL"), cost.ScrewLevelMin));
}

// --- Paying

void ClubFittingPopupView::payWithGold() {
  // Gold is checked before cards, so a player who lacks both is told about the gold.
  if (const auto cost = TbClubFittingCostEx::GetClubFittingCost(_club->Index())) {
    if (TheUser().Gold < cost->NoRmalFittingCost) {
      return Host<GameHost>().Tell(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("NOT_ENOUGH_COIN_TITLE"));
    }
    if (_club->Count() < cost->NoRmalFittingCardCnt)
      return Host<GameHost>().Tell(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("CLUB_FITTING_NOT_ENOUGH_CARD"));
  }
  send(Currency::Gold);
}

void ClubFittingPopupView::payWithScrews() {
  if (const auto cost = TbClubFittingCostEx::GetClubFittingCost(_club->Index())) {
    const PinewickCommon::TicketItem* screws = TheUser().GetTicketItem(TicketKind(cost->ScrewTicketId));
    if (screws && screws->TotalCount() < cost->FittingScrewCnt) {
      const std::string grade = ShopGoods::Name({REWARD_TYPE::TICKET, cost->ScrewTicketId, 0});
      return Host<GameHost>().Tell(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                   FormatText(GameText("CLUB_FITTING_NOT_ENOUGH_SCREW"), grade));
    }
  }
  send(Currency::FittingScrew);
}

void ClubFittingPopupView::send(Currency currency) {
  if (!_taps.Accept()) return;
  PinewickGame::FittingClubReq request;
  request.ClubIdx = _club->Index();
  request.UseCurrency = currency;
  // Locked before the request leaves, so that neither a second payment nor closing can come
  // between it and the reply.
  setLocked(true);
  TheNetwork().RequestProtocolToGameServer(request);
}

void ClubFittingPopupView::setLocked(bool locked) {
  for (const Ref<Button>& button :
       std::array<Ref<Button>, 5>{normal->button, screw->button, tipButton, helpButton, closeButton}) {
    button->SetInteractable(!locked);
  }
}

// --- The show

// Shows the new options. Each slot rolls through what it could hold, until it stops at what it has got. Then the
// options come as cards.
Routine ClubFittingPopupView::play(Options options) {
  // Guards against more options than slots. With 2 options and 3 slots, count is 2: the third slot
  // is shown without an option at once, and only the first two roll.
  const std::size_t count = std::min(options.size(), imple->fittingSlots.size());
  constexpr int rolls = 10;
  for (const Ref<ClubFittingSlotView>& slot : imple->fittingSlots) slot->Empty(0.2f);
  for (std::size_t i = count; i < imple->fittingSlots.size(); ++i) imple->fittingSlots[i]->Show(*_club, nullptr);
  for (std::size_t i = 0; i < count; ++i) {
    for (int rolled = 0; rolled < rolls; ++rolled) {
      // Rolls this slot and those after it, while the earlier ones already stand still. Each slot
      // takes ten steps of 0.07 seconds, so one stops about every 0.7 seconds.
      roll(i, count);
      co_await Seconds(0.07f);
    }
    imple->fittingSlots[i]->Show(*_club, &options[i], 0.4f);
    SoundManager::Play(SoundKeys::FITTING_SCREW_EQUIP_01);
  }
  co_await Seconds(0.6f);
  // The prices make way for the cards; redraw swaps them back.
  for (const auto& price : {normal, screw}) price->SetActive(false);
  for (std::size_t i = 0; i < std::min(count, cards.size()); ++i) {
    cards[i]->Show(*_club, options[i]);
    SoundManager::Play(SoundKeys::FITTING_SCREW_EQUIP_02);
    co_await Seconds(0.35f);
  }
  co_await Seconds(0.8f);
  // Seconds before the prices come back. They stand where a hurried finger may still tap, which would replace what has
  // just been won.
  constexpr float rest = 0.7f;
  // The wait has to pass without a touch, as each new one sets it back to zero. A tap after 0.6
  // seconds means that the prices come 0.7 seconds after that tap, not 0.1.
  for (float rested = 0; rested < rest; rested = Touches::AnythingWentDown() ? 0 : rested + Time::StepDelta()) {
    co_await NextFrame();
  }
  redraw();
}

// Changes only the texts, so the gauges that play has emptied don't jump about. When no option can
// be drawn, the slot gets the text for a place without one.
void ClubFittingPopupView::roll(std::size_t from, std::size_t to) {
  for (std::size_t i = from; i < to; ++i) {
    const auto option = ClubFittingRules::RandomOption(*_club);
    ClubFittingSlotView::ShowText(*imple->fittingSlots[i]->text, *_club, option ? &*option : nullptr);
  }
}
