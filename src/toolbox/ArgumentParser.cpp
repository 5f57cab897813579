/*
 * Parse sorts the words of a command line into a list and a map, which the other methods read;
 * names are lowered both when stored and when looked up.
 */
#include "toolbox/ArgumentParser.hpp"

#include "engine/text/Text.hpp"

namespace G::Util {

void ArgumentParser::Parse(std::span<const std::string> args) {
  for (const std::string& arg : args) {
    if (!arg.starts_with("--")) {
      _arguments.push_back(arg);
      continue;
    }
    const auto equals = arg.find('=');
    Maybe<std::string> value;
    if (equals != std::string::npos) value = arg.substr(equals + 1);
    // "--Out=a=b" is cut at the first =, which gives the name "out" and the value "a=b". An option
    // that comes twice keeps its last value.
    _options[ToLower(std::string_view(arg).substr(0, equals).substr(2))] = value;
  }
}

Maybe<std::string> ArgumentParser::GetArgument(int index) const {
  if (index < 0 || index >= ArgumentCount()) return {};
  return _arguments[std::size_t(index)];
}

Maybe<std::string> ArgumentParser::GetOption(std::string_view name) const {
  const auto found = _options.find(ToLower(name));
  return found == _options.end() ? Maybe<std::string>() : found->second;
}

bool ArgumentParser::IsOption(std::string_view name) const { return _options.count(ToLower(name)) > 0; }

}  // namespace G::Util
