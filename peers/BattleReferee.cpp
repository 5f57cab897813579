#include <algorithm>
#include <cmath>
#include <ctime>
#include <limits>

#include "battle/PacketHandlers.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/BattleRoom.hpp"
#include "peers/Neighbours.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "tables/lookups/TbBallEx.hpp"

// The referee's work from the first shot of a hole to its end, and on to the next one.

using namespace PinewickRTNetClass;
using namespace PinewickCommon;

namespace {

constexpr int MostOverPar = 3;           // in modes where all play at once
constexpr int MostTimeOvers = 2;         // in matches against the clock
constexpr float WithoutShot = 999;       // metres from the pin, for a player who has let his turn pass
constexpr float LongestFlight = 60'000;  // ms
constexpr double Thinking = 0.5;         // seconds that a computer takes
constexpr double SecondsOfGrace = 2;     // seconds, for packets that are still on their way
constexpr double SlowDevice = 10;        // seconds that a slow device needs to show a flight that is over elsewhere
constexpr double LastLook = 1.5;         // seconds to look at the ball that has ended the hole
constexpr double TimeToRead = 2;         // seconds in which everybody reads that a turn was lost
constexpr double GoldFlight = 5;         // seconds in which everybody sees who pays whom
constexpr double LongestDraw = 8.5;      // seconds until both players have seen the hole and who tees off
constexpr int MostStrokeFees = 4;        // so many of these fees each player has to bring, and can lose

void add(Maybe<std::vector<std::int64_t>>& list, std::int64_t player) {
  (list ? *list : list.Emplace()).push_back(player);
}

ParResult parResult(const int shots, const int par) {
  if (shots == 1) return ParResult::HOLE_IN_ONE;
  const int over = std::max(shots - par, Number(ParResult::ALBATROSS));
  return over <= Number(ParResult::TRIPLE_BOGEY) ? ParResult(over) : ParResult::NOT_COMPLETE;
}

// Adds the trophies of a match, as the game server does for players. A golfer has won all of his on this tour.
void countTrophies(ZRGameResult& golfer) {
  golfer.UserTourTrophy = golfer.UserTotalTrophy;
  golfer.MaxTrophy = std::numeric_limits<std::int32_t>::max();
  golfer.UserTotalTrophy = std::max(golfer.UserTotalTrophy + golfer.RewardTrophy, 0);
}

// Whether players see a clock for each shot. Where they don't, a stroke that it took would be lost without a word.
bool hasShotClock(ZRGameMode mode) { return !IsFreeForAll(mode) && mode != ZRGameMode::CHALLENGE; }

}  // namespace

// Also before a hole has loaded: who leaves then has done nothing on it.
void BattleRoom::clearHole() {
  for (Seat& seat : _seats) {
    seat.IsShooting = seat.IsHoled = false;
    seat.IsDone = !isIn(seat);
    seat.Shots = seat.TimeOvers = 0;
    seat.Distance = WithoutShot;
    seat.MoveTime = 0;
    seat.Known = {};
  }
}

void BattleRoom::begin() {
  _info.RoomState = ZRGameRoomState::PLAYING;
  _start = _lastTold = _world.Now();
  _golfers.BeginHole(_info, _rules.Mercy);
  _winds.clear();
  clearHole();
  // The order in which the players tee off. In some modes a draw decides it.
  std::vector<Seat*> turns;
  for (Seat& seat : _seats) turns.push_back(&seat);
  if (IsSelectTurnMode(_info.byGameMode))
    std::ranges::rotate(turns, turns.begin() + _weather.Range(0, std::int32_t(turns.size())));
  tellAll<RqStartCountdown>([&](auto& countdown) {
    auto& order = countdown.TurnInfo.Emplace().TurnSequence.Emplace();
    for (const Seat* const seat : turns) {
      if (isIn(*seat)) order.push_back(seat->Player.UserUID);
    }
    countdown.TurnInfo->TurnType = _info.byPlayMode;
  });
  if (IsPractice(_info.byGameMode) || winByDefault()) return;  // a player in practice is his own referee
  const auto first = std::ranges::find(turns, false, &Seat::IsDone);
  if (IsSelectTurnMode(_info.byGameMode) && !isNearPin()) {
    return later(TimeSpan::FromSeconds(LongestDraw / _world.Pace), [this, seat = *first] {
      if (!winByDefault()) setUp(*seat);  // the other player may have left meanwhile
    });
  }
  if (_isTurnByTurn) return setUp(**first);
  for (Seat* const seat : turns) {
    if (!seat->IsDone) setUp(*seat);
  }
}

