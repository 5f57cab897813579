/*
 * Moves the pictures of one flight by nothing but their age: Play sets the start, and OnFrame
 * places the pictures and returns the object to the pool once all have arrived. The pool hands the
 * same object out again, so Play has to set all private state anew.
 */
#include "screens/rewards/ParticleGoods.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Tween.hpp"

COMPONENT(ParticleGoods, "Rewards/FlyingGoods")

void ParticleGoods::Play(const Sprite& picture, int amount, Vector3 from, Ref<SceneObject> target, Vector3 turn) {
  _age = 0;
  _from = from;
  _turn = turn;
  _isCounted = bool(target);
  endPoint->SetTarget(std::move(target));
  endPoint->OnFrame();
  _count = std::clamp(amount, 0, int(pictures.size()));
  for (const Ref<Image>& image : pictures) {
    image->Sprite = picture;
    image->SetActive(false);
  }
}

void ParticleGoods::OnFrame() {
  bool isAnyUnderWay = false;
  // The |= doesn't stop at the first true, so each picture is placed in each frame.
  for (int i = 0; i < _count; ++i) isAnyUnderWay |= place(i);
  _age += Time::Delta();
  if (!isAnyUnderWay) ReturnToPool();
}

bool ParticleGoods::place(int index) {
  Image& picture = *pictures[std::size_t(index)];
  // With the default times, picture 9 starts at 0.27 s, flies from 0.62 s and arrives at 1.07 s.
  // One that has yet to start counts as under way.
  const float age = _age - float(index) * Interval;
  const float flight = (age - SpringSeconds) / FlightSeconds;
  picture.SetActive(age >= 0 && flight < 1 && picture.Sprite);
  if (age < 0 || flight >= 1) return flight < 1;

  // Each picture springs a golden angle further round, so that they spread evenly whatever their number.
  constexpr float golden = 0.381966f;
  // With a Spread of 360, picture 0 goes straight up, picture 1 to 137.5 degrees and picture 2 to
  // -85.
  const float turn = std::fmod(float(index) * golden + 0.5f, 1.0f) - 0.5f, angle = turn * Spread * Math::ToRadians;
  const Vector3 side = Vector3{Math::Sin(angle), Math::Cos(angle), 0} * Reach;
  const Vector3 sprung =
      Object().ToWorld(Object().ToLocal(_from) + side * Eased(Ease::OutCubic, Math::Clamp01(age / SpringSeconds)));
  const bool isFlying = flight > 0 && _isCounted;
  picture.Object().SetPosition(isFlying ? Lerp(sprung, endPoint->Object().Position(), Eased(Ease::InQuad, flight))
                                        : sprung);
  picture.Object().SetLocalRotation(Quaternion::Euler(_turn * age));
  return true;
}
