#pragma once

#include <string>
#include <vector>

#include "engine/Operations.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

class UiHomeMenuSelector;
class UiJackpotNoti;
class UiLeagueBoard;
class UserDataView;

// The root of what a scene shows on the main canvas. UIManager makes it from the template of the scene's name.
class UISceneBase : public Component {
 public:
  void GotoHome();
  void GotoGame(const std::string& courseName);
};

class UIHomeBase : public UISceneBase {
 public:
  Ref<UiHomeMenuSelector> menu;  // with the tabs
  Ref<UserDataView> userData;
  Ref<UiJackpotNoti> jackpotNoti;
  Ref<SceneObject> homeTr;  // holds boards and popups above all tabs
  Ref<SceneObject> leagueBoardParent;
  Template<::UiLeagueBoard> uileagueBoardTemplate;
  Ref<Canvas> mMatchingCanvas;
  float dragThresholdPixelCM = 0;  // how far a finger moves before it drags, in centimetres
  Ref<SceneObject> packagePopupBase;
  FIELDS(menu, userData, jackpotNoti, homeTr, leagueBoardParent, uileagueBoardTemplate, mMatchingCanvas,
         dragThresholdPixelCM, packagePopupBase)

  const Ref<Canvas>& UICanvas() const { return mMatchingCanvas; }
  const Ref<SceneObject>& PackagePopupBase() const { return packagePopupBase; }
  // Made when it is first asked for.
  ::UiLeagueBoard& UileagueBoard();

  void MoveTourSelectView();
  void WhenReceiveLeagueDataPacket();
  void StartTutorial();
  OPERATIONS(MoveTourSelectView, StartTutorial)

  void OnWake() override;

 private:
  Ref<::UiLeagueBoard> uileagueBoard;
};

class UITitleBase : public UISceneBase {
 public:
  Ref<Label> progressText;
  FIELDS(progressText)
  void SetProgressText(std::string text) { progressText->SetText(std::move(text)); }
};

// Lets a developer choose an account.
class UIPreTitleBase : public Component {
 public:
  Template<Button> buttonTemplate;
  Ref<SceneObject> buttonParents;
  FIELDS(buttonTemplate, buttonParents)

  void MakeUserLists();
  void MakeNewUserButton();
  OPERATIONS(MakeUserLists, MakeNewUserButton)
};

class UILoadingBase : public Component {
 public:
  Ref<Image> mBackground;
  Ref<Label> loadingText;
  Ref<Label> tipTitleText;
  Ref<Label> tipText;
  FIELDS(mBackground, loadingText, tipTitleText, tipText)

  void SetTexts();
  void SetImage(const std::string& name);

  void OnStart() override;

 private:
  std::vector<std::string> tipDatas;
};
