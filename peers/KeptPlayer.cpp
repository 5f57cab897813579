#include "peers/KeptPlayer.hpp"

#include <algorithm>

#include "engine/host/Files.hpp"
#include "engine/text/Json.hpp"
#include "engine/text/JsonReader.hpp"

using namespace PinewickCommon;

KeptPlayer KeptPlayer::Load(const std::filesystem::path& file) {
  if (!std::filesystem::exists(file)) return {};
  auto player = FromJson<KeptPlayer>(AsText(ReadFile(file)));
  constexpr std::int32_t ballsOfAWeek = 1502, asItWas = 1501;  // which is a pass now
  for (KeptSubscription& kept : player.Subscriptions) {
    if (kept.Item == asItWas) kept.Item = ballsOfAWeek;
  }
  return player;
}

void KeptPlayer::Save(const std::filesystem::path& file) const {
  if (file.empty()) return;
  const std::string text = nlohmann::ordered_json::parse(ToJson(*this)).dump(2) + "\n";
  WriteFile(file, ByteView(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

// The entry whose member has this value; a new one at the end when there is none.
template <class Entry, class Key>
static Entry& entryOf(std::vector<Entry>& list, Key Entry::*member, Key value) {
  const auto found = std::ranges::find(list, value, member);
  if (found != list.end()) return *found;
  list.emplace_back().*member = value;
  return list.back();
}

UserItem& KeptPlayer::Item(std::int32_t index) {
  UserItem& item = entryOf(Inventory, &UserItem::ItemIdx, index);
  if (item.ItemUID == 0) {
    for (const UserItem& other : Inventory) item.ItemUID = std::max(item.ItemUID, other.ItemUID);
    ++item.ItemUID;
    item.ItemLevel = 1;
  }
  return item;
}

UserItem* KeptPlayer::FindItem(std::int64_t uid) {
  const auto found = std::ranges::find(Inventory, uid, &UserItem::ItemUID);
  return found == Inventory.end() ? nullptr : &*found;
}

TourTrophy& KeptPlayer::TrophyOf(std::int32_t tour) { return entryOf(Trophies, &TourTrophy::TourIdx, tour); }
TourStar& KeptPlayer::StarOf(std::int32_t tour) { return entryOf(Stars, &TourStar::TourId, tour); }
KeptTicket& KeptPlayer::TicketOf(TicketKind kind) { return entryOf(Tickets, &KeptTicket::Kind, kind); }
KeptPurchases& KeptPlayer::PurchasesOf(std::int32_t shopItem) {
  return entryOf(Purchases, &KeptPurchases::Item, shopItem);
}

void KeptClan::Take(const CreateClanParameter& options) {
  Icon = options.IconIndex.OrEmpty();
  Country = options.Country.OrEmpty();
  Notice = options.Notice.OrEmpty();
  Welcome = options.WelComeMent.OrEmpty();
  JoinType = Number(options.JoinType);
  JoinCondition = options.JoinCondition;
}
