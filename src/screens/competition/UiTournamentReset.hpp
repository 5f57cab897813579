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

// Counts how often the player may still play a step again, for gems.
namespace TournamentResets {
Ptr<golf::TbTournamentReset> Row();  // the row of the player's grade
// How often steps were played again, from a text such as "0|1|0|0", a number for each; 0 for a text of another form.
std::int32_t Used(const Maybe<std::string>& resets);
// Adds one to the number of a step; a text of another form stays as it is.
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

  // Shows the button, unless there is nothing yet to play again.
  void CheckActive(bool isShown, bool hasResults);

 private:
  Tween _lighting;
};
