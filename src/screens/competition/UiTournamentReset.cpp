/*
 * Sells the right to play a step of the tournament again, a limited number of times for each
 * grade. The counts stand in a text in the user's tournament data; the button shows what is left
 * of the row's total, and the popup sends the purchase of the row's shop item. Both start from
 * TournamentResets::Row, which is null without tournament data, and stop there if it is.
 */
#include "screens/competition/UiTournamentReset.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "foundation/StringEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Shop.hpp"
#include "tables/rows/Tournaments.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiTournamentResetBuyPopup, "Tournament/ResetPopup")
COMPONENT(UiTournamentResetButton, "Tournament/ResetButton")

using PinewickCommon::ShopCategory;

// --- The count

Ptr<golf::TbTournamentReset> TournamentResets::Row() {
  const auto& state = TheUser().tournamentData;
  return state ? TheTables().TournamentReset.Find(state->GetCurrentTournamentGrade()) : nullptr;
}

static constexpr std::size_t Steps = 4;

// "0|1|0|2" gives 3, while "0|1|0" gives 0 for its three parts. A part that isn't a number counts
// as 0.
std::int32_t TournamentResets::Used(const Maybe<std::string>& resets) {
  const auto counts = G::Util::StringEx::Split('|', resets.OrEmpty());
  std::int32_t used = 0;
  if (counts.size() != Steps) return used;
  for (const std::string_view count : counts) used += TryParseNumber<std::int32_t>(count).ValueOr(0);
  return used;
}

Maybe<std::string> TournamentResets::Add(const Maybe<std::string>& resets, std::size_t step) {
  const auto counts = G::Util::StringEx::Split('|', resets.OrEmpty());
  // Stays empty for a step beyond the list or a part that isn't a number, and then the text is
  // returned unchanged. Otherwise "0|1|0|0" with step 1 becomes "0|2|0|0".
  const auto old = step < counts.size() ? TryParseNumber<std::int32_t>(counts[step]) : Maybe<std::int32_t>();
  if (counts.size() != Steps || !old) return resets;
  std::string text;
  for (std::size_t i = 0; i < Steps; ++i) {
    text += (i > 0 ? "|" : "") + (i == step ? std::to_string(*old + 1) : std::string(counts[i]));
  }
  return text;
}

// Goes by the category of the product, so a reset for any grade counts.
bool TournamentResets::IsReset(std::int32_t shopIndex) {
  const auto item = TheTables().ShopDatas.Find(shopIndex);
  return item && ShopCategory(item->TbShop->CategoryIdX) == ShopCategory::TournamentReset;
}

// Reads tournamentData without a test: call it only with a row that came from Row. A total of 3
// and "0|1|0|0" leave 2.
static std::int32_t remaining(const golf::TbTournamentReset& row) {
  const auto& grade = TheUser().tournamentData->TournamentPacketData.Grade.OrEmpty();
  return row.TotalResetCount - TournamentResets::Used(grade.RoundReset);
}

// --- The button

void UiTournamentResetButton::CheckActive(bool isShown, bool hasResults) {
  const auto row = TournamentResets::Row();
  SetActive(isShown && row);
  if (!isShown || !row) return;
  const std::int32_t left = remaining(*row);
  button->SetInteractable(hasResults && left > 0);
  // The earlier tween has to end first, or it would go on changing the light, even on a button
  // that is dimmed now.
  _lighting.Kill();
  if (button->IsInteractable()) {
    _lighting = Tween::Value(*this, light->Strength, 1, 1, [this](float strength) { light->Strength = strength; });
  } else {
    light->Strength = 0.5f;
  }
  remainingCount->SetText(FormatText("{0}/{1}", left, row->TotalResetCount));
}

// --- The purchase

void UiTournamentResetBuyPopup::OnWake() {
  Listen(buyButton->Clicked, &UiTournamentResetBuyPopup::OnClickBuyButton);
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(TheUser().Gem, [this](std::int32_t) { UpdatePriceTextColor(); });
  // The popup stays open after the tap and closes when the answer to a reset purchase arrives.
  Listen(TheNetwork().WhenReceiveShopProductBuy, [this](const auto& answer) {
    if (TournamentResets::IsReset(answer->ShopIdx)) SetActive(false);
  });
}

// Index and price are read from the tables at each opening and kept for the tap. Without a shop
// item the buy button is hidden and the rest left alone.
void UiTournamentResetBuyPopup::OnEnable() {
  const auto row = TournamentResets::Row();
  const auto item = row ? TheTables().ShopDatas.Find(row->ShopId) : nullptr;
  buyButton->SetActive(bool(item));
  if (!item) return;
  _shopIndex = row->ShopId;
  _price = Math::ToInt(item->TbShop->PriceValue);
  priceText->SetText(std::to_string(_price));
  UpdatePriceTextColor();
  subDescription->SetText(GameText("TOURNAMENT_RESET_POPUP_SUB") +
                          FormatText(" : <color=#8A6100>{0}</color>/{1}", remaining(*row), row->TotalResetCount));
}

void UiTournamentResetBuyPopup::UpdatePriceTextColor() {
  priceText->Color = TheUser().Gem < _price ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
}

void UiTournamentResetBuyPopup::OnClickBuyButton() {
  // Gems equal to the price are enough: at a price of 50, 49 lead to the question and 50 send the
  // request.
  if (TheUser().Gem < _price) {
    return PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                                    GameText("NOT_ENOUGH_GEM_DESC"), {}, [self = Ref(*this)] {
                                                      if (self) self->SetActive(false);
                                                      TheNetwork().GotoShopAndGem();
                                                    });
  }
  PinewickGame::ShopProductBuyReq request;
  request.ShopIdx = _shopIndex;
  TheNetwork().RequestProtocolToGameServer(request);
}
