#pragma once

#include <concepts>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <ios>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/text/Text.hpp"

// INI files: sections of "key=value" lines. Values are kept as they were read, with their blanks and quotes.

struct IniValue {
  IniValue() = default;
  IniValue(Maybe<std::string> text) : Value(std::move(text)) {}
  template <std::convertible_to<TextArg> T>
  IniValue(const T& value) : Value(ToText(value)) {}

  Maybe<std::string> Value;

  // The value without blanks or quotes around it.
  std::string GetString(bool preserveWhitespace = false) const { return GetString(true, preserveWhitespace); }
  std::string GetString(bool allowOuterQuotes, bool preserveWhitespace) const;

  bool TryConvertBool(bool& result) const;
  bool TryConvertInt(std::int32_t& result) const;
  bool TryConvertDouble(double& result) const;
  bool ToBool(bool fallback = false) const;
  std::int32_t ToInt(std::int32_t fallback = 0) const;
  double ToDouble(double fallback = 0) const;

  friend bool operator==(const IniValue&, const IniValue&) = default;
};

// Keys with their values, in the order in which they came. Positions count only in a section that is declared ordered;
// in any other they throw std::logic_error.
class IniSection {
 public:
  using Comparer = bool (*)(std::string_view, std::string_view);  // whether two keys are the same
  using Entry = std::pair<std::string, IniValue>;

  explicit IniSection(Comparer comparer = EqualIgnoringCase, bool ordered = false)
      : Ordered(ordered), _comparer(comparer) {}
  explicit IniSection(const std::map<std::string, IniValue>& values, Comparer comparer = EqualIgnoringCase)
      : IniSection(comparer) {
    for (const auto& [key, value] : values) Set(key, value);
  }

  bool Ordered;

  int Count() const { return int(_entries.size()); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  void Add(std::string key, IniValue value);  // throws std::invalid_argument when the key is there
  void Set(std::string key, IniValue value);
  IniValue operator[](std::string_view key) const;  // without text when the key isn't there
  bool ContainsKey(std::string_view key) const { return find(key) != end(); }
  bool Remove(std::string_view key);
  void Clear() { _entries.clear(); }

  // Keys are unique, so the first and the last position are the same one: -1 when the key isn't in that part.
  int IndexOf(std::string_view key) const { return indexOf("IndexOf(string)", key, 0, Count()); }
  int IndexOf(std::string_view key, int index) const {
    return indexOf("IndexOf(string, int)", key, index, Count() - index);
  }
  int IndexOf(std::string_view key, int index, int count) const {
    return indexOf("IndexOf(string, int, int)", key, index, count);
  }
  int LastIndexOf(std::string_view key) const { return indexOf("LastIndexOf(string)", key, 0, Count()); }
  int LastIndexOf(std::string_view key, int index) const {
    return indexOf("LastIndexOf(string, int)", key, index, Count() - index);
  }
  int LastIndexOf(std::string_view key, int index, int count) const {
    return indexOf("LastIndexOf(string, int, int)", key, index, count);
  }
  IniValue& At(int index);
  void Insert(int index, std::string key, IniValue value);
  void InsertRange(int index, const std::vector<Entry>& pairs);
  void RemoveAt(int index);
  void RemoveRange(int index, int count);
  void Reverse();
  void Reverse(int index, int count);
  std::vector<IniValue> GetOrderedValues() const;

 private:
  friend class Ini;
  using Entries = std::vector<Entry>;

  Entries::const_iterator find(std::string_view key) const;
  int indexOf(std::string_view operation, std::string_view key, int index, int count) const;
  void check(std::string_view action, int index, int count) const;
  Entries::iterator at(std::string_view action, int index);

  Entries _entries;
  Comparer _comparer;
};

class Ini {
 public:
  using Comparer = IniSection::Comparer;

  explicit Ini(Comparer comparer = EqualIgnoringCase) : _comparer(comparer) {}

  bool SaveEmptySections = false;

  // Adds the sections of a file; one that is there already is replaced. Lines that are no INI are skipped.
  void Load(const std::filesystem::path& path, bool ordered = false);
  void Load(std::istream& stream, bool ordered = false);
  void Save(const std::filesystem::path& path) const;  // replaces the file
  void Save(const std::filesystem::path& path, std::ios::openmode mode) const;
  void Save(std::ostream& stream) const;
  std::string GetContents() const;

  IniSection& operator[](std::string_view name);  // makes the section when there is none
  IniSection& Set(std::string_view name, const IniSection& section);
  IniSection& Add(std::string_view name, const IniSection& section);  // throws when there is a section of that name
  IniSection& Add(std::string_view name, bool ordered = false) { return Add(name, IniSection(_comparer, ordered)); }
  IniSection* TryGetSection(std::string_view name);
  bool ContainsSection(std::string_view name) { return TryGetSection(name) != nullptr; }
  bool Remove(std::string_view name);
  void Clear() { _sections.clear(); }
  int Count() const { return int(_sections.size()); }
  auto begin() const { return _sections.begin(); }
  auto end() const { return _sections.end(); }

 private:
  void parse(std::string_view text, bool ordered);

  std::deque<std::pair<std::string, IniSection>> _sections;
  Comparer _comparer;
};
