#include "engine/host/Preferences.hpp"

#include <nlohmann/json.hpp>
#include <vector>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"

using nlohmann::json;

// The end of the text in quotation marks that begins here, or npos. No line ends inside one.
static std::size_t endOfText(std::string_view all, std::size_t start) {
  for (std::size_t i = start + 1; i < all.size() && all[i] != '\n'; ++i) {
    if (all[i] == '"') return i + 1;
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
    if (end == std::string_view::npos) continue;
    std::string entry = "{" + std::string(all.substr(start - 1, end - start + 1)) + "}";
    if (!json::accept(entry)) continue;
    entries.push_back(std::move(entry));
    start = end;
  }
  return entries;
}

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  if (!std::filesystem::exists(_file)) return;
  Bytes stored;
  if (Guarded("preferences", [&] {
        stored = ReadFile(_file);
        read(AsText(stored));
      })) {
    return;
  }
  for (const std::string& entry : entriesIn(AsText(stored))) read(entry);
  // The damaged file is kept, for somebody who wants to rescue what is in it.
  std::error_code ignored;
  std::filesystem::rename(_file, _file.string() + ".damaged", ignored);
}

void Preferences::read(std::string_view text) {
  const json stored = json::parse(text);
  for (const auto& [key, value] : stored.items()) {
    if (value.is_number_integer()) SetInt(key, value.get<std::int32_t>());
    if (value.is_number_float()) SetFloat(key, value.get<float>());
    if (value.is_string()) SetText(key, value.get<std::string>());
  }
}

void Preferences::Delete(std::string_view key) {
  const auto found = _values.find(key);
  if (found != _values.end()) _values.erase(found);
}

bool Preferences::Save() {
  if (_file.empty()) return true;
  return Guarded("preferences", [this] {
    json stored = json::object();
    for (const auto& [key, value] : _values) {
      json& entry = stored[key];
      std::visit([&](const auto& plain) { entry = plain; }, value);
    }
    std::filesystem::create_directories(_file.parent_path());
    WriteFile(_file, AsBytes(stored.dump(1, ' ', false, json::error_handler_t::replace)));
  });
}
