/*
 * Keeps the player for whom the rules now run in the shared ActivePlayer, and the others in
 * _others, into which Find reads their files when they are first asked for. Activate swaps the
 * two, so a player is in one place at a time and a pointer from Find holds only until the next
 * Activate. Everybody and Begun see only who is in memory, so Load has to come before them if all
 * players are to count.
 */
#include "peers/game/Players.hpp"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "engine/host/Files.hpp"
#include "engine/text/ParseText.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

Players::Players(Storage& storage, ActivePlayer& player, ClanBook& book)
    : _storage(storage), _player(player), _book(book) {}

void Players::Load() {
  if (_storage.Folder().empty()) return;
  for (const auto& file : std::filesystem::directory_iterator(_storage.Folder())) {
    // Called only to fill _others; a name that is no number gives 0, for which nothing is read.
    Find(TryParseNumber<std::int64_t>(file.path().stem().string()).ValueOr(0));
  }
}

void Players::Activate(std::int64_t player) {
  KeptPlayer& active = _player;
  // Only the KeptPlayer part is moved out and left empty, so a player found neither in memory nor
  // on disk starts from defaults, and references to _player stay good.
  if (const std::int64_t last = active.Id; last != 0) _others[last] = std::exchange(active, {});
  if (auto known = _others.extract(player)) {
    active = std::move(known.mapped());
  } else if (const auto file = _storage.Player(player); std::filesystem::exists(file)) {
    active = KeptPlayer::Load(file);
  } else if (IsSetAside(file)) {
    _player.Post({0, MailBoxTab::Normal, "LOST", 0, 0, 0, now() + 30 * Day});
  }
  active.Id = player;
}

KeptPlayer* Players::Find(std::int64_t player) {
  if (player == _player.Id) return &_player;
  const auto known = _others.find(player);
  if (known != _others.end()) return &known->second;
  const std::filesystem::path file = _storage.Player(player);
  if (player == 0 || file.empty() || !std::filesystem::exists(file)) return nullptr;
  KeptPlayer kept = KeptPlayer::Load(file);
  // A file that yields Id 0 is not kept, so the next call reads it again.
  return kept.Id == 0 ? nullptr : &(_others[player] = std::move(kept));
}

bool Players::IsKnown(std::int64_t player) { return Neighbour::Find(player) || Find(player); }

void Players::Save(std::int64_t player) { Find(player)->Save(_storage.Player(player)); }

std::vector<const KeptPlayer*> Players::Everybody() const {
  std::vector<const KeptPlayer*> players{&_player};
  for (const auto& [id, one] : _others) players.push_back(&one);
  return players;
}

UserSocialDetail Players::CardOf(std::int64_t player) {
  const Neighbour* neighbour = Neighbour::Find(player);
  UserSocialDetail card = neighbour ? neighbour->Card() : UserSocialDetail();
  if (!card.ClanInfo) card.ClanInfo = _book.CardOf(player);
  if (neighbour) {
    const auto clan = std::ranges::find(_book.Clans, neighbour->Clan, &KeptClan::Id);
    if (clan != _book.Clans.end() && clan->League != 0) card.ClanInfo->LeagueGrade = clan->League;
    return card;
  }
  card.Suid = player;
  const KeptPlayer* const known = Find(player);
  if (!known) return card;
  card.Nickname = known->Nickname;
  card.PhotoUrl = known->PhotoUrl;
  card.Nation = known->Country;
  card.PhotoFrameId = known->Frame;
  card.Trophy = known->TotalTrophy();
  return card;
}

void Players::Hear(PlayState state) { _signs[_player.Id] = {state, now()}; }

std::int32_t Players::StateOf(std::int64_t player) const {
  if (const Neighbour* neighbour = Neighbour::Find(player)) return neighbour->PlayState;
  constexpr std::int64_t longestSilence = 20;
  const auto sign = _signs.find(player);
  // A sign of life at second 100 still counts at 120; from 121 on the state is 0.
  return sign == _signs.end() || now() - sign->second.Time > longestSilence ? 0 : Number(sign->second.State);
}

std::int64_t Players::Begun() const {
  std::int64_t first = std::min(_player.Competitions.Begun, now());  // the player's clock may have been set back since
  for (const auto& [id, one] : _others) {
    // A Begun of 0 is passed over, as it would win over every real start.
    if (one.Competitions.Begun > 0) first = std::min(first, one.Competitions.Begun);
  }
  return first;
}

// The week of Begun() is season 2 and the next one 3, whichever weekday it began on.
std::int32_t Players::WeeklySeason() const { return std::int32_t(weekOf(now()) - weekOf(Begun())) + 2; }
