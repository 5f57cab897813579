/*
 * Turns shop rows and rewards into what the screens show: names, amounts, pictures and short
 * texts. The functions keep no state; they look things up in the tables, the picture container and
 * the player's data at each call. When a row isn't found, they mostly fall back to a more general
 * name or picture, or to an empty result. Of leads from a shop row to the rewards of its package,
 * and Chest tells the functions for names, amounts and previews which chest a reward stands for.
 */
#include "screens/shop/ShopGoods.hpp"

#include "engine/text/Text.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/ItemClubView.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/shop/ShopChestGroupView.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/shop/ShopTourDealEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/CurrencyIcons.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/AbilityKeys.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ShopCategory;
using PinewickCommon::TicketKind;

Ptr<ShopData> ShopGoods::Find(std::int32_t shopIndex) { return TheTables().ShopDatas.Find(shopIndex); }

Rows<ShopData> ShopGoods::OnSale(PinewickCommon::ShopCategory category) {
  const auto shop = TheTables().ShopDatas();
  // A missing table and a null from the lookup both end as an empty list, so callers can loop
  // without a check.
  const Rows<ShopData>* items = shop ? shop->TryGetCatetoryValue(category) : nullptr;
  return items ? *items : Rows<ShopData>();
}

std::vector<Reward> ShopGoods::Of(const ShopData& item) {
  const auto package = TheTables().ShopPackageDatas.Find(item.GoodsIndex());
  return package ? package->Rewards() : std::vector<Reward>();
}

static Ptr<golf::TbCurrencyIcon> currency(const Reward& reward) {
  const auto icons = TheTables().CurrencyIcons();
  // The row depends on the amount as well as the type, so two amounts of gold can have different
  // names and pictures.
  return icons ? icons->TryGetData(reward.Type, reward.Amount) : nullptr;
}

Ptr<golf::TbChest> ShopGoods::Chest(const Reward& reward) {
  const auto chests = TheTables().ChestDatas();
  if (!chests || !IsChest(reward.Type)) return nullptr;
  // A BOX names its chest by index alone. The other chest types need a tour too, which comes from
  // GetMaxTourByRewardType, so the same reward can stand for another chest once that tour changes.
  if (reward.Type == REWARD_TYPE::BOX) return chests->TryGetValue(reward.Index);
  return chests->TryGetValue(ShopChestGroupView::GetMaxTourByRewardType(reward.Type), reward.Index);
}

// The shop's own picture of an amount. Goods without one look as they do everywhere.
static Sprite pictureNamed(const std::string& name, const Reward& reward) {
  const auto& pictures = CommonResourceContainer::Instance();
  // Without the container the general picture isn't tried either; the result is an empty sprite.
  if (!pictures) return {};
  const Sprite rich = name.empty() ? Sprite() : pictures->GetSpriteFromAtlas(CommonAtlasType::Shop, name);
  return rich ? rich : RewardLook::Picture(reward);
}

Sprite ShopGoods::Icon(const Reward& reward) {
  return pictureNamed(TheTables().CurrencyIcons.Find(reward.Type, reward.Amount), reward);
}

Sprite ShopGoods::Picture(const Reward& reward) {
  const auto icon = currency(reward);
  // A missing row and an empty BigIcon both give an empty name, which pictureNamed answers with
  // the general picture.
  return pictureNamed(icon ? icon->BigIcon.OrEmpty() : "", reward);
}

std::string ShopGoods::Title(const ShopData& item) {
  const std::vector<Reward> goods = Of(item);
  const auto club = std::ranges::find(goods, REWARD_TYPE::CLUB, &Reward::Type);
  // Only the first club in the package counts. A club package without a club gets the tour number,
  // like the other categories.
  const bool isForClub = item.Category == ShopCategory::ClubPackage && club != goods.end();
  const std::string what = isForClub ? Name(*club) : std::to_string(item.DisplayUnlockTour());
  // The text of the item is a format: one like "Tour {0} Pack" becomes "Tour 5 Pack" when
  // DisplayUnlockTour is 5.
  return RemoveWordWrap(FormatText(GameText(item.ItemName.OrEmpty()), what));
}

