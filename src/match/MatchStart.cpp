/*
 * Leads the player into a match, back into one after a broken line, and out again when its hole
 * can't be loaded. A start call clears old packets, resumes listening and hands over to
 * BattleClient; the server's start message then runs a routine that waits, fetches the course and
 * changes the scene. Two flags, one for matching and one for loading, decide when the server hears
 * that loading is done. The rest handles server messages, answers to the double stake, emoticons
 * and combo missions.
 */
#include <algorithm>

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/Guard.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LoadingTimeSender.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GolfClient.hpp"
#include "gameclient/MatchHost.hpp"
#include "match/ComboMissionManager.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/MissingCourse.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "match/ViewsHost.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "sdk/TextManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

// The way into a match and back into one, and what the server says around it.

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

// Makes a packet, lets the caller fill it and sends it. Without a hub the packet is dropped and
// fill doesn't run, so callers can't tell whether anything was sent.
template <class T, class Fill>
void send(Fill fill) {
  const auto hub = golf::PacketProxy::Instance();
  if (!hub) return;
  const auto packet = Ptr<T>::Make();
  fill(*packet);
  hub->SendPacket(packet);
}

// The hub stops after the answers that lead into a match.
void listenAgain() {
  if (const auto hub = golf::PacketProxy::Instance()) hub->StartBroadcastPacketRoutine();
}

// Ends when the server knows that the player leaves, or can't be told. It would lead back whoever just breaks the line.
Routine sayFarewell() {
  constexpr float longestWait = 3;
  const auto hub = golf::PacketProxy::Instance();
  if (!hub) co_return;
  // Declared before the subscription that refers to it, so it outlives the subscription when the
  // routine ends. Subscribing comes before sending, so that a quick answer isn't missed.
  bool isAnswered = false;
  const Subscription answer =
      hub->Received.Subscribe([&](const auto& packet) { isAnswered |= packet->mID == RsLeaveGameRoom::Id; });
  send<RqLeaveGameRoom>([](auto&) {});
  // Ends on the answer, when the client stops running, or after three seconds. Unscaled time keeps
  // the limit working while the game time is slowed or paused.
  for (float waited = 0; !isAnswered && BattleClient::Instance().IsRunning() && waited < longestWait;
       waited += Time::UnscaledDelta()) {
    co_await NextFrame();
  }
}

std::string noticeTitle() { return GameText("COMMON_NOTICE_POPUP_TITLE"); }

bool isChangingScene() {
  const auto scenes = SceneControler::Instance();
  return scenes && scenes->IsChangeProcess();
}

}  // namespace

// --- To the battle server

void MatchManager::begin(std::int32_t tour) {
  // Old packets go before listening resumes, or those of the last match would be taken for the new
  // one.
  ClearPrefGamePacketQueue();
  listenAgain();
  tourIdx = tour;
}

// Hole and tour are stored before the connection is asked for. The result is that of BattleClient
// and tells nothing about whether a room was found.
bool MatchManager::MatchStart(const PinewickGame::BattleConnectRes& answer,
                              const PinewickGame::BattleConnectReq& request, std::int32_t hole, std::int32_t playMode,
                              std::int32_t gameMode, std::int32_t develGameMode) {
  holeIdx = hole;
  begin(request.TourIdx);
  return BattleClient::Instance().Match(answer.Host.OrEmpty(), answer.Port, request.TourIdx, hole, playMode, gameMode,
                                        LocalPlayer::Instance().UID, 0, develGameMode, request.ChallengeStage);
}

bool MatchManager::MatchFriendStart(const std::string& host, std::int32_t port, std::int32_t tour,
                                    std::int32_t gameMode, std::int64_t uid, const std::vector<std::int64_t>& friends) {
  begin(tour);
  return BattleClient::Instance().FriendMatch(host, port, tour, gameMode, uid, 0, friends);
}

// The tour is kept on this side only; the request itself names the room and the token.
bool MatchManager::MatchFriendJoinStart(const std::string& host, std::int32_t port, std::int32_t tour, std::int64_t uid,
                                        std::int64_t authToken, std::uint64_t room) {
  begin(tour);
  return BattleClient::Instance().FriendJoinMatch(host, port, uid, authToken, room);
}

