/*
 * Turns the server's answers to purchases into something to see. The listeners that OnWake sets up
 * choose by shop category and by the goods themselves: a single kind of goods flies to its counter
 * through UiGoodsParticleMaker, while packages and boxes go through openNamed, which waits its
 * turn and then shows a chest. Bundles fly too, from the places that Remember was given before the
 * answer came. Those places serve one bundle and are then gone.
 */
#include "screens/shop/BoughtGoods.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "ui/Popups.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(BoughtGoods)
HOME_POPUP(BoughtGoods)

using PinewickCommon::ChestItem;
using PinewickCommon::ShopCategory;
using PinewickCommon::TicketKind;

namespace {

// Whether the goods are shown by something else: chests are opened anyway, and lucky balls come out of their machine.
bool hasShowOfItsOwn(ShopCategory category) {
  return category == ShopCategory::Chest || category == ShopCategory::GachaBall;
}

// Whether all goods of such a package fly at once.
bool isBundle(ShopCategory category) {
  return category == ShopCategory::ClubPackage || category == ShopCategory::ScrewPackage;
}

bool isOpenedAsChest(const ShopData& item) {
  // These categories are settled before their goods are looked at, so gems, gold and monthly
  // packages fly even when the row lists several goods.
  if (item.Category == ShopCategory::Gem || item.Category == ShopCategory::Gold ||
      item.Category == ShopCategory::MonthlyPackage) {
    return false;
  }
  const std::vector<Reward> goods = ShopGoods::Of(item);
  // One club flies, one box is opened, and two clubs are opened together. A row without any goods
  // also counts as a chest.
  return goods.size() != 1 || goods.front().Type == REWARD_TYPE::BOX;
}

// The first kind of goods that is there; nothing when there is none.
Maybe<Reward> firstOf(const ChestItem& goods) {
  const auto clubs = Present(goods.Club);
  if (!clubs.empty()) return Reward(REWARD_TYPE::CLUB, clubs.front().ClubIdx, clubs.front().Amount);
  const auto balls = Present(goods.Ball);
  if (!balls.empty()) return Reward(REWARD_TYPE::BALL, balls.front().GolfBallIdx, balls.front().Amount);
  const auto gems = Present(goods.Gem);
  if (!gems.empty()) return Reward(REWARD_TYPE::GEM, 0, gems.front().Amount);
  const auto gold = Present(goods.Gold);
  if (!gold.empty()) return Reward(REWARD_TYPE::GOLD, 0, gold.front().Amount);
  const auto tickets = Present(goods.Ticket);
  // Reached only when there are no clubs, balls, gems or gold. A single NearpinChallengeTicket
  // among the tickets is enough to give nothing, and then fly shows nothing.
  const bool isForMatches =
      std::ranges::count(tickets, TicketKind::NearpinChallengeTicket, &PinewickCommon::TicketItem::TicketId) > 0;
  if (tickets.empty() || isForMatches) return std::nullopt;
  return Reward(REWARD_TYPE::TICKET, Number(tickets.front().TicketId), tickets.front().AddedCount);
}

}  // namespace

// Opens something like a chest, under the name by which it was bought. Where real money was paid, the player first
// reads that everything has come: that notice would lie over the chest.
static Routine openNamed(Ptr<ShopData> item, Maybe<ChestItem> goods, std::int32_t grade) {
  // The order matters: the notice of IAPController comes only with the last claim's answer, so
  // waiting for the popups first could find none open and let the chest start too early.
  co_await While([] { return IAPController::Instance().IsClaiming(); });
  co_await PinewickPopup::ConfirmPopup::AllRead();
  // Special deals pass no item, and neither does an index that the shop doesn't know. The chest is
  // then shown without a reserved name.
  if (item) {
    TheModels().SafeResolve<OpenBoxRewardItemsViewModel>()->ReserveName(ShopGoods::Title(*item));
  }
  AnswerSteps::ShowChest(goods, grade);
}

