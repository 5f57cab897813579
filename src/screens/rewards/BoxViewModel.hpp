#pragma once

#include <string>

#include "engine/Signal.hpp"
#include "protocol/game/ChestRecords.hpp"
#include "ui/Countdown.hpp"

namespace PinewickGame {
struct UnlockTourChestRes;
}

// A slot that holds a chest of a tour. It is unlocked over some time, or for gems, and then opened.
class BoxViewModel {
 public:
  ENUM_MEMBER(BoxState, std::int32_t, EMPTY, LOCKED, PROGRESS, UNLOCKED)

  // The remaining time of the whole lobby: "1d 02h ", "02m 05s", with so many units at the most. What ends in hours or
  // minutes ends with a blank.
  static std::string TimeToString(std::int64_t seconds, int units);

  void SetInfo(PinewickGame::TourChest info);
  void Unlock(const PinewickGame::UnlockTourChestRes& answer);
  // Opens a chest that is ready; others are told of.
  void BoxClick();
  Signal<std::uint8_t> WhenBoxClicked;

  const PinewickGame::TourChest& Info() const { return _info; }
  Signal<> WhenSetInfo;  // also for another chest in the same state
  Property<BoxState> State;
  Property<std::int32_t> LeftSecond;  // of a locked chest: the whole time that unlocking takes
  std::int32_t OpenPrice() const;     // in gems

 private:
  void countDown(std::int32_t seconds);

  PinewickGame::TourChest _info;
  Countdown _timer;
};
