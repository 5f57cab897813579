#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Routine.hpp"
#include "engine/Scenes.hpp"
#include "engine/Signal.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/SceneType.hpp"

namespace Bundle {

// "Default/data_bundle/tb_club.txt" is the asset tb_club of the bundle default_data.
struct AssetPlace {
  std::string Bundle;
  std::string Asset;
};
AssetPlace PlaceOf(std::string_view path);
// A bundle can come in variants, "base.variant"; then the first one that is listed stands for it.
std::string VariantIn(const BundleManifest& list, std::string name);

// Everything that isn't built in comes out of asset bundles. Which ones there are is written in manifests: one for all
// that every player has, and one for each course that was downloaded.
class Service : public Singleton<Service> {
 public:
  Service();
  ~Service() override;

  // Begins anew with what has been patched, and loads all bundles that every player has, one a frame.
  Routine Init(Callback<> onComplete = {});
  // Reads the manifests and loads nothing yet: each bundle comes with its first asset.
  void ReadManifests();

  // An asset by its path. Nothing when it or its bundle is missing.
  Maybe<Bytes> TryLoadAsset(std::string_view path);
  bool HasScene(std::string name);
  // The scene of a hole out of its course's bundle, or else a built-in scene.
  Routine LoadSceneAsync(std::string name, SceneMode mode);

  // Adds a course that was downloaded, by the name of its manifest.
  void AddManifest(const std::string& path);
  // Lets go of all bundles.
  void Unload() { _loaded.clear(); }

  // How far a scene is. The type is always GAME.
  Signal<SCENE_TYPE> WhenSceneChangeStart, WhenSceneChangeEnd;
  Signal<float> WhenLoadingProgressChanged;

  // How often an asset was asked for, found or not.
  int Requested = 0;

 private:
  struct Manifest {
    std::filesystem::path Place;  // of the manifest; its bundles lie beside it
    bool IsShipped;               // with the program; then the cache has no part in its bundles
    BundleManifest List;
  };

  void read(Manifest manifest);
  const Manifest* manifestOf(std::string_view bundle) const;
  std::string variantOf(std::string name) const;
  // Loads a bundle with all that it needs.
  Ptr<AssetBundle> load(const std::string& name, bool canTryAgain);
  bool open(const std::string& name);
  std::string defineScene(const std::string& name);
  // To the log server, with all scenes that the bundle has.
  void reportMissing(const std::string& scene, SceneMode mode, const std::string& bundle) const;

  std::vector<Manifest> _manifests;  // the first one that lists a bundle counts
  std::map<std::string, Ptr<AssetBundle>> _loaded;
  std::set<std::string> _handled;  // bundles that are loaded, on their way or given up
};

}  // namespace Bundle
