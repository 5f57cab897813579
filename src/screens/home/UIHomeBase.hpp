#pragma once

#include "engine/Operations.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "ui/SceneBases.hpp"

class UiHomeMenuSelector;
class UiJackpotNoti;
class UiLeagueBoard;
class UserDataView;

// The root of the lobby.
class UIHomeBase : public UISceneBase {
 public:
  Ref<UiHomeMenuSelector> menu;  // the bar with the tabs
  Ref<UserDataView> userData;
  Ref<UiJackpotNoti> jackpotNoti;
  Ref<SceneObject> leagueBoardParent;  // holds pages, over which the counters and waiting friends are seen
  Ref<SceneObject> homeTr;             // holds boards and popups above all tabs
  // The object below which a part of the lobby puts what it opens; its own root while the part stands alone.
  static SceneObject* AboveTabs(const Component& part);
  static SceneObject* BelowCounters(const Component& part);  // the same for a whole page
  Template<::UiLeagueBoard> uileagueBoardTemplate;
  Ref<Canvas> mMatchingCanvas;
  float dragThresholdPixelCM = 0;  // how far a finger moves before it drags, in centimetres
  Ref<SceneObject> packagePopupBase;
  FIELDS(menu, userData, jackpotNoti, leagueBoardParent, homeTr, uileagueBoardTemplate, mMatchingCanvas,
         dragThresholdPixelCM, packagePopupBase)

  const Ref<Canvas>& UICanvas() const { return mMatchingCanvas; }
  const Ref<SceneObject>& PackagePopupBase() const { return packagePopupBase; }
  // The board is made when it is first asked for.
  ::UiLeagueBoard& UileagueBoard();

  void MoveTourSelectView();
  void WhenReceiveLeagueDataPacket();
  void StartTutorial();
  OPERATIONS(MoveTourSelectView, StartTutorial)

  void OnWake() override;

 private:
  Ref<::UiLeagueBoard> _uileagueBoard;
};