std::int32_t BattleRoom::pastTime() const { return std::int32_t(secondsSince(_start) * 1000); }

const BattleRoom::Wind& BattleRoom::windOf(int shot) {
  while (int(_winds.size()) <= shot) {
    _winds.push_back({_weather.Range(_rules.LeastWind, _rules.MostWind), _weather.Range(0.0f, 359.0f)});
  }
  return _winds[std::size_t(shot)];
}

void BattleRoom::setUp(Seat& seat) {
  const auto setup = Ptr<NtSetupShot>::Make();
  setup->UID = seat.Player.UserUID;
  setup->CurrentCount = seat.Shots;
  const Wind& wind = windOf(seat.Shots);
  setup->WindSpeed = wind.Speed;
  setup->WindDirection = wind.Direction;
  const auto last = PacketAs<NtTakeShotComplete>(seat.Known.takeshot_complete);
  const bool wasLost = last && last->Data && last->Data->shotType == SHOT_TYPE::OB;
  setup->bChangeBall = seat.Shots == 0 || wasLost;
  seat.IsShooting = true;
  seat.ShotStart = _world.Now();
  seat.Known.setup_shot = setup;
  for (BattleRoom::Packet* const old :
       {&seat.Known.ack_setup_shot, &seat.Known.takeshot_complete, &seat.Known.camera_enter, &seat.Known.camera_sync,
        &seat.Known.aim_update_sync, &seat.Known.spin_control, &seat.Known.drag_begin_sync, &seat.Known.drag_sync}) {
    *old = nullptr;  // belongs to the shot before
  }
  seat.Known.CurrentShotCount = seat.Shots + 1;
  seat.Known.PlayState = GolfPlayState::SETUP_SHOT;
  if (seat.IsHere) return _post(seat.Player.UserUID, setup);
  const bool isWaitedFor = std::ranges::all_of(_seats, [](const Seat& one) { return !one.IsHere || one.IsDone; });
  if (seat.Player.AIFlag) _golfers.TakeTurn(seat.Player, *setup, isWaitedFor);
  // The other players hear of a turn from the player who takes it.
  const auto taken = Ptr<AckSetupShot>::Make();
  taken->UID = setup->UID;
  taken->CurrentCount = setup->CurrentCount;
  taken->WindSpeed = setup->WindSpeed;
  taken->WindDirection = setup->WindDirection;
  taken->bChangeBall = setup->bChangeBall;
  taken->ShotCount = std::uint8_t(seat.Shots + 1);
  taken->HoleNo = _info.HoleNo;
  passOn(0, taken);
}

std::int32_t BattleRoom::Seat::Ball() const {
  if (const auto equipped = PacketAs<EquipBall>(Known.equip_ball)) return std::int32_t(equipped->mBallID);
  if (const auto chosen = PacketAs<ChangeBall>(Known.equip_ball)) return std::int32_t(chosen->mSelectBallID);
  return Player.SelectedBallIdx;
}

// A ball lasts for a hole, if it isn't lost. The next hole begins with another of its kind.
void BattleRoom::Seat::UseBall() {
  Player.SelectedBallIdx = Ball();
  if (!Player.Inventory || Player.SelectedBallIdx == TbBallEx::defaultBallIdx) return;
  for (auto& item : *Player.Inventory) {
    if (item && item->ItemID == Player.SelectedBallIdx && item->quantity > 0) --item->quantity;
  }
}

std::int32_t BattleRoom::Seat::Bag() const {
  if (const auto equipped = PacketAs<EquipBag>(Known.equip_bag)) return equipped->mBagID;
  if (const auto shown = PacketAs<ChangeBag>(Known.equip_bag)) return shown->mSelectBagID;
  return Player.GolfBagSlot.OrEmpty().SelectedSlot;
}

bool BattleRoom::isFlying(const Seat& seat) { return seat.IsShooting && seat.Known.takeshot_complete; }

