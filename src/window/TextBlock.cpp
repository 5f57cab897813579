/*
 * Breaks a text with tags into lines of measured pieces. BreakText cuts the text at tags and line
 * ends; TagReader turns a tag into a change of style, a picture or a break, and Breaker receives
 * each stretch in the style of that moment. Breaker measures word by word, begins a new line when
 * a word doesn't fit and joins neighbours that look alike. Reading stops as soon as there are more
 * lines than asked for.
 */
#include "window/TextBlock.hpp"

#include <algorithm>
#include <utility>

#include "engine/Member.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"

namespace {

constexpr float PictureWidth = 1.25f;

// Reads a tag, the text between < and >, and keeps how the rest of the text looks.
class TagReader {
 public:
  // Ending a tag goes back to the plain look, not to that of a tag around it.
  TextPiece Style;

  // The picture or line break that the tag stands for, if it stands for one.
  std::string Take(std::string_view tag, bool& breaks) {
    // The name ends at the first blank or equals sign, whichever comes first, so both <sprite
    // name="coin"> and <sprite="atlas" name="coin"> are read as sprite. A tag that isn't known
    // changes nothing and isn't shown.
    const std::size_t equals = tag.find('=');
    const std::string_view name = tag.substr(0, std::min(equals, tag.find(' ')));
    const std::string_view value = equals == tag.npos ? "" : unquoted(tag.substr(equals + 1));
    if (EqualIgnoringCase(name, "sprite")) {
      constexpr std::string_view ofAtlas = "name=";  // as in <sprite="atlas" name="picture">
      const std::size_t picture = tag.find(ofAtlas);
      return std::string(picture == tag.npos ? value : unquoted(tag.substr(picture + ofAtlas.size())));
    }
    if (EqualIgnoringCase(name, "br")) breaks = true;
    if (EqualIgnoringCase(name, "b")) Style.IsBold = true;
    if (EqualIgnoringCase(name, "/b")) Style.IsBold = false;
    if (EqualIgnoringCase(name, "/color")) Style.Color = {};
    if (EqualIgnoringCase(name, "/size")) Style.Scale = 1;
    if (Color color; EqualIgnoringCase(name, "color") && readColor(value, color)) Style.Color = color;
    // Only shares count: 150% gives 1.5 and 1000% is held at 3. A size without a percent sign is
    // passed over.
    if (EqualIgnoringCase(name, "size") && value.ends_with('%')) {
      const Maybe<float> percent = TryParseNumber<float>(value.substr(0, value.size() - 1));
      if (percent) Style.Scale = std::clamp(*percent / 100, 0.3f, 3.0f);
    }
    return {};
  }

 private:
  static bool readColor(std::string_view value, Color& color) {
    if (EqualIgnoringCase(value, "red")) value = "#E9483B";
    if (EqualIgnoringCase(value, "green")) value = "#1F9A45";
    return ReadMember(value, color);
  }

  static std::string_view unquoted(std::string_view value) {
    value = Trim(value);
    // When the closing quote is missing, the length becomes huge and substr takes the rest.
    return value.size() > 1 && value.front() == '"' ? value.substr(1, value.find('"', 1) - 1) : value;
  }
};

// The beginning of a text with at most so many bytes, if possible without half a character at its end.
std::string_view startOf(std::string_view text, std::size_t most) {
  if (text.size() <= most) return text;
  // In UTF-8 the bytes after a character's first have the form 10xxxxxx, so the end moves back
  // past them. If that leads to 0, the text is cut at the limit all the same, so that the caller
  // gets on.
  std::size_t end = most;
  while (end > 0 && (std::uint8_t(text[end]) & 0xC0) == 0x80) --end;
  return text.substr(0, end > 0 ? end : most);
}

// The end of a word. The sign of a unit stays with its number.
std::size_t endOfWord(std::string_view text, std::size_t word) {
  const std::size_t end = std::min(text.find(' ', word), text.size());
  // After a digit, a next word of one or two characters is taken along: "20 km" stays together,
  // "20 days" may be parted.
  if (end == 0 || end == text.size() || text[end - 1] < '0' || text[end - 1] > '9') return end;
  const std::size_t next = std::min(text.find(' ', end + 1), text.size());
  return TextLength(text.substr(end + 1, next - end - 1)) < 3 ? next : end;
}

class Breaker {
 public:
  Breaker(Fonts& fonts, Fonts::Weight weight, float width, std::size_t mostLines)
      : _fonts(fonts), _weight(weight), _width(width), _mostLines(mostLines) {}