// Resets loading, matching and reconnect flags but keeps the players, the room and the tour.
// processReconnect is set again in onReLogin, once the server has agreed.
bool MatchManager::ReconnectMatchStart(const std::string& host, std::int32_t port, std::int64_t uid,
                                       std::int64_t authToken) {
  RoomInfoClear();
  Host<ViewsHost>().StopProcessPacket();
  begin(tourIdx);
  return BattleClient::Instance().ReconnectMatch(host, port, uid, authToken);
}

// Uses what BattleClient already knows and, unlike the overload with an address, resets nothing
// here.
bool MatchManager::ReconnectMatchStart() { return BattleClient::Instance().ReconnectMatch(); }

// --- From the room to the hole

void MatchManager::onJoined(std::int64_t group) {
  onReceiveJoinRoom.Raise();
  listenAgain();
  Host<ViewsHost>().StopProcessPacket();
  // A group of 0 or less asks for no acknowledgement.
  if (group > 0) send<RsReplyMatchingAcknowledge>([&](auto& reply) { reply.GroupId = group; });
}

void MatchManager::onStartGame() {
  // Friends see each other in the matching screen first.
  if (roomInfo && IsFriends(GetGameMode()) && roomInfo->Round <= 1 && !isNearPinMode()) {
    TheNetwork().MaskForcedOnOff(true);  // the match has taken its fee: nobody leaves the waiting room any more
    // Taking off the lock and moving to the matching scene happen together after the delay. This
    // branch doesn't run startGame itself; DoOnReceiveStartGame has to be called for that.
    _waitFriendGame = After(1, [] {
      TheNetwork().MaskForcedOnOff(false);
      TheNetwork().MoveMatchingScene();
    });
  } else {
    DoOnReceiveStartGame();
  }
}

// A start that is still under way is stopped first, so that two start messages don't load the hole
// side by side.
void MatchManager::DoOnReceiveStartGame() {
  LoadingTimeSender::DoOnReceiveStartGame();
  StopStartGame();
  _startGameCo = SceneControler::Instance()->StartRoutine(startGame());
}

void MatchManager::StopStartGame() {
  _startGameCo.Stop();
  _startGameCo = {};
}

// Waits as the round demands, marks matching as complete and loads the hole. Stopping _startGameCo
// ends it at whichever wait it has reached.
Routine MatchManager::startGame() {
  // Without a room there is no hole to load, so the matching scene is told that the connection is
  // lost instead of waiting on.
  if (!roomInfo) {
    report("CMD_PacketCSNtStartGame", "CMD_PacketCSNtStartGame 를 받았는데 roomInfo가 null");
    if (const auto matching = SceneControler::Instance()->GetScene(SCENE_TYPE::MATCHING)) {
      matching->OnDisconnected();
    } else {
      report("CMD_PacketCSNtStartGame", "CMD_PacketCSNtStartGame 를 받았는데 roomInfo가 null. SceneMatching도 null");
    }
    co_return;
  }
  if (roomInfo->Round > 1) co_await Seconds(1);
  // From here on a leaving player counts as having left the match, and checkAndRequestLoadingDone
  // may report once the scene has loaded.
  _isMatchingComplete = true;
  joinSceneRoutine.Raise();
  // The first round waits 3.3 seconds, or 0.1 in a single mode. Practice, near pin and later
  // rounds skip this wait.
  if (roomInfo->Round == 1 && !isNearPinMode() && !IsPractice(GetGameMode())) {
    co_await Seconds(GetGameEnterDelayTime());
  }
  co_await loadHole();
}

float MatchManager::GetGameEnterDelayTime() const { return IsSingleMode(GetGameMode()) ? 0.1f : 3.3f; }

