#include "window/TextBlock.hpp"

#include <algorithm>

#include "engine/Member.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"

namespace {

constexpr float PictureWidth = 1.25f;

// Takes what stands between < and >, and says how the rest looks.
class TagReader {
 public:
  TextPiece Style;

  // The picture or line break that the tag stands for, if it stands for one.
  std::string Take(std::string_view tag, bool& breaks) {
    const std::size_t equals = tag.find('=');
    const std::string_view name = tag.substr(0, std::min(equals, tag.find(' ')));
    const std::string_view value = equals == tag.npos ? "" : unquoted(tag.substr(equals + 1));
    if (EqualIgnoringCase(name, "sprite")) {
      constexpr std::string_view ofAtlas = "name=";  // <sprite="atlas" name="picture">
      const std::size_t picture = tag.find(ofAtlas);
      return std::string(picture == tag.npos ? value : unquoted(tag.substr(picture + ofAtlas.size())));
    }
    if (EqualIgnoringCase(name, "br")) breaks = true;
    if (EqualIgnoringCase(name, "b")) Style.IsBold = true;
    if (EqualIgnoringCase(name, "/b")) Style.IsBold = false;
    if (EqualIgnoringCase(name, "/color")) Style.Color = {};
    if (EqualIgnoringCase(name, "/size")) Style.Scale = 1;
    if (Color color; EqualIgnoringCase(name, "color") && ReadMember(value, color)) Style.Color = color;
    if (EqualIgnoringCase(name, "size") && value.ends_with('%')) {
      const Maybe<float> percent = TryParseNumber<float>(value.substr(0, value.size() - 1));
      if (percent) Style.Scale = std::clamp(*percent / 100, 0.3f, 3.0f);
    }
    return {};
  }

 private:
  static std::string_view unquoted(std::string_view value) {
    value = Trim(value);
    return value.size() > 1 && value.front() == '"' ? value.substr(1, value.find('"', 1) - 1) : value;
  }
};

class Breaker {
 public:
  Breaker(Fonts& fonts, Fonts::Weight weight, float width) : _fonts(fonts), _weight(weight), _width(width) {}

  void Add(TextPiece piece) {
    if (piece.IsPicture) {
      piece.Width = PictureWidth * piece.Scale;
      return put(std::move(piece));
    }
    // Word by word, each with the blanks before it.
    for (std::string_view left = piece.Text; !left.empty();) {
      const std::size_t word = left.find_first_not_of(' ');
      const std::size_t end = word == left.npos ? left.size() : std::min(left.find(' ', word), left.size());
      TextPiece next = piece;
      next.Text = left.substr(0, end);
      measure(next);
      put(std::move(next));
      left.remove_prefix(end);
    }
  }
  void Break() { _lines.emplace_back(); }
  std::vector<TextLine> Lines() { return std::move(_lines); }

 private:
  void measure(TextPiece& piece) const {
    piece.Width = _fonts.Line(piece.Text, piece.IsBold ? Fonts::Weight::Title : _weight).Width * piece.Scale;
  }

  void put(TextPiece piece) {
    if (!_lines.back().Pieces.empty() && _lines.back().Width + piece.Width > _width) {
      Break();
      if (!piece.IsPicture) {
        piece.Text.erase(0, piece.Text.find_first_not_of(' '));
        measure(piece);
      }
    }
    // A word that no line can hold is cut.
    while (!piece.IsPicture && piece.Width > _width && TextLength(piece.Text) > 1) {
      const std::size_t length = TextLength(piece.Text);
      const auto fitting = std::clamp(std::size_t(float(length) * _width / piece.Width), std::size_t(1), length - 1);
      TextPiece start = piece;
      start.Text = CutText(piece.Text, 0, fitting);
      if (start.Text.empty()) break;
      piece.Text.erase(0, start.Text.size());
      measure(start), measure(piece);
      append(std::move(start));
      _lines.back().EndsInWord = true;
      Break();
    }
    append(std::move(piece));
  }

  void append(TextPiece piece) {
    TextLine& line = _lines.back();
    line.Width += piece.Width;
    if (!line.Pieces.empty()) {
      TextPiece& last = line.Pieces.back();
      if (!last.IsPicture && !piece.IsPicture && last.IsBold == piece.IsBold && last.Color == piece.Color &&
          last.Scale == piece.Scale) {
        last.Text += piece.Text;
        last.Width += piece.Width;
        return;
      }
    }
    line.Pieces.push_back(std::move(piece));
  }

  Fonts& _fonts;
  Fonts::Weight _weight;
  float _width;
  std::vector<TextLine> _lines{1};
};

}  // namespace

std::vector<TextLine> BreakText(Fonts& fonts, std::string_view text, Fonts::Weight weight, float width) {
  Breaker lines(fonts, weight, width);
  TagReader tags;
  const auto add = [&](std::string_view part, bool isPicture) {
    TextPiece piece = tags.Style;
    piece.Text = part;
    piece.IsPicture = isPicture;
    lines.Add(std::move(piece));
  };
  while (!text.empty()) {
    const std::size_t end = text.find_first_of("<\n");
    if (end != 0) add(text.substr(0, end), false);
    if (end == text.npos) break;
    text.remove_prefix(end);
    if (text.starts_with("<lt>")) {
      add("<", false);
      text.remove_prefix(4);
      continue;
    }
    const std::size_t close = text.front() == '<' ? text.find('>') : 0;
    if (close == text.npos) {
      add(text, false);  // not a tag
      break;
    }
    bool breaks = text.front() == '\n';
    const std::string picture = close > 0 ? tags.Take(text.substr(1, close - 1), breaks) : "";
    if (!picture.empty()) add(picture, true);
    if (breaks) lines.Break();
    text.remove_prefix(close + 1);
  }
  return lines.Lines();
}
