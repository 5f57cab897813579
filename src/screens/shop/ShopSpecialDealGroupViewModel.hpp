#pragma once

#include "engine/Callback.hpp"
#include "engine/Ptr.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/ShopRecords.hpp"
#include "ui/Countdown.hpp"
#include "ui/TapGuard.hpp"
#include "ui/ViewModel.hpp"

namespace golf {
struct TbShop;
}

// The deals of the day. The server deals new ones when their time is over, or at once for gems.
class ShopSpecialDealGroupViewModel : public ViewModel {
 public:
  ShopSpecialDealGroupViewModel();

  // Tells a player who has too few gems, or too little gold, and offers those of the shop. Before it leads there,
  // `leave` can close what is open. Once a match begins, nothing leads there any more.
  static void PopupNotEnoughGem(Callback<> leave = {});
  static void PopupNotEnoughGold(Callback<> leave = {});

  Maybe<PinewickGame::ShopSpecialDealInfo> SpecialDealInfo;  // none before the server has told of the deals
  Signal<> WhenReceiveSpecialDealInfo;
  Signal<> WhenUpdateShopSpecialDealItem;       // one of the deals was bought
  Property<std::int32_t> WhenResetTimeChanged;  // seconds

  std::int32_t ResetGemCost() const;  // the price of new deals
  void ResetReq();
  // Opens the popup that fits the goods of a deal. The popup closes when there are other deals.
  void OnItemClick(const Ptr<golf::TbShop>& row, const Reward& reward);

  void Dispose() override { _answers.Clear(); }

 private:
  void take(const Maybe<PinewickGame::ShopSpecialDealInfo>& info);
  void update(const PinewickGame::ShopSpecialDealItem& item);

  TapGuard _resets{1};  // a second tap would pay for yet other deals, while these are only being dealt
  Ptr<ViewModel> _popup;
  Countdown _reset;
  Subscriptions _answers;
};