// Passes a shot on. The player's device knows where the ball will end, and can't celebrate before the referee agrees.
void BattleRoom::fly(Seat& seat, const Ptr<NtTakeShotComplete>& shot) {
  if (!seat.IsShooting || isFlying(seat) || !shot->Data) return;
  passOn(seat.Player.UserUID, shot);
  seat.Known.takeshot_complete = shot;
  seat.Known.PlayState = GolfPlayState::FLIGHT_BALL;
  seat.ShotStart = _world.Now();
  seat.MoveTime = std::clamp(shot->MaxMoveTime, 0.0f, LongestFlight);
  seat.HasPlayed = true;
  const auto setup = PacketAs<NtSetupShot>(seat.Known.setup_shot);
  const bool isNewBall = setup && setup->bChangeBall;
  if (isNewBall) seat.UseBall();
  const Vector3 left = NextPos(*shot->Data) - _rules.Pin;
  if (_world.EndShot && !seat.Player.AIFlag) {
    _world.EndShot(seat.Player.UserUID,
                   {*shot->Data, seat.Shots + 1, _rules.Par, std::hypot(left.x, left.z), isNewBall ? seat.Ball() : 0});
  }
  if (!shot->Data->holeIn) return;
  seat.Known.last_position = shot->Data;  // players who come back do so after the ball has dropped
  seat.IsHoled = true;
  ++seat.Shots;
  finish(seat, PlayCompleteType::HOLE_COMPLETE);
}

void BattleRoom::rest(Seat& seat, const Ptr<NtBallFlightSync>& ball) {
  if (!isFlying(seat)) return;
  if (seat.IsHoled && !isFollowed()) passOn(seat.Player.UserUID, seat.Known.play_complete);  // the ball has dropped
  passOn(0, ball);  // also to the player, whose shot counts only now
  const auto swing = seat.Known.takeshot_complete.As<NtTakeShotComplete>()->Data;
  seat.Known.last_position = swing;
  if (!seat.IsDone) seat.Known.PlayState = GolfPlayState::PAR_COMPLETE;
  seat.Distance = seat.IsHoled ? 0 : ::Distance(NextPos(*swing), _rules.Pin);  // measured as the players' devices do it
  next(seat);
}

// Ends the flight of a ball in place of a player whose device can't tell any more.
void BattleRoom::bringToRest(Seat& seat) {
  const auto shot = seat.Known.takeshot_complete.As<NtTakeShotComplete>();
  const auto ball = Ptr<NtBallFlightSync>::Make();
  ball->UID = seat.Player.UserUID;
  ball->BallPosition = shot->Data->resultPos;
  ball->IsCompletion = true;
  ball->IsHoleCupCompletion = shot->Data->holeIn;
  ball->ShotCount = shot->ShotCount;
  ball->HoleNo = shot->HoleNo;
  rest(seat, ball);
}

void BattleRoom::pass(Seat& seat) {
  const auto pass = Ptr<NtTakeShotComplete>::Make();
  pass->UID = seat.Player.UserUID;
  pass->Data = Ptr<SwingInfo>::Make();
  pass->Data->shotType = SHOT_TYPE::TIME_OVER;
  ++seat.TimeOvers;
  seat.Known.takeshot_complete = pass;
  seat.Known.PlayState = GolfPlayState::PAR_COMPLETE;
  passOn(0, pass);
  if (!_isTurnByTurn) return next(seat);
  seat.IsShooting = false;
  later(TimeSpan::FromSeconds(TimeToRead / _world.Pace), [this, &seat] {
    if (!winByDefault()) next(seat);  // the other player may have left meanwhile
  });
}

int BattleRoom::mostShots() const { return _isTurnByTurn ? _rules.MostShots : _rules.Par + MostOverPar; }

// Goes on after a shot of this seat.
void BattleRoom::next(Seat& seat) {
  seat.IsShooting = false;
  if (!seat.IsHoled) ++seat.Shots;
  if (seat.IsDone) {
    // The ball is in the cup.
  } else if (IsMaxTime(_info.byGameMode) && seat.TimeOvers == MostTimeOvers) {
    finish(seat, PlayCompleteType::FORCE_PLAYEND_OF_TIMEOVER_SHOTCOUNT);
  } else if (isForOneShot() || seat.Shots >= mostShots()) {
    finish(seat, PlayCompleteType::MAX_PAR_OF_SHOT_COMPLETE);
  } else if (isLeftAlone()) {
    finish(seat, PlayCompleteType::WIN_BY_DEFAULT);
  }
  if (IsOneVsOne(_info.byGameMode)) finishBeaten();
  const bool isPaying = _rules.StrokeFee > 0 && payStrokes(seat.Shots);
  if (std::ranges::all_of(_seats, [](const Seat& one) { return one.IsDone && !one.IsShooting; })) return endSoon();
  if (!_isTurnByTurn) return seat.IsDone ? void() : setUp(seat);
  if (!isPaying) return turnAfter(seat);
  later(TimeSpan::FromSeconds(GoldFlight / _world.Pace), [this, &seat] { turnAfter(seat); });
}

