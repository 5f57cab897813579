/*
 * Opens the popup that fits a reward's type, and writes new totals into the player's state. Clubs
 * go through the PopupManager; for balls, chests and tickets the popup is made here and its view
 * model is then given the goods. Take() stores values before it raises their signals, so listeners
 * that read the user data find the new ones.
 */
#include "screens/rewards/RewardDetails.hpp"

#include "engine/PerRuntime.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/common/Tours.hpp"
#include "screens/shop/ShopBallPopups.hpp"
#include "screens/shop/ShopChestPopupView.hpp"
#include "screens/shop/ShopTicketConfirmPopupView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "ui/PopupHere.hpp"
#include "ui/SceneParts.hpp"
#include "ui/TapGuard.hpp"

HOME_MODEL(ShopBallConfirmPopupViewModel)
HOME_MODEL(ShopChestPopupViewModel)
HOME_MODEL(ShopTicketConfirmPopupViewModel)

using PinewickCommon::TicketKind;

// A random one comes from the highest tour that the player has reached, or from the next.
static Ptr<golf::TbChest> chestOf(const Reward& reward) {
  auto& chests = TheTables().ChestDatas;
  // A BOX names its row by Index alone. The random kinds need a tour as well, and Index then picks
  // the chest within that tour.
  if (reward.Type == REWARD_TYPE::BOX) return chests.Find(reward.Index);
  const std::int32_t tour = TheUser().GetMaxUnLockTour();
  // With tour 4 reached, ChestRandomUpTour looks in tour 5 first. If the tables have no such chest
  // there, the one of tour 4 is used.
  const auto better = reward.Type == REWARD_TYPE::ChestRandomUpTour ? chests.Find(tour + 1, reward.Index) : nullptr;
  return better ? better : chests.Find(tour, reward.Index);
}

void RewardDetails::Show(const Reward& reward) {
  ViewModelContainer& models = TheModels();
  switch (reward.Type) {
    case REWARD_TYPE::CLUB:
      return PopupManager::Instance()->ShowClubInfo(reward.Index, reward.Amount);
    case REWARD_TYPE::BALL:
      MakePopupHere<ShopBallConfirmPopupViewLink>();
      return models.SafeResolve<ShopBallConfirmPopupViewModel>()->SetRewardForView(reward);
    case REWARD_TYPE::BOX:
    case REWARD_TYPE::ChestRandom:
    case REWARD_TYPE::ChestRandomUpTour: {
      const auto chest = chestOf(reward);
      MakePopupHere<ShopChestPopupViewLink>();
      if (chest) models.SafeResolve<ShopChestPopupViewModel>()->SetChestForView(chest);
      return;
    }
    case REWARD_TYPE::TICKET:
      MakePopupHere<ShopTicketConfirmPopupViewLink>();
      return models.SafeResolve<ShopTicketConfirmPopupViewModel>()->SetTicket(TicketKind(reward.Index), reward.Amount);
    default:
      return;
  }
}

bool RewardDetails::AcceptTap() {
  // One guard serves all callers, so a tap accepted on one cell also holds back a quick tap on its
  // neighbour.
  static PerRuntime<TapGuard> guard{TapGuard(0.5)};
  return guard->Accept();
}

void PlayerGoods::Take(const PinewickCommon::GameCurrencyResult& totals) {
  PersonalUserData& user = TheUser();
  user.Gem = totals.Gem;
  user.Gold = totals.Gold;
  const ClientNetworkManager& network = TheNetwork();
  // Gem and gold are both stored by now, whichever signal a listener hears. The inventory follows
  // further down, so these listeners may still read the old one.
  network.WhenGemChanged.Raise(totals.Gem);
  network.WhenGoldChanged.Raise(totals.Gold);
  if (!totals.Inventory) return;  // unchanged
  user.Inventory = totals.Inventory;
  network.WhenInvenChanged.Raise(totals.Inventory);
}
