#pragma once

#include <cstdint>
#include <string>

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/SceneType.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Presentation.hpp"

// Tips by where they are shown.
class TbTipEx {
 public:
  ENUM_MEMBER(TipType, std::int32_t, Common = 1, Title, OneVeOne, Four, Challenge, Tournament, NearPin, Friend, Result)

  explicit TbTipEx(const Table<golf::TbTip>& rows);

  // One tip of this kind or of the common ones; nothing when there is none.
  Maybe<std::string> GetRandomTipString(TipType type) const;
  // A tip for a scene and, in a match, for its mode.
  Maybe<std::string> GetTipText(SCENE_TYPE scene, PinewickCommon::ZRGameMode mode, bool isNearPin) const;
  static TipType TipTypeOf(SCENE_TYPE scene, PinewickCommon::ZRGameMode mode, bool isNearPin);

 private:
  OrderedMap<TipType, Rows<golf::TbTip>> _tips;
};
