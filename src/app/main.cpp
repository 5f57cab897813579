#include <cstdio>

#include "app/Round.hpp"
#include "engine/DeviceFacts.hpp"
#include "engine/Files.hpp"
#include "engine/Host.hpp"
#include "engine/Runtime.hpp"
#include "startup/BundleService.hpp"
#include "tables/text/ContentPack.hpp"

// The sample content in the place of what the game would download.
static void installContent(const DataFolders& folders) {
  const std::filesystem::path root = folders.Persistent / "AssetBundles" / "Android";
  std::filesystem::create_directories(root);
  const ContentPack content(folders.Content);
  for (const std::string& problem : content.Problems) std::fprintf(stderr, "%s\n", problem.c_str());
  for (const ZipFile& bundle : content.Bundles) WriteFile(root / bundle.Name, bundle.Data);
}

int main() {
  DataFolders folders = DataFolders::OfUser();
  const UseHost<DataFolders> used(folders);
  installContent(folders);
  Runtime runtime;
  Bundle::Service::Instance().ReadManifests();
  SceneObject::Create("physics").Add<BallPhysics>();
  if (BallPhysics::Instance()->CurModel() == nullptr) return 1;
  return Round().Play() ? 0 : 1;
}
