#pragma once

#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "protocol/game/ShopRecords.hpp"
#include "tables/lookups/ShopDatas.hpp"

// The sub-categories of tour deals.
ENUM(TourDealCategory, std::int32_t, None, TourOpenPackage, TournamentConditionPackage, TournamentOpenPackage,
     TournamentPreSeasonPackage)

// A package that is on offer for a time. Its seconds run on while the game is paused.
struct ShopTourDealEx {
  explicit ShopTourDealEx(PinewickGame::ShopPackageDeal deal);
  // An offer for an item that is always there, without any word of the server.
  explicit ShopTourDealEx(Ptr<::ShopData> item);

  std::int32_t ShopIdx() const { return ShopTourDeal.ShopIdx; }
  std::int32_t CloseRemainSec() const { return secondsTo(_closeTime); }
  std::int32_t ResetRemainSec() const { return secondsTo(_resetTime); }
  bool IsTimeOver() const { return CloseRemainSec() < 1; }
  std::int32_t RemainPurchases() const;
  bool IsSoldOut() const { return RemainPurchases() < 1; }
  // True once, when the purchases of the package begin to count anew.
  bool TakeReset();
  // Whether the package is to be seen: it can be bought, or it stays when it is sold out.
  bool IsShown() const;

  PinewickGame::ShopPackageDeal ShopTourDeal;
  Ptr<::ShopData> ShopData;  // none for an item that the tables don't know

 private:
  static std::int32_t secondsTo(std::int64_t time);

  std::int64_t _closeTime, _resetTime;  // in seconds since the start
};
