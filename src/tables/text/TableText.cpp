/*
 * Turns the text of a table into cells, and the cells into the members of a row. ReadTableText
 * cuts the text into lines and cells; those of a record go straight into Columns and Rows, those
 * of other tables pass through Builder, which joins blocks of columns by key. CheckColumns and
 * RowFiller then work on the finished TableText and find columns by name through ColumnAt.
 * Problems are collected while the work goes on, so one pass can report several.
 */
#include "tables/text/TableText.hpp"

#include <algorithm>
#include <cmath>

#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "tables/text/TableRules.hpp"

namespace {

// The carriage return counts as a blank, so lines that end in \r\n leave nothing behind in their
// last cell.
constexpr std::string_view blanks = " \t\r";

// The next word or quoted text. False at the end of the line, and at a quote that isn't closed.
bool takeCell(std::string_view& line, Maybe<std::string>& cell) {
  line.remove_prefix(std::min(line.find_first_not_of(blanks), line.size()));
  if (line.empty() || line.front() == '#') return false;
  const bool isQuoted = line.front() == '"';
  // The opening quote stays at the front of the line, and ReadTableText tells from it that the
  // line broke off here and not at a comment or its end.
  if (isQuoted && line.find('"', 1) == std::string_view::npos) return false;
  if (isQuoted) line.remove_prefix(1);
  const std::string_view text = line.substr(0, isQuoted ? line.find('"') : line.find_first_of(blanks));
  line.remove_prefix(std::min(text.size() + 1, line.size()));
  // A bare - is an empty cell, while "-" in quotes is the text itself and "" is a text without
  // characters.
  cell = isQuoted || text != "-" ? Maybe<std::string>(text) : std::nullopt;
  return true;
}

TableText::Row takeCells(std::string_view& line, int number) {
  TableText::Row cells;
  for (TableText::Cell cell{number, {}}; takeCell(line, cell.Text);) cells.push_back(cell);
  return cells;
}

// 3*0.5 becomes three cells.
TableText::Row repeated(std::span<const TableText::Cell> cells) {
  TableText::Row all;
  for (const TableText::Cell& cell : cells) {
    const std::string& text = cell.Text.OrEmpty();
    const std::size_t star = text.find('*');
    // In 3*0.5 the star is at 1, so the count is read from "3" and 0.5 goes in three times.
    // Without a star, or without a small whole number before it, the cell stays as it is.
    const auto count = TryParseNumber<std::uint8_t>(std::string_view(text).substr(0, star));
    if (star == std::string::npos || !count) {
      all.push_back(cell);
    } else {
      all.insert(all.end(), *count, {cell.Line, text.substr(star + 1)});
    }
  }
  return all;
}

// Takes the lines of a table one by one.
class Builder {
 public:
  Builder(TableText& table, TableProblems& problems) : _table(table), _problems(problems) {}

  // The first line, and later ones that start with the key column's name, open a block. cells must
  // not be empty, since front() is read at once.
  void Add(const TableText::Row& cells) {
    if (_table.Columns.empty() || cells.front().Text == _table.NameOf(0)) return beginBlock(cells);
    // With three columns from a first block and one more from a second, _first is 3 and a line
    // needs 4 - 3 + 1 = 2 cells: the key and one value.
    if (cells.size() != _table.Columns.size() - _first + 1) {
      return _problems.Add(_table, cells.front().Line, "",
                           std::to_string(cells.size()) + " cells for " +
                               std::to_string(_table.Columns.size() - _first + 1) +
                               " columns; a text with blanks stands in quotes");
    }
    if (TableText::Row* row = rowOf(cells.front())) {
      std::copy(cells.begin() + 1, cells.end(), row->begin() + std::ptrdiff_t(_first));
    }
  }

 private:
  void beginBlock(const TableText::Row& names) {
    _isFirst = _table.Columns.empty();
    if (_isFirst) _table.Columns.push_back(names.front());
    _first = _table.Columns.size();
    _table.Columns.insert(_table.Columns.end(), names.begin() + 1, names.end());
    for (TableText::Row& row : _table.Rows) row.resize(_table.Columns.size());
  }

  TableText::Row* rowOf(const TableText::Cell& key) {
    if (_isFirst) {
      // In the first block a key that comes twice makes two rows; later blocks fill the first row
      // that has it.
      _table.Rows.emplace_back(_table.Columns.size()).front() = key;
      return &_table.Rows.back();
    }
    const auto row = std::ranges::find_if(_table.Rows, [&](const auto& one) { return one.front().Text == key.Text; });
    if (row != _table.Rows.end()) return &*row;
    _problems.Add(_table, key.Line, _table.NameOf(0), "no row above has the key " + key.Text.OrEmpty());
    return nullptr;
  }

  TableText& _table;
  TableProblems& _problems;
  std::size_t _first = 1;  // of the columns that are being filled, the key column aside
  bool _isFirst = true;
};

}  // namespace

std::size_t TableText::ColumnAt(std::string_view name) const {
  const auto column = std::ranges::find_if(Columns, [&](const Cell& one) { return one.Text.OrEmpty() == name; });
  return std::size_t(column - Columns.begin());
}

