#include "peers/game/Shop.hpp"

#include <algorithm>
#include <random>

#include "foundation/RewardTypeExtention.hpp"
#include "peers/game/Bags.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/PiggyBanks.hpp"
#include "peers/game/Tournaments.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "serialization/Codec.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

static constexpr std::int32_t ForNewTour = 1;  // kind of a deal for a tour that the player has just reached

// Seconds after which the purchases of an item begin to count anew, or after which it is gone.
static std::int64_t periodOf(const golf::TbShop& item) {
  switch (ShopCategory(item.CategoryIdX)) {
    case ShopCategory::SpecialDeal:
      return Day;
    case ShopCategory::TourDeal:
    case ShopCategory::BeginnerPackage:
    case ShopCategory::ClubPackage:
    case ShopCategory::ScrewPackage:
    case ShopCategory::GachaBall:
      return Week;
    case ShopCategory::MonthlyPackage:
      return 30 * Day;
    case ShopCategory::Gem:
      return item.PurchaseCountMax > 0 ? 365 * Day : 0;
    default:
      return 0;  // never
  }
}

// Whether an offer comes only once. Its time begins when the player first sees it.
static bool comesOnce(const golf::TbShop& item) {
  const ShopCategory category{item.CategoryIdX};
  return category == ShopCategory::BeginnerPackage ||
         (category == ShopCategory::TourDeal && item.SubCategoryIdX == ForNewTour);
}

KeptPurchases& Shop::purchasesOf(const golf::TbShop& item) {
  KeptPurchases& purchases = _player.PurchasesOf(item.ShopIdX);
  const std::int64_t period = periodOf(item);
  if (comesOnce(item)) {
    // An old file has the end of a calendar week, when the offer came again. It does so for the last time.
    if (purchases.Until <= now() && purchases.Until % Week == 0) purchases.Until = now() + period;
  } else if (period > 0 && (purchases.Count == 0 || purchases.Until <= now())) {
    const bool isForTournaments = ShopCategory(item.CategoryIdX) == ShopCategory::TourDeal;
    purchases = {item.ShopIdX, 0, isForTournaments ? _tournaments.EndOfSoldSeason() : (now() / period + 1) * period};
  }
  return purchases;
}

Result Shop::Charge(std::int32_t shopItem) {
  const auto item = FindRow(_tables.Shop, shopItem);
  if (!item || !item->Active) return Result::ShopProductNotExist;
  KeptPurchases& purchases = purchasesOf(*item);
  if (!_player.TakePaid(shopItem)) {
    const bool isLimited = periodOf(*item) > 0;
    if (isLimited && purchases.Count >= item->PurchaseCountMax) return Result::ShopProductSoldOut;
    const Result paid = _player.Pay(std::int32_t(item->PriceValue), PriceType(item->PriceType));
    if (paid != Result::OK) return paid;
  }
  ++purchases.Count;
  return Result::OK;
}

Result Shop::sell(std::int32_t shopItem, ChestItem& goods) {
  _tournaments.PackSeasonBalls();
  const auto item = FindRow(_tables.Shop, shopItem);
  const auto package = item ? _tables.Packages.TryGetValue(item->GoodsIdX) : nullptr;
  if (!package) return Result::ShopProductNotExist;
  const Result paid = Charge(shopItem);
  if (paid != Result::OK) return paid;
  for (const Reward& reward : package->Rewards()) {
    const golf::TbChest* bonus = bonusChest(*item, reward);
    bonus ? _player.Open(bonus, goods) : _player.Grant(reward, goods);
  }
  return Result::OK;
}

// The chest with a bonus that may come with an item: that of the next tour, as long as there is one.
const golf::TbChest* Shop::bonusChest(const golf::TbShop& item, const Reward& reward) const {
  if (ShopCategory(item.CategoryIdX) != ShopCategory::Chest) return nullptr;
  const std::int32_t tour = _player.HighestTour(),
                     next = reward.Type == REWARD_TYPE::ChestRandomUpTour ? tour + 1 : tour;
  return _tables.Chest(_tables.Chest(next, reward.Index) ? next : tour, reward.Index, true);
}

