#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "screens/bag/ItemClub.hpp"

// A club as a card, wherever it is shown: with its level and the cards towards the next one, or with an amount. A
// template leaves out what a screen has no use for.
class ItemClubView : public Component {
 public:
  Ref<Button> button;
  Ref<Image> gradeImage, iconImage;  // the picture stands on the frame
  Ref<Label> nameText;
  Ref<Image> levelBgImage;
  Ref<Label> levelText, maxLevel;
  Ref<Image> slider;  // cards towards the next level
  Ref<Label> sliderText;
  Ref<Label> beginnerClubText;  // says that a beginner's club has no levels
  Ref<Label> amountText;
  Ref<Image> canUpgradeImage, selectedObject, lockObject;
  Ref<Label> lockText;  // the tour in which the club can be found
  Ref<Label> newText;
  std::vector<Ref<Image>> fittingSlotStarimages{3};
  SpriteAtlas itemBaseAtlas;
  FIELDS(button, gradeImage, iconImage, nameText, levelBgImage, levelText, maxLevel, slider, sliderText,
         beginnerClubText, amountText, canUpgradeImage, selectedObject, lockObject, lockText, newText,
         fittingSlotStarimages, itemBaseAtlas)

  void SetModel(const Ptr<ItemClub>& club);
  void SetModel(const Ptr<ItemClub>& club, std::int32_t amount);
  const Ptr<ItemClub>& Club() const { return _club; }

  // Whether the player has to find the club first.
  static bool IsLocked(const ItemClub& club) { return club.Level() <= 1 && club.Count() < 1; }
  void SetLockObjectActive(bool active);
  // Keeps the stars as they are until the show of new options is over.
  void SafeDisposeWhenFittingClubRes() { _fitting.End(); }

  // The frame for a grade. Grades 1 to 3 have one of their own; others none.
  static std::string GetGradeSpriteName(std::int32_t grade) { return spriteOf("club_card_0", grade); }
  static std::string GetLevelBgSpriteName(std::int32_t grade) { return spriteOf("club_level_bg_0", grade); }

  void OnWake() override;
  void OnEnable() override { showNewMark(); }

 protected:
  virtual void OnTapped();
  // Whether something else stands where the state of the club would be.
  virtual bool HidesState() const { return false; }
  void ShowState();

 private:
  static std::string spriteOf(std::string_view name, std::int32_t grade);
  void showClub();
  void showNewMark();
  void showStars();

  Ptr<ItemClub> _club;
  bool _isAmount = false;
  Subscriptions _changes;  // listens to changes of the club
  Subscription _fitting;
};
