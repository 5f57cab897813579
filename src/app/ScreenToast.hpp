#pragma once

#include "engine/Ref.hpp"
#include "engine/Signal.hpp"
#include "engine/host/Host.hpp"
#include "sdk/Toast.hpp"

class SceneObject;

// Shows notices over everything else in the window, one at a time.
class ScreenToast : public Toast {
 protected:
  void Show(std::string_view text) override;

 private:
  Ref<SceneObject> _notice;
  Subscription _end;
  UseHost<Toast> _use{*this};
};
