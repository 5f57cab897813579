/*
 * Turns patch lists into items and back. Reading deciphers, inflates and drops a byte order mark,
 * then cuts the text line by line into fields, which are checked before they become an item;
 * writing runs the same steps backwards. The two must agree on the order and number of fields, and
 * on the key. The items come back without a target folder, which has to be set before they can be
 * compared with the files on disk.
 */
#include "foundation/bundles/PatchList.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/Deflate.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/Crc.hpp"
#include "foundation/StringEx.hpp"
#include "foundation/XXTea.hpp"

namespace fs = std::filesystem;

namespace G::Network {

namespace {

// The list comes from outside: what it names must lie below the folder of the patch.
std::string placeOf(std::string_view field, bool isFile) {
  std::string text(field);
  // Done before the checks, so that they see both kinds of separator as one: "a\b.png" is checked,
  // and returned, as "a/b.png".
  std::ranges::replace(text, '\\', '/');
  const fs::path path(text);
  // "maps/" has no file name and "maps/." names the folder itself, so neither will do for a file,
  // though a folder may be written so.
  const bool namesFile = path.has_filename() && path.filename() != ".";
  if (!StaysInside(text) || (isFile && !namesFile)) {
    throw std::invalid_argument("not a place in the patch: " + text);
  }
  return text;
}

std::int64_t sizeOf(std::string_view field) {
  // 2^36 bytes are 64 GiB, so it takes 2^27 such sizes to overflow the sum in 64 bits.
  constexpr std::int64_t largest = std::int64_t(1) << 36;  // the sizes of all files can still be added
  const auto size = ParseNumber<std::int64_t>(field);
  if (size < 0 || size > largest) throw std::invalid_argument("not a size: " + std::string(field));
  return size;
}

// Needs 7 or 8 fields, which the caller has counted. With 7, fields[6] is the hash; with 8 it is
// the CRC and the hash follows, hence back(). One bad field throws and so loses the whole list.
Ptr<PatcherItem> read(const std::vector<std::string_view>& fields) {
  auto item = Ptr<PatcherItem>::Make();
  item->Relative = placeOf(fields[0], false);
  item->FileName = placeOf(fields[1], true);
  item->ZipName = placeOf(fields[2], true);
  item->FileSize = sizeOf(fields[3]);
  item->ZipSize = sizeOf(fields[4]);
  item->LastWriteTime = {ParseNumber<std::int64_t>(fields[5])};
  if (fields.size() == 8) item->CRC = ParseNumber<std::uint32_t>(fields[6]);
  item->Hash128 = ::Hash128::Parse(fields.back());
  return item;
}

std::string_view takeLine(std::string_view& text) {
  const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
  const std::string_view line = text.substr(0, end);
  text.remove_prefix(end);
  // "\r\n" goes as one line end, a lone "\r" or "\n" as one character, and at the end of the text
  // nothing is left to remove. Each call on a text that isn't empty shortens it, so the reading
  // loop ends.
  text.remove_prefix(text.starts_with("\r\n") ? 2 : !text.empty());
  return line;
}

}  // namespace

bool PatcherItem::IsInPlace() const {
  const fs::path file = Target();
  // The order matters: file_size throws for a missing file, and the CRC, which needs the whole
  // content, is worked out only when the size fits. Without a CRC in the list, the size alone
  // decides.
  return fs::is_regular_file(file) && std::int64_t(fs::file_size(file)) == FileSize &&
         (!CRC || Util::Crc::GetCRC(file) == *CRC);
}

PatcherItems ReadPatchList(ByteView list, const Util::KeyWords& key) {
  const Maybe<Bytes> packed = Util::XXTea(key).Decrypt(list);
  if (!packed) throw std::runtime_error("not a patch list, or one for another key");
  // The limit passed for the inflated text is 8 * 4 MiB = 32 MiB.
  const Bytes plain = Inflate(*packed, DeflateFormat::ZLib, 8 * LongestPatchList);
  std::string_view text = AsText(plain);
  constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
  // Left in, the mark would become part of the first folder name.
  if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());

  PatcherItems items;
  while (!text.empty()) {
    const auto fields = Util::StringEx::Split(',', takeLine(text));
    // A blank line ends the list too. The items read before it are kept.
    if (fields.size() != 7 && fields.size() != 8) break;
    items.push_back(read(fields));
  }
  return items;
}

Bytes WritePatchList(const PatcherItems& items, const Util::KeyWords& key) {
  std::string text;
  for (const Ptr<PatcherItem>& item : items) {
    text += FormatText("{0},{1},{2},{3},{4},{5},", item->Relative, item->FileName, item->ZipName, item->FileSize,
                       item->ZipSize, item->LastWriteTime.Ticks);
    // Without a CRC its field is left out, not left empty, which gives the line of 7 fields that
    // the reader knows.
    if (item->CRC) text += std::to_string(*item->CRC) + ",";
    text += item->Hash128.Text() + "\n";
  }
  // Compressed first, because enciphered bytes hardly shrink.
  return *Util::XXTea(key).Encrypt(Deflate(AsBytes(text), DeflateFormat::ZLib));
}

Bytes MakePatchList(std::span<const ZipFile> bundles, std::span<const ZipFile> others, const Util::KeyWords& key) {
  PatcherItems items;
  const auto add = [&](const ZipFile& file, const ::Hash128& hash) {
    const auto item = items.emplace_back(Ptr<PatcherItem>::Make());
    // Equal names make IsZipped() false, so both sizes are that of the file itself. The folder
    // stays empty.
    item->FileName = item->ZipName = file.Name;
    item->FileSize = item->ZipSize = std::int64_t(file.Data.size());
    item->CRC = Util::Crc::GetCRC(file.Data);
    item->Hash128 = hash;
  };
  for (const ZipFile& bundle : bundles) add(bundle, ::Hash128::Of(bundle.Data));
  // The empty hash sets these apart from the bundles, whose hash is taken from their data.
  for (const ZipFile& file : others) add(file, {});
  return WritePatchList(items, key);
}

// Tour 3 gives "tour03Patch.bin", tour 12 "tour12Patch.bin".
std::string TourPatchListName(std::int32_t tour) { return "tour" + ToText(tour, "D2") + "Patch.bin"; }

}  // namespace G::Network
