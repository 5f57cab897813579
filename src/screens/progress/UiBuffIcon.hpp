#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/progress/GoodsBuffViewModel.hpp"

// The bonus that runs, with the time that it lasts; on the screen only as long. A tap tells more of it.
class UiBuffIcon : public Component {
 public:
  Ref<Image> frameIcon, titleIcon, buffIcon;
  Ref<Label> buffTimerText;
  Ref<Button> button;
  FIELDS(button, frameIcon, titleIcon, buffIcon, buffTimerText)

  void OnWake() override;
  void OnEnable() override { show(); }

 private:
  void show();  // not in practice, where no goods are won
  Ptr<GoodsBuffViewModel> _buff;
};

// Only says that there is a bonus, and on what.
class UiMiniBuffIcon : public Component {
 public:
  Ref<Image> buffIcon;
  FIELDS(buffIcon)

  void OnWake() override;
};
