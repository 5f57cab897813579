#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"
#include "ui/SoundPlayers.hpp"

// The bar of a club's cards. It rises steadily until it has reached the amount that it was given.
class UiChestOpenRewardGauge : public Component {
 public:
  Ref<Image> gauge;
  Ref<SceneObject> fullGauge;  // on show while the bar is full
  float fillSpeed = 0.3f;      // of the bar, in a second
  FIELDS(gauge, fullGauge, fillSpeed)

  void FillAmound(float amount);
  // An amount below the one on show is taken at once.
  void SetTargetAmount(float targetAmount);

  void OnFrame() override;

 private:
  float _target = 0;
};

// The tournament and the rank for which the player got a medal.
class UiChestMedalInfoBoard : public Component {
 public:
  Ref<Label> tournamentName, tournamentGrade, tournamentMedalName, tournamentRank;
  std::vector<Color> TournamentGradeColor;  // by grade; the first one stands for no grade
  FIELDS(tournamentName, tournamentGrade, tournamentMedalName, tournamentRank, TournamentGradeColor)

  void Show(const TournamentMedalData& medal);
};

// The card that shows one reward of a chest, and counts what the player has of it now.
class UiChestOpenInfoBoard : public Component {
 public:
  static constexpr int pingpongTime = 10;  // most steps of a count
  static constexpr float pingpongDelay = 0.1f;

  Ref<Label> itemTypeNum;  // cards still in the chest
  Ref<Image> newItemRibbon;
  Ref<Label> newItemRibbonText;
  Ref<Image> itemFrame, cardBack, itemIcon;
  Ref<SceneObject> bonusObject;  // marks an extra card for the player's league
  Ref<Label> itemNameText, itemPlusText, itemTypeText, itemGradeText;
  Ref<Image> itemGradeIcon;
  Ref<Label> gradeLevelText;
  Ref<UiChestOpenRewardGauge> uiChestOpenRewardGauge;
  Ref<Label> itemGaugeNumText;
  Ref<UiChestMedalInfoBoard> medalInfoBoard;
  Ref<ChestSoundPlayer> chestSoundPlayer;
  std::vector<Sprite> frameBackSprites;  // all of them; chosen by their names
  Sprite normalRibbon, medalRibbon;
  ColorGradient gradientBlue, gradientPurple, gradientYellow, gradientGrey;
  FIELDS(itemTypeNum, newItemRibbon, newItemRibbonText, itemFrame, cardBack, itemIcon, bonusObject, itemNameText,
         itemPlusText, itemTypeText, itemGradeText, itemGradeIcon, gradeLevelText, uiChestOpenRewardGauge,
         itemGaugeNumText, medalInfoBoard, chestSoundPlayer, frameBackSprites, normalRibbon, medalRibbon, gradientBlue,
         gradientPurple, gradientYellow, gradientGrey)

  // `remaining` cards follow; the last `bonusCount` cards of a chest are extra ones.
  void Initialize(const Reward& reward, int remaining, int bonusCount, bool isNew);

 private:
  void setPictures(const Reward& reward);
  void setTexts(const Reward& reward);
  void countClub(const Reward& reward);
  void countGoods(const Reward& reward);
  // Up to `total`; towards `needed`, if that is known.
  Routine countUp(std::int64_t total, int added, int needed);

  RoutineSlot _gaugeRoutine;
};