void BattleRoom::turnAfter(const Seat& seat) {
  if (std::ranges::all_of(_seats, &Seat::IsDone)) return endSoon();  // the others have left meanwhile
  auto following = std::ranges::find(_seats, &seat, [](const Seat& one) { return &one; });
  do {
    if (++following == _seats.end()) following = _seats.begin();
  } while (following->IsDone);
  setUp(*following);
}

// Collects the fees for strokes when all have taken this shot: each player who is still out pays each one who is in the
// cup, as long as he can pay them all.
bool BattleRoom::payStrokes(int turn) {
  if (std::ranges::any_of(_seats, [turn](const Seat& one) { return !one.IsDone && one.Shots < turn; })) return false;
  std::vector<Seat*> winners, losers;
  for (Seat& seat : _seats) {
    if (isIn(seat) && seat.IsHoled) winners.push_back(&seat);
  }
  const std::int32_t all = _rules.StrokeFee * std::int32_t(winners.size());
  for (Seat& seat : _seats) {
    const bool canPay = seat.Paid + all <= MostStrokeFees * _rules.StrokeFee;
    if (isIn(seat) && !seat.IsHoled && canPay) losers.push_back(&seat);
  }
  if (winners.empty() || losers.empty()) return false;
  for (Seat* const seat : winners) seat->Won += _rules.StrokeFee * std::int32_t(losers.size());
  for (Seat* const seat : losers) seat->Paid += all;
  tellAll<NtStrokeMoneyInfo>([&](auto& told) {
    told.StrokeFee = _rules.StrokeFee;
    told.ShotNo = turn;
    for (const Seat* const seat : winners) add(told.StrokePlusUsers, seat->Player.UserUID);
    for (const Seat* const seat : losers) add(told.StrokeMinusUsers, seat->Player.UserUID);
  });
  return true;
}

// Ends the hole for players who can't draw any more: they have taken as many shots as one who is in the cup.
void BattleRoom::finishBeaten() {
  for (const Seat& winner : _seats) {
    for (Seat& other : _seats) {
      if (winner.IsHoled && !other.IsDone && other.Shots >= winner.Shots) {
        finish(other, PlayCompleteType::LOSE_SCORE_OF_WINNER_PAR);
      }
    }
  }
}

// Whether a duel, or the contest for the first place, has only one player left: he has won it.
bool BattleRoom::isLeftAlone() const {
  const bool isContest = IsOneVsOne(_info.byGameMode) || (isNearPin() && !IsNearPinChallenge(_info.byGameMode));
  return isContest && std::ranges::count_if(_seats, isIn) <= 1;
}

// Ends the match of a player who is left alone. True when he is, and no stroke of his is still in the air: that one
// counts.
bool BattleRoom::winByDefault() {
  const auto flies = [](const Seat& seat) { return isIn(seat) && isFlying(seat); };
  if (!isLeftAlone() || std::ranges::any_of(_seats, flies)) return false;
  for (Seat& seat : _seats) {
    seat.HasPlayed |= isIn(seat);
    if (!seat.IsDone) finish(seat, PlayCompleteType::WIN_BY_DEFAULT);
    seat.IsShooting = false;
  }
  end();
  return true;
}

// Ends the hole a little later: everybody sees the last ball come to rest before the results.
void BattleRoom::endSoon() {
  double left = 0;
  for (const Seat& seat : _seats) {
    left = std::max(left, seat.MoveTime / 1000 / _world.Pace - secondsSince(seat.ShotStart));
  }
  // Two players look at the last ball until their devices have dealt with all that came before the end.
  if (!IsOneVsOne(_info.byGameMode)) left += LastLook / _world.Pace;
  later(TimeSpan::FromSeconds(left), [this] { end(); });
}

void BattleRoom::finish(Seat& seat, PlayCompleteType why) {
  seat.IsDone = true;
  // When the time is up it is up for all at once, and nobody wins by a millisecond.
  seat.EndTime = why == PlayCompleteType::TIME_ATTACK_TIMEOVER ? _info.TimeAttackLimitTime : pastTime();
  const auto complete = Ptr<NtPlayComplete>::Make();
  complete->UID = seat.Player.UserUID;
  complete->ShotCount = std::int16_t(seat.Shots);
  complete->IsHoleInSuccess = seat.IsHoled;
  complete->FinishType = why;
  complete->HoleOutIngamePastTime = seat.EndTime;
  seat.Known.play_complete = complete;
  seat.Known.PlayState = GolfPlayState::PLAY_END;
  const bool isToDrop = seat.IsHoled && isFlying(seat) && !isFollowed();
  if (!isToDrop) {
    passOn(0, complete);
  } else if (seat.IsHere) {
    _post(complete->UID, complete);  // the other players hear of it when the ball drops
  }
  if (seat.IsHoled || isNearPin()) record(seat);
}

