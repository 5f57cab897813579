#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "screens/shop/GachaBallPackagePopupViewModel.hpp"
#include "screens/shop/PriceButton.hpp"
#include "ui/BackButton.hpp"
#include "ui/View.hpp"

// A ball in the machine.
class GachaBallSlot : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> nameText, countText;
  FIELDS(icon, nameText, countText)

  void Show(const Reward& ball);
};

class GachaBallPackagePopup : public Component {
 public:
  using Model = GachaBallPackagePopupViewModel;

  Ref<Label> titleText;
  std::vector<Ref<GachaBallSlot>> balls{10};
  Ref<Label> textSelectItemName;  // what has come out
  Ref<PriceButton> buyOneButton, buyTenButton;
  Ref<Button> closeButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(titleText, balls, textSelectItemName, buyOneButton, buyTenButton, closeButton, backButton)

  void Follow(const Ptr<Model>& model);

 private:
  void open();
  void showBalls(const std::vector<Reward>& shown);
  void enable();
  Routine spin(Model::Balls drawn);

  Ptr<Model> _model;
  RoutineSlot _spin;
};

class GachaBallPackagePopupView : public View<GachaBallPackagePopupViewModel> {
 protected:
  void OnFrameLoad() override { Frame()->Get<GachaBallPackagePopup>()->Follow(Model); }
};
