#pragma once

#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/Toggle.hpp"

// Tunes the shot of the view in focus, and what is seen of the course. A text that is no number changes nothing.
class CheatInputPannel : public Component {
 public:
  Ref<Label> divedeByFrame;
  Ref<Slider> stepsInFrame;
  Ref<Label> bloomRate, bloomThresholdRate, bloomSoftkneeRate;
  Ref<Slider> bloom, bloomThreshold, bloomSoftknee;  // how strongly bright things glow, from where on, how softly
  Ref<InputField> windSpeed, windDirection, fogEnd;
  Ref<Dropdown> guideDrawType, dragObject;
  Ref<Toggle> waterDepth;  // whether water is clear where it is shallow
  Ref<Button> ballToHole, shootAgain;
  FIELDS(divedeByFrame, stepsInFrame, bloomRate, bloom, bloomThresholdRate, bloomThreshold, bloomSoftkneeRate,
         bloomSoftknee, windSpeed, windDirection, fogEnd, guideDrawType, dragObject, waterDepth, ballToHole, shootAgain)

  // Sets into how many steps each frame cuts the player's own flight, when that is computed over several frames.
  void OnDivideByFrame(float rate);
  void OnBloomRate(float rate);  // 0 for no glow
  // 0 leaves the threshold as it is.
  void OnBloomThresholdRate(float rate);
  void OnBloomSoftNeeRate(float rate);
  void SetWindSpeed(const std::string& text);  // in m/s
  void SetWindDir(const std::string& text);    // in degrees
  void SetFogEndValue(const std::string& text);
  void SetGuideDrawType(int type);
  void SetDragObject(int type);  // holds from the next look at the ball on
  void GotoHolecup();
  void Shot();  // repeats the last shot at once

  void OnWake() override;
};
