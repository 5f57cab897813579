#include "window/Drawings.hpp"

#include <sstream>

#include "engine/ui/DrawnPicture.hpp"

static std::vector<Stroke> read(const std::vector<Outline>& lines) {
  std::vector<Stroke> strokes;
  for (const Outline& line : lines) {
    std::istringstream words(line.Text);
    Stroke stroke;
    std::string top, bottom;
    words >> stroke.Middle.x >> stroke.Middle.y >> stroke.Half.x >> stroke.Half.y >> stroke.Turn >> stroke.Radius >>
        top >> bottom;
    stroke.Half = stroke.Half * 0.5f;
    stroke.Top = ColorOf(top);
    stroke.Bottom = bottom.empty() ? stroke.Top : ColorOf(bottom);
    strokes.push_back(stroke);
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
  return _known.emplace(name, std::move(strokes)).first->second;
}
