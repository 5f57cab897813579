#pragma once

#include <functional>
#include <vector>

#include "engine/shows/Director.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

// Celebrates a ball in the cup, by what the player made of the par.
class TimeLineHoleIn : public SingletonMono<TimeLineHoleIn> {
 public:
  std::vector<Ref<Director>> mDirectors{11};  // in the order of the results
  FIELDS(mDirectors)

  // The show that begins; none when there is none for this result.
  Ref<Director> Play(PinewickRTNetClass::ParResult result);
  // At its end; at once when nothing plays.
  void AddStopEvent(std::function<void()> action);

  void OnWake() override;

 private:
  Ref<Director> _curDirector;
};
