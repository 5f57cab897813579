#include "window/Spray.hpp"

#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"

// The look of a particle system. It goes by the name of the effect of which the system is a part, or by the system's
// own name.
const SprayLook& Sprays::LookOf(const ParticleSystem& system) const {
  const SceneObject* effect = system.Object().Parent();
  const SprayLook* const look = effect != nullptr ? _looks.Find(effect->Name()) : nullptr;
  return look != nullptr ? *look : _looks.Of(system.Name());
}

std::vector<Spark> Sprays::Of(const ParticleSystem& system) const {
  std::vector<Spark> sparks;
  if (!system.IsPlaying()) return sparks;
  const SprayLook& look = LookOf(system);
  const float age = system.Age(), left = 1 - age / std::max(system.Duration, 0.01f);
  Random random(system.Plays() + 1);
  for (int i = 0; i < look.count; ++i) {
    const float turn = random.Range(0.0f, 2 * Math::Pi), speed = look.speed * random.Range(0.4f, 1.0f);
    const Vector3 way{Math::Sin(turn) * 0.45f, random.Range(0.5f, 1.0f), Math::Cos(turn) * 0.45f};
    Vector3 away = way * (speed * age);
    away.y -= look.falls * age * age * 0.5f;
    Color color = look.color;
    color.a *= Math::Clamp01(left * 2);
    sparks.push_back({away, look.size * random.Range(0.6f, 1.2f), color});
  }
  return sparks;
}
