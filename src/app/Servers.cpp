#include "app/Servers.hpp"

#include <stdexcept>

#include "app/Patch.hpp"
#include "engine/host/DeviceFacts.hpp"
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

// Matches of the player whom the game server knows.
static BattleWorld matchesOf(PlayerServer& game) {
  BattleWorld world = BattleWorldOf(Host<DataFolders>().Content);
  world.DescribePlayer = [&game, stranger = world.DescribePlayer](auto& player) {
    player.AIFlag ? stranger(player) : game.Describe(player);
  };
  world.Reward = [&game](auto& result, std::int32_t players) { game.EndMatch(result, players); };
  return world;
}

Servers::Servers()
    : _battles(matchesOf(_game)),
      _game(Host<DataFolders>().Content, Host<DataFolders>().Persistent / "player.json", _battles.Port(),
            _community.Port()),
      _accounts(Host<DataFolders>().Persistent / "accounts"),
      _store(prices(), Host<DataFolders>().Persistent / "purchases") {
  if (!PublishContent(_patches)) throw std::runtime_error("something is wrong with the content");
  _accounts.Announce({.GameUrl = _game.Url(),
                      .PatchUrl = _patches.Url(),
                      .Paid = [this](std::int64_t, const std::string& product) { _game.Deliver(product); }});
}
