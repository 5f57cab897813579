#include "app/Patch.hpp"

#include <chrono>
#include <cstdio>
#include <thread>

#include "engine/DeviceFacts.hpp"
#include "engine/Host.hpp"
#include "engine/Runtime.hpp"
#include "peers/FileServer.hpp"
#include "startup/AssetBundleUtility.hpp"
#include "startup/GlobalConfig.hpp"
#include "startup/PatcherAsyncBGController.hpp"
#include "tables/text/PatchPack.hpp"
#include "ui/ViewModelContainer.hpp"

namespace {

constexpr auto FrameLength = std::chrono::milliseconds(5);

// False, with a word in the terminal, when something is wrong with the content.
bool fill(FileServer& server) {
  PatchPack content(Host<DataFolders>().Content);
  for (const std::string& problem : content.Problems) std::fprintf(stderr, "%s\n", problem.c_str());
  for (ZipFile& file : content.Files) {
    server.Put("/" + std::string(Norvik::AssetBundleUtility::PlatformName) + "/" + file.Name, std::move(file.Data));
  }
  return content.Problems.empty();
}

}  // namespace

bool PatchContent() {
  FileServer server;
  if (!fill(server)) return false;
  GlobalConfig& config = SceneObject::Create("GlobalConfig").Add<GlobalConfig>();
  config.PatchServer.Address = server.Url();

  bool failed = false;
  const auto model = ViewModelContainer::Instance().SafeResolve<PatcherViewModel>();
  model->WhenPatchBinDownComplete = [&](std::int64_t size) {
    std::printf("The sample content has to be downloaded: %s MB.\n", PatcherViewModel::Megabytes(size).c_str());
    model->Confirm();
  };
  model->WhenFileCompleted = [](const std::string& name, std::int32_t done, std::int32_t count) {
    std::printf("  %d of %d: %s\n", done, count, name.c_str());
  };
  model->WhenErrorOccurred = [&](const std::string& name, const std::string& problem) {
    std::fprintf(stderr, "%s can't be downloaded: %s\n", name.c_str(), problem.c_str());
    failed = true;
  };

  PatcherAsyncBGController& controller = PatcherAsyncBGController::GetInstance();
  const RoutineHandle patch = controller.StartRoutine(controller.Patch("", "Patch.bin"));
  while (patch.IsRunning() && !failed) {
    std::this_thread::sleep_for(FrameLength);
    Runtime::Current().Frame(TimeSpan::FromMilliseconds(FrameLength.count()));
  }
  return !failed;
}
