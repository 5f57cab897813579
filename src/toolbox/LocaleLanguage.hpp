#pragma once

#include <string>

namespace Norvik {

class LocaleLanguage {
 public:
  // The device's language in 2 or 3 letters, with the region for Chinese. English when it can't be told.
  static std::string GetISO639Code(int chars);
  static std::string NativeGetISO639Code(int chars);
};

}  // namespace Norvik
