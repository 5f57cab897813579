#pragma once

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/Template.hpp"

namespace Norvik {

// A window that has the back key to itself until it closes.
class Dialog : public Component {
 public:
  // Puts a copy of the window on a canvas. The back key does nothing until OnBackKey says what it does.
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
  // An action that closes the window, and then calls `then`, which may open the next one. It works only once.
  Callback<> Closing(Callback<> then);

 private:
  Subscription _backKey;
};

}  // namespace Norvik
