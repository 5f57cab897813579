/*
 * Tests the checksum and the two compressors on whole buffers, streams and files. Round trips
 * cover texts from empty to large, while a fixed gzip text checks that data from elsewhere is
 * understood. Damaged or oversized data must end in std::runtime_error.
 */
#include <gtest/gtest.h>

#include <sstream>
#include <stdexcept>

#include "engine/assets/Deflate.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Base64.hpp"
#include "foundation/Crc.hpp"
#include "foundation/GCompressor.hpp"
#include "toolbox/GZip.hpp"

namespace GCompressor = G::Util::GCompressor;
namespace GZip = G::Util::GZip;
using G::Util::Crc;

TEST(Crc, IsTheOneOfZipInOnePieceOrMany) {
  // This is the well-known check value of CRC-32 for these nine digits.
  EXPECT_EQ(Crc::GetCRC(AsBytes("123456789")), 0xCBF43926);
  EXPECT_EQ(Crc::GetCRC(ByteView()), 0u);
  Crc crc;
  crc.Update(AsBytes("1234"));
  // An empty piece in the middle mustn't disturb the running sum.
  crc.Update(ByteView());
  crc.Update(AsBytes("56789"));
  EXPECT_EQ(crc.GetCRC(), 0xCBF43926);
  crc.Reset();
  EXPECT_EQ(crc.GetCRC(), 0u);
}

TEST(GZip, ReadsWhatOtherProgramsWrite) {
  const Bytes members = FromBase64("H4sIAAAAAAACA0vPz0lTSEchuAB+fBEFFAAAAB+LCAAAAAAABAMztFDIyM9JLeYCAJteOGIJAAAA");
  EXPECT_EQ(GZip::ExtractString(members), "golf golf golf golf\n18 holes\n");
  std::istringstream stream{std::string(AsText(members))};
  EXPECT_EQ(GZip::ExtractStringAsync(stream).get(), "golf golf golf golf\n18 holes\n");
}

TEST(GZip, GivesBackTextsOfEveryLength) {
  for (const std::size_t length : {0, 1, 5000, 300'000}) {
    std::string text;
    // The square makes the letters less regular, and the remainder keeps them within a to z: for i
    // = 5, 25 / 7 is 3, so the letter is d.
    for (std::size_t i = 0; i < length; ++i) text += char('a' + i * i / 7 % 26);
    EXPECT_EQ(GZip::ExtractString(GZip::CompressString(text)), text);
    EXPECT_EQ(GCompressor::Extract(GCompressor::Compress(text)), text);
  }
}

TEST(GZip, RefusesDamagedDataAndDataWithoutEnd) {
  const Bytes sound = GZip::CompressString(std::string(100'000, 'x'));
  // A gzip member ends with eight bytes for checksum and length, so cutting nine also takes the
  // last byte of the compressed data.
  EXPECT_THROW(GZip::Extract(ByteView(sound).first(sound.size() - 9)), std::runtime_error);
  EXPECT_THROW(GZip::Extract(AsBytes("no gzip at all")), std::runtime_error);
  EXPECT_THROW(GZip::Extract(ByteView()), std::runtime_error);
  // The limit is inclusive: 100,000 bytes pass with a limit of 100,000 and fail with one less.
  EXPECT_THROW(Inflate(sound, DeflateFormat::GZip, 99'999), std::runtime_error);
  EXPECT_EQ(Inflate(sound, DeflateFormat::GZip, 100'000).size(), 100'000u);
}

TEST(GCompressor, CreatesTheFolderOfItsResult) {
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "golf_compressor_test";
  std::filesystem::create_directories(folder);
  WriteFile(folder / "plain", AsBytes("fairway"));
  // Nobody has created the folder "new", so Compress has to do it before writing.
  GCompressor::Compress(folder / "plain", folder / "new" / "small");
  GCompressor::Extract(folder / "new" / "small", folder / "back");
  EXPECT_EQ(AsText(ReadFile(folder / "back")), "fairway");
  EXPECT_EQ(Crc::GetCRC(folder / "back"), Crc::GetCRC(AsBytes("fairway")));
  std::filesystem::remove_all(folder);
}
