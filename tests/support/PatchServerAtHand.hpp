/*
 * Plays the patch server from a map of files in memory. Publish fills the map; a download writes
 * the file to disk, notes its name and reports the end through the runtime, which must therefore
 * exist by then.
 */
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "downloads/BGDownloadPlugin.hpp"
#include "engine/Runtime.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "foundation/bundles/PatchList.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"

// A patch server that needs no network: a file arrives in the frame after the question.
class PatchServerAtHand : public BGDownloadPlugin {
 public:
  static constexpr const char* Address = "http://patch/";

  // Publishes bundles with their manifest, and the list of all.
  void Publish(const std::vector<ZipFile>& bundles, const std::string& manifest = "default",
               const std::string& list = "Patch.bin") {
    const ZipFile contents = BundleManifest::PackFor(bundles, manifest);
    for (const ZipFile& bundle : bundles) Files[bundle.Name] = bundle.Data;
    Files[manifest] = contents.Data;
    // The list is encrypted with the key from the project settings, so these must be in place
    // before publishing.
    const auto key = G::Util::ConvertEx::ToKey(Host<Norvik::ProjectSettings>().patchListKey);
    Files[list] = G::Network::MakePatchList(bundles, std::span(&contents, 1), key);
  }

  void downloads(const std::string& address, const std::string& file, const std::string&, std::uint64_t) override {
    const std::string name = address.substr(address.rfind('/') + 1);
    Asked.push_back(name);
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    if (Files.contains(name)) WriteFile(file, Files[name]);
    // The message goes out after the file is written, so its receiver finds it complete. An
    // unknown name writes nothing and ends in ",2".
    Runtime::Current().Send("BGWebClient", "NativeAsyncCompleted", address + (Files.contains(name) ? ",0" : ",2"));
  }

  std::map<std::string, Bytes> Files;
  std::vector<std::string> Asked;
  std::vector<std::string> TakeAsked() { return std::exchange(Asked, {}); }

 private:
  UseHost<BGDownloadPlugin> _use{*this};
};
