#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "ui/ViewModel.hpp"

class ItemClub;
struct TbClubStatusEx;

// A popup that shows one club.
class ClubPopupModel : public ViewModel {
 public:
  void SetInfo(Ptr<ItemClub> club);  // opens the popup
  void Refresh() { WhenSetInfo.Raise(_club); }
  const Ptr<ItemClub>& Club() const { return _club; }

  Signal<Ptr<ItemClub>> WhenSetInfo;  // tells the popup to draw the club, maybe again

 private:
  Ptr<ItemClub> _club;
};

// Tells all about a club, and upgrades it.
class ClubInfoPopupViewModel : public ClubPopupModel {
 public:
  ClubInfoPopupViewModel();
  void Upgrade();
  void Dispose() override;

 private:
  Subscription _fitting;
  Subscription _upgrade;
};

// Draws new options for a club.
class ClubFittingPopupViewModel : public ClubPopupModel {};

// Shows a club beside the one that is in the bag. Either can be upgraded here, and the other one put into the bag.
class ClubComparePopupViewModel : public ViewModel {
 public:
  ClubComparePopupViewModel();

  // `targetLevel` is where the level tuner of the other club starts; -1 for the club's own level.
  void SetInfo(Ptr<ItemClub> equipped, Ptr<ItemClub> target, std::int32_t targetLevel);
  void Refresh();
  void Upgrade(bool isEquipedClub);
  void ChangeClub();

  Signal<Ptr<ItemClub>> WhenSetMyInfo;
  Signal<Ptr<ItemClub>> WhenSetTargetInfo;
  Property<bool> WhenSelectButtonEnabled;  // whether the other club is the player's too

  void Dispose() override;

 private:
  void setTarget();

  Ptr<ItemClub> _equipped;
  Ptr<ItemClub> _target;
  Subscription _fitting;
  Subscription _upgrade;
};

// A club's way to its next level.
struct ClubUpgradeInfo {
  std::int32_t Index = 0;
  std::int32_t LevelFrom = 0;
  std::int32_t LevelTo = 0;
  std::int32_t CountFrom = 0;  // cards
  std::int32_t CountTo = 0;
  // None for a level without a row.
  Ptr<TbClubStatusEx> StatusFrom;
  Ptr<TbClubStatusEx> StatusTo;

  static ClubUpgradeInfo Of(const ItemClub& club);
};

// Shows how a club gets better.
class ClubUpgradePopupViewModel : public ViewModel {
 public:
  // Takes a club that still has its old level.
  void Upgrade(const ItemClub& club);
  Signal<ClubUpgradeInfo> WhenUpgradeClub;
};
