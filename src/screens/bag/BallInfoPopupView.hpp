#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/bag/BallInfoPopupViewModel.hpp"
#include "screens/shop/ShopBallPopups.hpp"
#include "swing/boards/UiBallStatus.hpp"
#include "ui/View.hpp"

class BallInfoPopupView : public MonoView<BallInfoPopupViewModel> {
 public:
  Ref<Label> titleLocalizeText;
  Ref<Image> iconImage;
  Ref<Label> remainText;  // how many balls the player has
  Ref<Image> infinityImage;
  Ref<Label> descriptionText;
  std::vector<Ref<UiBallStatusView>> abilities{std::size_t(BallStatusType::IMPACT_OP)};  // those before IMPACT_OP
  SpriteAtlas ballStatusAtlas;
  Ref<Label> toolTipText;  // explains the ability that was touched
  Ref<ShopBallPackages> packages;
  Ref<Label> selectedText;  // says that this ball is in play
  Ref<Button> selectButton, closeButton;
  FIELDS(titleLocalizeText, iconImage, remainText, infinityImage, descriptionText, abilities, ballStatusAtlas,
         toolTipText, packages, selectedText, selectButton, closeButton)

  void OnAwake() override;

 private:
  void show(const Ptr<ItemBall>& ball);
  void showState();

  Subscriptions _changes;  // listens to changes of the ball
};

class BallInfoPopupViewLink : public ViewLinker<BallInfoPopupViewModel, BallInfoPopupView> {};
