#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/Ptr.hpp"
#include "tables/TableFile.hpp"

// What is made from the table file of a row type; nothing when the file can't be read. The code is in TableManager.cpp,
// where alone it is needed.
template <class T, class Row>
Ptr<T> ReadLookup();
template <class T, class Row>
Ptr<T> MakeLookup(const Table<Row>& rows);

// The row or item for these keys; nothing while the table is missing.
template <class T, class... Keys>
auto FindIn(const Ptr<T>& table, const Keys&... keys) {
  const auto find = [&] {
    if constexpr (requires { table->TryGetValue(keys...); }) {
      return table->TryGetValue(keys...);
    } else {
      return FindRow(*table, keys...);
    }
  };
  static_assert(!std::is_pointer_v<decltype(find())>, "hold the table while you use what is inside it");
  return table ? find() : decltype(find())();
}

// What reading a file again does with the table that is held already.
enum class Reload : std::uint8_t {
  Overwrites,  // replaced, by nothing if the file can't be read
  Replaces,    // replaced if the file can be read
  KeepsFirst,  // the file is read, the table stays
  Never,       // the file isn't read again
};

// What accessors of all types have in common, so that it is compiled once.
class TableHolder {
 public:
  using Any = std::shared_ptr<void>;

  TableHolder(const TableHolder&) = delete;
  TableHolder& operator=(const TableHolder&) = delete;

  // Reads the file now; false when that fails. An error in the table itself travels to the caller and changes nothing.
  bool Load();

 protected:
  TableHolder(Reload reload, Any (*read)()) : _reload(reload), _read(read) {}

  const Any& get() {
    if (!_held) Load();
    return _held;
  }

  Any _held;
  std::function<void(const void*)> _whenRead;

 private:
  Reload _reload;
  Any (*_read)();
};

// Gives a table. Its file is read when it is first asked for; while that fails it gives nothing and tries each time.
template <class T>
class TableAccessor : public TableHolder {
 public:
  Ptr<const T> operator()() { return std::static_pointer_cast<const T>(get()); }

  // The row of a key, or what else a lookup finds; nothing while the table can't be read.
  template <class... Keys>
  auto Find(const Keys&... keys) {
    return FindIn((*this)(), keys...);
  }

  // The table that is held now; reads nothing.
  Ptr<T> Held() const { return std::static_pointer_cast<T>(_held); }

  // Tells somebody of every table that is read, before it is held.
  template <class Function>
  void WhenRead(Function tell) {
    _whenRead = [tell](const void* table) { tell(*static_cast<const T*>(table)); };
  }

 protected:
  using TableHolder::TableHolder;
};

// The table as it is in the file.
template <class Row>
struct TableOf : TableAccessor<TableFile<Row>> {
  explicit TableOf(Reload reload = Reload::Overwrites)
      : TableAccessor<TableFile<Row>>(reload, [] { return TableHolder::Any(ReadTable<Row>().Shared()); }) {}
};

// A lookup over a table that nobody needs as it is.
template <class T, class Row>
struct LookupOf : TableAccessor<T> {
  explicit LookupOf(Reload reload = Reload::Replaces)
      : TableAccessor<T>(reload, [] { return TableHolder::Any(ReadLookup<T, Row>().Shared()); }) {}
};

// A lookup beside the table itself. One reading of the file serves both.
template <class T, class Row>
class LookupBeside {
 public:
  explicit LookupBeside(TableOf<Row>& table, Reload reload = Reload::KeepsFirst, bool needsTable = false)
      : _table(table), _needsTable(needsTable) {
    table.WhenRead([this, reload](const Table<Row>& rows) {
      if (!_held || reload != Reload::KeepsFirst) _held = MakeLookup<T, Row>(rows).Shared();
    });
  }
  LookupBeside(const LookupBeside&) = delete;
  LookupBeside& operator=(const LookupBeside&) = delete;

  Ptr<const T> operator()() {
    if (!_held || (_needsTable && !_table.Held())) _table.Load();
    return std::static_pointer_cast<const T>(_held);
  }

  template <class... Keys>
  auto Find(const Keys&... keys) {
    return FindIn((*this)(), keys...);
  }

 private:
  TableOf<Row>& _table;
  bool _needsTable;  // asks for the file again while the table itself isn't held
  TableHolder::Any _held;
};
