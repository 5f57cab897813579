#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Tournaments.hpp"
#include "ui/RedDots.hpp"

class UiSpecialRewardBuyPopup;

// A number of stars, and what it brings: one reward for everybody, and another one for players who have bought it.
struct TournamentStarRewardData {
  ENUM_MEMBER(ViewState, std::int32_t, Lock, UnLock, Rewarded, None)
  struct Side {
    Reward Goods;
    bool IsThere = false;
    ViewState State = ViewState::Lock;
    std::int32_t ShopIndex = 0;  // of the purchase to which the reward belongs; 0 for none
  };
  std::int32_t Stars = 0;
  bool IsReached = false;
  Side Free, Special;

  using List = std::vector<Ptr<TournamentStarRewardData>>;
  // Empty when the tables don't have as many free rewards as bought ones.
  static List ListOf(const PinewickCommon::TournamentStar& stars, std::int32_t group, std::uint8_t grade);
};

// Shows a reward: what it is, how much, and whether it can be taken.
class UiRewardBubble : public Component {
 public:
  Ref<Button> button;
  Ref<Image> goodsIcon;
  Ref<Label> itemCount;
  Ref<SceneObject> lockIcon, checkIcon;
  FIELDS(button, goodsIcon, itemCount, lockIcon, checkIcon)

  void Show(const Reward& reward, bool isLocked, bool isTaken);
  static std::string AmountText(const Reward& reward);  // empty for a chest
};

class UiTournamentStarRewardCell : public ListRowOf<TournamentStarRewardData> {
 public:
  Ref<Label> stepText;
  Ref<SceneObject> gaugeInner;  // marks a number that the player has reached
  Ref<UiRewardBubble> free, special;
  FIELDS(stepText, gaugeInner, free, special)

  void UpdateItemData(const Ptr<TournamentStarRewardData>& step) override;
  void OnWake() override;

 private:
  void claim(const TournamentStarRewardData::Side& side, const UiRewardBubble& bubble) const;
  Ptr<TournamentStarRewardData> _step;
};

// Shows what the stars of a season bring.
class UiTournamentStarRewardBoard : public Component {
 public:
  Ref<Label> title, starCount;
  Ref<RecyclingList> list;
  Template<UiTournamentStarRewardCell> itemBase;
  Ref<Button> buyButton, closeButton;
  Ref<SceneObject> boughtIcon;                   // on the button, when the player has bought the second reward
  Ref<UiBasicRedDot> freeRedDot, specialRedDot;  // rewards of each sort that can be taken
  FIELDS(title, starCount, list, itemBase, buyButton, closeButton, boughtIcon, freeRedDot, specialRedDot)

  Property<std::int32_t> Claimable;  // how many rewards can be taken
  void UpdateTournamentRewardBoard(const PinewickCommon::TournamentStar& stars);

  void OnWake() override;

 private:
  bool _isFirstInit = true;
  Ref<UiSpecialRewardBuyPopup> _offer;
};
