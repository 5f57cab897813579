#pragma once

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/Template.hpp"

namespace Norvik {

// A window that has the back key to itself until it closes.
class Dialog : public Component {
 public:
  // Puts a copy of the window on a canvas. Until somebody says what the back key does, it does nothing.
  template <class Window>
  static Window& Open(const Template<Window>& original, SceneObject& canvas) {
    Window& window = original.Make(&canvas);
    window.Object().SetLocalPosition({});
    window.Object().SetLocalScale(Vector3::One());
    window.OnBackKey([] {});
    return window;
  }

  void OnBackKey(const Callback<>& action);
  void CloseWindow();
  // Closes, and then does something, which may open the next dialog. Nothing the second time.
  Callback<> Closing(Callback<> then);

 private:
  Subscription _backKey;
};

}  // namespace Norvik
