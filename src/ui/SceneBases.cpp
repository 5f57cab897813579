#include "ui/SceneBases.hpp"

#include "devtools/EditorAccountManager.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/SceneGame.hpp"
#include "screens/competition/UiLeagueBoard.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/StormleaUtil.hpp"

COMPONENT(UIHomeBase, "Home")
COMPONENT(UITitleBase, "TitleScene")
COMPONENT(UIPreTitleBase)
COMPONENT(UILoadingBase, "Loading")

static void setNextScene(SCENE_TYPE scene, const std::string& name, SCENE_TYPE by = SCENE_TYPE::EMPTY) {
  if (SceneControler::Instance()) SceneControler::Instance()->SetNextScene(scene, name, by, true, true);
}

void UISceneBase::GotoHome() { ClientNetworkManager::Instance().MoveHomeScene(); }

void UISceneBase::GotoGame(const std::string& courseName) {
  setNextScene(SCENE_TYPE::GAME, courseName, SCENE_TYPE::LOADING);
  if (const auto scene = SceneGame::Instance()) scene->StartGame();
}

// --- UIHomeBase

void UIHomeBase::OnWake() {
  HomeParts::MakePopups(*homeTr);
  ClientNetworkManager& network = ClientNetworkManager::Instance();
  network.RequestUserDataLoad();
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::LOBBY);
  Listen(network.WhenLeagueRankDivisionReceived, &UIHomeBase::WhenReceiveLeagueDataPacket);
  constexpr float centimetresOfInch = 2.54f;
  if (dragThresholdPixelCM > 0) {
    Touches::SetDragThreshold(
        Math::ToInt(dragThresholdPixelCM * Host<DeviceFacts>().ScreenDotsPerInch / centimetresOfInch));
  }
}

UiLeagueBoard& UIHomeBase::UileagueBoard() {
  if (!uileagueBoard) {
    uileagueBoard = uileagueBoardTemplate.Make(leagueBoardParent.Get());
    uileagueBoard->ShowLeagueBoard(false);
  }
  return *uileagueBoard;
}

void UIHomeBase::WhenReceiveLeagueDataPacket() { UileagueBoard().ShowLeagueBoard(true); }
void UIHomeBase::MoveTourSelectView() {
  if (const auto& home = UiMenu_Home::Instance()) home->OnClickCancelButton();
}
void UIHomeBase::StartTutorial() {
  const auto balance = TableManager::Instance().TbBalance();
  setNextScene(SCENE_TYPE::TUTORIAL_SINGLE, balance ? balance->TUTORIAL_SINGLEPLAY_HOLENAME.OrEmpty() : "");
}

// --- UIPreTitleBase

void UIPreTitleBase::MakeUserLists() {
  for (const std::string& account : EditorAccountManager::Instance().availableAccountList) {
    Button& button = buttonTemplate.Make(buttonParents.Get());
    const Ref<Label> label = button.Object().First<Label>();
    (label ? *label : SceneObject::Create("Text", &button.Object()).Add<Label>()).SetText(account.substr(0, 3));
    button.Clicked.AddListener([account] {
      EditorAccountManager::Instance().useExistAccount = true;
      EditorAccountManager::Instance().selectedAccountUID = account;
      setNextScene(SCENE_TYPE::TITLE, "");
    });
  }
}
void UIPreTitleBase::MakeNewUserButton() { setNextScene(SCENE_TYPE::TITLE, ""); }

// --- UILoadingBase

void UILoadingBase::OnStart() {
  SetTexts();
  Object().SetIndex(-1);
}

void UILoadingBase::SetTexts() {
  loadingText->SetText(tblStringEx::GetText("LOADING_PROGRESSING"));
  tipTitleText->SetText(tblStringEx::GetText("TIP_TITLE"));
  for (const char* tip : {"TIP_DIALOG01", "TIP_DIALOG02", "TIP_DIALOG03", "TIP_DIALOG04", "TIP_DIALOG05"}) {
    tipDatas.push_back(tblStringEx::GetText(tip));
  }
  const std::int32_t chosen = ThreadSafeRandom::ThisThreadsRandom().Range(0, std::int32_t(tipDatas.size()));
  tipText->SetText(tipDatas[std::size_t(chosen)]);
}

void UILoadingBase::SetImage(const std::string& name) {
  if (!mBackground) return;
  mBackground->Override = Sprite::Load("UI/IMAGE/" + name);
  mBackground->Color = mBackground->Override ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1};
}
