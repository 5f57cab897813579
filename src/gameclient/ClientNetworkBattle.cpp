#include <limits>

#include "battle/PacketProxy.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Nearpin.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "serialization/Codec.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "ui/ViewModelContainer.hpp"

// The way into a match: the game server names a battle server, the match connects to it, and the scene changes.

using namespace PinewickGame;
using PinewickCommon::ZRGameMode;

static SCENE_TYPE currentScene() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  return scenes ? scenes->curScene() : SCENE_TYPE::COUNT;
}

// --- Asking

ZRGameMode ClientNetworkManager::GameMode() const {
  const auto& choice = PersonalUserData::Instance().modeInfo;
  return choice.isDevMode ? choice.selectedMode : gameMode;
}

bool ClientNetworkManager::IsEnoughEntreeFee(std::int32_t tour) const {
  TableManager& tables = TableManager::Instance();
  const std::int64_t gold = PersonalUserData::Instance().Gold;
  if (!IsFourBalls(GameMode())) {
    const auto fees = tables.EntryFeeDataEx();
    const Maybe<std::int32_t> fee = fees ? fees->TryGetValue(tour, gameMode) : std::nullopt;
    return fee && gold >= *fee;
  }
  const auto modes = tables.ModeDatas();
  const auto mode = modes ? FindRow(*modes, Number(GameMode())) : nullptr;
  if (!mode) return false;
  if (mode->ScratchLock != 1) return true;
  const auto tours = tables.TourDatas();
  const auto row = tours ? FindRow(*tours, tour) : nullptr;
  return row && gold >= std::int64_t(4) * row->ScratchMoney;
}

static bool tourExists(std::int32_t tour) {
  const auto tours = TableManager::Instance().TourDatas();
  if (tours && tours->Contains(tour)) return true;
  NetworkPopups::Tell("ERROR", "INVALID_TOUR");
  return false;
}

static void tellFeeIsMissing() {
  if (currentScene() == SCENE_TYPE::GAME || currentScene() == SCENE_TYPE::RESULT) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "NOT_ENOUGH_ENTRY_FEE_RESULT");
  }
  const Ref<PopupManager>& popups = PopupManager::Instance();
  if (!popups) return;
  popups->ShowYesNoPopUp(tblStringEx::GetText("COMMON_NOTICE_POPUP_TITLE"),
                         tblStringEx::GetText("NOT_ENOUGH_ENTRY_FEE"), {},
                         [] { ClientNetworkManager::Instance().GotoShopAndGold(); });
}

static void forgetLastMatch() {
  if (const Ref<golf::PacketProxy>& hub = golf::PacketProxy::Instance()) hub->Clear();
  MatchManager::Instance().RoomInfoClear();
}

bool ClientNetworkManager::PrepareRequestBattleServerConnect(std::int32_t tour) {
  if (isConnectingToBattleServer) return false;
  forgetLastMatch();
  if (!tourExists(tour)) return false;
  if (!IsEnoughEntreeFee(tour) && gameMode != ZRGameMode::PRACTICE) {
    // The matches of the tutorial are free, whatever the table says.
    if (!PersonalUserData::Instance().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) return true;
    return tellFeeIsMissing(), false;
  }
  return isConnectingToBattleServer = true;
}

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
  request.ChallengeStage = std::numeric_limits<std::int32_t>::max();
  requestMatch(tour, request);
}

void ClientNetworkManager::RequestBattleServerConnectForNearpinChallenge(std::int32_t tour, std::int32_t season,
                                                                         std::uint8_t day, std::int32_t level,
                                                                         bool useBuyCount) {
  PersonalUserData::Instance().modeInfo.selectedTourNo = tour;
  gameMode = ZRGameMode::NEARPIN_CHALLENGE;
  BattleConnectReq request;
  request.Parameters = Encode(NearpinChallengeParameter{season, level, day, useBuyCount});
  requestMatch(tour, request);
}

void ClientNetworkManager::RequestBattleServerConnectToChallenge(std::int32_t stage) {
  constexpr std::int32_t tour = Number(PinewickCommon::ZRTourType::CHALLENGE);
  if (isConnectingToBattleServer) return;
  forgetLastMatch();
  if (!tourExists(tour)) return;
  const auto stages = TableManager::Instance().TbChallenge();
  if (!stages || !stages->Contains(stage)) return;
  isConnectingToBattleServer = true;
  BattleConnectReq request;
  request.ChallengeStage = stage;
  request.TourIdx = tour;
  request.GameMode = ZRGameMode::CHALLENGE;
  RequestProtocolToGameServer(request);
}

void ClientNetworkManager::RequestBattleServerReconnect() {
  BattleConnectReq request;
  request.OnlyReconnect = true;
  RequestProtocolToGameServer(request);
}

// --- The server has answered

// Back to what the player saw before he wanted to play.
static void uncoverScreen() {
  if (const auto& picture = UISceneChangeEffectMaker::Instance()) picture->OffCapturedTexture();
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  const Ref<UiSceneChangeMask>& mask = UiSceneChangeMask::Instance();
  if (scenes && mask) scenes->StartRoutine(mask->ShowSceneChangeDirection(false, SCENE_TYPE::GAME));
}

