/*
 * Runs whole patches against a patch server in memory. Publish puts bundles and their list on the
 * server; the controller's routine fetches the list, asks for bundles that are not in the cache,
 * and moves them there. Each test then looks at three things: which files the server was asked
 * for, what can be loaded from the cache, and whether an error was reported. TakeAsked also clears
 * the record, so every comparison covers the requests since the last one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "downloads/PatcherAsyncBGController.hpp"
#include "downloads/PatcherView.hpp"
#include "engine/ui/ScreenText.hpp"
#include "sdk/TextFile.hpp"
#include "sdk/TextManager.hpp"
#include "support/Bundles.hpp"
#include "support/PatchServerAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

class PatchControllerTest : public testing::Test {
 protected:
  // The address and the bundles must be in place before a test starts a patch. Errors are kept as
  // "name: reason".
  PatchControllerTest() {
    config.PatchServer.Address = PatchServerAtHand::Address;
    server.Publish(bundles);
    view.Model->WhenErrorOccurred = [this](const std::string& name, const std::string& what) {
      problem = name + ": " + what;
    };
  }

  // Runs a patch for a while; true when the patch came to its end.
  bool patch() {
    // Sixty frames are the limit. A patch that waits for an answer or has given up is still
    // running then, and counts as not finished.
    const RoutineHandle running = controller.StartRoutine(controller.Patch("", "Patch.bin"));
    stage.Frames(60);
    return !running.IsRunning();
  }
  // An asset that can't be loaded gives an empty text, so a missing bundle shows up as a failed
  // comparison.
  static std::string asset(const std::string& path) {
    return std::string(AsText(Bundle::Service::Instance().TryLoadAsset(path).OrEmpty()));
  }
  std::vector<std::string> downloadFolder() const {
    std::vector<std::string> files;
    for (const auto& one : std::filesystem::directory_iterator(Norvik::AssetBundleUtility::GetAssetBundlesPath())) {
      files.push_back(one.path().filename());
    }
    return files;
  }

  const std::vector<ZipFile> bundles{BundleOf("ui", {{"a.txt", Bytes("first")}}),
                                     BundleOf("ball", {{"b.txt", Bytes("second")}})};
  RecordingLog log;
  RecordingHost host;
  PatchServerAtHand server;
  Stage stage;
  GlobalConfig& config = stage.Add<GlobalConfig>();
  PatcherAsyncBGController& controller = PatcherAsyncBGController::GetInstance();
  PatcherView& view = stage.Make<PatcherView>();
  std::string problem;
};

}  // namespace

TEST_F(PatchControllerTest, BringsBundlesIntoTheCacheOnce) {
  EXPECT_TRUE(patch());
  EXPECT_FALSE(view.Model->Visible());
  EXPECT_EQ(asset("ui_bundle/a.txt") + asset("ball_bundle/b.txt"), "firstsecond");
  // The bundles have left the download folder for the cache; "default" is what remains there.
  EXPECT_THAT(downloadFolder(), ElementsAre("default"));
  EXPECT_THAT(server.TakeAsked(), ElementsAre("Patch.bin", "ui", "ball", "default", "Patch.bin"));

  // Everything is in the cache now, so fetching the list is enough.
  EXPECT_TRUE(patch());
  EXPECT_THAT(server.TakeAsked(), ElementsAre("Patch.bin"));
  EXPECT_THAT(log.Lines, IsEmpty());
}

TEST_F(PatchControllerTest, KeepsVariantsOfABundleAndTakesAFileOnce) {
  const ZipFile sharp = BundleOf("icons.hd", {{"a.txt", Bytes("1")}}), coarse = BundleOf("icons.sd", {});
  // Names that differ after the dot are separate bundles, while the three equal entries lead to
  // one request.
  server.Publish({sharp, coarse, sharp, sharp});
  EXPECT_TRUE(patch());
  EXPECT_THAT(server.TakeAsked(), ElementsAre("Patch.bin", "icons.hd", "icons.sd", "default", "Patch.bin"));
}

TEST_F(PatchControllerTest, ReplacesBundlesThatWereDamagedInTheCache) {
  EXPECT_TRUE(patch());
  // Sets every cached file to 50 bytes behind the cache's back.
  for (const auto& one : std::filesystem::recursive_directory_iterator(host.Folders.Cache)) {
    if (one.is_regular_file()) std::filesystem::resize_file(one, 50);
  }
  EXPECT_TRUE(patch());  // this run finds out that the bundles are damaged
  // Agrees as soon as the list has come, since the patch goes no further without a confirmation.
  view.Model->WhenPatchBinDownComplete = [this](std::int64_t) { view.Model->Confirm(); };
  EXPECT_TRUE(patch());
  EXPECT_EQ(asset("ui_bundle/a.txt") + asset("ball_bundle/b.txt"), "firstsecond");
}

TEST_F(PatchControllerTest, AsksBeforeADownloadWhereThatIsWanted) {
  const PopupManager& popups = stage.Make<PopupManager>();
  config.Execute.UseConfirmPopupOnDefaultBundle = true;
  // Not a failure: the patch has read the list and now waits for the player.
  EXPECT_FALSE(patch());
  EXPECT_THAT(server.TakeAsked(), ElementsAre("Patch.bin"));
  // The same routine is still on the stage, so after the tap it needs nothing but frames.
  popups.Object().First<ConfirmDialog>()->Okay->Tap();
  stage.Frames(60);
  EXPECT_FALSE(popups.Object().First<ConfirmDialog>());
  EXPECT_EQ(asset("ui_bundle/a.txt"), "first");
}

TEST_F(PatchControllerTest, SaysHowMuchInASentence) {
  EXPECT_THAT(Norvik::TextFile::BuildIn("content"), testing::IsEmpty());
  Norvik::TextManager::Initialize("English");
  // Even 512 bytes are shown as 0.01 MB and not as zero. 1,572,864 divided by 1,048,576 gives 1.5.
  const std::pair<std::int64_t, const char*> sizes[] = {
      {512, "The game needs 0.01 MB of new data. Download it now?"},
      {1'572'864, "The game needs 1.5 MB of new data. Download it now?"}};
  for (const auto& [bytes, question] : sizes) EXPECT_EQ(PatcherViewModel::DownloadQuestion(bytes), question);
}

// A damaged bundle is fetched once more, and then the patch ends instead of going round for ever.
TEST_F(PatchControllerTest, GivesUpABundleThatNeverEntersTheCache) {
  // Flips a bit after publishing, so the list still describes the undamaged bundle.
  server.Files["ball"][0] ^= 1;
  EXPECT_FALSE(patch());
  EXPECT_EQ(problem, "ball: it can't be kept");
  EXPECT_THAT(server.TakeAsked(), ElementsAre("Patch.bin", "ui", "ball", "default", "Patch.bin", "ball"));

  // With the bundle whole again, the next patch asks for "ball" alone, because "ui" got into the
  // cache the first time.
  server.Publish(bundles);
  EXPECT_TRUE(patch());
  EXPECT_THAT(server.TakeAsked(), ElementsAre("Patch.bin", "ball", "Patch.bin"));
}

TEST_F(PatchControllerTest, GivesUpWhenTheCacheIsTooSmallForAll) {
  config.MaximumCacheSize = 0;
  EXPECT_FALSE(patch());
  // Which bundle is the first to find no room is left open, so just the end of the message is
  // compared.
  EXPECT_THAT(problem, testing::EndsWith("it can't be kept"));
  // A bound that a patch going round in circles would soon pass.
  EXPECT_LT(server.Asked.size(), 20u);
}

TEST_F(PatchControllerTest, ReportsAnAddressThatIsNone) {
  // Without a scheme and a host this is no address, so the patch must stop before it asks for
  // anything.
  config.PatchServer.Address = "patch/";
  EXPECT_FALSE(patch());
  EXPECT_THAT(server.Asked, IsEmpty());
  EXPECT_EQ(problem, "Patch.bin: no patch server: patch/");
}

TEST_F(PatchControllerTest, AddsTheCoursesOfATour) {
  // The courses have a list of their own, under the name that PatchTour is given below.
  server.Publish({BundleOf("c02h01", {{"C02H01.scene", Bytes("tee")}})}, "C02", "tour02Patch.bin");
  controller.StartRoutine(controller.PatchTour("tour02Patch.bin", {"C02"}));
  stage.Frames(60);
  // The scene is found by its name alone, which shows that the tour's bundle has been added to
  // those already known.
  controller.StartRoutine(Bundle::Service::Instance().LoadSceneAsync("C02H01", SceneMode::Alone));
  stage.Frames(10);
  EXPECT_TRUE(Scenes::IsLoaded("C02H01"));
}
