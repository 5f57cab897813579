#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Items.hpp"
#include "screens/rewards/Swelling.hpp"
#include "ui/BuyButton.hpp"
#include "ui/Countdown.hpp"
#include "ui/RedDots.hpp"

// Offers to end the wait for the pin chest.
class UiPinChestGemUsePopup : public Component {
 public:
  Ref<Label> titleText, priceText;
  Ref<BuyButton> buyButton;
  Ref<Button> closeButton;
  FIELDS(titleText, priceText, buyButton, closeButton)

  void UpdatePrice(std::int32_t gems);
  void OpenPopup(std::uint8_t slot);
  void ClosePopup() { SetActive(false); }

  void OnWake() override;

 private:
  void buy();

  std::int32_t _price = 0;
  std::uint8_t _slot = 0;
};

// The chest on the home screen that pins fill. A full one can be opened; after that it may be locked for a while.
class PinChestView : public Component {
 public:
  Ref<Button> button;
  Ref<Image> frame, boxIcon;
  Ref<SceneObject> particleObject;  // around a full one
  Ref<Image> gauge;
  Ref<Label> gaugeText;
  Ref<Label> timerText;
  Ref<Label> lockPriceText;       // the gems that end the wait
  Ref<Label> messageBalloonText;  // how many pins are missing
  Ref<UiBasicRedDot> uiRedDotObject;
  Ref<UiPinChestGemUsePopup> gemUsePopup;
  FIELDS(button, frame, boxIcon, particleObject, gauge, gaugeText, timerText, lockPriceText, messageBalloonText,
         uiRedDotObject, gemUsePopup)

  void OnWake() override;
  void OnDisable() override {
    if (messageBalloonText) messageBalloonText->SetActive(false);
  }

 private:
  void show();
  void showLock(int seconds);
  void click();

  PinewickCommon::PinChest _chest;
  std::int32_t _missing = 0;  // pins
  Countdown _lock;
  Subscription _balloon;
  Swelling _swelling;
};
