/*
 * Checks whether a player may enter a match, asks the game server for one, and turns the answer
 * into a started match or a popup. The request methods fill a BattleConnectReq and send it through
 * RequestProtocolToGameServer; MatchToGameServer and ReconnetToGameServer take what comes back.
 * They share gameMode, which has to be set before requestMatch reads it, and
 * _isConnectingToBattleServer, which release() in ClientNetworkManager.cpp lowers once a
 * BattleConnect request has ended.
 */
#include <limits>

#include "battle/PacketProxy.hpp"
#include "engine/Scenes.hpp"
#include "engine/host/Host.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ScreensHost.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Nearpin.hpp"
#include "serialization/Codec.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

// The way into a match: the game server names a battle server, the match connects to it, and the scene changes.

using namespace PinewickGame;
using PinewickCommon::ZRGameMode;

// --- Asking

ZRGameMode ClientNetworkManager::GameMode() const {
  const auto& choice = TheUser().modeInfo;
  return choice.isDevMode ? choice.selectedMode : gameMode;
}

// Gold equal to the fee is enough: with a fee of 500, 500 passes and 499 does not. A tour without
// a row in the fee table counts as one the player can't pay for.
bool ClientNetworkManager::IsEnoughEntreeFee(std::int32_t tour) const {
  TableManager& tables = TheTables();
  const std::int64_t gold = TheUser().Gold;
  if (!IsFourBalls(GameMode())) {
    const Maybe<std::int32_t> fee = tables.EntryFeeDataEx.Find(tour, gameMode);
    return fee && gold >= *fee;
  }
  const auto mode = tables.ModeDatas.Find(Number(GameMode()));
  if (!mode) return false;
  // Gold matters in four balls only where ScratchLock is 1. Then it has to cover the most that
  // GetMostScratchMoney finds in the tour's row.
  if (mode->ScratchLock != 1) return true;
  const auto row = tables.TourDatas.Find(tour);
  return row && gold >= TbTourEx::GetMostScratchMoney(*row);
}

// Tells the player itself, so callers just return. A table that isn't there counts like a tour
// that isn't in it.
static bool tourExists(std::int32_t tour) {
  const auto tours = TheTables().TourDatas();
  if (tours && tours->Contains(tour)) return true;
  NetworkPopups::Tell("ERROR", "INVALID_TOUR");
  return false;
}

// From a match no way leads into the shop.
static void tellFeeIsMissing() {
  GameHost& game = Host<GameHost>();
  if (game.Scene() == SCENE_TYPE::GAME || game.Scene() == SCENE_TYPE::RESULT) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "NOT_ENOUGH_ENTRY_FEE_RESULT");
  }
  game.Ask(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("NOT_ENOUGH_ENTRY_FEE"),
           [] { TheNetwork().GotoShopAndGold(); });
}

// Called after the check for a request under way, so that asking a second time doesn't wipe the
// room the first request is waiting for. The hub may not exist yet.
static void forgetLastMatch() {
  if (const Ref<golf::PacketProxy>& hub = golf::PacketProxy::Instance()) hub->Clear();
  Host<MatchHost>().ForgetRoom();
}

bool ClientNetworkManager::PrepareRequestBattleServerConnect(std::int32_t tour) {
  if (_isConnectingToBattleServer) return false;
  forgetLastMatch();
  if (!tourExists(tour)) return false;
  // Practice goes on without the gold, but its tour still has to exist.
  if (!IsEnoughEntreeFee(tour) && gameMode != ZRGameMode::PRACTICE) {
    // The matches of the tutorial are free, whatever the table says.
    if (!TheUser().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) return true;
    return tellFeeIsMissing(), false;
  }
  // An assignment, not a comparison: it raises the flag and returns true in one go.
  return _isConnectingToBattleServer = true;
}

// Takes the request by value, so callers can preset the fields of their kind. The tour and the
// mode are always written over here.
bool ClientNetworkManager::requestMatch(std::int32_t tour, BattleConnectReq request) {
  if (!PrepareRequestBattleServerConnect(tour)) return false;
  request.TourIdx = tour;
  request.GameMode = gameMode;
  RequestProtocolToGameServer(request);
  return true;
}

