#include "peers/BattleRoom.hpp"

#include <algorithm>
#include <utility>

#include "battle/PacketHandlers.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/SampleBag.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"

// The shots of a hole and its end are in BattleReferee.cpp.

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

BattleRoom::BattleRoom(RsGameRoomInfo info, const BattleWorld& world, Post post)
    : _info(std::move(info)),
      _world(world),
      _post(std::move(post)),
      _isTurnByTurn(!IsAllAtOnce(_info.byGameMode)),
      _golfers(world.AskGolfer, float(world.Pace), _info.ulGameRoomUID),
      _weather(_info.ulGameRoomUID) {
  _info.RoomState = ZRGameRoomState::WAIT;
  _info.Round = 1;
  if (_info.byPlayMode == ZRPlayMode::NONE) {
    _info.byPlayMode = _isTurnByTurn ? ZRPlayMode::TURN_ONE_BY_ONE : ZRPlayMode::FREE_FOR_ALL;
  }
  if (PinewickCommon::IsNearPinChallenge(_info.byGameMode)) _info.byCreateMode = ZRCreateMode::NEAR_PIN;
  _info.arrPlayerInfo.Emplace();
  _info.ShotLimitTime = std::int32_t(_world.ShotLimit.TotalMilliseconds());
  if (!_isTurnByTurn) _info.TimeAttackLimitTime = std::int32_t(_world.HoleLimit.TotalMilliseconds());
  if (isAmongFriends()) {
    later(_world.Patience, [this] { seatFriends(); });
    return;
  }
  const auto fillUp = [this](double pace) {
    later(TimeSpan::FromSeconds(_world.Patience.TotalSeconds() / pace), [this] { Start(); });
  };
  if (!_world.Invite) {
    fillUp(1);
    return;
  }
  // The invited player needs his time, however fast the game runs. Golfers come also when the invitation fails.
  later(_world.Courtesy, [this, fillUp] {
    fillUp(1);
    if (!_world.Invite(_info)) fillUp(_world.Pace);
  });
}

void BattleRoom::passOn(std::int64_t from, const Packet& packet) const {
  for (const Seat& seat : _seats) {
    if (seat.IsHere && seat.Player.UserUID != from) _post(seat.Player.UserUID, packet);
  }
}

BattleRoom::Seat* BattleRoom::find(std::int64_t player) {
  const auto seat = std::ranges::find(_seats, player, [](const Seat& one) { return one.Player.UserUID; });
  return seat == _seats.end() ? nullptr : &*seat;
}

bool BattleRoom::HasPlayer(std::int64_t player) const {
  const auto isHis = [player](const Seat& seat) { return seat.Player.UserUID == player && isIn(seat); };
  return !IsOver() && std::ranges::any_of(_seats, isHis);
}

bool BattleRoom::IsDeserted() const {
  return std::ranges::none_of(_seats, [](const Seat& seat) { return seat.IsHere || seat.IsComingBack; });
}

void BattleRoom::later(TimeSpan delay, std::function<void()> action) {
  _due = _world.Now() + std::chrono::milliseconds(std::int64_t(delay.TotalMilliseconds()));
  _then = std::move(action);
}

double BattleRoom::secondsSince(Clock::time_point time) const {
  return std::chrono::duration<double>(_world.Now() - time).count();
}

void BattleRoom::Tick() {
  if (_then && _world.Now() >= _due) std::exchange(_then, {})();
  checkReady();
  if (_info.RoomState == ZRGameRoomState::PLAYING) {
    _golfers.Tick([this](std::int64_t player, const Packet& packet) { Receive(player, packet); });
  }
  if (_info.RoomState == ZRGameRoomState::PLAYING) judge();
}

// --- Before the game

// The lowest number that nobody in the room has. Who has left it again has made a gap.
std::uint8_t BattleRoom::freeSlot() const {
  std::uint8_t slot = 0;
  while (std::ranges::any_of(_seats, [slot](const Seat& one) { return one.Player.slotId == slot; })) ++slot;
  return slot;
}

