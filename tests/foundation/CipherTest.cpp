/*
 * Checks the XXTea cipher and the texts that keys and blocks are written in. It starts with the
 * bare transformation of words and moves on to blocks with a length, to Base64 and Base62, and to
 * the KeyChain that holds a key per slot. Fixed results guard the formats, because a round trip
 * alone would still pass if both directions changed together. Two ways of failing are kept apart:
 * an empty answer for blocks that can't be deciphered, and an exception for malformed texts.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/text/Base64.hpp"
#include "foundation/Base62.hpp"
#include "foundation/KeyChain.hpp"
#include "foundation/XXTea.hpp"

using G::Util::KeyChain;
using G::Util::KeyIndex;
using G::Util::KeyWords;
using G::Util::XXTea;
namespace Base62 = G::Util::Base62;
namespace ConvertEx = G::Util::ConvertEx;

namespace {

const KeyWords key{0x08040201, 0x80402010, 0xF8FCFEFF, 0x80C0E0F0};

std::string hex(ByteView bytes) {
  std::string text;
  for (const std::uint8_t byte : bytes) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return text;
}

}  // namespace

TEST(XXTea, TransformsAsPublished) {
  struct Case {
    // Two words are the least that XXTEA can work on.
    KeyWords Key;
    std::array<std::uint32_t, 2> Plain, Enciphered;
  };
  const Case cases[] = {
      {{}, {}, {0x053704AB, 0x575D8C80}},
      {key, {}, {0xE28BE7D1, 0x8A7246C7}},
      {key, {0xF8FCFEFF, 0x80C0E0F0}, {0xC007378C, 0xC4CC7F1C}},
      {{0xB979379E, 0xE973979B, 0x9E3779B9, 0x5651696B}, {0xFFFFFFFF, 0xFFFFFFFF}, {0xA80EED67, 0xC53F97E8}},
  };
  for (const Case& one : cases) {
    // Encipher and Decipher work in place, so a copy is used and the plain words stay available
    // for the comparison.
    auto words = one.Plain;
    XXTea::Encipher(words, one.Key);
    EXPECT_EQ(words, one.Enciphered);
    XXTea::Decipher(words, one.Key);
    EXPECT_EQ(words, one.Plain);
  }
}

TEST(XXTea, BlocksCarryTheLengthAndWholeWords) {
  const XXTea cipher{key};
  // An empty text still gives a block, made of the length word alone.
  EXPECT_EQ(hex(*cipher.Encrypt("")), "00000000");
  EXPECT_EQ(hex(*cipher.Encrypt("abc")), "ee7a687a86bbca19");
  EXPECT_EQ(hex(*cipher.Encrypt("Hello, golf!!")), "b1fd9b6162d863fa74350de468b838fb7f531004");
  for (std::size_t length = 0; length < 70; ++length) {
    const Bytes plain(length, 0xA5);
    const Bytes block = *cipher.Encrypt(plain);
    // A length word of four bytes comes first, then the text filled up to whole words. Five bytes
    // of text take (5 + 3) / 4 * 4 = 8, so the block has 12.
    EXPECT_EQ(block.size(), 4 + (length + 3) / 4 * 4);
    EXPECT_EQ(cipher.Decrypt(block), plain);
  }
}

TEST(XXTea, DamagedBlocksWrongKeysAndBadRangesGiveNothing) {
  const XXTea cipher{key};
  const Bytes block = *cipher.Encrypt("a text of several words");
  EXPECT_FALSE(XXTea(KeyWords{1, 2, 3, 4}).Decrypt(block));
  // Cutting a whole word leaves a size that is still a multiple of four, so the size alone doesn't
  // give the damage away.
  EXPECT_FALSE(cipher.Decrypt(ByteView(block).first(block.size() - 4)));
  EXPECT_FALSE(cipher.Decrypt(ByteView()));
  EXPECT_FALSE(cipher.Decrypt(Bytes{1, 0, 0, 0}));
  // Starting at 4 with the full size would run four bytes past the end.
  EXPECT_FALSE(cipher.Decrypt(block, 4, std::int64_t(block.size())));
  EXPECT_FALSE(cipher.Decrypt(block, -1, 4));
  // Adding 1 to INT64_MAX would overflow, so the range has to be checked without that sum.
  EXPECT_FALSE(cipher.Encrypt(block, 1, INT64_MAX));
  // A cipher can be made from a text that is no key. The failure shows on use: Encrypt answers
  // nothing, EncryptToFile throws.
  EXPECT_FALSE(XXTea("no key").Encrypt("text"));
  EXPECT_THROW(XXTea("no key").EncryptToFile(testing::TempDir() + "none", block), Missing);
}

TEST(XXTea, TextsTravelAsBase64) {
  const XXTea cipher{key};
  EXPECT_EQ(*cipher.DecryptString(*cipher.EncryptString("Größe")), "Größe");
  // Text that isn't Base64 throws, while proper Base64 around a bad block gives an empty answer.
  EXPECT_THROW(cipher.DecryptString("a?"), std::invalid_argument);
  EXPECT_FALSE(cipher.DecryptString("AQAAAA=="));
}

TEST(Base64, FollowsTheStandard) {
  // One, two and three bytes need two, one and no padding signs. The last case brings in the
  // characters / and +.
  const std::pair<const char*, const char*> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}, {"\xFF\xEF\xBE", "/+++"}};
  for (const auto& [plain, text] : cases) {
    EXPECT_EQ(ToBase64(AsBytes(plain)), text);
    EXPECT_EQ(AsText(FromBase64(text)), plain);
  }
  EXPECT_EQ(AsText(FromBase64("Zm9v\r\nYmFy ")), "foobar");
  // These have too few characters, the wrong amount of padding, data after padding, or characters
  // of the URL alphabet.
  for (const char* wrong : {"Z", "Zg=", "Zg===", "Zg==Zg==", "Z=g=", "Zg-_", "===="}) {
    EXPECT_THROW(FromBase64(wrong), std::invalid_argument) << wrong;
  }
}

TEST(Base62, WritesBytesAsLettersAndDigits) {
  // A character holds six bits, but 62 and 63 have no character. Six bits that start with 11110 or
  // 11111 are therefore cut to those five and written as y or z. Three bytes of 0xFF become four z
  // for 20 bits, and the last four bits give 15, which is F. Sixteen bytes are 128 bits: 21
  // characters hold 126 and one more holds the other two.
  const std::pair<Bytes, std::string> cases[] = {{Bytes("abc"), "OM9Z"},
                                                 {Bytes{0xFF, 0xFF, 0xFF}, "zzzzF"},
                                                 {Bytes{0xF3, 0xCF, 0x3C}, "yUUU0"},
                                                 {Bytes(16, 0), std::string(22, '0')},
                                                 {{}, ""}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(Base62::ToBase62(bytes), text);
    EXPECT_EQ(Base62::FromBase62(text), bytes) << text;
  }
  EXPECT_EQ(Base62::FromBase62("-0"), Bytes{0xFC});  // a character that isn't in the alphabet counts as all ones
  // One character has at most six bits and can't fill a byte.
  EXPECT_THROW(Base62::FromBase62("5"), std::invalid_argument);
  // After the first six bits only two are left, and 4 needs three.
  EXPECT_THROW(Base62::FromBase62("04"), std::invalid_argument);
}

TEST(ConvertEx, TurnsKeysAndVersionsIntoTextsAndBack) {
  const std::string text = ConvertEx::ToBase62(key);
  EXPECT_EQ(ConvertEx::ToKey(text), key);
  EXPECT_EQ(XXTea(text).Key(), key);
  EXPECT_THROW(ConvertEx::ToKey(""), std::invalid_argument);

  // A part that is empty or left out counts as 0, and 65535 is the highest that fits.
  EXPECT_EQ(ConvertEx::ToVersion("1..65535"), (G::Util::Version{1, 0, 65535, 0}));
  EXPECT_EQ(ConvertEx::FromVersion(ConvertEx::ToVersion("1.2.3")), "1.2.3.0");
  EXPECT_THROW(ConvertEx::ToVersion("1.x"), std::invalid_argument);
  EXPECT_THROW(ConvertEx::ToVersion("65536"), std::out_of_range);
}

TEST(KeyChain, AnswersNothingForEmptySlotsAndForeignIndices) {
  KeyChain chain;
  chain.Set(KeyIndex::Common, key);
  const Bytes plain("text");
  const Bytes block = *chain.Encrypt(KeyIndex::Common, plain, 0, 4);
  EXPECT_EQ(chain.Decrypt(KeyIndex::Common, block, 0, std::int64_t(block.size())), plain);
  EXPECT_FALSE(chain.Decrypt(KeyIndex::Remote, block, 0, 4));
  // Asking for an index that doesn't exist gives nothing, just like an empty slot, but setting one
  // throws.
  EXPECT_FALSE(chain.Get(KeyIndex(7)));
  EXPECT_FALSE(chain.GetKey(KeyIndex(-1)));
  EXPECT_THROW(chain.Set(KeyIndex(7)), std::out_of_range);
  chain.Reset(KeyIndex::Common);
  EXPECT_FALSE(chain.Get(KeyIndex::Common));
}
