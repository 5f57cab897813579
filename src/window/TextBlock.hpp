#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/maths/Vector.hpp"
#include "window/Fonts.hpp"

// A stretch of a line that looks alike. Widths and sizes are in shares of the font size.
struct TextPiece {
  std::string Text;  // for a picture its name
  bool IsPicture = false;
  bool IsBold = false;
  Maybe<::Color> Color;
  float Scale = 1;
  float Width = 0;
};

struct TextLine {
  std::vector<TextPiece> Pieces;
  float Width = 0;
  bool EndsInWord = false;  // the piece ends in a word that no line could hold
};

// A text in lines that are no longer than `width`, with what its tags say: <color=#ffee2e>, <size=150%>, <b>, <br>,
// <sprite name="coin">. What comes after the last line is left out.
std::vector<TextLine> BreakText(Fonts& fonts, std::string_view text, Fonts::Weight weight, float width,
                                std::size_t mostLines = 5000);
