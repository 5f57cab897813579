#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace G::Util {

// A file that was found in a folder.
struct FileInfoEx {
  std::filesystem::path Info;

  std::string Directory() const { return std::filesystem::absolute(Info).parent_path(); }
  std::string Name() const { return Info.filename(); }
  std::string AbsolutePath() const { return std::filesystem::absolute(Info); }
  std::string RelativePath() const { return Info; }  // the path as it was given
};

namespace DirectoryEx {

std::filesystem::path Create(const std::filesystem::path& path, bool deleteIfExists);
bool Delete(const std::filesystem::path& path);  // with all that is in the folder; false when there is none

// By a pattern such as "*.bytes"; GetAllFiles also looks into the folders below.
std::vector<FileInfoEx> GetFiles(const std::filesystem::path& dir, const std::string& pattern = "*");
std::vector<FileInfoEx> GetAllFiles(const std::filesystem::path& dir, const std::string& pattern = "*");

// The way from one folder to the other, such as "../c/"; empty when they are the same.
std::string GetRelativePath(const std::filesystem::path& baseDir, const std::filesystem::path& dir);

}  // namespace DirectoryEx

}  // namespace G::Util