// Fetches the course if needed, checks that its scene is there and then changes to it.
// PatchCurrentTour starts here directly, without the waits of startGame.
Routine MatchManager::loadHole() {
  const std::string scene = sceneOfHole();
  _missing = Ptr<MissingCourse>::Make();
  co_await _missing->Fetch(TourInfo(), scene);
  if (!Bundle::Service::Instance().HasScene(scene)) {
    // The farewell has to come before giveUpLoading, which disables the battle client: after that
    // the server couldn't be told. Practice skips it.
    if (!IsPractice(GetGameMode())) co_await sayFarewell();
    co_return giveUpLoading();
  }
  co_await While(&isChangingScene);  // a change that is asked for meanwhile would not be heard
  SceneControler::Instance()->SetNextScene(SCENE_TYPE::GAME, scene, SCENE_TYPE::EMPTY, true, true);
  // The change has to be finished before loading is reported and the turn data is cleared.
  co_await While(&isChangingScene);
  checkAndRequestLoadingDone();
  TurnFinishClear();
}

// The name is empty without a room or without a row for its hole.
std::string MatchManager::sceneOfHole() const {
  const auto hole = roomInfo ? TheTables().HoleDatas.Find(roomInfo->HoleNo) : nullptr;
  return hole ? hole->HoleSceneFileName.OrEmpty() : std::string();
}

// Takes the player out of a match whose hole can't be loaded: he can't play on another hole than the others.
void MatchManager::giveUpLoading() {
  report("MatchManager.LoadPlayingMap", FormatText("there is no scene for hole {0}", holeIdx));
  // Without a room no course is missing: another match has been asked for meanwhile.
  if (const auto popups = PopupManager::Instance(); popups && roomInfo) {
    popups->ShowConfirmPopUp(Norvik::TextManager::GetString(Norvik::TextManager::StringTag::DownloadAssetTitle),
                             GameText("COURSE_MISSING"));
  }
  leaveRoom(Ptr<RsLeaveGameRoom>::Make());
}

// Called when the scene has loaded. If matching isn't complete yet, the flag waits for the next
// check.
void MatchManager::SendLoadingDone() {
  _isLoadingComplete = true;
  checkAndRequestLoadingDone();
}

// NtLoadDone goes out when both flags are set, whichever came last: loading alone sends nothing,
// and the check after matching sends it. Both are dropped then, so a further call doesn't send it
// again.
void MatchManager::checkAndRequestLoadingDone() {
  if (!_isLoadingComplete || !_isMatchingComplete) return;
  LoadingTimeSender::DoOnLoadingDone(roomInfo.Get());
  send<NtLoadDone>([](auto&) {});
  _isLoadingComplete = _isMatchingComplete = false;
}

void MatchManager::ActiveLoadedGameScene() {
  Host<MatchHost>().StartGame();
  SceneControler::Instance()->ActiveReserve();
}

// --- Back into a match

void MatchManager::onReLogin(const RsReLoginGameServer& answer) {
  ReplayFullDataManager::Instance().WhenReconnected();
  const auto scenes = SceneControler::Instance();
  Log::Info(FormatText("OnReceiveRsReLoginGameServer TIME:{0} SCENE:{1} data.Result {2}", Time::SinceSceneLoad(),
                       scenes ? scenes->curScene() : SCENE_TYPE::COUNT, answer.Result));
  // A refused login ends the attempt: the client is switched off and the player goes home, with
  // processReconnect left as it was.
  if (answer.Result != 0) {
    BattleClient::Instance().SetEnabled(false);
    return TheNetwork().MoveHomeScene();
  }
  // Tells OnReceiveGameRoomInfo that the next room record belongs to a restored match. It stays
  // set until RoomInfoClear.
  processReconnect = true;
  listenAgain();
}

void MatchManager::onReLoginDone() {
  // Needs a room: roomInfo is read without a test. The answers are rebuilt from its record, so
  // those from before the break are not counted twice.
  _bettingUserDatas.clear();
  // Players are asked for the double stake only after a tie: before one a 0 is no consent.
  for (const auto& record : roomInfo->arrPlayerInfo.OrEmpty()) {
    // Outside near pin the list stays empty, since a stored 0 would be counted as a yes by
    // BettingUserNum.
    if (!isNearPinMode() || !record) continue;
    const auto bet = Bet::Make();
    bet->UID = record->UserUID;
    bet->retCode = std::int16_t(record->bettingRadio);
    // Added directly rather than through takeBet, so WhenBet isn't raised for answers given before
    // the break.
    _bettingUserDatas.push_back(bet);
  }
  _isMatchingComplete = true;
  joinSceneRoutine.Raise();
}

