#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"

namespace G::Util {

// The arguments of a command line: "--name=value" and "--name" are options, everything else stands in order. Names of
// options have no case.
class ArgumentParser {
 public:
  ArgumentParser() = default;
  explicit ArgumentParser(std::span<const std::string> args) { Parse(args); }
  void Parse(std::span<const std::string> args);

  const std::vector<std::string>& Arguments() const { return _arguments; }
  int ArgumentCount() const { return int(_arguments.size()); }
  int OptionCount() const { return int(_options.size()); }
  Maybe<std::string> GetArgument(int index) const;
  Maybe<std::string> GetOption(std::string_view name) const;  // nothing also for an option without a value
  bool IsOption(std::string_view name) const;

 private:
  std::vector<std::string> _arguments;
  std::map<std::string, Maybe<std::string>> _options;
};

}  // namespace G::Util
