#include "peers/BattleRoom.hpp"

#include <algorithm>
#include <utility>

#include "battle/PacketHandlers.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

std::size_t placesIn(ZRGameMode mode) {
  if (IsOneVsOne(mode)) return 2;
  if (IsFourBalls(mode)) return 4;
  return IsFreeForAll(mode) || IsMaxTime(mode) ? 8 : 1;
}

}  // namespace

BattleRoom::BattleRoom(RsGameRoomInfo info, Post post)
    : _info(std::move(info)),
      _post(std::move(post)),
      _places(placesIn(_info.byGameMode)),
      _isTurnByTurn(!IsFreeForAll(_info.byGameMode) && !IsMaxTime(_info.byGameMode)) {
  _info.RoomState = ZRGameRoomState::WAIT;
  _info.arrPlayerInfo.Emplace();
}

template <class T, class Fill>
void BattleRoom::tell(std::int64_t player, Fill fill) const {
  const auto packet = Ptr<T>::Make();
  fill(*packet);
  _post(player, packet);
}

template <class T, class Fill>
void BattleRoom::tellAll(Fill fill) const {
  for (const Seat& seat : _seats) {
    if (seat.IsHere) tell<T>(seat.Player.UserUID, fill);
  }
}

void BattleRoom::passOn(std::int64_t from, const Packet& packet) const {
  for (const Seat& seat : _seats) {
    if (seat.IsHere && seat.Player.UserUID != from) _post(seat.Player.UserUID, packet);
  }
}

bool BattleRoom::all(bool Seat::*flag) const {
  return std::ranges::all_of(_seats, [&](const Seat& seat) { return !seat.IsHere || seat.*flag; });
}

BattleRoom::Seat* BattleRoom::find(std::int64_t player) {
  const auto seat = std::ranges::find(_seats, player, [](const Seat& one) { return one.Player.UserUID; });
  return seat == _seats.end() ? nullptr : &*seat;
}

bool BattleRoom::HasPlayer(std::int64_t player) const {
  return std::ranges::any_of(_seats, [&](const Seat& seat) { return seat.Player.UserUID == player; });
}

bool BattleRoom::IsDeserted() const { return std::ranges::none_of(_seats, &Seat::IsHere); }

// --- Before the game

void BattleRoom::Enter(ZRPlayerInfo player) {
  player.slotId = std::uint8_t(_seats.size());
  const std::int64_t id = player.UserUID;
  tellAll<NtEnterRoomPlayer>([&](auto& entered) { entered.playerInfo = player; });
  _info.arrPlayerInfo->push_back(player);
  _seats.push_back({std::move(player)});
  tell<RsJoinGameRoom>(id, [](auto&) {});
  tell<RsGameRoomInfo>(id, [&](auto& info) { info = _info; });
  if (_seats.size() == _places) Start();
}

void BattleRoom::Start() {
  if (!IsWaiting()) return;
  while (_seats.size() < _places) {
    ZRPlayerInfo computer;
    computer.AIFlag = true;
    computer.slotId = std::uint8_t(_seats.size());
    computer.UserUID = -std::int64_t(_seats.size());
    computer.UserDetail.Emplace().Suid = computer.UserUID;
    computer.UserDetail->Nickname = "Caddie " + std::to_string(_seats.size());
    tellAll<NtEnterRoomPlayer>([&](auto& entered) { entered.playerInfo = computer; });
    _info.arrPlayerInfo->push_back(computer);
    _seats.push_back({std::move(computer), false});
  }
  _info.RoomState = ZRGameRoomState::SCENE_LOAD;
  tellAll<NtStartGame>([](auto&) {});
}

