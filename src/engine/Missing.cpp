/*
 * Adds the type's name to the message, when there is one.
 */
#include "engine/Missing.hpp"

#include <string>

void ThrowMissing(const char* what, std::string_view type) {
  std::string text = what;
  if (!type.empty()) text.append(": ").append(type);
  throw Missing(text);
}
