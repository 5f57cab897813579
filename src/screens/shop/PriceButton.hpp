#pragma once

#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace golf {
struct TbShop;
}

// A button that says what a tap on it costs: the price with its currency, or that it is free. A tap in the first moment
// was meant for what stood there before, so it buys nothing.
class PriceButton : public Button {
 public:
  Ref<Label> caption;  // what it buys, where that isn't plain
  Ref<::Image> icon;
  Ref<Label> text;
  FIELDS_OF(Button, caption, icon, text)

  void Show(const golf::TbShop& row);
  void ShowOnCard(const golf::TbShop& row);  // in the shop's lists, which have a column of their own for it
  void ShowText(const std::string& term);    // instead of a price
  void ShowVideo();                          // beside the text: it is free for who watches one
  static bool IsFree(const golf::TbShop& row);
  static bool IsFreeOnCard(const golf::TbShop& row);

  void OnEnable() override;
  bool TakesTaps() const override;

 private:
  void show(const golf::TbShop& row, float price);

  Subscription _balance;
  double _shown = 0;  // since when, on the player's watch
};