void BattleRoom::Receive(std::int64_t player, const Packet& packet) {
  using enum GOLF_DATA_ID;
  Seat* const seat = find(player);
  if (!seat) return;
  if (packet->mID <= EQUIP_BAG || packet->mID == CMD_PacketCSAckSetupShot) return passOn(player, packet);
  if (const auto shot = PacketAs<NtTakeShotComplete>(packet)) {
    seat->LastShot = shot->Data;
    return passOn(player, packet);
  }
  if (const auto rest = PacketAs<NtBallFlightSync>(packet)) {
    passOn(player, packet);
    seat->IsDone = rest->IsHoleCupCompletion;
    return next(*seat);
  }
  if (const auto words = PacketAs<RqRoomChat>(packet)) return chat(player, *words);
  if (const auto answer = PacketAs<RqUserBetting>(packet)) {
    return tellAll<RsUserBetting>([&](auto& told) {
      told.retCode = answer->bBetting ? 0 : 1;
      told.UID = player;
    });
  }
  switch (packet->mID) {
    case CMD_PacketCSRqStartGame:
      return Start();
    case CMD_PacketCSNtLoadDone:
      seat->HasLoaded = true;
      tellAll<NtLoadDonePlayer>([&](auto& loaded) { loaded.UID = player; });
      if (all(&Seat::HasLoaded)) tellAll<NtAllLoadDone>([](auto&) {});
      return;
    case CMD_PacketCSNtWaitCountdown:
      seat->IsWaitingForCountdown = true;
      if (_info.RoomState == ZRGameRoomState::SCENE_LOAD && all(&Seat::IsWaitingForCountdown)) begin();
      return;
    case CMD_PacketCSRqPing:
      if (_info.RoomState != ZRGameRoomState::PLAYING) return;
      return tell<NtPingState>(player, [&](auto& state) {
        state.PingStateAndIngameTimeInfo.Emplace().push_back(PlayerPingStateAndIngameTime{player, 0, 0, pastTime()});
      });
    case CMD_PacketCSRqCancelMatch:
      tell<RsCancelMatch>(player, [](auto& answer) { answer.IsCanceled = true; });
      return leave(*seat);
    case CMD_PacketCSRqLeaveGameRoom:
      tell<RsLeaveGameRoom>(player, [](auto&) {});
      return leave(*seat);
    default:
      return;
  }
}

void BattleRoom::chat(std::int64_t from, const RqRoomChat& words) const {
  for (const Seat& seat : _seats) {
    const std::int64_t listener = seat.Player.UserUID;
    if (!seat.IsHere || (words.target == ZREmoticonType::ONE && listener != words.targetUID && listener != from))
      continue;
    tell<RsRoomChat>(listener, [&](auto& heard) {
      heard.senderUID = from;
      heard.targetUID = words.targetUID;
      heard.emoticon = words.emoticon;
      heard.target = words.target;
    });
  }
}

// --- Shot by shot

std::int32_t BattleRoom::pastTime() const {
  return std::int32_t((std::chrono::steady_clock::now() - _start) / std::chrono::milliseconds(1));
}

void BattleRoom::begin() {
  _info.RoomState = ZRGameRoomState::PLAYING;
  _start = std::chrono::steady_clock::now();
  tellAll<RqStartCountdown>([&](auto& countdown) {
    auto& order = countdown.TurnInfo.Emplace().TurnSequence.Emplace();
    for (const Seat& seat : _seats) order.push_back(seat.Player.UserUID);
    countdown.TurnInfo->TurnType = _info.byPlayMode;
  });
  if (_isTurnByTurn) return setUp(_seats.front());
  for (Seat& seat : _seats) setUp(seat);
}

void BattleRoom::setUp(Seat& seat) {
  seat.Setup = Ptr<NtSetupShot>::Make();
  seat.Setup->UID = seat.Player.UserUID;
  seat.Setup->CurrentCount = seat.Shots;
  seat.Setup->WindSpeed = 2;
  seat.Setup->WindDirection = float(seat.Shots * 45 % 360);
  seat.Setup->bChangeBall = seat.Shots == 0;
  seat.IsShooting = true;
  passOn(0, seat.Setup);
  if (!seat.IsHere) pass(seat);
}

