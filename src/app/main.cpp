#include <cstdio>
#include <exception>
#include <stdexcept>

#include "app/Patch.hpp"
#include "app/Round.hpp"
#include "app/Show.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "sdk/TextFile.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

int main(int count, char** arguments) try {
  const Options options(count, arguments);
  DataFolders folders = DataFolders::OfUser();
  const UseHost<DataFolders> used(folders);
  Runtime runtime;
  Norvik::ThreadSafeDispatcher::Initialize();
  for (const std::string& problem : Norvik::TextFile::BuildIn(folders.Content)) {
    std::fprintf(stderr, "%s\n", problem.c_str());
  }
  Norvik::TextManager::Initialize(Host<DeviceFacts>().SystemLanguage);
  if (!PatchContent()) return 1;
  if (!options.Screen.empty()) return ShowScreen(options), 0;
  SceneObject::Create("physics").Add<BallPhysics>();
  if (BallPhysics::Instance()->CurModel() == nullptr) {
    std::fputs("The sample content was damaged. Start the game again to download it anew.\n", stderr);
    return 1;
  }
  Show show(options);
  if (show.IsOffScreen()) std::puts("There is no display: the game plays by itself.");
  return Round(show).Play() ? 0 : 1;
} catch (const std::invalid_argument& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 2;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
