#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <string_view>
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

template <class T>
void Read(const nlohmann::json& from, T& value) {
  if constexpr (HasFields<T>) {
    VisitFields(value, [&](std::string_view name, auto& member) {
      const auto found = from.find(std::string(name));
      if (found != from.end() && !found->is_null()) Read(*found, member);
    });
  } else if constexpr (std::is_enum_v<T>) {
    value = static_cast<T>(from.get<std::underlying_type_t<T>>());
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