// How many have played a hole how well: from an eagle to two over par, or from the innermost ring around the pin
// outwards. Some holes are easier than others.
static HoleStatistics statisticsOf(std::int32_t hole, bool isNearPin) {
  const std::int64_t ease = hole * 7 % 10;
  if (isNearPin) return {17 + 3 * ease, 64 + 5 * ease, 121, 143 - 4 * ease, 78 - 5 * ease};
  return {1 + ease / 2, 31 + 7 * ease, 204, 158 - 9 * ease, 89 - 6 * ease};
}

// The records of the hole. The neighbours have played every hole before.
NtHoleInfo& BattleRoom::records() const {
  constexpr std::int32_t scores[] = {-1, -1, 0, 0, 1};  // scores against par
  NtHoleInfo& hole = (*_world.Records)[isNearPin() ? -_info.HoleNo : _info.HoleNo];
  hole.GameMode = _info.byGameMode;
  hole.Tour = _info.byTourType;
  hole.Hole = _info.HoleNo;
  hole.IsNearpin = isNearPin();
  if (hole.BestPlayers) return hole;
  auto& best = hole.BestPlayers.Emplace();
  const auto& neighbours = Neighbour::All();
  for (std::size_t i = 0; i < std::min(std::size(scores), neighbours.size()); ++i) {
    const Neighbour& one = neighbours[(i + std::size_t(_info.HoleNo)) % neighbours.size()];
    const std::int64_t age = std::int64_t(i + 1) * 31 * TimeSpan::TicksPerHour;
    best.push_back(HoleBestPlayer{one.Id, one.Card(), 2.4f * float(i + 1),
                                  Number(parResult(_rules.Par + scores[i], _rules.Par)),
                                  DateTime::UnixEpochTicks + std::time(nullptr) * TimeSpan::TicksPerSecond - age});
  }
  hole.Statistics = statisticsOf(_info.HoleNo, isNearPin());
  return hole;
}

// Enters a result into the hole's records: the five best, each player once.
void BattleRoom::record(const Seat& seat) const {
  constexpr std::size_t most = 5;
  NtHoleInfo& hole = records();
  HoleBestPlayer play;
  play.Suid = seat.Player.UserUID;
  play.UserDetail = seat.Player.UserDetail;
  play.NearpinDistance = seat.IsHoled ? 0 : seat.Distance;
  play.Score = Number(parResult(seat.Shots, _rules.Par));
  play.RenewUtcTicks = DateTime::UnixEpochTicks + std::time(nullptr) * TimeSpan::TicksPerSecond;
  auto& best = *hole.BestPlayers;
  const auto isBetter = [this](const Maybe<HoleBestPlayer>& one, const Maybe<HoleBestPlayer>& other) {
    return isNearPin() ? one->NearpinDistance < other->NearpinDistance : one->Score < other->Score;
  };
  best.insert(best.begin(), play);  // before equal ones, as the players' devices do it
  std::ranges::stable_sort(best, isBetter);
  std::vector<std::int64_t> seen;
  std::erase_if(best, [&](const Maybe<HoleBestPlayer>& one) {
    const bool isKnown = std::ranges::count(seen, one->Suid) > 0;
    seen.push_back(one->Suid);
    return isKnown;
  });
  if (best.size() > most) best.resize(most);
  HoleStatistics& all = *hole.Statistics;
  std::int64_t* const levels[] = {&all.ScoreLevel1Count, &all.ScoreLevel2Count, &all.ScoreLevel3Count,
                                  &all.ScoreLevel4Count, &all.ScoreLevel5Count};
  constexpr float rings[] = {3, 6, 10, 20};  // metres around the pin
  const auto ring = std::ranges::lower_bound(rings, play.NearpinDistance) - rings;
  const int score = std::clamp(seat.Shots - _rules.Par + 2, 0, 4);  // from an eagle to two over par
  ++*levels[isNearPin() ? int(ring) : score];
}

// --- The clock

double BattleRoom::limitOf(const Seat& seat) const {
  if (isFlying(seat)) return seat.MoveTime / 1000 / _world.Pace + (seat.IsHere ? SlowDevice : 0);
  const double limit = _world.ShotLimit.TotalSeconds() + SecondsOfGrace;
  if (seat.Player.AIFlag) return _golfers.CanPlay() ? limit : Thinking;
  if (seat.IsHere) return hasShotClock(_info.byGameMode) ? limit : std::numeric_limits<double>::max();
  // A player who has been away for as long as a shot may take isn't waited for again.
  return std::clamp(limit - std::chrono::duration<double>(seat.ShotStart - seat.Gone).count(), Thinking, limit);
}

