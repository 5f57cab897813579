/*
 * Makes the game's shared popups from templates and fills them with texts and callbacks. OnWake
 * gathers the templates by type, so it has to run before a popup is asked for; makePopup then
 * takes one from the pool of its type. Wait popups are also remembered by type, so that later
 * calls can change or close the same one. Club details are passed on to the ScreensHost, while the
 * achievement, ability and review popups are single objects held in fields.
 */
#include "ui/PopupManager.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "foundation/LogOut.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/ScreensHost.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Items.hpp"
#include "ui/LoadingTips.hpp"
#include "ui/Popups.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UIManager.hpp"
#include "ui/UiAchievementCheckPopup.hpp"
#include "ui/UiReviewRequestPopup.hpp"

COMPONENT(PopupManager)

using PinewickPopup::ConfirmPopup;
using PinewickPopup::WaitPopup;

PopupManager::PopupManager() = default;
// Defined here because the header only declares ObjectPool and WaitPopup, and the maps need the
// whole types to destroy their contents.
PopupManager::~PopupManager() = default;

void PopupManager::OnWake() {
  for (const Ref<SceneObject>& original : Templates::In("UI/Prefab/Popup")) {
    PopupType type{};
    const Ref<PopupBase> popup = original->Get<PopupBase>();
    // The name of a template must be that of a PopupType value, and it must hold a PopupBase;
    // others are passed over. Of two with the same type, the later one counts.
    if (popup && TryParseEnum(original->Name(), type)) _popUpTemplates[type] = popup;
  }
  Listen(TheNetwork().WhenReceiveProfileOtherPlayer, &PopupManager::ShowUserProfile);
  // Hides the tips until they are asked for, however they were left in the scene.
  ShowClubAbilityInfoPopup(false);
}

// Gives null for a type without a template, so callers check the result. The pool of a type is
// made when it is first needed.
template <class Popup>
Ref<Popup> PopupManager::makePopup(PopupType type) {
  const auto original = _popUpTemplates.find(type);
  if (original == _popUpTemplates.end()) return nullptr;
  auto& pool = _popupContainer[type];
  if (!pool) pool = std::make_unique<ObjectPool<PopupBase>>(original->second, 1, mCanvas->Object());
  // ByDisable ties the return to hiding, which is why ClosePopup only has to switch the popup off.
  PopupBase& popup = pool->GetItem(PoolReturnType::ByDisable);
  // Last among its siblings, and so drawn in front of them; a popup used again would otherwise
  // keep its old place.
  popup.Object().SetIndex(-1);
  return popup.Object().Get<Popup>();
}

// --- Notices and questions

void PopupManager::ShowConfirmPopUp(const std::string& title, const std::string& message, Callback<> confirmCallBack,
                                    bool, const Stream<>& close) {
  // Without a popup the callback isn't called either, so a caller can't count on an answer.
  if (const auto popup = makePopup<ConfirmPopup>(PopupType::ConfirmPopup)) {
    popup->Initialize(title, message, std::move(confirmCallBack), close);
  }
}

void PopupManager::ShowConfirmPopUpTranslated(const std::string& titleKey, const std::string& messageKey,
                                              Callback<> confirmCallBack) {
  // A key without a translation is shown itself.
  const auto translated = [](const std::string& key) { return Host<Localization>().Translation(key).ValueOr(key); };
  ShowConfirmPopUp(translated(titleKey), translated(messageKey), std::move(confirmCallBack));
}

void PopupManager::ShowYesNoPopUp(const std::string& title, const std::string& message, Callback<> noCallBack,
                                  Callback<> yesCallBack, bool, bool useText) {
  if (const auto popup = makePopup<YesNoPopup>(PopupType::YesNoPopup)) {
    popup->Initialize(title, message, std::move(noCallBack), std::move(yesCallBack), useText);
  }
}

void PopupManager::ShowYesNoNotClosePopUp(const std::string& title, const std::string& message, Callback<> noCallBack,
                                          Callback<> yesCallBack) {
  // The same class as the plain question, but with a template and a pool of its own.
  if (const auto popup = makePopup<YesNoPopup>(PopupType::YesNoNotClosePopup)) {
    popup->Initialize(title, message, std::move(noCallBack), std::move(yesCallBack), false);
  }
}

void PopupManager::ShowYesNoPopUpOnEndFrame(std::string title, std::string message, Callback<> noCallBack,
                                            Callback<> yesCallBack, bool touchMaksOn) {
  // Copies texts and callbacks, as the routine goes on after this call has returned.
  StartRoutine([=, this]() -> Routine {
    co_await EndOfFrame();
    ShowYesNoPopUp(title, message, noCallBack, yesCallBack, touchMaksOn);
  });
}

// --- Waits

