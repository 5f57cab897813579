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

struct KeyCounter {
  int Count = 0;
  template <class M>
  constexpr void operator()(std::string_view, const M&) {
    ++Count;
  }
  constexpr void SkipKeys(int count) { Count += count; }
  constexpr void KeysFrom(int key) { Count = key; }
};

struct MemberWriter {
  Writer& Out;
  int Key = 0;

  template <class M>
  void operator()(std::string_view, const M& member) {
    static_assert(AlwaysThere<M>, "this can be absent: hold it in a Maybe");
    Format<M>::Write(Out, member);
    ++Key;
  }
  void SkipKeys(int count) { KeysFrom(Key + count); }
  void KeysFrom(int key) {
    for (; Key < key; ++Key) Out.Nil();
  }
};

struct MemberReader {
  Reader& In;
  const int Count;
  int Key = 0;

  template <class M>
  void operator()(std::string_view, M& member) {
    Key++ < Count ? Format<M>::Read(In, member) : void(member = M{});
  }
  void SkipKeys(int count) { KeysFrom(Key + count); }
  void KeysFrom(int key) {
    for (; Key < key; ++Key) {
      if (Key < Count) In.Skip();
    }
  }
};

struct NamedMemberWriter {
  Writer& Out;
  template <class M>
  void operator()(std::string_view name, const M& member) {
    static_assert(AlwaysThere<M>, "this can be absent: hold it in a Maybe");
    Out.Text(name);
    Format<M>::Write(Out, member);
  }
};

// Reads the value into the member of that name, if there is one.
struct NamedMemberReader {
  Reader& In;
  std::string_view Name;
  bool Found = false;
  template <class M>
  void operator()(std::string_view name, M& member) {
    if (Found || name != Name) return;
    Found = true;
    Format<M>::Read(In, member);
  }
};

}  // namespace format

template <HasFields T>
void Format<T>::Write(Writer& out, const T& record) {
  format::KeyCounter keys;
  VisitFields(record, keys);
  if constexpr (format::KeyedByName<T>) {
    out.Map(std::size_t(keys.Count));
    VisitFields(record, format::NamedMemberWriter{out});
  } else {
    out.Array(std::size_t(keys.Count));
    VisitFields(record, format::MemberWriter{out});
  }
}

template <HasFields T>
void Format<T>::Read(Reader& in, T& record) {
  if constexpr (format::KeyedByName<T>) {
    VisitFields(record, [](std::string_view, auto& member) { member = {}; });
    for (std::uint32_t left = in.Map(); left > 0; --left) {
      format::NamedMemberReader member{in, in.TakeNil() ? std::string_view() : in.Text()};
      VisitFields(record, member);
      if (!member.Found) in.Skip();
    }
  } else {
    format::MemberReader members{in, int(in.Array())};
    VisitFields(record, members);
    members.KeysFrom(members.Count);
  }
}
