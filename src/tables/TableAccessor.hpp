#pragma once

#include <cstdint>
#include <functional>
#include <utility>

#include "engine/Ptr.hpp"
#include "tables/TableFile.hpp"

// What is made from the table file of a row type; nothing when the file can't be read. The code is in TableManager.cpp,
// where alone it is needed.
template <class T, class Row>
Ptr<T> ReadLookup();
template <class T, class Row>
Ptr<T> MakeLookup(const Table<Row>& rows);

// What becomes of a table that is held when its file is read again.
enum class Reload : std::uint8_t {
  Overwrites,  // replaced, by nothing if the file can't be read
  Replaces,    // replaced if the file can be read
  KeepsFirst,  // the file is read, the table stays
  Never,       // the file isn't read again
};

// Gives a table. Its file is read when it is first asked for; while that fails it gives nothing and tries each time.
template <class T>
class TableAccessor {
 public:
  using Reader = Ptr<T> (*)();
  TableAccessor(Reload reload, Reader read) : _reload(reload), _read(read) {}
  TableAccessor(const TableAccessor&) = delete;
  TableAccessor& operator=(const TableAccessor&) = delete;

  Ptr<const T> operator()() {
    if (!_held) Load();
    return _held;
  }

  // Reads the file now; false when that fails. An error in the table itself travels to the caller and changes nothing.
  bool Load() {
    if (_held && _reload == Reload::Never) return true;
    Ptr<T> read = _read();
    const bool isRead(read);
    if (isRead && _whenRead) _whenRead(*read);
    if (isRead ? !_held || _reload != Reload::KeepsFirst : _reload == Reload::Overwrites) _held = std::move(read);
    return isRead;
  }

  // What is held now, without reading.
  const Ptr<T>& Held() const { return _held; }

  // Tells somebody of every table that is read, before it is held.
  void WhenRead(std::function<void(const T&)> tell) { _whenRead = std::move(tell); }

 private:
  Reload _reload;
  Reader _read;
  Ptr<T> _held;
  std::function<void(const T&)> _whenRead;
};

// The table as it is in the file.
template <class Row>
struct TableOf : TableAccessor<TableFile<Row>> {
  explicit TableOf(Reload reload = Reload::Overwrites) : TableAccessor<TableFile<Row>>(reload, ReadTable<Row>) {}
};

// A lookup over a table that nobody needs as it is.
template <class T, class Row>
struct LookupOf : TableAccessor<T> {
  explicit LookupOf(Reload reload = Reload::Replaces) : TableAccessor<T>(reload, ReadLookup<T, Row>) {}
};

// A lookup beside the table itself. One reading of the file serves both.
template <class T, class Row>
class LookupBeside {
 public:
  explicit LookupBeside(TableOf<Row>& table, Reload reload = Reload::KeepsFirst, bool needsTable = false)
      : _table(table), _needsTable(needsTable) {
    Ptr<T> (*const make)(const Table<Row>&) = MakeLookup<T, Row>;
    table.WhenRead([this, reload, make](const Table<Row>& rows) {
      if (!_held || reload != Reload::KeepsFirst) _held = make(rows);
    });
  }
  LookupBeside(const LookupBeside&) = delete;
  LookupBeside& operator=(const LookupBeside&) = delete;

  Ptr<const T> operator()() {
    if (!_held || (_needsTable && !_table.Held())) _table.Load();
    return _held;
  }

 private:
  TableOf<Row>& _table;
  bool _needsTable;  // asks for the file again while the table itself isn't held
  Ptr<T> _held;
};
