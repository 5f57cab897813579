/*
 * Keeps the badges on the bottom bar in step with the bag, the shop, friends and the premium pass.
 * OnStart asks the server for products and friends, then subscribes to replies, model changes and
 * tab changes. These handlers mostly update the shared red dot model first and then have
 * UpdateRedDotNumByCurrentData count anew, which ends in SetRedDotCount. The order matters, since
 * a badge shows only what the model held at the moment of counting. Visiting the shop or leaving a
 * bag category resets what was new there.
 */
#include "screens/home/UiMenuRedDotManager.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Time.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AdManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiMenuRedDotManager)
HOME_POPUP(UiMenuRedDotManager)

using namespace PinewickGame;

static RedDotModel& model() { return RedDotModel::Instance(); }

static bool isOn(MenuType menu) {
  const auto& bar = UiHomeMenuSelector::Instance();
  return bar && bar->CurrentMenu() == menu;
}

// --- The badges

void UiMenuRedDotManager::SetRedDotCount(MenuType menu, int count) {
  const auto& bar = UiHomeMenuSelector::Instance();
  const auto item = bar ? bar->ItemOf(menu) : nullptr;
  if (!item) return;
  // The count is stored before the friends are added, because UpdateRedDotNumByCurrentData feeds
  // it back in. With 2 and new friends the badge gets 3 and _clanNews stays 2; storing the sum
  // would add one more at each update.
  if (menu == MenuType::Event) {
    _clanNews = count;
    count += int(model().HasNewFriends());
  }
  // With nothing new in the bag, the badge tells how many clubs can be upgraded instead. Until
  // OnStart has resolved the bag's model that number is 0.
  if (menu == MenuType::Bag && count < 1) {
    item->redDot->Initialize(_bagViewModel ? _bagViewModel->GetUpgradeableClubCount() : 0, false, true);
  } else {
    item->redDot->Initialize(count, menu != MenuType::Bag && menu != MenuType::PremiumPass);
  }
}

void UiMenuRedDotManager::UpdateRedDotNumByCurrentData(MenuType menu) {
  // Stays 0 for the premium pass, whose count comes only from followPass; calling this for it
  // would empty its badge.
  int count = 0;
  if (menu == MenuType::Shop) count = model().HasShopRedDot() ? 1 : 0;
  if (menu == MenuType::Bag) count = model().GetInvenRedDotNum();
  if (menu == MenuType::Event) count = _clanNews;
  SetRedDotCount(menu, count);
}

void UiMenuRedDotManager::SeeItem(EquipCategory category, std::int32_t index) {
  // The model is changed even when no badge manager exists, so the item counts as seen in the next
  // count.
  model().RemoveInvenRedDotCountSingle(category, index);
  if (const auto& badges = Instance()) badges->UpdateRedDotNumByCurrentData(MenuType::Bag);
}

void UiMenuRedDotManager::OnStart() {
  ViewModelContainer& models = TheModels();
  _bagViewModel = models.SafeResolve<BagViewModel>();
  _equipment = models.SafeResolve<EquipModel>();
  ClientNetworkManager& network = TheNetwork();
  network.RequestProtocolToGameServer(ShopProductsReq());
  network.RequestProtocolToGameServer(FriendListReq());
  followTabs();
  followBag();
  followShop();
  followPass();
  Listen(Replies<FriendListRes>(), [this](const auto& reply) {
    // A reply that carries no result at all takes neither this branch nor necessarily the next,
    // and then leaves the badge alone.
    if (reply.Result && *reply.Result != Result::OK) {
      PopupManager::Instance()->ShowYesNoPopUp(GameText("ERROR"), EnumName(*reply.Result), {}, {});
    } else if (reply.IsOk()) {
      model().CheckFriendRedDot(Present(reply.Message->Friends));
      UpdateRedDotNumByCurrentData(MenuType::Event);
    }
  });
}

// --- What the player has looked at

void UiMenuRedDotManager::followTabs() {
  const auto& bar = UiHomeMenuSelector::Instance();
  if (!bar) return;
  Listen(Stream(bar->WhenMenuTypeChanged()).Pairs(), [this](MenuType before, MenuType now) {
    // Leaving the bag doesn't change the selected category, so the listener in followBag wouldn't
    // notice; the open category is therefore marked as seen here.
    if (before == MenuType::Bag) leaveCategory(_equipment->currentSelectedCategory());
    if (now == MenuType::Bag) UpdateRedDotNumByCurrentData(MenuType::Bag);
    if (now != MenuType::Shop) return;
    // Has to precede the count, or the badge would keep showing what the player is now looking at.
    model().ResetShopRedDotData();
    UpdateRedDotNumByCurrentData(MenuType::Shop);
    model().SaveTourDealData();
  });
}

