#pragma once

#include "support/Bundles.hpp"
#include "tables/text/ContentPack.hpp"

inline void UseSampleContent() {
  static const ContentPack pack("content");
  PutBundles(pack.Bundles);
}
