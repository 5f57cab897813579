#pragma once

#include <cstdint>

#include "protocol/BattleEnums.hpp"
#include "tables/ImgFontKeys.hpp"

// What is written over the ball of another player.
class ObservingPlayerInfoView {
 public:
  // What the shots mean against the par of the hole. END for more than three over it.
  static ImgFontKeys GetImgFontFromShotIntervalToPar(std::int32_t shots, std::int32_t par);
  // Where a ball has come to rest. END where nothing is said.
  static ImgFontKeys GetImgFontFromTerrain(PinewickRTNetClass::TERRAIN_TYPE terrain);
};
