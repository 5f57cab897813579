/*
 * Works out paths to files, looks for a file further up the tree and moves lists of files into one
 * folder.
 */
#include "foundation/FileEx.hpp"

#include <filesystem>
#include <system_error>

#include "engine/host/Files.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/DirectoryEx.hpp"

namespace G::Util::FileEx {

namespace {

namespace fs = std::filesystem;

void move(const fs::path& source, const fs::path& target) {
  // One file under two paths is left alone, since the copy below ends with removing the source.
  if (!fs::is_regular_file(source) || (fs::exists(target) && fs::equivalent(source, target))) return;
  std::error_code error;
  fs::rename(source, target, error);
  if (!error) return;
  WriteFile(target, ReadFile(source));  // the target is on another disk
  // Comes last, so that the source is still there if the write throws.
  fs::remove(source);
}

}  // namespace

Maybe<std::string> GetDirectory(std::string_view filePath) {
  if (filePath.empty()) return {};
  const auto last = filePath.find_last_of("/\\");
  return std::string(filePath.substr(0, last == std::string_view::npos ? 0 : last));
}

std::string GetRelativePath(const std::string& baseDir, const std::string& filePath) {
  // From /a/b to /a/c/d.txt this is "../c/", and the result "../c/d.txt"; in the same folder only
  // the name is left.
  const fs::path directory = DirectoryEx::GetRelativePath(baseDir, GetDirectory(filePath).OrEmpty());
  return directory / fs::path(filePath).filename();
}

Maybe<std::string> SearchParentDirectory(const std::string& filePath, int retryParentDirectory) {
  const fs::path file(filePath);
  fs::path directory = file.parent_path();
  if (fs::is_regular_file(file)) return filePath;
  for (int retry = 0; retry < retryParentDirectory; ++retry) {
    // The steps stay in the result: for a/b/c.txt the second try is a/b/../../c.txt.
    directory /= "..";
    if (fs::is_regular_file(directory / file.filename())) return (directory / file.filename()).string();
  }
  return {};
}

void MoveTo(const std::string& targetDir, std::span<const std::string> files) {
  // Outside the try, so a folder that can't be created ends the whole call.
  fs::create_directories(targetDir);
  for (const std::string& file : files) {
    if (Trim(file).empty()) continue;
    try {
      move(file, targetDir / fs::path(file).filename());
    } catch (const std::system_error&) {
      // the next one may work
    }
  }
}

}  // namespace G::Util::FileEx
