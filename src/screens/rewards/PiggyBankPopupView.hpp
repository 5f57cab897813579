#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/rewards/PiggyBankPopupViewModel.hpp"
#include "screens/shop/CurrencyView.hpp"
#include "ui/BuyButton.hpp"
#include "ui/LoadingTips.hpp"
#include "ui/TapGuard.hpp"
#include "ui/View.hpp"

class PiggyBankPopupView : public MonoView<PiggyBankPopupViewModel> {
 public:
  Ref<Image> imageGrade;
  std::vector<Sprite> spriteGrades;  // by grade
  Ref<Animator> animatorGrades;      // empties the bank
  Ref<Label> textAddValue;           // the gems that came out of the bank
  Ref<Image> gageGem;
  Ref<Label> textCur, textMax;
  Ref<Image> rectBallon;  // rides on the gauge
  Ref<SceneObject> objFull, objNotFull;
  Ref<CurrencyView> currencyView;
  Ref<BuyButton> buttonBuy;
  Ref<Button> tipButton, closeButton;
  Ref<UiTip> gameTipPopup;
  FIELDS(imageGrade, spriteGrades, animatorGrades, textAddValue, gageGem, textCur, textMax, rectBallon, objFull,
         objNotFull, currencyView, buttonBuy, tipButton, closeButton, gameTipPopup)

  void OnAwake() override;

 private:
  void show();
  void buy();
  Routine empty();

  TapGuard _taps{0.5};
  RoutineSlot _emptying;
};

class PiggyBankPopupViewLink : public ViewLinker<PiggyBankPopupViewModel, PiggyBankPopupView> {};

// The bank at the edge of the home screen.
class PiggyBankPopupRightSideIconElement : public Component {
 public:
  Ref<Button> button;
  Ref<Image> imageGrade;
  std::vector<Sprite> spriteGrades;  // by grade
  Ref<Label> textGrade;
  Ref<Image> gageGem;
  float gageStartValue = 0.17f, gageEndValue = 0.83f;  // the part of the picture that is the gauge
  Ref<SceneObject> sceneObjectFull;
  Ref<Label> textGem;
  FIELDS(button, imageGrade, spriteGrades, textGrade, gageGem, gageStartValue, gageEndValue, sceneObjectFull, textGem)

  void OnWake() override;
  void OnEnable() override { show(); }

 private:
  void show();
  Ptr<PiggyBankPopupViewModel> _model;
};
