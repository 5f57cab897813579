#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/shows/Director.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

// The banners that end a turn or a hole, one at a time. One that is asked for meanwhile follows.
class TimeLineTurnOver : public SingletonMono<TimeLineTurnOver> {
 public:
  ENUM_MEMBER(PLAY_TYPE, std::int32_t, TIME_OVER, TIME_OVER_DISQUALIFIED, TIME_OVER_HOLE, SHOT_LIMIT_BY_SHOT,
              SHOT_LIMIT_BY_TIME_OVER, HOLE_OUT, HOLE_OUT_NEARPIN, HOLE_OUT_CLASSIC_ONE_HOLE_PLAY)
  using Action = std::function<void()>;

  // Banners and keys of their texts, both by PLAY_TYPE; {0} in a text is the round.
  std::vector<Ref<Director>> mDirectors{8};
  std::vector<std::string> mDirectorTexts{"TURN_OVER_TIME",       "TURN_OVER_DISQUALIFIED", "TURN_OVER_HOLE_TIME",
                                          "TURN_OVER_SHOT_LIMIT", "TURN_OVER_TIME_LIMIT",   "TURN_OVER_ROUND",
                                          "TURN_OVER_NEARPIN",    "TURN_OVER_ONE_HOLE"};
  Ref<Label> text;
  FIELDS(mDirectors, mDirectorTexts, text)

  // The action runs when the banner is over. Without a banner nothing runs.
  void Play(PLAY_TYPE type, std::int32_t round = 0, Action whenOver = {});
  void Play(PinewickRTNetClass::PlayCompleteType type, Action whenOver);
  bool IsPlay() const { return _director && _director->IsPlaying(); }
  void AddStopEvent(Action action);  // at once when nothing plays
  // Also drops what would have followed.
  void Stop();

 private:
  struct Request {
    PLAY_TYPE Type;
    std::int32_t Round;
    Action WhenOver;
  };
  void start(const Request& request);
  std::string textOf(const Request& request) const;

  Ref<Director> _director;
  std::vector<Request> _waiting;
};
