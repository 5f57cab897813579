/*
 * Finds assets and scenes in bundles and opens the bundles on demand. A path is turned into a
 * bundle and an asset name, the first manifest that lists the bundle tells where it lies, and load
 * opens it after those that it needs. Open bundles are kept in one map, while a set of names
 * remembers what was tried. No bundle is known before ReadManifests, which Init calls itself;
 * scenes that no manifest lists are looked for among the built-in ones.
 */
#include "foundation/bundles/BundleService.hpp"

#include <algorithm>

#include "engine/Guard.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "foundation/config/GlobalConfig.hpp"

namespace fs = std::filesystem;

namespace Bundle {

static void removeAll(std::string& text, std::string_view piece) {
  for (std::size_t at = 0; (at = text.find(piece, at)) != std::string::npos;) text.erase(at, piece.size());
}

AssetPlace PlaceOf(std::string_view path) {
  constexpr std::string_view postfix = "_bundle";
  // "Assets/Bundle/Default/data_bundle/tb_club.txt" is lowered and loses "assets/bundle/", then
  // its file name, which leaves "default/data_bundle". Without the postfix and with the slash
  // replaced, that is "default_data".
  AssetPlace place{ToLower(path), AssetNameOf(path)};
  std::string& folders = place.Bundle;
  removeAll(folders, "assets/bundle/");
  // Without a slash, rfind gives npos, and the minimum keeps the text whole.
  folders.resize(std::min(folders.rfind('/'), folders.size()));
  const std::size_t end = folders.rfind(postfix);
  // Without a folder that carries the postfix, the asset's name serves as the bundle's name too.
  if (end == std::string::npos) return {place.Asset, place.Asset};
  // Folders below the last one with the postfix are dropped: "a_bundle/b_bundle/c" becomes
  // "a_bundle/b" here and "a_b" in the end.
  folders.resize(end);
  removeAll(folders, postfix);
  std::ranges::replace(folders, '/', '_');
  return place;
}

std::string VariantIn(const BundleManifest& list, std::string name) {
  name = ToLower(name);
  // The dot belongs to the comparison, so "club" finds "club.hd" but not "clubs.hd". A variant in
  // the name is ignored: "club.sd" also gives "club.hd" if that is listed first.
  const std::string start = name.substr(0, name.find('.')) + ".";
  for (const BundleManifest::Entry& one : list.Bundles) {
    if (one.Name.starts_with(start)) return one.Name;
  }
  return name;
}

// --- Which bundles there are

Service::Service() = default;
Service::~Service() = default;

void Service::ReadManifests() {
  Unload();
  // Forgetting what was tried lets load open those bundles once more.
  _handled.clear();
  _manifests.clear();
  // The order matters: Init takes the first manifest for its list, and a bundle listed here wins
  // over the shipped one of the same name.
  read({Norvik::AssetBundleUtility::GetAssetBundlesPath() / "default", false});
  const fs::path shipped = Host<DataFolders>().Content / "AssetBundles" / Norvik::AssetBundleUtility::PlatformName;
  read({shipped / Norvik::AssetBundleUtility::PlatformName, true});
}

void Service::AddManifest(const std::string& path) {
  if (!path.empty()) read({Norvik::AssetBundleUtility::GetAssetBundlesPath() / path, false});
}

// Takes a manifest in. One that can't be read counts as an empty list.
void Service::read(Manifest manifest) {
  const Ptr<AssetBundle> bundle = Host<Assets>().OpenBundle(manifest.Place);
  const Maybe<Bytes> list = bundle ? bundle->Load(BundleManifest::AssetName) : Maybe<Bytes>();
  if (list) {
    Guarded(manifest.Place.string(), [&] { manifest.List = BundleManifest::Read(*list); });
  } else if (!manifest.IsShipped) {
    Log::Warning("there are no bundles at " + manifest.Place.string());
  }
  // A manifest read again keeps its position and with it its precedence. Pointers from manifestOf
  // must not be kept beyond this point, as the vector may move its elements.
  const auto known = std::ranges::find(_manifests, manifest.Place, &Manifest::Place);
  if (known != _manifests.end()) {
    *known = std::move(manifest);
  } else {
    _manifests.push_back(std::move(manifest));
  }
}

const Service::Manifest* Service::manifestOf(std::string_view bundle) const {
  const auto found = std::ranges::find_if(_manifests, [&](const Manifest& one) { return one.List.Find(bundle); });
  return found == _manifests.end() ? nullptr : &*found;
}

std::string Service::variantOf(std::string name) const {
  name = ToLower(name);
  // The manifest that lists this very name decides about the variant. A name that none lists is
  // merely put in lower case.
  const Manifest* const manifest = manifestOf(name);
  return manifest == nullptr ? name : VariantIn(manifest->List, name);
}

// --- Loading

Routine Service::Init(Callback<> onComplete) {
  ReadManifests();
  // A copy, because the manifests may change while the loop waits for frames. There is a first one
  // even when nothing could be read, since read enters an empty list then.
  const BundleManifest all = _manifests.front().List;
  for (const BundleManifest::Entry& one : all.Bundles) {
    co_await NextFrame();
    load(one.Name, true);
  }
  onComplete();
}

Ptr<AssetBundle> Service::load(const std::string& name, bool canTryAgain) {
  if (const auto known = _loaded.find(name); known != _loaded.end()) return known->second;
  std::vector<std::string> missing;  // with the bundles that each needs behind it
  const auto need = [&](const std::string& bundle) {
    // The insertion comes last, so that only bundles that are listed and not yet loaded are
    // marked. A marked one isn't entered twice, which also ends circles of dependencies.
    if (!_loaded.contains(bundle) && manifestOf(bundle) && _handled.insert(bundle).second) missing.push_back(bundle);
  };
  need(name);
  for (std::size_t i = 0; i < missing.size(); ++i) {
    const BundleManifest::Entry& entry = *manifestOf(missing[i])->List.Find(missing[i]);
    for (const std::string& needed : entry.Dependencies) need(variantOf(needed));
  }
  // Works from the back, so the requested bundle is opened last. One that fails doesn't keep the
  // others from being opened.
  for (; !missing.empty(); missing.pop_back()) {
    // A failed bundle stays marked unless it may be tried again. TryLoadAsset passes false, so its
    // later calls for that bundle return nothing without another attempt or log entry.
    if (!open(missing.back()) && canTryAgain) _handled.erase(missing.back());
  }
  const auto loaded = _loaded.find(name);
  return loaded == _loaded.end() ? nullptr : loaded->second;
}

bool Service::open(const std::string& name) {
  // The name must be listed, which load makes sure of; both lookups are dereferenced unchecked.
  const Manifest& manifest = *manifestOf(name);
  const fs::path place = manifest.Place.parent_path() / name;
  const Hash128 hash = manifest.IsShipped ? Hash128() : manifest.List.Find(name)->Hash;
  const Ptr<AssetBundle> bundle = Host<Assets>().OpenBundle(place, hash);
  if (bundle) {
    _loaded[name] = bundle;
  } else {
    Log::Error("the bundle " + name + " is listed but can't be loaded");
  }
  return bool(bundle);
}

Maybe<Bytes> Service::TryLoadAsset(std::string_view path) {
  ++Requested;
  if (path.empty()) return {};
  const AssetPlace place = PlaceOf(path);
  const Ptr<AssetBundle> bundle = load(place.Bundle, false);
  return bundle ? bundle->Load(place.Asset) : Maybe<Bytes>();
}

// --- Scenes

// Defines a scene out of the bundle of its name. Empty when that bundle holds no such scene.
std::string Service::defineScene(const std::string& name) {
  const Ptr<AssetBundle> bundle = load(name, true);
  if (!bundle) return "";
  for (const std::string& path : bundle->ScenePaths()) {
    const std::string scene = AssetNameOf(path);
    // The name has to be in lower case already, as both callers make it.
    if (ToLower(path).find(name) == std::string::npos) continue;
    if (const Maybe<Bytes> file = bundle->Load(scene, ".scene")) Scenes::Define(scene, *file);
    return scene;
  }
  return "";
}

bool Service::HasScene(std::string name) {
  name = ToLower(name);
  // The answer has side effects: it opens the bundle and can define the scene. For a listed name
  // the built-in scenes aren't asked.
  if (GlobalConfig::IsCourseBundle() && manifestOf(name) != nullptr) return !defineScene(name).empty();
  return Scenes::IsDefined(name) || Host<Assets>().LoadResource("Scenes/" + name, ".scene");
}

void Service::reportMissing(const std::string& scene, SceneMode mode, const std::string& bundle) const {
  PacketProccessError error;
  error.Source = "Bundle.Service.LoadSceneAsync";
  error.Message = FormatText("the scene {0} can't be loaded {1}. allPath =", scene,
                             mode == SceneMode::Alone ? "alone" : "beside others");
  if (const auto loaded = _loaded.find(bundle); loaded != _loaded.end()) {
    for (const std::string& path : loaded->second->ScenePaths()) error.Message += " " + path;
  }
  PinewickLog::GolfClientLogger::WebLog(error);
}

Routine Service::LoadSceneAsync(std::string name, SceneMode mode) {
  // The bundle's name is kept for reportMissing, because the scene's own name replaces it below.
  const std::string bundle = name = ToLower(name);
  if (GlobalConfig::IsCourseBundle() && manifestOf(name) != nullptr) {
    name = defineScene(name);
    if (name.empty()) co_return;
    co_await NextFrame();
  }
  const Ptr<SceneLoad> load = Scenes::Load(name, mode);
  if (!load) co_return reportMissing(name, mode, bundle);
  // Raised only once there is a load, so the early exits above leave no listener waiting for an
  // end.
  WhenSceneChangeStart.Raise(SCENE_TYPE::GAME);
  // Progress is raised before each wait and not after the last one. A listener can't count on
  // seeing a final value, and a load that is done at once raises none.
  for (; !load->IsDone; co_await NextFrame()) WhenLoadingProgressChanged.Raise(load->Progress);
  WhenSceneChangeEnd.Raise(SCENE_TYPE::GAME);
}

}  // namespace Bundle
