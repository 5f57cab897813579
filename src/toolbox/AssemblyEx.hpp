#pragma once

#include <filesystem>
#include <sstream>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"

namespace G::Util {

// A program or library, and the files that were built into it:
//
//   objcopy --add-section pack.Version=version.txt pack
//   AssemblyEx().GetText("Version")
class AssemblyEx {
 public:
  AssemblyEx();                                     // the running program
  explicit AssemblyEx(const std::type_info& type);  // the program or library that defines a type
  // The same by the type's whole name. A type that no library offers is taken for the program's.
  explicit AssemblyEx(std::string_view typeName);

  std::string Name() const;
  std::string FullName() const { return _file.string(); }

  // No result for a file that isn't there; its stream has failed from the start.
  Maybe<Bytes> GetData(std::string_view resourceName) const;
  Maybe<std::string> GetText(std::string_view resourceName) const;
  Maybe<std::vector<std::string>> GetLines(std::string_view resourceName) const;
  std::istringstream GetStream(std::string_view resourceName) const;

 private:
  std::filesystem::path _file;
};

}  // namespace G::Util
