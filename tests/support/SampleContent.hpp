#pragma once

#include "engine/text/Localization.hpp"
#include "support/Bundles.hpp"
#include "tables/text/ContentPack.hpp"

// Loads tables, bundles and English texts, as a player has them after the start.
inline void UseSampleContent() {
  static const ContentPack pack("content");
  PutBundles(pack.Bundles);
  const Maybe<Bytes> texts = Bundle::Service::Instance().TryLoadAsset("Default/string_bundle/string.txt");
  if (texts) Host<Localization>().Import(AsText(*texts));
}
