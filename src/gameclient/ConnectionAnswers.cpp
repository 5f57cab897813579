#include "battle/VedivNorvikNetwork.hpp"
#include "engine/Runtime.hpp"
#include "engine/Tasks.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/social/CommuicationPacketHandler.hpp"

using namespace PinewickGame;

static const AnswerHandler<ShortUserDataLoadRes> shortUserData([](const auto& answer, const auto&) {
  ClientNetworkManager::Instance().WhenShortUserData.Raise(answer);
});

static const PlainAnswer<BattleResultLoadRes> battleResult(&ClientNetworkManager::WhenReceiveBattleResultLoadRes);

// The server that tells of friends and clan mates. It may not be up yet.
static const AnswerHandler<GetCommunityServerInfoRes> communityServer([](const auto& answer, const auto&) {
  const Ref<VedivNorvikNetwork>& community = VedivNorvikNetwork::Instance();
  if (!community) return;
  const bool isThere = community->connect(Number(answer->Result), answer->Address.OrEmpty(), answer->Port, [] {
    static Subscription askAgain;
    askAgain = After(2, &ClientNetworkManager::SendGetCommunityServer);
  });
  if (!isThere) return;
  community->SetExternalPacketHandler(
      [](const auto& messages) { CommuicationPacketHandler::Instance().OnPacketRecieved(messages); });
});