  void Add(TextPiece piece) {
    if (piece.IsPicture) {
      piece.Width = PictureWidth * piece.Scale;
      return put(std::move(piece));
    }
    // The text is put word by word, each with the blanks before it. Of one word no more is looked at than some lines
    // can hold.
    const std::size_t longest = 32 + std::size_t(8 * std::clamp(_width, 0.0f, 100.0f));
    // Taking the text out leaves the piece as a pattern for the words, which is cheap to copy.
    const std::string text = std::exchange(piece.Text, {});
    bool goesOn = false;
    for (std::string_view left = text; !left.empty() && !IsFull();) {
      const std::string_view start = startOf(left, longest);
      const std::size_t word = start.find_first_not_of(' ');
      const std::size_t end = word == start.npos ? start.size() : endOfWord(start, word);
      TextPiece next = piece;
      next.Text = start.substr(0, end);
      measure(next);
      put(std::move(next), goesOn);
      left.remove_prefix(end);
      // True when the limit cut through a word. Its next part then follows on the same line
      // instead of starting a new one.
      goesOn = end == start.size() && !left.empty() && left.front() != ' ';
    }
  }
  void Break() { _lines.emplace_back(); }
  // One line too many has to be begun before this is true, as the last allowed line may still take
  // words. Lines() drops the extra one.
  bool IsFull() const { return _lines.size() > _mostLines; }
  std::vector<TextLine> Lines() {
    if (IsFull()) _lines.resize(_mostLines);
    return std::move(_lines);
  }

 private:
  void measure(TextPiece& piece) const {
    piece.Width = _fonts.Line(piece.Text, piece.IsBold ? Fonts::Weight::Title : _weight).Width * piece.Scale;
  }

  bool fits(const TextPiece& piece) const { return _lines.back().Width + piece.Width <= _width; }

  void put(TextPiece piece, bool goesOn = false) {
    // A piece that moves to a new line loses its leading blanks and so has to be measured again.
    if (!goesOn && !_lines.back().Pieces.empty() && !fits(piece)) {
      Break();
      if (!piece.IsPicture) {
        piece.Text.erase(0, piece.Text.find_first_not_of(' '));
        measure(piece);
      }
    }
    // A word that no line can hold is cut.
    while (!piece.IsPicture && !fits(piece)) {
      const bool isFresh = _lines.back().Pieces.empty();
      const std::size_t length = TextLength(piece.Text);
      // A single character stays on an empty line even if it is too wide, or the loop would never
      // end.
      if (isFresh && length < 2) break;
      const float room = std::max(_width - _lines.back().Width, 0.0f);
      // Estimates by the mean width: 20 characters that are 10 wide put 8 into a room of 4. At
      // least one character is left over for the next line. An empty line takes at least one, so
      // each round gets on; a line already begun may take none.
      const std::size_t fitting = std::min(std::size_t(float(length) * room / piece.Width), length - 1);
      TextPiece start = piece;
      start.Text = CutText(piece.Text, 0, std::max(fitting, std::size_t(isFresh)));
      if (isFresh && start.Text.empty()) break;
      piece.Text.erase(0, start.Text.size());
      measure(start), measure(piece);
      if (!start.Text.empty()) append(std::move(start)), _lines.back().EndsInWord = true;
      Break();
    }
    append(std::move(piece));
  }

  void append(TextPiece piece) {
    TextLine& line = _lines.back();
    line.Width += piece.Width;
    if (!line.Pieces.empty()) {
      TextPiece& last = line.Pieces.back();
      // Joins words that look alike, so that a line holds one piece for each look and not one for
      // each word.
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
  std::size_t _mostLines;
  // Begins with one empty line, since back() needs one.
  std::vector<TextLine> _lines{1};
};

}  // namespace

std::vector<TextLine> BreakText(Fonts& fonts, std::string_view text, Fonts::Weight weight, float width,
                                std::size_t mostLines) {
  Breaker lines(fonts, weight, width, mostLines);
  TagReader tags;
  const auto add = [&](std::string_view part, bool isPicture) {
    TextPiece piece = tags.Style;
    piece.Text = part;
    piece.IsPicture = isPicture;
    lines.Add(std::move(piece));
  };
  while (!text.empty() && !lines.IsFull()) {
    const std::size_t end = text.find_first_of("<\n");
    if (end != 0) add(text.substr(0, end), false);
    if (end == text.npos) break;
    text.remove_prefix(end);
    // This has to come before the tags are read, as it stands for the sign itself and would vanish
    // as an unknown tag.
    if (text.starts_with("<lt>")) {
      add("<", false);
      text.remove_prefix(4);
      continue;
    }
    // A line end is a single character, so its close is 0. In "<b>c" it is 2: the tag is "b", and
    // close + 1 = 3 characters are taken off.
    const std::size_t close = text.front() == '<' ? text.find('>') : 0;
    if (close == text.npos) {
      add(text, false);  // a sign without its end is no tag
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
