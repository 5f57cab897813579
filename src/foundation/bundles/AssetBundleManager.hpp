#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/assets/AssetBundle.hpp"

namespace Norvik {

// Something that takes some frames. Ask it in a routine: `co_await While([&] { return load->MoveNext(); })`.
class AssetBundleLoadOperation {
 public:
  bool MoveNext() const { return !IsDone; }
  // The asset. Nothing until the load has ended, and when the asset is missing.
  const Maybe<Bytes>& GetAsset() const { return Asset; }

  bool IsDone = false;
  Maybe<Bytes> Asset;
};

// Loads single assets out of one set of bundles, one bundle a frame, and lets go of what nobody needs any more. It
// serves scenes that show the SDK alone; the game has Bundle::Service.
class AssetBundleManager : public Component {
 public:
  using Operation = Ptr<AssetBundleLoadOperation>;

  // Chooses the set of bundles by the one that lists them, in a folder below that of all downloaded bundles.
  static Operation Initialize(const std::string& manifestBundle, const std::string& subFolder = "");
  // With the bundles that this one needs. Each call is answered by one of UnloadAssetBundle.
  static Operation LoadAssetAsync(const std::string& bundle, const std::string& asset);
  static void UnloadAssetBundle(const std::string& bundle);

 private:
  struct Loaded {
    Ptr<AssetBundle> Bundle;
    int Users = 0;
  };

  Routine readManifest(std::string name, Operation operation);
  Routine loadAsset(std::string bundle, std::string asset, Operation operation);
  // The names of the bundle and of all that it needs, the bundle first.
  std::vector<std::string> withNeeds(const std::string& bundle) const;

  std::string _folder;
  BundleManifest _manifest;
  std::map<std::string, Loaded> _loaded;
};

}  // namespace Norvik