bool ClientNetworkManager::RequestBattleServerConnect(std::int32_t tour) { return requestMatch(tour, {}); }

void ClientNetworkManager::RequestBattleServerConnectForTrainingByAdvertisement(std::int32_t tour) {
  BattleConnectReq request;
  // The largest int32, 2147483647, goes to the game server in place of a stage number. MatchStart
  // puts it back to 0 before the battle server sees the request.
  request.ChallengeStage = std::numeric_limits<std::int32_t>::max();
  requestMatch(tour, request);
}

void ClientNetworkManager::RequestBattleServerConnectForNearpinChallenge(std::int32_t tour, std::int32_t season,
                                                                         std::uint8_t day, std::int32_t level,
                                                                         bool useBuyCount) {
  TheUser().modeInfo.selectedTourNo = tour;
  // Has to come before requestMatch, which uses gameMode for the fee and copies it into the
  // request.
  gameMode = ZRGameMode::NEARPIN_CHALLENGE;
  BattleConnectReq request;
  // The parameter takes the level before the day, the other way round than this method's
  // arguments.
  request.Parameters = Encode(NearpinChallengeParameter{season, level, day, useBuyCount});
  requestMatch(tour, request);
}

// Goes its own way instead of through requestMatch, because a challenge has a fixed tour, no check
// of gold, and a stage that must be in its table. The flag goes up only after the last check, so
// that an early return can't leave it raised and block later requests.
void ClientNetworkManager::RequestBattleServerConnectToChallenge(std::int32_t stage) {
  constexpr std::int32_t tour = Number(PinewickCommon::ZRTourType::CHALLENGE);
  if (_isConnectingToBattleServer) return;
  forgetLastMatch();
  if (!tourExists(tour)) return;
  const auto stages = TheTables().TbChallenge();
  if (!stages || !stages->Contains(stage)) return;
  _isConnectingToBattleServer = true;
  BattleConnectReq request;
  request.ChallengeStage = stage;
  request.TourIdx = tour;
  request.GameMode = ZRGameMode::CHALLENGE;
  RequestProtocolToGameServer(request);
}

// Doesn't call forgetLastMatch, since the match to return to is the last one.
void ClientNetworkManager::RequestBattleServerReconnect() {
  BattleConnectReq request;
  request.OnlyReconnect = true;
  RequestProtocolToGameServer(request);
}

// --- The server has answered

static std::string_view textOfFailure(Result result) {
  // Results without a text of their own share the default one. ReconnetToGameServer relies on this
  // when it passes UnknownError.
  switch (result) {
    case Result::ClosedNearpinChallenge:
      return "CLAN_LEAGUE_END_SETTLE_01";
    case Result::NeedToRefreshNearpinChallenge:
      return "LOGIN_BONUS_REWARD_ERROR_MESSAGE_TIMEOVER";
    case Result::NotAllocateBattleServer:
      return "NETWORK_BATTLE_SERVER_ERROR_NOT_MOVE";
    case Result::LackUnlockTour:
      return "CLIENT_ERROR_MESSAGE01";
    case Result::LackGold:
      return "NOT_ENOUGH_COIN_TITLE";
    default:
      return "NETWORK_ERROR_POPUP_RECONNECTION_FAIL";
  }
}

void ClientNetworkManager::MatchToGameServer(const BattleConnectRes& answer, const BattleConnectReq& request,
                                             const Callback<>& whenItFails) {
  Host<MatchHost>().AwaitRoom(answer.MatchingExpectTimeSecond);
  if (IsOk(answer.Result)) {
    TheUser().modeInfo.isReconnect = false;
    // Gold is taken from the answer for practice only; in other modes it stays as it is here.
    if (answer.GameMode == ZRGameMode::PRACTICE) TheUser().Gold = answer.LastGold;
    if (MatchStart(answer, request)) MoveMatchingScene();
    return;
  }
  // This popup ends in WhenReceiveTournamentJoiFail instead of whenItFails.
  if (answer.Result == Result::MaintenanceTournament) {
    TournamentMaintenanceCallBack();
    return Host<GameHost>().UncoverScreen();
  }
  // Both of these results still get the popup below; the step here only comes on top of it.
  if (answer.Result == Result::ClosedNearpinChallenge) Host<ScreensHost>().ShowHomeTab();
  if (answer.Result == Result::NeedToRefreshNearpinChallenge) RequestProtocolToGameServer(NearpinChallengeInfoReq());
  NetworkPopups::Tell("NETWORK_ERROR_POPUP_TITLE", textOfFailure(answer.Result), whenItFails, Number(answer.Result));
  Host<GameHost>().UncoverScreen();
}