// The tour on which an item opens practice; 0 for other goods.
std::int32_t Shop::practiceTour(std::int32_t shopItem) const {
  const auto tour =
      std::ranges::find(_tables.Tours, shopItem, [](const auto& one) { return one.Value->TrainingTourUnlock; });
  return tour == _tables.Tours.end() ? 0 : tour->Key;
}

// The item with which the player buys new deals. No table lists it.
static golf::TbShop newDeals() {
  golf::TbShop item;
  item.CategoryIdX = Number(ShopCategory::SpecialDeal);
  return item;
}

// Whether the player's screen still has the deals of a day that is over. At midnight others take their places, and he
// mustn't pay for those.
static bool areDealsOver(ActivePlayer& player) {
  const std::int64_t until = player.PurchasesOf(newDeals().ShopIdX).Until;
  return until != 0 && until <= now();
}

// The deal in a place of the shop. Each day, and whenever the player pays for new deals, the place has another club or
// ball of the same worth, or another amount at a price to match.
ShopSpecialDealItem Shop::specialDeal(const golf::TbShop& item) {
  constexpr std::int64_t changesOfDay = 7;
  const auto package = _tables.Packages.TryGetValue(item.GoodsIdX);
  Reward goods = package && !package->Rewards().empty() ? package->Rewards().front() : Reward();
  std::int32_t price = std::int32_t(item.PriceValue);
  const auto day = std::size_t(today() * changesOfDay);
  const auto changes = std::size_t(std::max(purchasesOf(newDeals()).Count - 1, 0));
  const auto another = [&](const auto& table, const auto& isAlike) {
    std::vector<Reward> alike;
    for (const auto& [index, row] : table) {
      if (isAlike(*row)) alike.emplace_back(goods.Type, index, goods.Amount);
    }
    if (alike.empty()) return;
    std::ranges::rotate(alike, alike.begin() + std::ptrdiff_t(day % alike.size()));
    // Leaves out clubs that have their highest level, as long as there are others. If they were only passed over when
    // their turn comes, the one behind them would come again and again.
    const auto isUseless = [this](const Reward& one) { return _player.IsForFittings(one); };
    if (!std::ranges::all_of(alike, isUseless)) std::erase_if(alike, isUseless);
    goods = alike[changes % alike.size()];
  };
  if (const auto club = goods.Type == REWARD_TYPE::CLUB ? FindRow(_tables.Clubs, goods.Index) : nullptr) {
    another(_tables.Clubs, [&](const auto& one) { return one.GradeIdX == club->GradeIdX && one.MaxLevel > 1; });
  } else if (goods.Type == REWARD_TYPE::BALL) {
    const std::int32_t worth = goods.Amount * FindRow(_tables.Balls, goods.Index)->Grade;
    another(_tables.Balls, [&](const auto& one) { return one.BallIdX != _tables.Balls.begin()->Key; });
    goods.Amount = std::max(worth / FindRow(_tables.Balls, goods.Index)->Grade, 1);
  } else if (!IsChest(goods.Type)) {
    const auto times = std::int32_t(1 + (day + changes) % 3);
    goods.Amount *= times;
    price *= times;
  }
  const std::int32_t left = std::max(item.PurchaseCountMax - purchasesOf(item).Count, 0);
  return {item.ShopIdX, Number(goods.Type), goods.Index, goods.Amount, PriceType(item.PriceType), price, left};
}

ShopSpecialDealInfo Shop::specialDeals() {
  const KeptPurchases& resets = purchasesOf(newDeals());
  ShopSpecialDealInfo info{resets.Count, std::int32_t(resets.Until - now())};
  for (const auto& [index, item] : _tables.Shop) {
    if (ShopCategory(item->CategoryIdX) == ShopCategory::SpecialDeal) add(info.Items, specialDeal(*item));
  }
  return info;
}

ShopPackageDeal Shop::packageDeal(const golf::TbShop& item) {
  const KeptPurchases& purchases = purchasesOf(item);
  const auto left = std::int32_t(purchases.Until - now());
  return {item.ShopIdX, item.RemainWhenSoldout ? 0 : left, purchases.Count, left};
}

