/*
 * Loads assets through one component that is made at its first use and outlives scene changes. The
 * static calls start routines and return an operation at once, which the caller polls until it is
 * done. Initialize has to be done before a load, since a bundle without an entry in the manifest
 * isn't opened. Loads and unloads share a count of users for each bundle, and a bundle is let go
 * when its count reaches 0.
 */
#include "foundation/bundles/AssetBundleManager.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/SceneObject.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Log.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "foundation/bundles/BundleService.hpp"

namespace Norvik {

COMPONENT(AssetBundleManager)

namespace {

AssetBundleManager& instance() {
  if (const auto known = SceneObject::FindFirst<AssetBundleManager>()) return *known;
  SceneObject& object = SceneObject::Create("AssetBundleManager");
  object.KeepAcrossScenes();
  return object.Add<AssetBundleManager>();
}

}  // namespace

AssetBundleManager::Operation AssetBundleManager::Initialize(const std::string& manifestBundle,
                                                             const std::string& subFolder) {
  AssetBundleManager& self = instance();
  // Joining an empty last part leaves a separator at the end, so that bundle names can simply be
  // appended.
  self._folder = (AssetBundleUtility::GetAssetBundlesPath() / subFolder / "").string();
  const auto operation = Operation::Make();
  self.StartRoutine(self.readManifest(manifestBundle, operation));
  return operation;
}

Routine AssetBundleManager::readManifest(std::string name, Operation operation) {
  co_await NextFrame();
  _manifest = {};
  const Ptr<AssetBundle> bundle = Host<Assets>().OpenBundle(_folder + name);
  // The caller gets the raw list as the asset, and can tell by it whether one was found.
  operation->Asset = bundle ? bundle->Load(BundleManifest::AssetName) : Maybe<Bytes>();
  if (operation->Asset) Guarded(name, [&] { _manifest = BundleManifest::Read(*operation->Asset); });
  operation->IsDone = true;
}

std::vector<std::string> AssetBundleManager::withNeeds(const std::string& bundle) const {
  std::vector<std::string> all{Bundle::VariantIn(_manifest, bundle)};
  // The list grows while it is walked, hence the index. So the needs of needs are found too, and
  // the search for duplicates ends circles: if A needs B and C, and B needs C and A, the result is
  // A, B, C.
  for (std::size_t i = 0; i < all.size(); ++i) {
    const BundleManifest::Entry* entry = _manifest.Find(all[i]);
    if (entry == nullptr) continue;
    for (const std::string& one : entry->Dependencies) {
      const std::string needed = Bundle::VariantIn(_manifest, one);
      if (std::ranges::find(all, needed) == all.end()) all.push_back(needed);
    }
  }
  return all;
}

AssetBundleManager::Operation AssetBundleManager::LoadAssetAsync(const std::string& bundle, const std::string& asset) {
  AssetBundleManager& self = instance();
  const auto operation = Operation::Make();
  self.StartRoutine(self.loadAsset(bundle, asset, operation));
  return operation;
}

Routine AssetBundleManager::loadAsset(std::string bundle, std::string asset, Operation operation) {
  const std::vector<std::string> all = withNeeds(bundle);
  // Counted before the first wait, so that an unload in the meantime finds the entries and can
  // erase them.
  for (const std::string& name : all) ++_loaded[name].Users;
  // The requested bundle stands first and is therefore opened last, after those that it needs.
  for (std::size_t i = all.size(); i-- > 0;) {
    co_await NextFrame();
    const auto found = _loaded.find(all[i]);
    if (found == _loaded.end() || found->second.Bundle) continue;  // let go meanwhile, or there already
    const BundleManifest::Entry* entry = _manifest.Find(all[i]);
    if (entry != nullptr) found->second.Bundle = Host<Assets>().OpenBundle(_folder + all[i], entry->Hash);
    if (!found->second.Bundle) Log::Error("the bundle " + all[i] + " can't be loaded");
  }
  const auto loaded = _loaded.find(all.front());
  if (loaded != _loaded.end() && loaded->second.Bundle) operation->Asset = loaded->second.Bundle->Load(asset);
  operation->IsDone = true;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundle) {
  AssetBundleManager& self = instance();
  // The names are worked out anew, so they match those of the load only while the manifest is
  // still the same.
  for (const std::string& name : self.withNeeds(bundle)) {
    const auto found = self._loaded.find(name);
    if (found != self._loaded.end() && --found->second.Users <= 0) self._loaded.erase(found);
  }
}

}  // namespace Norvik
