#include "engine/host/Preferences.hpp"

#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"

using nlohmann::json;

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
  if (!std::filesystem::exists(_file)) return;
  Bytes stored;
  if (Guarded("preferences", [&] {
        stored = ReadFile(_file);
        read(AsText(stored));
      })) {
    return;
  }
  // Each value stands on a line of its own, so that a wrong byte takes no other with it.
  std::istringstream lines{std::string(AsText(stored))};
  for (std::string line; std::getline(lines, line);) {
    if (line.ends_with(',')) line.pop_back();
    if (json::accept("{" + line + "}")) read("{" + line + "}");
  }
  // Somebody may still want to rescue what is in it.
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
