/*
 * Reads and writes the records of players and clans as JSON, brings old player files up to date,
 * and gives access to the entries of a player's lists. Load and Save of both types share the two
 * templates below. Most lists are searched through entryOf, which adds what is missing, so even
 * asking for an entry can change the record. The references and pointers handed out lead into
 * vectors and hold only until such a vector grows.
 */
#include "peers/KeptPlayer.hpp"

#include <algorithm>
#include <ranges>

#include "engine/host/Files.hpp"
#include "engine/text/Json.hpp"
#include "engine/text/JsonReader.hpp"
#include "foundation/ZRGameModeExtension.hpp"

using namespace PinewickCommon;

template <class Record>
static Record load(const std::filesystem::path& file) {
  Record record;
  // The record is replaced only once the whole text has been parsed; until then it keeps the
  // defaults of its type.
  ReadKept(file, [&](ByteView stored) { record = FromJson<Record>(AsText(stored)); });
  return record;
}

template <class Record>
static void save(const Record& record, const std::filesystem::path& file) {
  // A record without a path lives in memory only.
  if (file.empty()) return;
  // The text is parsed again just to indent it. ordered_json keeps the members in the order of
  // ToJson, where plain json would sort them by name.
  const std::string text = nlohmann::ordered_json::parse(ToJson(record)).dump(2) + "\n";
  WriteKept(file, ByteView(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

KeptPlayer KeptPlayer::Load(const std::filesystem::path& file) {
  auto player = load<KeptPlayer>(file);
  // An old file has this package under a number that is now a pass.
  constexpr std::int32_t ballsOfAWeek = 1502, asItWas = 1501;
  for (KeptSubscription& kept : player.Subscriptions) {
    if (kept.Item == asItWas) kept.Item = ballsOfAWeek;
  }
  // Another old one tells of duels only among the last matches.
  if (!player.Duels.empty()) return player;
  // CountDuel builds streaks from the order of its calls, so the front match must be counted last.
  // A win in front of two losses against the same rival gives Won 1, Lost 2, WonInARow 1 and
  // LostInARow 0.
  for (const ProfileBattleHistory& match : player.Matches | std::views::reverse) {
    const auto& others = match.RoomPlayers.OrEmpty();
    const bool isDuel = IsOneVsOne(ZRGameMode(match.GameMode)) && others.size() == 1;
    if (isDuel) player.CountDuel(others.front(), match.Rank == 1);
  }
  return player;
}
void KeptPlayer::Save(const std::filesystem::path& file) const { save(*this, file); }
KeptClans KeptClans::Load(const std::filesystem::path& file) { return load<KeptClans>(file); }
void KeptClans::Save(const std::filesystem::path& file) const { save(*this, file); }

// Seen is read but not corrected here, so it must still hold the time of the clock that was ahead.
// A subscription bought later than Seen - seconds is moved back to that moment; an earlier one
// keeps its time.
void KeptPlayer::TurnBack(std::int64_t seconds) {
  std::vector<std::int64_t*> times{&NextKey, &PinLock, &NextClan, &NextGossip, &Competitions.Challenge.FreeTry};
  for (std::int64_t& chest : FreeChests) times.push_back(&chest);
  for (KeptWheel& wheel : Wheels) times.push_back(&wheel.NextVideo);
  for (KeptInvitation& one : Invitations) times.push_back(&one.Until);
  for (auto* const list : {&FreeRewards, &Purchases}) {
    for (KeptPurchases& one : *list) times.push_back(&one.Until);
  }
  for (std::int64_t* const time : times) {
    if (*time > seconds) *time -= seconds;  // 0 stands for no time, and stays
  }
  // What the player bought meanwhile lasts from now on.
  for (KeptSubscription& one : Subscriptions) one.Bought = std::min(one.Bought, Seen - seconds);
}

// Finds the entry whose member has this value, or adds a new one at the end.
template <class Entry, class Key>
static Entry& entryOf(std::vector<Entry>& list, Key Entry::*member, Key value) {
  const auto found = std::ranges::find(list, value, member);
  if (found != list.end()) return *found;
  list.emplace_back().*member = value;
  return list.back();
}

void KeptPlayer::CountDuel(std::int64_t rival, bool isWon, bool isTie) {
  // The entry is made before the tie is looked at, so a first duel that ends in a tie still adds
  // the rival, with all counts at 0.
  KeptDuels& duels = entryOf(Duels, &KeptDuels::Rival, rival);
  if (isTie) return;  // which counts for nobody
  ++(isWon ? duels.Won : duels.Lost);
  ++(isWon ? duels.WonInARow : duels.LostInARow);
  (isWon ? duels.LostInARow : duels.WonInARow) = 0;
}

UserItem& KeptPlayer::Item(std::int32_t index) {
  UserItem& item = entryOf(Inventory, &UserItem::ItemIdx, index);
  // An id of 0 marks an entry that entryOf has just added. It gets the highest id in the inventory
  // plus one: after 1, 2 and 5 comes 6, and the first item gets 1.
  if (item.ItemUID == 0) {
    for (const UserItem& other : Inventory) item.ItemUID = std::max(item.ItemUID, other.ItemUID);
    ++item.ItemUID;
    item.ItemLevel = 1;
  }
  return item;
}

// Unlike Item, this adds nothing: an unknown id gives null.
UserItem* KeptPlayer::FindItem(std::int64_t uid) {
  const auto found = std::ranges::find(Inventory, uid, &UserItem::ItemUID);
  return found == Inventory.end() ? nullptr : &*found;
}

TourTrophy& KeptPlayer::TrophyOf(std::int32_t tour) { return entryOf(Trophies, &TourTrophy::TourIdx, tour); }
std::int32_t KeptPlayer::TotalTrophy() const {
  std::int32_t total = 0;
  for (const TourTrophy& one : Trophies) total += one.Trophy;
  return total;
}
TourStar& KeptPlayer::StarOf(std::int32_t tour) { return entryOf(Stars, &TourStar::TourId, tour); }
KeptTicket& KeptPlayer::TicketOf(TicketKind kind) { return entryOf(Tickets, &KeptTicket::Kind, kind); }
KeptPurchases& KeptPlayer::PurchasesOf(std::int32_t shopItem) {
  return entryOf(Purchases, &KeptPurchases::Item, shopItem);
}

// Every setting is overwritten, and a text that is absent from the options becomes empty instead
// of keeping its old value.
void KeptClan::Take(const CreateClanParameter& options) {
  Icon = options.IconIndex.OrEmpty();
  Country = options.Country.OrEmpty();
  Notice = options.Notice.OrEmpty();
  Welcome = options.WelComeMent.OrEmpty();
  JoinType = Number(options.JoinType);
  JoinCondition = options.JoinCondition;
}

KeptMember* KeptClan::Find(std::int64_t player) {
  const auto found = std::ranges::find(Members, player, &KeptMember::Id);
  return found == Members.end() ? nullptr : &*found;
}
