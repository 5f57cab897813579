#pragma once

#include <array>
#include <vector>

#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "tables/Table.hpp"
#include "ui/ViewModel.hpp"

struct ShopData;
namespace golf {
struct TbPackageSubscription;
}

// A weekly package that the player has. Its days go on while the game is paused.
class BoughtWeeklyPackage {
 public:
  explicit BoughtWeeklyPackage(const PinewickCommon::BuyShopWeeklyPackageInfo& info);

  std::int32_t ShopIdx() const { return _info.ShopProductId; }
  std::int64_t SecondsLeft() const { return _info.ExpiredTime - passed(); }
  std::int32_t ElapsDay() const;           // 0 on the day of the purchase
  std::int64_t SecondsToMidnight() const;  // until the next day
  bool IsOpen(std::int32_t day) const { return day <= ElapsDay() + 1; }
  bool IsTaken(std::int32_t day) const { return (_info.StateFlag & (1 << day)) != 0; }
  void Take(std::int32_t days) { _info.StateFlag |= days; }  // each day is a bit

 private:
  std::int64_t passed() const;

  PinewickCommon::BuyShopWeeklyPackageInfo _info;
  double _received;  // in seconds since the start
};

// Gems or balls for a week: some at once, and some on each day that the player comes.
class WeeklyPackageModel : public ViewModel {
 public:
  WeeklyPackageModel();

  static constexpr std::array Kinds{PinewickCommon::ShopCategory::WeekCurrencyPackage,
                                    PinewickCommon::ShopCategory::WeekBallPackage};
  static Rows<golf::TbPackageSubscription> DaysOf(const ShopData& product);
  const BoughtWeeklyPackage* Bought(std::int32_t shopIndex) const;  // null for a package that the player doesn't have
  std::int32_t FirstBought() const { return _bought.empty() ? 0 : _bought.front().ShopIdx(); }
  std::int32_t Claimable(const ShopData& product) const;  // days whose goods wait to be taken
  std::int32_t Claimable(PinewickCommon::ShopCategory kind) const;

  // The place of the package that is shown of each kind; none before the server has told what the player has.
  std::array<Maybe<std::size_t>, Kinds.size()> Shown;

  void Refresh();  // for a new home screen
  void Buy(const ShopData& product);
  void Claim(const ShopData& product, std::int32_t day);

  Signal<> WhenChanged;  // also once a second

  void Dispose() override { _answers.Clear(); }

 private:
  void tick();
  void choose();

  std::vector<BoughtWeeklyPackage> _bought;
  Subscriptions _answers;
};
