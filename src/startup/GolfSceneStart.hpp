#pragma once

#include "engine/DateTime.hpp"
#include "sdk/Account.hpp"
#include "startup/BootScene.hpp"

class UiUserBanPopup;

// The second scene: signs the player in, has him accept the terms, and goes on to the title. A build without the first
// scene begins here.
class GolfSceneStart : public BootScene {
 public:
  Template<Norvik::EULAWindow> eulaBg;
  Template<Norvik::PromoEventWindow> promoEvent;
  Ref<UiUserBanPopup> userBanPopup;
  FIELDS_OF(BootScene, eulaBg, promoEvent, userBanPopup)

  // "2 d 05 h", with the words of the player's language.
  static std::string GetRemainTimeStr(TimeSpan remaining);

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  void OnNetworkError(std::int32_t protocol) override;

 private:
  void checkService();
  void login();
  void onLoggedIn(bool success, Norvik::SignInCode code, TimeSpan remaining, std::int64_t blockedSuid);
  void showBan(Norvik::SignInCode code, TimeSpan remaining, std::int64_t blockedSuid);
  void offerRestoration(TimeSpan remaining);
  void offerNewAccount();
  void checkTerms();
  void showTerm(const std::string& title, const std::string& content);
  void showEvents();
  void showEvent(const std::string& image, const std::string& url, const Callback<bool>& onClose);
  void appTrackingTransparency();

  Subscription _withoutEvents;
  bool _isLeaving = false;
};
