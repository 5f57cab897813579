#pragma once

#include <string_view>

#include "engine/maths/Vector.hpp"

class Control;
class Label;

// How much room texts need, in units. The one that ships takes every character for half as wide as high; who draws
// knows better.
class TextMetrics {
 public:
  virtual ~TextMetrics() = default;

  // Of the longest line of a text in the letters of a label.
  virtual float WidthOf(const Label& label, std::string_view text) const;
  // Of a label whose lines break at `width`.
  virtual Vector2 SizeOf(const Label& label, float width) const;
  // Of the caption of a button that has no label.
  virtual float WidthOfCaption(std::string_view caption) const;
  // Whether a button stands out as what most players do next.
  virtual bool IsFirstChoice(const Control&) const { return false; }
};
