/*
 * Answers requests for built-in resources and for bundles, with bytes added from memory going
 * before files. Resources are found through an index that is filled at the first request. A bundle
 * with a valid hash is looked for in the cache, then at its place, and is stored once it has
 * opened.
 */
#include "engine/assets/Assets.hpp"

#include <algorithm>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Text.hpp"

namespace fs = std::filesystem;

namespace {

// Slashes are made the same on all platforms, and only the last extension is cut:
// "UI/Shop.v2.json" becomes "ui/shop.v2".
std::string keyOf(fs::path path) { return ToLower(path.replace_extension().generic_string()); }

fs::path fileAt(std::string place) {
  for (const std::string_view scheme : {"jar:", "file://"}) {
    if (place.starts_with(scheme)) place.erase(0, scheme.size());
  }
  const std::size_t package = place.find("!/");
  if (package != std::string::npos) place.erase(package, 1);
  return fs::path(place).lexically_normal();
}

}  // namespace

Assets::Assets(const DataFolders& folders)
    : _resourceFolder(folders.Content / "resources"), _cache(folders.Cache / "bundles") {}

void Assets::listResources() {
  // Set even when the folder is missing, so the disk is searched only once. Files that appear
  // there later aren't found.
  _listed = true;
  if (!fs::exists(_resourceFolder)) return;
  for (const auto& one : fs::recursive_directory_iterator(_resourceFolder)) {
    if (one.is_regular_file()) _resources.emplace(keyOf(fs::relative(one.path(), _resourceFolder)), one.path());
  }
}

Maybe<Bytes> Assets::read(const fs::path& file) const {
  const auto kept = _memory.find(file);
  if (kept != _memory.end()) return kept->second;
  Maybe<Bytes> bytes;
  if (fs::is_regular_file(file)) Guarded("asset", [&] { bytes = ReadFile(file); });
  return bytes;
}

Maybe<Bytes> Assets::LoadResource(std::string_view path, std::string_view extension) {
  ++Requested.Resources;
  if (!_listed) listResources();
  // The path is lowered but keeps any extension, so "UI/Shop.png" doesn't find the key "ui/shop";
  // the extension belongs in its own argument.
  const auto [first, last] = _resources.equal_range(ToLower(path));
  const auto found = std::find_if(first, last, [&](const auto& one) {
    return extension.empty() || EqualIgnoringCase(one.second.extension().string(), extension);
  });
  return found == last ? Maybe<Bytes>() : read(found->second);
}

Ptr<AssetBundle> Assets::OpenBundle(const std::string& place, const Hash128& hash) {
  ++Requested.Bundles;
  const fs::path file = fileAt(place);
  const std::string name = BundleNameOf(file.string());
  if (hash.IsValid()) {
    if (Maybe<Bytes> cached = _cache.Load(name, hash)) {
      if (const Ptr<AssetBundle> bundle = AssetBundle::Open(std::move(*cached))) return bundle;
      _cache.DropOtherVersions(name, {});  // the bundle is damaged: the next patch brings it again
    }
  }
  ++Requested.Files;
  const Maybe<Bytes> bytes = read(file);
  if (!bytes) return {};
  // Opened from a copy, because the cache still needs the bytes below. Bytes that don't open are
  // never stored.
  const Ptr<AssetBundle> bundle = AssetBundle::Open(*bytes);
  if (bundle && hash.IsValid()) _cache.Store(name, hash, *bytes);
  return bundle;
}

void Assets::AddResource(std::string_view path, Bytes bytes) {
  const fs::path file = _resourceFolder / path;
  const std::string key = keyOf(path);
  // The hint puts the new entry before others with the same key, so it is found first even if the
  // folder was listed already.
  _resources.emplace_hint(_resources.lower_bound(key), key, file);
  _memory[file] = std::move(bytes);
}

void Assets::AddFile(const std::string& place, Bytes bytes) { _memory[fileAt(place)] = std::move(bytes); }
