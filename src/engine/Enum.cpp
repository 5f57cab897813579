#include "engine/Enum.hpp"

#include <stdexcept>

namespace {

std::string_view trim(std::string_view text) {
  const auto first = text.find_first_not_of(" \t\n");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\n") - first + 1);
}

long long valueOf(std::string_view text, const std::vector<Enumerator>& earlier) {
  for (const Enumerator& one : earlier) {
    if (one.Name == text) return one.Value;
  }
  const bool hex = text.starts_with("0x");
  if (hex) text.remove_prefix(2);
  long long value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, hex ? 16 : 10);
  if (error != std::errc() || end != text.data() + text.size()) {
    throw std::logic_error("enumerator value is neither a number nor an earlier name: " + std::string(text));
  }
  return value;
}

}  // namespace

std::vector<Enumerator> ParseEnumerators(std::string_view text) {
  std::vector<Enumerator> list;
  long long next = 0;
  while (!text.empty()) {
    const auto comma = text.find(',');
    const std::string_view item = text.substr(0, comma);
    text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
    const auto equals = item.find('=');
    if (equals != std::string_view::npos) next = valueOf(trim(item.substr(equals + 1)), list);
    if (const auto name = trim(item.substr(0, equals)); !name.empty()) list.push_back({name, next++});
  }
  return list;
}
