#include "ui/BuyButton.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"

COMPONENT(BuyButton)

void BuyButton::OnEnable() { _ready = Time::SinceStart(); }

void BuyButton::OnFrame() {
  if (!IsInteractable()) _ready = Time::SinceStart();
}

bool BuyButton::TakesTaps() const {
  constexpr double firstMoment = 0.5;  // seconds, until its popup has come to rest and was seen
  return Button::TakesTaps() && Time::SinceStart() - _ready >= firstMoment;
}
