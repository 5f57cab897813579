/*
 * Keeps the registry in a function-local static, so that parts can register during static
 * initialization, whichever source file starts first.
 */
#include "screens/home/HomeParts.hpp"

std::map<std::string_view, HomeParts::Part>& HomeParts::All() {
  static std::map<std::string_view, Part> all;
  return all;
}

void HomeParts::MakePopups(SceneObject& parent) {
  for (const auto& [name, part] : All()) {
    if (part.Menu == MenuType::End) part.Make(parent);
  }
}
