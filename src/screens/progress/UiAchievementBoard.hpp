/*
 * Declares the achievement board, its cells and their stars. The board keeps the full set of
 * achievements and hands them to the recycling list, which shows them through cells made from
 * itemBase. A cell holds a pointer to the same data as the board, so a new record reaches both,
 * and Shown lets the board find the cell for a given achievement.
 */
#pragma once

#include <vector>

#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "ui/AchievementData.hpp"

namespace PinewickGame {
struct AchievementRewardRes;
}

// One step of an achievement.
class UiAchievementStar : public Component {
 public:
  Ref<SceneObject> starObject;  // on show once the step is done
  Ref<Animator> animator;
  FIELDS(starObject, animator)

  void Show(bool done) { starObject->SetActive(done); }
  void Celebrate();
};

class UiAchievementBoardCell : public ListRowOf<AchievementData> {
 public:
  Ref<Label> acheiveTitle, acheiveDescription;
  // Five places; the board checks the step against this size before it picks a star to celebrate.
  std::vector<Ref<UiAchievementStar>> stars{5};
  Ref<Image> gauge;
  Ref<Label> gaugeText;
  Ref<Label> gemText;
  Ref<SceneObject> CompleteIcon;  // all steps are done
  Ref<Label> completeText;
  // May be left unset, so UpdateItemData tests it before changing the picture.
  OptionalRef<Image> mainFrame;
  Sprite normalFrame{"soft"}, completeFrame{"today"};
  Ref<Button> requestRewardButton;
  FIELDS(acheiveTitle, acheiveDescription, stars, gauge, gaugeText, gemText, CompleteIcon, completeText, mainFrame,
         normalFrame, completeFrame, requestRewardButton)

  void UpdateItemData(const Ptr<AchievementData>& achievement) override;
  const Ptr<AchievementData>& Shown() const { return _shown; }

  void OnWake() override;

 private:
  void showGauge(std::int32_t amount, std::int32_t needed);
  // Set by UpdateItemData. The tap on the reward button and showGauge both read it and need it to
  // be set by then.
  Ptr<AchievementData> _shown;
};

// All achievements: first those with a reward to take, last those that are done.
class UiAchievementBoard : public Component {
 public:
  Ref<RecyclingList> achievementScrollView;
  Template<UiAchievementBoardCell> itemBase;
  FIELDS(achievementScrollView, itemBase)

  void MakeAchievementBoard();

  void OnWake() override;

 private:
  void receive(const PinewickGame::AchievementRewardRes& answer);
  std::vector<Ptr<AchievementData>> _cells;
};
