/*
 * Runs a patcher between a small file server and a temporary folder and checks what it asks for,
 * what it reports and what it leaves on disk. publish() puts a file on the server and rewrites the
 * encrypted list; patch() runs the patcher until it reports completion or an error and hands over
 * the lines that the event handlers wrote to heard. The list and the folder live on between runs
 * of one test, so a second patch() shows what the patcher still finds missing.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "downloads/PatcherAsyncBG.hpp"
#include "engine/Tasks.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "engine/assets/Deflate.hpp"
#include "engine/assets/Zip.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Text.hpp"
#include "foundation/Crc.hpp"
#include "foundation/XXTea.hpp"
#include "peers/FileServer.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/RecordingHost.hpp"
#include "support/Waiting.hpp"

using namespace G::Network;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

constexpr G::Util::KeyWords Key{1, 2, 3, 4};
// Entries with SomeHash are treated as bundles that the asset cache may hold; those with NoHash go
// as plain files.
const std::string NoHash(32, '0'), SomeHash(32, 'a');

// Puts a patcher between a server and a folder.
class PatcherTest : public testing::Test {
 protected:
  PatcherTest() {
    create_directories(folder);
    events += patcher.FileCompleted.Subscribe(
        [this](const auto& name, auto done, auto count) { note("{0} {1}/{2}", name, done, count); });
    events += patcher.ErrorOccurred.Subscribe([this](const auto& name, const auto& message) {
      note("{0}: {1}", name, message);
      isOver = true;
    });
    events += patcher.AllCompleted.Subscribe([this](const PatcherItems& items) {
      std::string names;
      for (const Ptr<PatcherItem>& item : items) names += " " + item->FileName;
      note("all{0}", names);
      isOver = true;
    });
  }

  template <class... Args>
  void note(std::string_view pattern, const Args&... args) {
    heard.push_back(FormatText(pattern, args...));
  }

  // Puts a file on the server and into the list.
  void publish(const std::string& name, std::string_view content, const std::string& hash = NoHash) {
    // A file without an archive names itself as its archive, so both names and both sizes in the
    // line are the same.
    publish(name, content, name, Bytes(content), hash);
  }
  void publish(const std::string& name, std::string_view content, const std::string& zipName, const Bytes& zip,
               const std::string& hash = NoHash) {
    server.Put("/Android/" + zipName, zip);
    // For "file" with "content" the line is ",file,file,7,7,0," followed by checksum and hash.
    // Lines add up, and each call publishes the whole list again.
    list += FormatText(",{0},{1},{2},{3},0,{4},{5}\n", name, zipName, content.size(), zip.size(),
                       G::Util::Crc::GetCRC(content), hash);
    publishList(list);
  }
  void publishList(std::string_view text) {
    // Compressed first and encrypted second, so the patcher has to decrypt before it inflates.
    server.Put("/Android/Patch.bin", *G::Util::XXTea(Key).Encrypt(Deflate(AsBytes(text), DeflateFormat::ZLib)));
  }
  static Bytes zipOf(const std::string& name, std::string_view content) {
    // The two extra entries show that an archive is unpacked whole, and that a path leading out of
    // the folder is not followed.
    return WriteZip(std::vector<ZipFile>{{name, Bytes(content)}, {"beside", {}}, {"../outside", {}}});
  }

  // Runs the patcher to its end; brings what it has told.
  std::vector<std::string> patch() {
    isOver = false;
    const auto confirm = [this](std::int64_t size, const PatcherAsyncBG::OnConfirm& confirmed) {
      note("{0} bytes?", size);
      confirmed();
      // Confirming twice must not start the downloads twice; the tests that count requests would
      // see it.
      confirmed();
    };
    patcher.Patch("", folder, Key, confirm);
    EXPECT_TRUE(RunUntil(
        stage, [this] { return isOver; }, TimeSpan::FromMilliseconds(100)));
    // Emptying heard here lets each run begin with no lines of the one before.
    return std::exchange(heard, {});
  }

  std::string contentOf(const std::string& name) { return std::string(AsText(ReadFile(folder / name))); }
  void store(const std::string& name, std::string_view content) { WriteFile(folder / name, AsBytes(content)); }

  RecordingHost host;
  Stage stage;
  FileServer server;
  PatcherAsyncBG patcher{server.Url()};
  const std::filesystem::path folder = host.Folder.Path / "patch";
  std::string list;
  std::vector<std::string> heard;
  bool isOver = false;
  // Declared last and so destroyed first, before heard and isOver, to which the handlers write.
  Subscriptions events;
};

}  // namespace

TEST_F(PatcherTest, FetchesWhatIsMissingOrStale) {
  publish("x.manifest", "skipped");
  publish("kept", "the same");
  publish("stale", "new");
  publish("some file", "unpacked", "archive.zip", zipOf("some file", "unpacked"));
  publish("cached", "bundle", SomeHash);
  host.Assets.Cache().Store("cached", Hash128::Parse(SomeHash), AssetBundle::Pack({}));
  store("kept", "the same");
  store("stale", "old");

  const std::vector<std::string> told = patch();
  // Only "new" with its 3 bytes and the packed archive are counted, not the unpacked size.
  EXPECT_EQ(told.front(), FormatText("{0} bytes?", 3 + zipOf("some file", "unpacked").size()));
  EXPECT_EQ(told.back(), "all stale some file");
  // The question, one line for each of the two files, and the closing line.
  EXPECT_EQ(told.size(), 4u);
  EXPECT_THAT(server.TakeQuestions(),
              UnorderedElementsAre("/Android/Patch.bin", "/Android/stale", "/Android/archive.zip"));
  EXPECT_EQ(contentOf("stale"), "new");
  EXPECT_EQ(contentOf("some file"), "unpacked");
  EXPECT_TRUE(exists(folder / "beside")) << "archives are unpacked whole";
  EXPECT_FALSE(exists(folder / "../outside")) << "but nothing leaves the folder";
  EXPECT_FALSE(exists(folder / "archive.zip"));

  // With nothing left to fetch there is no question about bytes, and only the list is requested.
  EXPECT_THAT(patch(), ElementsAre("all"));
  EXPECT_THAT(server.TakeQuestions(), ElementsAre("/Android/Patch.bin"));
}

// A bundle that only waits to be cached comes along again, unless nothing else is missing.
TEST_F(PatcherTest, CountsBundlesThatAreInPlace) {
  publish("bundle", "12345", SomeHash);
  store("bundle", "12345");
  EXPECT_THAT(patch(), ElementsAre("all bundle"));
  publish("other", "1");
  // The waiting bundle's 5 bytes and the other file's 1.
  EXPECT_EQ(patch().front(), "6 bytes?");
  EXPECT_THAT(server.TakeQuestions(),
              UnorderedElementsAre("/Android/Patch.bin", "/Android/Patch.bin", "/Android/bundle", "/Android/other"));
}

TEST_F(PatcherTest, TakesAllFilesOfOneArchive) {
  const Bytes archive = WriteZip(std::vector<ZipFile>{{"a", Bytes("1")}, {"b", Bytes("22")}});
  publish("a", "1", "both.zip", archive);
  publish("b", "22", "both.zip", archive);
  EXPECT_EQ(patch().back(), "all a b");
  // Two lines share the archive, yet it is fetched once.
  EXPECT_THAT(server.TakeQuestions(), ElementsAre("/Android/Patch.bin", "/Android/both.zip"));
}

// The archive and another line want the same place. One of the two is missing after every run, which must not pass for
// success.
TEST_F(PatcherTest, MissesAFileWhosePlaceAnArchiveTakes) {
  const Bytes archive = zipOf("inner", "1");
  // The plain file "file" has the archive's bytes as its content, while "inner" comes out of an
  // archive that is also called "file".
  publish("file", AsText(archive));
  publish("inner", "1", "file", archive);
  patch();
  EXPECT_NE(patch().back(), "all");
}

// A lost connection is tried again, also on a device without a download service of its own.
TEST_F(PatcherTest, GoesOnAfterALostConnection) {
  Norvik::ThreadSafeDispatcher::Initialize();
  publish("file", "content");
  server.Script("/Android/file", {.Hold = true});
  const Subscription back = After(32, [this] { server.Put("/Android/file", Bytes("content")); });
  // The break is not reported as an error; the file completes once, after the server has content
  // for it again.
  EXPECT_THAT(patch(), ElementsAre("7 bytes?", "file 1/1", "all file"));

  host.Facts.SystemFeatures = {"com.google.android.play.feature.HPE_EXPERIENCE"};
  publish("other", "content");
  EXPECT_EQ(patch().back(), "all other");
}

TEST_F(PatcherTest, DownloadsByItselfAfterTheBackgroundHasFailed) {
  publish("first", "1", SomeHash);
  publish("second", "22", SomeHash);
  publish("third", "333", SomeHash);
  server.Script("/Android/second", {.Status = 500});
  EXPECT_EQ(patch().back(), "second: Error");
  // Put in place by hand, so the next run doesn't depend on how far the failed one got.
  store("first", "1");
  store("third", "333");
  server.TakeQuestions();

  // The size still counts all three bundles, 1 + 2 + 3, but only the second is requested, as the
  // requests below show.
  EXPECT_THAT(patch(), ElementsAre("6 bytes?", "second: the server answered 500"));
  server.Put("/Android/second", Bytes("22"));
  EXPECT_THAT(patch(), ElementsAre("6 bytes?", "second 3/3", "all third first second"));
  EXPECT_THAT(server.TakeQuestions(),
              ElementsAre("/Android/Patch.bin", "/Android/second", "/Android/Patch.bin", "/Android/second"));

  std::filesystem::remove(folder / "second");
  EXPECT_EQ(patch().back(), "all first second third");  // this run downloads in the background again
}

TEST_F(PatcherTest, TakesNoMoreThanTheListAnnounces) {
  server.Put("/Android/file", Bytes(std::string(100'000, 'x')));
  publishList(",file,file,10,10,0,\n");
  EXPECT_EQ(patch().back(), "file: Error");
  // The second run goes without the background download and must stop at the announced size as
  // well.
  EXPECT_NE(patch().back(), "all file");
  EXPECT_TRUE(is_empty(folder));
}

TEST_F(PatcherTest, TellsOfListsAndArchivesThatItCantUse) {
  const Bytes sound = zipOf("file", "content");
  const struct {
    std::string Line;
    // The first two cases fail while the list is read, so their archive doesn't matter. A zip has
    // its directory at the end, which is why 50 bytes of one have none.
    Bytes Archive;
    std::string Problem;
  } cases[] = {
      {",file,a.zip,x,1,0,\n", {}, "Patch.bin: Invalid Patch Info (not a number: x)"},
      {",file,../a.zip,1,1,0,\n", {}, "Patch.bin: Invalid Patch Info (not a place in the patch: ../a.zip)"},
      {",file,a.zip,7,999,0,\n", Bytes(ByteView(sound).first(50)), "file: damaged archive: no directory"},
      {",file,a.zip,7,999,0,\n", zipOf("../outside", "x"), "file: damaged archive: no file file"},
      {",file,a.zip,6,999,0,\n", sound, "file: damaged archive: more than was announced of file"},
  };
  for (const auto& one : cases) {
    publishList(one.Line);
    server.Put("/Android/a.zip", one.Archive);
    EXPECT_EQ(patch().back(), one.Problem);
    EXPECT_EQ(patch().back(), one.Problem);  // the same for a run without the background
    EXPECT_TRUE(is_empty(folder));
    // An empty list makes a run succeed, after which the next case starts with the background
    // download again.
    publishList("");
    EXPECT_EQ(patch().back(), "all");
  }
}
