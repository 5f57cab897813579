#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/assets/AssetBundle.hpp"
#include "engine/assets/BundleCache.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"

// Where assets come from: the resources that are built in, found by path, and bundles, found by their place or in the
// cache. Neither stands in for the other. What is missing gives an empty answer and no line in the log.
class Assets {
 public:
  explicit Assets(const DataFolders& folders = Host<DataFolders>());

  // "UI/ConfirmDialog", without extension and in any case.
  Maybe<Bytes> LoadResource(std::string_view path, std::string_view extension = {});

  // `place` is a file, also written "file://…", or "jar:file://…!/…" for what was shipped inside the package. With a
  // valid hash the cache answers if it can, and keeps what was read otherwise.
  Ptr<AssetBundle> OpenBundle(const std::string& place, const Hash128& hash = {});
  BundleCache& Cache() { return _cache; }

  // Bytes from memory, before any file.
  void AddResource(std::string_view path, Bytes bytes);
  void AddFile(const std::string& place, Bytes bytes);

  // How often something was asked for, found or not.
  struct Requests {
    int Resources = 0;
    int Bundles = 0;
    int Files = 0;  // bundles that the cache didn't have
  };
  Requests Requested;

 private:
  void listResources();
  Maybe<Bytes> read(const std::filesystem::path& file) const;

  std::filesystem::path _resourceFolder;
  bool _listed = false;
  std::multimap<std::string, std::filesystem::path, std::less<>>
      _resources;  // by path in lower case, without extension
  std::map<std::filesystem::path, Bytes> _memory;
  BundleCache _cache;
};
