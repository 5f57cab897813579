/*
 * Leads the game from one state to the next, in routines that call a state's steps in a fixed
 * order. SetNextScene picks one of two ways: changeScene leaves the old state and loads scenes,
 * changeSceneWhithoutLoad only enters the new one. Both work on mCurSceneHolder, while MakeReserve
 * prepares a second holder that ActiveReserve later swaps in. _isChanging spans a change: it
 * refuses further calls of SetNextScene and holds battle packets back. Those packets and lost
 * connections are otherwise passed on to the current state.
 */
#include "ui/SceneControler.hpp"

#include <array>

#include "battle/ProcessLog.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "foundation/CoroutineHelper.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/norvik/Protocol.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "sdk/WebClient.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ScreenFades.hpp"
#include "ui/UiSceneChangeMask.hpp"

COMPONENT(SceneControler)

namespace {

// A state's error must not leave the game between two scenes.
void call(const Ptr<SceneBase>& scene, void (SceneBase::*operation)()) {
  // An empty pointer is skipped, so callers may pass the result of GetScene or an empty holder
  // unchecked.
  if (scene) Guarded("scene " + EnumName(scene->GetSceneType()), [&] { (*scene.*operation)(); });
}

Routine cover(bool show, SCENE_TYPE type) {
  const Ref<UiSceneChangeMask>& mask = UiSceneChangeMask::Instance();
  return mask ? mask->ShowSceneChangeDirection(show, type) : Routine();
}

Routine capture() {
  const Ref<UISceneChangeEffectMaker>& maker = UISceneChangeEffectMaker::Instance();
  return maker ? maker->CaptureScreen() : Routine();
}

// The picture of the old screen gets dark until it is taken away.
void dimPicture(SCENE_TYPE next) {
  const Ref<FadeScreen> fade = SceneObject::FindFirst<FadeScreen>();
  const auto& maker = UISceneChangeEffectMaker::Instance();
  if (fade && maker) fade->StartFadeIn(next, maker->prefSceneImage->Object());
}

bool isChallenge() { return TheNetwork().GameMode() == PinewickCommon::ZRGameMode::CHALLENGE; }

}  // namespace

std::string_view SceneControler::SceneNames(SCENE_TYPE type) {
  // The type's number is the index, so the order must follow SCENE_TYPE. Number 9 has no name of
  // its own, and a number of 13 or more gives an empty name too.
  static constexpr std::array<std::string_view, 13> names{"Start",          "Login",  "preTitle",    "Title",  "Home",
                                                          "MatchingScene",  "Empty",  "Loading",     "TestCC", "",
                                                          "TotorialSingle", "Replay", "ReplaySelect"};
  const auto index = static_cast<std::size_t>(Number(type));
  return index < names.size() ? names[index] : "";
}

void SceneControler::OnWake() {
  // All states are made before the first OnInit, so that one state can already find another
  // through GetScene.
  for (const auto& [type, make] : SceneBase::Registered()) _scenes[type] = make();
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::OUT_DRAG);
  using enum SCENE_TYPE;
  // OnInit follows this order, not the map's. A state registered under a type that isn't listed
  // here is made but gets no OnInit.
  for (const SCENE_TYPE type : {PRE_TITLE, TITLE, HOME, GAME, LOADING, EMPTY, MATCHING, RESULT, LOGIN, TUTORIAL_SINGLE,
                                REPLAY, REPLAY_SELECT}) {
    call(GetScene(type), &SceneBase::OnInit);
  }
  Listen(StormleaUtil::WhenRestartIOSApp, [this] { call(mCurSceneHolder.mScene, &SceneBase::OnExit); });
}

void SceneControler::OnStart() {
  Host<MatchHost>().Initialize();
  CoroutineHelper::InitHolder(*this);
  SetNextScene(SCENE_TYPE::TITLE);
  if (const auto client = Norvik::WebClient::GetInstance()) {
    Listen(client->RetryFailed, &SceneControler::OnDisconnectWebServer);
  }
}

Ptr<SceneBase> SceneControler::GetScene(SCENE_TYPE type) const {
  const auto found = _scenes.find(type);
  return found == _scenes.end() ? nullptr : found->second;
}

// --- Changes