void TableProblems::Add(const TableText& table, int line, std::string_view column, std::string_view what) {
  std::string text = table.File + ".txt:" + std::to_string(line) + ": ";
  if (!column.empty()) text.append(column) += ": ";
  Lines.push_back(text.append(what));
}

TableText ReadTableText(std::string file, std::string_view text, bool isRecord, TableProblems& problems) {
  TableText table{.File = std::move(file), .IsRecord = isRecord};
  Builder builder(table, problems);
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // the mark that some editors write
  for (int number = 1; !text.empty(); ++number) {
    std::string_view line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    if (!IsUtf8(line)) {
      problems.Add(table, number, "", "the text isn't UTF-8");
      continue;
    }
    const TableText::Row cells = takeCells(line, number);
    // Asked before the cells are used, so that a line broken off at a quote isn't stored with the
    // cells before it.
    if (line.starts_with('"')) {
      problems.Add(table, number, "", "a quote isn't closed");
    } else if (cells.empty()) {
      continue;
    } else if (isRecord) {
      // Columns and Rows grow together here, so a member's values have the index of its name.
      table.Columns.push_back(cells.front());
      table.Rows.push_back(repeated(std::span(cells).subspan(1)));
    } else {
      builder.Add(cells);
    }
  }
  return table;
}

void CheckColumns(const TableText& text, std::span<const std::string_view> known, TableProblems& problems) {
  for (std::size_t at = 0; at < text.Columns.size(); ++at) {
    const std::string& column = text.Columns[at].Text.OrEmpty();
    if (std::ranges::find(known, column) == known.end()) {
      problems.Add(text, text.Columns[at].Line, column, "there is no such column");
    } else if (text.ColumnAt(column) != at) {
      // ColumnAt finds the first column of a name, so the second of two gets an index other than
      // its own.
      problems.Add(text, text.Columns[at].Line, column, "the column stands here twice");
    }
  }
}

// For a record, _row is null and the result is the member's whole list of values; otherwise it is
// the one cell of the row.
std::span<const TableText::Cell> RowFiller::cellsOf(std::string_view column) const {
  const std::size_t at = _text.ColumnAt(column);
  if (at == _text.Columns.size()) return {};
  return _row ? std::span(*_row).subspan(at, 1) : std::span(_text.Rows[at]);
}

const TableText::Cell* RowFiller::cellOf(std::string_view column) const {
  const auto cells = cellsOf(column);
  if (cells.size() > 1) _problems.Add(_text, cells[1].Line, column, "there is only one value here");
  return cells.empty() || !cells.front().Text ? nullptr : &cells.front();
}

template <class T>
void RowFiller::number(std::string_view column, const TableText::Cell& cell, T& value) {
  const Maybe<T> number = TryParseNumber<T>(cell.Text.OrEmpty());
  // Infinity and NaN are turned down even where they parse, and a value that fails keeps what it
  // held.
  if (number && std::isfinite(double(*number))) {
    value = *number;
  } else {
    _problems.Add(_text, cell.Line, column, "\"" + cell.Text.OrEmpty() + "\" is no number that fits here");
  }
}

void RowFiller::operator()(std::string_view column, float& value) {
  if (const auto* cell = cellOf(column)) number(column, *cell, value);
}

void RowFiller::operator()(std::string_view column, double& value) {
  if (const auto* cell = cellOf(column)) number(column, *cell, value);
}

void RowFiller::operator()(std::string_view column, std::int32_t& value) {
  const auto* cell = cellOf(column);
  if (!cell) return;
  // Names go first: in a column of reward kinds, GOLD becomes 1 and is never parsed as a number.
  const Maybe<std::int32_t> named = NumberNamed(_text.File, column, *cell->Text);
  named ? void(value = *named) : number(column, *cell, value);
}

void RowFiller::operator()(std::string_view column, bool& value) {
  const auto* cell = cellOf(column);
  if (!cell) return;
  value = *cell->Text == "true";
  if (!value && *cell->Text != "false") _problems.Add(_text, cell->Line, column, "neither true nor false");
}

void RowFiller::operator()(std::string_view column, Maybe<std::string>& value) {
  if (const auto* cell = cellOf(column)) value = cell->Text;
}

void RowFiller::operator()(std::string_view column, Maybe<std::vector<float>>& value) {
  const auto cells = cellsOf(column);
  if (cells.empty()) return;
  value.Emplace();
  // A value that fails still takes its place as 0, so the ones after it keep their index.
  for (const TableText::Cell& cell : cells) number(column, cell, value->emplace_back());
}

void RowFiller::operator()(std::string_view column, Maybe<std::vector<std::string>>& value) {
  const auto cells = cellsOf(column);
  if (cells.empty()) return;
  value.Emplace();
  for (const TableText::Cell& cell : cells) {
    const std::string& text = value->emplace_back(cell.Text.OrEmpty());
    if (!TakesNames(_text.File, column) || NumberNamed(_text.File, column, text)) continue;
    _problems.Add(_text, cell.Line, column, "there is no " + text);
  }
}
