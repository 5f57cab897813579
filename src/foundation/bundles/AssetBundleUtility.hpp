#pragma once

#include <filesystem>
#include <string_view>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"

namespace Norvik::AssetBundleUtility {

// The servers keep one set of bundles for each kind of device.
inline constexpr std::string_view PlatformName = "Android";

// Downloaded bundles and their manifests.
inline std::filesystem::path GetAssetBundlesPath() {
  return Host<DataFolders>().Persistent / "AssetBundles" / PlatformName;
}

}  // namespace Norvik::AssetBundleUtility
