/*
 * Picks one looping effect for the state of the drag and keeps it until that state changes. A new
 * power, angle or cast ends in play, which turns off what runs and starts the new type. Effects
 * stay in _particles, to be started again rather than made anew.
 */
#include "swing/gauge/ImpactDragParticle.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "foundation/FloatExtention.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/ShotPower.hpp"
#include "view3d/ParticleManager.hpp"

COMPONENT(ImpactDragParticleView)

ParticleType ImpactDragParticleView::TypeFor(float power, float curl) {
  if (power < 1 || std::abs(curl) > 1) return ParticleType::END;
  // Tested before over-power, so that a rounding error above 1 still counts as full power.
  if (IsEquals(power, 1)) return ParticleType::IMPACT_DRAGED_BALL_GOOD_POWER;
  return power >= ShotPower::Balance().POWER_DRAG_MAX ? ParticleType::IMPACT_DRAGED_BALL_OVER_POWER_MAX
                                                      : ParticleType::IMPACT_DRAGED_BALL_OVER_POWER;
}

void ImpactDragParticleView::Follow(const GaugeImpact& gauge, const Component& ball) {
  _ball = ball.Object();
  Listen(Latest(gauge.WhenPowerChanged, gauge.WhenAngleChanged, gauge.WhenCastChanged),
         [this](float power, float curl, bool cast) { play(cast ? ParticleType::END : TypeFor(power, curl)); });
}

void ImpactDragParticleView::play(ParticleType type) {
  // The same type again returns at once, so the steps of a drag don't restart the effect.
  if (std::exchange(_playing, type) == type) return;
  for (const auto& [other, particle] : _particles) {
    // An effect that couldn't be made leaves an empty entry.
    if (particle) particle->TurnOffParticle();
  }
  if (type == ParticleType::END) return;
  Ref<ParticleObject>& particle = _particles[type];
  if (particle) {
    particle->PlayParticles(true, true);
  } else {
    particle = ParticleManager::Play(type, _ball, PoolReturnType::None);
    if (!particle) return;
    for (const Ref<ParticleSystem>& system : particle->particles) {
      system->Duration = 0.6f;
      system->Loops = true;  // as long as the drag is that good
      system->Play();
    }
  }
}
