#pragma once

#include <cstdint>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/UiEffect.hpp"
#include "protocol/common/Tournaments.hpp"
#include "ui/BuyButton.hpp"

namespace golf {
struct TbTournamentReset;
}

// How often the player may still play a step again, for gems.
namespace TournamentResets {
Ptr<golf::TbTournamentReset> Row();  // of his grade
// Of a text such as "0|1|0|0", a number for each step; 0 for a text of another form.
std::int32_t Used(const Maybe<std::string>& resets);
// Counts one more for a step; a text of another form stays.
Maybe<std::string> Add(const Maybe<std::string>& resets, std::size_t step);
bool IsReset(std::int32_t shopIndex);
}  // namespace TournamentResets

class UiTournamentResetBuyPopup : public Component {
 public:
  Ref<Label> title, subDescription;
  Ref<BuyButton> buyButton;
  Ref<Label> priceText;
  Ref<Button> closeButton;
  FIELDS(title, subDescription, buyButton, priceText, closeButton)

  void OnClickBuyButton();
  void OnWake() override;
  void OnEnable() override;

 private:
  void UpdatePriceTextColor();
  std::int32_t _shopIndex = 0;
  std::int32_t _price = 0;
};

class UiTournamentResetButton : public Component {
 public:
  Ref<Button> button;
  Ref<Label> remainingCount;
  Ref<UiEffect> light;
  FIELDS(button, remainingCount, light)

  // There must be something to play again.
  void CheckActive(bool isShown, bool hasResults);

 private:
  Tween _lighting;
};
