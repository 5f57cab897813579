/*
 * Fills a chain of lists, from mode to tour, course and hole, and starts a match with what is
 * chosen. A listener stores its choice in the user's modeInfo and refills the list behind it,
 * whose first entry is then chosen, so a new mode runs through down to the hole. Options are
 * positions in the member vectors, which must be refilled before their list is shown. The start
 * button applies the loading settings, downloads the tour's courses if need be, and then either
 * connects to a battle server or sets up a practice room on the device.
 */
#include "devtools/UiGameModeSelectorForTest.hpp"

#include <algorithm>
#include <array>

#include "devtools/CheatBoard.hpp"
#include "downloads/TourPatchModel.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/TrainingSelectHolePopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiGameModeSelectorForTest)

using PinewickCommon::ZRGameMode;
using PinewickRTNetClass::ZRPlayMode;

namespace {

auto& choice() { return TheUser().modeInfo; }

// Chooses an entry of the list. Its listeners are told, also if it was chosen before.
void choose(Dropdown& list, int option) {
  // Raised by hand because a refilled list often stands at 0 already; the lists behind it would
  // otherwise keep the entries of the former choice.
  if (list.Value() == option) return list.Changed.Raise(option);
  list.SetValue(option);
}

void show(Dropdown& list, const std::vector<std::int32_t>& numbers) {
  std::vector<std::string> options;
  for (const std::int32_t number : numbers) options.push_back(std::to_string(number));
  list.SetOptions(std::move(options));
  // An empty list is also chosen at 0, so the listeners must compare the option with their
  // vector's size. This way a mode without tours empties the course list too.
  choose(list, 0);
}

}  // namespace

void UiGameModeSelectorForTest::OnWake() {
  // The listeners must be attached before the mode is chosen at the end, since that choice fills
  // the other lists through them.
  Listen(gameModeSelectDropDown->Changed, &UiGameModeSelectorForTest::modeSelectChanged);
  Listen(tourSelectDropDown->Changed, &UiGameModeSelectorForTest::tourSelectChanged);
  Listen(courseSelectDropDown->Changed, &UiGameModeSelectorForTest::courseSelectChanged);
  Listen(holeSelectDropDown->Changed, &UiGameModeSelectorForTest::holeSelectChanged);
  Listen(startButton->Clicked, &UiGameModeSelectorForTest::OnClickGameStartButton);

  threadPriorityDropDown->SetOptions({"Low", "BelowNormal", "Normal", "High"});
  threadPriorityDropDown->SetValue(Display::Loading::BelowNormal);

  static constexpr std::array playable{ZRGameMode::STANDALONE, ZRGameMode::NEARPIN_CHALLENGE,
                                       ZRGameMode::FREE_FOR_ALL_BATTLE, ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME};
  const auto modes = TheTables().ModeDatas();
  if (!modes) return;
  std::vector<std::string> names;
  for (const auto& [index, mode] : *modes) {
    if (std::ranges::find(playable, ZRGameMode(index)) == playable.end()) continue;
    _playableModeList.push_back(mode);
    names.push_back(GameText(mode->ModeName.OrEmpty()));
  }
  // The mode for a single player is listed a second time: this entry plays it by way of the server, which makes the
  // robots of later matches from it.
  if (const auto alone = FindRow(*modes, Number(ZRGameMode::STANDALONE))) {
    // Taken before the push, so it is the position of the added entry: after four modes at 0 to 3
    // it is 4. Without that mode it stays -1, which equals no chosen entry.
    _serverPlayed = int(_playableModeList.size());
    _playableModeList.push_back(alone);
    names.emplace_back("봇만들기");
  }
  gameModeSelectDropDown->SetOptions(std::move(names));
  choose(*gameModeSelectDropDown, int(_playableModeList.size()) - 1);
}

// Needs a filled _playableModeList, as the position isn't checked here. The start button's handler
// returns on an empty list before it asks.
bool UiGameModeSelectorForTest::isForNearPin() const {
  return _playableModeList[std::size_t(_lastSelectedMode)]->ModeIdX == Number(ZRGameMode::NEARPIN_CHALLENGE);
}

// --- The choices

void UiGameModeSelectorForTest::modeSelectChanged(int option) {
  if (option < 0 || option >= int(_playableModeList.size())) return;
  const golf::TbMode& mode = *_playableModeList[std::size_t(option)];
  // Set before isForNearPin() is asked, here and in the listeners further down the chain, because
  // that reads the mode from this position.
  _lastSelectedMode = option;
  choice().selectedMode = TheNetwork().gameMode = ZRGameMode(mode.ModeIdX);
  const bool isAlone = choice().selectedMode == ZRGameMode::STANDALONE;
  if (!isForNearPin()) choice().playMode = isAlone ? ZRPlayMode::TURN_ONE_BY_ONE : ZRPlayMode::FREE_FOR_ALL;

  _playableTourList.clear();
  std::vector<std::int32_t> numbers;
  for (const std::int32_t number : TbModeEx::GetTourList(mode)) {
    const auto tour = TheTables().TourDatas.Find(number);
    if (!tour) continue;
    _playableTourList.push_back(tour);
    numbers.push_back(number);
  }
  show(*tourSelectDropDown, numbers);
}

