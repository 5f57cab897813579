#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "swing/ImpactType.hpp"

// The large words over the course, such as the judgement of a swing.
class ImageFontManager : public SingletonMono<ImageFontManager> {
 public:
  void ShowTurnAlarm([[maybe_unused]] std::int64_t player, [[maybe_unused]] std::int32_t shot, UiTurnAlarm::TurnType,
                     UiTurnAlarm::TurnInfo) {}
  void ShowShotStateImageEffect(golf::IMPACT_TYPE) {}
  // Of a putt, by how far its arrow was off the middle.
  void ShowShotStateImageEffectPutting([[maybe_unused]] float angle, [[maybe_unused]] float fontScale,
                                       [[maybe_unused]] float seconds) {}
  void DisableAllObjects() {}
};
