#include "view3d/HoleFlag.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Box.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Camera.hpp"
#include "shot/Simulator.hpp"
#include "sim/FlagWind.hpp"
#include "sim/TerrainModelREF.hpp"
#include "sim/holes/Shapes.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(HoleFlag)

void HoleFlag::Follow(Ref<FlagWind> wind) {
  _wind = std::move(wind);
  _wind->mAdjust = -90;  // without a turn the cloth points to the right
  _wind->mFallOffsetMin = 0.8f;
  _wind->mFallOffsetMax = 0.15f;
  _wind->mFlagMinSpeed = 2;
}

void HoleFlag::OnFrame() {
  if (!_hole) copyFlag();
  if (_cloth) turnAside();
}

// In a wind to or from the player, and in none, a straight cloth would be as thin as its pole.
void HoleFlag::turnAside() {
  constexpr float least = 45, speed = 120;  // degrees, and degrees a second
  const auto view = TheView();
  if (!view) return;
  const auto heading = [](Vector3 way) { return Math::Atan2(way.x, way.z) * Math::ToDegrees; };
  const float sight = heading(_cloth->Position() - view->mCameraManager->mRealCamera->Object().Position());
  const float wind = Math::DeltaAngle(sight, heading(_cloth->Parent()->Rotation() * Vector3{1, 0, 0}));
  const float across = std::clamp(std::abs(wind), least, 180 - least);
  // The cloth stays on its side of the pole, so that it doesn't swing over with each breath.
  const float side = across == std::abs(wind) ? wind : Math::DeltaAngle(0, wind + _aside);
  _aside = Math::MoveTowards(_aside, Math::DeltaAngle(wind, std::copysign(across, side)), speed * Time::Delta());
  _cloth->SetLocalRotation(Quaternion::Euler(0, _aside, 0));
}

// The flag's mesh cut into strips, so that it can wave.
static Ptr<const Mesh> inStrips(const Mesh& flag) {
  Box whole;
  for (const Vector3 corner : flag.Vertices) whole.Add(corner);
  constexpr int strips = 8;
  const float wide = (whole.High.x - whole.Low.x) / strips;
  Shape cloth(flag.Name);
  for (int i = 0; i < strips; ++i) {
    const float left = whole.Low.x + float(i) * wide;
    cloth.Box({left, whole.Low.y, whole.Low.z}, {left + wide, whole.High.y, whole.High.z});
  }
  return cloth.Made();
}

void HoleFlag::copyFlag() {
  for (int i = Object().ChildCount(); i-- > 0;) Object().Child(i)->Destroy();
  _hole = SceneObject::FindFirst<TerrainModelREF>();
  if (!_hole) return;
  for (const Ref<SceneObject>& part :
       {Ref<SceneObject>(_hole->mHoleFlag), Ref<SceneObject>(_hole->mHolePoleCollider)}) {
    const Ref<MeshRenderer> look = part ? part->Get<MeshRenderer>() : nullptr;
    const Ref<MeshFilter> shape = part ? part->Get<MeshFilter>() : nullptr;
    if (!look || !shape) continue;
    SceneObject& mast = SceneObject::Create("Mast", &Object());
    mast.SetPosition(part->Position());
    mast.SetRotation(part->Rotation());
    SceneObject& seen = SceneObject::Create(part->Name(), &mast);
    const bool isCloth = part == _hole->mHoleFlag;
    seen.Add<MeshFilter>().Mesh = isCloth ? inStrips(*shape->Mesh) : shape->Mesh;
    seen.Add<MeshRenderer>().SharedMaterials = look->SharedMaterials;
    look->SetEnabled(false);
    if (isCloth) _cloth = seen;
    if (_wind && isCloth) _wind->TakeCloth(seen.Get<MeshRenderer>());
  }
}

void HoleFlag::Raise(bool up) {
  if (std::exchange(_isUp, up) == up) return;
  _rise.Kill();
  _rise = Tween::Value(*this, Object().Position().y, up ? height : 0, seconds, [this](float above) {
            Object().SetPosition({0, above, 0});
          }).SetEase(Ease::OutQuad);
}
