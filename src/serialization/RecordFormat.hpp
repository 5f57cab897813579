#pragma once

#include "serialization/Codec.hpp"

// Makes the code of records; included by the source files that own them, never by headers. See Codec.hpp.
namespace format {

template <class T>
concept KeyedByName = T::KeyedByName;

template <class M>
concept AlwaysThere = !HasFields<M> && !requires(M & member) {
  member.clear();
};

// What is done with a member, whatever record it is in. A record adds next to no code of its own, or a thousand of them
// would take minutes to compile.
struct MemberFormat {
  void (*Write)(Writer& out, const void* member);
  void (*Read)(Reader& in, void* member);
  void (*Clear)(void* member);
};

template <class M>
void clear(void* member) {
  if constexpr (requires(M & m) { m.Reset(); }) {
    static_cast<M*>(member)->Reset();
  } else {
    *static_cast<M*>(member) = M{};
  }
}

template <class M>
constexpr MemberFormat memberFormat = {
    [](Writer& out, const void* member) { Format<M>::Write(out, *static_cast<const M*>(member)); },
    [](Reader& in, void* member) { Format<M>::Read(in, *static_cast<M*>(member)); }, clear<M>};

// Meets the members of a record one by one.
class MemberVisitor {
 public:
  template <class M>
  void operator()(std::string_view name, M& member) {
    static_assert(AlwaysThere<M>, "this can be absent: hold it in a Maybe");
    Visit(name, &member, memberFormat<M>);
  }
  void SkipKeys(int count) { KeysFrom(_key + count); }
  void KeysFrom(int key) {
    for (; _key < key; ++_key) VisitGap();
  }

 protected:
  ~MemberVisitor() = default;
  virtual void Visit(std::string_view name, void* member, const MemberFormat& format) = 0;
  virtual void VisitGap() {}

  int _key = 0;  // of the next member
};

// A record of any type, and the way to its members.
struct AnyRecord {
  void* Record;
  void (*VisitMembers)(void* record, MemberVisitor& visitor);
  bool KeyedByName;
};

template <class T>
AnyRecord anyRecord(const T& record) {
  return {const_cast<T*>(&record), [](void* it, MemberVisitor& visitor) { VisitFields(*static_cast<T*>(it), visitor); },
          KeyedByName<T>};
}

void write(Writer& out, const AnyRecord& record);
void read(Reader& in, const AnyRecord& record);

}  // namespace format

template <class T>
void Format<T>::Write(Writer& out, const T& record) {
  format::write(out, format::anyRecord(record));
}

template <class T>
void Format<T>::Read(Reader& in, T& record) {
  format::read(in, format::anyRecord(record));
}
