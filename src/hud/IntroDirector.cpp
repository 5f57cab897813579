/*
 * Starts an intro whose marks each hold it until EndPlay is set, by TurnOff or by stopping.
 */
#include "hud/IntroDirector.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(IntroTimeValueTable)
COMPONENT(IntroDirector)

void IntroDirector::StartDirector() {
  // Cleared first, as a flag left from an earlier run would release the marks at once.
  EndPlay = false;
  for (const ::Director::Mark& mark : Director->Marks) Director->Hold(mark.Name, [this] { return !EndPlay; });
  Director->WhenStopped([this] { EndPlay = true; });
  Director->Play();
}
