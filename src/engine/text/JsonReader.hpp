#pragma once

#include <concepts>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/maths/Vector.hpp"

// The other way of Json.hpp: a record by the names of its members. What isn't there keeps its default; anything that
// isn't JSON, or of another kind than the member, throws std::exception. To be included in source files only.
namespace json {

template <class T>
void Read(const nlohmann::json& from, std::vector<T>& list);
template <class T>
void Read(const nlohmann::json& from, Maybe<T>& value);

inline void Read(const nlohmann::json& from, Vector3& value) {
  value = {from.at("x").get<float>(), from.at("y").get<float>(), from.at("z").get<float>()};
}

// A number that doesn't fit makes no sense; one of more than 64 bits has become a floating one.
template <std::integral T>
T IntegerOf(const nlohmann::json& from) {
  const bool fits = from.is_number_unsigned() ? std::in_range<T>(from.get<std::uint64_t>())
                                              : !from.is_number_float() && std::in_range<T>(from.get<std::int64_t>());
  if (!fits) throw std::out_of_range("the number " + from.dump());
  return from.get<T>();
}

template <class T>
void Read(const nlohmann::json& from, T& value) {
  if constexpr (HasFields<T>) {
    const auto& all = from.get_ref<const nlohmann::json::object_t&>();
    VisitFields(value, [&](std::string_view name, auto& member) {
      const auto found = all.find(std::string(name));
      if (found != all.end() && !found->second.is_null()) Read(found->second, member);
    });
  } else if constexpr (std::is_enum_v<T>) {
    value = static_cast<T>(IntegerOf<std::underlying_type_t<T>>(from));
  } else if constexpr (std::integral<T> && !std::same_as<T, bool>) {
    value = IntegerOf<T>(from);
  } else {
    value = from.get<T>();
  }
}

template <class T>
void Read(const nlohmann::json& from, std::vector<T>& list) {
  list.clear();  // of its default
  for (const nlohmann::json& one : from) Read(one, list.emplace_back());
}

template <class T>
void Read(const nlohmann::json& from, Maybe<T>& value) {
  Read(from, value.Emplace());
}

}  // namespace json

template <HasFields Record>
Record FromJson(std::string_view text) {
  Record record;
  json::Read(nlohmann::json::parse(text), record);
  return record;
}
