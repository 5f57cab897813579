/*
 * Builds the path of a table in the data bundle, adding the ending where it is absent, and fetches
 * its bytes.
 */
#include "tables/TableFile.hpp"

#include "engine/text/Text.hpp"
#include "foundation/bundles/BundleService.hpp"

Maybe<Bytes> ReadTableBytes(std::string_view name) {
  if (name.empty()) return {};
  std::string path = "Default/data_bundle/" + std::string(name);
  if (!ToLower(path).ends_with(".txt")) path += ".txt";
  return Bundle::Service::Instance().TryLoadAsset(path);
}
