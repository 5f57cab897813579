#include "foundation/config/GolfServiceOptionManager.hpp"

#include "engine/text/ParseText.hpp"

namespace PinewickOption {

std::string GolfServiceOptionManager::FindString(std::string_view optionKey) {
  const Maybe<std::string>* text = _serviceOptions->Find(std::string(optionKey));
  return text != nullptr ? text->OrEmpty() : "";
}

std::int32_t GolfServiceOptionManager::FindInt(std::string_view optionKey) {
  return TryParseNumber<std::int32_t>(FindString(optionKey)).ValueOr(0);
}

}  // namespace PinewickOption
