/*
 * Packs the texts of a language into an enciphered file and unpacks them again. The plain form is
 * the number of texts, then for each text its length in bytes and the bytes themselves. BuildIn
 * makes such files from a table with Write, and TextManager loads them with Read, so the two must
 * agree on this form.
 */
#include "sdk/TextFile.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/Assets.hpp"
#include "engine/host/Files.hpp"
#include "foundation/XXTea.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/TextManager.hpp"
#include "tables/text/TableText.hpp"

namespace Norvik::TextFile {
namespace {

// The largest length that fits into the two bytes of addNumber.
constexpr std::size_t LongestText = 0xFFFF;

G::Util::XXTea cipher() { return G::Util::XXTea(Host<ProjectSettings>().textFileKey); }

// The high byte goes first: 300 becomes 1, 44. Numbers must not exceed 0xFFFF, as higher bits are
// dropped.
void addNumber(Bytes& bytes, std::size_t number) {
  bytes.push_back(std::uint8_t(number >> 8));
  bytes.push_back(std::uint8_t(number));
}

// Cuts the front off `rest`. The result is a view, so the bytes beneath must outlive it.
ByteView take(ByteView& rest, std::size_t count) {
  if (rest.size() < count) throw std::runtime_error("a text file is cut short");
  const ByteView taken = rest.first(count);
  rest = rest.subspan(count);
  return taken;
}

std::size_t takeNumber(ByteView& rest) {
  const ByteView bytes = take(rest, 2);
  return std::size_t(bytes[0]) << 8 | bytes[1];
}

}  // namespace

Bytes Write(const std::vector<std::string>& texts) {
  Bytes plain;
  addNumber(plain, texts.size());
  for (const std::string& text : texts) {
    const ByteView bytes = AsBytes(text).first(std::min(text.size(), LongestText));
    addNumber(plain, bytes.size());
    plain.insert(plain.end(), bytes.begin(), bytes.end());
  }
  return cipher().Encrypt(plain).OrEmpty();
}

void Read(ByteView file, std::vector<std::string>& texts) {
  const Maybe<Bytes> plain = cipher().Decrypt(file);
  if (!plain) throw std::runtime_error("a text file can't be deciphered");
  ByteView rest = *plain;
  for (std::size_t count = takeNumber(rest); count > 0; --count) {
    const std::size_t size = takeNumber(rest);
    texts.emplace_back(AsText(take(rest, size)));
  }
}

std::vector<std::string> BuildIn(const std::filesystem::path& content) {
  TableProblems problems;
  const TableText table = ReadTableText("sdk_texts", AsText(ReadFile(content / "sdk_texts.txt")), false, problems);
  for (std::size_t language = 1; language < table.Columns.size(); ++language) {
    // One place for each tag, so a tag without a row keeps an empty text and the others don't
    // shift.
    std::vector<std::string> texts(static_cast<std::size_t>(TextManager::StringTag::Max));
    for (const TableText::Row& row : table.Rows) {
      TextManager::StringTag tag{};
      if (TryParseEnum(row.front().Text.OrEmpty(), tag) && tag < TextManager::StringTag::Max) {
        // A missing translation is replaced by the text in column 1, the first language.
        texts[std::size_t(tag)] = row[language].Text.ValueOr(row[1].Text.OrEmpty());
      } else {
        problems.Add(table, row.front().Line, table.NameOf(0), "there is no such text");
      }
    }
    Host<Assets>().AddResource(table.NameOf(language), Write(texts));
  }
  return problems.Lines;
}

}  // namespace Norvik::TextFile
