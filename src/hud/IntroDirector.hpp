#pragma once

#include "engine/Routine.hpp"
#include "engine/shows/Director.hpp"
#include "foundation/SingletonMono.hpp"

// How long the parts of an intro take, in seconds.
class IntroTimeValueTable : public SingletonMono<IntroTimeValueTable> {
 public:
  float INTRO_MIN_PLAY_BRISAEN = 1;
  float INTRO_MIN_PLAY_ONEONONE = 3;
  float INTRO_FADE_IN = 1;
  float INTRO_FADE_OUT = 0.5f;
  float NTSETUP_WAIT_UI = 0.5f;
  float NTSETUP_WAIT_GUIDE = 3;
  float NTSETUP_TOUCH_ENABLE = 0.5f;
  float NTSETUP_ONEONONE_TURNSELECTWAIT = 2;
  float NTSETUP_ONEONONE_TURNWAIT = 2;
  float NTSETUP_FADE_SCALE = 0.5f;
  FIELDS(INTRO_MIN_PLAY_BRISAEN, INTRO_MIN_PLAY_ONEONONE, INTRO_FADE_IN, INTRO_FADE_OUT, NTSETUP_WAIT_UI,
         NTSETUP_WAIT_GUIDE, NTSETUP_TOUCH_ENABLE, NTSETUP_ONEONONE_TURNSELECTWAIT, NTSETUP_ONEONONE_TURNWAIT,
         NTSETUP_FADE_SCALE)
};

// Plays an intro that rests at each of its marks until it is turned off.
class IntroDirector : public SingletonMono<IntroDirector> {
 public:
  Ref<::Director> Director;
  FIELDS(Director)

  void StartDirector();
  void TurnOff() { EndPlay = true; }
  static Routine WaitNtSetup() { co_await Seconds(10); }
  bool EndPlay = false;
};
