#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Curve.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/ParticleMagnet.hpp"
#include "ui/ParticleObject.hpp"

// How a flying object moves, over 0 to 1.
struct UICurveSet {
  float duration = 1;
  Curve curve_default = Curve::Linear(0, 0, 1, 1);  // along the icon's way
  Curve curve_x, curve_y, curve_z;                  // beside the way
  FIELDS(duration, curve_default, curve_x, curve_y, curve_z)
};

// An icon that flies from one place to another and goes back to its pool.
class HomingObjectUI : public ParticleObject {
 public:
  UICurveSet curveSet;
  FIELDS_OF(ParticleObject, curveSet)

  void Initialize(Vector3 start, Vector3 end, float duration);
  void Ready();
  // Curves without keys leave the template's as they are.
  void SetCurves(const Curve& x, const Curve& y, const Curve& z);
  void SetEndEffect(Callback<Vector3> effect) { _endEffect = std::move(effect); }

  void OnStep() override;

 private:
  float _playTime = 0;  // 0 to 1
  float _tick = 0;
  Vector3 _from;
  Vector3 _to;
  bool _isPlay = false;
  Callback<Vector3> _endEffect;
};

// Lets gold fly over the screen.
class UiParticleManager : public SingletonMono<UiParticleManager> {
 public:
  Template<ParticleMagnet> magnetGoldTemplate;
  Template<ParticleObject> goldMoveEndParticleTemplate;
  Template<HomingObjectUI> homingObjectTemplate;
  std::vector<Curve> homingObjectXCurves;
  FIELDS(magnetGoldTemplate, goldMoveEndParticleTemplate, homingObjectTemplate, homingObjectXCurves)

  void SpawnMagnetGold(Vector3 start, Vector3 end, float moveTime, Callback<> moveEndCallBack, bool rotate);
  void SpawnHomingGold(Vector3 start, Vector3 end, float moveTime, bool hasEndEffect);

  ParticleMagnet& MakeParticleMagnet();
  HomingObjectUI& MakeParticleHoming();
  ParticleObject& MakrParticleObject();
  // Plays where a particle has arrived.
  void WhenParticleLastMove(Vector3 position);

  void OnWake() override;

 private:
  std::unique_ptr<ObjectPool<HomingObjectUI>> _homingObjectPool;
  std::unique_ptr<ObjectPool<ParticleObject>> _endEffectObjectPool;
};
