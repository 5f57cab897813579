#pragma once

#include "engine/Assets.hpp"
#include "tables/text/ContentPack.hpp"

// Puts the sample content where the client looks for its bundles. The test needs a host of its own (RecordingHost).
inline void UseSampleContent() {
  static const ContentPack pack("content");
  const auto folder = Host<DataFolders>().Persistent / "AssetBundles" / "Android";
  for (const ZipFile& bundle : pack.Bundles) Host<Assets>().AddFile((folder / bundle.Name).string(), bundle.Data);
}
