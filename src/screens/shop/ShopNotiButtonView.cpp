/*
 * Asks the player with a title and a text when the button is tapped, and opens the help page from
 * the popup's callback. A title without translation hides the button, which then gets no listener.
 */
#include "screens/shop/ShopNotiButtonView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(ShopNotiButtonView)

void ShopNotiButtonView::OnWake() {
  if (Host<Localization>().Translation(title_Term).OrEmpty().empty()) return SetActive(false);
  Listen(btn->Clicked, [this] {
    const auto& popups = PopupManager::Instance();
    if (!popups) return;
    // The page is copied into the callback, so the answer doesn't depend on this view still being
    // there.
    popups->ShowYesNoPopUp(GameText(title_Term), GameText(desc_Term), {},
                           [page = helpItem] { PlayerHelp::Open(page); });
  });
}
