#include "gameclient/WebProcessors.hpp"

#include <set>

#include "battle/BattleClient.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/host/Host.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "sdk/WebClient.hpp"

using namespace PinewickGame;
using Exchange = Ptr<Pinewick::ReqAndRes>;

static const Callback<> restart = &StormleaUtil::RestartApp;
static const Callback<> goHome = [] { TheNetwork().MoveHomeScene(); };

// Requests without an answer. More may fail while the player reads: he is asked once, and then all of them go out
// again.
static PerRuntime<std::vector<Ptr<Protocol>>> unanswered;

static void askAgain(const Ptr<Protocol>& request) {
  if (!Host<GameHost>().HasPopups()) return;
  unanswered->push_back(request);
  if (unanswered->size() > 1) return;
  NetworkPopups::Retry(request->ProtocolId, [] {
    for (const auto& one : std::exchange(*unanswered, {})) TheNetwork().RequestProtocolToGameServer(*one, true, true);
  });
}

// Ends all connections, since somebody else plays this account now.
static void leaveAccount() {
  if (!Host<GameHost>().HasPopups()) return;  // the player couldn't be told why nothing goes on
  BattleClient::Instance().SetEnabled(false);
  TheNetwork().Enable(false);
  const auto common = Norvik::WebClient::GetInstance();
  if (common) common->SetEnabled(false);
  TheNetwork().StopAlivePing();
  NetworkPopups::AccountInUse([common] {
    if (common) common->SetEnabled(true);
    restart();
  });
}

// Nothing, and the player is told, when the server refused.
static Ptr<UserDataLoadRes> userData(const Exchange& exchange) {
  const auto answer = exchange->Res.As<UserDataLoadRes>();
  if (!answer || IsOk(answer->Result)) return answer;
  NetworkPopups::ProcessFail(ProtocolId::UserDataLoad, answer->Result, restart);
  return nullptr;
}

static void enterMatch(const Exchange& exchange, const Callback<>& whenItFails) {
  const auto answer = exchange->Res.As<BattleConnectRes>();
  const auto request = exchange->Req.Protocol.As<BattleConnectReq>();
  if (!answer || !request) return;
  answer->Reconnect ? TheNetwork().ReconnetToGameServer(*answer, whenItFails)
                    : TheNetwork().MatchToGameServer(*answer, *request, whenItFails);
}

namespace golf {

// --- Out of a match

// Requests that repeat by themselves, or that nobody waits for.
static bool failsQuietly(ProtocolId request) {
  static const std::set<ProtocolId> quiet{ProtocolId::FriendList,        ProtocolId::TourStarChestKeyRefresh,
                                          ProtocolId::ChoiceGolfBagSlot, ProtocolId::GetCommunityServerInfo,
                                          ProtocolId::GetClanChat,       ProtocolId::MessageAlarm};
  return quiet.contains(request);
}

static void showError(ProtocolId request, Result result) {
  if (result == Result::AuthenticationExpired) return leaveAccount();
  if (request == ProtocolId::Alive) return;
  if (request == ProtocolId::BattleConnect) return NetworkPopups::BattleLost(goHome);
  if (failsQuietly(request)) return;
  if (result == Result::SystemMaintenance) return NetworkPopups::Maintenance(restart);
  NetworkPopups::ConnectFail(request, restart);
}

void WebProcessorOutGame::WebPacketProcess(const Exchange& exchange) {
  const ProtocolId request = exchange->Req.Protocol->ProtocolId;
  if (exchange->Res->ProtocolId == ProtocolId::Error) return showError(request, exchange->Res->Result);
  if (request == ProtocolId::BattleConnect) return enterMatch(exchange, afterFailedMatch());
  if (request != ProtocolId::UserDataLoad) return;
  const auto answer = userData(exchange);
  if (!answer) return;
  TheUser().UpdateUserData(*answer);
  TheNetwork().WhenUserDataLoadReceiveNormal(answer);  // home is there even if the way back isn't
  // Whose line stands is on his way into that match: home asks for his data also while he waits for it.
  if (answer->Reconnect && !BattleClient::Instance().IsRunning()) TheNetwork().RequestBattleServerReconnect();
}

void WebProcessorOutGame::WebRetryFail(const Ptr<Protocol>& request) {
  if (!failsQuietly(request->ProtocolId)) askAgain(request);
}

Callback<> WebProcessorOutGame::afterFailedMatch() const { return goHome; }

// --- In a match and after it

// Tells first: a listener still sees the player's data as it was before.
static void tellThenUpdate(const Exchange& exchange) {
  const auto answer = userData(exchange);
  if (!answer) return;
  TheNetwork().WhenUserDataLoadReceiveNormal(answer);
  TheUser().UpdateUserData(*answer);
}

void WebProcessorGameScene::WebPacketProcess(const Exchange& exchange) {
  const ProtocolId request = exchange->Req.Protocol->ProtocolId;
  const bool isError = exchange->Res->ProtocolId == ProtocolId::Error;
  if (request == ProtocolId::UserDataLoad) {
    if (!isError) return tellThenUpdate(exchange);
    if (exchange->Res->Result == Result::AuthenticationExpired) leaveAccount();
  } else if (request == ProtocolId::BattleConnect) {
    if (isError) return NetworkPopups::ConnectFail(request, restart);
    const auto answer = exchange->Res.As<BattleConnectRes>();
    if (answer && answer->Reconnect) TheNetwork().ReconnetToGameServer(*answer, restart);
  }
}

// The match is over for this player.
static void leaveMatch() {
  Host<GameHost>().LeaveMatch();
  goHome();
}

void WebProcessorGameSceneReconnect::WebPacketProcess(const Exchange& exchange) {
  if (exchange->Res.As<UserDataLoadRes>()) {
    const auto answer = userData(exchange);
    if (!answer) return;
    if (answer->Reconnect) return TheNetwork().RequestBattleServerReconnect();
    return NetworkPopups::BattleLost([gold = answer->Gold] {
      TheUser().Gold = gold;
      leaveMatch();
    });
  }
  // The screen is covered until this answer leads on.
  const ProtocolId request = exchange->Req.Protocol->ProtocolId;
  if (request == ProtocolId::UserDataLoad) return showError(request, exchange->Res->Result);
  const auto match = exchange->Res.As<BattleConnectRes>();
  if (match && !match->Reconnect) NetworkPopups::BattleLost(leaveMatch);
  WebProcessorGameScene::WebPacketProcess(exchange);
}

void WebProcessorGameSceneReconnect::WebRetryFail(const Ptr<Protocol>& request) { askAgain(request); }

void WebProcessorResultScene::WebPacketProcess(const Exchange& exchange) {
  const ProtocolId request = exchange->Req.Protocol->ProtocolId;
  if (exchange->Res->ProtocolId != ProtocolId::Error) {
    if (request == ProtocolId::UserDataLoad) tellThenUpdate(exchange);
    if (request == ProtocolId::BattleConnect) enterMatch(exchange, goHome);
    return;
  }
  if (request == ProtocolId::Alive) return;
  if (request == ProtocolId::BattleConnect) return NetworkPopups::BattleLost(goHome);
  NetworkPopups::ConnectFail(request, restart);
}

void WebProcessorResultScene::WebRetryFail(const Ptr<Protocol>& request) {
  if (request->ProtocolId == ProtocolId::BattleConnect) askAgain(request);
}

}  // namespace golf
