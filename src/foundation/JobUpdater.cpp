/*
 * Counts how many frame lengths the added time fills and carries the remainder over to the next
 * call.
 */
#include "foundation/JobUpdater.hpp"

#include "engine/maths/Math.hpp"

namespace golf {

void JobUpdater::Init() { Init(mOneFrameLenghth); }

void JobUpdater::Init(float frameLength) {
  mAccumTime = mAccumFrameTime = 0;
  mOneFrameLenghth = frameLength;
}

int JobUpdater::UpdateAccumTime(float delta) {
  mAccumTime += delta;
  mAccumFrameTime += delta;
  // Written this way, the test also stops NaN before the division.
  if (!(mOneFrameLenghth > 0)) return 0;
  const int frames = Math::ToInt(mAccumFrameTime / mOneFrameLenghth);
  if (frames > 0) mAccumFrameTime -= mOneFrameLenghth * float(frames);
  return frames;
}

}  // namespace golf