void BattleRoom::pass(Seat& seat) {
  const auto pass = Ptr<NtTakeShotComplete>::Make();
  pass->UID = seat.Player.UserUID;
  pass->Data = Ptr<SwingInfo>::Make();
  pass->Data->shotType = SHOT_TYPE::TIME_OVER;
  passOn(0, pass);
  next(seat);
}

// After a shot of this seat.
void BattleRoom::next(Seat& seat) {
  seat.IsShooting = false;
  ++seat.Shots;
  if (seat.IsDone || seat.Shots == MaxShots) {
    tellAll<NtPlayComplete>([&](auto& complete) {
      complete.UID = seat.Player.UserUID;
      complete.ShotCount = std::int16_t(seat.Shots);
      complete.IsHoleInSuccess = seat.IsDone;
      complete.FinishType = seat.IsDone ? PlayCompleteType::HOLE_COMPLETE : PlayCompleteType::MAX_PAR_OF_SHOT_COMPLETE;
      complete.HoleOutIngamePastTime = pastTime();
    });
    seat.IsDone = true;
  }
  if (std::ranges::all_of(_seats, &Seat::IsDone)) return end();
  if (!_isTurnByTurn) return seat.IsDone ? void() : setUp(seat);
  auto following = std::ranges::find(_seats, &seat, [](const Seat& one) { return &one; });
  do {
    if (++following == _seats.end()) following = _seats.begin();
  } while (following->IsDone);
  setUp(*following);
}

void BattleRoom::end() {
  _info.RoomState = ZRGameRoomState::GAME_END;
  tellAll<NtEndGame>([&](auto& game) {
    game.bReward = true;
    auto& results = game.gameResults.Emplace();
    auto& players = game.PlayUserMap.Emplace();
    for (const Seat& seat : _seats) {
      const auto better = std::ranges::count_if(_seats, [&](const Seat& other) { return other.Shots < seat.Shots; });
      ZRGameResult result;
      result.slotId = seat.Player.slotId;
      result.rank = std::uint8_t(better + 1);
      result.UID = seat.Player.UserUID;
      result.ShotCount = seat.Shots;
      results.push_back(result);
      players.Add(seat.Player.UserUID, UserDisplyInfo{seat.Player.UserDetail, seat.Player.TotalTrophy});
    }
  });
}

// --- Coming and going

void BattleRoom::leave(Seat& seat) {
  const std::int64_t id = seat.Player.UserUID;
  if (IsWaiting()) {
    const auto place = std::ranges::find(_seats, &seat, [](const Seat& one) { return &one; }) - _seats.begin();
    _seats.erase(_seats.begin() + place);
    _info.arrPlayerInfo->erase(_info.arrPlayerInfo->begin() + place);
    return tellAll<NtLeaveRoomPlayer>([&](auto& left) { left.UID = id; });
  }
  tellAll<NtLeaveRoomPlayerInGame>([&](auto& left) {
    left.slotId = seat.Player.slotId;
    left.UID = id;
  });
  Lose(id);
  if (seat.IsShooting) pass(seat);
}

void BattleRoom::Lose(std::int64_t player) {
  Seat* const seat = find(player);
  if (!seat || !seat->IsHere) return;
  if (IsWaiting()) return leave(*seat);
  seat->IsHere = false;
}

void BattleRoom::Return(std::int64_t player) {
  Seat* const back = find(player);
  if (!back) return;
  back->IsHere = true;
  tell<RsGameRoomInfo>(player, [&](auto& info) { info = _info; });
  for (const Seat& seat : _seats) {
    tell<NtInGamePlayerShotProcess>(player, [&](auto& snapshot) {
      snapshot.UID = seat.Player.UserUID;
      snapshot.CurrentShotCount = seat.Shots;
      snapshot.PlayState = seat.IsDone ? GolfPlayState::PLAY_END : GolfPlayState::SETUP_SHOT;
      snapshot.setup_shot = seat.Setup;
      snapshot.last_position = seat.LastShot;
    });
  }
  tell<NtReLoginGameServerDone>(player, [](auto&) {});
}