// Gives a player the whole time for his shot from when he sees that it is his turn: until then his device may have
// shown him the last ball.
void BattleRoom::startClock(Seat& seat) const {
  if (!seat.IsShooting || isFlying(seat) || seat.Known.ack_setup_shot) return;
  const auto latest = seat.ShotStart + std::chrono::milliseconds(std::int64_t(SlowDevice * 1000 / _world.Pace));
  seat.ShotStart = std::min(_world.Now(), latest);
}

void BattleRoom::judge() {
  if (_then) return;  // the hole is over
  for (Seat& seat : _seats) {
    if (!seat.IsShooting || secondsSince(seat.ShotStart) < limitOf(seat)) continue;
    return isFlying(seat) ? bringToRest(seat) : pass(seat);  // this may have ended the hole
  }
  if (!_isTurnByTurn && secondsSince(_start) > _world.HoleLimit.TotalSeconds() + SecondsOfGrace) {
    for (Seat& seat : _seats) {
      if (!seat.IsDone) finish(seat, PlayCompleteType::TIME_ATTACK_TIMEOVER);
      seat.IsShooting = false;
    }
    return end();
  }
  if (secondsSince(_lastTold) < 1) return;
  _lastTold = _world.Now();
  tellClocks();
}

void BattleRoom::tellClocks() const {
  for (const Seat& seat : _seats) {
    if (!seat.IsShooting || isFlying(seat) || !hasShotClock(_info.byGameMode)) continue;
    const bool hasBegun = !seat.IsHere || seat.Known.ack_setup_shot;
    const std::int32_t past = hasBegun ? std::int32_t(secondsSince(seat.ShotStart) * 1000) : 0;
    tellAll<NtShotLimitCountdown>([&](auto& clock) {
      clock.LimitTimeInfo = ShotCompleteLimitTimeInfo{seat.Player.UserUID, _info.ShotLimitTime, past, pastTime()};
    });
  }
  if (_isTurnByTurn || IsMaxTime(_info.byGameMode)) return;  // in these modes each shot has its own clock
  tellAll<NtRetireLimitCountdown>([&](auto& clock) {
    clock.LimitTimeInfo = RetireLimitTimeInfo{_info.TimeAttackLimitTime, pastTime(), pastTime()};
  });
}

// --- The end of a hole

void BattleRoom::end() {
  _then = {};
  _info.RoomState = ZRGameRoomState::REWARD_DISPLAY;
  if (!isNearPin()) {
    for (Seat& seat : _seats) {
      if (isIn(seat)) count(seat);
    }
  }
  const std::vector<Place> places = ranking();
  if (!_info.ScoreBook) _info.ScoreBook.Emplace();
  auto& round = _info.ScoreBook->emplace_back().Emplace();  // for the standings on the way to the next hole
  for (const Place& place : places) {
    ZRGameResult& result = *round.emplace_back(resultOf(place));
    // A packet has only room for so much, and the standings don't show what was in the bags.
    result.ResultEquipItem.Reset();
  }
  if (_info.Round < _rules.Rounds) {
    tellEnd(places, [](auto&) { return false; });
    // Players who don't take turns have seen the standings all along, so the pause is shorter.
    const TimeSpan pause{_world.Pause.Ticks / (_isTurnByTurn ? 1 : 2)};
    return later(pause, [this] { goOn(_info.byCreateMode); });
  }
  const auto isFirst = [](const Place& place) { return place.Rank == 1; };
  const auto isHuman = [&](const Place& place) { return isFirst(place) && !place.Player->Player.AIFlag; };
  const bool canPlayOff = !isForOneShot() && (IsOneVsOne(_info.byGameMode) || IsMaxTime(_info.byGameMode));
  if (!canPlayOff || std::ranges::count_if(places, isFirst) < 2 || std::ranges::none_of(places, isHuman)) {
    tellEnd(places, [](auto&) { return true; });
    _info.RoomState = ZRGameRoomState::GAME_END;
    return;
  }
  tellEnd(places, [&](const Place& place) { return !isFirst(place); });
  for (const Place& place : places) {
    if (!isFirst(place)) place.Player->IsHere = false, place.Player->IsOut = true;
  }
  // Meanwhile the players think about the stake.
  later({_world.Pause.Ticks * 5 / 2}, [this] { goOn(ZRCreateMode::NEAR_PIN); });
}

