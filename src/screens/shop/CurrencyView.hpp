#pragma once

#include <string>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/PriceType.hpp"

// A price with the picture of its currency.
class CurrencyView : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> text;
  FIELDS(icon, text)

  void Set(PinewickGame::PriceType type, std::int32_t price);
  void SetCashString(const std::string& price);  // as the store writes it
};
