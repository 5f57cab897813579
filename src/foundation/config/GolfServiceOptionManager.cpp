/*
 * Looks up an option's text; a key that is missing and one that came without a value both give an
 * empty text.
 */
#include "foundation/config/GolfServiceOptionManager.hpp"

namespace PinewickOption {

std::string GolfServiceOptionManager::FindString(std::string_view optionKey) {
  const Maybe<std::string>* text = _serviceOptions->Find(std::string(optionKey));
  return text != nullptr ? text->OrEmpty() : "";
}

}  // namespace PinewickOption
