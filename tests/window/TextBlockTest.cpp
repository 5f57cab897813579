/*
 * Checks how text is broken into lines and in which order its signs are drawn, with the fonts of
 * the real content. Line breaks are compared as one string with a slash after each line.
 */
#include <gtest/gtest.h>

#include "support/RecordingHost.hpp"
#include "window/TextBlock.hpp"

namespace {

struct TextBlockTest : testing::Test {
  TextBlockTest() {
    host.Folders.Content = "content";
    host.Assets = ::Assets(host.Folders);
    // Made here and not as a plain member, because the host must have its folder and assets first.
    fonts = std::make_unique<Fonts>();
  }
  RecordingHost host;
  std::unique_ptr<Fonts> fonts;

  // Lines may be a tenth wider than asked.
  std::string broken(std::string_view text, float width, std::size_t mostLines = 5000) {
    std::string lines;
    for (const TextLine& line : BreakText(*fonts, text, Fonts::Weight::Text, width, mostLines)) {
      EXPECT_LT(line.Width, width * 1.1f);
      for (const TextPiece& piece : line.Pieces) lines += piece.Text;
      lines += "/";
    }
    return lines;
  }
};

}  // namespace

TEST_F(TextBlockTest, BreaksBetweenWordsAndCutsOnlyWhatNoLineHolds) {
  EXPECT_EQ(broken("one two three", 4), "one two/three/");
  EXPECT_EQ(broken("a Wwwwwwwwwwww b", 5), "a/Wwwwww/wwwwww/b/");
  EXPECT_EQ(broken("a ball: 50 %", 5), "a ball:/50 %/");
}

// A player's name can be as long as he likes.
TEST_F(TextBlockTest, HasNoTroubleWithEndlessWords) {
  // Among these are a byte that is no valid UTF-8 on its own, and a pair that changes the
  // direction of writing at every letter.
  for (const std::string letter : {"m", "語", " ", "\x80", "aא"}) {
    std::string word;
    for (int i = 0; i < 300'000; ++i) word += letter;
    const std::string lines = broken(word, 10);
    // More than seven repeats must fit on a line on average, so breaking after every sign would
    // fail.
    EXPECT_LT(std::ranges::count(lines, '/'), 300'000 / 7);
    EXPECT_LT(broken(word, 10, 5).size(), 400u);
  }
}

TEST_F(TextBlockTest, WritesHebrewLeftwardButNotItsNumbers) {
  const auto signs = [this](std::string_view text) {
    std::vector<unsigned> numbers;
    for (const Glyph& sign : fonts->Line(text, Fonts::Weight::Text).Glyphs) numbers.push_back(sign.Number);
    return numbers;
  };
  const auto oneByOne = [&](std::initializer_list<const char*> all) {
    std::vector<unsigned> numbers;
    for (const char* sign : all) numbers.push_back(signs(sign).front());
    return numbers;
  };
  // Signs are listed from left to right as drawn. The Hebrew is reversed and the number moves to
  // the left end, but 12 doesn't become 21.
  EXPECT_EQ(signs("אב גד 12"), oneByOne({"1", "2", " ", "ד", "ג", " ", "ב", "א"}));
  EXPECT_EQ(signs("אב 😀😀"), oneByOne({"😀", "😀", " ", "ב", "א"}));
  // With Latin words in it the line keeps its order, and just the Hebrew word is turned round.
  EXPECT_EQ(signs("אב has won"), oneByOne({"ב", "א", " ", "h", "a", "s", " ", "w", "o", "n"}));
}
