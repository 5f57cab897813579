#pragma once

#include <concepts>
#include <set>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "serialization/DecodeError.hpp"
#include "serialization/Reader.hpp"
#include "serialization/Writer.hpp"

// MessagePack for everything that travels or is stored.
//
//   Bytes bytes = Encode(record);
//   auto record = Decode<GetBagStateRes>(bytes);                                 // throws DecodeError
//   auto answer = Decode<Ptr<ProtocolRes>>(bytes);                               // a union: see Union.hpp
//   auto rows = Decode<OrderedMap<std::int32_t, Maybe<golf::TbClub>>>(bytes);    // a table
//
// A record is a struct with a FIELDS list. It travels as an array with one element per key, or as a map by field name
// if it says `static constexpr bool KeyedByName = true;`. Members missing in the bytes become zero, whatever the
// record's constructor sets; members without a key stay as they are.
//
// A text, list, map, block of bytes or record can be absent on the wire, so as a member it is held in a Maybe (or, a
// record, in a Ptr), and so is a record in a list or map: Maybe<std::vector<Maybe<ClubItem>>>.
//
// The code of a record is made once, in the source file of its feature, which includes RecordFormat.hpp. There it is
// enough that a union or another record uses it; a record that stands alone needs `template struct Format<TbClub>;`.
// The linker misses Format<TbClub>::Read if nobody did.
template <class T>
struct Format {
  [[gnu::used]] static void Write(Writer& out, const T& record);
  [[gnu::used]] static void Read(Reader& in, T& record);
};

template <class T>
Bytes Encode(const T& value) {
  Writer out;
  Format<T>::Write(out, value);
  return out.Take();
}

// Reads a value from the start of the bytes; what stands behind it is ignored.
template <class T>
T Decode(ByteView bytes) {
  Reader in(bytes);
  T value{};
  Format<T>::Read(in, value);
  return value;
}

template <std::integral T>
struct Format<T> {
  static void Write(Writer& out, T value) {
    if constexpr (std::is_signed_v<T>) {
      out.Integer(value);
    } else {
      out.Unsigned(value);
    }
  }
  static void Read(Reader& in, T& value) { value = in.Integer<T>(); }
};

template <>
struct Format<bool> {
  static void Write(Writer& out, bool value) { out.Bool(value); }
  static void Read(Reader& in, bool& value) { value = in.Bool(); }
};

// A number without an enumerator is carried through.
template <class T>
requires std::is_enum_v<T>
struct Format<T> {
  using Number = std::underlying_type_t<T>;
  static void Write(Writer& out, T value) { Format<Number>::Write(out, Number(value)); }
  static void Read(Reader& in, T& value) { value = T(in.Integer<Number>()); }
};

template <>
struct Format<float> {
  static void Write(Writer& out, float value) { out.Float(value); }
  static void Read(Reader& in, float& value) { value = in.Float(); }
};

template <>
struct Format<double> {
  static void Write(Writer& out, double value) { out.Double(value); }
  static void Read(Reader& in, double& value) { value = in.Double(); }
};

template <>
struct Format<DateTime> {
  static void Write(Writer& out, DateTime value) { out.Date(value); }
  static void Read(Reader& in, DateTime& value) { value = in.Date(); }
};

template <>
struct Format<TimeSpan> {
  static void Write(Writer& out, TimeSpan value) { out.Integer(value.Ticks); }
  static void Read(Reader& in, TimeSpan& value) { value.Ticks = in.Integer<std::int64_t>(); }
};

template <>
struct Format<Vector3> {
  static void Write(Writer& out, Vector3 value);
  static void Read(Reader& in, Vector3& value);
};

template <>
struct Format<std::string> {
  static void Write(Writer& out, const std::string& value) { out.Text(value); }
  static void Read(Reader& in, std::string& value) { value = in.Text(); }
};

template <>
struct Format<Bytes> {
  static void Write(Writer& out, const Bytes& value) { out.Binary(value); }
  static void Read(Reader& in, Bytes& value) { value = Bytes(in.Binary()); }
};

template <class T>
struct Format<Maybe<T>> {
  static void Write(Writer& out, const Maybe<T>& value) { value ? Format<T>::Write(out, *value) : out.Nil(); }
  static void Read(Reader& in, Maybe<T>& value) { in.TakeNil() ? value.Reset() : Format<T>::Read(in, value.Emplace()); }
};

// The base of a union names it with `static const Union<Base>& Members();`.
template <class Base>
class Union;
template <class T>
concept UnionBase = requires {
  { T::Members() } -> std::same_as<const Union<T>&>;
};

template <class T>
struct Format<Ptr<T>> {
  static void Write(Writer& out, const Ptr<T>& object) {
    if (!object) return out.Nil();
    if constexpr (UnionBase<T>) {
      T::Members().Write(out, *object);
    } else {
      Format<T>::Write(out, *object);
    }
  }
  static void Read(Reader& in, Ptr<T>& object) {
    object.Reset();
    if (in.TakeNil()) return;
    if constexpr (UnionBase<T>) {
      object = T::Members().Read(in);
    } else {
      in.Claim(1, sizeof(T));
      object = Ptr<T>::Make();
      Format<T>::Read(in, *object);
    }
  }
};

template <class T>
struct Format<std::vector<T>> {
  static_assert(!HasFields<T>, "a record in a list can be absent: hold it in a Maybe");
  static void Write(Writer& out, const std::vector<T>& list) {
    out.Array(list.size());
    for (const T& one : list) Format<T>::Write(out, one);
  }
  static void Read(Reader& in, std::vector<T>& list) {
    const std::uint32_t count = in.Array();
    in.Claim(count, sizeof(T));
    list = std::vector<T>(count);
    for (T& one : list) {
      if constexpr (std::same_as<T, std::string>) {
        if (in.TakeNil()) continue;  // a plain text can't be absent: it stays empty
      }
      Format<T>::Read(in, one);
    }
  }
};

template <class T>
struct Format<std::set<T>> {
  static void Write(Writer& out, const std::set<T>& set) {
    out.Array(set.size());
    for (const T& one : set) Format<T>::Write(out, one);
  }
  static void Read(Reader& in, std::set<T>& set) {
    set.clear();
    for (std::uint32_t left = in.Array(); left > 0; --left) {
      T one{};
      Format<T>::Read(in, one);
      set.insert(std::move(one));
    }
  }
};

template <class K, class V>
struct Format<OrderedMap<K, V>> {
  static_assert(!HasFields<V>, "a record in a map can be absent: hold it in a Maybe");
  static void Write(Writer& out, const OrderedMap<K, V>& map) {
    out.Map(map.size());
    for (const auto& [key, value] : map) {
      Format<K>::Write(out, key);
      Format<V>::Write(out, value);
    }
  }
  static void Read(Reader& in, OrderedMap<K, V>& map) {
    using Entry = typename OrderedMap<K, V>::Entry;
    const std::uint32_t count = in.Map();
    in.Claim(count, sizeof(Entry));
    std::vector<Entry> entries(count);
    for (auto& [key, value] : entries) {
      Format<K>::Read(in, key);
      Format<V>::Read(in, value);
    }
    if (!map.Assign(std::move(entries))) throw DecodeError("a map holds a key twice");
  }
};
