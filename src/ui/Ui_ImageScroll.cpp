/*
 * Shifts the picture of the object's graphic by writing two offsets into its material every frame.
 */
#include "ui/Ui_ImageScroll.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Graphic.hpp"

COMPONENT(Ui_ImageScroll)

void Ui_ImageScroll::OnFrame() {
  const Ref<Graphic> graphic = Object().Get<Graphic>();
  if (!graphic) return;
  // The offset is total time multiplied by speed, not a sum of steps, so changing a speed later
  // makes the picture jump.
  const float time = float(Time::Game().TotalSeconds());
  graphic->OwnMaterial().Floats["_X_Offset"] = time * xSpeed;
  graphic->OwnMaterial().Floats["_Y_Offset"] = time * ySpeed;
}
