#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/assets/Assets.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "foundation/bundles/BundleService.hpp"

// Puts bundles where the client looks for them, as if they had been downloaded. The one named "default" lists the
// others. The test needs a host of its own (RecordingHost).
inline void PutBundles(std::span<const ZipFile> bundles) {
  const auto folder = Norvik::AssetBundleUtility::GetAssetBundlesPath();
  for (const ZipFile& bundle : bundles) Host<Assets>().AddFile((folder / bundle.Name).string(), bundle.Data);
  Bundle::Service::Instance().ReadManifests();
}

inline ZipFile BundleOf(std::string name, const std::vector<ZipFile>& assets) {
  return {std::move(name), AssetBundle::Pack(assets)};
}
inline ZipFile ManifestOf(std::vector<BundleManifest::Entry> bundles, std::string name = "default") {
  return BundleOf(std::move(name),
                  {{std::string(BundleManifest::AssetName), BundleManifest{std::move(bundles)}.Write()}});
}