void BattleRoom::Enter(ZRPlayerInfo player) {
  player.slotId = freeSlot();
  player.bettingRadio = DoesNotDouble;
  const std::int64_t id = player.UserUID;
  if (isAmongFriends()) tellAll<NtEnterRoomPlayer>([&](auto& entered) { entered.playerInfo = player; });
  _info.arrPlayerInfo->push_back(player);
  if (_seats.empty()) _start = _world.Now();  // the room's clock, until the first hole begins
  if (_seats.empty() && _world.DescribeRoom) _rules = _world.DescribeRoom(_info);
  const bool isGolfer = player.AIFlag;
  _seats.push_back({std::move(player), !isGolfer});
  if (isAmongFriends()) {
    welcome(id);
    welcomeFriend(id);
  }
  if (_seats.size() == _rules.Players) Start();
}

// Gives a golfer who fills an empty place clubs like those of the first player, so that no tour is too easy for that
// player.
void BattleRoom::equip(ZRPlayerInfo& golfer) const {
  if (_world.DescribePlayer) _world.DescribePlayer(golfer);
  if (!_seats.empty()) GiveClubsOf(_seats.front().Player, golfer);
}

// Seats invited friends who exist only on this server.
void BattleRoom::seatFriends() {
  for (const std::int64_t id : std::vector(_info.InviteFriends.OrEmpty())) {
    auto golfer = Golfers::Friend(id);
    if (!golfer || !IsWaiting() || find(id) != nullptr) continue;
    equip(*golfer);
    Enter(std::move(*golfer));
  }
}

void BattleRoom::welcome(std::int64_t player) const {
  tell<RsJoinGameRoom>(player, [](auto&) {});
  tell<RsGameRoomInfo>(player, [&](auto& info) {
    info = _info;
    if (IsWaiting()) info.WaitStatePastTime = std::int64_t(pastTime()) * _world.Pace;
  });
}

// Tells a player who is in a room of friends. He is announced himself, too, and the one who has opened the room may
// start.
void BattleRoom::welcomeFriend(std::int64_t player) const {
  for (const Seat& seat : _seats) {
    tell<NtEnterRoomPlayer>(player, [&](auto& entered) { entered.playerInfo = seat.Player; });
  }
  tell<NtChangeMaster>(player, [&](auto& master) { master.Suid = _seats.front().Player.UserUID; });
  tellFriends();
}

void BattleRoom::tellFriends() const {
  if (isAmongFriends() && _world.TellFriends) _world.TellFriends(_info);
}

void BattleRoom::Start() {
  if (!IsWaiting()) return;
  while (_seats.size() < _rules.Players && !isAmongFriends()) {
    ZRPlayerInfo computer = _golfers.Invite(freeSlot(), _seats.front().Player.TotalTrophy);
    equip(computer);
    _info.arrPlayerInfo->push_back(computer);
    _seats.push_back({std::move(computer), false});
  }
  _then = {};
  std::vector<std::int64_t> everybody;
  for (const Seat& seat : _seats) everybody.push_back(seat.Player.UserUID);
  // A player who looks for strangers could leave until now; from here on he is in a match.
  for (const Seat& seat : _seats) {
    if (!isAmongFriends() && seat.IsHere) welcome(seat.Player.UserUID);
    if (_world.BeginMatch && !seat.Player.AIFlag) _world.BeginMatch(seat.Player.UserUID, everybody);
  }
  enterHole();
}

void BattleRoom::enterHole() {
  _info.RoomState = ZRGameRoomState::SCENE_LOAD;
  tellFriends();
  _areAllLoaded = false;
  for (Seat& seat : _seats) seat.HasLoaded = seat.IsWaitingForCountdown = false;
  clearHole();
  tellAll<NtStartGame>([](auto&) {});
  tellAll<NtHoleInfo>([this](auto& info) { info = records(); });
}

