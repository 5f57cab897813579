#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/PriceType.hpp"

// A price with the picture of its currency. It is red as long as the player can't pay it.
class CurrencyView : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> text;
  FIELDS(icon, text)

  void Set(PinewickGame::PriceType type, double price);
  void SetCashString(const std::string& price);  // takes a price as the store writes it

  // Shows a price on other parts, as long as the subscription is kept. An item of the store has the store's price.
  [[nodiscard]] static Subscription Show(Image& icon, Label& text, std::int32_t shopIndex, PinewickGame::PriceType type,
                                         double price);

 private:
  Subscription _balance;
};