// Adds the hole to the player's sum. A hole without the ball in the cup counts more strokes than anybody may play on
// it.
void BattleRoom::count(Seat& seat) const {
  // Among eight a hole costs no more than one over par, if the ball is in.
  const std::int32_t most = IsFreeForAll(_info.byGameMode) ? _rules.Par + 1 : seat.Shots;
  const std::int32_t shots = seat.IsHoled ? std::min(seat.Shots, most) : mostShots() + 1;
  seat.AllShots += shots;
  seat.AllOverPar += shots - _rules.Par;
  seat.AllTime += seat.EndTime;
  auto& tournament = seat.Player.TournamentRoundResult;
  if (tournament) tournament->push_back(ZRTournamentRoundResult{.parResult = shots - _rules.Par});
  if (_world.EndHole && !seat.Player.AIFlag) _world.EndHole(seat.Player.UserUID, shots - _rules.Par);
}

std::vector<BattleRoom::Place> BattleRoom::ranking() {
  // A player who does nothing can't win.
  const auto isLast = [](const Seat& seat) { return seat.HasLeft || !seat.HasPlayed; };
  // The value by which players are ranked: the lower, the better.
  const auto score = [&](const Place& place) {
    const Seat& seat = *place.Player;
    if (isLast(seat)) return std::pair(1e9, 0.0);
    if (isForOneShot()) return std::pair(double(seat.Distance), 0.0);
    return std::pair(double(seat.AllOverPar), IsFreeForAll(_info.byGameMode) ? double(seat.AllTime) : 0.0);
  };
  std::vector<Place> places;
  for (Seat& seat : _seats) {
    if (!seat.IsOut) places.push_back({&seat, 1});
  }
  std::ranges::stable_sort(places, {}, score);
  for (std::size_t i = 1; i < places.size(); ++i) {
    places[i].Rank = score(places[i]) == score(places[i - 1]) ? places[i - 1].Rank : std::uint8_t(i + 1);
  }
  for (Place& place : places) {
    if (isLast(*place.Player)) place.Rank = std::uint8_t(places.size());
  }
  return places;
}

// The player's clubs and ball, which everybody may see after the match.
ResultEquipItem BattleRoom::Seat::Equipment() const {
  ResultEquipItem equipment;
  equipment.BallIdx = Ball();
  equipment.ClubFittingOptions = Player.ClubFittingOptions;
  auto& clubs = equipment.BagClubs.Emplace();
  for (const auto& place : Player.BagItem.OrEmpty()) {
    for (const auto& item : Player.Inventory.OrEmpty()) {
      const bool isInBag = place && place->BagIndex == Bag();
      if (isInBag && item && item->itemUID == place->ItemUID) clubs.push_back(item);
    }
  }
  return equipment;
}

ZRGameResult BattleRoom::resultOf(const Place& place) const {
  const Seat& seat = *place.Player;
  if (seat.Settled) return *seat.Settled;
  ZRGameResult result;
  result.slotId = seat.Player.slotId;
  result.rank = place.Rank;
  result.retire = seat.HasLeft;
  result.playTime = seat.EndTime;
  result.UID = seat.Player.UserUID;
  result.ParResult = seat.IsHoled ? parResult(seat.Shots, _rules.Par) : ParResult::NOT_COMPLETE;
  result.ShotCount = seat.Shots;
  result.MainHolePar = result.ParCountOfMainMatch = _rules.Par;
  result.AllRoundShotCount = seat.AllShots;
  result.AllRoundParResult = seat.AllOverPar;
  result.AllRoundHoleOutTime = seat.AllTime;
  result.NearpinDistance = seat.Distance;
  result.UserTotalTrophy = seat.Player.TotalTrophy;
  result.ScratchPlusGold = seat.Won;
  result.ScratchMinusGold = seat.Paid;
  result.ResultEquipItem = seat.Equipment();
  result.ResultEquipItem->Hole = _info.HoleNo;
  result.ResultEquipItem->Par = std::int16_t(_rules.Par);
  return result;
}

void BattleRoom::bet(Seat& seat, bool doubles) {
  seat.Player.bettingRadio = doubles ? Doubles : DoesNotDouble;
  tellAll<RsUserBetting>([&](auto& told) {
    told.retCode = std::int16_t(seat.Player.bettingRadio);
    told.UID = seat.Player.UserUID;
  });
  // With both answers, or a refusal, the players have nothing left to think about.
  if (!doubles || isStakeDoubled())
    _due = std::min(_due, _world.Now() + std::chrono::milliseconds(std::int64_t(_world.Pause.TotalMilliseconds() / 3)));
}