// Whether another item of its kind is on offer this week: they take turns.
bool Shop::waitsForItsWeek(const golf::TbShop& item) const {
  std::vector<std::int32_t> kind;
  for (const auto& [index, one] : _tables.Shop) {
    if (one->CategoryIdX == item.CategoryIdX) kind.push_back(index);
  }
  return kind[std::size_t(now() / Week) % kind.size()] != item.ShopIdX;
}

// Whether a package isn't for this player. Some are for beginners, some go with the newest tour, some are for players
// who may play tournaments, others for those who have just got on in one, or haven't.
bool Shop::isForOthers(const golf::TbShop& item) {
  const ShopCategory category{item.CategoryIdX};
  if (category == ShopCategory::BeginnerPackage) return !_tables.Tours.Contains(_player.HighestTour() + 1);
  if (category == ShopCategory::ClubPackage) {
    if (waitsForItsWeek(item)) return true;
    const auto package = _tables.Packages.TryGetValue(item.GoodsIdX);
    return package &&
           std::ranges::all_of(package->Rewards(), [this](const Reward& one) { return _player.IsForFittings(one); });
  }
  if (category != ShopCategory::TourDeal) return false;
  constexpr int afterStep = 2, forTournaments = 3;
  if (item.SubCategoryIdX == ForNewTour) return item.DisplayUnlockTour != _player.HighestTour();
  if (item.SubCategoryIdX == forTournaments) return _player.IsNewcomer();
  if (item.SubCategoryIdX != afterStep) return false;
  if (_tournaments.SoldSeason() != _tournaments.Season()) return true;
  const Maybe<TournamentPass> pass = _tournaments.LastPass();
  return !pass || std::ranges::none_of(_tables.PackageConditions, [&](const auto& entry) {
    const golf::TbShopPackCondition& row = *entry.Value;
    const auto fits = [](std::int32_t wanted, std::int32_t is) { return wanted == 0 || wanted == is; };
    return row.ShopIdX == item.ShopIdX && fits(row.TournameNtGrade, _tournaments.Mine().Grade) &&
           fits(row.TournameNtType, pass->Step) && fits(row.TournameNtRound, pass->Round) &&
           (row.PromotionCheck == 1) != pass->IsAdvanced;
  });
}

// Whether an item is missing from the shop: its time is over, or it is sold out, when the client takes it out, too.
// Some come back when purchases count anew.
bool Shop::isTakenAway(const golf::TbShop& item) {
  const ShopCategory category{item.CategoryIdX};
  if (purchasesOf(item).Until <= now()) return true;
  const bool goes = category == ShopCategory::TourDeal || category == ShopCategory::BeginnerPackage;
  return goes && !item.RemainWhenSoldout && purchasesOf(item).Count >= item.PurchaseCountMax;
}

// The purchases of gold after a lost match. This is one offer, whatever tour the match was lost on. Its time begins
// with the purchase.
KeptPurchases& Shop::goldOffers() {
  KeptPurchases& offers = _player.PurchasesOf(-Number(ShopCategory::SpecialGold));
  if (offers.Until <= now()) offers.Count = 0;
  return offers;
}

void Shop::Answer(GameRules& rules) {
  answerProducts(rules);
  answerDeals(rules);
}