// The tour that a package is for; null for any other.
static Ptr<golf::TbTour> tourOf(const ShopData& item) {
  // A TourDeal with another SubCategory gives null, so Cover and Ground treat it as not tied to a
  // tour.
  const bool isForTour = item.Category == ShopCategory::TourDeal && item.SubCategory() == 1;
  return isForTour ? TheTables().TourDatas.Find(item.DisplayUnlockTour()) : nullptr;
}

Sprite ShopGoods::Cover(const ShopData& item) {
  const auto& pictures = CommonResourceContainer::Instance();
  const auto& tournament = TheUser().tournamentData;
  Sprite picture;
  if (const auto tour = tourOf(item); tour && pictures) {
    picture = pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, tour->MainImageName.OrEmpty());
  } else if (item.Category == ShopCategory::TourDeal && tournament) {
    // Reached by a TourDeal without a tour row, and also by one whose tour is known while the
    // picture container is missing.
    picture = tournament->GetBannerSprite();
  }
  // Serves the remaining categories and also pictures that weren't found above. The name is built
  // from the category, so a new category needs a picture named after it.
  return picture ? picture : Sprite{"banner_" + EnumName(item.Category)};
}

Sprite ShopGoods::Ground(const ShopData& item) {
  // D2 pads to two digits: course 7 gives "lastest_game_bg_07".
  if (const auto tour = tourOf(item)) return {FormatText("lastest_game_bg_{0:D2}", tour->TourPackBasicCourse)};
  using After = TbShopPackConditionEx::AfterCategory;
  After after = After::None;
  if (item.Category == ShopCategory::TourDeal) {
    const auto kind = TourDealCategory(item.SubCategory());
    const auto conditions = TheTables().ShopPackConditions();
    if (kind == TourDealCategory::TournamentPreSeasonPackage) after = After::Opening;
    // This kind alone asks the conditions table, by the item's index. Without the table, after
    // stays None and the category decides.
    if (kind == TourDealCategory::TournamentConditionPackage && conditions) {
      after = TbShopPackConditionEx::After(*conditions, item.Index());
    }
  }
  // A pre-season package gives "deal_Opening"; an offer whose after is None is named by its
  // category, as in "deal_ClubPackage".
  return {"deal_" + (after == After::None ? EnumName(item.Category) : EnumName(after))};
}

Sprite ShopGoods::CardOf(const golf::TbShop& row, const Reward& reward) {
  const auto club = reward.Type == REWARD_TYPE::CLUB ? TheTables().ClubDatas.Find(reward.Index) : nullptr;
  const std::string grade = club ? ItemClubView::GetGradeSpriteName(club->GradeIdX) : "";
  // A club without a row or without a sprite name for its grade gets the card of its category, as
  // other goods do.
  return {!grade.empty() ? grade : "goods_" + EnumName(ShopCategory(row.CategoryIdX))};
}

static std::string nameOf(const Reward& reward) {
  // Chests are tried first. A chest type whose row isn't found goes on to the names of ordinary
  // goods below.
  if (const auto chest = ShopGoods::Chest(reward)) return tblStringEx::GetChestNameByGrade(chest->ChestGrade);
  if (reward.Type != REWARD_TYPE::TICKET && reward.Type != REWARD_TYPE::TOURCHEST_KEY) {
    const auto icon = currency(reward);
    return GameText(icon ? icon->ItemName.OrEmpty() : RewardLook::NameTerm(reward));
  }
  // Only the index of a ticket may be read as a TicketKind. A TOURCHEST_KEY gets a fixed kind
  // instead, so that its index can't be taken for a screw, and ends in the default case.
  switch (reward.Type == REWARD_TYPE::TICKET ? TicketKind(reward.Index) : TicketKind::TourStarChestKey) {
    case TicketKind::FittingScrewNormal:
      return tblStringEx::GetClubGradeName(1);
    case TicketKind::FittingScrewRare:
      return tblStringEx::GetClubGradeName(2);
    case TicketKind::FittingScrewEpic:
      return tblStringEx::GetClubGradeName(3);
    default:
      return tblStringEx::GetItemName(REWARD_TYPE::TICKET, reward.Index);
  }
}

std::string ShopGoods::Name(const Reward& reward) { return RemoveWordWrap(nameOf(reward)); }

std::string ShopGoods::NameAlone(const Reward& reward) {
  // Only tickets get their kind in front. Where Kind has no word for a ticket, the name stands
  // alone without a colon.
  const std::string kind = reward.Type == REWARD_TYPE::TICKET ? Kind(reward) : "";
  return kind.empty() ? Name(reward) : kind + ": " + Name(reward);
}

