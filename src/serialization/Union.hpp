#pragma once

#include <initializer_list>
#include <string>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "serialization/Codec.hpp"

// Writes and reads values of one type, for a caller that knows the type only at run time.
struct Formatter {
  void (*Write)(Writer& out, const void* value);
  void (*Read)(Reader& in, void* value);
};

template <class T>
constexpr Formatter formatterOf = {
    [](Writer& out, const void* value) { Format<T>::Write(out, *static_cast<const T*>(value)); },
    [](Reader& in, void* value) { Format<T>::Read(in, *static_cast<T*>(value)); }};

// One class of a union and the key that stands for it on the wire.
template <class Base>
struct UnionMember {
  std::int32_t Key;
  std::type_index Class;
  const Formatter* How;
  Base* (*New)();
};

// Objects of several classes with one base, as [key, object]. Every class has a `static constexpr int UnionKey`; the
// base declares `static const Union<Base>& Members();` and a source file of its feature defines it:
//
//   const Union<GolfBaseMessage>& GolfBaseMessage::Members() {
//     static const Union<GolfBaseMessage> members(
//         "PinewickCommon.GolfBaseMessage",
//         {MembersOf<GolfBaseMessage, GolfExpiredMessage, GolfTourRouletteJackpotMessage>()});
//     return members;
//   }
//
// A large union is put together from the lists of several source files, so that each compiles its own classes.
//
// The key alone chooses the class. An id inside the object may say something else, so check the class before a cast.
template <class Base>
class Union {
 public:
  Union(std::string name, std::initializer_list<std::vector<UnionMember<Base>>> members) : _name(std::move(name)) {
    for (const auto& list : members) _members.insert(_members.end(), list.begin(), list.end());
    for (const UnionMember<Base>& member : _members) {
      _byKey.emplace(member.Key, &member);
      _byClass.emplace(member.Class, &member);
    }
  }
  Union(const Union&) = delete;
  Union& operator=(const Union&) = delete;

  const std::vector<UnionMember<Base>>& All() const { return _members; }

  // An object whose exact class is no member is written as nil.
  void Write(Writer& out, const Base& object) const {
    const auto member = _byClass.find(typeid(object));
    if (member == _byClass.end()) return out.Nil();
    out.Array(2);
    out.WideInt32(member->second->Key);
    member->second->How->Write(out, dynamic_cast<const void*>(&object));
  }

  // Nothing for a key that no member has, and for a member that is nil.
  Ptr<Base> Read(Reader& in) const {
    if (in.Array() != 2) throw DecodeError("Invalid Union data was detected. Type:global::" + _name);
    const Reader::Level level(in);
    const auto member = _byKey.find(in.Integer<std::int32_t>());
    if (member == _byKey.end()) return in.Skip(), nullptr;
    if (in.TakeNil()) return nullptr;
    const std::shared_ptr<Base> object(member->second->New());
    member->second->How->Read(in, dynamic_cast<void*>(object.get()));
    return object;
  }

  // The key of an object's class; nothing for a class that is no member.
  Maybe<std::int32_t> KeyOf(const Base& object) const {
    const auto member = _byClass.find(typeid(object));
    return member == _byClass.end() ? Maybe<std::int32_t>() : member->second->Key;
  }

  // Another object with all that travels of this one; nothing for a class that is no member.
  Ptr<Base> Copy(const Base& object) const {
    Writer out;
    Write(out, object);
    const Bytes bytes = out.Take();
    Reader in(bytes);
    return in.TakeNil() ? nullptr : Read(in);
  }

 private:
  std::string _name;
  std::vector<UnionMember<Base>> _members;
  std::unordered_map<std::int32_t, const UnionMember<Base>*> _byKey;
  std::unordered_map<std::type_index, const UnionMember<Base>*> _byClass;
};

template <class Base, class... Classes>
std::vector<UnionMember<Base>> MembersOf() {
  return {{Classes::UnionKey, typeid(Classes), &formatterOf<Classes>, []() -> Base* { return new Classes; }}...};
}
