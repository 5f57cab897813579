/*
 * Starts the program and chooses one of its roles: a golfer process that answers another, a
 * rival's game, a single screen, or the game itself. `main` sets up folders, device, preferences
 * and runtime in that order, then `play` finds servers, brings the game home and hands it to a
 * rival, typed orders, a robot or the player. The result of `play` becomes the exit code.
 */
#include <chrono>
#include <cstdio>
#include <exception>
#include <optional>
#include <stdexcept>
#include <string_view>

#include "app/Evening.hpp"
#include "app/GolferProcess.hpp"
#include "app/Lobby.hpp"
#include "app/LocalShare.hpp"
#include "app/Options.hpp"
#include "app/OtherProcess.hpp"
#include "app/Patch.hpp"
#include "app/ScreenToast.hpp"
#include "app/Servers.hpp"
#include "app/Show.hpp"
#include "app/Start.hpp"
#include "app/ThisDevice.hpp"
#include "app/Typed.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/OwnFolders.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/host/StandBack.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "sdk/TextFile.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/URLScheme.hpp"
#include "ui/SceneControler.hpp"
#include "window/Window.hpp"

// Servers end with the game that has them. Whoever is in a match or in his first lessons then would ask them again for
// ever: only another start finds the new ones.
static Subscription followServers(OwnFolders& folders, const std::string& gate) {
  // The handler keeps a reference to `folders`, which therefore has to outlive the returned
  // subscription; `play` holds that one as a local, while `main` owns the folders.
  return TheNetwork().WhenRetryFailed.Subscribe([&folders, gate](PinewickGame::ProtocolId request) {
    const bool isOnCourse = SceneControler::IsIn(SCENE_TYPE::GAME) || SceneControler::IsIn(SCENE_TYPE::TUTORIAL_SINGLE);
    if (request == PinewickGame::ProtocolId::None || !isOnCourse) return;
    // The folders name another gate as soon as newer servers have told theirs. With the same gate
    // a failed retry changes nothing here.
    if (folders.GateUrl() != gate) StormleaUtil::RestartApp();
  });
}

static bool play(Options options, OwnFolders& folders) {
  Show show(options);
  if (show.IsOffScreen() && !options.Rival) std::puts("There is no display: the game plays by itself.");
  // Has to be worked out before the next line: that makes a robot of every run without a display,
  // and such a run should still walk through the lobby for its pictures.
  const bool walks = !options.Pictures.empty() && !options.Robot && !options.Typed;
  options.Robot |= show.IsOffScreen();
  const Subscription network = FollowNetwork();
  const Subscription pace = options.Rival ? Rival::KeepPace(show) : Subscription();
  ScreenToast notices;
  LocalShare sharing(show);
  std::optional<Servers> servers;
  Subscription guest;
  // Tries a server given as an option, then a gate that the folders already name, and starts
  // servers of its own only when both are empty. Their gate is then told to the folders, where
  // another game can find it.
  const auto findServers = [&] {
    if (!options.Server.empty()) return options.Server;
    if (const std::string found = folders.GateUrl(); !found.empty()) {
      guest = followServers(folders, found);
      return found;
    }
    folders.TellGateUrl(servers.emplace(show.Pace()).GateUrl());
    return servers->GateUrl();
  };
  // Not getting home counts as a failure only for a robot, which includes any run without a
  // display.
  if (!ComeHome(show, options, findServers)) return !options.Robot;
  if (!options.Link.empty()) {
    Norvik::URLScheme::Instance().NativeOpenURL(options.Link);
    Host<Application>().SpentArgument = options.Link;
  }
  if (options.Rival) {
    Rival::Play(show);
    return true;
  }
  if (servers) servers->WakeRival();
  // Comes before the robot's turn, so that typed orders also rule where there is no display.
  if (options.Typed) return FollowOrders(show, servers ? &*servers : nullptr);
  if (walks) WalkThroughLobby(show);
  // Without servers of its own this game has no rival to wait for, so the answer is true at once.
  if (options.Robot) return PlayEvening(show, [&] { return !servers || servers->IsRivalHome(); });
  while (show.NextFrame()) {
  }
  return true;
}

// The handlers belong to the whole function, so its locals are already gone when an error is
// printed. `invalid_argument` must be caught first, being an `exception` too; it gives 2, other
// errors 1.
int main(int count, char** arguments) try {
  std::setvbuf(stdout, nullptr, _IOLBF, 0);  // whoever reads along sees each line at once
  const auto systemTime = std::chrono::steady_clock::now().time_since_epoch();
  ThreadSafeRandom::BeginAt(std::chrono::duration_cast<std::chrono::milliseconds>(systemTime).count());
  if (count == 2 && std::string_view(arguments[1]) == "--help") return std::puts(Options::Usage), 0;
  const Options options(count, arguments);
  if (options.Golfers || options.Rival) {
    // The second game leaves the processor to the one that is seen. Without a display nobody sees a frame that has to
    // wait, and on a busy machine a process that stands back would starve.
    if (Window::HasDisplay()) StandBack();
    OtherProcess::EndWithOwner();
  }
  if (options.Golfers) return GolferProcess::Answer(), 0;
  OwnFolders folders(options.Rival ? "rival" : "");
  const UseHost<DataFolders> useFolders(folders.Folders);
  DeviceFacts device;
  // The id comes out of the folders, so they must be there before the device is described.
  device.UniqueId = folders.Folders.DeviceId();
  DescribeThisDevice(device);
  const UseHost<DeviceFacts> useDevice(device);
  Preferences stored(folders.Folders.Persistent / "preferences");
  const UseHost<Preferences> useStored(stored);
  Runtime runtime;
  Norvik::ThreadSafeDispatcher::Initialize();
  for (const std::string& problem : Norvik::TextFile::BuildIn(folders.Folders.Content)) {
    std::fprintf(stderr, "%s\n", problem.c_str());
  }
  if (options.Screen.empty()) {
    const bool isGood = play(options, folders);
    // Listeners get their turn before the save, so that what they still change in the preferences
    // can be written.
    Norvik::ThreadSafeDispatcher::WhenQuitting.Raise();
    stored.Save();
    return isGood ? 0 : 1;
  }
  Norvik::TextManager::Initialize(device.SystemLanguage);
  if (!PatchContent()) return 1;
  ShowScreen(options);
  return 0;
} catch (const std::invalid_argument& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 2;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
