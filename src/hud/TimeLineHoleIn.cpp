/*
 * Plays the show that belongs to a result and remembers it as the current one. AddStopEvent refers
 * to that show, so it has to be called after Play.
 */
#include "hud/TimeLineHoleIn.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "hud/ImageFontManager.hpp"
#include "view3d/Clips.hpp"

COMPONENT(TimeLineHoleIn)

// People cheer for what is rare.
void TimeLineHoleIn::OnWake() {
  constexpr float afterTheWord = 0.4f;
  // The numbers are slots in mDirectors and must fit the order of the enumeration by which Play
  // chooses.
  const std::pair<std::size_t, const char*> cheers[] = {
      {0, "AFTER_HOLE_IN_HOLE_IN_ONE"}, {2, "AFTER_HOLE_IN_ALBATROSS"}, {3, "AFTER_HOLE_IN_EAGLE"}};
  for (const auto& [slot, sound] : cheers) {
    if (slot >= mDirectors.size() || !mDirectors[slot]) continue;
    SoundClip& cheer = SceneObject::Create("Cheer", &mDirectors[slot]->Object()).Add<SoundClip>();
    cheer.Seconds = afterTheWord;
    cheer.sound = sound;
  }
}

void TimeLineHoleIn::AddStopEvent(std::function<void()> action) {
  if (!_curDirector || !_curDirector->IsPlaying()) return action();
  _curDirector->WhenStopped(std::move(action));
}

Ref<Director> TimeLineHoleIn::Play(PinewickRTNetClass::ParResult result) {
  if (_curDirector) _curDirector->Stop();
  _curDirector = nullptr;
  const auto& results = Enumerators<PinewickRTNetClass::ParResult>();
  // The slot is the position of the result in the enumeration, not its value, so the values
  // needn't start at 0.
  for (std::size_t i = 0; i < results.size() && i < mDirectors.size(); ++i) {
    if (results[i].Value == Number(result)) _curDirector = mDirectors[i];
  }
  // The previous show has been stopped by now, even if this result has none.
  if (!_curDirector) return nullptr;
  if (const auto& words = ImageFontManager::Instance()) words->ShowParResultImageFontMain(result);
  _curDirector->Play();
  return _curDirector;
}
