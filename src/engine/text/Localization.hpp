#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"

// The program's texts by term, in the language that is current. Reached as Host<Localization>().
class Localization {
 public:
  // Takes in a table whose columns are separated by TABs: "Key" and the names of the languages in the first line, a
  // term and its texts in every other one. "\n" in a text breaks the line. Texts that are there already are replaced.
  void Import(std::string_view table);

  const std::vector<std::string>& Languages() const { return _languages; }
  // Empty until a first table was taken in; its first language is current then.
  const std::string& CurrentLanguage() const { return _current; }
  // False, and nothing changed, for a language that is not on offer.
  bool SetLanguage(std::string_view language);

  // Nothing when the current language has no text for the term.
  Maybe<std::string> Translation(std::string_view term) const;

 private:
  OrderedMap<std::string, OrderedMap<std::string, std::string>> _texts;  // by language and term
  std::vector<std::string> _languages;
  std::string _current;
};
