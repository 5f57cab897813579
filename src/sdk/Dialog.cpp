#include "sdk/Dialog.hpp"

#include "engine/SceneObject.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace Norvik {

void Dialog::OnBackKey(const Callback<>& action) {
  _backKey.End();
  _backKey = ThreadSafeDispatcher::HoldBackKey(action);
}

void Dialog::CloseWindow() {
  _backKey.End();
  Object().Destroy();
}

Callback<> Dialog::Closing(Callback<> then) {
  return [dialog = Ref<Dialog>(this), then = std::move(then)] {
    if (!dialog) return;
    dialog->CloseWindow();
    then();
  };
}

}  // namespace Norvik
