#pragma once

#include "engine/ui/Widgets.hpp"
#include "protocol/BattleEnums.hpp"

class UiFollowingTarget;

// Names the club that the next shot takes, where the player aims.
class UiClubInfo : public Component {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  Ref<Image> clubImage, clubGradeFrame;
  Ref<Label> clubType, clubName, levelText;
  Color commonColor{1, 1, 1, 1}, rareColor{1, 0.85f, 0.35f, 1}, epicColor{0.85f, 0.7f, 1, 1};  // by grade
  Ref<Animator> effectAnimator;              // "Play" when the club changes
  OptionalRef<SceneObject> fullGuideObject;  // the club shows the whole flight this time
  Ref<UiFollowingTarget> uiFollowingTarget;
  FIELDS(clubImage, clubGradeFrame, clubType, clubName, levelText, commonColor, rareColor, epicColor, effectAnimator,
         fullGuideObject, uiFollowingTarget)

  void Initialize(CLUB_TYPE type);
  bool UpdateFr();  // stands at the aim; false while that can't be seen

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override { _firstInitialize = true; }

 private:
  CLUB_TYPE _lastType{};
  bool _firstInitialize = true;  // a club that was there before makes no sound
};
