#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/AssetBundle.hpp"
#include "foundation/Singleton.hpp"

namespace Bundle {

// "Default/data_bundle/tb_club.txt" is the asset tb_club of the bundle default_data.
struct AssetPlace {
  std::string Bundle;
  std::string Asset;
};
AssetPlace PlaceOf(std::string_view path);

// Everything that isn't built in comes out of asset bundles.
class Service : public Singleton<Service> {
 public:
  // An asset by its path; its bundle is opened with the first one. Nothing when either is missing.
  Maybe<Bytes> TryLoadAsset(std::string_view path);
  // Lets go of all bundles.
  void Unload() { _loaded.clear(); }

  // How often an asset was asked for, found or not.
  int Requested = 0;

 private:
  std::map<std::string, Ptr<AssetBundle>> _loaded;
};

}  // namespace Bundle
