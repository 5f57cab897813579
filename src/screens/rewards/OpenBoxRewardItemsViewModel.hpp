#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Ptr.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Items.hpp"
#include "ui/ViewModel.hpp"

// A chest on its way to the player's eyes, with everything that its show needs.
struct ChestShow {
  std::vector<Reward> Rewards;
  std::int32_t BonusCount = 0;    // the last ones are extra cards, for the player's league
  std::int32_t Grade = 0;         // chooses the chest's look
  std::string Name;               // of what was bought; empty for a chest, which is named by its grade
  bool IsNearpin = false;         // it is a chest of the near-pin challenge
  std::int32_t LeagueGrade = -1;  // the league that gives the extra cards; -1 for the player's
  bool IsTourChest = false;       // a star key opens it
  std::int32_t Tour = 0;          // the tour of such a chest
};

// The one queue of everything that the player is granted in a chest. Whoever has something to show hands it over, with
// the look first:
//
//   chests->OnRecvUsedChestGrade(grade);
//   chests->OnGetItemTourChest(answer.ChestItem);
//
// The shows follow one after the other. Single goods fly instead; see UiGoodsParticleMaker.
class OpenBoxRewardItemsViewModel : public ViewModel {
 public:
  using ChestItem = Maybe<PinewickCommon::ChestItem>;

  OpenBoxRewardItemsViewModel();
  ~OpenBoxRewardItemsViewModel() override;

  // --- About the next chest
  void OnRecvUsedChestGrade(std::int16_t grade) { _grade = grade; }
  void ReserveLeagueGrade(std::int32_t grade) { _leagueGrade = grade; }
  void ReserveName(std::string name) { _name = std::move(name); }

  // --- The next chest
  void OnGetItemTourChest(const ChestItem& contents);
  // The next two kinds of chests list clubs with all their cards, and the extra ones once more. Their looks are those
  // of the grades that the player's state holds for them.
  void OnGetItemClanLeagueChangeChest(const ChestItem& contents);
  // The goods of this chest come without a new inventory, and are added to that of the bag.
  void OnGetNearpinChallengeChest(const ChestItem& contents);

  Signal<Ptr<ChestShow>> WhenGetChest;

  // --- From the show
  Signal<> WhenBoxOpenAllCompleted;  // no chest is left
  void BoxOpenAllComplete() { WhenBoxOpenAllCompleted.Raise(); }

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void addMedal(std::vector<Reward>& rewards);
  void show(std::vector<Reward> rewards, const ChestItem& contents, std::int32_t grade, bool isNearpin = false);

  std::int16_t _grade = 0;
  std::int32_t _leagueGrade = -1;
  std::string _name;
  Maybe<std::int32_t> _starTour;  // the next chest is the star chest of this tour
  Subscriptions _subscriptions;
};

namespace ChestRewards {
// The goods of a chest in the order in which they are shown: gold, gems, clubs, balls, extra cards.
std::vector<Reward> Of(const PinewickCommon::ChestItem& chest, bool withBonusCards);
// The inventory with the clubs and balls in it. New ones get a number of their own until the server names theirs.
std::vector<PinewickCommon::UserItem> AddedTo(std::vector<PinewickCommon::UserItem> inventory,
                                              const std::vector<Reward>& rewards);
}  // namespace ChestRewards
