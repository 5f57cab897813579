#include "view3d/HoleFlag.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "sim/TerrainModelREF.hpp"

COMPONENT(HoleFlag)

void HoleFlag::copyFlag() {
  for (int i = Object().ChildCount(); i-- > 0;) Object().Child(i)->Destroy();
  _hole = SceneObject::FindFirst<TerrainModelREF>();
  if (!_hole) return;
  for (const Ref<SceneObject>& part :
       {Ref<SceneObject>(_hole->mHoleFlag), Ref<SceneObject>(_hole->mHolePoleCollider)}) {
    const Ref<MeshRenderer> look = part ? part->Get<MeshRenderer>() : nullptr;
    const Ref<MeshFilter> shape = part ? part->Get<MeshFilter>() : nullptr;
    if (!look || !shape) continue;
    SceneObject& seen = SceneObject::Create(part->Name(), &Object());
    seen.SetPosition(part->Position());
    seen.SetRotation(part->Rotation());
    seen.Add<MeshFilter>().Mesh = shape->Mesh;
    seen.Add<MeshRenderer>().SharedMaterials = look->SharedMaterials;
    look->SetEnabled(false);
  }
}

void HoleFlag::Raise(bool up) {
  if (std::exchange(_isUp, up) == up) return;
  if (!_hole) copyFlag();
  _rise.Kill();
  _rise = Tween::Value(*this, Object().Position().y, up ? height : 0, seconds, [this](float above) {
            Object().SetPosition({0, above, 0});
          }).SetEase(Ease::OutQuad);
}
