#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/assets/Hash128.hpp"
#include "engine/assets/Zip.hpp"

// Many assets in one file: a zip whose directory is the index. An asset is found by the name of its file, in lower case
// and without folders and extension; "Materials/Red.mat" is "red".
class AssetBundle {
 public:
  // Empty, with a line in the log, when the bytes are no sound bundle.
  static Ptr<AssetBundle> Open(Bytes file);
  static Bytes Pack(std::span<const ZipFile> assets) { return WriteZip(assets); }

  explicit AssetBundle(Bytes file);

  // Assets of different kinds may share a name; an extension such as ".png" tells them apart.
  bool Contains(std::string_view name, std::string_view extension = {}) const { return find(name, extension); }
  Maybe<Bytes> Load(std::string_view name, std::string_view extension = {}) const;
  const std::vector<std::string>& Paths() const { return _archive.Names(); }
  // Its scenes: the files that end in ".scene".
  std::vector<std::string> ScenePaths() const;

 private:
  const std::string* find(std::string_view name, std::string_view extension) const;

  ZipArchive _archive;
  std::multimap<std::string, std::string, std::less<>> _paths;  // by asset name
};

// What a set of bundles consists of. It is itself an asset, in a bundle of its own.
struct BundleManifest {
  static constexpr std::string_view AssetName = "assetbundlemanifest";

  struct Entry {
    std::string Name;
    Hash128 Hash;
    std::vector<std::string> Dependencies;
  };
  std::vector<Entry> Bundles;

  const Entry* Find(std::string_view name) const;
  // Throws std::runtime_error when the bytes are no manifest.
  static BundleManifest Read(ByteView bytes);
  Bytes Write() const;
  // The manifest of bundles that need none of each other, as a bundle of its own.
  static ZipFile PackFor(std::span<const ZipFile> bundles, std::string name);
};

// "A/B/Club.mat" is "club".
std::string AssetNameOf(std::string_view path);
// The name of a bundle in the cache. "A/Icons.hd" is "icons.hd": the variants of a bundle lie side by side.
std::string BundleNameOf(std::string_view path);
