#pragma once

#include <cstdint>
#include <string>

#include "downloads/PatcherViewModel.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Slider.hpp"
#include "ui/View.hpp"

// Asks whether so much may be downloaded.
class ConfirmDialog : public Component {
 public:
  Ref<Label> WIFIText;
  Ref<Button> Okay;
  FIELDS(WIFIText, Okay)
};

// Shows how far the patch at start is: a line of text and a bar.
class PatcherView : public MonoView<PatcherViewModel> {
 public:
  Ref<Label> message;
  Ref<Slider> progressSlider;
  FIELDS(message, progressSlider)

 protected:
  void OnAwake() override;
  void OnFrameDestroy() override { closeDialog(); }

 private:
  void ask(std::int64_t size);
  Routine confirm();
  void closeDialog();
  void tellError();
  void showProgress(std::int64_t received, std::int64_t size, std::int32_t done, std::int32_t count);

  Ref<ConfirmDialog> _popupDialog;
  bool _hasFailed = false;
};
