/*
 * Keeps a list of accounts in a text file, one on each line. Reading accepts UTF-16 with a byte
 * order mark or UTF-8, while adding an account rewrites everything as UTF-16, low byte first.
 */
#include "devtools/EditorAccountManager.hpp"

#include <algorithm>
#include <sstream>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"

namespace {

constexpr char16_t ByteOrderMark = 0xFEFF;

// The program writes the file in UTF-16. People who edit it may leave it in UTF-8.
std::string readText(const std::filesystem::path& file) {
  // A missing file reads as empty text, so the first account can be added without any preparation.
  if (!std::filesystem::exists(file)) return {};
  const Bytes bytes = ReadFile(file);
  if (bytes.size() < 2 || bytes[0] != 0xFF || bytes[1] != 0xFE) {
    std::string_view text = AsText(bytes);
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    return std::string(text);
  }
  std::u16string text;
  // Starts behind the mark and joins low and high byte: 0x41, 0x00 becomes 0x0041, an "A". An odd
  // last byte is dropped.
  for (std::size_t i = 2; i + 1 < bytes.size(); i += 2) text += char16_t(bytes[i] | bytes[i + 1] << 8);
  return FromUtf16(text);
}

}  // namespace

std::filesystem::path EditorAccountManager::filePath() {
  return Host<DataFolders>().Content.parent_path() / "UserData" / "AccountsData.txt";
}

void EditorAccountManager::LoadAccountList() {
  availableAccountList.clear();
  std::istringstream lines(readText(filePath()));
  for (std::string line; std::getline(lines, line);) {
    // Files edited by hand may end their lines with CR and LF, and getline removes only the LF.
    if (line.ends_with('\r')) line.pop_back();
    availableAccountList.push_back(line);
  }
}

// Writes the whole file anew, so that it has one encoding from end to end.
void EditorAccountManager::AddNewAccount(const std::string& account) const {
  // Compares with the list as last loaded, not with the file, so LoadAccountList has to run first.
  // The list itself stays unchanged until the next load.
  if (std::ranges::find(availableAccountList, account) != availableAccountList.end()) return;
  std::string text = readText(filePath());
  // Without this, the new account would be joined to an unfinished last line.
  if (!text.empty() && !text.ends_with('\n')) text += '\n';
  Bytes bytes;
  for (const char16_t unit : ByteOrderMark + ToUtf16(text + account + '\n')) {
    bytes.push_back(std::uint8_t(unit & 0xFF));
    bytes.push_back(std::uint8_t(unit >> 8));
  }
  std::filesystem::create_directories(filePath().parent_path());
  WriteFile(filePath(), bytes);
}
