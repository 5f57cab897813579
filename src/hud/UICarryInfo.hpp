#pragma once

#include <cstdint>

#include "engine/shows/Animator.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/BattleEnums.hpp"

// Tells how far the aimed shot carries, how much higher that is, and what lies there.
class UICarryInfo : public Component {
 public:
  ENUM_MEMBER(SET_STATE, std::int32_t, CAM_MODE, SHOT_MODE, OPEN, CLOSE)
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;

  Ref<Label> distanceTexts, heightTexts, terrainTypeText;
  Ref<Label> ballBuffText;  // what the ball adds to the distance
  Ref<Image> heightHighIcon, heightSameIcon, heightLowIcon;
  Ref<Image> ballPowerIcon;
  Ref<Animator> targetViewer;
  std::string cammode_key = "CamMode", shotmode_key = "ShotMode";
  FIELDS(distanceTexts, heightTexts, terrainTypeText, ballBuffText, heightHighIcon, heightSameIcon, heightLowIcon,
         ballPowerIcon, targetViewer, cammode_key, shotmode_key)

  void Toggle(SET_STATE state);
  void SetBallImage(const Sprite& picture) { ballPowerIcon->Sprite = picture; }
  void SetBallPower(float extraDistance);
  // All in metres. What the ball adds is told by SetBallPower.
  void Set(float height, float distance, float ballBuffDistance, TERRAIN_TYPE surface);

  void OnWake() override { SetBallPower(0); }
};