void BoughtGoods::OnWake() {
  const ClientNetworkManager& network = TheNetwork();
  Listen(network.WhenReceiveShopProductBuy, [this](const auto& answer) {
    const auto item = ShopGoods::Find(answer->ShopIdx);
    if (item && hasShowOfItsOwn(item->Category)) return;
    if (item && isBundle(item->Category)) return flyAll(*item);
    // The answer may hold several chest items. They are put together first, so that one chest
    // shows them all.
    const ChestItem goods = CombineChestItem(answer->ChestItems.OrEmpty());
    if (item && !isOpenedAsChest(*item)) return fly(goods);
    // Packages come down here, and so do goods whose shop item wasn't found. If firstOf finds
    // nothing to show, no chest is opened at all.
    if (firstOf(goods)) StartRoutine(openNamed(item, goods, 1));
  });
  Listen(network.WhenReceiveShopSpecialDealBuyRes, [this](const auto& answer) {
    const auto& deal = answer->SpecialDealItem.OrEmpty();
    // A reward of amount 1 is made from the deal only to ask whether its item is a chest. If it
    // isn't, the goods fly; if it is, its own grade decides how the chest looks.
    const auto chest = ShopGoods::Chest({REWARD_TYPE(deal.ItemType), deal.ItemIdx, 1});
    if (!chest) return fly(answer->ChestItem.OrEmpty());
    StartRoutine(openNamed(nullptr, answer->ChestItem, chest->ChestGrade));
  });
  Listen(network.WhenReceiveShopTourDealBuyRes, [this](const auto& answer) {
    if (IsOk(answer->Result)) openPackage(answer->TourDeal.OrEmpty().ShopIdx, answer->ChestItems.OrEmpty());
  });
  Listen(network.WhenReceiveShopBeginnerDealBuyRes, [this](const auto& answer) {
    if (IsOk(answer->Result)) openPackage(answer->Package.OrEmpty().ShopIdx, answer->ChestItems.OrEmpty());
  });
}

// Holds the places of one package: the shop index and where its goods stood. A further Remember
// replaces them.
static PerRuntime<std::pair<std::int32_t, std::vector<BoughtGoods::Place>>> remembered;

void BoughtGoods::Remember(std::int32_t shopIndex, std::vector<Place> places) {
  *remembered = {shopIndex, std::move(places)};
}

void BoughtGoods::flyAll(const ShopData& bundle) const {
  const auto& maker = UiGoodsParticleMaker::Instance();
  // Taken out before the maker is checked, so that places from this purchase can't turn up at a
  // later one even when nothing flies now.
  const auto [shopIndex, places] = std::exchange(*remembered, {});
  if (!maker) return;
  // The places belong to another item, or none were remembered. With 12 remembered and 15 bought,
  // the goods of 15 are read from the shop and fly without places of their own.
  if (shopIndex != bundle.Index()) {
    for (const Reward& reward : ShopGoods::Of(bundle)) UiGoodsParticleMaker::Fly(reward, Object());
    return;
  }
  for (const auto& [reward, place] : places) {
    maker->SpawnGetItemParticle(place, reward.Type, reward.Amount, reward.Index);
  }
}

void BoughtGoods::fly(const ChestItem& goods) const {
  if (const Maybe<Reward> reward = firstOf(goods)) UiGoodsParticleMaker::Fly(*reward, Object());
}

// Opens a package like a chest. It looks like the chest that is in the package, or else as the shop's row says.
void BoughtGoods::openPackage(std::int32_t shopIndex, const ChestItems& goods) {
  if (goods.empty()) return;
  std::int32_t grade = 1;
  const auto item = ShopGoods::Find(shopIndex);
  if (item) {
    // A DisplayChestGrade of 0 becomes 1, and 3 stays 3. A box among the goods then overrides
    // this; with several boxes the last one decides.
    grade = std::max(item->TbShop->DisplayChestGrade, 1);
    for (const Reward& reward : ShopGoods::Of(*item)) {
      const auto chest = reward.Type == REWARD_TYPE::BOX ? ShopGoods::Chest(reward) : nullptr;
      if (chest) grade = chest->ChestGrade;
    }
  }
  StartRoutine(openNamed(item, CombineChestItem(goods), grade));
}
