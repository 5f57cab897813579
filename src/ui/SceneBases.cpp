/*
 * Lets the roots of scenes ask for a change to home or a match, and fills the loading screen with
 * its texts, a random tip and a background.
 */
#include "ui/SceneBases.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/MatchHost.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UITitleBase, "TitleScene")
COMPONENT(UILoadingBase, "Loading")

void UISceneBase::GotoHome() { TheNetwork().MoveHomeScene(); }

void UISceneBase::GotoGame(const std::string& courseName) {
  if (const auto& scenes = SceneControler::Instance()) {
    scenes->SetNextScene(SCENE_TYPE::GAME, courseName, SCENE_TYPE::LOADING);
  }
  // SetNextScene only starts a routine, so this runs before the match's scene is loaded. It also
  // runs when there is no SceneControler.
  Host<MatchHost>().StartGame();
}

void UILoadingBase::OnStart() {
  SetTexts();
  Object().SetIndex(-1);
}

void UILoadingBase::SetTexts() {
  loadingText->SetText(GameText("LOADING_PROGRESSING"));
  tipTitleText->SetText(GameText("TIP_TITLE"));
  for (const char* tip : {"TIP_DIALOG01", "TIP_DIALOG02", "TIP_DIALOG03", "TIP_DIALOG04", "TIP_DIALOG05"}) {
    _tipDatas.push_back(GameText(tip));
  }
  const std::int32_t chosen = ThreadSafeRandom::ThisThreadsRandom().Range(0, std::int32_t(_tipDatas.size()));
  tipText->SetText(_tipDatas[std::size_t(chosen)]);
}

void UILoadingBase::SetImage(const std::string& name) {
  if (!mBackground) return;
  // White shows the picture in its own colours. When no sprite is found, black fills the
  // background instead of a blank white area.
  mBackground->Override = Sprite::Load("UI/IMAGE/" + name);
  mBackground->Color = mBackground->Override ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1};
}
