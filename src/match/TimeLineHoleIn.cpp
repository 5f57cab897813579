/*
 * Plays the timeline that belongs to a hole's result. Play chooses the current director, and
 * AddStopEvent waits for that one, so it has to be called after Play.
 */
#include "match/TimeLineHoleIn.hpp"

#include <utility>

#include "engine/Template.hpp"
#include "match/ImageFontManager.hpp"

COMPONENT(TimeLineHoleIn)

void TimeLineHoleIn::AddStopEvent(std::function<void()> action) {
  // With nothing playing the action runs at once, as no stop would follow to start it.
  if (!mCurDirector || !mCurDirector->IsPlaying()) return action();
  mCurDirector->WhenStopped(std::move(action));
}

Ref<Director> TimeLineHoleIn::Play(PinewickRTNetClass::ParResult result) {
  if (mCurDirector) mCurDirector->Stop();
  mCurDirector = nullptr;
  const auto& results = Enumerators<PinewickRTNetClass::ParResult>();
  for (std::size_t i = 0; i < results.size() && i < mDirectors.size(); ++i) {
    // A director is found by the result's place in the enum's list, not by its number, so
    // mDirectors must keep that order.
    if (results[i].Value == Number(result)) mCurDirector = mDirectors[i];
  }
  if (!mCurDirector) return nullptr;
  if (const auto& words = ImageFontManager::Instance()) words->ShowParResultImageFontMain(result);
  mCurDirector->Play();
  return mCurDirector;
}
