#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Ref.hpp"
#include "engine/TypeName.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/text/ParseText.hpp"

struct MemberType;

// A member from a field list, whatever its type: templates are copied, filled and read from text through these.
struct Member {
  std::string Name;
  void* Data = nullptr;
  const MemberType* Type = nullptr;
};

// What can be done with members of one type. What isn't possible is null.
struct MemberType {
  void (*Copy)(void* to, const void* from) = nullptr;
  bool (*Read)(void*, std::string_view text) = nullptr;
  std::vector<Member> (*Parts)(void*) = nullptr;  // elements of a list, members of a record
  void (*Resize)(void*, std::size_t count) = nullptr;
  AnyRef* (*Reference)(void*) = nullptr;
  std::string_view Refers;  // the class that the reference is of
  bool IsOptional = false;  // a blank leaves the reference empty
};

// Values that templates can write as text. A type of its own has a `static bool TryParse(std::string_view, T&)`.
bool ReadMember(std::string_view text, bool& value);
bool ReadMember(std::string_view text, std::string& value);
bool ReadMember(std::string_view text, Vector2& value);
bool ReadMember(std::string_view text, Vector3& value);
bool ReadMember(std::string_view text, Color& value);  // "#rrggbb", "#rrggbbaa"
template <class T>
requires(std::is_arithmetic_v<T> && !std::same_as<T, bool>) bool ReadMember(std::string_view text, T& value) {
  const Maybe<T> number = TryParseNumber<T>(text);
  if (number) value = *number;
  return bool(number);
}
template <class E>
requires std::is_enum_v<E>
bool ReadMember(std::string_view text, E& value) { return TryParseEnum(text, value); }
template <class T>
requires requires(std::string_view text, T& value) {
  { T::TryParse(text, value) } -> std::same_as<bool>;
}
bool ReadMember(std::string_view text, T& value) { return T::TryParse(text, value); }

template <class M>
const MemberType& TypeOfMember();
// What references of all classes have in common.
void CopyReference(void* to, const void* from);
AnyRef* ReferenceIn(void* member);
std::vector<Member> ListParts(void* first, std::size_t count, std::size_t size, const MemberType& type);
// Without the underscores that its name begins with.
void AddMember(std::vector<Member>& to, std::string_view name, void* data, const MemberType& type);

template <class Record>
std::vector<Member> MembersOf(Record& record) {
  std::vector<Member> members;
  if constexpr (HasFields<Record>) {
    VisitFields(record, [&]<class M>(std::string_view name, M& member) {
      AddMember(members, name, &member, TypeOfMember<M>());
    });
  }
  return members;
}

template <class M>
const MemberType& TypeOfMember() {
  static constexpr MemberType type = [] {
    MemberType made;
    if constexpr (std::derived_from<M, AnyRef>) {
      static_assert(sizeof(M) == sizeof(AnyRef));
      made.Copy = &CopyReference;
      made.Reference = &ReferenceIn;
      made.Refers = QualifiedName<typename M::Value>();
      made.IsOptional = requires { M::IsOptional; };
    } else {
      made.Copy = [](void* to, const void* from) { *static_cast<M*>(to) = *static_cast<const M*>(from); };
    }
    if constexpr (HasFields<M>) {
      made.Parts = [](void* member) { return MembersOf(*static_cast<M*>(member)); };
    } else if constexpr (requires(M & member) { ReadMember(std::string_view(), member); }) {
      made.Read = [](void* member, std::string_view text) { return ReadMember(text, *static_cast<M*>(member)); };
    } else if constexpr (requires(M & member) { member.data(), member.size(); }) {
      made.Parts = [](void* member) {
        M& list = *static_cast<M*>(member);
        using Part = typename M::value_type;
        return ListParts(list.data(), list.size(), sizeof(Part), TypeOfMember<Part>());
      };
      if constexpr (requires(M & member) { member.resize(1); }) {
        made.Resize = [](void* member, std::size_t count) { static_cast<M*>(member)->resize(count); };
      }
    }
    return made;
  }();
  return type;
}
