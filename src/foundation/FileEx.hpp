#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"

namespace G::Util::FileEx {

// What stands before the last '/' or '\'; nothing for an empty path.
Maybe<std::string> GetDirectory(std::string_view filePath);
std::string GetRelativePath(const std::string& baseDir, const std::string& filePath);
// The file itself, or one of the same name in the next so many folders above.
Maybe<std::string> SearchParentDirectory(const std::string& filePath, int retryParentDirectory);
// Files of the same name are replaced. A file that can't be moved stays where it is.
void MoveTo(const std::string& targetDir, std::span<const std::string> files);

}  // namespace G::Util::FileEx
