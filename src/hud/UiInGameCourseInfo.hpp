#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"

// The banner at the start of a hole: where it is, and what can be won. While the match waits for its first turn, it
// says so after a moment.
class UiInGameCourseInfo : public SingletonMono<UiInGameCourseInfo> {
 public:
  Ref<Label> holeInfoText, courseName;
  Ref<Image> tourImage, ribbonObject;
  Ref<Label> prizeParam;
  Ref<SceneObject> loadingTextObject;
  Sprite challengeImage{"mode_challenge"};
  float loadingActiveDelay = 5;  // seconds
  FIELDS(holeInfoText, courseName, tourImage, ribbonObject, prizeParam, loadingTextObject, challengeImage,
         loadingActiveDelay)

  // Tells the player that the match waits for its first turn. In practice there is nobody to wait for.
  void CheckLoadingText();
  // Also called when a hasty player needs the banner's place.
  void Leave();

  // The gold for the first place.
  static std::int32_t Prize();

  void OnWake() override;
  void OnStart() override;

 private:
  void showHole();
  Routine makeWay();
  Routine showLoading();

  RoutineSlot _leaving, _loading;
  Subscription _firstTurn;
};

// Names the course and the hole in a corner.
class UiIngameHoleInfoBoard : public Component {
 public:
  Ref<Label> holeInfoText, holeNameText;
  FIELDS(holeInfoText, holeNameText)

  void OnWake() override;
};
