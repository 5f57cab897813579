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
  Ref<Slider> bloom, bloomThreshold, bloomSoftknee;  // how much what is bright shines, from where on, how softly
  Ref<InputField> windSpeed, windDirection, fogEnd;
  Ref<Dropdown> guideDrawType, dragObject;
  Ref<Toggle> waterDepth;  // whether water is clear where it is shallow
  Ref<Button> ballToHole, shootAgain;
  FIELDS(divedeByFrame, stepsInFrame, bloomRate, bloom, bloomThresholdRate, bloomThreshold, bloomSoftkneeRate,
         bloomSoftknee, windSpeed, windDirection, fogEnd, guideDrawType, dragObject, waterDepth, ballToHole, shootAgain)

  // Into how many steps the flight of an own shot is cut in each frame, where it is computed over several.
  void OnDivideByFrame(float rate);
  void OnBloomRate(float rate);  // 0 for none
  // 0 leaves the value as it is.
  void OnBloomThresholdRate(float rate);
  void OnBloomSoftNeeRate(float rate);
  void SetWindSpeed(const std::string& text);  // in m/s
  void SetWindDir(const std::string& text);    // in degrees
  void SetFogEndValue(const std::string& text);
  void SetGuideDrawType(int type);
  void SetDragObject(int type);  // from the next look at the ball on
  void GotoHolecup();
  void Shot();  // the last one again, at once

  void OnWake() override;
};
