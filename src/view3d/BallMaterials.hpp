#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "foundation/Singleton.hpp"

// Switches parts of a ball's model for one of the places where balls are seen.
class BallStatePreset : public Component {
 public:
  ENUM_MEMBER(BallState, std::int32_t, DEFAULT, INGAME_BASKET, INGAME_UI_SPIN, UI_HOME)

  BallState ballState = BallState::DEFAULT;
  std::vector<Ref<TrailRenderer>> hideTrails, showTrails;
  std::vector<Ref<SceneObject>> hideObjects, showObjects;
  FIELDS(ballState, hideTrails, showTrails, hideObjects, showObjects)

  void SetMode() const;
};

// The look of a ball, with a trail of its own.
class BallObject : public Component {
 public:
  using Preset = BallStatePreset::BallState;

  OptionalRef<MeshRenderer> mBallRenderer;
  OptionalRef<TrailRenderer> mTrailRenderer;
  OptionalRef<ParticleSystem> mTrailParticle;
  Ptr<Material> translucentMaterial;
  Ptr<Material> translucentTrailMaterial;
  OptionalRef<BallStatePreset> defaultPreset;
  std::vector<Ref<BallStatePreset>> modePresets;
  FIELDS(mBallRenderer, mTrailRenderer, mTrailParticle, defaultPreset, modePresets)

  void Show(bool show);
  void Clear();
  void AddPoint(Vector3 position);
  // Lets the course shine through the ball, where the balls of others may do that.
  void SetAlpha(bool translucent);
  void SetPresets(Preset state);

  void OnWake() override;

 private:
  Ptr<Material> _baseMaterial, _baseTrailMaterial;
  bool _alphaState = false;
};

// The models of the balls. Each is made once and then copied.
class BallMaterials : public Singleton<BallMaterials> {
 public:
  // A new one; none when there is no such ball.
  Ref<SceneObject> GetBallTemplate(int ballId);
  Ptr<const Mesh> GetBallMesh(int ballId);
  // The look of the ball's surface, to be put on something else.
  Ptr<Material> GetBallMaterial(int ballId);
  void ClearDictionary();

 private:
  void OnInstance() override;
  Ref<SceneObject> model(int ballId);

  std::map<int, Ptr<Material>> _dicMaterials;
  std::map<int, Ref<SceneObject>> _dicObjects;
  Subscription _restarts;
};
