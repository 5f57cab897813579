/*
 * Builds the lobby, hides and wakes it around a search for a match, and takes it down. OnReady
 * asks hasRoot whether the lobby still stands: if so it is shown again and the player's data
 * requested anew, and if not, build makes it. What build binds, reset releases, so a binding added
 * to one needs its counterpart in the other. OnExit destroys the screen itself and then calls
 * reset.
 */
#include "screens/home/SceneHome.hpp"

#include "engine/Time.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/PlayState.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiHomeMainBall.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenuTab.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/matching/SceneMatching.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "sdk/WebClient.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIManager.hpp"

SCENE_STATE(SceneHome, HOME)

namespace {

void takeNotice(const Norvik::ReqAndRes& exchange) {
  // An exchange with another kind of answer yields null here and is passed over, as is a notice
  // whose result isn't OK.
  const auto notice = exchange.Res.As<NorvikGame::NoticeRes>();
  if (notice && notice->Result == Norvik::Result::OK) TheUser().UpdateNoticeInfo(notice);
}

}  // namespace

void SceneHome::OnEnter() {
  // After a search the lobby is still there, and the entry steps of the base are left out.
  if (!_uiHomeBase) SceneBase::OnEnter();
  TheUser().modeInfo.isDevMode = false;
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgm2();
}

void SceneHome::OnLoad() {
  ReplayFullDataManager::Instance().ClearAllReplay();
  mWebProcessor = Ptr<golf::WebProcessorHome>::Make();
  if (const auto common = Norvik::WebClient::GetInstance()) {
    // Lasts until OnExit ends it. Without a web client no notices are taken.
    _notices = common->Processing.Subscribe([](const auto& exchange) { takeNotice(*exchange); });
  }
  if (const auto& popups = PopupManager::Instance()) popups->RemoveSystemDialogs();
}

bool SceneHome::hasRoot() const {
  // Looks at the scene base that is current now, not at _uiHomeBase, so the root of another scene
  // doesn't count as the lobby.
  const Ref<RectTransform>& root = UIManager::Instance()->CurrentSceneBase();
  return root && root->Object().Above<UIHomeBase>();
}

void SceneHome::OnReady() {
  SceneBase::OnReady();
  TheNetwork().SetPlayerStatus(PinewickGame::PlayState::Lobby);
  const auto matching = SceneControler::Instance()->GetScene<SceneMatching>(SCENE_TYPE::MATCHING);
  if (matching) matching->ActiveBaseUI(false);
  if (hasRoot()) {
    ActiveBaseUI(true);
    ChangeBg();
    // Loads the player's data anew: the search may have ended in a match that took its fee before the line broke.
    ClientNetworkManager::RequestUserDataLoad();
    IAPController::Instance().ClaimMissed();
  } else {
    build();
  }
  // Acts only when a lobby stands, but the flag is cleared in either case. Otherwise a later visit
  // would jump to the choice of tours.
  if (_onClickCancelButton && _uiHomeBase) _uiHomeBase->MoveTourSelectView();
  _onClickCancelButton = false;
  isHome = true;
  if (const auto& sounds = SoundManager::Instance()) sounds->PlayBgmSound("TITLE_BGM_01");
}

// Waits a little for the player's data. On a slow line the first picture would otherwise have neither gold nor gems.
Routine SceneHome::WaitFinishReady() {
  constexpr double longest = 3;
  // Checks after each frame and goes on as soon as the data is there. After three seconds the
  // lobby goes on without it, so a lost reply can't hold the player here.
  for (const double end = Time::SinceStart() + longest; Time::SinceStart() < end;) {
    co_await NextFrame();
    if (TheUser().ReceivedUserDataLoadRes) break;
  }
}

bool SceneHome::OnBackKey() {
  // An open tab takes the key before the menu does. The comma closes it and returns true, which
  // says that the key has been used.
  if (const auto opened = SceneObject::FindFirst<UiMenuTabObject>()) return opened->OffTab(), true;
  const auto& menu = UiHomeMenuSelector::Instance();
  if (!menu) return false;
  if (menu->CurrentMenu() == MenuType::Home) {
    // On a deeper screen of Home the back key leads back. That counts as soon as the screen begins to open: a player in
    // a haste doesn't want to quit.
    const auto& home = UiMenu_Home::Instance();
    return home && home->CurrentSelectDepth() != UiMenu_HomeModel::SelectDepth::Start;
  }
  menu->OnMenuItemSelected(MenuType::Home);
  return true;
}

void SceneHome::build() {
  SceneParts::BindHome();
  BagViewController::Instance();
  const Ref<RectTransform> root = UIManager::Instance()->LoadSceneBase("Home", false);
  // The template has to bring a UIHomeBase, since the next line uses it at once. hasRoot later
  // knows the lobby by the same lookup.
  _uiHomeBase = root->Object().Above<UIHomeBase>();
  _viewList = SceneParts::MakeHome(root->Object(), *_uiHomeBase->PackagePopupBase());
  FriendsViewController::Instance().BindHomeMode();
  IAPController::Instance().SendShopCashProductsToReceiveReq();
}

void SceneHome::ActiveBaseUI(bool active) {
  if (_uiHomeBase) _uiHomeBase->UICanvas()->SetEnabled(active);
  // Looked up when first needed and kept. If there is no ball yet, the next call tries again.
  if (!_ball) _ball = SceneObject::FindFirst<UiHomeMainBall>();
  if (_ball) _ball->SetActive(active);  // the ball would lie over the cards of a search
  // The opposite of active: a hidden lobby means that a match is awaited.
  FriendsViewController::Instance().AwaitMatch(!active);
  if (!active) RemoveWebClinet();
}

void SceneHome::OnExit() {
  SceneBase::OnExit();
  _notices.End();
  if (_uiHomeBase) _uiHomeBase->Object().Destroy();
  // Cleared along with the object, so that HasScreen turns false and the next OnEnter runs the
  // steps of the base again.
  _uiHomeBase = nullptr;
  isHome = false;
  reset();
}

void SceneHome::reset() {
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgmSlow();
  // Each view is told to end before the list lets go of it.
  for (const Ptr<IView>& view : _viewList) view->FrameDestroy();
  _viewList.clear();
  FriendsViewController::Instance().UnBindHomeMode();
  SceneParts::LeaveHome();
  if (const auto& atlases = CommonResourceContainer::Instance()) atlases->ClearAtlasAll();
}
