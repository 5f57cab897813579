#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Member.hpp"
#include "engine/Outline.hpp"
#include "engine/maths/Vector.hpp"

// How things look, by their names. The tables are texts under content/resources/Look: a line with name patterns, in
// which * stands for anything and =go for names with the word "go", and below it what differs from the defaults. The
// first line that fits counts. Colours may be written by their names in Look/colours.
class LookTable {
 public:
  explicit LookTable(std::string_view file);

  // Fills in what the table says of a name; false when it says nothing.
  template <class Look>
  bool Read(std::string_view name, Look& look) const {
    const Outline* entry = Find(name);
    if (entry == nullptr) return false;
    for (const Member& member : MembersOf(look)) set(member, *entry);
    return true;
  }
  // The entry for a name; null when the table says nothing.
  const Outline* Find(std::string_view name) const;

 private:
  void set(const Member& member, const Outline& entry) const;

  std::string _file;
  Outline _table;
};

// A table whose records are kept as they were read.
template <class Look>
class Looks {
 public:
  explicit Looks(std::string_view file) : _table(file) {}

  const Look& Of(std::string_view name) const { return entry(name).Value; }
  // Null for a name of which the table says nothing.
  const Look* Find(std::string_view name) const {
    const Entry& known = entry(name);
    return known.IsThere ? &known.Value : nullptr;
  }

 private:
  struct Entry {
    Look Value;
    bool IsThere = false;
  };
  const Entry& entry(std::string_view name) const {
    const auto known = _known.find(name);
    if (known != _known.end()) return known->second;
    Entry read;
    read.IsThere = _table.Read(name, read.Value);
    return _known.emplace(name, std::move(read)).first->second;
  }

  LookTable _table;
  mutable std::map<std::string, Entry, std::less<>> _known;
};

// A colour by the name of its meaning: "ink", "grass".
Color NamedColor(std::string_view name);
// A colour by that name, or by its digits: "#14263B".
Color ColorOf(std::string_view word);

// Whether a name follows a pattern; case doesn't count.
bool FollowsPattern(std::string_view name, std::string_view pattern);
