/*
 * Keeps which club lies in which bag, which bag is in use and which ball is chosen, in step with
 * the server. Full states from several answers come together in update, which rebuilds the bags; a
 * change of a single club goes through setClub. Bags count from 0 here and from 1 on the wire, so
 * indices are converted at that border. A uid of 0 marks a place whose club isn't known, and a
 * clan bag with such a place makes the model ask the server for the bags.
 */
#include "screens/bag/EquipModel.hpp"

#include <algorithm>
#include <set>

#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "serialization/Codec.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

LASTING_MODEL(EquipModel)

using PinewickCommon::GolfBagItem;
using PinewickCommon::UserItem;

namespace {

// Bags are counted from 1 on the wire, and two counts travel in one number: 21 is one own bag and two of the clan.
int bagOf(std::int32_t number) { return std::clamp(number, 1, EquipModel::AllBags) - 1; }
std::int32_t ownBagsIn(std::int32_t slotCount) { return slotCount % 10; }
std::int32_t clanBagsIn(std::int32_t slotCount) { return slotCount / 10; }

// A bag with a place for each type of which there is a basic club.
EquipModel::Bag emptyBag() {
  // The places made here decide which types a bag can hold: setClub and clubsOf skip a type that
  // has no place.
  EquipModel::Bag bag;
  if (const auto clubs = TheTables().ClubDatas()) {
    for (const auto& [index, club] : *clubs) {
      if (club->IsBasicItem()) bag.Add(club->ClubType, 0);
    }
  }
  return bag;
}

// The clubs of all bags. Where the server names no club of a type for a bag, the bag holds the basic one; a bag that
// the server doesn't name at all stays empty.
EquipModel::Bags clubsOf(const std::vector<GolfBagItem>& items, const std::vector<UserItem>& inventory) {
  // The inventory is read first, because the bags need both the set of owned uids and the uids of
  // the basic clubs.
  std::set<std::int64_t> owned;
  EquipModel::Bag basic = emptyBag();
  for (const UserItem& item : inventory) {
    owned.insert(item.ItemUID);
    const Ptr<TbClubEx> club = TheTables().ClubDatas.Find(item.ItemIdx);
    if (club && club->IsBasicItem()) basic[club->ClubType] = item.ItemUID;
  }

  EquipModel::Bags bags;
  bags.fill(emptyBag());
  std::set<int> named;
  for (const GolfBagItem& item : items) {
    if (item.BagIndex < 1 || item.BagIndex > EquipModel::AllBags) continue;
    EquipModel::Bag& bag = bags[std::size_t(item.BagIndex - 1)];
    // True only for the first item of a bag, which then starts from the basic clubs. Doing this
    // for each item would wipe out the clubs placed before it.
    if (named.insert(item.BagIndex).second) bag = basic;
    // A uid that isn't in the inventory is stored as 0, even over a basic club, and so counts as
    // unknown.
    if (std::int64_t* place = bag.Find(EquipModel::CLUB_TYPE(item.ClubType))) {
      *place = owned.contains(item.ItemUID) ? item.ItemUID : 0;
    }
  }
  return bags;
}

}  // namespace

EquipModel::EquipModel() : _ball(TbBallEx::defaultBallIdx) {
  // The places have to exist before the first answer, or setClub would drop its club.
  _bags.fill(emptyBag());
  ClientNetworkManager& network = TheNetwork();
  _subscriptions += network.WhenSetGolfBagClub.Subscribe([this](const Maybe<GolfBagItem>& item) {
    if (item && item->BagIndex >= 1 && item->BagIndex <= AllBags) {
      setClub(item->BagIndex - 1, CLUB_TYPE(item->ClubType), item->ItemUID);
    }
  });
  _subscriptions += network.WhenReceiveChoiceBallRes.Subscribe([this](const auto& answer) { _ball = answer->BallIdx; });
  // EquipIndex may already show the bag that was asked for. A good reply confirms it with the
  // server's number, and a refusal goes back to the bag remembered by OnTogglePointerUp.
  _subscriptions += Replies<PinewickGame::ChoiceGolfBagSlotRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) {
      EquipIndex = bagOf(reply.Message->GolfBagSlot);
    } else if (_previousBag >= 0) {
      EquipIndex = _previousBag;
    }
  });
  _subscriptions += Replies<PinewickGame::GetBagStateRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) onBagState(*reply.Message);
  });
  _subscriptions += network.WhenReceiveShopProductBuy.Subscribe([this](const auto& answer) {
    // Only the purchase of a bag matters here; its additional info holds a whole encoded bag
    // state, which is handled like the answer to a request.
    if (answer->ShopIdx != PersonalUserData::BagShopIndex || !answer->AdditionalInfo) return;
    onBagState(Decode<Maybe<PinewickGame::GetBagStateRes>>(*answer->AdditionalInfo).OrEmpty());
  });
  _subscriptions += network.WhenUpdateUserData.Subscribe([this](const auto& answer) {
    const std::int32_t clanBags = answer->GolfBagSlot ? clanBagsIn(answer->GolfBagSlot->SlotCount) : 0;
    update(answer->GolfBag, answer->GolfBagSlot, clanBags, answer->Inventory, answer->ChoiceBall);
  });
  // Fills the model before it listens to ClanSlot, since onClanBagsChanged compares the new count
  // with _clanBags.
  UpdateUserData();
  _subscriptions += TheUser().ClanSlot.Subscribe([this](std::int32_t count) { onClanBagsChanged(count); });
}
EquipModel::~EquipModel() = default;

