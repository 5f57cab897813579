/*
 * Connects sliders, text fields, dropdowns and buttons to live game settings. OnWake first copies
 * the current values into the controls and only then attaches the handlers, which write each
 * change straight back. Bloom and fog belong to the display, the step count and the water switch
 * are static values shared by the whole game, and the rest acts on the view in focus, looked up
 * anew at each call. Without a view those handlers do nothing.
 */
#include "devtools/CheatInputPannel.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/SwingInfoEx.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "view3d/helpers/SecondCameras.hpp"

COMPONENT(CheatInputPannel)

void CheatInputPannel::OnWake() {
  constexpr float mostSteps = 60;
  std::vector<std::string> types;
  // The handlers cast the chosen index straight to the enum, so this works only while the
  // enumerators count up from 0 without gaps.
  for (const Enumerator& type : Enumerators<GaugePutting::GuideDrawType>()) types.emplace_back(type.Name);
  guideDrawType->SetOptions(std::move(types));
  if (TheView() && TheView()->mGaugePutting) {
    guideDrawType->SetValue(Number(TheView()->mGaugePutting->guideDrawType));
  }
  // The lower end of 1 keeps the slider from setting a division into 0 steps.
  stepsInFrame->SetRange(1, mostSteps);
  stepsInFrame->SetValue(float(SimulatorManager::SEND_FIREDATA_FRAME_DIVISION));
  // Called by hand because the handler isn't attached yet; otherwise the label would stay
  // unwritten until the first move of the slider. The three bloom labels below are filled in the
  // same way.
  OnDivideByFrame(stepsInFrame->Value());
  Listen(stepsInFrame->Changed, &CheatInputPannel::OnDivideByFrame);
  const Display::Glow& glow = Host<Display>().Bloom;
  constexpr float brightest = 3;
  bloom->SetRange(0, brightest);
  bloom->SetValue(glow.Intensity);
  bloomThreshold->SetValue(glow.Threshold);
  bloomSoftknee->SetValue(glow.SoftKnee);
  // Writes back the intensity just read, so opening the panel doesn't change the picture.
  OnBloomRate(glow.Intensity);
  OnBloomThresholdRate(glow.Threshold);
  OnBloomSoftNeeRate(glow.SoftKnee);
  Listen(bloom->Changed, &CheatInputPannel::OnBloomRate);
  Listen(bloomThreshold->Changed, &CheatInputPannel::OnBloomThresholdRate);
  Listen(bloomSoftknee->Changed, &CheatInputPannel::OnBloomSoftNeeRate);
  Listen(windSpeed->Changed, &CheatInputPannel::SetWindSpeed);
  Listen(windDirection->Changed, &CheatInputPannel::SetWindDir);
  Listen(fogEnd->Changed, &CheatInputPannel::SetFogEndValue);
  Listen(guideDrawType->Changed, &CheatInputPannel::SetGuideDrawType);
  std::vector<std::string> objects;
  for (const Enumerator& type : Enumerators<GaugeImpact::DRAG_OBJECT_TYPE>()) objects.emplace_back(type.Name);
  dragObject->SetOptions(std::move(objects));
  // Without a view or a gauge the dropdown keeps its own first value.
  if (TheView() && TheView()->mGaugeImpact) {
    dragObject->SetValue(Number(TheView()->mGaugeImpact->dragObjectType));
  }
  Listen(dragObject->Changed, &CheatInputPannel::SetDragObject);
  waterDepth->SetOn(WaterDepthUpdator::USE_WATER_DEPTH_UPDATOR);
  Listen(waterDepth->Changed, [](bool on) { WaterDepthUpdator::USE_WATER_DEPTH_UPDATOR = on; });
  Listen(ballToHole->Clicked, &CheatInputPannel::GotoHolecup);
  Listen(shootAgain->Clicked, &CheatInputPannel::Shot);
}

void CheatInputPannel::OnDivideByFrame(float rate) {
  // The fraction is cut off, not rounded: 7.9 gives 7 steps, in the setting as well as in the
  // label.
  SimulatorManager::SEND_FIREDATA_FRAME_DIVISION = int(rate);
  divedeByFrame->SetText(FormatText("CALC_PER_FRAME {0}", int(rate)));
}

void CheatInputPannel::OnBloomRate(float rate) {
  Host<Display>().Bloom.Intensity = rate;
  bloomRate->SetText("bloom intensity : " + ToText(rate));
}
void CheatInputPannel::OnBloomThresholdRate(float rate) {
  // At 0 only the label changes, so it then shows 0 while the display keeps its former threshold.
  // The softknee below behaves alike.
  if (rate > 0) Host<Display>().Bloom.Threshold = rate;
  bloomThresholdRate->SetText("bloom threshold : " + ToText(rate));
}
void CheatInputPannel::OnBloomSoftNeeRate(float rate) {
  if (rate > 0) Host<Display>().Bloom.SoftKnee = rate;
  bloomSoftkneeRate->SetText("bloom softknee : " + ToText(rate));
}

void CheatInputPannel::SetWindSpeed(const std::string& text) {
  const Maybe<float> power = TryParseNumber<float>(text);
  // SetWindInfo takes direction and power together, so the half that isn't edited is passed on as
  // it stands.
  if (power && TheView()) TheView()->SetWindInfo(TheView()->WindDir, *power);
}
void CheatInputPannel::SetWindDir(const std::string& text) {
  const Maybe<int> direction = TryParseNumber<int>(text);
  if (direction && TheView()) TheView()->SetWindInfo(*direction, TheView()->WindPower);
}

void CheatInputPannel::SetFogEndValue(const std::string& text) {
  const Maybe<int> end = TryParseNumber<int>(text);
  // Zero and negative distances are ignored like text that is no number: "0" leaves the fog as it
  // was, "250" ends it at 250.
  if (end && *end > 0) Host<Display>().FogEnd = float(*end);
}

void CheatInputPannel::SetGuideDrawType(int type) {
  if (TheView()) TheView()->mGaugePutting->guideDrawType = GaugePutting::GuideDrawType(type);
}

void CheatInputPannel::SetDragObject(int type) {
  if (TheView()) TheView()->mGaugeImpact->dragObjectType = GaugeImpact::DRAG_OBJECT_TYPE(type);
}

void CheatInputPannel::GotoHolecup() {
  if (TheView()) TheView()->ResetBallToHole();
}
void CheatInputPannel::Shot() {
  // Hands the view its own current swing again, so no new input on the gauge is needed.
  if (TheView()) TheView()->Shot(TheView()->CurrentSwing());
}
