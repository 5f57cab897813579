/*
 * Shows a splash copied from a template for 2.5 seconds, then calls back and destroys it; a
 * separate bar keeps its percentage in the fill of an image.
 */
#include "sdk/NorvikSplash.hpp"

#include "engine/Template.hpp"
#include "engine/maths/Math.hpp"

namespace Norvik {

COMPONENT(NorvikSplash, "Splash/NorvikSplash")
COMPONENT(Progress)

void NorvikSplash::ShowNorvikSplash(Orientations orientation, const OnSpalshClosed& closed) {
  Copy(*Templates::Find("Splash/NorvikSplash")).Get<NorvikSplash>()->Setting(orientation, closed);
}

void NorvikSplash::Setting(Orientations orientation, const OnSpalshClosed& closed) {
  const bool isWide = orientation == Orientations::Landscape;
  canvas->ReferenceResolution = isWide ? Vector2{1776, 1000} : Vector2{1064, 1900};
  canvas->SetMatchHeight(isWide ? 1 : 0);
  StartRoutine(show(closed));
}

// Takes the callback by value, because the routine outlives the call that started it.
Routine NorvikSplash::show(OnSpalshClosed closed) {
  co_await Seconds(2.5f);
  closed();
  Object().Destroy();
}

void Progress::OnStart() {
  if (!foregroundImage) foregroundImage = Object().Get<Image>();
  SetValue(0);
}

int Progress::Value() const { return foregroundImage ? Math::ToInt(foregroundImage->Fill() * 100) : 0; }

void Progress::SetValue(int percent) {
  // 45 gives a fill of 0.45, and Value turns that back into 45. Nothing is limited to 0 to 100
  // here.
  if (foregroundImage) foregroundImage->SetFill(float(percent) / 100);
}

}  // namespace Norvik
