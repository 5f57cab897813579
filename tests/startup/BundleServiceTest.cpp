/*
 * Tests how assets and scenes are found in bundles and loaded from them, by Bundle::Service and by
 * the older AssetBundleManager. Each test writes bundles and a manifest that lists their needs,
 * loads something and compares the text that comes back. The counter of requested bundles shows
 * what was really fetched and what was still in memory; it is reset just before the step in
 * question. Initialising and loading scenes are routines, so they advance only while the stage
 * runs frames.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Label.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/bundles/AssetBundleManager.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "support/Bundles.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using Bundle::Service;
using testing::ElementsAre;

namespace {

class BundleServiceTest : public testing::Test {
 protected:
  // Whatever can't be loaded comes back as an empty string, so "" in the tests below means not
  // found.
  static std::string asset(const std::string& path) {
    return std::string(AsText(Service::Instance().TryLoadAsset(path).OrEmpty()));
  }
  void run(std::function<Routine()> routine) {
    Component& host = stage.Add<Component>();
    // A scene loaded alone clears away the objects of the old one. The host must survive that, or
    // its routine would stop halfway.
    host.Object().KeepAcrossScenes();
    host.StartRoutine(std::move(routine));
    stage.Frames(10);
  }

  RecordingLog log;
  RecordingHost host;
  Stage stage;
};

}  // namespace

TEST(BundlePlace, ComesFromTheFoldersOfAPath) {
  const struct {
    const char *Path, *Bundle, *Asset;
  } cases[] = {
      {"Default/data_bundle/TbTour.asset", "default_data", "tbtour"},
      {"Assets/Bundle/DEFAULT/Data_Bundle/tbtour.asset", "default_data", "tbtour"},
      {"Default/Atlas/challenge_bundle/challengeCell.spriteatlas", "default_atlas_challenge", "challengecell"},
      {"Default/ball_bundle/Materials/Red.mat", "default_ball", "red"},
      {"Default/background/course/c05/preview/Hole1.png", "hole1", "hole1"},
  };
  for (const auto& one : cases) {
    const Bundle::AssetPlace place = Bundle::PlaceOf(one.Path);
    EXPECT_EQ(place.Bundle, one.Bundle);
    EXPECT_EQ(place.Asset, one.Asset);
  }
}

TEST_F(BundleServiceTest, LoadsABundleAfterAllThatItNeeds) {
  PutBundles(std::vector{BundleOf("ball", {{"red.mat", Bytes("red")}}), BundleOf("paint.hd", {}), BundleOf("base", {}),
                         ManifestOf({{"ball", {}, {"paint.sd", "Gone"}},
                                     {"paint.hd", {}, {"base"}},
                                     {"paint.sd"},
                                     {"base", {}, {"ball"}},
                                     {"gone"}})});
  host.Assets.Requested = {};
  EXPECT_EQ(asset("ball_bundle/Red.mat"), "red");
  EXPECT_EQ(asset("ball_bundle/Blue.mat"), "");
  EXPECT_EQ(asset("gone_bundle/x"), "");
  EXPECT_EQ(asset("unlisted_bundle/x"), "");
  EXPECT_EQ(asset(""), "");
  // Four requests have to do for all five lookups, the failed ones included.
  EXPECT_EQ(host.Assets.Requested.Bundles, 4);
}

TEST_F(BundleServiceTest, TheOlderManagerKeepsWhatSomebodyStillNeeds) {
  using Norvik::AssetBundleManager;
  PutBundles(std::vector{BundleOf("ball", {{"red.mat", Bytes("red")}}), BundleOf("club", {{"iron.mat", Bytes("iron")}}),
                         BundleOf("paint.hd", {}),
                         ManifestOf({{"ball", {}, {"paint"}}, {"club", {}, {"paint"}}, {"paint.hd"}})});
  // An operation is driven like a routine: the first MoveNext says that it is still busy, and a
  // few frames later the second says that it is done. Only then is the asset read.
  const auto finish = [this](const AssetBundleManager::Operation& load) {
    EXPECT_TRUE(load->MoveNext());
    stage.Frames(5);
    EXPECT_FALSE(load->MoveNext());
    return std::string(AsText(load->GetAsset().OrEmpty()));
  };
  EXPECT_NE(finish(AssetBundleManager::Initialize("default")), "");
  EXPECT_EQ(finish(AssetBundleManager::LoadAssetAsync("ball", "red")), "red");
  EXPECT_EQ(finish(AssetBundleManager::LoadAssetAsync("club", "iron")), "iron");
  EXPECT_EQ(finish(AssetBundleManager::LoadAssetAsync("gone", "x")), "");
  // club still needs paint, so unloading ball may drop ball alone.
  AssetBundleManager::UnloadAssetBundle("ball");
  host.Assets.Requested = {};
  EXPECT_EQ(finish(AssetBundleManager::LoadAssetAsync("ball", "red")), "red");
  EXPECT_EQ(host.Assets.Requested.Bundles, 1);  // the material was still loaded
}

TEST_F(BundleServiceTest, BeginsAnewAfterAPatch) {
  const auto patch = [this](std::string_view text) {
    const ZipFile bundle = BundleOf("ui", {{"a.txt", Bytes(text)}});
    // The manifest carries the hash of the new content, which is what tells one patch from the
    // next.
    PutBundles(std::vector{bundle, ManifestOf({{"ui", Hash128::Of(bundle.Data)}})});
    bool complete = false;
    run([&] { return Service::Instance().Init([&] { complete = true; }); });
    EXPECT_TRUE(complete);
  };
  patch("old");
  EXPECT_EQ(asset("ui_bundle/a.txt"), "old");
  patch("new");
  host.Assets.Requested = {};
  EXPECT_EQ(asset("ui_bundle/a.txt"), "new");
  // The patched bundle was already in memory after Init, so reading from it asks for nothing more.
  EXPECT_EQ(host.Assets.Requested.Bundles, 0);

  // Overwrites the manifest itself. Init must still report completion, or whoever waits for it
  // would hang; the assets are then simply not found.
  host.Assets.AddFile((Norvik::AssetBundleUtility::GetAssetBundlesPath() / "default").string(), Bytes("damaged"));
  bool complete = false;
  run([&] { return Service::Instance().Init([&] { complete = true; }); });
  EXPECT_TRUE(complete);
  EXPECT_EQ(asset("ui_bundle/a.txt"), "");
}

TEST_F(BundleServiceTest, LoadsTheSceneOfAHoleFromItsCourse) {
  Service& service = Service::Instance();
  std::string told;
  Subscriptions events;
  events += service.WhenSceneChangeStart.Subscribe([&](SCENE_TYPE type) { told += EnumName(type) + " "; });
  events += service.WhenSceneChangeEnd.Subscribe([&](SCENE_TYPE) { told += "done "; });
  const auto load = [&](const char* name) {
    run([&, name] { return service.LoadSceneAsync(name, SceneMode::Alone); });
    // Hands back the events of this load and empties the record for the next one.
    return std::exchange(told, "");
  };
  Scenes::Define("C02H02", [] {});
  PutBundles(std::vector{BundleOf("c02h01", {{"Courses/C02H01.scene", Bytes("tee\n  position: 1 2 3\n")}}),
                         BundleOf("c02h02", {{"other.scene", {}}}), ManifestOf({{"c02h01"}, {"c02h02"}}, "C02")});
  // The course has no manifest yet, so nothing is loaded and neither event is sent.
  EXPECT_EQ(load("C02H01"), "");
  service.AddManifest("C02");

  EXPECT_EQ(load("C02H01"), "GAME done ");
  EXPECT_TRUE(Scenes::IsLoaded("C02H01"));
  EXPECT_EQ(SceneObject::Find("tee")->Position(), (Vector3{1, 2, 3}));
  // The bundle c02h02 holds only other.scene, so the load fails even though a scene C02H02 is
  // defined in the game. Once course bundles are switched off, that built-in scene is used.
  EXPECT_EQ(load("C02H02"), "");
  stage.Add<GlobalConfig>().Execute.isCourseBundle = false;
  EXPECT_EQ(load("C02H02"), "GAME done ");
}

TEST_F(BundleServiceTest, ReportsAHoleThatIsDamaged) {
  HandDrivenHttp http;
  // Sends the log to the hand-driven http, where the report can be counted and read.
  PinewickLog::GolfClientLogger::Initialize("http://log/");
  const std::string_view path = "Courses/C02H01.scene";
  ZipFile bundle = BundleOf("c02h01", {{std::string(path), Bytes("tee\n")}, {"C02H09.scene", {}}});
  // The fixed part of a zip entry's header has 30 bytes, and the name follows it. With a name of
  // 20 characters byte 50 is hit, so both scene names stay readable and can be listed in the
  // report.
  bundle.Data[30 + path.size()] ^= 1;  // damages a byte behind the archive's first header
  PutBundles(std::vector{bundle, ManifestOf({{"c02h01"}})});
  run([] { return Service::Instance().LoadSceneAsync("C02H01", SceneMode::Alone); });
  ASSERT_EQ(http.Calls.size(), 1);
  EXPECT_THAT(
      std::string(AsText(http.Last().Request.Body)),
      testing::HasSubstr("the scene c02h01 can't be loaded alone. allPath = Courses/C02H01.scene C02H09.scene"));
}
