/*
 * Builds JSON by recursion over the type of a value: ToJson starts with a record, and the overload
 * of Write chosen for each member appends to one string. The separators come from the record or
 * list around a value, so a Write for a new type has to append exactly one complete JSON value.
 */
#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"

// Any record as JSON without blanks: its fields in their order, enumerations as numbers. Absent texts and lists are
// written as empty ones, an absent record as null.
class JsonWriter {
 public:
  void Write(bool value) { _text += value ? "true" : "false"; }
  void Write(std::integral auto value) { _text += std::to_string(value); }
  void Write(float value);
  void Write(double value);
  void Write(std::string_view text);
  // Without this overload a std::string would match the one for lists and come out as an array of
  // numbers.
  void Write(const std::string& text) { Write(std::string_view(text)); }
  void Write(Vector3 value);

  template <class E>
  requires std::is_enum_v<E>
  void Write(E value) { Write(static_cast<std::underlying_type_t<E>>(value)); }

  template <HasFields Record>
  void Write(const Record& record) {
    // What comes before the next member: the brace for the first, a comma after that. If it is
    // still the brace at the end, there were no members and the opening brace is still to be
    // written.
    char before = '{';
    VisitFields(record, [&](std::string_view name, const auto& member) {
      _text += std::exchange(before, ',');
      Write(name);
      _text += ':';
      Write(member);
    });
    _text += before == '{' ? "{}" : "}";
  }

  template <class T>
  requires requires(const T& list) {
    list.begin();
    list.end();
  }
  void Write(const T& list) {
    char before = '[';
    for (const auto& one : list) {
      _text += std::exchange(before, ',');
      Write(one);
    }
    _text += before == '[' ? "[]" : "]";
  }

  template <class T>
  void Write(const Maybe<T>& value) {
    if constexpr (HasFields<T>) {
      value ? Write(*value) : writeNull();
    } else {
      Write(value.OrEmpty());
    }
  }
  template <class T>
  void Write(const Ptr<T>& object) {
    object ? Write(*object) : writeNull();
  }

  // Moves the text out, so a writer is done after this.
  std::string Take() { return std::move(_text); }

 private:
  void writeNull() { _text += "null"; }

  std::string _text;
};

template <HasFields Record>
std::string ToJson(const Record& record) {
  JsonWriter writer;
  writer.Write(record);
  return writer.Take();
}
