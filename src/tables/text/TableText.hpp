#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"
#include "tables/TableFile.hpp"

// A table as people write it:
//
//   # The first line names the columns, each one below it is a row. The first column is the row's key.
//   BallIdX  BallName      DefaultDisplay
//   1001     BALL_RANGE    true
//   1002     "BALL BLUE"   -
//
//   # The key column again: more columns of the same rows.
//   BallIdX  PowerLevel
//   1002     2
//
// What isn't written, or is "-", stays empty. Numbers that stand for something can be written by name (TableRules.hpp).
// A table that is a single record has one member with its value on each line. A list is written value by value, and
// 3*0.5 stands for 0.5 0.5 0.5.
struct TableText {
  struct Cell {
    int Line = 0;
    Maybe<std::string> Text;
  };
  using Row = std::vector<Cell>;

  std::string File;  // "tb_ball"
  bool IsRecord = false;
  Row Columns;
  std::vector<Row> Rows;  // of a record: the values of each column

  // Columns.size() for none.
  std::size_t ColumnAt(std::string_view name) const;
  const std::string& NameOf(std::size_t column) const { return Columns[column].Text.OrEmpty(); }
};

// What is wrong with tables, with file, line and column.
struct TableProblems {
  void Add(const TableText& table, int line, std::string_view column, std::string_view what);
  std::vector<std::string> Lines;
};

TableText ReadTableText(std::string file, std::string_view text, bool isRecord, TableProblems& problems);
void CheckColumns(const TableText& text, std::span<const std::string_view> known, TableProblems& problems);

// The table of a row type, as far as the text is sound. The code is made in the source files of rows/.
template <class Row>
TableFile<Row> TableOfText(const TableText& text, TableProblems& problems);

// Fills the members of a row from its cells, or those of a record.
class RowFiller {
 public:
  RowFiller(const TableText& text, const TableText::Row* row, TableProblems& problems)
      : _text(text), _row(row), _problems(problems) {}

  void operator()(std::string_view column, bool& value);
  void operator()(std::string_view column, std::int32_t& value);
  void operator()(std::string_view column, float& value);
  void operator()(std::string_view column, double& value);
  void operator()(std::string_view column, Maybe<std::string>& value);
  void operator()(std::string_view column, Maybe<std::vector<float>>& value);
  void operator()(std::string_view column, Maybe<std::vector<std::string>>& value);

  void Key(std::int32_t& key) { (*this)(_text.NameOf(0), key); }
  void Key(std::string& key) { key = _row->front().Text.OrEmpty(); }

 private:
  std::span<const TableText::Cell> cellsOf(std::string_view column) const;
  // Null when there is no value.
  const TableText::Cell* cellOf(std::string_view column) const;
  template <class T>
  void number(std::string_view column, const TableText::Cell& cell, T& value);

  const TableText& _text;
  const TableText::Row* _row;
  TableProblems& _problems;
};
