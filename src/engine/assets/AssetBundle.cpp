/*
 * Finds assets in a zip by short name and turns the list of bundles into JSON and back. Opening a
 * bundle builds an index from asset name to archive path, and Load looks there before it unpacks a
 * single file. Open and Load answer damage with an empty result, while reading a manifest throws.
 */
#include "engine/assets/AssetBundle.hpp"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Text.hpp"

using nlohmann::json;

// Only the last extension goes: "UI/Icons.hd.png" gives "icons.hd".
std::string AssetNameOf(std::string_view path) { return ToLower(std::filesystem::path(path).stem().string()); }
std::string BundleNameOf(std::string_view path) { return ToLower(std::filesystem::path(path).filename().string()); }

AssetBundle::AssetBundle(Bytes file) : _archive(std::move(file)) {
  // Files with the same asset name are all kept, in the archive's order. With "A/Coin.png" before
  // "B/Coin.wav", "coin" alone finds the first, and "coin" with ".wav" the second.
  for (const std::string& path : _archive.Names()) _paths.emplace(AssetNameOf(path), path);
}

Ptr<AssetBundle> AssetBundle::Open(Bytes file) {
  Ptr<AssetBundle> bundle;
  Guarded("asset bundle", [&] { bundle = Ptr<AssetBundle>::Make(std::move(file)); });
  return bundle;
}

// The extension needs its dot, since that is how the path gives it; "png" matches nothing. The
// pointer leads into _paths and lives as long as the bundle.
const std::string* AssetBundle::find(std::string_view name, std::string_view extension) const {
  const auto [first, last] = _paths.equal_range(ToLower(name));
  const auto found = std::find_if(first, last, [&](const auto& one) {
    return extension.empty() || EqualIgnoringCase(std::filesystem::path(one.second).extension().string(), extension);
  });
  return found == last ? nullptr : &found->second;
}

Maybe<Bytes> AssetBundle::Load(std::string_view name, std::string_view extension) const {
  Maybe<Bytes> bytes;
  const std::string* const path = find(name, extension);
  if (path != nullptr) Guarded("asset " + *path, [&] { bytes = _archive.Read(*path); });
  return bytes;
}

std::vector<std::string> AssetBundle::ScenePaths() const {
  std::vector<std::string> scenes;
  std::copy_if(Paths().begin(), Paths().end(), std::back_inserter(scenes),
               [](const std::string& path) { return path.ends_with(".scene"); });
  return scenes;
}

// Unlike asset names, bundle names must match in case. Changing Bundles may invalidate the
// pointer.
const BundleManifest::Entry* BundleManifest::Find(std::string_view name) const {
  const auto found = std::find_if(Bundles.begin(), Bundles.end(), [&](const Entry& one) { return one.Name == name; });
  return found == Bundles.end() ? nullptr : &*found;
}

BundleManifest BundleManifest::Read(ByteView bytes) {
  try {
    BundleManifest manifest;
    for (const json& one : json::parse(AsText(bytes))) {
      manifest.Bundles.push_back({one.at("name").get<std::string>(), Hash128::Parse(one.at("hash").get<std::string>()),
                                  one.value("needs", std::vector<std::string>())});
      const std::string& name = manifest.Bundles.back().Name;
      // One name that leads out of the folder rejects the whole manifest. This error passes the
      // catch below, which only rewords those of the JSON library.
      if (!StaysInside(name)) throw std::runtime_error("a bundle outside its folder: " + name);
    }
    return manifest;
  } catch (const json::exception& error) {
    throw std::runtime_error(std::string("damaged bundle manifest: ") + error.what());
  }
}

Bytes BundleManifest::Write() const {
  json list = json::array();
  for (const Entry& one : Bundles) {
    json entry{{"name", one.Name}, {"hash", one.Hash.Text()}};
    if (!one.Dependencies.empty()) entry["needs"] = one.Dependencies;
    list.push_back(std::move(entry));
  }
  return Bytes(list.dump(1));
}

ZipFile BundleManifest::PackFor(std::span<const ZipFile> bundles, std::string name) {
  BundleManifest manifest;
  for (const ZipFile& bundle : bundles) manifest.Bundles.push_back({bundle.Name, Hash128::Of(bundle.Data), {}});
  // The asset has no extension, so its whole file name is the name to load it by. Hashes are taken
  // over the packed bytes of each bundle.
  const ZipFile list{std::string(AssetName), manifest.Write()};
  return {std::move(name), AssetBundle::Pack(std::span(&list, 1))};
}
