/*
 * Binds the notice of a begun bonus to GoodsBuffViewModel, which holds its data and visibility.
 */
#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/progress/GoodsBuffViewModel.hpp"
#include "ui/View.hpp"

// Tells that a bonus on gold or stars has begun.
class GoodsBuffView : public MonoView<GoodsBuffViewModel> {
 public:
  Ref<Image> titleImage, goodsImage;
  Ref<Label> description, timeLimit, timerText;
  Ref<Button> closeButton;
  FIELDS(titleImage, goodsImage, description, timeLimit, timerText, closeButton)

  void OnAwake() override;
  // Only changes the model's visibility; the close button and the end of the time both come here.
  void ClosePopup() { Model->SetVisible(false); }
};

class GoodsRewardViewLink : public ViewLinker<GoodsBuffViewModel, GoodsBuffView> {};
