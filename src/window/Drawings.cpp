/*
 * Turns the written lines of a picture into coloured boxes and remembers them by name. `Of` asks
 * its memory, then the table, then `DrawnPicture`. A line may name another picture, so `read` and
 * `Of` call each other; names must not form a circle.
 */
#include "window/Drawings.hpp"

#include <cctype>
#include <sstream>

#include "engine/ui/DrawnPicture.hpp"

static Stroke strokeOf(std::istringstream& words) {
  Stroke stroke;
  std::string top, bottom;
  words >> stroke.Middle.x >> stroke.Middle.y >> stroke.Half.x >> stroke.Half.y >> stroke.Turn >> stroke.Radius >>
      top >> bottom;
  // The line gives whole sides: 10 by 4 becomes 5 by 2.
  stroke.Half = stroke.Half * 0.5f;
  stroke.Top = ColorOf(top);
  stroke.Bottom = bottom.empty() ? stroke.Top : ColorOf(bottom);
  return stroke;
}

static Color tinted(Color color, Color tint) {
  return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

std::vector<Stroke> Drawings::read(const std::vector<Outline>& lines) const {
  std::vector<Stroke> strokes;
  for (const Outline& line : lines) {
    std::istringstream words(line.Text);
    // The first character decides, so a line must not be empty: a letter begins a picture's name.
    if (std::isalpha(static_cast<unsigned char>(line.Text.front())) == 0) {
      strokes.push_back(strokeOf(words));
      continue;
    }
    std::string part, color;
    words >> part >> color;
    const Color tint = color.empty() ? Color{1, 1, 1, 1} : ColorOf(color);
    for (Stroke stroke : Of(part)) {
      stroke.Top = tinted(stroke.Top, tint);
      stroke.Bottom = tinted(stroke.Bottom, tint);
      strokes.push_back(stroke);
    }
  }
  return strokes;
}

const std::vector<Stroke>& Drawings::Of(std::string_view name) const {
  const auto known = _known.find(name);
  if (known != _known.end()) return known->second;
  std::vector<Stroke> strokes;
  if (const Outline* entry = _table.Find(name)) {
    strokes = read(entry->Parts);
  } else if (const DrawnPicture* picture = DrawnPicture::Find(name)) {
    strokes = read(picture->Boxes);
  }
  // Unknown names are remembered too, without boxes. A map's entries stay in place, so earlier
  // references still hold.
  return _known.emplace(name, std::move(strokes)).first->second;
}
