#pragma once

#include <string>

#include "engine/ui/Button.hpp"
#include "sdk/Help.hpp"

// The button that leads to the page about the chances of each thing in a chest.
class ShopNotiButtonView : public Component {
 public:
  Ref<Button> btn;
  std::string title_Term = "SHOP_BOX_CARD_RATE_INFO_TITLE", desc_Term = "SHOP_BOX_CARD_RATE_INFO_DESC";
  Norvik::Help::HelpItem helpItem = Norvik::Help::HelpItem::ZendeskAcquirePossibility;  // the page
  FIELDS(btn, title_Term, desc_Term, helpItem)

  // Hides the button where there is nothing to tell.
  void OnWake() override;
};
