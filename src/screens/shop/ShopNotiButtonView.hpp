#pragma once

#include <string>

#include "engine/ui/Button.hpp"
#include "sdk/Help.hpp"

// Leads to the page that tells how likely each thing in a chest is.
class ShopNotiButtonView : public Component {
 public:
  Ref<Button> btn;
  std::string title_Term = "SHOP_BOX_CARD_RATE_INFO_TITLE", desc_Term = "SHOP_BOX_CARD_RATE_INFO_DESC";
  Norvik::Help::HelpItem helpItem = Norvik::Help::HelpItem::ZendeskAcquirePossibility;  // the page
  FIELDS(btn, title_Term, desc_Term, helpItem)

  // Hidden where there is nothing to tell.
  void OnWake() override;
};
