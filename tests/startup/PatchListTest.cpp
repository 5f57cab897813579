/*
 * Checks how a patch list is read, from encrypted bytes to items. One test decodes fixed bytes,
 * looks at the fields and sends the items through the writer and back; the other packs short texts
 * itself to try line ends, odd lines and refused values.
 */
#include <gtest/gtest.h>

#include "engine/assets/Deflate.hpp"
#include "engine/text/Text.hpp"
#include "foundation/XXTea.hpp"
#include "foundation/bundles/PatchList.hpp"
#include "support/Hex.hpp"

using namespace G::Network;

namespace {

constexpr G::Util::KeyWords Key{1, 2, 3, 4};

// The names of the files, or what is wrong.
std::string read(std::string_view text) {
  std::string names;
  try {
    // Packs in the reverse order of reading: compressed first, then encrypted with the same key
    // that ReadPatchList gets.
    const auto list = G::Util::XXTea(Key).Encrypt(Deflate(AsBytes(text), DeflateFormat::ZLib));
    for (const Ptr<PatcherItem>& item : ReadPatchList(*list, Key)) names += item->FileName + " ";
  } catch (const std::exception& error) {
    // The message replaces names gathered before the error.
    return error.what();
  }
  return names;
}

}  // namespace

TEST(PatchList, TellsOfFiles) {
  // Fixed bytes hold the reader to the format; a round trip alone would still pass if reader and
  // writer changed together.
  const Bytes list = FromHex(
      "c34c98765a22498d7fcfcb919d64a665aa52561411da832b030adbfc6d54115ce892f5663f9f0ab2ac732147ee37cd6b607d0eb253708317"
      "b00d9074cc8959d5c195a3811f0d5fa1ec5974771d51aea4a0ed814fd4d22389eb02f24e9573411d35610b437b9cf73db410856f88d9ef5"
      "4");
  const PatcherItems items = ReadPatchList(list, Key);
  ASSERT_EQ(items.size(), 2u);
  const PatcherItem& ball = *items[0];
  EXPECT_EQ(ball.Relative + " " + ball.FileName + " " + ball.ZipName, "a/b ball ball.zip");
  EXPECT_EQ(ball.FileSize, 7);
  EXPECT_EQ(ball.ZipSize, 99);
  EXPECT_EQ(ball.LastWriteTime, DateTime::FromDate(1997, 5, 23, 16));
  EXPECT_EQ(ball.CRC, 0xFFFFFFFF);
  EXPECT_EQ(ball.Hash128.Text(), "00112233445566778899aabbccddeeff");
  // Checksum and hash may be absent from an entry, and the reader must not make them up.
  EXPECT_FALSE(items[1]->CRC);
  EXPECT_FALSE(items[1]->Hash128.IsValid());
  EXPECT_EQ(ReadPatchList(WritePatchList(items, Key), Key)[0]->Hash128, ball.Hash128);
  EXPECT_THROW(ReadPatchList(list, {1, 2, 3, 5}), std::runtime_error);
}

// A line with five commas instead of six ends the list quietly, and so does an empty one; a bad
// value throws instead. Backslashes count as slashes before the path check, so b\..\..\a is
// refused as b/../../a.
TEST(PatchList, EndsAtTheFirstOddLineAndRefusesWhatItCantMean) {
  const struct {
    std::string Text, Outcome;
  } cases[] = {
      {"", ""},
      {"\n,a,a,1,1,1,\n", ""},
      {",a,a,1,1,1,\r,b,b,1,1,1,\r\n,c,c,1,1,1,", "a b c "},
      {",a,a,1,1,1,\n,b,b,1,1,1\n,c,c,1,1,1,\n", "a "},
      {",a,a,1,1,1,\n,b,b,1,1,1,1,,\n,c,c,1,1,1,\n", "a "},
      {",a,a,x,1,1,\n", "not a number: x"},
      {",a,a,1,-1,1,\n", "not a size: -1"},
      {",a,a,1,1,1,4294967296,\n", "number too large: 4294967296"},
      {",../a,a,1,1,1,\n", "not a place in the patch: ../a"},
      {",a,b\\..\\..\\a,1,1,1,\n", "not a place in the patch: b/../../a"},
      {"/etc,a,a,1,1,1,\n", "not a place in the patch: /etc"},
      {",a,,1,1,1,\n", "not a place in the patch: "},
      {",a/.,a,1,1,1,\n", "not a place in the patch: a/."},
  };
  // Prints the list text on failure, since all cases share this line.
  for (const auto& one : cases) EXPECT_EQ(read(one.Text), one.Outcome) << one.Text;
}
