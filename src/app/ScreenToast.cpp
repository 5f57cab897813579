/*
 * Builds each notice as a canvas of its own and destroys it after three seconds, or sooner when
 * another comes.
 */
#include "app/ScreenToast.hpp"

#include <limits>

#include "engine/Tasks.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"

void ScreenToast::Show(std::string_view text) {
  constexpr float seconds = 3;
  if (_notice) _notice->Destroy();
  SceneObject& notice = SceneObject::Create("Toast");
  // Otherwise a change of scene within the three seconds would take the notice away.
  notice.KeepAcrossScenes();
  notice.Add<Canvas>().SortingOrder = std::numeric_limits<std::int16_t>::max();
  SceneObject& ground = SceneObject::Create("Text", &notice);
  Layout::Place(ground, "bottom 0 120 480 64 | bottom 0 90 480 60");
  ground.Add<Image>().Sprite = {"notice"};
  ground.Add<Label>().SetText(std::string(text));
  _notice = notice;
  _end = After(seconds, [this] { _notice->Destroy(); });
}
