/*
 * Reads INI text into named sections of key and value pairs, and writes them back. Loading turns
 * the bytes into UTF-8, and parse then cuts them into lines and fills the sections through Set.
 * Values stay raw text until a caller asks for a string, bool or number. Names and keys are
 * matched by a comparer that the Ini passes on to its sections. Calls that work with positions
 * need a section marked Ordered and throw otherwise.
 */
#include "toolbox/Ini.hpp"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <limits>
#include <stdexcept>

#include "engine/host/Files.hpp"
#include "engine/text/ParseText.hpp"

namespace {

// Turns a file's bytes into UTF-8. The mark at their start tells whether they are in UTF-16.
std::string decode(std::string bytes) {
  // Text without any mark is returned unchanged, taken as UTF-8 already.
  if (bytes.starts_with("\xEF\xBB\xBF")) return bytes.substr(3);
  const bool littleEndian = bytes.starts_with("\xFF\xFE");
  if (!littleEndian && !bytes.starts_with("\xFE\xFF")) return bytes;
  std::u16string text;
  // Starts behind the two-byte mark, and an odd last byte is dropped. In little-endian order the
  // bytes 41 00 give 0x00 << 8 | 0x41, the letter A.
  for (std::size_t i = 2; i + 1 < bytes.size(); i += 2) {
    const std::uint8_t first = std::uint8_t(bytes[i]), second = std::uint8_t(bytes[i + 1]);
    text += char16_t(littleEndian ? second << 8 | first : first << 8 | second);
  }
  return FromUtf16(text);
}

// Always writes the result, using none if the text is no number.
template <class T>
bool convert(const Maybe<std::string>& text, T& result, T none) {
  const Maybe<T> number = TryParseNumber<T>(text.OrEmpty());
  result = number.ValueOr(none);
  return bool(number);
}

}  // namespace

std::string IniValue::GetString(bool allowOuterQuotes, bool preserveWhitespace) const {
  const std::string_view raw = Value.OrEmpty(), trimmed = Trim(raw);
  // The size test keeps a lone quote from counting as both the opening and the closing one. Spaces
  // outside the quotes are dropped in either mode; preserveWhitespace then decides about those
  // inside.
  if (allowOuterQuotes && trimmed.size() >= 2 && trimmed.front() == '"' && trimmed.back() == '"') {
    const std::string_view inner = trimmed.substr(1, trimmed.size() - 2);
    return std::string(preserveWhitespace ? inner : Trim(inner));
  }
  return std::string(preserveWhitespace ? raw : trimmed);
}

// Any text but the two words gives false for both the result and the return value.
bool IniValue::TryConvertBool(bool& result) const {
  const std::string word = ToLower(Trim(Value.OrEmpty()));
  result = word == "true";
  return result || word == "false";
}
bool IniValue::TryConvertInt(std::int32_t& result) const { return convert(Value, result, 0); }
bool IniValue::TryConvertDouble(double& result) const {
  return convert(Value, result, std::numeric_limits<double>::quiet_NaN());
}

bool IniValue::ToBool(bool fallback) const {
  bool result;
  return TryConvertBool(result) ? result : fallback;
}
std::int32_t IniValue::ToInt(std::int32_t fallback) const {
  std::int32_t result;
  return TryConvertInt(result) ? result : fallback;
}
double IniValue::ToDouble(double fallback) const {
  double result;
  return TryConvertDouble(result) ? result : fallback;
}

// Searches from the front and gives end() for an unknown key.
IniSection::Entries::const_iterator IniSection::find(std::string_view key) const {
  return std::find_if(begin(), end(), [&](const Entry& entry) { return _comparer(entry.first, key); });
}

void IniSection::Add(std::string key, IniValue value) {
  if (ContainsKey(key)) throw std::invalid_argument("the section has a key " + key);
  _entries.emplace_back(std::move(key), std::move(value));
}

void IniSection::Set(std::string key, IniValue value) {
  const auto found = find(key);
  if (found == end()) return Add(std::move(key), std::move(value));
  // Only the value changes, so the entry keeps its position and the key's first spelling.
  _entries[std::size_t(found - begin())].second = std::move(value);
}

// Returns a copy, and an unknown key gives an empty value without being added.
IniValue IniSection::operator[](std::string_view key) const {
  const auto found = find(key);
  return found == end() ? IniValue() : found->second;
}

bool IniSection::Remove(std::string_view key) {
  const auto found = find(key);
  if (found == end()) return false;
  _entries.erase(found);
  return true;
}

void IniSection::check(std::string_view action, int index, int count) const {
  if (!Ordered) throw std::logic_error(FormatText("Cannot {0}: section was not ordered.", action));
  // An index equal to Count() passes, since Insert may add at the end.
  if (index < 0 || index > Count()) throw std::out_of_range("Index must be within the bounds.\nParameter name: index");
  if (count < 0) throw std::out_of_range("Count cannot be less than zero.\nParameter name: count");
  // Subtracting avoids an overflow that index + count could have.
  if (count <= Count() - index) return;
  throw std::invalid_argument(
      "Index and count were out of bounds for the array or count is greater than the number of elements from index to "
      "the end of the source collection.");
}

int IniSection::indexOf(std::string_view operation, std::string_view key, int index, int count) const {
  check(FormatText("call {0} on IniSection", operation), index, count);
  // An unknown key yields Count(), which is never below index + count after the check, so it
  // becomes -1. A key at 1 searched from index 2 gives -1 too.
  const int found = int(find(key) - begin());
  return found >= index && found < index + count ? found : -1;
}

