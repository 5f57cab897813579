/*
 * Creates, deletes and searches folders, and works out the way from one to another. Both searches
 * share one loop and differ only in the iterator they give it. The way between folders is found by
 * comparing text, so links aren't resolved and neither folder has to exist.
 */
#include "foundation/DirectoryEx.hpp"

#include <fnmatch.h>

#include <algorithm>

#include "foundation/StringEx.hpp"

namespace G::Util::DirectoryEx {

namespace {

namespace fs = std::filesystem;

template <class Entries>
std::vector<FileInfoEx> list(const fs::path& dir, const std::string& pattern) {
  std::vector<FileInfoEx> files;
  for (const fs::directory_entry& entry : Entries(dir)) {
    if (!entry.is_regular_file()) continue;
    // Only the file name is matched, not the folders before it. Without flags, a '*' also takes
    // names that start with a dot.
    if (fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0) files.push_back({entry.path()});
  }
  return files;
}

std::string wholePath(const fs::path& path) {
  return path.empty() ? fs::current_path() : fs::absolute(path).lexically_normal();  // a bare file name has no folder
}

}  // namespace

fs::path Create(const fs::path& path, bool deleteIfExists) {
  if (deleteIfExists) Delete(path);
  fs::create_directories(path);
  return path;
}

bool Delete(const fs::path& path) { return fs::is_directory(path) && fs::remove_all(path) > 0; }

std::vector<FileInfoEx> GetFiles(const fs::path& dir, const std::string& pattern) {
  return list<fs::directory_iterator>(dir, pattern);
}
std::vector<FileInfoEx> GetAllFiles(const fs::path& dir, const std::string& pattern) {
  return list<fs::recursive_directory_iterator>(dir, pattern);
}

std::string GetRelativePath(const fs::path& baseDir, const fs::path& dir) {
  const std::string baseText = wholePath(baseDir), text = wholePath(dir);
  const auto base = StringEx::Split('/', baseText), parts = StringEx::Split('/', text);
  // The shared start drops out: from /a/b to /a/c/d, b is left on one side and c and d on the
  // other, which gives "../c/d/".
  const auto [up, down] = std::mismatch(base.begin(), base.end(), parts.begin(), parts.end());
  std::string way;
  for (auto i = up; i != base.end(); ++i) way += "../";
  for (auto i = down; i != parts.end(); ++i) way += std::string(*i) + '/';
  return way;
}

}  // namespace G::Util::DirectoryEx
