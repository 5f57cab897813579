#pragma once

#include "engine/Enum.hpp"
#include "engine/RoutineSlot.hpp"
#include "swing/GaugeImpact.hpp"
#include "ui/SoundPlayers.hpp"

class GaugePutting;

// What is heard of a shot: the drag past full power, the swing and the strike, and how well it was hit.
class ImpactSoundPlayer : public SoundPlayerBase {
 public:
  ENUM_MEMBER(CurrentPowerStep, std::int32_t, _1, _2, _3, _4, End)

  Ref<GaugeImpact> gaugeImpact;
  Ref<GaugePutting> gaugePutting;
  FIELDS_OF(SoundPlayerBase, gaugeImpact, gaugePutting)

  static bool CantPlaySoundInTutorial(const GaugeImpact::ImpactInfo& info);

  void PlayPowerDeltaSound(float power);
  void PlayImpactSound(const GaugeImpact::ImpactInfo& info);
  void PlayClubHitSound(PinewickRTNetClass::CLUB_TYPE club);
  void PlayClubSwingSound(PinewickRTNetClass::CLUB_TYPE club);
  // Says as what this shot would hole out, such as a try for a birdie. Once until another player is watched.
  void PlayTrySound(int = 0);
  void PlaySound(float power);
  OPERATIONS(PlayTrySound, PlaySound)

  void OnStart() override;
  void OnDisable() override { resetState(); }

 private:
  void resetState();
  void playAndFade(const char* sound);
  Routine fade();

  bool _canPlayTrySound = true;
  float _dragVolume = 0;
  CurrentPowerStep _step = CurrentPowerStep::End;
  float _lastPower = 0;
  float _remainTime = 0;
  RoutineSlot _stopRoutine;
};
