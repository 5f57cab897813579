/*
 * Builds the tree in one pass over the text. Each call of takeParts gathers the lines of one level
 * and calls itself for what stands below each; text and line number are shared by reference, so
 * every call goes on where the last one stopped.
 */
#include "engine/Outline.hpp"

#include "engine/text/ParseText.hpp"

namespace {

// Takes the lines that stand deeper than `indent`.
void takeParts(std::vector<Outline>& parts, std::string_view& text, int& line, std::ptrdiff_t indent) {
  while (!text.empty()) {
    const std::string_view row = text.substr(0, text.find('\n'));
    const std::string_view content = Trim(row);
    const bool counts = !content.empty() && content != "#" && !content.starts_with("# ");
    const std::ptrdiff_t depth = content.data() - row.data();
    // The row is not yet consumed here, so the caller looks at it again and finds its level.
    if (counts && depth <= indent) return;
    text.remove_prefix(std::min(row.size() + 1, text.size()));
    ++line;
    if (!counts) continue;
    Outline& part = parts.emplace_back(Outline{std::string(content), line, {}});
    takeParts(part.Parts, text, line, depth);
  }
}

std::size_t colonOf(std::string_view text) {
  // A colon inside a word doesn't split: "a:b" is all key, "a: b" and "a:" have the key "a".
  const std::size_t colon = text.find(": ");
  return colon == std::string_view::npos && text.ends_with(':') ? text.size() - 1 : colon;
}

}  // namespace

Outline Outline::Parse(std::string_view text) {
  Outline root;
  int line = 0;
  takeParts(root.Parts, text, line, -1);
  return root;
}

std::string_view Outline::Key() const { return std::string_view(Text).substr(0, colonOf(Text)); }

std::string_view Outline::Value() const {
  const std::size_t colon = colonOf(Text);
  return colon == std::string_view::npos ? std::string_view() : Trim(std::string_view(Text).substr(colon + 1));
}
