/*
 * Reads tables of translations and looks terms up in them. Import cuts views off the front of the
 * table, first the languages from the head, then a term and one cell per language from each line,
 * so a cell belongs to a language by its place. Later tables add to the earlier ones, and
 * Translation looks only in the current language, without falling back to another.
 */
#include "engine/text/Localization.hpp"

#include <algorithm>

namespace {

// Cuts the text up to the separator off its front.
std::string_view takeUntil(std::string_view& text, char separator) {
  const std::string_view piece = text.substr(0, text.find(separator));
  // The separator goes too; the last piece has none, and min keeps the cut within the text.
  text.remove_prefix(std::min(text.size(), piece.size() + 1));
  return piece;
}

std::string_view takeLine(std::string_view& text) {
  const std::string_view line = takeUntil(text, '\n');
  return line.ends_with('\r') ? line.substr(0, line.size() - 1) : line;
}

std::string withLineBreaks(std::string_view text) {
  std::string result(text);
  for (std::size_t at = 0; (at = result.find("\\n", at)) != std::string::npos; ++at) result.replace(at, 2, "\n");
  return result;
}

}  // namespace

void Localization::Import(std::string_view table) {
  std::string_view head = takeLine(table);
  takeUntil(head, '\t');
  std::vector<std::string> languages;
  while (!head.empty()) languages.emplace_back(takeUntil(head, '\t'));
  for (const std::string& language : languages) {
    // The empty entry makes SetLanguage accept a language that has no texts yet.
    if (!_texts.Contains(language)) _languages.push_back(language), _texts[language];
  }
  if (_current.empty() && !_languages.empty()) _current = _languages.front();

  while (!table.empty()) {
    std::string_view line = takeLine(table);
    const std::string term(takeUntil(line, '\t'));
    if (term.empty()) continue;
    for (const std::string& language : languages) {
      const std::string_view text = takeUntil(line, '\t');
      // An empty cell leaves an earlier text as it is.
      if (!text.empty()) _texts[language][term] = withLineBreaks(text);
    }
  }
}

bool Localization::SetLanguage(std::string_view language) {
  if (!_texts.Contains(std::string(language))) return false;
  _current = language;
  return true;
}

Maybe<std::string> Localization::Translation(std::string_view term) const {
  const auto* texts = _texts.Find(_current);
  const std::string* text = texts ? texts->Find(std::string(term)) : nullptr;
  return text ? Maybe<std::string>(*text) : std::nullopt;
}