static std::string_view textOfFailure(Result result) {
  switch (result) {
    case Result::ClosedNearpinChallenge:
      return "CLAN_LEAGUE_END_SETTLE_01";
    case Result::ClosedChallenge:
      return "LEAGUE_SEASON_OVER";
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
  MatchManager& match = MatchManager::Instance();
  match.ClearRoomInfo();
  match.MatchingExpectTimeSecond = answer.MatchingExpectTimeSecond;
  if (IsOk(answer.Result)) {
    auto& choice = PersonalUserData::Instance().modeInfo;
    choice.isReconnect = choice.isReconnectOnce = false;
    if (answer.GameMode == ZRGameMode::PRACTICE) PersonalUserData::Instance().Gold = answer.LastGold;
    if (MatchStart(answer, request)) MoveMatchingScene();
    return;
  }
  if (answer.Result == Result::MaintenanceTournament) return TournamentMaintenanceCallBack();
  if (answer.Result == Result::ClosedNearpinChallenge) {
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
  }
  if (answer.Result == Result::NeedToRefreshNearpinChallenge) RequestProtocolToGameServer(NearpinChallengeInfoReq());
  NetworkPopups::Tell("NETWORK_ERROR_POPUP_TITLE", textOfFailure(answer.Result), whenItFails, Number(answer.Result));
  uncoverScreen();
}

// A friend's room has no end of its search: its waiting room changes the scene itself.
static void startWithFriends(const BattleConnectRes& answer, std::int32_t tour) {
  MatchManager& match = MatchManager::Instance();
  const std::int64_t me = PersonalUserData::Instance().UID();
  ViewModelContainer& screens = ViewModelContainer::Instance();
  const auto invitation = screens.SafeResolve<FriendsGameInviteViewModel>();
  if (invitation->IsRefused()) return;
  const std::uint64_t room = invitation->toConnectRoom.OrEmpty().RoomId;
  if (room == 0) {
    match.MatchFriendStart(answer.Host.OrEmpty(), answer.Port, tour, Number(answer.GameMode), me,
                           screens.SafeResolve<FriendsViewModel>()->CheckedPlayers());
    return;
  }
  invitation->ClearToConnectRoom();
  match.MatchFriendJoinStart(answer.Host.OrEmpty(), answer.Port, tour, me, 0, room);
}

bool ClientNetworkManager::MatchStart(const BattleConnectRes& answer, const BattleConnectReq& request) {
  if (IsFriends(answer.GameMode)) return startWithFriends(answer, request.TourIdx), false;
  const auto& choice = PersonalUserData::Instance().modeInfo;
  BattleConnectReq login = request;
  login.ChallengeStage = 0;  // battle servers have never been told another one
  if (choice.isDevMode) {
    return MatchManager::Instance().MatchStart(answer, login, choice.selectedHoleNo, Number(choice.playMode),
                                               Number(ZRGameMode::DEV_MODE), Number(choice.selectedMode));
  }
  const bool choosesHole = gameMode == ZRGameMode::PRACTICE || gameMode == ZRGameMode::STANDALONE;
  // The battle server itself decides whose turn it is, so that it's told no play mode.
  return MatchManager::Instance().MatchStart(answer, login, choosesHole ? choice.selectedHoleNo : 0, 0,
                                             Number(gameMode), -1);
}

void ClientNetworkManager::ReconnetToGameServer(const BattleConnectRes& answer, const Callback<>& whenItFails) {
  if (IsOk(answer.Result)) {
    auto& choice = PersonalUserData::Instance().modeInfo;
    choice.isReconnect = choice.isReconnectOnce = true;
    MatchManager::Instance().ReconnectMatchStart(answer.Host.OrEmpty(), answer.Port, PersonalUserData::Instance().UID(),
                                                 0);
    return;
  }
  if (answer.Result != Result::NotAllocateBattleServer)
    return NetworkPopups::Refused(answer.Result, "COMMON_NOTICE_POPUP_TITLE", whenItFails);
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", textOfFailure(Result::UnknownError), whenItFails,
                      Number(answer.Result));
}

void ClientNetworkManager::ReconnetToGameServer() {
  auto& choice = PersonalUserData::Instance().modeInfo;
  choice.isReconnect = choice.isReconnectOnce = true;
  MatchManager::Instance().ReconnectMatchStart();
}

void ClientNetworkManager::TournamentMaintenanceCallBack() {
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "TOURNAMENT_MODEVIEW_CHECKING",
                      [this] { WhenReceiveTournamentJoiFail.Raise(); });
}

// --- Scenes

// Home and matching share a scene, which stays loaded between them.
static void moveTo(SCENE_TYPE target, SCENE_TYPE neighbour) {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  if (!scenes) return;
  const bool stays = scenes->curScene() == neighbour;
  scenes->SetNextScene(target, stays ? "Home" : "", SCENE_TYPE::EMPTY, !stays);
}

void ClientNetworkManager::MoveMatchingScene() { moveTo(SCENE_TYPE::MATCHING, SCENE_TYPE::HOME); }

void ClientNetworkManager::MoveHomeScene() {
  const SCENE_TYPE from = currentScene();
  if (from == SCENE_TYPE::HOME) return;
  moveTo(SCENE_TYPE::HOME, SCENE_TYPE::MATCHING);
  if (from == SCENE_TYPE::GAME && IsPractice(MatchManager::Instance().GetGameMode())) {
    PlayerPrefEx::SetPersonalInt("practice", 1);
  }
}

void ClientNetworkManager::GotoShopAndGold() {
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnGold();
}

void ClientNetworkManager::GotoShopAndGem() {
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnGem();
}
