/*
 * Leads the requests of the game and the calls of the battle server to the features, which share
 * one active player and one clan book. A request takes the lock, makes the asking player the
 * active one with serve() and runs within carryOut(), which saves what has changed or puts the old
 * state back. Calls that change a running match save with keep() alone, so that a failed save
 * doesn't undo what has been played. The lock isn't recursive, so nothing that runs under it may
 * call a public method that takes it.
 */
#include "peers/PlayerServer.hpp"

#include <stdexcept>
#include <utility>

#include "engine/text/Json.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameFeatures.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Matches.hpp"
#include "peers/game/Players.hpp"
#include "peers/game/Reception.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Connection.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

std::atomic<std::int64_t>& PlayerServer::StoppedAt = StoppedClock;

// The members are built in the order of their declaration, and each is handed earlier ones: the
// book needs the storage and the tables, the features need the player, the players and the book.
// Moving a line up can pass on an object that isn't built yet.
struct PlayerServer::Game {
  Game(const std::filesystem::path& content, std::filesystem::path players, std::uint16_t battlePort,
       std::uint16_t communityPort)
      : Storage(std::move(players)),
        Tables(content),
        Features{Player, Players, Book, battlePort},
        Matches(Player, Book, Features, battlePort),
        Reception(Player, Players, Book, Features, Matches, communityPort) {}

  ::Storage Storage;
  const GameTables Tables;
  ClanBook Book{Storage, Tables};
  ActivePlayer Player{Tables, Book};
  ::Players Players{Storage, Player, Book};
  GameFeatures Features;
  ::Matches Matches;
  ::Reception Reception;
};

PlayerServer::PlayerServer(const std::filesystem::path& content, std::filesystem::path players,
                           std::uint16_t battlePort, std::uint16_t communityPort)
    : _game(std::make_unique<Game>(content, std::move(players), battlePort, communityPort)) {
  // Loading comes before meetPlayer(), which completes whoever is active by then.
  _game->Players.Load();
  meetPlayer();
  GameRules rules = this->rules();
  _game->Features.Answer(rules);
  _game->Matches.Answer(rules);
  _game->Reception.Answer(rules);
  rules.On<HandshakeReq, HandshakeRes>([this](const auto&, auto& answer) {
    _server.GiveKey(answer);
    answer.Options.Emplace()["ShowGooglePlayReviewInGame"] = "1";  // there is no store here that asks for a rating
  });
}

// Stands here because Game is only declared in the header, and unique_ptr needs the whole type to
// delete it.
PlayerServer::~PlayerServer() = default;

void PlayerServer::GiveWhatIsAskedFor() {
  GameRules rules = this->rules();
  _game->Features.Gifts.GiveWhatIsAskedFor(rules);
}

// Returns a copy, since the player may change as soon as the lock is released.
KeptPlayer PlayerServer::Player() const {
  const std::scoped_lock lock(_lock);
  return _game->Player;
}
void PlayerServer::SetPlayer(KeptPlayer player) {
  const std::scoped_lock lock(_lock);
  _game->Player = std::move(player);
  meetPlayer();
}

// --- Who asks, and what is kept of him

GameRules PlayerServer::rules() {
  // serve() runs before carryOut() takes its copies. So the new time in Seen neither counts as a
  // change that needs the disk nor is taken back when the rule throws.
  return {_server, [this](std::int64_t player, const auto& rule) {
            const std::scoped_lock lock(_lock);
            serve(player);
            carryOut(rule);
          }};
}

void PlayerServer::carryOut(const std::function<void()>& change) {
  const KeptPlayer player = _game->Player;
  const KeptClans clans = _game->Book;
  // Remembers whether an earlier save had failed, and sets the flag anew so that it tells of this
  // change alone.
  const bool wasKept = std::exchange(_game->Storage.IsKept, true);
  try {
    change();
    if (ToJson<KeptPlayer>(_game->Player) != ToJson(player)) keep();  // requests that change nothing need no disk
    if (!_game->Storage.IsKept) throw std::runtime_error("what was asked for can't be kept");
    // Makes up for a save that failed earlier, even if this request changes nothing. It comes
    // after the check, so a disk that is still full doesn't refuse such a request.
    if (!wasKept) keep();
  } catch (...) {
    _game->Player = player;
    _game->Book = clans;
    throw;
  }
}

