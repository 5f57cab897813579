/*
 * Packs the content folder into bundles, serves them from a file server in this process and
 * downloads them through the game's own patch controller. PatchContent publishes first, points
 * GlobalConfig at the server and hooks its reports to the view model before patch() starts. Frames
 * are run here by hand until the controller's routine ends or reports an error.
 */
#include "app/Patch.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <iterator>
#include <thread>

#include "downloads/PatcherAsyncBGController.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "peers/FileServer.hpp"
#include "sim/holes/CheckHoles.hpp"
#include "sim/holes/HoleDrawing.hpp"
#include "tables/text/PatchPack.hpp"
#include "ui/ViewModelContainer.hpp"

namespace {

constexpr auto FrameLength = std::chrono::milliseconds(5);

// Runs the patch, and says what went wrong; empty for nothing.
std::string patch(PatcherViewModel& model) {
  std::string problem;
  model.WhenErrorOccurred = [&](const std::string& name, const std::string& what) { problem = name + ": " + what; };
  PatcherAsyncBGController& controller = PatcherAsyncBGController::GetInstance();
  RoutineHandle running = controller.StartRoutine(controller.Patch("", "Patch.bin"));
  // An error only fills `problem`, so the loop watches for that as well as for the end of the
  // routine.
  while (running.IsRunning() && problem.empty()) {
    std::this_thread::sleep_for(FrameLength);
    Runtime::Current().Frame(TimeSpan::FromMilliseconds(FrameLength.count()));
  }
  // After an error the routine may still be under way, and a second try must not run beside it.
  running.Stop();
  // The callback writes to a local of this function, so it must not outlive the call.
  model.WhenErrorOccurred = nullptr;
  return problem;
}

}  // namespace

bool PublishContent(FileServer& server) {
  PatchPack content(Host<DataFolders>().Content, DrawHoles(Host<DataFolders>().Content));
  std::ranges::move(CheckHoles(Host<DataFolders>().Content), std::back_inserter(content.Problems));
  for (const std::string& problem : content.Problems) std::fprintf(stderr, "%s\n", problem.c_str());
  // The files go on the server even when there are problems; only the result tells of them.
  for (ZipFile& file : content.Files) {
    server.Put("/" + std::string(Norvik::AssetBundleUtility::PlatformName) + "/" + file.Name, std::move(file.Data));
  }
  return content.Problems.empty();
}

bool PatchContent() {
  FileServer server;
  if (!PublishContent(server)) return false;
  GlobalConfig& config = SceneObject::Create("GlobalConfig").Add<GlobalConfig>();
  config.PatchServer.Address = server.Url();

  const auto model = TheModels().SafeResolve<PatcherViewModel>();
  model->WhenPatchBinDownComplete = [&](std::int64_t size) {
    // Shifting by 10 divides by 1024: 2048000 bytes are told as 2000 KB.
    std::printf("The sample content has to be downloaded: %d KB.\n", int(size >> 10));
    model->Confirm();
  };
  model->WhenFileCompleted = [](const std::string& name, std::int32_t done, std::int32_t count) {
    std::printf("  %d of %d: %s\n", done, count, Printable(name).c_str());
  };
  if (patch(*model).empty()) return true;
  // A patch that fails is tried once more. The first time the device's service downloads, which doesn't say what is
  // wrong; the second time the game itself.
  const std::string problem = patch(*model);
  if (!problem.empty())
    std::fprintf(stderr, "The sample content can't be downloaded. %s\n", Printable(problem).c_str());
  return problem.empty();
}