void SceneControler::SetNextScene(SCENE_TYPE type, std::string sceneName, SCENE_TYPE loadType, bool unload, bool) {
  if (_isChanging) return;
  // Checked before the flag is set: both routines use the state without a further check, and a
  // refused call must not block later ones.
  if (!GetScene(type)) return Log::Error("there is no scene state for " + EnumName(type));
  // Set here and not in the routine, so that a second call in the same frame is already refused.
  _isChanging = true;
  // _change is handed over by value before it is overwritten, so changeScene gets the handle of
  // the previous change as `before`.
  _change = StartRoutine(unload ? changeScene(type, std::move(sceneName), loadType, _change)
                                : changeSceneWhithoutLoad(type, std::move(sceneName)));
}

Routine SceneControler::changeScene(SCENE_TYPE type, std::string sceneName, SCENE_TYPE loadType, RoutineHandle before) {
  co_await NextFrame();
  const bool isMasked = GetScene(type)->ShowLoading();
  if (isMasked) {
    co_await cover(true, type);
  } else if (type != SCENE_TYPE::EMPTY) {
    co_await before;  // the mask of the last change may still dissolve, and would be in the picture
    co_await capture();
    dimPicture(type);
  }

  MatchHost& match = Host<MatchHost>();
  // A player who comes back into a match loads the hole anew, to find it as it is now.
  if (curScene() != type || IsAllAtOnce(match.Mode()) || match.IsRejoining()) {
    co_await loadAsync(mCurSceneHolder, loadType, SceneMode::Alone, "");
    co_await NextFrame();
    call(mCurSceneHolder.mScene, &SceneBase::OnReady);
    // loadAsync first leaves the state in the holder. From HOME to GAME by way of LOADING, HOME
    // gets OnExit, LOADING gets OnEnter, OnLoad, OnReady and OnExit, and then GAME gets OnEnter.
    co_await loadAsync(mCurSceneHolder, type, SceneMode::Alone, std::move(sceneName));
    co_await makeReady(mCurSceneHolder);
  }
  // Released before the cover goes, so waiting packets can be processed and a new change may start
  // while the mask still dissolves. That is why a later change awaits `before`.
  _isChanging = false;

  // The screens of the challenge take the cover away themselves.
  if (isChallenge() && curScene() != SCENE_TYPE::HOME) co_return;
  if (isMasked) {
    co_await cover(false, SCENE_TYPE::GAME);
  } else if (const auto& maker = UISceneChangeEffectMaker::Instance(); maker && !isChallenge()) {
    maker->OffCapturedTexture();
  }
}

Routine SceneControler::changeSceneWhithoutLoad(SCENE_TYPE type, std::string sceneName) {
  if (curScene() != type) {
    const bool isMasked = type == SCENE_TYPE::HOME && !GetScene(type)->HasScreen();
    if (isMasked) co_await cover(true, type);

    // enter() replaces the holder, so the old name has to be kept first. If the holder says "Home"
    // and MATCHING is entered with "Home", the names match and nothing is loaded.
    const std::string before = mCurSceneHolder.mName;
    enter(mCurSceneHolder, type, std::move(sceneName));
    const std::string name = mCurSceneHolder.mName;
    if (!name.empty() && name != before) StartRoutine(mCurSceneHolder.mScene->LoadScene(name, SceneMode::Alone));
    call(mCurSceneHolder.mScene, &SceneBase::OnLoad);
    // loadAsync isn't used on this way, so the mark is set by hand. Without it the next loadAsync
    // would skip this state's OnExit.
    mCurSceneHolder.mComplete = true;
    co_await makeReady(mCurSceneHolder);
    if (isMasked) co_await cover(false, SCENE_TYPE::GAME);
  }
  _isChanging = false;
}

Routine SceneControler::makeReady(SceneHolder& holder) {
  // The state is kept apart from the holder, so the later steps reach the same state even if the
  // holder changes during a wait.
  const Ptr<SceneBase> scene = holder.mScene;
  co_await scene->WaitReady();
  call(scene, &SceneBase::OnReady);
  co_await scene->WaitFinishReady();
  CallOnFinishReady(scene);
}

void SceneControler::CallOnFinishReady(const Ptr<SceneBase>& scene) { call(scene, &SceneBase::OnFinishReady); }

// --- Holders

void SceneControler::enter(SceneHolder& holder, SCENE_TYPE type, std::string name) {
  if (name.empty()) name = SceneNames(type);
  // mComplete falls back to false here. The holder is filled before OnEnter, so curScene() already
  // gives the new type there when this is the current holder.
  holder = {type, std::move(name), GetScene(type)};
  call(holder.mScene, &SceneBase::OnEnter);
}

