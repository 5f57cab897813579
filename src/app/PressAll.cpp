/*
 * Collects the names of the controls that can be pressed, then goes back to the screen for each
 * name, looks its control up afresh and taps it. The caller's `heard` is emptied before each tap
 * and read after it.
 */
#include "app/PressAll.hpp"

#include <iostream>
#include <set>

#include "engine/ui/Button.hpp"
#include "engine/ui/Touches.hpp"
#include "ui/ParticleObject.hpp"
#include "ui/UiExtensions.hpp"
#include "view3d/TouchActionController.hpp"

// The control's path without the numbers of list entries: of controls that share it only one is pressed.
static std::string nameOf(const Control& control) {
  std::string name = SceneObjectExtension::GetFullName(control.Object());
  // "List/Item[12]/Button" loses the four characters from 9 to 12 and becomes "List/Item/Button".
  for (std::size_t start; (start = name.find('[')) != name.npos;) name.erase(start, name.find(']', start) - start + 1);
  return name;
}

static bool sparks() {
  for (const auto& answers : SceneObject::FindAll<TouchActionController>()) {
    for (const auto& spark : answers->Object().All<ParticleObject>()) {
      if (spark->IsActive()) return true;
    }
  }
  return false;
}

void PressAll(Hands& hands, std::string& heard, const std::function<bool()>& comeBack) {
  std::set<std::string> names;
  if (!comeBack()) return;
  for (const Ref<Control>& control : SceneObject::FindAll<Control>()) {
    if (control->IsInteractable() && Touches::CanReach(*control)) names.insert(nameOf(*control));
  }
  for (const std::string& name : names) {
    if (!comeBack()) return;
    for (const Ref<Control>& control : SceneObject::FindAll<Control>()) {
      // A name that can't be reached any more is passed over without a line.
      if (!control || nameOf(*control) != name || !Touches::CanReach(*control)) continue;
      hands.Wait(1);
      heard.clear();
      if (!hands.TapAt(Touches::MiddleOf(*control))) return;
      // Sparks are looked for right after the tap, while a sound gets 0.3 seconds more.
      const bool sparked = sparks();
      hands.Wait(0.3f);
      std::cout << (heard.empty() ? "SILENT " : "") << (sparked ? "" : "no spark ") << name << ": " << heard
                << std::endl;
      break;
    }
  }
}
