/*
 * Keeps the state of one chest slot for the views that watch it. SetInfo derives the state from
 * the server's record, and Unlock moves a locked chest on to the countdown, which ends in
 * UNLOCKED. State and LeftSecond are the shared result: BoxClick acts on the one, OpenPrice on the
 * other.
 */
#include "screens/rewards/BoxViewModel.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"

// Each part written uses up a unit. 93600 seconds with two units give "1d 02h "; 125 seconds give
// "02m 05s" with two and "02m " with one. Whole hours stop early, so 7200 is "02h " for any
// positive number of units. Seconds are left out once there are hours, and a negative time gives
// an empty text.
std::string BoxViewModel::TimeToString(std::int64_t seconds, int units) {
  const TimeSpan time = TimeSpan::FromSeconds(double(std::max<std::int64_t>(seconds, 0)));
  const bool hasDays = time.Days() > 0, hasHours = time.TotalHours() >= 1;
  std::string text;
  if (seconds < 0) return text;
  if (hasDays) {
    text += std::to_string(time.Days()) + GameText("DAY");
    --units;
  }
  if (units < 1) return text;
  if (hasHours) {
    text += FormatText(hasDays ? " {0:D2}{1} " : "{0:D2}{1} ", time.Hours(), GameText("HOUR"));
    if (seconds % 3600 == 0 || units == 1) return text;
    --units;
  }
  if (time.TotalMinutes() >= 1) {
    text += FormatText("{0:D2}{1} ", time.Minutes(), GameText("MINUTE"));
    if (units == 1) return text;
  }
  if (!hasHours) text += FormatText("{0:D2}{1}", time.Seconds(), GameText("SECOND"));
  return text;
}

static Ptr<golf::TbChest> rowOf(const PinewickGame::TourChest& info) {
  return TheTables().ChestDatas.Find(info.TourId, info.ChestGrade);
}

void BoxViewModel::SetInfo(PinewickGame::TourChest info) {
  _info = info;
  // Keeps the last two digits, so 204 becomes 4. This has to come before rowOf, which searches by
  // the reduced grade.
  _info.ChestGrade = std::int16_t(info.ChestGrade % 100);
  const Ptr<golf::TbChest> chest = rowOf(_info);
  // A countdown still running for the previous chest would otherwise overwrite the new state.
  _timer.Stop();
  if (_info.SlotId == 0 || _info.ChestGrade == 0 || (_info.IsOpened && !chest)) {
    State = BoxState::EMPTY;
  } else if (_info.IsOpened) {
    countDown(_info.OpenWaitSec);
  } else {
    LeftSecond = chest ? chest->OpenTime : std::max(_info.OpenWaitSec, 0);
    State = BoxState::LOCKED;
  }
  WhenSetInfo.Raise();
}

void BoxViewModel::Unlock(const PinewickGame::UnlockTourChestRes& answer) {
  if (answer.Result != PinewickGame::Result::OK) return;
  // IsOpened means that unlocking has begun, not that the contents were taken: SetInfo too starts
  // the countdown for such a chest.
  _info.IsOpened = true;
  countDown(answer.WaitTimeSec);
}

void BoxViewModel::countDown(std::int32_t seconds) {
  _timer.Start(TimeSpan::FromSeconds(seconds), [this](int left) {
    // Set before State, so that whoever reacts to the state already reads the matching time.
    LeftSecond = left;
    State = left > 0 ? BoxState::PROGRESS : BoxState::UNLOCKED;
  });
}

std::int32_t BoxViewModel::OpenPrice() const { return TbChestExtension::OpenPrice(rowOf(_info), LeftSecond); }

void BoxViewModel::BoxClick() {
  if (State != BoxState::UNLOCKED) return WhenBoxClicked.Raise(_info.SlotId);
  PinewickGame::GetItemTourChestReq request;
  request.SlotId = _info.SlotId;
  TheNetwork().RequestProtocolToGameServer(request);
}
