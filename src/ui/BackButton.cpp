#include "ui/BackButton.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Keys.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/LogOut.hpp"
#include "gameclient/MatchHost.hpp"
#include "sdk/Dialog.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/CloseWindows.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ScreenFades.hpp"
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
  if (checkOtherUserTurn && Host<MatchHost>().IsOtherWatched()) return;
  const Ref<ThreadSafeDispatcher>& dispatcher = ThreadSafeDispatcher::Instance();
  if (!dispatcher) return;
  _listener = [self = Ref(*this)] {
    if (self) self->ExecuteBackCallBackManually();
  };
  dispatcher->PushSystemBackKeyListener(_listener);
  if (isPopup) SoundManager::Play(openSoundKey);
}

// Gives the key back only while this screen still has it: a question may open the next screen, which takes the key,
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

// Whether an answer is on its way and nothing stands above the mask.
static bool isMasked() {
  return SceneObject::FindFirst<UiMaskSlowActivator>() &&
         std::ranges::none_of(SceneObject::FindAll<Button>(), [](const auto& one) { return Touches::CanReach(*one); });
}

static SCENE_TYPE currentScene() {
  return SceneControler::Instance() ? SceneControler::Instance()->curScene() : SCENE_TYPE::COUNT;
}

// As far as a finger could reach one. A dialog of the SDK has the key to itself.
static Ref<Button> reachable(std::initializer_list<std::string_view> names) {
  const std::vector<Ref<Button>> buttons = SceneObject::FindAll<Button>();
  const auto found = std::find_if(buttons.rbegin(), buttons.rend(), [&](const Ref<Button>& button) {
    const auto isCalled = [&](std::string_view name) { return EqualIgnoringCase(button->Name(), name); };
    return std::ranges::any_of(names, isCalled) && !button->Object().Above<Norvik::Dialog>() &&
           Touches::CanReach(*button);
  });
  return found != buttons.rend() ? *found : nullptr;
}

static Ref<Button> cross() { return reachable({"closeButton", "exit", "noButton", "laterButton", "rankOkButton"}); }

void CloseWindows() {
  constexpr int most = 8;  // over each other
  for (int i = 0; i < most && Layout::IsPopupOpen(); ++i) {
    const Ref<Button> close = cross();
    if (!close) return;
    close->OnTap();
  }
}

// The button that closes the window in front: its ✕, or else the one that agrees to it.
static Ref<Button> wayOut() {
  if (const Ref<Button> close = cross()) return close;
  if (!Layout::IsPopupOpen()) return nullptr;
  return reachable({"okButton", "confirmButton", "getButton", "tapToClose", "backButton"});
}

// The button that leaves the screen. A match isn't left by mistake.
static Ref<Button> wayBack() {
  if (currentScene() == SCENE_TYPE::GAME) return nullptr;
  return reachable({"backButton", "homeButton", "cancelButton", "goHomeButton", "leaveButton"});
}

void AndroidLastBackButton::check() {
  const Ref<ThreadSafeDispatcher>& dispatcher = ThreadSafeDispatcher::Instance();
  if (!Keys::WentDown(Key::Back) || !dispatcher) return;
  const auto press = [](const Ref<Button>& button) {
    Keys::Take(Key::Back);
    button->OnTap();
  };
  if (const Ref<Button> close = wayOut()) return press(close);
  if (isMasked()) return Keys::Take(Key::Back);
  if (dispatcher->systemBackKeyListenersSize() > 0 || Layout::IsPopupOpen()) return;
  if (const Ref<Button> leave = wayBack()) return press(leave);
  if (!SceneControler::Instance()) return;
  const auto& [scene, name, state, isLoaded] = SceneControler::Instance()->mCurSceneHolder;
  if (state && state->OnBackKey()) return;
  if (scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::TUTORIAL_SINGLE) {
    LogOut::Log("### ShowApplicationExitPopup ###");
    if (!PopupManager::Instance()) return;
    PopupManager::Instance()->ShowYesNoPopUpOnEndFrame(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                                       GameText("BACKBUTTON_APPLICATION_QUIT"), nullptr,
                                                       ThreadSafeDispatcher::ApplicationQuit);
  }
}

// --- BackButtonExcuter

BackButtonExcuter::BackButtonExcuter(Ref<Button> closeButton) {
  if (!closeButton) return;
  _closeBtnDisposable = whenBackButtonClicked.Subscribe([closeButton] {
    if (closeButton) closeButton->Clicked.Raise();
  });
}

void BackButtonExcuter::AddTo(Subscriptions& container) {
  container += std::exchange(_closeBtnDisposable, Subscription());
}
