#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

namespace PinewickRTNetClass {
struct NtPingState;
struct NtRetireLimitCountdown;
}  // namespace PinewickRTNetClass

class Image;
class TimeSoundPlayer;

// The time that is left to play. Near its end a red frame warns the player, where he can still do something.
class UIIngameTimer : public SingletonMono<UIIngameTimer> {
 public:
  Ref<Image> redFrame;
  Ref<TimeSoundPlayer> timeSoundPlayer;
  FIELDS(redFrame, timeSoundPlayer)

  Property<bool> WhenTimerStop{true};
  float FullTime() const { return _fullTime; }  // in seconds, like the next one
  float nowTick = 0;
  bool isTimeRemainUnder5 = false;  // little is left
  bool IsTimeOver = false;

  void StartTimer(float seconds);
  void Clear();
  void StopTimer() { WhenTimerStop = true; }
  void ShowRedFrame(bool show);
  // Not while a ball flies or another player is watched from afar.
  static bool CanShowTimeEffect(PinewickRTNetClass::CAMERA_STATE state);

  void OnRetireLimitCountdown(const PinewickRTNetClass::NtRetireLimitCountdown& packet);
  // Tells how much of the round has passed.
  void OnPingStateAndPlayTimeCountdown(const PinewickRTNetClass::NtPingState& packet);

  void OnWake() override;
  void OnFrame() override;

 private:
  void update(float tick);
  void showOnBoard(float remaining);

  float _fullTime = 600'000;
  bool _isRetireLimitCountdownStarted = false;
  bool _isRoundStarted = false;
};
