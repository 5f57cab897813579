#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/maths/Curve.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/ClubAbility.hpp"

class ItemClub;
struct TbClubStatusEx;

// An ability of a club: its name, its value, and a bar of gauges that lie on each other. They tell what it is now, what
// the next level would bring, what fitting adds, and the most that the club can reach.
class AbilityView : public Component {
 public:
  // The abilities that clubs show, from top to bottom.
  static constexpr std::array VISIBLE_ABILITY{
      CLUB_ABIL_TYPE::POWER,     CLUB_ABIL_TYPE::ACCURACY, CLUB_ABIL_TYPE::IMPACT,    CLUB_ABIL_TYPE::TOP_SPIN,
      CLUB_ABIL_TYPE::BACK_SPIN, CLUB_ABIL_TYPE::CURL,     CLUB_ABIL_TYPE::BALL_GUIDE};

  CLUB_ABIL_TYPE abilType = CLUB_ABIL_TYPE::NONE;
  Ref<Label> abilNameText;
  Ref<Image> fittedGround;  // behind a value that fitting has improved
  Ref<Label> abilValueText, nextAbilValueText;
  Ref<Image> maxValueImage, fittingPlusImage, nextValueImage, upgradeImage, curValueImage;  // from back to front
  Curve curve = Curve::Linear(0, 0, 1, 1);       // how long a gauge is for a value
  Color fittedColor{0.839f, 0.980f, 0.278f, 1};  // of a value that fitting has improved
  FIELDS(abilType, abilNameText, fittedGround, abilValueText, nextAbilValueText, maxValueImage, fittingPlusImage,
         nextValueImage, upgradeImage, curValueImage, curve, fittedColor)

  // Whether a better level is previewed at all.
  Property<bool> VisibleNext{true};
  // `addLevel` is how far ahead the preview looks.
  void SetModel(const ItemClub& club, int addLevel);

  // An ability's value as text, with the unit's decimals, and never more than there can be.
  static std::string GetAbilValueText(CLUB_ABIL_TYPE ability, float value);
  // The ability's value at a level; 0 for a level that isn't there.
  float GetValue(const Ptr<TbClubStatusEx>& status) const;
  void SetNextAbilString(const std::string& difference);  // without its sign

  void OnWake() override;
};

// The abilities that clubs show, one below the other.
class AbilityListView : public Component {
 public:
  std::vector<Ref<AbilityView>> rows{AbilityView::VISIBLE_ABILITY.size()};
  FIELDS(rows)

  // `addLevel` is how far ahead the preview looks; 0 for none.
  void SetModel(const ItemClub& club, int addLevel);
};
