/*
 * Draws the children of an effect to a target, then tells the caller and destroys the effect.
 * StartMagnet stores target, time and callback before it switches the object on, since that starts
 * the routine that reads them.
 */
#include "ui/ParticleMagnet.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(ParticleMagnet, "Particles/FlyingGold")

void ParticleMagnet::StartMagnet(Vector3 target, float seconds, Callback<> whenOver, bool rotate) {
  _targetPos = target;
  _moveTime = seconds;
  _moveEndCallBack = std::move(whenOver);
  SetActive(true);
  if (rotate) Object().SetRotation(Quaternion::Euler(0, 0, 180));
}

Routine ParticleMagnet::pull() {
  co_await Seconds(waitTime);
  std::vector<Particle> particles;
  for (const Ref<SceneObject>& one : Object().Children()) particles.push_back({one, one->Position()});
  for (float way = _moveTime > 0 ? 0 : 1, speed = 0; !particles.empty(); co_await NextFrame()) {
    // Steps grow from frame to frame: with a move time of 1 and frames of 0.1 s, way goes 0.2,
    // 0.5, 0.9.
    speed += Math::Ratio(Time::Delta(), _moveTime);
    way += Math::Ratio(Time::Delta() + speed, _moveTime);
    move(particles, Math::Clamp01(way));
  }
  _moveEndCallBack();
  Object().Destroy();
}

void ParticleMagnet::move(std::vector<Particle>& particles, float way) {
  std::erase_if(particles, [&](const Particle& one) {
    if (!one.Object) return true;
    // Measured before the move, so a particle is seen at the target for a frame before it goes
    // out.
    const bool arrives = Distance(one.Object->Position(), _targetPos) <= endDistance;
    one.Object->SetPosition(Lerp(one.Start, _targetPos, way));
    if (!arrives) return false;
    one.Object->SetActive(false);
    std::exchange(whenParticleLastMove, {})(_targetPos);
    return true;
  });
}
