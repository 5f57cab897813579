#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/BattleEnums.hpp"

// Changes the camera between the ball and the free look over the hole. It shows what a tap leads to.
class UiViewButton : public Component {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  Ref<Button> button;
  Ref<Image> camIcon;
  Ref<Image> clubIcon;  // of the club that is in use
  Ref<Label> localize;
  FIELDS(button, camIcon, clubIcon, localize)

  void Initialize(CLUB_TYPE type);
  void SetViewButtonLayout(PinewickRTNetClass::CAMERA_STATE state);
  void ViewButtonClick();

  void OnStart() override;

 private:
  void follow(std::int64_t player);

  CLUB_TYPE _lastType{};
  Subscription _equipIndexChangeDisposable;
};
