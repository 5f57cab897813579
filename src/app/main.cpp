#include <cstdio>
#include <exception>
#include <stdexcept>

#include "app/Lobby.hpp"
#include "app/Patch.hpp"
#include "app/Round.hpp"
#include "app/ScreenToast.hpp"
#include "app/Servers.hpp"
#include "app/Show.hpp"
#include "app/Start.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "sdk/TextFile.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

static bool play(const Options& options) {
  Show show(options);
  if (show.IsOffScreen()) std::puts("There is no display: the game plays by itself.");
  ScreenToast notices;
  Servers servers;
  if (!ComeHome(show, servers.GateUrl())) return !show.IsOffScreen();
  if (!show.IsOffScreen()) {
    while (show.NextFrame()) {
    }
    return true;
  }
  WalkThroughLobby(show);
  SceneObject::Create("physics").Add<BallPhysics>();
  return Round(show).Play();
}

int main(int count, char** arguments) try {
  const Options options(count, arguments);
  DataFolders folders = DataFolders::OfUser();
  const UseHost<DataFolders> useFolders(folders);
  DeviceFacts device{.UniqueId = folders.DeviceId()};
  const UseHost<DeviceFacts> useDevice(device);
  Preferences stored(folders.Persistent / "preferences");
  const UseHost<Preferences> useStored(stored);
  Runtime runtime;
  Norvik::ThreadSafeDispatcher::Initialize();
  for (const std::string& problem : Norvik::TextFile::BuildIn(folders.Content)) {
    std::fprintf(stderr, "%s\n", problem.c_str());
  }
  if (options.Screen.empty()) return play(options) ? 0 : 1;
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