void PlayerServer::serve(std::int64_t player) {
  _game->Features.ClanLeague.TurnSeason();
  KeptPlayer& active = _game->Player;
  // 0 names nobody and leaves the active player in place.
  if (player != 0 && player != active.Id) {
    _game->Players.Activate(player);
    meetPlayer();
    // Needs the new player to be active already, as it takes no id. A stake in a match that still
    // runs is left alone.
    if (!_game->Matches.IsPlaying(player)) _game->Matches.ReturnStake();
  }
  // A player who was seen in the future: the clock was ahead and is right again.
  if (active.Seen > now()) active.TurnBack(active.Seen - now());
  // Lets the next call notice a clock that went back: with Seen at 1000 and now() at 400, the
  // player is turned back by 600 seconds.
  active.Seen = now();
}

void PlayerServer::meetPlayer() {
  KeptPlayer& active = _game->Player;
  if (active.Inventory.empty()) _game->Features.Bags.EquipNewPlayer();
  // One second ago, so that the competitions have begun already when the rules compare times.
  if (active.Competitions.Begun <= 0) active.Competitions.Begun = now() - 1;
  if (active.Clan.Id != 0) _game->Book.TakeFrom(active);
}

void PlayerServer::keep() {
  const KeptPlayer& active = _game->Player;
  if (active.Id != 0) _game->Storage.Keep("players", active, _game->Storage.Player(active.Id));
}

void PlayerServer::Deliver(std::int64_t player, const std::string& productId, const std::string& order) {
  const std::scoped_lock lock(_lock);
  serve(player);
  // A delivery comes without a request, so it takes the same three steps as rules() by itself. It
  // throws when the goods can't be saved.
  carryOut([&] { _game->Features.Shop.Deliver(productId, order); });
}

// --- What the battle server tells and asks

void PlayerServer::Describe(PinewickRTNetClass::ZRPlayerInfo& player) {
  const std::scoped_lock lock(_lock);
  serve(player.UserUID);
  _game->Matches.Describe(player);
}

BattleWorld::Rules PlayerServer::Describe(PinewickRTNetClass::RsGameRoomInfo& room, const RoomRules& usual) {
  Matches::Terms terms;
  {
    const std::scoped_lock lock(_lock);
    if (!room.arrPlayerInfo.OrEmpty().empty()) serve(room.arrPlayerInfo->front().OrEmpty().UserUID);
    terms = _game->Matches.Describe(room);
  }
  // The usual rules are asked for without the lock, as they are the caller's code. The terms were
  // copied out before and are applied last, so they overrule the usual ones.
  BattleWorld::Rules rules = usual(room);
  terms.Change(rules);
  return rules;
}

void PlayerServer::BeginMatch(std::int64_t player, const std::vector<std::int64_t>& everybody) {
  const std::scoped_lock lock(_lock);
  serve(player);
  _game->Matches.Begin(player, everybody);
  keep();
}

void PlayerServer::LeaveMatch(std::int64_t player) {
  const std::scoped_lock lock(_lock);
  // Asked before serve(), so that somebody without a match doesn't become the active player.
  if (!_game->Matches.IsPlaying(player)) return;
  serve(player);
  _game->Matches.Leave(player);
  keep();
}

void PlayerServer::RecallMissions(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo& room) {
  const std::scoped_lock lock(_lock);
  _game->Matches.RecallMissions(player, room);
}

void PlayerServer::EndShot(std::int64_t player, const BattleWorld::Shot& shot) {
  const std::scoped_lock lock(_lock);
  serve(player);
  _game->Matches.EndShot(player, shot);
  keep();
}

void PlayerServer::EndHole(std::int64_t player, std::int32_t overPar) {
  const std::scoped_lock lock(_lock);
  serve(player);
  if (_game->Matches.EndHole(player, overPar)) keep();
}

void PlayerServer::AddPrizes(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t sharing,
                             ZRGameMode mode, std::int32_t tour) const {
  _game->Matches.AddPrizes(result, players, sharing, mode, tour);
}

void PlayerServer::EndMatch(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t hole,
                            std::int32_t sharing) {
  const std::scoped_lock lock(_lock);
  serve(result.UID);
  _game->Matches.End(result, players, hole, sharing);
  keep();
}

void PlayerServer::TellFriends(const PinewickRTNetClass::RsGameRoomInfo& room) {
  const std::scoped_lock lock(_lock);
  _game->Features.Friends.HearOf(room);
}

std::uint64_t PlayerServer::RoomOfFriend(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish) {
  const std::scoped_lock lock(_lock);
  const FriendRoom* const room = _game->Features.Friends.RoomFor(player, wish);
  // Without a room the active player stays who he was; serve() comes only after this.
  if (!room) return 0;
  serve(player);
  _game->Player.Tour = room->TourId;
  keep();
  return room->RoomId;
}
