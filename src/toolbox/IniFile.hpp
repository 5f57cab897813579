#pragma once

#include <string_view>
#include <type_traits>

#include "foundation/LogOut.hpp"
#include "foundation/SingletonMono.hpp"

// The place where settings of the game would be read from a file. There is none: every setting has its default.
class IniFile : public SingletonMono<IniFile> {
 public:
  template <class T>
  T ReadINI(std::string_view section, std::string_view key, T defaultValue) {
    if constexpr (std::is_enum_v<T>) {
      LogOut::LogFormat("ReadINI {0} {1} {2}({3}) [ {2} ] ", section, key, defaultValue, Number(defaultValue));
    }
    return defaultValue;
  }
};
