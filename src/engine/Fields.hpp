#pragma once

#include <string_view>
#include <type_traits>

#include "engine/Macros.hpp"

// One field list describes a record; codecs, equality, JSON, table columns and templates come from it.
//
//   struct ClubItem {
//     std::int32_t Uid = 0;
//     Maybe<std::string> Name;
//     FIELDS(Uid, Name)
//   };
//
// The position of a member is its key on the wire. `Gap` stands for a key that is no longer used. A derived record
// names its parent, whose members come first; KEYS_FROM says where its own keys start if not right after them:
//
//   struct NtSetupShot : GolfData {
//     FIELDS_OF(GolfData, KEYS_FROM(10), mClub, Gap, mPower)
//   };
#define FIELDS(...)                                                                                      \
  template <class Record, class Visitor>                                                                 \
  static constexpr void VisitFields([[maybe_unused]] Record& record, [[maybe_unused]] Visitor&& visit) { \
    FOR_EACH(FIELD_VISIT, __VA_ARGS__)                                                                   \
  }

#define FIELDS_OF(Parent, ...)                                                                           \
  template <class Record, class Visitor>                                                                 \
  static constexpr void VisitFields([[maybe_unused]] Record& record, [[maybe_unused]] Visitor&& visit) { \
    Parent::VisitFields(record, visit);                                                                  \
    FOR_EACH(FIELD_VISIT, __VA_ARGS__)                                                                   \
  }

// A visitor is called with (name, member). One that cares for keys also has SkipKeys(count) and KeysFrom(key).
template <class Record, class Visitor>
constexpr void VisitFields(Record& record, Visitor&& visit) {
  std::remove_const_t<Record>::VisitFields(record, visit);
}

template <class T>
concept HasFields = requires(T& record) {
  T::VisitFields(record, [](std::string_view, auto&) {});
};

namespace fields {
template <class Visitor>
constexpr void SkipKeys(Visitor& visit, int count) {
  if constexpr (requires { visit.SkipKeys(count); }) visit.SkipKeys(count);
}
template <class Visitor>
constexpr void KeysFrom(Visitor& visit, int key) {
  if constexpr (requires { visit.KeysFrom(key); }) visit.KeysFrom(key);
}
}  // namespace fields

// An item is a member's name, `Gap` or KEYS_FROM(key).
#define FIELD_VISIT(item) FIELD_CHOOSE(FIELD_IS_##item, FIELD_MEMBER)(item)
#define FIELD_CHOOSE(...) FIELD_SECOND(__VA_ARGS__, )
#define FIELD_SECOND(first, second, ...) second
#define FIELD_IS_Gap ~, FIELD_GAP
#define FIELD_IS_KEYS_FROM(key) ~, FIELD_KEYS
#define FIELD_MEMBER(member) visit(std::string_view(#member), record.member);
#define FIELD_GAP(gap) fields::SkipKeys(visit, 1);
#define FIELD_KEYS(item) FIELD_KEYS_##item
#define FIELD_KEYS_KEYS_FROM(key) fields::KeysFrom(visit, key);