Routine SceneControler::loadAsync(SceneHolder& holder, SCENE_TYPE type, SceneMode mode, std::string name) {
  // Only an added scene needs the old one unloaded by name. With Alone, unLoad just calls OnExit
  // and empties the holder.
  if (holder.mComplete) co_await unLoad(holder, mode == SceneMode::Added);
  enter(holder, type, std::move(name));
  if (holder.mScene) co_await holder.mScene->LoadScene(holder.mName, mode);
  co_await NextFrame();
  call(holder.mScene, &SceneBase::OnLoad);
  holder.mComplete = true;
  co_await NextFrame();
}

Routine SceneControler::unLoad(SceneHolder& holder, bool needUnLoadScene) {
  // OnExit comes while the scene is still loaded, and the holder is emptied last because its name
  // is needed for unloading. An empty holder passes through with no effect.
  call(holder.mScene, &SceneBase::OnExit);
  if (holder.mComplete && needUnLoadScene && Scenes::Unload(holder.mName)) co_await NextFrame();
  holder = {};
}

// --- A state in reserve

void SceneControler::MakeReserve(SCENE_TYPE type, std::string sceneName) {
  // _isChanging stays untouched, so the current state goes on getting packets while the reserve
  // loads. A complete earlier reserve is left and unloaded first.
  StartRoutine(loadAsync(_reserveSceneHolder, type, SceneMode::Added, std::move(sceneName)));
}

void SceneControler::ActiveReserve() {
  _isChanging = true;
  StartRoutine(activateReserve());
}

Routine SceneControler::activateReserve() {
  // MakeReserve has to be called before, as only its routine sets this mark. It may still be
  // loading.
  co_await Until([this] { return _reserveSceneHolder.mComplete; });
  const Ptr<SceneBase> scene = _reserveSceneHolder.mScene;
  co_await scene->WaitReady();
  Scenes::SetActive(_reserveSceneHolder.mName);
  // This empties the current holder, so curScene() gives COUNT during the new state's OnReady and
  // OnFinishReady, until the swap.
  co_await unLoad(mCurSceneHolder, true);
  call(scene, &SceneBase::OnReady);
  co_await scene->WaitFinishReady();
  CallOnFinishReady(scene);
  // The emptied holder becomes the reserve, ready for the next MakeReserve.
  std::swap(mCurSceneHolder, _reserveSceneHolder);
  _isChanging = false;
}

// --- What the current state hears

bool SceneControler::CanProcess(const Packet& packet) const {
  ProcessLog("SceneControler Canprocess start  {0}", packet->mID);
  // Refused first, because during a change the holder may be empty or name a state that isn't
  // ready yet.
  if (_isChanging) {
    return ProcessLog("SceneControler Canprocess IsChangeProcess fail mSceneChangeCoRoutine:{0}", _isChanging), false;
  }
  if (!mCurSceneHolder.mScene || !mCurSceneHolder.mScene->CanProcess(packet)) {
    return ProcessLog("SceneControler Canprocess mScene fail mScene:{0}", curScene()), false;
  }
  return ProcessLog("SceneControler Canprocess success {0}", packet->mID), true;
}

void SceneControler::ProcessPacket(const Packet& packet) {
  if (mCurSceneHolder.mScene) mCurSceneHolder.mScene->ProcessPacket(packet);
}

void SceneControler::OnDisconnect() {
  if (mCurSceneHolder.mScene) mCurSceneHolder.mScene->OnDisconnected();
}

void SceneControler::OnDisconnectWebServer(const Ptr<NorvikGame::Protocol>& request) {
  // The state hears of any failed request; the popup with the restart follows only for the two
  // receipts.
  if (mCurSceneHolder.mScene) mCurSceneHolder.mScene->OnDisconnectedWebServer(request);
  using NorvikGame::ProtocolId;
  const ProtocolId id = request->ProtocolId;
  // Receipts of this build's own store are sent again without a new start, and the shop tells of that.
  const bool isReceipt = id == ProtocolId::ConsumeAppleReceipt || id == ProtocolId::ConsumeOneStoreReceipt;
  if (!isReceipt || !PopupManager::Instance()) return;
  // A key without a translation is shown as it is, so the popup never stays without text.
  const auto text = [](const char* key) { return Host<Localization>().Translation(key).ValueOr(key); };
  PopupManager::Instance()->ShowConfirmPopUp(text("COMMON_NOTICE_POPUP_TITLE"),
                                             FormatText(text("NETWORK_ERROR_POPUP_RECONNECTION_FAIL"), Number(id)),
                                             &StormleaUtil::RestartApp);
}
