/*
 * Turns the forecast of a shot into labels, icons and colours. Set does most of it: it writes
 * distance and height, picks a height icon and looks up name and tint of the surface by its
 * TERRAIN_TYPE. What the ball adds comes separately through SetBallPower, which also runs with 0
 * on waking so that nothing is shown at first. Toggle opens or closes the panel and plays the
 * animation of the chosen mode.
 */
#include "hud/UICarryInfo.hpp"

#include <array>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UICarryInfo, "InGame/Carry")

namespace {

constexpr float Level = 0.1f;  // a difference that counts as none

struct Surface {
  const char* Term;
  Color Tint;
};
constexpr Color Fairway{0.62f, 0.95f, 0.55f, 1}, Green{0.36f, 0.95f, 0.65f, 1}, Edge{0.8f, 0.96f, 0.5f, 1},
    HeavyRough{0.85f, 0.7f, 0.4f, 1}, SemiRough{0.85f, 0.86f, 0.45f, 1}, Sand{1, 0.87f, 0.55f, 1},
    Road{0.8f, 0.84f, 0.9f, 1}, Water{0.5f, 0.83f, 1, 1}, Out{1, 0.56f, 0.5f, 1};

// By TERRAIN_TYPE; all from the first one out of bounds on are alike, but for water.
constexpr std::array<Surface, 10> surfaces{{{"TERRAIN_TEE", Out},
                                            {"TERRAIN_FAIRWAY", Fairway},
                                            {"TERRAIN_GREEN", Green},
                                            {"TERRAIN_EDGE", Edge},
                                            {"TERRAIN_ROUGH_HEAVY", HeavyRough},
                                            {"TERRAIN_ROUGH_SEMI", SemiRough},
                                            {"TERRAIN_BUNKER", Sand},
                                            {"TERRAIN_ROAD", Road},
                                            {"TERRAIN_HOLE", Road},
                                            {"TERRAIN_WATERHAZARD", Water}}};
constexpr Surface outOfBounds{"TERRAIN_OB", Out}, nowhere{"TERRAIN_NOWHERE", Out};

const Surface& surfaceOf(PinewickRTNetClass::TERRAIN_TYPE type) {
  using enum PinewickRTNetClass::TERRAIN_TYPE;
  // Takes the last entry, so water has to stay at the end of the table.
  if (type == OB_WATERHAZARD) return surfaces.back();
  if (type == NOWHERE) return nowhere;
  // The table's order must follow the numbers of the enum. A number past its end, or a negative
  // one, which becomes huge as size_t, falls to outOfBounds.
  const auto index = std::size_t(Number(type));
  return index < surfaces.size() ? surfaces[index] : outOfBounds;
}

}  // namespace

void UICarryInfo::Toggle(SET_STATE state) {
  SetActive(state != SET_STATE::CLOSE);
  // OPEN plays nothing. The panel is made active first, before its animator is asked to play.
  if (state == SET_STATE::CAM_MODE) targetViewer->Play(cammode_key);
  if (state == SET_STATE::SHOT_MODE) targetViewer->Play(shotmode_key);
}

void UICarryInfo::SetBallPower(float extraDistance) {
  // Zero or less hides both the text and the icon.
  const bool isMore = extraDistance > 0;
  ballBuffText->SetActive(isMore);
  ballPowerIcon->SetActive(isMore);
  ballBuffText->SetText(FormatText(GameText("CARRY_MORE"), Math::RoundToInt(extraDistance)));
}

void UICarryInfo::Set(float height, float distance, float, TERRAIN_TYPE type) {
  distanceTexts->SetText(FormatText(GameText("CARRY_DISTANCE"), Math::RoundToInt(distance)));
  // The sign is dropped because the icons tell the direction: -3.24 reads as 3.2 with the low
  // icon.
  heightTexts->SetText(FormatText(GameText("CARRY_HEIGHT"), FormatText("{0:N1}", std::abs(height))));
  heightSameIcon->SetActive(std::abs(height) < Level);
  heightLowIcon->SetActive(height < -Level);
  heightHighIcon->SetActive(height >= Level || height == -Level);
  const Surface& surface = surfaceOf(type);
  terrainTypeText->SetTerm(surface.Term);
  // Goes 40 % of the way to white, so a red of 0.62 becomes 0.62 + 0.4 * 0.38 = 0.772. Two corners
  // of the gradient get this, two the full tint.
  const Color light = Lerp(surface.Tint, {1, 1, 1, 1}, 0.4f);
  terrainTypeText->Gradient = ColorGradient{light, light, surface.Tint, surface.Tint};
}
