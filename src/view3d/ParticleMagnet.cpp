/*
 * Moves an object to a point with growing speed, then reports the arrival and destroys the object.
 * StartMagnet stores target and time before it activates the object, because OnEnable starts the
 * routine that reads them.
 */
#include "view3d/ParticleMagnet.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"

COMPONENT(ParticleMagnet, "Particles/FlyingGold")

void ParticleMagnet::StartMagnet(Vector3 target, float seconds, Callback<> whenOver, bool rotate) {
  targetPos = target;
  moveTime = seconds;
  moveEndCallBack = std::move(whenOver);
  SetActive(true);
  if (rotate) Object().SetRotation(Quaternion::Euler(0, 0, 180));
}

Routine ParticleMagnet::pull() {
  co_await Seconds(waitTime);
  const Vector3 start = Object().Position();
  // A moveTime of 0 starts the way at 1, which skips the loop and its divisions by moveTime.
  float way = moveTime > 0 ? 0 : 1, speed = 0;
  while (way < 1 && Distance(Object().Position(), targetPos) >= endDistance) {
    speed += Time::Delta() / moveTime;
    way += (Time::Delta() + speed) / moveTime;
    Object().SetPosition(Lerp(start, targetPos, way));
    co_await NextFrame();
  }
  whenParticleLastMove(targetPos);
  moveEndCallBack();
  Object().Destroy();
}
