/*
 * Picks the caption for another player's shot count or for the ground under the ball.
 */
#include "match/ObservingPlayerInfoView.hpp"

ImgFontKeys ObservingPlayerInfoView::GetImgFontFromShotIntervalToPar(std::int32_t shots, std::int32_t par) {
  const std::int32_t over = shots - par;
  // Has to come first: one shot on par 4 is three under and would read as an albatross.
  if (shots == 1) return ImgFontKeys::SCORE_JUDGMENT_HALL_IN_ONE;
  if (over < -2) return ImgFontKeys::SCORE_JUDGMENT_ALBATROSS;
  if (over > 3) return ImgFontKeys::END;
  // Relies on the keys from two under to three over lying in order around par.
  return ImgFontKeys(Number(ImgFontKeys::SCORE_JUDGMENT_PAR) + over);
}

ImgFontKeys ObservingPlayerInfoView::GetImgFontFromTerrain(PinewickRTNetClass::TERRAIN_TYPE terrain) {
  using enum PinewickRTNetClass::TERRAIN_TYPE;
  using enum ImgFontKeys;
  switch (terrain) {
    case FAIRWAY:
      return TERRAIN_JUDGMENT_FAIRWAY;
    case GREEN:
      return TERRAIN_JUDGMENT_GREEN;
    case EDGE:
      return TERRAIN_JUDGMENT_EDGE;
    case ROUGH_HEAVY:
      return TERRAIN_JUDGMENT_HEAVY_ROUGH;
    case ROUGH_SEMI:
      return TERRAIN_JUDGMENT_SEMI_ROUGH;
    case BUNKER:
      return TERRAIN_JUDGMENT_BUNKER;
    case ROAD:
      return TERRAIN_JUDGMENT_ROAD;
    default:
      // Covers a whole range of the enum, so its order matters.
      return terrain >= WATERHAZARD && terrain <= OB_WATERHAZARD ? TERRAIN_JUDGMENT_OB : ImgFontKeys::END;
  }
}
