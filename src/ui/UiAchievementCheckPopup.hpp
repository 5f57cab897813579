#pragma once

#include <deque>
#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AchievementData.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SlidingCard.hpp"

// Announces achievements on a banner that slides in and out, one after the other.
class UiAchievementCheckPopup : public Component {
 public:
  Ref<Image> banner;
  std::vector<Ref<SceneObject>> stars{5};
  Ref<Label> title, description;
  FIELDS(banner, stars, title, description)

  void AddDirection(const Ptr<AchievementData>& achievement);  // one that waits already is told once
  const std::deque<Ptr<AchievementData>>& Waiting() const { return _waiting; }

  void OnWake() override;
  void OnFrame() override;

 private:
  bool takePlace();  // not over a popup
  Routine announce(Ptr<AchievementData> achievement);

  std::deque<Ptr<AchievementData>> _waiting;
  RoutineSlot _notice;
  SlidingCard _card;
  NewsPlace _turn;
};
