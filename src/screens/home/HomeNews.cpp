#include "screens/home/HomeNews.hpp"

#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "ui/SceneControler.hpp"

void HomeNews::OnInstance() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  const Ptr<SceneBase> game = scenes ? scenes->GetScene(SCENE_TYPE::GAME) : nullptr;
  if (game) _match = game->WhenOnReadyFinished.Subscribe([this] { BeginAnew(); });
}

bool HomeNews::Take(Kind kind) {
  if (ChestOpenTutorialManager::nowPlayingtutorial || (_told && *_told != kind)) return false;
  _told = kind;
  return true;
}
