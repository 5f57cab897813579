/*
 * Keeps named values in a map that is filled from a JSON file at construction and written back
 * whole by Save. A stored text that parses is taken over at once. From a damaged one the entries
 * are picked out singly, and the exception still goes on to ReadKept. What the map already holds
 * wins over what is merged later.
 */
#include "engine/host/Preferences.hpp"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/JsonReader.hpp"

// The end of the text in quotation marks that begins here, or npos. No line ends inside one.
static std::size_t endOfText(std::string_view all, std::size_t start) {
  for (std::size_t i = start + 1; i < all.size() && all[i] != '\n'; ++i) {
    if (all[i] == '"') return i + 1;
    // Skips the character behind a backslash, so that an escaped quotation mark doesn't end the
    // text.
    if (all[i] == '\\') ++i;
  }
  return std::string_view::npos;
}

// All names with their values that can still be read, wherever they stand in a damaged file: so a wrong byte takes no
// other value with it.
static std::vector<std::string> entriesIn(std::string_view all) {
  std::vector<std::string> entries;
  for (std::size_t start = all.find('"'); start != std::string_view::npos; start = all.find('"', start)) {
    const std::size_t name = endOfText(all, start++);
    if (name == std::string_view::npos) continue;
    const std::size_t value = all.find_first_not_of(": ", name);
    if (value == std::string_view::npos) break;
    const std::size_t end = all[value] == '"' ? endOfText(all, value) : all.find_first_of(",\n", value);
    // A number that the end of the file cuts off has no comma or line end behind it and is
    // dropped, as digits may be missing.
    if (end == std::string_view::npos) continue;
    // With "a": 1, at the very beginning, start is 1 by now and end is 6: the six characters from
    // 0 on are taken, without the comma.
    std::string entry = "{" + std::string(all.substr(start - 1, end - start + 1)) + "}";
    if (!nlohmann::json::accept(entry)) continue;
    entries.push_back(std::move(entry));
    start = end;
  }
  return entries;
}

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  ReadKept(_file, [this](ByteView stored) {
    Preferences found;
    try {
      found.read(AsText(stored));
    } catch (...) {
      for (const std::string& entry : entriesIn(AsText(stored))) Guarded("preferences", [&] { found.read(entry); });
      _values.merge(found._values);
      throw;
    }
    _values.merge(found._values);  // what a damaged file still had is newer
  });
}

void Preferences::read(std::string_view text) {
  for (const auto& [key, value] : nlohmann::json::parse(text).get<nlohmann::json::object_t>()) {
    if (value.is_number_integer()) SetInt(key, json::IntegerOf<std::int32_t>(value));
    if (value.is_number_float()) SetFloat(key, value.get<float>());
    if (value.is_string()) SetText(key, value.get<std::string>());
  }
}

std::int32_t Preferences::HighestInt(std::string_view start) const {
  std::int32_t highest = 0;
  // The map is sorted, so keys with the same beginning stand together. Negative values leave the
  // 0.
  for (auto one = _values.lower_bound(start); one != _values.end() && one->first.starts_with(start); ++one) {
    if (const auto* value = std::get_if<std::int32_t>(&one->second)) highest = std::max(highest, *value);
  }
  return highest;
}

void Preferences::Delete(std::string_view key) {
  const auto found = _values.find(key);
  if (found != _values.end()) _values.erase(found);
}

bool Preferences::Save() {
  if (_file.empty()) return true;
  return Guarded("preferences", [this] {
    auto stored = nlohmann::json::object();
    for (const auto& [key, value] : _values) {
      auto& entry = stored[key];
      std::visit([&](const auto& plain) { entry = plain; }, value);
    }
    MakePlaceFor(_file);
    // Bytes that aren't UTF-8 are replaced; otherwise dump would throw and nothing would be saved.
    WriteKept(_file, AsBytes(stored.dump(1, ' ', false, nlohmann::json::error_handler_t::replace)));
  });
}
