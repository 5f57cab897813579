#pragma once

#include <array>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"
#include "screens/home/KeyTimerModel.hpp"
#include "screens/rewards/KeyBuyPopupViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiFreeVideoButton.hpp"
#include "screens/shop/CurrencyView.hpp"
#include "ui/BackButton.hpp"
#include "ui/BuyButton.hpp"
#include "ui/View.hpp"

// Some keys at a price.
class KeyPackageView : public Component {
 public:
  Ref<Label> saleText, itemAmount;
  Ref<BuyButton> buyButton;
  Ref<CurrencyView> price;
  FIELDS(saleText, itemAmount, buyButton, price)

  void Show(std::int32_t shopIdx);
};

class KeyBuyPopup : public Component {
 public:
  std::vector<Ref<KeyPackageView>> packages{KeyBuyPopupViewModel::Packages};
  Ref<UiKeyPopupAdButton> adButton;
  Ref<Button> closeButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(packages, adButton, closeButton, backButton)
};

class KeyBuyPopupView : public View<KeyBuyPopupViewModel> {
 protected:
  void OnFrameLoad() override;
};

// How long the next key takes; or that one can be had for a video.
class KeyTimerView : public MonoView<KeyTimerModel> {
 public:
  Ref<Label> text;
  Ref<SceneObject> freeKeyObject;
  // Without a pass, with the gold one, with the platinum one.
  std::array<Color, 3> fontColors = RewardLook::PassColors;
  std::array<std::string, 3> iconPrefix{"", R"(<sprite="coin_gem" name="gold_pass">)",
                                        R"(<sprite="coin_gem" name="plat_pass">)"};
  FIELDS(text, freeKeyObject, fontColors, iconPrefix)

  void OnAwake() override;

 private:
  void show();
};
