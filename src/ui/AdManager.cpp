/*
 * Plays a rewarded video and runs the caller's callback once the service has reported both the
 * reward and the close, in either order. PlayAd holds the game and subscribes to the service, and
 * restoreGame lets go again after a close or a failure. _isGameHeld is kept apart from the flags
 * that ResetEvents clears, so a reset doesn't lose track of a held game.
 */
#include "ui/AdManager.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/AccountUtil.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(AdManager)

static PerRuntime<bool> isInitialized;

// The service knows the player by the code that other players know him by.
void AdManager::OnStart() {
  // The flag belongs to the runtime and not to this object, so another manager doesn't initialize
  // the service again.
  if (isInitialized) return;
  isInitialized = true;
  Host<RewardedVideos>().Initialize(golf::AccountUtil::ToString(LocalPlayer::Instance().UID, 0).OrEmpty(),
                                    Host<Norvik::ProjectSettings>().videoAppKey);
}

bool AdManager::CanSeeAd() { return Host<RewardedVideos>().IsAvailable(); }

void AdManager::ShowCantSeeAdPopup() {
  PopupManager::Instance()->ShowConfirmPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("AD_PLAY_IMPOSSIBLE"));
}

void AdManager::ResetEvents() {
  _events.Clear();
  _isPlaying = _isRewarded = _isClosed = false;
}

void AdManager::PlayAd(const std::string& adName, const Callback<>& rewardEvent) {
  // Without this, subscriptions from an earlier video would stay beside the new ones, and each
  // event would be handled twice.
  ResetEvents();
  StopSpecialDealTimer = true;
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgmAll();
  maskObject->SetActive(true);
  _isGameHeld = _isPlaying = true;
  _reward = rewardEvent;
  RewardedVideos& service = Host<RewardedVideos>();
  _events += service.Rewarded.Subscribe([this] { onRewarded(); });
  _events += service.Closed.Subscribe([this] { onClosed(); });
  _events += service.ShowFailed.Subscribe([this](const auto& failure) { onFailed(failure); });
  // Comes last, so that an event raised during the call already finds its subscriber and the
  // reward.
  service.Show(adName);
}

void AdManager::restoreGame() {
  _isPlaying = false;
  // A second call for the same hold stops here and doesn't start the music again.
  if (!std::exchange(_isGameHeld, false)) return;
  StopSpecialDealTimer = false;
  maskObject->SetActive(false);
  if (const auto& sounds = SoundManager::Instance()) sounds->StartBgmAll();
}

// From here on the player can go on, also when the service never tells that its video was closed.
void AdManager::onRewarded() {
  _isRewarded = true;
  _isPlaying = false;
  maskObject->SetActive(false);
  if (_isClosed) finish();
}

// The reward can still come.
void AdManager::onClosed() {
  _isClosed = true;
  restoreGame();
  if (_isRewarded) finish();
}

void AdManager::finish() {
  // The reset and the emptying of _reward both come before the call, so a reward that starts
  // another video keeps that video's subscriptions and callback.
  ResetEvents();
  std::exchange(_reward, {})();
}

void AdManager::onFailed(const RewardedVideos::Failure& failure) {
  restoreGame();
  PacketProccessError error;
  error.Source = "OnRewardedVideoAdShowFailedEvent";
  error.Message = FormatText("error.getErrorCode : {0} error.getDescription : {1}", failure.Code, failure.Description);
  PinewickLog::GolfClientLogger::WebLog(error);
}