void UiMenuRedDotManager::leaveCategory(EquipCategory category) {
  model().ResetInvenRedDotCount(category);
  UpdateRedDotNumByCurrentData(MenuType::Bag);
}

// --- The bag

void UiMenuRedDotManager::followBag() {
  UpdateRedDotNumByCurrentData(MenuType::Bag);
  Listen(_bagViewModel->WhenUpdateData,
         [this](const auto& items) { SetRedDotCount(MenuType::Bag, model().GetInventoryRedDotNum(Present(items))); });
  Listen(Stream(_equipment->currentSelectedCategory()).Pairs(),
         [this](EquipCategory before, EquipCategory) { leaveCategory(before); });
  const auto upgraded =
      Stream(TheNetwork().WhenProcessingPacket).Filter([](ProtocolId id) { return id == UpgradeClubReq::Id; });
  // Counts one frame after the packet is announced, not in the midst of its processing.
  Listen(upgraded.DelayFrames(1), [this](ProtocolId) { UpdateRedDotNumByCurrentData(MenuType::Bag); });
}

// --- The shop

void UiMenuRedDotManager::followShop() {
  // Shared by the replies for products and for a reset. Without a deal, the running clock and the
  // model's list stay as they are.
  const auto take = [this](const Maybe<ShopSpecialDealInfo>& deal) {
    if (!deal) return;
    startSpecialDeal(*deal);
    model().UpdateSpecialDealList(Present(deal->Items));
    model().UpdateSpecialDealFreeRedDot();
    UpdateRedDotNumByCurrentData(MenuType::Shop);
  };
  Listen(Replies<ShopProductsRes>(), [this, take](const auto& reply) {
    if (!reply.IsOk()) return;
    take(reply.Message->SpecialDeal);
    // The special deal above is taken in either case, but package deals raise no badge while the
    // player has the shop open.
    if (!reply.Message->PackageDeals || isOn(MenuType::Shop)) return;
    model().SetTourDealRedDot(model().CheckTourDealRedDot(Present(reply.Message->PackageDeals)));
    UpdateRedDotNumByCurrentData(MenuType::Shop);
  });
  Listen(Replies<ShopSpecialDealResetRes>(), [take](const auto& reply) {
    if (reply.IsOk()) take(reply.Message->SpecialDeal);
  });
  Listen(Replies<ShopSpecialDealBuyRes>(), [this](const auto& reply) {
    if (!reply.IsOk() || !reply.Message->SpecialDealItem) return;
    model().UpdateSpecialDealList(*reply.Message->SpecialDealItem);
    model().UpdateSpecialDealFreeRedDot();
    UpdateRedDotNumByCurrentData(MenuType::Shop);
  });
}

// Asks for new deals when the time of these is over, and a second later, so that the server has them. The clock waits
// while the player watches a video for a deal.
void UiMenuRedDotManager::startSpecialDeal(const ShopSpecialDealInfo& deal) {
  const TimeSpan end = Time::Real() + TimeSpan::FromSeconds(deal.ResetSec);
  // Each new deal replaces the clock of the one before. With ResetSec 60 at time 100 the end is
  // 160: at 160.5 the difference is -0.5 and the clock goes on, at 161.5 it is -1.5 and new deals
  // are asked for.
  _specialDeal = Every(1, [this, end] {
    if (AdManager::StopSpecialDealTimer || end - Time::Real() >= TimeSpan::FromSeconds(-1)) return;
    whenSpecialDealIsOver();
  });
}

void UiMenuRedDotManager::whenSpecialDealIsOver() {
  // Ended before the request, or each further second would send another one until the reply comes.
  // The next clock starts when a reply brings a deal.
  _specialDeal.End();
  if (!isOn(MenuType::Shop)) {
    model().SetSpecialDealRedDot(true);
    UpdateRedDotNumByCurrentData(MenuType::Shop);
  }
  TheNetwork().RequestProtocolToGameServer(ShopProductsReq());
}

// --- The premium pass

void UiMenuRedDotManager::followPass() {
  const PremiumPassModel& pass = PremiumPassModel::Instance();
  Listen(pass.WhenChanged, [this, &pass] { SetRedDotCount(MenuType::PremiumPass, pass.CountRewards()); });
  // Comes after the subscription, so that a change brought by this refresh reaches the badge.
  PremiumPassModel::Refresh();
}
