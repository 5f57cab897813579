/*
 * Decides by the language in use, not by country: any language name that starts with "korean", in
 * upper or lower case, passes.
 */
#include "screens/shop/ShopNotiElementView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"

COMPONENT(ShopNotiElementView, "Shop/Notice")

bool ShopNotiElementView::IsForPlayer() {
  return ToLower(Host<Localization>().CurrentLanguage()).starts_with("korean");
}
