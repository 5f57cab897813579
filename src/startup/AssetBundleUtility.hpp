#pragma once

#include <filesystem>
#include <string_view>

#include "engine/DeviceFacts.hpp"
#include "engine/Host.hpp"

namespace Norvik::AssetBundleUtility {

// The servers keep one set of bundles for each kind of device.
inline constexpr std::string_view PlatformName = "Android";

// Downloaded bundles and their manifests.
inline std::filesystem::path GetAssetBundlesPath() {
  return Host<DataFolders>().Persistent / "AssetBundles" / PlatformName;
}

}  // namespace Norvik::AssetBundleUtility
