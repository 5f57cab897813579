#pragma once

#include <functional>
#include <string>

#include "engine/shows/Director.hpp"
#include "foundation/SingletonMono.hpp"
#include "hud/UiTurnAlarm.hpp"

// Introduces a hole, up to the first shot. It waits until the scene can be seen, and then until a player has got the
// first turn.
class TimeLineHoleIntro : public SingletonMono<TimeLineHoleIntro> {
 public:
  void Play();
  void Stop();
  void Skip() { _isSkipped = true; }  // the intro waits for nothing more
  void UpdateTime(float seconds);     // by hand
  bool IsEnd() const { return !_director || !_director->IsPlaying(); }
  // Battle packets may go only between the two waits: so the intro is seen from its beginning, and nothing comes
  // before the first turn. A first turn that was quicker than the order of play lets that one in, too.
  bool IsBlockPacket() const;
  void RegisterStopEvent(std::function<void()> action);
  bool IsSetUp() const { return _isSetUp; }  // somebody plays already
  UiTurnAlarm::TurnType FirstTurn() const { return _firstTurn; }

 private:
  static bool isCovered();
  bool isWaitingForTurns() const;

  Ref<Director> _director;  // of the intro that plays
  bool _isDuel = false;
  bool _isSetUp = false;
  bool _isSkipped = false;
  UiTurnAlarm::TurnType _firstTurn{};
  Subscription _setUp;
};

// Between two players: lets them draw who begins.
class TimeLineHoleIntroOneOnOne : public SingletonMono<TimeLineHoleIntroOneOnOne> {
 public:
  Ref<Director> mDirector;
  FIELDS(mDirector)

  Director& Prepare();
  // The player has seen who begins, or nothing is drawn.
  bool IsDrawn() const { return _isDrawn; }
  // For the place where the first turn is announced.
  void RegisterTurnAlram(std::function<void()> action) { mDirector->At("ShowTurnAlarm", std::move(action)); }

  void OnWake() override;

 private:
  void showHole();

  bool _isDrawn = false;
};

// The intro of all other matches, and of practice, which explains its rules the first time.
class TimeLineHoleIntroBrisaen : public SingletonMono<TimeLineHoleIntroBrisaen> {
 public:
  Ref<Director> mDirector;
  FIELDS(mDirector)

  Director& Prepare();
  // "Guide.Show", "BasketPlay" and "WaitTextPlay", when the intro comes there.
  Signal<std::string> WhenExcuteBehaviour;

  void OnWake() override;

 private:
  void showTrainingNotice();

  bool _trainingNoticeWait = false;
};
