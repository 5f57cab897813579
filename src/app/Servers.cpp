#include "app/Servers.hpp"

#include <filesystem>
#include <random>
#include <stdexcept>

#include "app/Patch.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/ParseText.hpp"
#include "peers/SampleBag.hpp"
#include "tables/rows/Shop.hpp"
#include "tables/text/ContentTable.hpp"

// What the goods of the game cost in a store.
static std::map<std::string, float> prices() {
  std::map<std::string, float> found;
  for (const auto& [index, product] : ContentTable<golf::TbMarketProduct>(Host<DataFolders>().Content)) {
    found[product->ProductName.OrEmpty()] = product->Price1;
  }
  return found;
}

// How many rooms there have been on this machine. The first one gets a random number, so that no two new players begin
// alike.
static std::uint32_t roomsBefore(const std::filesystem::path& count) {
  std::uint32_t rooms = std::random_device{}() % 1'000'000;
  ReadKept(count, [&](ByteView stored) { rooms = ParseNumber<std::uint32_t>(AsText(stored)); });
  return rooms;
}

// Runs matches for the players whom the game server knows. A player who finds nobody else plays against the rival.
BattleWorld Servers::matches(int pace) {
  BattleWorld world = BattleWorldOf(Host<DataFolders>().Content);
  world.DescribePlayer = [this, stranger = world.DescribePlayer](auto& player) {
    player.AIFlag ? stranger(player) : _game.Describe(player);
    // The rival plays with the clubs of whoever has asked for him: a match for that player on every tour.
    if (_rival.Is(player.UserUID)) GiveClubsOf(_host, player);
  };
  const std::filesystem::path count = DataFolders::OfUser().Persistent / "rooms";
  world.RoomsBefore = roomsBefore(count);
  world.DescribeRoom = [this, count, usual = world.DescribeRoom](auto& room) {
    const std::string rooms = std::to_string(room.ulGameRoomUID);
    Guarded("rooms", [&] { WriteFile(count, AsBytes(rooms)); });
    return _game.Describe(room, usual);
  };
  world.BeginMatch = [this](std::int64_t player, const auto& everybody) { _game.BeginMatch(player, everybody); };
  world.LeaveMatch = [this](std::int64_t player) { _game.LeaveMatch(player); };
  world.RecallMissions = [this](std::int64_t player, auto& room) { _game.RecallMissions(player, room); };
  world.EndShot = [this](std::int64_t player, const auto& shot) { _game.EndShot(player, shot); };
  world.EndHole = [this](std::int64_t player, std::int32_t overPar) { _game.EndHole(player, overPar); };
  world.Reward = [this](auto& result, std::int32_t players, std::int32_t sharing, std::int32_t hole) {
    _game.EndMatch(result, players, hole, sharing);
  };
  world.AddPrizes = [this](auto& result, std::int32_t players, std::int32_t sharing, const auto& room) {
    _game.AddPrizes(result, players, sharing, room.byGameMode, Number(room.byTourType));
  };
  world.TellFriends = [this](const auto& room) { _game.TellFriends(room); };
  world.RoomOfFriend = [this](std::int64_t player, const auto& wish) { return _game.RoomOfFriend(player, wish); };
  world.Invite = [this](const auto& room) {
    // The rival comes to every second match. In the others somebody else fills the place.
    if (room.ulGameRoomUID % 2 == 0) return false;
    if (const auto& players = room.arrPlayerInfo.OrEmpty(); !players.empty()) _host = players.front().OrEmpty();
    return _rival.Invite(Number(room.byGameMode), Number(room.byTourType), GateUrl());
  };
  world.AskGolfer = [this](const GolferTurn& turn) { return _golfers.Ask(turn); };
  world.Pace = pace;
  world.Patience = TimeSpan::FromSeconds(4);
  for (TimeSpan* const time : {&world.Courtesy, &world.Pause}) time->Ticks /= pace;
  return world;
}

Servers::Servers(int pace)
    : _rival(pace),
      _battles(matches(pace)),
      _game(Host<DataFolders>().Content, DataFolders::OfUser().Persistent / "players", _battles.Port(),
            _community.Port()),
      _accounts(DataFolders::OfUser().Persistent / "accounts"),
      _store(prices(), Host<DataFolders>().Persistent / "purchases") {
  if (ComponentKind::Find("DeveloperTools")) _game.GiveWhatIsAskedFor();
  if (!PublishContent(_patches)) throw std::runtime_error("something is wrong with the content");
  _game.Server().CheckLogins(
      [this](std::int64_t suid, std::uint32_t hash) { return _accounts.IsSignedIn(suid, hash); });
  _accounts.Announce({.GameUrl = _game.Url(), .PatchUrl = _patches.Url(), .Paid = [this](const auto&... order) {
                        _game.Deliver(order...);
                      }});
}

// Stops all servers before the first one is gone: they ask each other, on their own threads.
Servers::~Servers() {
  _battles.Stop();
  _game.Server().Stop();
  _accounts.Server().Stop();
}

void Servers::Silence(bool common, int answers) {
  for (int i = 0; i < answers; ++i) {
    common ? _accounts.Server().Spoil({.Hold = true}) : _game.Server().Spoil({.Hold = true});
  }
}

void Servers::BeLate(TimeSpan delay) {
  _accounts.Server().BeLate(delay);
  _game.Server().BeLate(delay);
}

std::string Servers::Asked() {
  std::string names;
  const auto questions = _game.Server().Questions();  // the server keeps the last hundred
  for (const auto& question : questions) {
    names += EnumName(question.Req.Protocol->ProtocolId) + " ";
    if (question.Req.Protocol.Get() == _told.Get()) names.clear();
  }
  if (!questions.empty()) _told = questions.back().Req.Protocol;
  return names;
}
