/*
 * Checks how PatcherAsyncBG treats an Android expansion file: when a file on the device is kept or
 * deleted, and where a new one is fetched from. Device takes the plugin's place, supplies the guid
 * and size that the build expects, and notes downloads without performing them. The store's answer
 * travels as a message through BGWebClient, so the tests run frames before they look. An empty
 * ExpectedSize stands for a device that can't tell the size.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "downloads/BGDownloadPlugin.hpp"
#include "downloads/PatcherAsyncBG.hpp"
#include "engine/assets/Zip.hpp"
#include "engine/host/Files.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using G::Network::PatcherAsyncBG;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

// The guid is on the first line with more text after it, so a reader must stop at the line end.
Bytes expansionFile(std::string_view guid) {
  return WriteZip(std::vector<ZipFile>{{"guid.txt", Bytes(std::string(guid) + "\r\nmore")}});
}

// A device that expects an expansion file, with a store that has two files.
class Device : public BGDownloadPlugin {
 public:
  void downloads(const std::string& address, const std::string& file, const std::string&, std::uint64_t) override {
    Calls.push_back(address + " to " + fs::path(file).filename().string());
  }
  void getOBBDownloadInfo(const std::string&) override {
    Runtime::Current().Send("BGWebClient", "OBBInfo", StoreAnswer);
  }
  std::string getEngineObbGuid() override { return "this build"; }
  std::string getEngineSplitApplicationBinarySize() override { return ExpectedSize; }

  std::string ExpectedSize = std::to_string(expansionFile("this build").size());
  // The number of files, followed by name, size and address for each.
  std::string StoreAnswer = "2,Pinewick.main.obb,70,http://store/main,other.obb,30,http://store/other";
  std::vector<std::string> Calls;

 private:
  // Makes this object the plugin in use for as long as it lives.
  UseHost<BGDownloadPlugin> _use{*this};
};

class ExpansionFileTest : public testing::Test {
 protected:
  // Runs after the members are built, when the path is known. The tests can't write the file
  // without this folder.
  ExpansionFileTest() { create_directories(file.parent_path()); }

  RecordingLog log;
  RecordingHost host;
  Device device;
  Stage stage;
  PatcherAsyncBG patcher{""};
  // The 1 is the same version that the tests pass to the patcher.
  const fs::path file = device.getObbFilePath(1);
};

}  // namespace

TEST_F(ExpansionFileTest, DeletesOnlyWhatIsNotOfThisBuild) {
  // Both guids have ten characters, so the files differ in what the guid says and not in the
  // length of their text.
  const Bytes whole = expansionFile("this build"), other = expansionFile("that build");
  const std::string size = device.ExpectedSize;
  const struct {
    const char* What;
    Bytes File;
    std::string ExpectedSize;
    bool TestFileCreate, Answer, Stays;
  } cases[] = {
      {"the right one", whole, size, false, true, true},
      {"one byte short", Bytes(ByteView(whole).first(whole.size() - 1)), size, false, true, false},
      {"of another build", other, size, false, true, false},
      {"damaged", Bytes(whole.size()), size, false, true, false},
      {"nothing to compare to", whole, "", true, true, true},
      {"nothing to compare to or to try", whole, "", false, false, true},
  };
  for (const auto& one : cases) {
    WriteFile(file, one.File);
    device.ExpectedSize = one.ExpectedSize;
    // A marker: it stays 5 when no size is expected. Otherwise it becomes the expected size, even
    // for the file that is one byte short.
    std::int32_t found = 5;
    EXPECT_EQ(PatcherAsyncBG::CheckOBBFilePermission(found, 1, one.TestFileCreate), one.Answer) << one.What;
    EXPECT_EQ(exists(file), one.Stays) << one.What;
    EXPECT_EQ(found, one.ExpectedSize.empty() ? 5 : std::int32_t(whole.size()));
  }
  // Trying to create a file must leave nothing behind next to the expansion file.
  EXPECT_EQ(std::distance(fs::directory_iterator(file.parent_path()), {}), 1);
}

TEST_F(ExpansionFileTest, IsDownloadedFromWhereItCanBeHad) {
  std::vector<std::string> heard;
  Subscriptions events;
  events += patcher.AllCompleted.Subscribe(
      [&](const auto& items) { heard.push_back("all " + std::to_string(items.size())); });
  events += patcher.ErrorOccurred.Subscribe([&](const auto& name, const auto&) { heard.push_back("no " + name); });
  // Notes the size offered and agrees at once. The calls are emptied on return, so each download
  // is judged alone.
  const auto download = [&](const std::string& address) {
    patcher.DownloadOBB(
        [&](std::int64_t size, const auto& confirm) { device.Calls.push_back(std::to_string(size)), confirm(); }, 1,
        address, 55);
    stage.Frames(3);
    return std::exchange(device.Calls, {});
  };
  device.ExpectedSize = "";
  // Without an address the store is asked: 70 and 30 bytes make 100, and both files are fetched.
  EXPECT_THAT(download(""),
              ElementsAre("100", "http://store/other to other.obb", "http://store/main to Pinewick.main.obb"));
  // A given address is used as it is, with the given size of 55, and the store's files are left
  // alone.
  EXPECT_THAT(download("http://here"), ElementsAre("55", "http://here to Pinewick.main.obb"));
  // The store no longer has the main file, which is reported as an error and starts no download.
  device.StoreAnswer = "1,other.obb,30,http://store/other";
  EXPECT_THAT(download(""), ElementsAre());
  // A file is now in place and no size is known to compare it to, so the patch completes with
  // nothing to fetch.
  WriteFile(file, {});
  EXPECT_THAT(download(""), ElementsAre());
  EXPECT_THAT(heard, ElementsAre("no obb", "all 0"));
}

TEST_F(ExpansionFileTest, IsFinishedWhenTheDeviceLeavesOutTheRightToDownload) {
  int completed = 0;
  const Subscription end = patcher.AllCompleted.Subscribe([&](const auto& items) { completed += int(items.size()); });
  device.ExpectedSize = "";
  patcher.DownloadOBB([](std::int64_t, const auto& confirm) { confirm(); }, 1, "http://here?token=secret", 55);
  stage.Frames(3);
  // The device names the address without its query, and this must still be matched to the download
  // that was asked for with it.
  Runtime::Current().Send("BGWebClient", "NativeAsyncCompleted", "http://here,0");
  stage.Frames(3);
  EXPECT_EQ(completed, 1);
}