IniSection::Entries::iterator IniSection::at(std::string_view action, int index) {
  check(action, index == Count() ? -1 : index, 0);  // behind the last one there is nothing
  return _entries.begin() + index;
}

IniValue& IniSection::At(int index) { return at("index IniSection using integer key", index)->second; }

void IniSection::Insert(int index, std::string key, IniValue value) {
  check("call Insert(int, string, IniValue) on IniSection", index, 0);
  Add(std::move(key), std::move(value));
  // Add has put the entry last, and this moves it into place: a b c x with index 1 becomes a x b
  // c.
  std::rotate(_entries.begin() + index, _entries.end() - 1, _entries.end());
}

void IniSection::InsertRange(int index, const std::vector<Entry>& pairs) {
  check("call InsertRange(int, IEnumerable<KeyValuePair<string, IniValue>>) on IniSection", index, 0);
  // The growing index keeps the pairs in their given order. A duplicate key throws, and the pairs
  // before it stay inserted.
  for (const auto& [key, value] : pairs) Insert(index++, key, value);
}

void IniSection::RemoveAt(int index) { _entries.erase(at("call RemoveAt(int) on IniSection", index)); }
void IniSection::RemoveRange(int index, int count) {
  check("call RemoveRange(int, int) on IniSection", index, count);
  _entries.erase(begin() + index, begin() + index + count);
}

void IniSection::Reverse() {
  // With zeros only the Ordered test can fail.
  check("call Reverse() on IniSection", 0, 0);
  std::reverse(_entries.begin(), _entries.end());
}
void IniSection::Reverse(int index, int count) {
  check("call Reverse(int, int) on IniSection", index, count);
  std::reverse(_entries.begin() + index, _entries.begin() + index + count);
}

std::vector<IniValue> IniSection::GetOrderedValues() const {
  check("call GetOrderedValues() on IniSection", 0, 0);
  std::vector<IniValue> values;
  for (const auto& [key, value] : _entries) values.push_back(value);
  return values;
}

void Ini::Load(const std::filesystem::path& path, bool ordered) {
  parse(decode(std::string(AsText(ReadFile(path)))), ordered);
}
void Ini::Load(std::istream& stream, bool ordered) {
  parse(decode({std::istreambuf_iterator<char>(stream), {}}), ordered);
}

// Lines before the first section are skipped. A header seen again replaces the earlier section,
// and a key seen again in a section replaces the earlier value.
void Ini::parse(std::string_view text, bool ordered) {
  IniSection* current = nullptr;
  while (!text.empty()) {
    const std::string_view line = text.substr(0, text.find_first_of("\r\n"));
    // Takes one line end off, or nothing more at the end of the text. A "\r\n" leaves an empty
    // line behind, which is skipped for having no equals sign.
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    const std::string_view content = Trim(line);
    if (content.starts_with('[')) {
      const auto end = content.find(']');
      if (end != std::string_view::npos)
        current = &Set(Trim(content.substr(1, end - 1)), IniSection(_comparer, ordered));
    } else if (current != nullptr && !content.starts_with(';')) {
      // The first equals sign divides the line, so "a=b=c" gives the key a and the value "b=c".
      // The value keeps its spaces for GetString to decide on.
      const auto equals = line.find('=');
      if (equals == 0 || equals == std::string_view::npos) continue;
      current->Set(std::string(Trim(line.substr(0, equals))), std::string(line.substr(equals + 1)));
    }
  }
}

void Ini::Save(const std::filesystem::path& path) const { WriteFile(path, AsBytes(GetContents())); }
void Ini::Save(const std::filesystem::path& path, std::ios::openmode mode) const {
  std::ofstream file;
  // Set before opening, so that a file that can't be opened throws as well.
  file.exceptions(std::ios::failbit | std::ios::badbit);
  file.open(path, mode | std::ios::binary);
  Save(file);
}
void Ini::Save(std::ostream& stream) const { stream << GetContents() << std::flush; }

// Comments aren't kept by parse, so they don't come back here.
std::string Ini::GetContents() const {
  std::string text;
  for (const auto& [name, section] : _sections) {
    if (section.Count() == 0 && !SaveEmptySections) continue;
    text += '[' + std::string(Trim(name)) + "]\n";
    for (const auto& [key, value] : section) text += key + '=' + value.Value.OrEmpty() + '\n';
    text += '\n';
  }
  return text;
}

IniSection* Ini::TryGetSection(std::string_view name) {
  for (auto& [known, section] : _sections) {
    if (_comparer(known, name)) return &section;
  }
  return nullptr;
}

// Unlike the lookup in a section, this adds a section that is missing.
IniSection& Ini::operator[](std::string_view name) {
  IniSection* const found = TryGetSection(name);
  return found != nullptr ? *found : Add(name);
}

IniSection& Ini::Set(std::string_view name, const IniSection& section) {
  // The copy is made under this Ini's comparer, so keys that it holds equal merge and the last
  // value wins. The order mark survives only if both comparers are the same.
  IniSection own(_comparer, section._comparer == _comparer && section.Ordered);
  for (const auto& [key, value] : section) own.Set(key, value);
  return (*this)[name] = std::move(own);
}

IniSection& Ini::Add(std::string_view name, const IniSection& section) {
  if (ContainsSection(name)) throw std::invalid_argument("there is a section " + std::string(name));
  // The empty section must exist before Set runs, because Set looks it up with operator[], which
  // would otherwise call Add again without end.
  _sections.emplace_back(name, IniSection(_comparer));
  return Set(name, section);
}

bool Ini::Remove(std::string_view name) {
  return std::erase_if(_sections, [&](const auto& one) { return _comparer(one.first, name); }) > 0;
}