std::string ShopGoods::Kind(const Reward& reward) {
  if (IsChest(reward.Type)) return GameText("CHEST");
  if (reward.Type == REWARD_TYPE::BALL) return GameText("BALL");
  // Relies on the order of TicketKind: all values from FittingScrewNormal on count as screws, so a
  // kind added behind them would be called a screw too.
  if (reward.Type == REWARD_TYPE::TICKET && TicketKind(reward.Index) >= TicketKind::FittingScrewNormal) {
    return GameText("SCREW_SCREW");
  }
  const auto club = reward.Type == REWARD_TYPE::CLUB ? TheTables().ClubDatas.Find(reward.Index) : nullptr;
  return club ? GameText(ClubTypeToStringKey::ToStringKey(club->ClubType)) : "";
}

std::string ShopGoods::Amount(const Reward& reward) {
  if (IsGold(reward.Type) || reward.Type == REWARD_TYPE::GEM) return FormatText("{0:n0}", reward.Amount);
  // An amount of 3 gives "x 3"; 0 gives no text at all.
  if (!IsChest(reward.Type)) return reward.Amount > 0 ? FormatText("x {0}", reward.Amount) : "";
  const auto chest = Chest(reward);
  // A chest tells its tour in place of its number, so its Amount is not shown here.
  return chest ? FormatText(GameText("TOUR"), chest->Tour) : "";
}

std::string ShopGoods::Money(const Reward& money, std::string_view goldColor) {
  // Whatever isn't gold is written with the gem sign, so callers must pass only gold or gems.
  // goldColor has no effect on gems, which keep their fixed colour.
  const bool isGold = IsGold(money.Type);
  return FormatText("<sprite=\"coin_gem\" name=\"{0}\"> <color={1}>{2:n0}</color>", isGold ? "coin" : "gem",
                    isGold ? goldColor : "#F454FB", money.Amount);
}

std::string ShopGoods::Bonus(const Reward& money) {
  return FormatText("+{0} {1}", GameText("COMMON_BONUS"), Money(money, "#FFFFFF"));
}

std::string ShopGoods::Subscription(const ShopData& item) {
  const auto subscriptions = TheTables().PackageSubscriptionEx();
  if (!subscriptions || item.Category != PinewickCommon::ShopCategory::MonthlyPackage) return "";
  const auto gems = subscriptions->GetRewardByGoodsIdx(item.GoodsIndex());
  // A translation can use {0} for the gems that come at once, {1} for those of the first day and
  // {2} for the total; changing the order of the arguments would mix up the numbers in each
  // language.
  return FormatText(GameText("SHOP_SUBSCRIPTION"), gems.Instant, gems.FirstDay, gems.Total);
}

std::vector<std::pair<Reward, std::string>> ShopGoods::SubscribedGems(const ShopData& item) {
  const auto subscriptions = TheTables().PackageSubscriptionEx();
  if (!subscriptions || item.Category != ShopCategory::MonthlyPackage) return {};
  const auto gems = subscriptions->GetRewardByGoodsIdx(item.GoodsIndex());
  const auto part = [](std::int32_t amount, std::string_view format) {
    return std::pair(Reward(REWARD_TYPE::GEM, 0, amount), FormatText(GameText(format), amount));
  };
  std::vector parts{part(gems.Instant, "SHOP_MONTH_NOW"), part(gems.FirstDay, "SHOP_MONTH_DAILY")};
  // Parts without gems are dropped: Instant 300 and FirstDay 0 leave one entry, and two zeros
  // leave an empty list. Callers can't count on two entries.
  std::erase_if(parts, [](const auto& one) { return one.first.Amount < 1; });
  return parts;
}

void ShopGoods::Preview(const Reward& reward) {
  const auto chest = Chest(reward);
  // A chest type whose row isn't found also ends here, not just other goods.
  if (!chest) return RewardDetails::Show(reward);
  TheModels().SafeResolve<ShopChestPopupViewModel>()->SetChestForView(chest);
}

std::string ShopGoods::RemoveWordWrap(std::string text) {
  // Breaks are removed, not replaced by spaces: "Gold\nPack" becomes "GoldPack". A text whose
  // words should stay apart needs a space beside the break.
  std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
  return text;
}
