/*
 * Draws the wind as streaks that are computed anew in each late frame from the scene's time, so no
 * streak has a state of its own. SetWind turns the object, and since the streaks run along its
 * local z axis, they follow. OnLateFrame clears the trail, asks DriftIn for the look at the
 * present power and lets draw append its points.
 */
#include "sim/WindEffect.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"

COMPONENT(WindEffect)

void WindEffect::SetWind(int direction, float power) {
  if (direction == _direction && power == _power) return;
  _direction = direction;
  _power = power;
  Object().SetRotation(Quaternion::Euler(0, mAdjust + static_cast<float>(direction), 0));
}

WindEffect::Drift WindEffect::DriftIn(float power) const {
  // Power 1 looks like `weakest`, 10 and more like `strongest`; 5.5 is midway, with 10 streaks by
  // default.
  const float share = Math::Clamp01((power - 1) / 9);
  const auto between = [share](float least, float most) { return Math::Lerp(least, most, share); };
  return {Math::ToInt(between(float(weakest.Streaks), float(strongest.Streaks))),
          between(weakest.Speed, strongest.Speed), between(weakest.Length, strongest.Length),
          between(weakest.Alpha, strongest.Alpha)};
}

void WindEffect::OnLateFrame() {
  if (!streaks) return;
  streaks->Emits = false;
  streaks->Clear();
  if (_power <= 0) return;
  const Drift drift = DriftIn(_power);
  for (int i = 0; i < drift.Streaks; ++i) draw(i, drift);
}

// Draws one streak, which comes, drifts on and goes, again and again from another place.
void WindEffect::draw(int streak, const Drift& drift) {
  constexpr float life = 3, apart = 0.618f;  // seconds; of a life, between two streaks
  constexpr int parts = 6;
  const float lives = Time::SinceSceneLoad() / life + apart * static_cast<float>(streak), past = std::floor(lives);
  const float age = lives - past;
  // The seed depends on the life and the streak, so the place holds through one life and changes
  // with the next. Fewer than 65 streaks never share a seed.
  Random random(std::uint64_t(past) * 64 + std::uint64_t(streak));
  const Vector3 middle{random.Range(-room.x, room.x), random.Range(1.0f, room.y), random.Range(-room.z, room.z)};
  const float head = middle.z + drift.Speed * life * (age - 0.5f);
  for (int i = 0; i <= parts; ++i) {
    const float share = static_cast<float>(i) / parts, along = head - drift.Length * share;
    TrailRenderer::Point point;
    point.Position = Object().ToWorld({middle.x, middle.y + 0.3f * Math::Sin(along * 0.5f), along});
    point.Thickness = 0.02f;
    // Fades over the life and towards both ends of the streak.
    point.Color.a = drift.Alpha * Math::Sin(Math::Pi * age) * Math::Sin(Math::Pi * share);
    // Keeps the streak from being joined to the one before it in the shared list.
    point.IsBreak = i == 0;
    streaks->Points.push_back(point);
  }
}
