#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "screens/shop/GachaBallPackagePopupViewModel.hpp"
#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopNotiButtonView.hpp"
#include "ui/BackButton.hpp"
#include "ui/View.hpp"

// Shows a ball in the machine.
class GachaBallSlot : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> nameText, countText;
  FIELDS(icon, nameText, countText)

  void Show(const Reward& ball);
  // Lets the ball fall from the top into its cell of the machine.
  void FallTo(int cell, int columns, float delay);

 private:
  Tween _fall;
};

class GachaBallPackagePopup : public Component {
 public:
  using Model = GachaBallPackagePopupViewModel;

  Ref<Button> besideButton;  // fills the screen behind the machine
  Ref<Label> titleText;
  Ref<SceneObject> machine;
  Template<GachaBallSlot> ball;
  Ref<Label> textSelectItemName;  // name of the ball that has come out
  Ref<PriceButton> buyOneButton, buyTenButton;
  Ref<Button> closeButton;
  Ref<ShopNotiButtonView> infoButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(besideButton, titleText, machine, ball, textSelectItemName, buyOneButton, buyTenButton, closeButton,
         infoButton, backButton)

  void Follow(const Ptr<Model>& model);

 private:
  void open();
  void showBalls(const std::vector<Reward>& shown, bool isLastDrawn = false);
  void enable();
  Routine spin(Model::Balls drawn);

  Ptr<Model> _model;
  std::vector<Ref<GachaBallSlot>> _balls;
  RoutineSlot _spin;
};

class GachaBallPackagePopupView : public View<GachaBallPackagePopupViewModel> {
 protected:
  void OnFrameLoad() override { Frame()->Get<GachaBallPackagePopup>()->Follow(Model); }
};
