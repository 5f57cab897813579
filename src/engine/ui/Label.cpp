/*
 * Keeps a label's text and estimates the room it needs. A term is translated and its parameters
 * are filled in by Localize, which hands the result to SetText, and that raises LayoutChanged when
 * the text differs. The measurements strip the tags first and then count characters and line
 * breaks, with fixed shares of the font size for width and height.
 */
#include "engine/ui/Label.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/TextMetrics.hpp"

COMPONENT(Label)

namespace {

constexpr float widthOfCharacter = 0.5f;  // as a share of the font size
constexpr float heightOfLine = 1.2f;

// What is drawn of a text: sprites count as one character, other tags as none.
std::string withoutTags(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    const std::size_t open = text.find('<');
    const std::size_t close = open == text.npos ? text.npos : text.find('>', open);
    // Without a closing bracket the rest is kept as plain text, so a lone opening bracket stays
    // visible.
    plain += text.substr(0, close == text.npos ? text.npos : open);
    if (close == text.npos) break;
    if (text.substr(open).starts_with("<lt>")) plain += '<';
    if (text.substr(open).starts_with("<sprite")) plain += '*';
    if (text.substr(open).starts_with("<br")) plain += '\n';
    text.remove_prefix(close + 1);
  }
  return plain;
}

}  // namespace

void Label::SetText(std::string text) {
  if (_text == text) return;
  _text = std::move(text);
  LayoutChanged.Raise();
}

void Label::SetTerm(std::string term) {
  _term = std::move(term);
  Localize();
}

void Label::SetParameter(std::string name, const TextArg& value, bool apply) {
  _parameters[name] = ToText(value);
  if (apply) Localize();
}

std::string Label::Parameter(std::string_view name) const {
  const std::string* value = _parameters.Find(std::string(name));
  return value ? *value : "";
}

void Label::Localize() {
  if (_term.empty()) return;
  Maybe<std::string> text = Host<Localization>().Translation(_term);
  if (!text) return;
  for (const auto& [name, value] : _parameters) {
    for (const std::string& place : {"{[" + name + "]}", "{" + name + "}"}) {
      // Going on behind the inserted value keeps a value that contains its own place from being
      // replaced for ever.
      for (std::size_t at = 0; (at = text->find(place, at)) != std::string::npos; at += value.size()) {
        text->replace(at, place.size(), value);
      }
    }
  }
  SetText(std::move(*text));
}

void Label::LocalizeAll() {
  for (const Ref<Label>& label : SceneObject::FindAll<Label>(true)) {
    if (label) label->Localize();
  }
}

float Label::WidthOf(std::string_view text) const { return Host<TextMetrics>().WidthOf(*this, text); }

float TextMetrics::WidthOf(const Label& label, std::string_view text) const {
  const std::string plain = withoutTags(text);
  // The longest line counts: lines of 2 and 4 characters at a font size of 24 give 4 * 24 * 0.5 =
  // 48.
  std::size_t longest = 0;
  for (std::string_view left = plain; !left.empty();) {
    const std::string_view line = left.substr(0, left.find('\n'));
    longest = std::max(longest, TextLength(line));
    // The last line has no break behind it, so one more than its size would reach past the end.
    left.remove_prefix(std::min(left.size(), line.size() + 1));
  }
  return float(longest) * label.FontSize * widthOfCharacter;
}

float Label::PreferredHeight() const {
  const std::string plain = withoutTags(_text);
  // An empty text still counts as one line; one break at size 24 gives 2 * 24 * 1.2 = 57.6.
  return float(1 + std::count(plain.begin(), plain.end(), '\n')) * FontSize * heightOfLine;
}

int Label::VisibleCharacters() const {
  const std::string plain = withoutTags(_text);
  // Takes characters off the end until the rest fits the width; 0 when not even one does.
  std::size_t visible = TextLength(plain);
  while (visible > 0 && WidthOf(CutText(plain, 0, visible)) > Rect().Size().x) --visible;
  return int(visible);
}

Vector2 TextMetrics::SizeOf(const Label& label, float width) const {
  return {std::min(label.PreferredWidth(), width), label.PreferredHeight()};
}
float TextMetrics::WidthOfCaption(std::string_view caption) const { return float(TextLength(caption)) * 12; }

std::string Label::Describe() const {
  if (!_text.empty()) return '"' + _text + '"';
  std::string text = _term;
  for (const auto& [name, value] : _parameters) text += (text.empty() ? "" : " ") + name + "=" + value;
  return text.empty() ? text : "[" + text + "]";
}