void UiGameModeSelectorForTest::tourSelectChanged(int option) {
  _courses.clear();
  if (option < int(_playableTourList.size())) {
    const golf::TbTour& tour = *_playableTourList[std::size_t(option)];
    choice().selectedTourNo = tour.TourNo;
    auto& courses = TheTables().CourseDatas;
    for (const std::int32_t number : {tour.CourseIdX1, tour.CourseIdX2, tour.CourseIdX3}) {
      if (!isForNearPin() && number != 0 && courses.Find(number)) _courses.push_back(number);
    }
    if (isForNearPin()) {
      constexpr std::int32_t level = 100;
      const auto rows = TheTables().NearpinChallengeCourseDatas();
      // The keys go up in steps of 100 until one is missing: tour 3 tries 103, 203, 303 and so on,
      // and a gap ends the search.
      for (std::int32_t key = tour.TourNo + level; FindIn(rows, key); key += level) _courses.push_back(key);
      if (_courses.empty() && rows) {  // the keys of this table are mere row numbers
        for (const auto& [key, row] : *rows) {
          if (row->TourNo == tour.TourNo) _courses.push_back(key);
        }
      }
    }
  }
  show(*courseSelectDropDown, _courses);
}

void UiGameModeSelectorForTest::courseSelectChanged(int option) {
  const std::int32_t number = option < int(_courses.size()) ? _courses[std::size_t(option)] : 0;
  choice().selectedCourseNo = number;
  TableManager& tables = TheTables();
  std::vector<std::int32_t> holes;
  if (isForNearPin()) {
    const auto course = tables.NearpinChallengeCourseDatas.Find(number);
    if (course) holes = TbNearpinChallengeCourseEx::GetHoleIndexes(*course);
  } else if (const auto course = tables.CourseDatas.Find(number)) {
    holes = TbCourseEx::GetHoleIndexes(*course);
  }
  // Holes without a row are removed before _holes and the list are filled, so that their positions
  // agree.
  std::erase_if(holes, [&](std::int32_t hole) { return !tables.HoleDatas.Find(hole); });
  _holes = holes;
  show(*holeSelectDropDown, holes);
}

void UiGameModeSelectorForTest::holeSelectChanged(int option) {
  if (option < int(_holes.size())) choice().selectedHoleNo = _holes[std::size_t(option)];
}

// --- Into the match

// Applies the settings that are typed in. A text that is no number leaves its setting as it was.
void UiGameModeSelectorForTest::applyLoadingSettings() const {
  Display::Loading& loading = Host<Display>().Uploads;
  // A negative number is raised to 0, so -5 gives 0.
  loading.TimeSlice = std::max(TryParseNumber<int>(asyncUploadTimeSlice->Text()).ValueOr(loading.TimeSlice), 0);
  loading.BufferSize = std::max(TryParseNumber<int>(asyncUploadBufferSize->Text()).ValueOr(loading.BufferSize), 0);
  const int chosen = threadPriorityDropDown->Value();
  // Up to Normal, the position in the list is used as the priority itself, so the order of the
  // entries in OnWake matters. The entry after it is translated to High, whose value need not be
  // its position.
  loading.Priority = chosen > Display::Loading::Normal ? Display::Loading::High : chosen;
}

void UiGameModeSelectorForTest::OnClickGameStartButton() {
  const auto tour = TheTables().TourDatas.Find(choice().selectedTourNo);
  if (!tour || _playableModeList.empty()) return;
  applyLoadingSettings();
  // Closes the tools' board, which would lie over what the game asks and shows on the way.
  if (const auto board = SceneObject::FindFirst<CheatToggle>()) board->tools->SetOn(false);
  // Copies both answers now, as a download may end much later, when another mode may be chosen.
  // The tour and hole numbers are read from modeInfo only when this runs.
  const auto start = [nearPin = isForNearPin(), isPlain = _lastSelectedMode == _serverPlayed] {
    whenCoursesAreThere(nearPin, isPlain);
  };
  if (CourseView::IsResourcesTour(tour->TourNo)) return start();
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  slider->SetActive(true);
  slider->SetValue(0);
  // Drops the subscription of an earlier click, so that two of them don't move the slider.
  _download.Clear();
  _download +=
      Latest(patch->CurDownload, patch->TotalDownload).Subscribe([this](std::int64_t loaded, std::int64_t total) {
        // Avoids a division by 0 while no total is known. 30 of 120 bytes puts the slider at 0.25.
        if (total > 0) slider->SetValue(float(loaded) / float(total));
      });
  // Only this once: the courses of a tournament come the same way.
  patch->whenAllCompleteDisposable =
      Stream(patch->WhenAllComplete).Until(patch->OnPopupCancel).First().Subscribe(start);
  // Started after the subscriptions are in place, so that even an immediate end is noticed. If the
  // popup is cancelled first, the match doesn't start.
  patch->Patch(tour);
}

void UiGameModeSelectorForTest::whenCoursesAreThere(bool isForNearPin, bool isPlain) {
  ClientNetworkManager& network = TheNetwork();
  if (!isForNearPin) {
    choice().isDevMode = !isPlain;
    network.RequestBattleServerConnect(choice().selectedTourNo);
    return;
  }
  // Replaces the mode that modeSelectChanged gave the network. The room is made here and handed to
  // the match as a packet before the start, without a connection to a battle server.
  network.gameMode = ZRGameMode::PRACTICE;
  TrainingSelectHolePopupViewModel practice;
  practice.Dispose();  // only its room was needed
  TheMatch().ProcessPacketSystem(practice.MakeRoomInfo(choice().selectedHoleNo));
  TheMatch().DoOnReceiveStartGame();
}
