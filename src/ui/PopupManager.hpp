#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "engine/Stream.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/SingletonMono.hpp"

class PopupBase;
class UiAchievementCheckPopup;
class UiClubAbilityInfoPopup;
class UiReviewRequestPopup;
struct AchievementData;
struct Reward;
template <class T>
class ObjectPool;

namespace PinewickCommon {
struct ClubFittingOption;
}
namespace PinewickGame {
struct PlayerProfileRes;
}
namespace PinewickPopup {
class WaitPopup;
}

// Opens the popups that every part of the game uses. They stand on a canvas of their own above all others, the newest
// in front; a closed one is used again. A kind without a template shows nothing.
class PopupManager : public SingletonMono<PopupManager> {
 public:
  ENUM_MEMBER(PopupType, std::int32_t, YesNoPopup, ConfirmPopup, WaitPopup, UserProfilePopup, ClubInfoPopup,
              YesNoNotClosePopup)
  ENUM_MEMBER(WaitPopUpType, std::int32_t, Reconnect)
  ENUM_MEMBER(WaitPopupState, std::int32_t, FirstWait, SecondWait)

  Ref<Canvas> mCanvas;
  Ref<UiAchievementCheckPopup> uiAchievementCheckPopup;
  Ref<UiClubAbilityInfoPopup> uiClubAbilityInfoPopup;
  Ref<UiReviewRequestPopup> uiReviewRequestPopup;
  Ref<SceneObject> commonMaskObject;
  FIELDS(mCanvas, uiAchievementCheckPopup, uiClubAbilityInfoPopup, uiReviewRequestPopup, commonMaskObject)

  PopupManager();
  ~PopupManager() override;

  const Ref<Canvas>& PopupCanvas() const { return mCanvas; }

  // The texts are shown as they are. Whatever `close` tells confirms the popup too.
  void ShowConfirmPopUp(const std::string& title, const std::string& message, Callback<> confirmCallBack = {},
                        bool touchMaksOn = true, const Stream<>& close = {});
  void ShowConfirmPopUpTranslated(const std::string& titleKey, const std::string& messageKey,
                                  Callback<> confirmCallBack = {});
  void ShowYesNoPopUp(const std::string& title, const std::string& message, Callback<> noCallBack,
                      Callback<> yesCallBack, bool touchMaksOn = true, bool useText = false);
  void ShowYesNoNotClosePopUp(const std::string& title, const std::string& message, Callback<> noCallBack,
                              Callback<> yesCallBack);
  void ShowYesNoPopUpOnEndFrame(std::string title, std::string message, Callback<> noCallBack, Callback<> yesCallBack,
                                bool touchMaksOn = true);

  // A notice that something is awaited. There is at most one of each type, behind all other popups.
  void ShowWaitPopUp(const std::string& title, const std::string& message, WaitPopUpType type, WaitPopupState state,
                     Callback<> okButtonCallBack, bool touchMaksOn = true);
  void UpdateWaitPopUp(const std::string& title, const std::string& message, WaitPopUpType type, WaitPopupState state,
                       Callback<> okButtonCallBack);
  void OffWaitPopup(WaitPopUpType type);

  void ShowUserProfile(const Ptr<PinewickGame::PlayerProfileRes>& profile, std::int64_t userId);
  void ShowClubInfo(std::int32_t clubIndex, std::int32_t count);
  void ShowClubInfo(std::int32_t clubIndex, std::int32_t count, std::int32_t level);
  void ShowClubInfo(std::int32_t clubIndex, std::int32_t count, std::int32_t level,
                    const std::vector<PinewickCommon::ClubFittingOption>& options);
  // Tells of a completed achievement, once until its reward is taken.
  void AddAchievementCompleteDirection(const Ptr<AchievementData>& achievement);
  void ShowClubAbilityInfoPopup(bool show);
  void ShowReviewRequestPopup();
  void RemoveSystemDialogs();

  void OnWake() override;

 private:
  template <class Popup>
  Ref<Popup> makePopup(PopupType type);

  std::map<PopupType, Ref<PopupBase>> _popUpTemplates;
  std::map<PopupType, std::unique_ptr<ObjectPool<PopupBase>>> _popupContainer;
  std::map<WaitPopUpType, Ref<PinewickPopup::WaitPopup>> _waitPopUps;
};
