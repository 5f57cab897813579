#include "app/Servers.hpp"

#include <stdexcept>

#include "app/Patch.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/UserData.hpp"
#include "tables/rows/Shop.hpp"
#include "tables/text/TableText.hpp"

// What the goods of the game cost in a store.
static std::map<std::string, float> prices() {
  constexpr const char* file = golf::TbMarketProduct::File;
  const auto path = Host<DataFolders>().Content / "bundles/Default/data_bundle" / (std::string(file) + ".txt");
  TableProblems problems;
  const TableText text = ReadTableText(file, AsText(ReadFile(path)), false, problems);
  std::map<std::string, float> found;
  for (const auto& [index, product] : TableOfText<golf::TbMarketProduct>(text, problems)) {
    found[product->ProductName.OrEmpty()] = product->Price1;
  }
  return found;
}

Servers::Servers()
    : _accounts(Host<DataFolders>().Persistent / "accounts"),
      _store(prices(), Host<DataFolders>().Persistent / "purchases") {
  if (!PublishContent(_patches)) throw std::runtime_error("something is wrong with the content");
  answerPlayer();
  _accounts.Announce({.GameUrl = _game.Url(), .PatchUrl = _patches.Url()});
}

void Servers::answerPlayer() {
  using namespace PinewickGame;
  _game.On<HandshakeReq>([this](const auto&) {
    const auto answer = Ptr<HandshakeRes>::Make();
    _game.GiveKey(*answer);
    return answer;
  });
  _game.On<AliveReq>([](const auto&) { return Ptr<AliveRes>::Make(); });
  _game.On<ShortUserDataLoadReq>([](const auto&) {
    const auto answer = Ptr<ShortUserDataLoadRes>::Make();
    answer->ProtocolId = ProtocolId::ShortUserDataLoad;
    answer->ClientBitFlags = Number(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
    return answer;
  });
  _game.On<UserDataLoadReq>([](const auto&) { return Ptr<UserDataLoadRes>::Make(); });
}
