/*
 * Packs a few files into zip archives, opens them again and compares names and contents. The
 * shared list of files feeds both the round trip and the damage test, so the damage is done to an
 * archive that is known to be readable. Refusals are expected as std::runtime_error, whether they
 * come from opening an archive or from reading one file.
 */
#include <gtest/gtest.h>

#include "engine/assets/Zip.hpp"

namespace {

const std::vector<ZipFile> files{{"a/b.txt", Bytes("text text text text text")}, {"empty", {}}, {"c", Bytes("\x1\x2")}};

// The archive is taken by value, so the caller's sound bytes stay as they were for the next
// change.
Bytes changed(Bytes archive, std::size_t at, std::uint8_t value) {
  archive[at] = value;
  return archive;
}

// Uses everything that an archive offers.
void useAll(const Bytes& bytes) {
  const ZipArchive archive(bytes);
  for (const std::string& name : archive.Names()) archive.Read(name);
}

}  // namespace

TEST(Zip, KeepsFiles) {
  const ZipArchive archive(WriteZip(files));
  EXPECT_EQ(archive.Names(), (std::vector<std::string>{"a/b.txt", "empty", "c"}));
  for (const ZipFile& file : files) EXPECT_EQ(archive.Read(file.Name), file.Data);
  // The file is stored as "a/b.txt"; its last part alone doesn't find it.
  EXPECT_THROW(archive.Read("b.txt"), std::runtime_error);
  // "c" holds two bytes, one more than the limit given here.
  EXPECT_THROW(archive.Read("c", 1), std::runtime_error) << "more than was asked for";
}

// An archive that another program has written: one file stored, one deflated, and a folder.
TEST(Zip, ReadsWhatOthersWrite) {
  const std::string_view digits =
      "504b03041400000000000000210000000000000000000000000002000000642f504b0304140000000000000021000bf94356"
      "060000000600000003000000642f7373746f726564504b030414000000080000002100f0711ac40600000028000000010000"
      "0066aba8200e0000504b01021403140000000000000021000000000000000000000000000200000000000000000000008001"
      "00000000642f504b01021403140000000000000021000bf94356060000000600000003000000000000000000000080012000"
      "0000642f73504b0102140314000000080000002100f0711ac406000000280000000100000000000000000000008001470000"
      "0066504b05060000000003000300900000006c0000000000";
  Bytes bytes;
  for (std::size_t i = 0; i < digits.size(); i += 2) {
    bytes.push_back(std::uint8_t(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16)));
  }
  const ZipArchive archive(bytes);
  // The folder isn't listed, only the two files are.
  EXPECT_EQ(archive.Names(), (std::vector<std::string>{"d/s", "f"}));
  EXPECT_EQ(AsText(archive.Read("d/s")), "stored");
  EXPECT_EQ(AsText(archive.Read("f")), std::string(40, 'x'));
}

TEST(Zip, LeavesOutFilesOutsideTheirFolder) {
  // "a/../../x" goes down one folder and up two, so it ends above the start. The last name does
  // the same with backslashes, which must count as separators too.
  for (const char* name : {"../x", "a/../../x", "/etc/x", "a\\..\\..\\x"}) {
    const ZipArchive archive(WriteZip(std::vector<ZipFile>{{name, {}}, {"sound", {}}}));
    EXPECT_EQ(archive.Names(), std::vector<std::string>{"sound"}) << name;
    // Leaving a name out of the list isn't enough; asking for it directly must fail as well.
    EXPECT_THROW(archive.Read(name), std::runtime_error) << name;
  }
}

TEST(Zip, SurvivesEveryCutAndEveryChangedByte) {
  const Bytes sound = WriteZip(files);
  // A zip keeps its directory at the end, so even the loss of one last byte must be noticed.
  for (std::size_t length = 0; length < sound.size(); ++length) {
    EXPECT_THROW(useAll(Bytes(ByteView(sound).first(length))), std::runtime_error) << length;
  }
  for (std::size_t i = 0; i < sound.size(); ++i) {
    for (const std::uint8_t value : {0, 1, 0x7F, 0xFF}) {
      try {
        // Some changes do no harm, such as writing the value that was already there, so success is
        // fine. Another kind of exception fails the test.
        useAll(changed(sound, i, value));
      } catch (const std::runtime_error&) {
      }
    }
  }
}
