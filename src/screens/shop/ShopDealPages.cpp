/*
 * Keeps one page per deal in a scroller, shows only the current one, and turns the pages after a
 * rest. The arrows just ask the scroller to move; its page change event then leads to showPage,
 * which brings the text, the arrows and the rest timer up to date. ChangePage can only find deals
 * that Show has put in.
 */
#include "screens/shop/ShopDealPages.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(ShopDealPages, "Shop/DealPages")

void ShopDealPages::OnWake() {
  Listen(pages->PageChanged, [this](int) { showPage(); });
  Listen(previousButton->Clicked, [this] { pages->PreviousPage(); });
  Listen(nextButton->Clicked, [this] { pages->NextPage(); });
}

void ShopDealPages::OnFrame() {
  // A finger on the pages holds the timer at 0. With a delay of 8 the pages turn once more than 8
  // seconds have passed without a touch or a page change.
  _rested = pages->IsPointerDown() ? 0 : _rested + Time::StepDelta();
  if (autoScrollDelaySec <= 0 || _rested <= autoScrollDelaySec) return;
  _rested = 0;
  pages->TurnByItself();
}

void ShopDealPages::Show(const ShopTourDealGroupViewModel::Deals& deals) {
  while (_elements.size() < deals.size()) {
    ShopTourDealGroupElement& made = element.Make(pages->Content.Get());
    _elements.emplace_back(made);
  }
  while (_elements.size() > deals.size()) {
    pages->RemovePage(int(_elements.size()) - 1)->Destroy();
    _elements.pop_back();
  }
  for (std::size_t i = 0; i < deals.size(); ++i) {
    _elements[i]->OnShopDataChanged(deals[i]);
    _elements[i]->popupButton->SetActive(leadToPopups);
  }
  SetActive(!deals.empty());
  // The old page may be gone: on page 4 with 3 deals left, min(4, 2) gives 2.
  pages->GoToPage(std::min(pages->CurrentPage(), int(deals.size()) - 1));
  // Called directly, as the page can stay the same while the deals or their number change.
  showPage();
}

void ShopDealPages::ChangePage(std::int32_t shopIndex) {
  const auto found = std::ranges::find(_elements, shopIndex, [](const auto& one) { return one->Deal()->ShopIdx(); });
  if (found != _elements.end()) pages->GoToPage(int(found - _elements.begin()));
}

void ShopDealPages::showPage() {
  const int page = pages->CurrentPage(), count = pages->PageCount();
  _rested = 0;
  for (std::size_t i = 0; i < _elements.size(); ++i) _elements[i]->SetActive(int(i) == page);
  pageText->SetText(FormatText(GameText("SHOP_OFFER_FORMAT"), page + 1, count));
  pager->SetActive(count > 1);
  previousButton->SetActive(page > 0);
  nextButton->SetActive(page + 1 < count);
}
