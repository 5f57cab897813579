#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/PerRuntime.hpp"
#include "foundation/SingletonMono.hpp"
#include "sdk/RewardedVideos.hpp"

// Shows a video and gives the player his reward once he has seen it.
class AdManager : public SingletonMono<AdManager> {
 public:
  Ref<SceneObject> maskObject;
  FIELDS(maskObject)

  // Special deals don't run out while the player watches.
  static inline PerRuntime<bool> StopSpecialDealTimer;

  static bool CanSeeAd();
  static void ShowCantSeeAdPopup();

  // The reward comes at most once, and only for the last video.
  void PlayAd(const std::string& adName, const Callback<>& rewardEvent);
  bool NowAdPlaying() const { return _isPlaying; }
  void ResetEvents();

  void OnWake() override { maskObject->SetActive(false); }
  void OnStart() override;

 private:
  void onRewarded();
  void onClosed();
  void onFailed(const RewardedVideos::Failure& failure);
  void restoreGame();
  void finish();

  Subscriptions _events;
  Callback<> _reward;
  bool _isPlaying = false;
  bool _isRewarded = false;
  bool _isClosed = false;
  bool _isGameHeld = false;  // by a video: silent, masked, and without running deals
};
