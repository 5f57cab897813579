#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/progress/GoodsBuffViewModel.hpp"
#include "ui/View.hpp"

// What a running bonus does and how long it lasts, for whoever taps its icon.
class GoodsBuffPopupViewModel : public ViewModel {
 public:
  GoodsBuffPopupViewModel();
  ~GoodsBuffPopupViewModel() override;

  // Opens, or closes what is open.
  void ShowBuff(PinewickCommon::BuffType type);
  const PinewickCommon::GolfBuff& Buff() const { return _buff; }
  Property<std::int64_t> RemainSec;

  void Dispose() override;

 private:
  PinewickCommon::GolfBuff _buff;
  Countdown _time;
  Subscription _depth;
};

class GoodsBuffPopupView : public MonoView<GoodsBuffPopupViewModel> {
 public:
  Ref<Label> titleLoc, buffText, buffDescription, timeLoc, timerText;
  Ref<Image> icon;
  Ref<Button> closeButton;
  FIELDS(titleLoc, icon, buffText, buffDescription, timeLoc, timerText, closeButton)

  void OnAwake() override;
  void OnFrame() override;

 private:
  void show();
};

class GoodsBuffPopupViewLink : public ViewLinker<GoodsBuffPopupViewModel, GoodsBuffPopupView> {};
