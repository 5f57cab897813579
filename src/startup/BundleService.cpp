/*
 * Finds an asset by its path: PlaceOf derives the names of bundle and asset, and TryLoadAsset
 * opens the bundle on first use and keeps it for later calls.
 */
#include "startup/BundleService.hpp"

#include <algorithm>

#include "engine/Assets.hpp"
#include "engine/Text.hpp"

namespace Bundle {

static void removeAll(std::string& text, std::string_view piece) {
  for (std::size_t at = 0; (at = text.find(piece, at)) != std::string::npos;) text.erase(at, piece.size());
}

AssetPlace PlaceOf(std::string_view path) {
  constexpr std::string_view postfix = "_bundle";
  AssetPlace place{ToLower(path), AssetNameOf(path)};
  std::string& folders = place.Bundle;
  removeAll(folders, "assets/bundle/");
  // Without a slash the text stays whole.
  folders.resize(std::min(folders.rfind('/'), folders.size()));
  const std::size_t end = folders.rfind(postfix);
  if (end == std::string::npos) return {place.Asset, place.Asset};
  // "default/data_bundle" becomes "default/data" here and "default_data" below.
  folders.resize(end);
  removeAll(folders, postfix);
  std::ranges::replace(folders, '/', '_');
  return place;
}

Maybe<Bytes> Service::TryLoadAsset(std::string_view path) {
  ++Requested;
  if (path.empty()) return {};
  const AssetPlace place = PlaceOf(path);
  // A bundle that doesn't open leaves an empty entry, so the next call tries again.
  Ptr<AssetBundle>& bundle = _loaded[place.Bundle];
  if (!bundle) {
    const auto root = Host<DataFolders>().Persistent / "AssetBundles" / "Android";
    bundle = Host<Assets>().OpenBundle((root / place.Bundle).string());
  }
  return bundle ? bundle->Load(place.Asset) : Maybe<Bytes>();
}

}  // namespace Bundle
