#pragma once

#include <utility>
#include <vector>

#include "engine/shows/Tween.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "screens/competition/OwnRow.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "screens/rewards/RewardCell.hpp"
#include "tables/rows/Missions.hpp"
#include "ui/RedDots.hpp"

// The reward of one tier on one track.
class UiPremiumPassLine : public Component {
 public:
  Ref<RewardCell> reward;
  Ref<SceneObject> lockIcon;   // the player doesn't own the track's pass
  Ref<SceneObject> clearMask;  // over a reward that was taken
  Ref<Button> getButton;
  // Of the rewards beyond the last tier
  Ref<Label> remainCount;     // "2/5"
  Ref<UiBasicRedDot> redDot;  // how many wait
  FIELDS(reward, lockIcon, clearMask, getButton, remainCount, redDot)

  void Show(const Ptr<golf::TbPremiumPass>& tier, PremiumPassModel::Track track);
  // The lock falls off, if there was one until now.
  void PlayUnlock(PremiumPassModel::Track track);

  void OnWake() override;

 private:
  void explain();  // tells what is still missing for the reward

  Ptr<golf::TbPremiumPass> _tier;
  PremiumPassModel::Track _track{};
  Tween _unlocking;
};

class UiPremiumPassViewCell : public ListRowOf<golf::TbPremiumPass> {
 public:
  Ref<SceneObject> bgMask;     // behind every second tier
  Ref<SceneObject> bgEndMask;  // behind those that are still to be reached
  Ref<Label> tierText;
  std::vector<Ref<UiPremiumPassLine>> lines{3};  // free, gold, platinum
  Ref<SceneObject> rewardEndLine;                // the player has come as far as here
  FIELDS(bgMask, bgEndMask, tierText, lines, rewardEndLine)

  void UpdateItemData(const Ptr<golf::TbPremiumPass>& tier) override;
};

// All tiers of the season, with those in sight that the player has reached last.
class UiPremiumPassTierList : public Component {
 public:
  Ref<RecyclingList> scrollView;
  Template<UiPremiumPassViewCell> itemBase;
  FIELDS(scrollView, itemBase)

  void UpdateInputData();
  void PlayUnlock(PremiumPassModel::Track track);
  void OnEnable() override { MoveToMyMaxTier(); }

 private:
  void MoveToMyMaxTier();
  std::vector<Ptr<golf::TbPremiumPass>> _tiers;
  std::ptrdiff_t _reached = 0;
  std::pair<std::int32_t, PremiumPassModel::Pass> _standing;  // the points and passes for which the list has moved
  OwnRow _ownRow;
};
