#include "sdk/Dialog.hpp"

#include "engine/SceneObject.hpp"
#include "engine/host/Keys.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace Norvik {

void Dialog::OnBackKey(const Callback<>& action) {
  _backKey.End();
  // A press that has closed this window must do nothing else.
  _backKey = ThreadSafeDispatcher::HoldBackKey([dialog = Ref<Dialog>(this), action] {
    action();
    if (!dialog) Keys::Take(Key::Back);
  });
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