void Shop::answerProducts(GameRules& rules) {
  rules.On<ShopProductsReq, ShopProductsRes>([this](const auto&, auto& answer) {
    answer.SpecialDeal = specialDeals();
    answer.SpecialGoldResetSec = secondsUntil(goldOffers().Until);
    answer.SpecialGoldPurchaseCount = goldOffers().Count;
    answer.PackageDeals.Emplace();
    for (const auto& [index, item] : _tables.Shop) {
      const bool isDeal = ShopCategory(item->CategoryIdX) == ShopCategory::SpecialDeal;
      if (item->Active && !isDeal && periodOf(*item) > 0 && !isForOthers(*item) && !isTakenAway(*item)) {
        answer.PackageDeals->push_back(packageDeal(*item));
      }
    }
  });
  rules.On<ShopCashProductsToReceiveReq, ShopCashProductsToReceiveRes>([this](const auto&, auto& answer) {
    answer.Products.Emplace();
    for (const std::int32_t item : _player.Paid) answer.Products->push_back(ShopCashProduct{item});
  });
  rules.On<ShopProductBuyReq, ShopProductBuyRes>([this](const auto& asked, auto& answer) {
    const auto item = FindRow(_tables.Shop, asked.ShopIdx);
    const ShopCategory category = item ? ShopCategory(item->CategoryIdX) : ShopCategory::None;
    answer.ShopIdx = asked.ShopIdx;
    if (category == ShopCategory::OpenBag && _player.BagCount == Bags::Most) {
      return void(answer.Result = Result::ShopProductSoldOut);
    }
    const std::int32_t practice = category == ShopCategory::TrainingUnlock ? practiceTour(asked.ShopIdx) : 0;
    if (practice != 0 && _player.TrophyOf(practice).IsPracticeOpen) {
      return void(answer.Result = Result::ShopProductSoldOut);
    }
    if (category == ShopCategory::TournamentReset) answer.Result = _tournaments.CanReset();
    if (answer.Result != Result::OK) return;
    answer.Result = sell(asked.ShopIdx, answer.ChestItems.Emplace().emplace_back().Emplace());
    if (answer.Result != Result::OK) return;
    if (category == ShopCategory::OpenBag) answer.AdditionalInfo = _bags.Buy();
    if (practice != 0) _player.TrophyOf(practice).IsPracticeOpen = true;
    if (category == ShopCategory::TournamentReset) _tournaments.Reset();
    if (category == ShopCategory::TournamentSpecialReward)
      answer.AdditionalInfo = _tournaments.BuyStarRewards(asked.ShopIdx);
    if (category == ShopCategory::GachaBall) drawBalls(*item, answer);
    if (category == ShopCategory::PiggyBank) answer.AdditionalInfo = _banks.Next();
    if (category == ShopCategory::MonthlyPackage) {
      _player.Subscriptions.push_back({asked.ShopIdx, now()});
      purchasesOf(*item).Until = now() + periodOf(*item);  // the next one comes when this one is over
    }
    const ShopPackageDeal deal = packageDeal(*item);
    answer.PurchaseCount = deal.PurchaseCount;
    answer.CloseRemainSec = deal.CloseSec;
    answer.ResetRemainSec = deal.ResetRemainSec;
    answer.NeedUpdateInventory = true;
    _player.TellGoods(answer);
  });
}

