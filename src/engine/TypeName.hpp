#pragma once

#include <string_view>

// The name of a class as its own source writes it, with its namespaces. Not for templates. The class may be incomplete.
template <class T>
constexpr std::string_view QualifiedName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... [with T = golf::Simulator; ...]"
  text.remove_prefix(text.find("T = ") + 4);
  text = text.substr(0, text.find_first_of(";]"));
  const auto local = text.find_last_of(")}");  // of an unnamed namespace
  return local == text.npos ? text : text.substr(local + 3);
}

// The same without namespaces.
template <class T>
constexpr std::string_view TypeName() {
  constexpr std::string_view name = QualifiedName<T>();
  return name.substr(name.rfind(':') + 1);
}
