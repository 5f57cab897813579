#pragma once

#include <string>

namespace Norvik {

// The texts of the account, terms and shop dialogs, in the language that they are shown in.
class TextManager {
 public:
  // A name such as "English"; at first the device's language.
  static std::string GetLanguageSetting();
  static void SetLanguageSetting(std::string language);
};

}  // namespace Norvik
