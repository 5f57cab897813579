/*
 * Replays recorded swings in the simulator and keeps those that end where the record says.
 * CompareFolder picks the files and starts CompareScene, which opens a practice round for each
 * hole, awaits CompareSwing and returns home before the next. ComapreSame runs CompareSwing
 * directly on the hole being played. The comparisons are routines on SceneControler, spread over
 * many frames, and SaveResult writes once a hole is done.
 */
#include "devtools/SwingResultCompare.hpp"

#include <algorithm>
#include <sstream>

#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Base64.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/TimeLineHoleIntro.hpp"
#include "screens/home/TrainingSelectHolePopupViewModel.hpp"
#include "serialization/Codec.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/SwingInfoEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(SwingResultPanel)

using PinewickRTNetClass::SwingInfo;

namespace {

const std::filesystem::path Place = "Diff";
constexpr float SettlingTime = 2;  // seconds, after each change of the scene

// None for a line that is no swing.
Maybe<SwingInfo> readSwing(const std::string& line) {
  SwingInfo swing;
  const bool isRead = Guarded("recorded swing", [&] { swing = Decode<SwingInfo>(FromBase64(line)); });
  // isRead comes first, so CanFly isn't asked about a swing that decoding left half filled.
  return isRead && SwingInfoEx::CanFly(swing) ? Maybe<SwingInfo>(swing) : std::nullopt;
}

// Polled until it holds, so the probe packet is made once and reused. The right hole and scene
// aren't enough: the scene must also accept a shot packet, and an intro, if there is one, must
// have ended.
bool isPlaying(std::int32_t hole) {
  static const auto probe = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
  const auto& scenes = SceneControler::Instance();
  const auto& intro = TimeLineHoleIntro::Instance();
  const auto& room = TheMatch().roomInfo;
  return room && room->HoleNo == hole && scenes->curScene() == SCENE_TYPE::GAME && scenes->CanProcess(probe) &&
         (!intro || intro->IsEnd());
}

}  // namespace

// --- Files

std::int32_t SwingResultCompare::HoleFromFileName(std::string_view name) {
  // Takes what lies between the last two separators: "A_1012.txt" gives 1012, but "1012.txt" has
  // only the dot and gives -1. An end of 0 is refused because end - 1 would wrap around.
  const std::size_t end = name.find_last_of("_.");
  if (end == name.npos || end == 0) return -1;
  const std::size_t start = name.find_last_of("_.", end - 1);
  if (start == name.npos) return -1;
  return TryParseNumber<std::int32_t>(name.substr(start + 1, end - start - 1)).ValueOr(-1);
}

std::vector<SwingResultCompare::DiffInfo> SwingResultCompare::ReadData(const std::filesystem::path& file) {
  const Bytes bytes = ReadFile(file);
  std::istringstream lines{std::string(AsText(bytes))};
  std::vector<DiffInfo> infos;
  // Lines are taken in pairs, so a record without a device line after it is dropped.
  for (DiffInfo info; std::getline(lines, info.swingData) && std::getline(lines, info.device);) {
    // getline cuts at the line feed only. A carriage return left in place would become part of the
    // device's name, and so of the key and the file name.
    if (info.device.ends_with('\r')) info.device.pop_back();
    infos.push_back(info);
  }
  return infos;
}

void SwingResultCompare::SaveResult(const Matches& result, std::int32_t hole) {
  std::filesystem::create_directories(Place / "RESULT");
  for (const auto& [device, infos] : result) {
    // The name of the device comes from a file that anybody can have written: it mustn't lead out of the folder.
    std::string text, name = device;
    for (const DiffInfo& info : infos) text += info.swingData + '\n';
    // For hole 1012 a device "X/1" gives "1012_X_1.txt".
    std::ranges::replace_if(
        name, [](char c) { return c == '/' || c == '\\' || c == '\0'; }, '_');
    WriteFile(Place / "RESULT" / FormatText("{0}_{1}.txt", hole, name), AsBytes(text));
  }
}

// --- Flights

void SwingResultCompare::ComapreSame(std::int32_t hole) {
  SceneControler::Instance()->StartRoutine(CompareSwing(ReadData(Place / (std::to_string(hole) + ".txt")), hole));
}

// The list is taken by value because the routine outlives the call that starts it.
Routine SwingResultCompare::CompareSwing(std::vector<DiffInfo> infos, std::int32_t hole) {
  Matches matches;
  for (const DiffInfo& info : infos) {
    const Maybe<SwingInfo> recorded = readSwing(info.swingData);
    const Ref<golf::Simulator> simulator = TheView();
    // An unreadable record is skipped and the rest still run.
    if (!recorded || !simulator) continue;
    SwingInfoEx swing;
    // Flies a copy, so the recorded end stays at hand for the comparison.
    swing.Copy(*recorded);
    simulator->Shot(swing);
    if (simulator->mTrajectoryData->ResultPos() == recorded->resultPos) matches[info.device].push_back(info);
    // Hands back control after each shot, so a long file doesn't hold up the frame.
    co_await NextFrame();
  }
  SaveResult(matches, hole);
}

void SwingResultCompare::CompareFolder(const std::filesystem::path& folder) {
  constexpr std::int32_t beforeFirstHole = 1000;
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    const std::filesystem::path& file = entry.path();
    // 1001 passes; 1000 doesn't, nor does the -1 of a name without a number. The directory comes
    // in no particular order, and the holes are played in that order.
    const bool isHole = HoleFromFileName(file.filename().string()) > beforeFirstHole;
    if (isHole && file.extension() == ".txt") files.push_back(file);
  }
  SceneControler::Instance()->StartRoutine(CompareScene(std::move(files)));
}

Routine SwingResultCompare::CompareScene(std::vector<std::filesystem::path> files) {
  const Ref<SceneControler> scenes = SceneControler::Instance();
  TrainingSelectHolePopupViewModel practice;
  practice.Dispose();  // only its rooms are needed here
  for (const std::filesystem::path& file : files) {
    const std::int32_t hole = HoleFromFileName(file.filename().string());
    const auto holes = TheTables().HoleDatas();
    // Checked before the scene changes, so an unknown hole costs no trip to the game and back.
    if (!holes || !holes->Contains(hole)) continue;
    TheNetwork().gameMode = PinewickCommon::ZRGameMode::PRACTICE;
    TheMatch().ProcessPacketSystem(practice.MakeRoomInfo(hole));
    TheMatch().DoOnReceiveStartGame();
    // The lambda and the hole it refers to live in the routine's frame, so they last through the
    // wait.
    const auto isReady = [&hole] { return isPlaying(hole); };
    co_await Until(isReady);
    co_await Seconds(SettlingTime);
    co_await CompareSwing(ReadData(file), hole);
    TheNetwork().MoveHomeScene();
    // The change of scene must be over too, as the next file starts another one.
    const auto isHome = [&scenes] { return scenes->curScene() == SCENE_TYPE::HOME && !scenes->IsChangeProcess(); };
    co_await Until(isHome);
    co_await Seconds(SettlingTime);
  }
}

void SwingResultPanel::OnWake() {
  folder->SetText(Place.string());
  Listen(compareFolder->Clicked, [this] { SwingResultCompare::CompareFolder(folder->Text()); });
  Listen(compareThisHole->Clicked, [] {
    const auto& room = TheMatch().roomInfo;
    if (room) SwingResultCompare::ComapreSame(room->HoleNo);
  });
}