// The return value says whether the caller should open the matching scene.
bool ClientNetworkManager::MatchStart(const BattleConnectRes& answer, const BattleConnectReq& request) {
  if (IsFriends(answer.GameMode)) {
    Host<ScreensHost>().EnterFriendsRoom(answer, request.TourIdx);
    return false;  // no search has to be ended: the waiting room changes the scene itself
  }
  const auto& choice = TheUser().modeInfo;
  BattleConnectReq login = request;
  login.ChallengeStage = 0;  // battle servers have never been told another one
  if (choice.isDevMode) {
    // DEV_MODE goes in as the mode and the mode really chosen as the last argument. Outside
    // developer mode that last argument is -1.
    return Host<MatchHost>().Start(answer, login, choice.selectedHoleNo, Number(choice.playMode),
                                   Number(ZRGameMode::DEV_MODE), Number(choice.selectedMode));
  }
  // In practice with hole 7 selected, 7 is passed on. In a mode that doesn't choose its hole, 0 is
  // passed, even if a selection is left over.
  const bool choosesHole = gameMode == ZRGameMode::PRACTICE || gameMode == ZRGameMode::STANDALONE;
  // The battle server decides itself whose turn it is, so it gets no play mode.
  return Host<MatchHost>().Start(answer, login, choosesHole ? choice.selectedHoleNo : 0, 0, Number(gameMode), -1);
}

void ClientNetworkManager::ReconnetToGameServer(const BattleConnectRes& answer, const Callback<>& whenItFails) {
  if (IsOk(answer.Result)) {
    TheUser().modeInfo.isReconnect = true;
    return Host<MatchHost>().Rejoin(answer.Host.OrEmpty(), answer.Port);
  }
  // NotAllocateBattleServer has a text of its own for new matches. Here the player reads
  // NETWORK_ERROR_POPUP_RECONNECTION_FAIL instead, while the number passed along is still that of
  // the real result.
  if (answer.Result != Result::NotAllocateBattleServer)
    return NetworkPopups::Refused(answer.Result, "COMMON_NOTICE_POPUP_TITLE", whenItFails);
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", textOfFailure(Result::UnknownError), whenItFails,
                      Number(answer.Result));
}

// Asks the game server nothing and passes no address, so MatchHost has to know the room still.
void ClientNetworkManager::ReconnetToGameServer() {
  TheUser().modeInfo.isReconnect = true;
  Host<MatchHost>().Rejoin();
}

void ClientNetworkManager::TournamentMaintenanceCallBack() {
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "TOURNAMENT_MODEVIEW_CHECKING",
                      [this] { WhenReceiveTournamentJoiFail.Raise(); });
}

// --- Scenes

void ClientNetworkManager::MoveMatchingScene() { Host<GameHost>().GoTo(SCENE_TYPE::MATCHING); }

void ClientNetworkManager::MoveHomeScene() {
  GameHost& game = Host<GameHost>();
  // Kept from before GoTo, because the check for practice afterwards needs the scene the player
  // came from.
  const SCENE_TYPE from = game.Scene();
  if (from == SCENE_TYPE::HOME) return;
  if (from == SCENE_TYPE::GAME) Host<ScreensHost>().ReturnToChoice();  // however the match has ended
  game.GoTo(SCENE_TYPE::HOME);
  if (from == SCENE_TYPE::GAME && IsPractice(Host<MatchHost>().Mode())) {
    PlayerPrefEx::SetPersonalInt("practice", 1);
  }
}

void ClientNetworkManager::GotoShopAndGold() { Host<ScreensHost>().ShowGold(); }
void ClientNetworkManager::GotoShopAndGem() { Host<ScreensHost>().ShowGem(); }
