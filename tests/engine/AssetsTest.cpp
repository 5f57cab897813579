/*
 * Checks how assets are packed into bundles, opened by address, kept in a cache on disk and
 * described by a manifest. RecordingHost stands in for the machine, so files and resources can be
 * added in memory and the requests for them are counted. A bundle opened with a hash comes from
 * the cache if that version is there, and is requested otherwise. The tests of the cache alone
 * need no host, just a temporary folder.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.hpp"
#include "engine/host/Files.hpp"
#include "support/RecordingHost.hpp"

namespace {

// Both files are called red but for case and extension, so a test can tell how a name is matched.
Bytes bundleWith(std::string_view text) {
  return AssetBundle::Pack(std::vector<ZipFile>{{"Materials/Red.mat", Bytes(text)}, {"Icons/red.png", Bytes("icon")}});
}

}  // namespace

TEST(Assets, AreFoundInBundlesByNameAndKind) {
  const RecordingLog log;
  RecordingHost host;
  host.Assets.AddFile("/bundles/ball", bundleWith("material"));
  host.Assets.AddFile("/bundles/broken", Bytes("no bundle"));

  const Ptr<AssetBundle> bundle = Host<Assets>().OpenBundle("file:///bundles/ball");
  EXPECT_EQ(AsText(*bundle->Load("RED", ".png")), "icon");
  // Without an extension the material is found, not the icon of the same name. A name with its
  // folder finds nothing in a bundle, though resources are found that way.
  EXPECT_EQ(AsText(*bundle->Load("red")), "material");
  EXPECT_FALSE(bundle->Load("materials/red"));
  EXPECT_FALSE(Host<Assets>().OpenBundle("/bundles/missing"));
  EXPECT_TRUE(log.Lines.empty());
  // A missing bundle leaves no line in the log, but one that can't be read does.
  EXPECT_FALSE(Host<Assets>().OpenBundle("/bundles/broken"));
  EXPECT_EQ(log.Lines.size(), 1u);
}

TEST(Assets, HaveResourcesOfTheirOwn) {
  RecordingHost host;
  std::filesystem::create_directories(host.Folders.Content / "resources" / "UI");
  WriteFile(host.Folders.Content / "resources" / "UI" / "Dialog.txt", AsBytes("on disk"));
  host.Assets.AddResource("UI/Other.txt", Bytes("in memory"));
  host.Assets.AddFile("/bundles/ball", bundleWith("material"));

  EXPECT_EQ(AsText(*host.Assets.LoadResource("ui/dialog")), "on disk");
  EXPECT_EQ(AsText(*host.Assets.LoadResource("UI/Other", ".txt")), "in memory");
  EXPECT_FALSE(host.Assets.LoadResource("red"));
  host.Assets.AddResource("UI/Dialog.txt", Bytes("instead"));
  EXPECT_EQ(AsText(*host.Assets.LoadResource("UI/Dialog")), "instead");
  // The failed search for red counts as well.
  EXPECT_EQ(host.Assets.Requested.Resources, 4);
}

TEST(Assets, TakeKnownContentFromTheCache) {
  RecordingHost host;
  const Bytes old = bundleWith("old"), fresh = bundleWith("fresh");
  const Hash128 oldHash = Hash128::Of(old), freshHash = Hash128::Of(fresh);
  const auto text = [&](const Hash128& hash) {
    const Ptr<AssetBundle> bundle = host.Assets.OpenBundle("/bundles/Ball", hash);
    return std::string(AsText(*bundle->Load("red")));
  };
  host.Assets.AddFile("/bundles/Ball", old);
  EXPECT_EQ(text(oldHash), "old");
  host.Assets.AddFile("/bundles/Ball", fresh);
  EXPECT_EQ(text(oldHash), "old");
  EXPECT_EQ(text(freshHash), "fresh");
  // The second opening with the old hash came from the cache, so three openings made two requests.
  EXPECT_EQ(host.Assets.Requested.Files, 2);

  host.Assets.Cache().DropOtherVersions("ball", freshHash);
  EXPECT_FALSE(host.Assets.Cache().Has("ball", oldHash));
  EXPECT_TRUE(host.Assets.Cache().Has("ball", freshHash));
}

TEST(BundleCache, ForgetsWhatWasNotUsedForLongest) {
  const TemporaryFolder folder;
  BundleCache cache(folder.Path);
  cache.SetMaximumSize(25);
  const Hash128 hash = Hash128::Of({});
  for (const char* name : {"a", "../b", "c"}) {
    EXPECT_TRUE(cache.Store(name, hash, Bytes(10)));
    // This makes a the entry used last. Storing c would bring the cache to 30 bytes where 25 are
    // allowed, so ../b has to go.
    cache.Load("a", hash);
  }
  EXPECT_TRUE(cache.Has("a", hash));
  EXPECT_FALSE(cache.Has("../b", hash));
  EXPECT_TRUE(cache.Has("c", hash));
  EXPECT_FALSE(cache.Load(std::string(300, 'x'), hash)) << "too long for a file name";
}

TEST(BundleCache, DropsABundleInWhichAByteIsWrong) {
  const TemporaryFolder folder;
  const Bytes bundle = bundleWith("red");
  const Hash128 hash = Hash128::Of(bundle);
  ASSERT_TRUE(BundleCache(folder.Path).Store("ball", hash, bundle));
  EXPECT_TRUE(BundleCache(folder.Path).HasSound("ball", hash));
  Bytes damaged = bundle;
  // A zip entry begins with 30 fixed bytes and its name, here 17 long, so the content starts at
  // byte 47.
  damaged[30 + std::string_view("Materials/Red.mat").size()] ^= 1;  // damages the first byte of the first asset
  WriteFile(folder.Path / "ball" / hash.Text(), damaged);
  EXPECT_FALSE(BundleCache(folder.Path).HasSound("ball", hash));
  // HasSound has removed the damaged entry, so this has to come after it.
  EXPECT_FALSE(BundleCache(folder.Path).Has("ball", hash));
}

TEST(BundleManifest, KeepsHashesAndDependencies) {
  const Hash128 hash = Hash128::Parse("00112233445566778899aabbccddeeff");
  const BundleManifest manifest = BundleManifest::Read(BundleManifest{{{"ball", hash, {"base"}}, {"base"}}}.Write());
  EXPECT_EQ(manifest.Find("ball")->Hash.Text(), "00112233445566778899aabbccddeeff");
  EXPECT_EQ(manifest.Find("ball")->Dependencies, std::vector<std::string>{"base"});
  EXPECT_FALSE(manifest.Find("base")->Hash.IsValid());
  EXPECT_EQ(manifest.Find("other"), nullptr);
  for (const char* text : {"", "[1]", R"([{"name": 1}])", R"([{"name": "../a", "hash": ""}])"}) {
    EXPECT_THROW(BundleManifest::Read(AsBytes(text)), std::runtime_error);
  }
}
