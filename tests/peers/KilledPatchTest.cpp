/*
 * Kills a patching process at changing moments and checks that the next start still ends with a
 * complete set of files. The parent serves a new version, spawns this same program to run only the
 * disabled test, kills it, and spawns it once more to run to its end. Both sides find the server
 * and the folder through environment variables. The folder is kept over all versions, so a round
 * starts from what the one before left.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>

#include "downloads/PatcherAsyncBGController.hpp"
#include "engine/host/Files.hpp"
#include "engine/maths/Random.hpp"
#include "foundation/bundles/PatchList.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "peers/FileServer.hpp"
#include "support/RecordingHost.hpp"
#include "support/Waiting.hpp"
#include "ui/ViewModelContainer.hpp"

namespace fs = std::filesystem;

namespace {

constexpr const char *ServerVariable = "PATCH_SERVER", *FolderVariable = "PATCH_FOLDER";

// Used by the parent and by the spawned process, which have to agree on where everything lies.
DataFolders foldersIn(const fs::path& folder) { return {folder / "data", folder / "cache", folder / "content"}; }

// What is to be patched: bundles with their manifest, and an archive with two files.
struct Patch {
  std::vector<ZipFile> Bundles, Files;

  Patch(FileServer& server, int version) {
    for (int i = 0; i < 6; ++i) {
      // No two bundles share a seed: bundle 2 of version 3 gets 302, and i stays below 100. So the
      // content of each bundle changes with the version.
      Random random(std::uint64_t(100 * version + i));
      ZipFile asset{"asset", Bytes(50'000)};
      for (std::uint8_t& byte : asset.Data) byte = std::uint8_t(random.Next());
      Bundles.push_back({"bundle" + std::to_string(i), AssetBundle::Pack(std::span(&asset, 1))});
    }
    const std::string text = "version " + std::to_string(version);
    // The order matters: the first two entries go into the archive, and the manifest at index 2 is
    // served as a file of its own.
    Files = {{"notes", Bytes(text)}, {"beside", Bytes(text)}, BundleManifest::PackFor(Bundles, "default")};

    const auto key = G::Util::ConvertEx::ToKey(Host<Norvik::ProjectSettings>().patchListKey);
    // The manifest goes first, so that the last two items of the list are those from the archive,
    // which the loop below marks with its name and size.
    const std::vector<ZipFile> listed{Files[2], Files[0], Files[1]};
    // Writing the list and reading it back gives items that can still be changed before the final
    // list is written.
    auto items = G::Network::ReadPatchList(G::Network::MakePatchList(Bundles, listed, key), key);
    const Bytes archive = WriteZip(std::span(Files).first(2));
    for (const auto& item : {items.end()[-2], items.back()}) {
      item->ZipName = "notes.zip";
      item->ZipSize = std::int64_t(archive.size());
    }

    for (const ZipFile& bundle : Bundles) server.Put("/Android/" + bundle.Name, bundle.Data);
    server.Put("/Android/default", Files[2].Data);
    server.Put("/Android/notes.zip", archive);
    server.Put("/Android/Patch.bin", G::Network::WritePatchList(items, key));
  }

  // Checks that nothing is missing, damaged or left over.
  void ExpectIn(const DataFolders& folders) const {
    BundleCache cache(folders.Cache / "bundles");
    for (const ZipFile& bundle : Bundles) {
      // Asks by the hash of the new data, so a bundle left from an earlier version doesn't pass.
      EXPECT_EQ(cache.Load(bundle.Name, Hash128::Of(bundle.Data)), bundle.Data) << bundle.Name;
    }
    const fs::path downloads = folders.Persistent / "AssetBundles" / "Android";
    for (const ZipFile& file : Files) EXPECT_EQ(ReadFile(downloads / file.Name), file.Data) << file.Name;
    // The files above are all there, so an equal count means that nothing else is, such as the
    // archive or a partial download.
    EXPECT_EQ(std::distance(fs::directory_iterator(downloads), {}), std::ptrdiff_t(Files.size()));
  }
};

pid_t startPatching() {
  // The test is disabled so that normal runs pass over it; the flag and the filter let the spawned
  // process run it and nothing else.
  const char* const arguments[] = {"test", "--gtest_also_run_disabled_tests", "--gtest_filter=*PatchesInAProcess",
                                   "--gtest_brief=1", nullptr};
  // Sends only standard output to /dev/null; standard error stays visible.
  posix_spawn_file_actions_t quiet;
  ::posix_spawn_file_actions_init(&quiet);
  ::posix_spawn_file_actions_addopen(&quiet, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
  pid_t process = 0;
  // "/proc/self/exe" is the running program itself, and environ hands on the two variables.
  // posix_spawn returns its error number instead of setting errno.
  const int error = ::posix_spawn(&process, "/proc/self/exe", &quiet, nullptr, const_cast<char**>(arguments), environ);
  ::posix_spawn_file_actions_destroy(&quiet);
  if (error != 0) throw std::system_error(error, std::generic_category(), "spawn");
  return process;
}

// Blocks until the process has ended, and also removes its entry from the process table. Zero
// means a normal exit with code 0; a signal gives another value.
int statusOf(pid_t process) {
  int status = 0;
  ::waitpid(process, &status, 0);
  return status;
}

}  // namespace

// The part of the killed process. Only runs for the test below.
TEST(KilledPatch, DISABLED_PatchesInAProcess) {
  // Both variables have to be set, as the test below does before it spawns.
  DataFolders folders = foldersIn(std::getenv(FolderVariable));
  const UseHost<DataFolders> useFolders(folders);
  Stage stage;
  stage.Add<GlobalConfig>().PatchServer.Address = std::getenv(ServerVariable);
  const auto model = TheModels().SafeResolve<PatcherViewModel>();
  // Confirms at once, as no player is there to do it.
  model->WhenPatchBinDownComplete = [&](std::int64_t) { model->Confirm(); };
  PatcherAsyncBGController& controller = PatcherAsyncBGController::GetInstance();
  const RoutineHandle patch = controller.StartRoutine(controller.Patch("", "Patch.bin"));
  EXPECT_TRUE(RunUntil(stage, [&] { return !patch.IsRunning(); }));
}

TEST(KilledPatch, LeavesTheNextStartACompleteSet) {
  const TemporaryFolder folder;
  FileServer server;
  ::setenv(ServerVariable, server.Url().c_str(), true);
  ::setenv(FolderVariable, folder.Path.c_str(), true);
  // The variable asks for more kills than every test run has time for.
  const char* const wanted = std::getenv("PATCH_KILLS");
  const int kills = wanted ? std::atoi(wanted) : 12;
  // The fixed seed gives the same row of pauses in each run. They go up to 50'000 microseconds, or
  // 50 ms, so the kills fall at different points of the work.
  Random moments(7);
  for (int version = 1; version <= kills; ++version) {
    SCOPED_TRACE(version);
    const Patch patch(server, version);
    const pid_t killed = startPatching();
    while (server.TakeQuestions().empty()) ::usleep(1000);
    ::usleep(useconds_t(moments.Range(0, 50'000)));
    ::kill(killed, SIGKILL);
    // The killed process has to be gone before the next one starts, or two could write to the
    // folder at once.
    statusOf(killed);
    // The second start runs undisturbed, and its status is 0 only if the test in it passed.
    ASSERT_EQ(statusOf(startPatching()), 0);
    patch.ExpectIn(foldersIn(folder.Path));
  }
}
