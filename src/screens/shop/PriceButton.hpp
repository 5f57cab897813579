#pragma once

#include <string>

#include "engine/ui/Label.hpp"
#include "ui/BuyButton.hpp"

namespace golf {
struct TbShop;
}

// A button that says what a tap on it costs: the price with its currency, or that it is free.
class PriceButton : public BuyButton {
 public:
  Ref<Label> caption;  // what the button buys, where that isn't plain
  Ref<::Image> icon;
  Ref<Label> text;
  FIELDS_OF(Button, caption, icon, text)

  void Show(const golf::TbShop& row);
  void ShowOnCard(const golf::TbShop& row);  // in the shop's lists, which have a column of their own for the button
  void ShowText(const std::string& term);    // shows a text in place of a price
  void ShowVideo();                          // shows beside the text that watching a video pays for it
  static bool IsFree(const golf::TbShop& row);
  static bool IsFreeOnCard(const golf::TbShop& row);

 private:
  void show(const golf::TbShop& row, float price);

  Subscription _balance;
};
