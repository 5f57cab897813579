/*
 * Gold flies in one of two ways. SpawnHomingGold takes an icon from a pool, and the icon moves
 * itself step by step; SpawnMagnetGold makes a ParticleMagnet from a template and leaves the
 * flight to it. Either way can end in WhenParticleLastMove, which plays an effect from a second
 * pool at the place of arrival. OnWake builds both pools, so it has to run before an icon or an
 * end effect is asked for.
 */
#include "ui/UiParticleManager.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "ui/UIManager.hpp"

COMPONENT(HomingObjectUI, "Particles/FlyingCoin")
COMPONENT(UiParticleManager)

// --- HomingObjectUI

void HomingObjectUI::Initialize(Vector3 start, Vector3 end, float duration) {
  Object().SetPosition(start);
  _from = start;
  _to = end;
  curveSet.duration = duration;
  // Ready divides by the duration, so it has to follow the line that sets it.
  Ready();
  _isPlay = true;
}

void HomingObjectUI::Ready() {
  _playTime = 0;
  // The share of the flight done in one step: steps of 0.02 s and a duration of 1 s give 0.02,
  // about 50 steps. A duration of 0 or less arrives in the first step.
  _tick = curveSet.duration > 0 ? Time::StepDelta() / curveSet.duration : 1;
}

void HomingObjectUI::SetCurves(const Curve& x, const Curve& y, const Curve& z) {
  if (!x.Keys.empty()) curveSet.curve_x = x;
  if (!y.Keys.empty()) curveSet.curve_y = y;
  if (!z.Keys.empty()) curveSet.curve_z = z;
}

void HomingObjectUI::OnStep() {
  if (!_isPlay) return;
  if (_playTime < 1) {
    _playTime = std::min(1.0f, _playTime + _tick);
    const float way = curveSet.curve_default.Evaluate(_playTime);
    // A point on the straight line plus an offset from the side curves. The icon ends exactly at
    // _to only if curve_default ends at 1 and the side curves end at 0.
    Object().SetPosition(_from * (1 - way) + _to * way +
                         Vector3{curveSet.curve_x.Evaluate(_playTime), curveSet.curve_y.Evaluate(_playTime),
                                 curveSet.curve_z.Evaluate(_playTime)});
    return;
  }
  _isPlay = false;
  _endEffect(Object().Position());
  // Switching off comes last, as it gives the icon back to its pool, which hands it out with
  // ByDisable.
  SetActive(false);
}

// --- UiParticleManager

void UiParticleManager::OnWake() {
  _homingObjectPool =
      std::make_unique<ObjectPool<HomingObjectUI>>(*homingObjectTemplate, homingObjectTemplate->InitNum(), Object());
  _endEffectObjectPool = std::make_unique<ObjectPool<ParticleObject>>(*goldMoveEndParticleTemplate,
                                                                      goldMoveEndParticleTemplate->InitNum(), Object());
}

ParticleMagnet& UiParticleManager::MakeParticleMagnet() {
  const Ref<UIManager>& ui = UIManager::Instance();
  const Ref<RectTransform> root = ui ? ui->CurrentSceneBase() : nullptr;
  // Stands below the base of the current scene if there is one, otherwise below the manager.
  ParticleMagnet& magnet = magnetGoldTemplate.Make(root ? &root->Object() : &Object());
  magnet.whenParticleLastMove = [self = Ref(*this)](Vector3 position) {
    if (self) self->WhenParticleLastMove(position);
  };
  return magnet;
}
HomingObjectUI& UiParticleManager::MakeParticleHoming() {
  return _homingObjectPool->GetItem(PoolReturnType::ByDisable);
}
ParticleObject& UiParticleManager::MakrParticleObject() {
  return _endEffectObjectPool->GetItem(PoolReturnType::PlayOnce);
}

void UiParticleManager::SpawnMagnetGold(Vector3 start, Vector3 end, float moveTime, Callback<> moveEndCallBack,
                                        bool rotate) {
  ParticleMagnet& magnet = MakeParticleMagnet();
  magnet.Object().SetPosition(start);
  magnet.StartMagnet(end, moveTime, std::move(moveEndCallBack), rotate);
}

void UiParticleManager::SpawnHomingGold(Vector3 start, Vector3 end, float moveTime, bool hasEndEffect) {
  HomingObjectUI& gold = MakeParticleHoming();
  gold.Initialize(start, end, moveTime);
  // Set for every flight, if only to an empty callback, because an icon from the pool would
  // otherwise keep the effect of its last flight.
  gold.SetEndEffect(hasEndEffect ? Callback<Vector3>([this](Vector3 position) { WhenParticleLastMove(position); })
                                 : Callback<Vector3>());
  // The same curve goes to x and y, so the icon swerves diagonally; the empty one leaves z as it
  // is.
  if (!homingObjectXCurves.empty()) gold.SetCurves(homingObjectXCurves[0], homingObjectXCurves[0], {});
}

void UiParticleManager::WhenParticleLastMove(Vector3 position) {
  ParticleObject& effect = MakrParticleObject();
  effect.Object().SetPosition(position);
  effect.PlayParticles(true, true);
}