void Shop::answerDeals(GameRules& rules) {
  rules.On<ShopTourDealBuyReq, ShopTourDealBuyRes>([this](const auto& asked, auto& answer) {
    answer.Result = sell(asked.ShopIdx, answer.ChestItems.Emplace().emplace_back().Emplace());
    if (answer.Result == Result::OK) answer.TourDeal = packageDeal(*_tables.Shop.At(asked.ShopIdx));
    _player.TellGoods(answer);
  });
  rules.On<ShopBeginnerPackageBuyReq, ShopBeginnerPackageBuyRes>([this](const auto& asked, auto& answer) {
    answer.Result = sell(asked.ShopIdx, answer.ChestItems.Emplace().emplace_back().Emplace());
    if (answer.Result == Result::OK) answer.Package = packageDeal(*_tables.Shop.At(asked.ShopIdx));
    _player.TellGoods(answer);
  });
  rules.On<ShopSpecialDealBuyReq, ShopSpecialDealBuyRes>([this](const auto& asked, auto& answer) {
    const auto item = FindRow(_tables.Shop, asked.ShopIdx);
    if (!item || ShopCategory(item->CategoryIdX) != ShopCategory::SpecialDeal) {
      return void(answer.Result = Result::ShopProductNotExist);
    }
    if (areDealsOver(_player)) return void(answer.Result = Result::ShopProductSoldOut);
    const ShopSpecialDealItem deal = specialDeal(*item);
    answer.Result =
        deal.RemainPurchases < 1 ? Result::ShopProductSoldOut : _player.Pay(deal.PriceValue, deal.PriceType);
    if (answer.Result == Result::OK) {
      ++purchasesOf(*item).Count;
      _player.Grant({REWARD_TYPE(deal.ItemType), deal.ItemIdx, deal.ItemCount}, answer.ChestItem.Emplace());
      answer.SpecialDealItem = specialDeal(*item);
    }
    _player.TellGoods(answer);
  });
  rules.On<ShopSpecialDealResetReq, ShopSpecialDealResetRes>([this](const auto&, auto& answer) {
    if (areDealsOver(_player)) return void(answer.Result = Result::ShopProductNeedToRefresh);
    const std::vector<std::int32_t> prices = NumbersIn(_tables.Balance, "SHOP_SPECIAL_PRICE_REFRESH_PRICE0");
    const std::int32_t resets = purchasesOf(newDeals()).Count;
    answer.Result = _player.Pay(prices.at(std::size_t(std::clamp(resets - 1, 0, 4))), PriceType::Gem);
    if (answer.Result == Result::OK) {
      for (const auto& [index, item] : _tables.Shop) {
        if (ShopCategory(item->CategoryIdX) == ShopCategory::SpecialDeal) purchasesOf(*item).Count = 0;
      }
      purchasesOf(newDeals()).Count = std::max(resets, 1) + 1;
    }
    answer.Gem = _player.Gem;
    answer.SpecialDeal = specialDeals();
  });
  rules.On<ShopSpecialGoldBuyReq, ShopSpecialGoldBuyRes>([this](const auto& asked, auto& answer) {
    ChestItem goods;
    KeptPurchases& offers = goldOffers();
    const bool isOver = offers.Count > _tables.Balance.ALL_IN_PACKAGE_MAX_COUNT;
    answer.Result = isOver ? Result::ShopProductSoldOut : sell(asked.ShopIdx, goods);
    if (answer.Result == Result::OK) {
      KeptPurchases& bought = goldOffers();  // looked up again, as the sale may have moved the list
      ++bought.Count;
      bought.Until = now() + _tables.Balance.SPECIAL_GOLD_BUY_RESET_TIME * 3600;
    }
    answer.ShopIdx = asked.ShopIdx;
    answer.ResetSec = secondsUntil(goldOffers().Until);
    answer.PurchaseCount = goldOffers().Count;
    answer.Gold = _player.Gold;
    answer.Gem = _player.Gem;
  });
}

// Draws one ball or ten, of any kind; the rarer it is, the fewer come.
void Shop::drawBalls(const golf::TbShop& item, ShopProductBuyRes& answer) {
  static std::mt19937 luck{std::random_device{}()};
  const auto among = [](std::int32_t from, std::int32_t to) {
    return std::uniform_int_distribution<std::int32_t>(from, std::max(from, to))(luck);
  };
  MultiSelectedGachaBalls drawn;
  ChestItem& goods = *answer.ChestItems->front();
  for (int i = 0; i < (item.SubCategoryIdX == 1 ? 1 : 10); ++i) {
    const golf::TbGachaBall& ball =
        *(_tables.LuckyBalls.begin() + among(0, std::int32_t(_tables.LuckyBalls.size()) - 1))->Value;
    const std::int32_t size = among(1, 3);
    const std::int32_t least[]{ball.Value1Min, ball.Value2Min, ball.Value3Min};
    const std::int32_t most[]{ball.Value1Max, ball.Value2Max, ball.Value3Max};
    const std::int32_t count = among(least[size - 1], most[size - 1]);
    add(drawn.Balls, SelectedGachaBall{ball.GachaballIdX, std::int16_t(size), ball.BallIdX, count});
    _player.Grant({REWARD_TYPE::BALL, ball.BallIdX, count}, goods);
  }
  answer.AdditionalInfo = Encode(drawn);
}

void Shop::Deliver(const std::string& productId, const std::string& order) {
  const auto product =
      std::ranges::find(_tables.Products, productId, [](const auto& one) { return one.Value->ProductName.OrEmpty(); });
  if (product == _tables.Products.end() || std::ranges::count(_player.Orders, order)) return;
  constexpr std::size_t remembered = 100;
  if (_player.Orders.size() == remembered) _player.Orders.erase(_player.Orders.begin());
  _player.Orders.push_back(order);
  _player.Paid.push_back(product->Value->ShopIdX);
}
