#include "ui/NewsPlace.hpp"

#include <algorithm>
#include <vector>

#include "engine/PerRuntime.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/ScreensHost.hpp"
#include "ui/SceneControler.hpp"

static PerRuntime<const NewsPlace*> holder;
static PerRuntime<std::vector<Ref<SceneObject>>> guides;
static PerRuntime<Ref<SceneObject>> below;

static SCENE_TYPE scene() {
  const auto& scenes = SceneControler::Instance();
  return scenes ? scenes->curScene() : SCENE_TYPE::COUNT;
}

bool NewsPlace::IsQuiet() {
  if (std::ranges::any_of(*guides, [](const Ref<SceneObject>& one) { return one && one->IsActive(); })) return false;
  if (scene() == SCENE_TYPE::REPLAY) return false;  // a replay is watched, and perhaps filmed
  if (scene() == SCENE_TYPE::HOME) return Host<ScreensHost>().HasRoomForNews();
  if (scene() == SCENE_TYPE::RESULT) return !Layout::IsPopupOpen();  // a card would lie over a corner of a bag
  return scene() != SCENE_TYPE::GAME || !Host<MatchHost>().IsShotPlayed();
}

bool NewsPlace::HasTime() { return IsQuiet() && (scene() != SCENE_TYPE::GAME || Host<MatchHost>().IsWaiting()); }

void NewsPlace::WaitWhileActive(Ref<SceneObject> guideOrBoard) {
  std::erase_if(*guides, [](const Ref<SceneObject>& one) { return !one; });  // went with their scene
  guides->push_back(std::move(guideOrBoard));
}

void NewsPlace::StandAbove(Ref<SceneObject> board) { *below = std::move(board); }

bool NewsPlace::Take() {
  if (*holder != nullptr && *holder != this) return false;
  if (!IsQuiet()) return false;
  *holder = this;
  _scene = scene();
  return true;
}

bool NewsPlace::CanStay() const { return IsQuiet() && scene() == _scene; }

void NewsPlace::Leave() {
  if (Runtime::IsRunning() && *holder == this) *holder = nullptr;
}

bool NewsPlace::IsTaken() { return *holder != nullptr; }

void NewsPlace::Put(SceneObject& card) {
  const float height = RectTransform::Of(card).Size().y;
  if (scene() == SCENE_TYPE::GAME) {
    // On a wide screen the ball flies through the middle, and the judgement of a shot stands beside it: below that is
    // room for a low card. In either shape the cup, in which the ball has just dropped, stays in sight.
    const bool isHigh = height > 100, isAbove = *below && (*below)->IsActive();
    Layout::Place(card, FormatText(isHigh ? "bottom 0 142 344 {0} | top right 80 70 310 {0}"
                                          : "bottom 0 {1} 344 {0} | bottom right {2} 146 344 {0}",
                                   height, isAbove ? 264 : 142, isAbove ? 150 : 84));
  } else if (scene() == SCENE_TYPE::RESULT) {
    const bool hasButton = height > 100;  // and keeps off those of the screen, and off the chest that fills
    Layout::Place(card, FormatText(hasButton ? "top 0 8 344 {0} | bottom left 14 78 330 {0}"
                                             : "bottom 0 104 344 {0} | bottom left 14 14 344 {0}",
                                   height));
  }
}
