#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

// The small values that a device keeps between two runs. They reach the disk with Save; a crash leaves the values of
// the last Save, never half of them. A value that is asked for as another type than it was stored counts as missing.
class Preferences {
 public:
  // Without a file the values live as long as this object.
  Preferences() = default;
  explicit Preferences(std::filesystem::path file);

  bool Has(std::string_view key) const { return _values.find(key) != _values.end(); }
  std::int32_t HighestInt(std::string_view start) const;  // of all values whose keys begin so; 0 without any
  std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0) const { return get(key, otherwise); }
  float GetFloat(std::string_view key, float otherwise = 0) const { return get(key, otherwise); }
  std::string GetText(std::string_view key, std::string otherwise = "") const { return get(key, std::move(otherwise)); }
  void SetInt(std::string_view key, std::int32_t value) { set(key, value); }
  void SetFloat(std::string_view key, float value) { set(key, value); }
  void SetText(std::string_view key, std::string value) { set(key, std::move(value)); }
  void Delete(std::string_view key);
  bool Save();

 private:
  void read(std::string_view text);

  using Value = std::variant<std::int32_t, float, std::string>;

  template <class T>
  T get(std::string_view key, T otherwise) const {
    const auto found = _values.find(key);
    const T* value = found == _values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
  }
  void set(std::string_view key, Value value) { _values.insert_or_assign(std::string(key), std::move(value)); }

  std::filesystem::path _file;
  std::map<std::string, Value, std::less<>> _values;
};