bool EquipModel::IsScrewUnlock() const {
  constexpr std::int32_t lastTourWithout = 11;
  // Tour 11 still gives false, and 12 is the first that gives true.
  return TheUser().GetMaxUnLockTour() > lastTourWithout;
}

// --- Filling

void EquipModel::UpdateUserData() {
  const PersonalUserData& user = TheUser();
  update(user.GolfBag, user.BagSlot(), user.ClanSlot, user.Inventory, user.ChoiceBall);
}

void EquipModel::update(const BagItems& bagItems, const Maybe<PinewickCommon::GolfBagSlot>& slot, std::int32_t clanBags,
                        const Inventory& inventory, std::int32_t ball) {
  // Without a slot the number of own bags and the bag in use stay as they were, while the clan
  // bags and the ball are still taken over.
  if (slot) _ownBags = std::int16_t(ownBagsIn(slot->SlotCount));
  _clanBags = std::int16_t(clanBags);
  // Both are needed: with bag items but no inventory, every named club would count as not owned
  // and become 0.
  if (bagItems && inventory) {
    _bags = clubsOf(Present(bagItems), Present(inventory));
    // Walks a copy, so that a listener that changes the bag can't disturb the loop. The signal is
    // raised for each known club, whether it changed or not.
    for (const auto& [type, uid] : Bag(CurrentEquipClubUids())) {
      if (uid != 0) WhenClubChanged.Raise(type, uid);
    }
  }
  if (slot) EquipIndex = bagOf(slot->SelectedSlot);
  _ball = ball;
}

void EquipModel::onBagState(const PinewickGame::GetBagStateRes& answer) {
  const auto& slot = answer.GolfBagSlot;
  // A state without a slot or with a count of 0 is ignored as a whole, so it can't close all bags.
  if (!slot || slot->SlotCount == 0) return;
  const Ptr<BagViewModel> bag = TheModels().SafeResolve<BagViewModel>();
  // Bag states bring no inventory of their own, so the items come from BagViewModel.
  update(answer.GolfBagItems, slot, clanBagsIn(slot->SlotCount), bag->AllItems(), TheUser().ChoiceBall);
}

void EquipModel::onClanBagsChanged(std::int32_t count) {
  if (count != _clanBags) UpdateUserData();
  // The clan bags lie behind the three own ones: a count of 1 gives an end of 4, so only bag 3 is
  // looked at. The count is capped at AllBags, and the max below keeps the range from running
  // backwards for a negative count.
  const int end = std::min(OwnBags + count, AllBags);
  const bool isAnyUnknown = std::any_of(_bags.begin() + OwnBags, _bags.begin() + std::max(end, OwnBags), [](auto& bag) {
    return std::any_of(bag.begin(), bag.end(), [](auto& place) { return place.Value == 0; });
  });
  // One unknown place in any open clan bag is enough to ask for the state of all bags.
  if (isAnyUnknown) TheNetwork().RequestOnce(PinewickGame::GetBagStateReq());
}

// --- Changes

void EquipModel::setClub(int bag, CLUB_TYPE type, std::int64_t uid) {
  std::int64_t* place = _bags[std::size_t(bag)].Find(type);
  // Stores the uid and compares it with the old one in a single step, so a repeated answer raises
  // nothing.
  if (!place || std::exchange(*place, uid) == uid) return;
  // Clubs of other bags are stored without a signal, since listeners follow only the bag in use.
  if (bag == EquipIndex) WhenClubChanged.Raise(type, uid);
}

void EquipModel::OnTogglePointerUp(int index, int prevIndex) {
  // No request is sent for the same bag, for a closed one, or when no switch was on before.
  if (index == prevIndex || prevIndex < 0 || !IsOpen(index)) return;
  // Has to be kept before asking, as the way back if the server refuses.
  _previousBag = prevIndex;
  PinewickGame::ChoiceGolfBagSlotReq request;
  // The first clan bag, index 3, is sent as 4.
  request.GolfBagSlot = index + 1;
  TheNetwork().RequestProtocolToGameServer(request);
}
