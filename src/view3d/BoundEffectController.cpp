/*
 * Shows a splash at a bounce of the ball, fitted to the ground and to the hop before it.
 * AttachBoundEffect finds out which bounce an index is, EffectOf picks the effect from the
 * terrain, and Scale gives its size. A missing effect or a size of 0 ends the work before a
 * particle object is requested.
 */
#include "view3d/BoundEffectController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "view3d/ParticleManager.hpp"

COMPONENT(BoundEffectController)

using PinewickRTNetClass::TERRAIN_TYPE;

ParticleType BoundEffectController::EffectOf(TERRAIN_TYPE surface) {
  using enum ParticleType;
  // Indexed by the number of the terrain type, so the order must follow that enum. Numbers past
  // the table give END, as do negative ones, which the cast makes huge.
  static constexpr ParticleType effects[] = {BOUND_GRASS, BOUND_GRASS, END,         BOUND_GRASS, BOUND_GRASS,
                                             BOUND_GRASS, BOUND_SAND,  BOUND_SAND,  END,         BOUDN_WATER,
                                             BOUND_GRASS, BOUND_GRASS, BOUND_GRASS, BOUND_GRASS, BOUND_GRASS,
                                             BOUND_SAND,  BOUND_SAND,  BOUDN_WATER};
  const auto index = static_cast<std::size_t>(Number(surface));
  return index < std::size(effects) ? effects[index] : END;
}

float BoundEffectController::Scale(ParticleType type, float hop, std::size_t bounce) const {
  const std::vector<BoundInfo>& sizes = type == ParticleType::BOUND_GRASS  ? grass
                                        : type == ParticleType::BOUND_SAND ? sand
                                                                           : water;
  // Each bounce has its own threshold. On grass with the default sizes a hop of 0.4 m gives
  // nothing at bounce 1, which needs 0.5, but 0.4 at bounce 2, which needs 0.3.
  if (scaleType == ScaleDetermineType::Bound) {
    return bounce < sizes.size() && hop >= sizes[bounce].distance ? sizes[bounce].scale : 0;
  }
  // Takes the entry with the closest distance; the earlier one wins a tie. On sand a hop of 0.35 m
  // is nearer to 0.3 than to 0.5 and gives 0.6.
  const auto nearest = std::min_element(sizes.begin(), sizes.end(), [hop](const BoundInfo& a, const BoundInfo& b) {
    return std::abs(a.distance - hop) < std::abs(b.distance - hop);
  });
  return nearest != sizes.end() ? nearest->scale : 0;
}

void BoundEffectController::AttachBoundEffect(const BallTrajectoryData& data, int index) {
  const int bounce = data.IsBoundIndex(index);
  const auto manager = ParticleManager::Instance();
  if (index < 0 || index >= data.BallPosCount() || bounce < 0 || !manager) return;
  const ParticleType type = EffectOf(data.GetTerrainType(static_cast<float>(index)));
  if (type == ParticleType::END) return;
  // The first bounce has no bounce before it, so its hop is measured from the start of the flight.
  const Vector3 before =
      bounce == 0 ? data.GetBallPos(0) : data.GetBallPos(data.mBallBoundIndex[static_cast<std::size_t>(bounce) - 1]);
  const Vector3 position = data.GetBallPos(index);
  const float scale = Scale(type, Distance(position, before), static_cast<std::size_t>(bounce));
  if (scale == 0) return;
  const Ref<ParticleObject> effect =
      manager->ActiveParicleAtPosition(type, position, true, manager->Object(), PoolReturnType::PlayOnce);
  if (!effect) return;
  for (const Ref<ParticleSystem>& system : effect->particles) system->Object().SetLocalScale(Vector3::One() * scale);
}
