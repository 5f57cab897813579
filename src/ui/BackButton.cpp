#include "ui/BackButton.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/Keys.hpp"
#include "foundation/LogOut.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "match/SimulatorManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "startup/SceneControler.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(BackButtonHandler)
COMPONENT(AndroidLastBackButton)

using Norvik::ThreadSafeDispatcher;

// --- BackButtonHandler

void BackButtonHandler::ExecuteBackCallBackManually() {
  const Ref<BackButtonHandler> self = *this;
  backBattonEventByInspector.Raise();
  if (self) backBattonEventByScript();
}

void BackButtonHandler::OnEnable() {
  const Ref<SimulatorManager>& simulators = SimulatorManager::Instance();
  if (checkOtherUserTurn && simulators && !simulators->IsMyPlayerFocusing()) return;
  const Ref<ThreadSafeDispatcher>& dispatcher = ThreadSafeDispatcher::Instance();
  if (!dispatcher) return;
  _listener = [self = Ref(*this)] {
    if (self) self->ExecuteBackCallBackManually();
  };
  dispatcher->PushSystemBackKeyListener(_listener);
  if (isPopup) SoundManager::Play(openSoundKey);
}

// Gives back only what it has taken: whose turn it is may have changed since, and a question opens the next screen
// before it closes.
void BackButtonHandler::OnDisable() {
  const Callback<> listener = std::exchange(_listener, {});
  if (!listener) return;
  if (ThreadSafeDispatcher::Instance()) ThreadSafeDispatcher::Instance()->RemoveSystemBackKeyListener(listener);
  if (isPopup) SoundManager::Play(closeSoundKey);
}

// --- AndroidLastBackButton

void AndroidLastBackButton::OnWake() { Object().KeepAcrossScenes(); }

// Before the dispatcher hands out the key: a press that closes the last screen must not ask to quit as well.
void AndroidLastBackButton::OnEnable() {
  _frames = Runtime::Current().Input.Subscribe([this] { check(); });
}

void AndroidLastBackButton::check() {
  const Ref<ThreadSafeDispatcher>& dispatcher = ThreadSafeDispatcher::Instance();
  if (!Keys::WentDown(Key::Back) || !dispatcher || dispatcher->systemBackKeyListenersSize() > 0) return;
  const SCENE_TYPE scene = SceneControler::Instance() ? SceneControler::Instance()->curScene() : SCENE_TYPE::COUNT;
  if (scene == SCENE_TYPE::GAME) {
    if (UiIngameOptionPopUp::Instance()) UiIngameOptionPopUp::Instance()->ShowOptionPopup();
  } else if (scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::TUTORIAL_SINGLE) {
    LogOut::Log("### ShowApplicationExitPopup ###");
    if (!PopupManager::Instance()) return;
    PopupManager::Instance()->ShowYesNoPopUpOnEndFrame(tblStringEx::GetText("COMMON_NOTICE_POPUP_TITLE"),
                                                       tblStringEx::GetText("BACKBUTTON_APPLICATION_QUIT"), nullptr,
                                                       ThreadSafeDispatcher::ApplicationQuit);
  }
}

// --- BackButtonExcuter

BackButtonExcuter::BackButtonExcuter(Ref<Button> closeButton) {
  if (!closeButton) return;
  closeBtnDisposable = whenBackButtonClicked.Subscribe([closeButton] {
    if (closeButton) closeButton->Clicked.Raise();
  });
}

void BackButtonExcuter::AddTo(Subscriptions& container) {
  container += std::exchange(closeBtnDisposable, Subscription());
}
