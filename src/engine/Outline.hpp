#pragma once

#include <string>
#include <string_view>
#include <vector>

// An indented text as a tree of lines: what stands deeper belongs to the line above it. Empty lines and remarks
// like "# this" don't count.
struct Outline {
  std::string Text;  // the line without its indentation
  int Line = 0;
  std::vector<Outline> Parts;

  static Outline Parse(std::string_view text);

  // "key: value" in two halves; a line without a colon is all key.
  std::string_view Key() const;
  std::string_view Value() const;
};
