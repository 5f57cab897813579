#include <cstdio>
#include <exception>

#include "app/Patch.hpp"
#include "app/Round.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

int main() try {
  DataFolders folders = DataFolders::OfUser();
  const UseHost<DataFolders> used(folders);
  Runtime runtime;
  Norvik::ThreadSafeDispatcher::Initialize();
  if (!PatchContent()) return 1;
  SceneObject::Create("physics").Add<BallPhysics>();
  if (BallPhysics::Instance()->CurModel() == nullptr) {
    std::fputs("The sample content was damaged. Start the game again to download it anew.\n", stderr);
    return 1;
  }
  return Round().Play() ? 0 : 1;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
