/*
 * Keeps a single tools object alive across scenes and gives each scene a canvas with the tools'
 * switch and the frame counter.
 */
#include "devtools/DeveloperTools.hpp"

#include "devtools/CheatBoard.hpp"
#include "devtools/FPSCounterGUI.hpp"
#include "devtools/RuntimePerfLoggerMobile.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "screens/home/HomeParts.hpp"

COMPONENT(DeveloperTools)
HOME_POPUP(DeveloperTools)

void DeveloperTools::OnStart() {
  // The search finds this object too, so more than one means an earlier copy is already there and
  // this one goes.
  if (SceneObject::FindAll<DeveloperTools>().size() > 1) return Object().Destroy();
  Object().SetParent(nullptr);
  Object().KeepAcrossScenes();
  Object().Add<RuntimePerfLoggerMobile>().showPercentSign = true;
}

void DeveloperTools::OnFrame() {
  // The canvas isn't kept across scenes; once it is gone with its scene, the next frame builds
  // another.
  if (_canvas) return;
  constexpr int aboveAll = 1000;
  _canvas = SceneObject::Create("DeveloperTools");
  _canvas->Add<Canvas>().SortingOrder = aboveAll;
  Layout::Place(Make<CheatToggle>(_canvas.Get()).Object(), "top right 0 350 100 60 | top right 0 328 100 60");
  Layout::Place(Make<FPSCounterGUI>(_canvas.Get()).Object(), "top right 4 412 100 26 | top right 4 394 100 26");
}
