#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"

// A place of a text where one sign stands, in shares of the font size.
struct Glyph {
  int Font = 0;  // index in the list of loaded fonts
  unsigned Number = 0;
  float X = 0, Y = 0;
};

struct GlyphLine {
  std::vector<Glyph> Glyphs;
  float Width = 0;  // in shares of the font size
};

// A sign as pixels: four bytes each, red first. Signs without colours of their own are white.
struct GlyphPicture {
  int Width = 0, Height = 0;
  int Left = 0, Top = 0;  // from the place of the sign to its upper left pixel
  float Scale = 1;        // how many pixels of the screen one of these stands for
  bool IsColored = false;
  std::vector<std::uint8_t> Pixels;
};

// The fonts of Look/fonts: finds the signs of a text, with ligatures, accents and flags, and draws them.
class Fonts {
 public:
  enum class Weight : std::uint8_t { Text, Title };

  Fonts();
  ~Fonts();

  // The signs of one line. Lines that were asked for before are remembered.
  const GlyphLine& Line(std::string_view text, Weight weight);
  GlyphPicture Draw(const Glyph& glyph, int size) const;

  // The height of a capital letter and of a line, in shares of the font size.
  static constexpr float CapitalHeight = 0.72f;
  static constexpr float LineHeight = 1.2f;
  // The height of so many lines; the last one has no gap below it.
  static constexpr float HeightOf(std::size_t lines) { return float(lines) * LineHeight - 0.2f; }

 private:
  struct Font;
  struct Run;

  int load(const std::string& file);
  std::vector<Run> split(std::string_view text, Weight weight) const;
  void shape(const Run& run, bool isLeftward, GlyphLine& line) const;

  std::vector<std::unique_ptr<Font>> _fonts;
  std::vector<int> _ofWeight[2];
  std::map<std::string, GlyphLine, std::less<>> _lines[2];
  std::size_t _bytes[2] = {};  // memory that these lines take
};