void BattleRoom::loaded(Seat& seat) {
  if (std::ranges::none_of(_seats, &Seat::HasLoaded)) _firstLoaded = _world.Now();
  seat.HasLoaded = true;
  tellAll<NtLoadDonePlayer>([&](auto& done) { done.UID = seat.Player.UserUID; });
  if (_areAllLoaded) tell<NtAllLoadDone>(seat.Player.UserUID, [](auto&) {});
  checkReady();
}

// Goes on when all players are ready. Also called when one leaves, for whom the others would wait.
void BattleRoom::checkReady() {
  if (_info.RoomState != ZRGameRoomState::SCENE_LOAD || IsDeserted()) return;
  const bool isLate = std::ranges::any_of(_seats, &Seat::HasLoaded) &&
                      _world.Now() - _firstLoaded > std::chrono::duration<double>(_world.LoadLimit.TotalSeconds());
  const auto haveAll = [&](bool Seat::*step) {
    return std::ranges::all_of(_seats, [&](const Seat& one) { return !one.IsHere || one.*step || isLate; });
  };
  if (!_areAllLoaded && haveAll(&Seat::HasLoaded)) {
    _areAllLoaded = true;
    tellAll<NtAllLoadDone>([](auto&) {});
  }
  if (_areAllLoaded && haveAll(&Seat::IsWaitingForCountdown)) begin();
}

// --- What the players send

// Keeps the last packet of each kind, for players who come back.
static void keep(NtInGamePlayerShotProcess& known, const BattleRoom::Packet& packet) {
  using enum GOLF_DATA_ID;
  switch (packet->mID) {
    case CAMERA_SYNC:
      known.camera_sync = packet;
      break;
    case CAMERA_AIM_ENTER:
    case CAMERA_AIM_SECOND_ENTER:
    case CAMERA_IMPACT_ENTER:
    case CAMERA_PUTTING_ENTER:
      known.camera_enter = packet;
      known.drag_begin_sync = known.drag_sync = nullptr;
      break;
    case CAMERA_AIM_SECOND_BEGIN_DRAG:
    case CAMERA_IMPACT_BEGIN_DRAG:
    case CAMERA_PUTTING_BEGIN_DRAG:
      known.drag_begin_sync = packet;
      known.drag_sync = nullptr;
      break;
    case CAMERA_AIM_SECOND_DRAG:
    case CAMERA_IMPACT_DRAG:
    case CAMERA_PUTTING_DRAG:
      known.drag_sync = packet;
      break;
    case CAMERA_AIM_SECOND_END_DRAG:
    case CAMERA_IMPACT_END_DRAG:
    case CAMERA_PUTTING_END_DRAG:
      known.drag_begin_sync = known.drag_sync = nullptr;
      break;
    case CAMERA_AIM_DRAG_UPDATE:
      known.aim_update_sync = packet;
      break;
    case SPIN_CONTROL:
      known.spin_control = packet;
      break;
    case SELECT_BALL:
    case EQUIP_BALL:
      known.equip_ball = packet;
      break;
    case SELECT_BAG:
    case EQUIP_BAG:
      known.equip_bag = packet;
      break;
    case CMD_PacketCSAckSetupShot:
      known.ack_setup_shot = packet;
      break;
    default:
      break;
  }
}

