#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/CommonEnums.hpp"
#include "screens/home/UiMenu_Base.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "ui/TapGuard.hpp"

class CourseManager;

// The tab of the home screen on which the player chooses what to play: a mode, then a tour. Each of its screens is made
// when it is first shown, from the template of its name: "Home/ModeSelect", "Home/Tournament".
class UiMenu_Home : public SingletonMono<UiMenu_Home, UiMenu_Base> {
 public:
  using SelectDepth = UiMenu_HomeModel::SelectDepth;
  using ZRGameMode = PinewickCommon::ZRGameMode;

  UiMenu_Home() { menuType = MenuType::Home; }

  Ref<SceneObject> startParent, gameModeParent, courseSelectParent, challengeParent, tournamentParent,
      friendCourseSelectObject, nearpinChallengeParent;
  Ref<Button> playButton, backButton;
  Ref<Animator> directionAnimator;  // animates the first screen; has the triggers Appear and Disappear
  FIELDS_OF(UiMenu_Base, startParent, gameModeParent, courseSelectParent, challengeParent, tournamentParent,
            friendCourseSelectObject, nearpinChallengeParent, playButton, backButton, directionAnimator)

  // --- The screens
  SelectDepth CurrentSelectDepth() const { return _currentSelectDepth; }
  const Property<SelectDepth>& WhenCurrentDepthChanged() const { return _currentSelectDepth; }
  Signal<SelectDepth> WhenChangeRoutineEnd;
  // Changes to another screen, with a show that takes its time, or at once. Does nothing while such a show runs.
  void SelectOrder(SelectDepth depth, bool changeWithoutDirection);
  bool IsChanging() const { return _changeRoutine.IsRunning(); }
  // Changes to the screen that the model names.
  void MoveDirectByModelNextDepth();
  // Makes a screen ahead of time.
  void CreateRealTimeTemplate(SelectDepth depth);

  // --- The modes
  void EnterModeDepth(ZRGameMode mode);
  static std::string GetModeDescriptionText(ZRGameMode mode);  // a text key

  // --- What the player does
  void OnClickPlayButton() { SelectOrder(SelectDepth::ModeSelect, false); }
  void OnClickGameModeButton(std::int32_t mode);
  void OnClickFriendsBattle();
  void OnClickBackButton();
  // Leads back to the choice of tours when a search for a match was given up.
  void OnClickCancelButton();

  SceneObject& Stage() override { return *startParent; }
  void OnWake() override;
  void OnEnable() override { MoveDirectByModelNextDepth(); }
  void OnStart() override;
  void OnDestroyed() override { _changeRoutine.Stop(); }

 private:
  Ref<SceneObject> screenOf(SelectDepth depth) const;  // none for a depth that only leads to another one
  Routine change(SelectDepth depth);
  void changeAtOnce(SelectDepth depth);
  void showOnly(SceneObject& screen);
  bool hasStartShow() const { return !directionAnimator->States.empty(); }
  void createRealTime(SelectDepth depth);
  void makeCourseViews();
  void goBack();
  void refresh();
  void checkHomeLoaded() const;
  void tellRules() const;

  Ptr<UiMenu_HomeModel> _model;
  Property<SelectDepth> _currentSelectDepth;
  std::map<SelectDepth, Ref<SceneObject>> _realTimeObjects;
  Ref<CourseManager> _courseManager;
  RoutineSlot _changeRoutine;
  Tween _scaling;
  TapGuard _modeTaps{1};
};
