/*
 * Decides when a player is offered gold after a match, and sends his purchase. The constructor
 * listens for the end of a match, for leaving the room, for the shop's products and for the reply
 * to a purchase. A loss or a leave runs offer(), which checks mode, waiting time and tour, picks
 * the item and queues the popup. A successful purchase takes the item away and sets a new waiting
 * time.
 */
#include "screens/shop/SpecialGoldViewModel.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/game/Shop.hpp"
#include "round/SceneGame.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopPackagePopupContoller.hpp"
#include "screens/shop/SpecialGoldRecord.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(SpecialGoldViewModel)

using PinewickRTNetClass::GOLF_DATA_ID;
using PinewickRTNetClass::NtEndGame;
using namespace PinewickGame;

// The fee of the match that is played.
static std::int32_t entryFee() {
  const MatchManager& match = TheMatch();
  // A tour and mode without a fee in the tables count as free.
  return TheTables().EntryFeeDataEx.Find(match.tourIdx, match.GetGameMode()).ValueOr(0);
}

static std::vector<std::int32_t> toursWithOffer() {
  const auto mode = TheTables().ModeDatas.Find(1);
  return mode ? TbModeEx::GetTourList(*mode) : std::vector<std::int32_t>();
}

SpecialGoldViewModel::SpecialGoldViewModel() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  const auto game = scenes ? scenes->GetScene<SceneGame>(SCENE_TYPE::GAME) : nullptr;
  const auto result = scenes ? scenes->GetScene<SceneResult>(SCENE_TYPE::RESULT) : nullptr;
  // Without both scenes nothing is subscribed and the record isn't begun.
  if (!game || !result) return;
  _events += game->WhenProcessPacket.Subscribe([this, result](GOLF_DATA_ID packet) {
    // The event carries just the id of the packet; its content is fetched from the result scene.
    if (packet == NtEndGame::Id) whenEnded(result->EndGamePacket());
  });
  _events += TheMatch().WhenReceiveRsLeaveGameRoom.Subscribe([this](const auto&) { offer(); });
  const auto count = [this](std::int32_t resetSeconds, std::int32_t purchases) {
    // The server sends a span, which becomes a point on the local clock: 3600 seconds that arrive
    // at second 500 give 4100.
    _resetTime = Time::SinceStart() + resetSeconds;
    _purchaseCount = purchases;
  };
  _events += TheNetwork().WhenReceiveShopProducts.Subscribe(
      [count](const auto& answer) { count(answer->SpecialGoldResetSec, answer->SpecialGoldPurchaseCount); });
  _events += Replies<ShopSpecialGoldBuyRes>().Subscribe([this, count](const auto& reply) {
    if (!reply.IsOk()) return;
    count(reply.Message->ResetSec, reply.Message->PurchaseCount);
    ShopData = nullptr;
    tbShop = nullptr;
    // With the flag down again, a later loss can queue the popup once more.
    IsAllInPackageOn = _isQueued = false;
    SpecialGoldRecord::KeepPurchase();
  });
  SpecialGoldRecord::Begin(TheUser().UID(), toursWithOffer());
}

void SpecialGoldViewModel::Dispose() {
  ShopBuyModel::Dispose();
  _events.Clear();
}

// --- When there is one

void SpecialGoldViewModel::whenEnded(const Ptr<NtEndGame>& end) {
  if (!end || !end->bReward || !IsSpecialGold(TheMatch().GetGameMode())) return;
  hasWon(*end) ? SpecialGoldRecord::KeepWin(toursWithOffer()) : offer();
}

// Whether the player has won his fee back. A match without results, or on a tour that isn't known, is no loss.
bool SpecialGoldViewModel::hasWon(const NtEndGame& end) const {
  const auto tours = TheTables().TourDatas();
  if (!end.gameResults || !tours || !FindRow(*tours, TheMatch().tourIdx)) return true;
  const auto results = Present(end.gameResults);
  const std::int64_t player = TheUser().UID();
  const auto own = std::ranges::find(results, player, &PinewickRTNetClass::ZRGameResult::UID);
  // With a fee of 500, a reward of 500 is a win and 499 a loss. A player who isn't among the
  // results has lost.
  return own != results.end() && own->RewardGold >= entryFee();
}

bool SpecialGoldViewModel::mayBuy() {
  // The start value 0 counts as past, so the offer is open until the server names a waiting time.
  if (_resetTime <= Time::SinceStart()) return true;
  const auto balance = TheTables().TbBalance();
  // While the time runs, the player must have less gold than the fee and must not have bought more
  // often than the table allows. Without the balance table the answer is no.
  IsAllInPackageOn = balance && TheUser().Gold < entryFee() && _purchaseCount <= balance->ALL_IN_PACKAGE_MAX_COUNT;
  return IsAllInPackageOn;
}

void SpecialGoldViewModel::offer() {
  const MatchManager& match = TheMatch();
  if (!IsSpecialGold(match.GetGameMode()) || !mayBuy()) return;
  const std::vector<std::int32_t> tours = toursWithOffer();
  if (std::ranges::count(tours, match.tourIdx) == 0) return;
  // Reached only after the checks above, but before the search, so the loss is kept even when no
  // item is on sale for the tour.
  SpecialGoldRecord::KeepLoss(match.tourIdx, tours);
  ShopData = nullptr;
  for (const auto& item : ShopGoods::OnSale(PinewickCommon::ShopCategory::SpecialGold)) {
    // The first item for the tour is taken; later ones don't replace it.
    if (!ShopData && item->DisplayUnlockTour() == match.tourIdx) ShopData = item;
  }
  tbShop = ShopData ? ShopData->TbShop : nullptr;
  // The order matters: without an item the exchange isn't reached, so the flag stays down for the
  // next loss. Once the flag is up, another loss renews the item but doesn't queue a second popup.
  if (!ShopData || std::exchange(_isQueued, true)) return;
  ShopPackagePopupContoller::Instance().Enqueue(ShopPackagePopupContoller::Offer::SpecialGold);
}

// A player who can't pay finds the offer again unless he goes to the shop.
void SpecialGoldViewModel::OnClickBuyButton() {
  const Ptr<golf::TbShop> row = tbShop;
  const auto close = [this] { SetVisible(false); };
  // A failed check returns before close(), so the popup stays unless the check itself runs the
  // closure it was given.
  if (row && !ShopConfirmPopupViewModel::CheckCurrency(PriceType(row->PriceType), row->PriceValue, close)) return;
  if (row) buy(*row);
  close();
}

void SpecialGoldViewModel::buy(const golf::TbShop& row) {
  ShopSpecialGoldBuyReq request;
  request.ShopIdx = row.ShopIdX;
  TheNetwork().RequestProtocolToGameServer(request);
}