void PopupManager::ShowWaitPopUp(const std::string& title, const std::string& message, WaitPopUpType type,
                                 WaitPopupState state, Callback<> okButtonCallBack, bool) {
  if (type == WaitPopUpType::Reconnect) LogOut::LogAlwaysError("ShowWaitPopUp type:" + EnumName(type));
  // A reference into the map, so that the popup made below is remembered for UpdateWaitPopUp and
  // OffWaitPopup.
  Ref<WaitPopup>& popup = _waitPopUps[type];
  if (popup) {
    // The popup that is there keeps its texts and callback, and the new ones are dropped;
    // UpdateWaitPopUp is the way to change them.
    LogOut::LogErrorFormat("key : {0} 이미 존재하는 팝업 입니다", type);
  } else if ((popup = makePopup<WaitPopup>(PopupType::WaitPopup))) {
    popup->Initialize(title, message, state, std::move(okButtonCallBack));
  }
  // makePopup has just put it in front, so it has to be moved behind the others.
  if (popup) popup->Object().SetIndex(0);
}

void PopupManager::UpdateWaitPopUp(const std::string& title, const std::string& message, WaitPopUpType type,
                                   WaitPopupState state, Callback<> okButtonCallBack) {
  // Changes only a popup that is already there; it doesn't open one.
  if (const Ref<WaitPopup> popup = _waitPopUps[type]) {
    popup->Initialize(title, message, state, std::move(okButtonCallBack));
  }
}

void PopupManager::OffWaitPopup(WaitPopUpType type) {
  if (type == WaitPopUpType::Reconnect) LogOut::LogAlwaysError("OffWaitPopup type:" + EnumName(type));
  // The entry is emptied before the popup is hidden. If it stayed, the next ShowWaitPopUp of this
  // type would take the popup for an open one and show nothing new.
  if (const Ref<WaitPopup> popup = std::exchange(_waitPopUps[type], nullptr)) popup->SetActive(false);
}

// --- Players, clubs, achievements

void PopupManager::ShowUserProfile(const Ptr<PinewickGame::PlayerProfileRes>& profile, std::int64_t userId) {
  const auto popup = makePopup<ProfilePopup>(PopupType::UserProfilePopup);
  if (!popup) return;
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  const SCENE_TYPE scene = scenes ? scenes->curScene() : SCENE_TYPE::COUNT;
  const bool belongsToScene = scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::RESULT;
  const Ref<UIManager>& ui = UIManager::Instance();
  // At home and on the result the profile hangs below the base of the scene; elsewhere, or without
  // a base, below this object.
  const Ref<RectTransform> root = belongsToScene && ui ? ui->CurrentSceneBase() : nullptr;
  // Set at each showing, as a popup from the pool may still hang where it was shown last.
  popup->Object().SetParent(root ? &root->Object() : &Object(), false);
  popup->Initialize(profile, userId);
  // Goes last among its siblings again, so that a popup put there doesn't cover it.
  if (commonMaskObject) commonMaskObject->SetIndex(-1);
}

// The shorter forms fill in a level of -1 and no options, and all end in the last one, which wraps
// the club as a reward.
void PopupManager::ShowClubInfo(std::int32_t clubIndex, std::int32_t count) { ShowClubInfo(clubIndex, count, -1); }
void PopupManager::ShowClubInfo(std::int32_t clubIndex, std::int32_t count, std::int32_t level) {
  ShowClubInfo(clubIndex, count, level, {});
}
void PopupManager::ShowClubInfo(std::int32_t clubIndex, std::int32_t count, std::int32_t level,
                                const std::vector<PinewickCommon::ClubFittingOption>& options) {
  Host<ScreensHost>().ShowClub({REWARD_TYPE::CLUB, clubIndex, count}, level, options);
}

void PopupManager::AddAchievementCompleteDirection(const Ptr<AchievementData>& achievement) {
  const std::string key = "DirectedAchievement" + std::to_string(achievement->Index());
  // The key is made for each achievement, as "DirectedAchievement12" for index 12. It is only
  // looked up here, not written, so until it is stored elsewhere the same achievement can be added
  // again.
  if (uiAchievementCheckPopup && !PlayerPrefEx::HasPersonalKey(key)) uiAchievementCheckPopup->AddDirection(achievement);
}

void PopupManager::ShowClubAbilityInfoPopup(bool show) {
  // Opening and closing come from UiTip; if the field gives none, the call does nothing.
  const Ref<UiTip> abilities = uiClubAbilityInfoPopup.As<UiTip>();
  if (!abilities) return;
  if (!show) return abilities->ClosePopup();
  // Moved below the popup canvas before it opens, so that it stands among the other popups.
  abilities->Object().SetParent(&mCanvas->Object(), false);
  abilities->OpenPopup();
}
void PopupManager::ShowReviewRequestPopup() {
  if (uiReviewRequestPopup) uiReviewRequestPopup->OpenPopup();
}

void PopupManager::RemoveSystemDialogs() {
  for (const Ref<SceneObject>& child : mCanvas->Object().Children()) {
    // Goes by the start of the name, so whatever follows "SystemDialog" doesn't matter. Only the
    // canvas's children are looked at.
    if (child->Name().starts_with("SystemDialog")) child->Destroy();
  }
}