void BattleRoom::Receive(std::int64_t player, const Packet& packet) {
  using enum GOLF_DATA_ID;
  Seat* const seat = find(player);
  if (!seat) return;
  if (!isIn(*seat)) {
    // A player who has his result already may wait for the word that he can go.
    if (PacketAs<RqLeaveGameRoom>(packet)) tell<RsLeaveGameRoom>(player, [](auto&) {});
    return;
  }
  if (const auto choice = PacketAs<NtGolfBagSlotChoice>(packet)) {
    const auto bag = Ptr<EquipBag>::Make();
    bag->UID = player;
    bag->mBagID = choice->Slot;
    return Receive(player, bag);
  }
  const bool isSetUp = packet->mID == CMD_PacketCSAckSetupShot;
  if (packet.As<PinewickRTNetClass::GolfData>() || isSetUp) {
    // Who comes back to his shot says so again. The others would look at his aim once more, and miss his stroke.
    if (isSetUp && seat->Known.ack_setup_shot) return;
    if (isSetUp) startClock(*seat);
    // While the next hole is loaded, a player's view may still be on the last one.
    if (_info.RoomState != ZRGameRoomState::SCENE_LOAD) keep(seat->Known, packet);
    return passOn(player, packet);
  }
  if (const auto shot = PacketAs<NtTakeShotComplete>(packet)) return fly(*seat, shot);
  if (const auto ball = PacketAs<NtBallFlightSync>(packet)) return rest(*seat, ball);
  if (const auto words = PacketAs<RqRoomChat>(packet)) return chat(player, *words);
  if (const auto answer = PacketAs<RqUserBetting>(packet)) {
    if (_info.RoomState != ZRGameRoomState::REWARD_DISPLAY) return;  // he may have seen the other's ball already
    for (Seat& one : _seats) {
      if (&one == seat || one.Player.AIFlag) bet(one, answer->bBetting);  // golfers do as the player does
    }
    return;
  }
  switch (packet->mID) {
    case CMD_PacketCSRqStartGame:
      // A friend may have left while the host pressed the button.
      if (seat == &_seats.front() && _seats.size() > 1) Start();
      return;
    case CMD_PacketCSNtLoadDone:
      return loaded(*seat);
    case CMD_PacketCSNtWaitCountdown:
      seat->IsWaitingForCountdown = true;
      return checkReady();
    case CMD_PacketCSRqPing:
      if (_info.RoomState != ZRGameRoomState::PLAYING) return;
      return tell<NtPingState>(player, [&](auto& state) {
        state.PingStateAndIngameTimeInfo.Emplace().push_back(PlayerPingStateAndIngameTime{player, 0, 0, pastTime()});
      });
    case CMD_PacketCSRqCancelMatch:
      // Nobody can cancel once the match is made: the player has paid for it, and the others wait for him.
      if (!IsWaiting()) return tell<RsCancelMatch>(player, [](auto&) {});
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
  constexpr std::int16_t firstAutomatic = 29;  // from here on the game speaks for the player
  for (const Seat& seat : _seats) {
    const std::int64_t listener = seat.Player.UserUID;
    const bool isMeant = words.target != ZREmoticonType::ONE || listener == words.targetUID;
    const bool isKnown = listener == from && words.emoticon < firstAutomatic;  // what he chose, his device has shown
    if (!seat.IsHere || !isMeant || isKnown) continue;
    tell<RsRoomChat>(listener, [&](auto& heard) {
      heard.senderUID = from;
      heard.targetUID = words.targetUID;
      heard.emoticon = words.emoticon;
      heard.target = words.target;
    });
  }
}

// --- Coming and going

void BattleRoom::leave(Seat& seat) {
  const std::int64_t id = seat.Player.UserUID;
  if (IsWaiting()) {
    const auto place = std::ranges::find(_seats, &seat, [](const Seat& one) { return &one; }) - _seats.begin();
    _seats.erase(_seats.begin() + place);
    _info.arrPlayerInfo->erase(_info.arrPlayerInfo->begin() + place);
    if (_seats.empty()) _info.RoomState = ZRGameRoomState::GAME_END;
    if (!isAmongFriends()) return;
    if (place == 0) _info.RoomState = ZRGameRoomState::GAME_END;  // friends don't stay without their host
    tellFriends();
    return tellAll<NtLeaveRoomPlayer>([&](auto& left) { left.UID = id; });
  }
  if (IsOver()) return;
  tellAll<NtLeaveRoomPlayerInGame>([&](auto& left) {
    left.slotId = seat.Player.slotId;
    left.UID = id;
  });
  seat.IsHere = false;
  seat.HasLeft = true;
  // For others only the end of the hole does that.
  if (_info.RoomState == ZRGameRoomState::PLAYING && !isNearPin()) count(seat);
  settle(seat);
  if (_world.LeaveMatch) _world.LeaveMatch(id);
  if (std::ranges::none_of(_seats, [](const Seat& one) { return isIn(one) && !one.Player.AIFlag; })) {
    _info.RoomState = ZRGameRoomState::GAME_END;
    return;
  }
  // A player who comes back later doesn't meet the one who has left.
  std::erase_if(*_info.arrPlayerInfo, [id](const auto& player) { return player->UserUID == id; });
  (_info.LeavePlayers ? *_info.LeavePlayers : _info.LeavePlayers.Emplace()).push_back(seat.Player);
  checkReady();
  if (_info.RoomState != ZRGameRoomState::PLAYING) return;
  seat.IsDone = true;
  if (_then) return;  // this is between two turns, or the hole is over anyway
  if (!winByDefault() && seat.IsShooting) next(seat);
}

void BattleRoom::Quit(std::int64_t player) {
  Seat* const seat = find(player);
  if (seat && isIn(*seat)) leave(*seat);
}

void BattleRoom::Lose(std::int64_t player) {
  Seat* const seat = find(player);
  if (!seat || !(seat->IsHere || seat->IsComingBack)) return;
  if (IsWaiting()) return leave(*seat);
  seat->IsHere = seat->IsComingBack = false;
  seat->Gone = _world.Now();
  checkReady();
}

// Moves the clocks on by the time in which nobody was there.
void BattleRoom::resumeClocks() {
  Clock::time_point last;
  for (const Seat& seat : _seats) last = std::max(last, seat.Gone);
  const auto pause = _world.Now() - last;
  for (Clock::time_point* const time : {&_firstLoaded, &_start, &_lastTold, &_due}) *time += pause;
  for (Seat& seat : _seats) seat.ShotStart += pause;
}

void BattleRoom::Return(std::int64_t player) {
  Seat* const back = find(player);
  if (!back || !isIn(*back)) return;
  if (IsDeserted()) resumeClocks();
  back->IsComingBack = _info.RoomState == ZRGameRoomState::REWARD_DISPLAY;
  if (!back->IsComingBack) bringBack(*back);
}

void BattleRoom::bringBack(Seat& back) {
  const std::int64_t player = back.Player.UserUID;
  back.IsHere = true;
  back.IsComingBack = back.HasLoaded = back.IsWaitingForCountdown = false;
  for (const Seat& seat : _seats) {
    if (!isIn(seat)) tell<NtLeaveRoomPlayer>(player, [&](auto& left) { left.UID = seat.Player.UserUID; });
  }
  tell<RsGameRoomInfo>(player, [&](auto& info) {
    info = _info;
    for (auto& one : *info.arrPlayerInfo) {
      const Seat& seat = *find(one->UserUID);
      // Among the shots before this one.
      one->TimeOutShotCount = std::min(seat.TimeOvers, std::max(seat.Known.CurrentShotCount - 1, 0));
    }
    if (_world.RecallMissions) _world.RecallMissions(player, info);
  });
  tell<NtHoleInfo>(player, [this](auto& info) { info = records(); });
  for (const Seat& seat : _seats) {
    if (!isIn(seat)) continue;
    tell<NtInGamePlayerShotProcess>(player, [&](auto& state) {
      state = seat.Known;
      state.UID = seat.Player.UserUID;
      const auto flown = std::chrono::duration_cast<std::chrono::milliseconds>(_world.Now() - seat.ShotStart);
      if (state.PlayState == GolfPlayState::FLIGHT_BALL) state.ball_flight_past_time = std::int32_t(flown.count());
    });
  }
  tell<NtReLoginGameServerDone>(player, [](auto&) {});
  // His device shows the ball in the cup, and will never say that it has dropped.
  if (isFlying(back) && back.IsHoled) bringToRest(back);
}