bool BattleRoom::isStakeDoubled() const {
  return IsOneVsOne(_info.byGameMode) &&
         std::ranges::all_of(_seats, [](const Seat& seat) { return seat.Player.bettingRadio == Doubles; });
}

// What the second stake brings. Before a contest near the pin both players may put in their stakes again: the one who
// comes nearer takes them.
std::int32_t BattleRoom::bettingGold(bool hasWon) const {
  if (!isNearPin() || !isStakeDoubled()) return 0;
  return hasWon ? _rules.Stake : -_rules.Stake;
}

// Takes the gold of a player who leaves. Going is never cheaper than staying: it costs all that could still be lost,
// and the others share it.
void BattleRoom::forfeit(Seat& seat) {
  const auto staying = std::int32_t(std::ranges::count_if(_seats, isIn));
  if (seat.IsDone || staying == 0) return;
  const std::int32_t share = (MostStrokeFees * _rules.StrokeFee - seat.Paid) / staying;
  for (Seat& other : _seats) {
    if (isIn(other)) other.Won += share;
  }
  seat.Paid += share * staying;
}

// Fixes the result of a player who gives up: he has lost, however the others go on.
void BattleRoom::settle(Seat& seat) {
  forfeit(seat);
  ZRGameResult result = resultOf({&seat, std::uint8_t(_seats.size())});
  result.BettingGold = bettingGold(false);
  if (_world.Reward) _world.Reward(result, std::int32_t(_seats.size()), 1, _info.HoleNo);
  seat.Settled = result;
}

void BattleRoom::tellEnd(const std::vector<Place>& places, std::function<bool(const Place&)> isOver) const {
  NtEndGame end;
  end.HolePos = _rules.Pin;
  auto& results = end.gameResults.Emplace();
  auto& players = end.PlayUserMap.Emplace();
  auto& leavers = end.GiveUpUserMap.Emplace();
  for (const Place& place : places) {
    ZRGameResult result = resultOf(place);
    const ZRPlayerInfo& player = place.Player->Player;
    const auto sharing = std::ranges::count(places, place.Rank, &Place::Rank);
    if (!place.Player->Settled && sharing == 1) result.BettingGold = bettingGold(place.Rank == 1);
    // Two players who have tied go on to play for this gold. Nobody has it yet.
    if (IsOneVsOne(_info.byGameMode) && !isOver(place)) result.RewardGold = _rules.Stake * std::int32_t(_seats.size());
    if (isOver(place) && !player.AIFlag && !place.Player->Settled && _world.Reward) {
      _world.Reward(result, std::int32_t(_seats.size()), std::int32_t(sharing), _info.HoleNo);
    }
    if (isOver(place) && player.AIFlag && _world.AddPrizes) {
      _world.AddPrizes(result, std::int32_t(_seats.size()), std::int32_t(sharing), _info);
      countTrophies(result);
    }
    if (!result.retire || !IsAllAtOnce(_info.byGameMode)) results.push_back(result);
    (result.retire ? leavers : players).Add(player.UserUID, UserDisplyInfo{player.UserDetail, player.TotalTrophy});
  }
  for (const Place& place : places) {
    if (!place.Player->IsHere) continue;
    end.bReward = isOver(place);
    _post(place.Player->Player.UserUID, Ptr<NtEndGame>::Make(end));
  }
}

void BattleRoom::goOn(ZRCreateMode mode) {
  ++_info.Round;
  _info.byCreateMode = mode;
  _info.HoleNo = 0;
  _info.RoomState = ZRGameRoomState::SCENE_LOAD;
  _info.arrPlayerInfo->clear();
  auto& left = _info.LeavePlayers.Emplace();
  for (const Seat& seat : _seats) {
    (isIn(seat) ? *_info.arrPlayerInfo : left).push_back(seat.Player);
    if (seat.IsOut) tellAll<NtLeaveRoomPlayer>([&](auto& out) { out.UID = seat.Player.UserUID; });
  }
  if (isNearPin()) {
    auto& rivals = _info.GameStartPlayersForNearpin.Emplace();  // the players who share the prize for which they play
    for (const auto& player : *_info.arrPlayerInfo) rivals.push_back(player->UserUID);
  }
  if (_world.DescribeRoom) _rules = _world.DescribeRoom(_info);
  tellAll<RsGameRoomInfo>([&](auto& info) { info = _info; });
  enterHole();
  for (Seat& seat : _seats) {
    if (seat.IsComingBack) bringBack(seat);
  }
}
