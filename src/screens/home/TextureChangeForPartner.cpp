/*
 * Once at start, makes lgTexture the main texture of the mesh, provided that the option
 * "EventBoard" isn't 0 and HomeBannerView::IsKR() holds; without a texture or a mesh nothing
 * changes.
 */
#include "screens/home/TextureChangeForPartner.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "screens/home/HomeBannerView.hpp"

COMPONENT(TextureChangeForPartner)

void TextureChangeForPartner::OnStart() {
  const bool isOn = PinewickOption::GolfServiceOptionManager::FindInt("EventBoard") != 0 && HomeBannerView::IsKR();
  const Ref<MeshRenderer> mesh = Object().Get<MeshRenderer>();
  if (isOn && lgTexture && mesh) mesh->OwnMaterial().Textures["_MainTex"] = lgTexture;
}
