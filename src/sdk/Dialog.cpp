#include "sdk/Dialog.hpp"

#include "engine/PerRuntime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Keys.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace Norvik {

static PerRuntime<int> opened;

void Dialog::OnBackKey(const Callback<>& action) {
  ++*opened;
  _backKey.End();
  // When a press has closed this window, that press must do nothing else, unless it has only opened the next one.
  _backKey = ThreadSafeDispatcher::HoldBackKey([dialog = Ref<Dialog>(this), action] {
    const int before = *opened;
    action();
    if (!dialog && *opened == before) Keys::Take(Key::Back);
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