// False means that the tour is unknown and nothing was started. The routine shares its handle with
// startGame, so StopStartGame ends it, too.
bool MatchManager::PatchCurrentTour() {
  const auto tour = TourInfo();
  if (!tour) return false;
  _startGameCo = SceneControler::Instance()->StartRoutine(loadHole());
  return true;
}

// --- Messages

void MatchManager::PopupInvalidRoom(std::int32_t code) {
  const auto popups = PopupManager::Instance();
  if (!popups) return;
  std::string text = GameText("FRIEND_INVALID_ROOM");
  // A code other than 0 is shown in small print below the text; 0 leaves the text as it is.
  if (code != 0) text += FormatText("\n\n<color=#2c5da2><size=20>{0}</size></color>", code);
  popups->ShowConfirmPopUp(noticeTitle(), text, [this] { WhenInvalidRoomPopupConfirmed.Raise(); });
}

void MatchManager::onPopupMessage(const NtPopupMessage& message) {
  const auto popups = PopupManager::Instance();
  if (!popups) return;
  const std::string key = message.MessageKey.OrEmpty();
  // The key is copied because the message may be gone by the time the player confirms.
  popups->ShowConfirmPopUp(noticeTitle(), GameText(key), [key] {
    const auto scenes = SceneControler::Instance();
    // Other messages need no more than the confirmation.
    if (key != "GAME_CANCEL_ERROR_ROLL_BACK" || !scenes) return;
    if (scenes->curScene() != SCENE_TYPE::MATCHING) return TheNetwork().MoveHomeScene();
    // In the matching scene a rolled back match is handled like a granted cancellation: the scene
    // gets the packet that it would get from the server.
    const auto cancelled = Ptr<RsCancelMatch>::Make();
    cancelled->IsCanceled = true;
    scenes->GetScene(SCENE_TYPE::MATCHING)->ProcessPacket(cancelled);
  });
}

// --- The double-up offer

void MatchManager::takeBet(const Bet& bet) {
  // The first answer of each player stands, and WhenBet is raised once for him until the list is
  // cleared.
  if (std::ranges::any_of(_bettingUserDatas, [&](const Bet& other) { return other->UID == bet->UID; })) return;
  _bettingUserDatas.push_back(bet);
  WhenBet.Raise(bet);
}

void MatchManager::RequestDoubleUpBetting(bool bet) {
  send<RqUserBetting>([bet](auto& answer) { answer.bBetting = bet; });
}

// 0 stands for a yes: the codes 0, 1, 0 give 2.
std::int32_t MatchManager::BettingUserNum() const {
  return std::int32_t(std::ranges::count(_bettingUserDatas, 0, [](const Bet& bet) { return bet->retCode; }));
}

// Needs at least two answers in the list: a single yes gives false, and turns true for that player
// as soon as a second answer arrives, even a no.
bool MatchManager::IsBettingUserByLocal(std::int64_t uid) const {
  return _bettingUserDatas.size() >= 2 &&
         std::ranges::any_of(_bettingUserDatas, [uid](const Bet& bet) { return bet->UID == uid && bet->retCode == 0; });
}

// --- Chat

void MatchManager::SendEmoticonData(std::int16_t emoticon, std::int64_t target) {
  send<RqRoomChat>([&](auto& words) {
    words.emoticon = emoticon;
    // A target of -1 addresses everybody, and then targetUID is left unset.
    words.target = target == -1 ? ZREmoticonType::ALL : ZREmoticonType::ONE;
    if (target != -1) words.targetUID = target;
  });
}

void MatchManager::showEmoticon(const RsRoomChat& chat) const {
  Host<HudHost>().ShowEmoticon(chat.senderUID, chat.emoticon);
}

// Checks in the first round only, so that a match of several rounds isn't checked again. The
// room's own mode is compared, so friend and tutorial variants don't match.
void MatchManager::checkComboMission() const {
  if (!roomInfo || roomInfo->Round != 1 || isNearPinMode()) return;
  if (roomInfo->byGameMode == ZRGameMode::FREE_FOR_ALL_BATTLE) ComboMissionManager::Instance().CheckRushModeMission();
  if (roomInfo->byGameMode == ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME) {
    ComboMissionManager::Instance().CheckClassicModeMission();
  }
}
