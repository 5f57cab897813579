/*
 * Tests the referee of a room without a network. Packets go in through Receive, and what the room
 * sends is kept in a list for each player. Table plays the players' part and owns the world, the
 * clock and the room; the clock is a plain field that a test moves, and Wait then calls Tick so
 * that the room notices. A typical test calls Begin, follows a stroke with the rest of its ball,
 * waits, and then looks at packets, rewards or gold. FriendsRoom is a smaller helper for rooms
 * that friends enter one by one.
 */
#include <gtest/gtest.h>

#include <map>

#include "battle/PacketHandlers.hpp"
#include "peers/BattleRoom.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

// A room whose players do what the test says. Keeps what the referee tells each of them.
class Table {
 public:
  // Seats the players 1 to n. Tests change limits and callbacks of the world after this, and rely
  // on the room to look at them again when it needs them.
  Table(ZRGameMode mode, int players, std::int32_t strokeFee = 0) {
    world.DescribeRoom = [=](RsGameRoomInfo&) {
      BattleWorld::Rules rules{std::size_t(players)};
      rules.StrokeFee = strokeFee;
      rules.Stake = 100;
      return rules;
    };
    // Rewards are appended, so a player who is rewarded twice shows up twice. The gold is what he
    // gets from the others less what he pays them, and a second reward would replace it.
    world.Reward = [this](ZRGameResult& result, std::int32_t, std::int32_t sharing, std::int32_t) {
      rewards.push_back({result.UID, result.retire ? 0 : result.rank, sharing});
      gold[result.UID] = result.ScratchPlusGold - result.ScratchMinusGold + result.BettingGold;
    };
    // The short pause and the high pace make the 30 milliseconds of a Wait long enough for what
    // the room puts off.
    world.Pause = TimeSpan::FromMilliseconds(1);
    world.Pace = 1000;
    world.Now = [this] { return now; };
    RsGameRoomInfo info;
    info.byGameMode = mode;
    room = std::make_unique<BattleRoom>(
        info, world, [this](std::int64_t player, const auto& packet) { told[player].push_back(packet); });
    for (int i = 1; i <= players; ++i) {
      ZRPlayerInfo player;
      player.UserUID = i;
      player.GolfBagSlot = PinewickCommon::GolfBagSlot{1, 2};
      // Each bag holds one club, item 10 in bag 1 and item 20 in bag 2, so a result tells which
      // bag was in use.
      for (const std::int16_t bag : {1, 2}) {
        (player.BagItem ? *player.BagItem : player.BagItem.Emplace()).push_back(ZRBagItemInfo{bag, bag * 10, 0});
        (player.Inventory ? *player.Inventory : player.Inventory.Emplace()).push_back(ZRUserItem{bag * 10});
      }
      // Two special balls, added last so that a test finds them at the back of the inventory.
      player.Inventory->push_back(ZRUserItem{30, SpecialBall, PinewickCommon::ZRItemType::BALL, 1, 2});
      room->Enter(player);
    }
  }

  // A player who was told nothing yet gets an empty list here, which counts as 0.
  template <class T>
  int Count(std::int64_t player) {
    return int(std::ranges::count_if(told[player], [](const auto& packet) { return bool(PacketAs<T>(packet)); }));
  }
  // Goes through the whole list, so the newest packet of the type remains; it is null if there was
  // none.
  template <class T>
  Ptr<T> Last(std::int64_t player) {
    Ptr<T> last;
    for (const auto& packet : told[player]) last = PacketAs<T>(packet) ? PacketAs<T>(packet) : last;
    return last;
  }
  // The packet keeps its default values, since the room learns from the id beside it who speaks.
  template <class T>
  void Say(std::int64_t player) {
    room->Receive(player, Ptr<T>::Make());
  }
  // The room waits twice for everybody who is there, first for the hole to be loaded and then for
  // the countdown, so the players answer in two separate rounds. Later holes begin in the same
  // way, with those who are left.
  void Begin(const std::vector<std::int64_t>& players) {
    for (const auto player : players) Say<NtLoadDone>(player);
    for (const auto player : players) Say<NtWaitCountdown>(player);
    Wait();  // until it is known who tees off
  }
  // Makes the first half of a stroke: the ball is on its way until Rest is called. It starts on
  // the tee, whatever came before, and ends the given metres from the pin, which lies at 0.
  void Shoot(std::int64_t player, bool holeIn, float metres = 0, SHOT_TYPE type = SHOT_TYPE::SHOT) {
    const auto shot = Ptr<NtTakeShotComplete>::Make();
    shot->UID = player;
    shot->Data = Ptr<SwingInfo>::Make();
    shot->Data->shotType = type;
    shot->Data->holeIn = holeIn;
    shot->Data->srcPos = {Tee, 0, 0};
    shot->Data->resultPos = {metres, 0, 0};
    shot->MaxMoveTime = 1000;
    room->Receive(player, shot);
  }
  // Makes the second half of a stroke. It is separate so that a test can let somebody leave or
  // lose his line while the ball still moves.
  void Rest(std::int64_t player, float metres = 0) {
    const auto ball = Ptr<NtBallFlightSync>::Make();
    ball->UID = player;
    ball->BallPosition = {metres, 0, 0};
    room->Receive(player, ball);
  }
  // The clock is moved before the tick, so the room sees the whole time pass at once. Where a hole
  // ends and another follows, tests call this twice: one tick ends the hole, a later one brings
  // the next.
  void Wait(int milliseconds = 30) {
    now += std::chrono::milliseconds(milliseconds);
    room->Tick();
  }
  // Breaks the player's line for a moment. What he is told then of each player.
  std::map<std::int64_t, NtInGamePlayerShotProcess> ComeBack(std::int64_t player) {
    // What he heard before is dropped, so the states below, and whatever a test looks up for him
    // afterwards, come from his return.
    told[player].clear();
    room->Lose(player);
    room->Return(player);
    std::map<std::int64_t, NtInGamePlayerShotProcess> states;
    for (const auto& packet : told[player]) {
      if (const auto state = PacketAs<NtInGamePlayerShotProcess>(packet)) states[state->UID] = *state;
    }
    return states;
  }

  static constexpr float Tee = 100;  // of the tee from the pin, in metres
  static constexpr std::int32_t SpecialBall = 1003;
  struct Prize {
    std::int64_t Player;
    int Rank;  // 0 for a player who has given up
    std::int32_t Sharing;
    bool operator==(const Prize&) const = default;
  };
  std::vector<Prize> rewards;
  std::map<std::int64_t, std::int32_t> gold;  // gold from the other players
  std::map<std::int64_t, std::vector<BattleRoom::Packet>> told;
  BattleWorld::Clock::time_point now{std::chrono::hours(1)};
  BattleWorld world;
  // Declared last and therefore destroyed first, while the world and the lists that its callbacks
  // write to still exist.
  std::unique_ptr<BattleRoom> room;
};

// A room that waits for up to four friends.
struct FriendsRoom {
  FriendsRoom() {
    World.DescribeRoom = [](RsGameRoomInfo&) { return BattleWorld::Rules{4}; };
  }
  void Enter(std::int64_t id) {
    ZRPlayerInfo player;
    player.UserUID = id;
    Room.Enter(player);
  }
  static RsGameRoomInfo Wish() {
    RsGameRoomInfo info;
    info.byGameMode = ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE;
    info.byCreateMode = ZRCreateMode::WITH_FRIEND;
    return info;
  }

  // Members are initialised in this order, and the room is made with the world, so the world has
  // to come first.
  BattleWorld World;
  BattleRoom Room{Wish(), World, [](std::int64_t, const auto&) {}};
};

}  // namespace

TEST(BattleRoom, WaitsForNobodyWhoIsLostWhileTheHoleLoads) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE, 3);
  table.Say<NtLoadDone>(1);
  table.Say<NtLoadDone>(2);
  EXPECT_EQ(table.Count<NtAllLoadDone>(1), 0);
  // No packet follows here. The loss itself must make the room see that everybody who is left has
  // loaded. The same goes for the countdown when player 2 quits below.
  table.room->Lose(3);
  EXPECT_EQ(table.Count<NtAllLoadDone>(1), 1);
  table.Say<NtWaitCountdown>(1);
  table.room->Quit(2);
  EXPECT_EQ(table.Count<NtSetupShot>(1), 1);
  table.room->Return(3);  // player 3 comes back while the hole is played
  EXPECT_EQ(table.Count<NtInGamePlayerShotProcess>(3), 2) << "not of the one who has left";
}

// His view stays on the last green until the hole is there. It mustn't be what he finds on the next tee.
TEST(BattleRoom, TellsNothingOfTheLastHoleToWhoComesBackWhileTheNextOneLoads) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  // Nobody has loaded the hole yet, so this camera still belongs to the green before it.
  table.Say<CameraStatePuttingEnter>(1);
  const auto states = table.ComeBack(1);
  EXPECT_EQ(states.size(), 2u);
  for (const auto& [player, state] : states) EXPECT_FALSE(state.camera_enter);
}

// His device had put the spin back without a word. He would play the next stroke with it.
TEST(BattleRoom, TellsNothingOfTheLastShotsSpinToWhoComesBack) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  table.Begin({1, 2});
  table.Say<SpinControl>(1);
  // The spin counts until the stroke is made, so it is told here; the stroke then uses it up.
  EXPECT_TRUE(table.ComeBack(1)[1].spin_control);
  table.Shoot(1, false, 5), table.Rest(1, 5);
  EXPECT_FALSE(table.ComeBack(1)[1].spin_control);
}

TEST(BattleRoom, WaitsForNoWordOfABallThatWhoComesBackFindsInTheCup) {
  Table table(ZRGameMode::FOUR_BATTLE, 2);
  table.Begin({1, 2});
  // No Rest follows. The returning player finds his ball in the cup and won't report it, so his
  // return has to pass the turn on to player 2.
  table.Shoot(1, true);
  table.ComeBack(1);
  EXPECT_EQ(table.Count<NtSetupShot>(2), 1);
}

TEST(BattleRoom, TellsWhoComesBackOfTheHoleThatIsPlayedNow) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 2);
  table.Begin({1, 2});
  // Both need one stroke, which is a tie. A second hole, nearest to the pin, follows, and player 1
  // is away when it begins.
  for (const int player : {1, 2}) table.Shoot(player, true), table.Rest(player);
  table.room->Lose(1);
  table.Wait(), table.Wait();
  table.Begin({2});
  table.room->Return(1);
  EXPECT_TRUE(table.Last<NtHoleInfo>(1)->IsNearpin);
  EXPECT_TRUE(PacketAs<NtReLoginGameServerDone>(table.told[1].back())) << "then the hole is loaded";
}

// The clocks stand still while nobody is there. Between two holes a player isn't yet back when his line breaks again.
TEST(BattleRoom, BeginsTheNextHoleNoLaterForWhoIsAwayTwice) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 2);
  table.world.Pause = TimeSpan::FromSeconds(4);
  table.Begin({1, 2});
  for (const int player : {1, 2}) table.Shoot(player, true), table.Rest(player);
  table.Wait();  // now they read that it is a tie, for ten seconds
  table.room->Lose(2);
  // Player 2 stays away, so the room is empty for 60 seconds and then for 1. The end of the ten
  // seconds may move by these 61 and no more, or the 11 seconds below wouldn't reach the second
  // hole.
  for (const int seconds : {60, 1}) {
    table.room->Lose(1);
    table.now += std::chrono::seconds(seconds);
    table.room->Return(1);
  }
  table.Wait(11'000);
  EXPECT_EQ(table.room->Info().Round, 2);
}

TEST(BattleRoom, BeginsAmongFriendsWhenTheirHostSaysSoAndIsNotAlone) {
  FriendsRoom friends;
  const auto begins = [&](std::int64_t id) {
    friends.Room.Receive(id, Ptr<RqStartGame>::Make());
    return !friends.Room.IsWaiting();
  };
  // Who enters first is the host. Player 1 is alone at his first request, player 2 isn't the host,
  // and just the last request has both a host and a friend. The room needn't be full: it has four
  // places.
  friends.Enter(1);
  EXPECT_FALSE(begins(1)) << "his friend has just left";
  friends.Enter(2);
  EXPECT_FALSE(begins(2));
  EXPECT_TRUE(begins(1));
}

// By these numbers the others find him when they watch.
TEST(BattleRoom, GivesWhoComesAfterAnotherFriendHasLeftANumberOfHisOwn) {
  FriendsRoom friends;
  for (const std::int64_t id : {1, 2, 3}) friends.Enter(id);
  // The numbers 0, 1 and 2 are given, and 1 becomes free. Player 4 gets it, though he stands last
  // in the list, hence 0, 2, 1. Taking the count of players, 2, would give him the number of
  // player 3.
  friends.Room.Quit(2);
  friends.Enter(4);
  std::vector<int> slots;
  for (const auto& player : *friends.Room.Info().arrPlayerInfo) slots.push_back(player->slotId);
  EXPECT_EQ(slots, (std::vector{0, 2, 1}));
}

TEST(BattleRoom, BringsTheBallOfALostPlayerToRest) {
  Table table(ZRGameMode::FOUR_BATTLE, 4);
  table.Begin({1, 2, 3, 4});
  table.Shoot(1, false, 7);
  // His ball is still moving and he can't report where it stops. The room has to do that itself,
  // or the turn of player 2 would not come.
  table.room->Lose(1);
  table.Wait();
  EXPECT_EQ(table.Count<NtBallFlightSync>(2), 1);
  EXPECT_EQ(table.Count<NtSetupShot>(2), 1);
  table.Rest(1, 9);  // this comes too late to count
  EXPECT_EQ(table.Count<NtBallFlightSync>(2), 1);
}

TEST(BattleRoom, EndsADuelForTheOneWhoIsLeft) {
  // Player 1 leaves once before the hole is loaded and once during play. Either way he is rewarded
  // with rank 0, as somebody who has given up, and player 2 is told of the end once and gets the
  // first rank.
  for (const bool isLoading : {true, false}) {
    Table table(ZRGameMode::ONE_VS_ONE, 2);
    if (!isLoading) table.Begin({1, 2});
    table.Say<RqLeaveGameRoom>(1);
    if (isLoading) table.Begin({2});
    EXPECT_EQ(table.Count<NtEndGame>(2), 1) << isLoading;
    EXPECT_EQ(table.rewards, (std::vector<Table::Prize>{{1, 0, 1}, {2, 1, 1}})) << isLoading;
  }
}

TEST(BattleRoom, CountsTheStrokeDuringWhichTheRivalLeaves) {
  for (const bool isNearPin : {true, false}) {
    Table table(isNearPin ? ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME : ZRGameMode::ONE_VS_ONE, 2);
    table.Begin({1, 2});
    if (isNearPin) {
      for (const int player : {1, 2}) table.Shoot(player, true), table.Rest(player);
      table.Wait(), table.Wait();
      table.Begin({1, 2});
    }
    // Near the pin both play at once, so player 1 can stay. In the duel it must be the one who
    // tees off, and he is the one who was told to set up. The other one is 3 - stays: 2 for 1, and
    // 1 for 2.
    const std::int64_t stays = isNearPin || table.Count<NtSetupShot>(1) == 1 ? 1 : 2, leaves = 3 - stays;
    table.Shoot(stays, false, 5);
    // The rival goes between the stroke and the rest of the ball. The match may end only after the
    // rest, so that the stroke and its 5 metres are in the result.
    table.room->Quit(leaves);
    table.Rest(stays, 5);
    table.Wait();
    const auto end = table.Last<NtEndGame>(stays);
    ASSERT_TRUE(end && end->bReward) << isNearPin;
    const auto& mine = end->gameResults->front();
    EXPECT_EQ(mine->UID, stays);
    EXPECT_EQ(mine->ShotCount, 1);
    EXPECT_EQ(mine->NearpinDistance, 5);
  }
}

TEST(BattleRoom, CountsNothingOfTheLastHoleForWhoLeavesBeforeTheNextOne) {
  Table table(ZRGameMode::ONE_VS_ONE, 2);
  table.Begin({1, 2});
  // A stroke out of turn doesn't count, so three calls serve both cases. If player 1 tees off, the
  // first two count and the third is ignored; if player 2 does, the first is ignored and the other
  // two count.
  for (const int player : {1, 2, 1}) table.Shoot(player, true), table.Rest(player);  // whoever tees off first
  table.Wait(), table.Wait();
  table.Say<RqLeaveGameRoom>(2);
  table.Begin({1});
  const auto end = table.Last<NtEndGame>(1);
  ASSERT_TRUE(end && end->bReward);
  // Both have holed out on the first hole, so anything kept from there would show here as another
  // result.
  for (const auto& result : *end->gameResults) EXPECT_EQ(result->ParResult, ParResult::NOT_COMPLETE) << result->UID;
}

TEST(BattleRoom, CountsTheHoleThatSomebodyGivesUp) {
  Table table(ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, 2);
  std::vector<std::pair<std::int64_t, std::int32_t>> holes;
  table.world.EndHole = [&](std::int64_t player, std::int32_t overPar) { holes.emplace_back(player, overPar); };
  table.Begin({1, 2});
  table.Shoot(1, true), table.Rest(1);
  table.Say<RqLeaveGameRoom>(2);
  table.Say<RqLeaveGameRoom>(1);  // the last player leaves
  // Who gives up gets 4 over par. Player 1 has holed with one stroke, which is 3 under par, and
  // his hole has to be entered although nobody is left in the room.
  EXPECT_EQ(holes, (std::vector<std::pair<std::int64_t, std::int32_t>>{{2, 4}, {1, -3}}));
}

TEST(BattleRoom, RewardsEachPlayerOnceAndByTheRankThatHeHasEarned) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 4);
  table.Begin({1, 2, 3, 4});
  table.Shoot(1, true), table.Rest(1);
  table.Shoot(2, true), table.Rest(2);
  table.Shoot(3, false, 5), table.Rest(3, 5);
  table.Shoot(3, true), table.Rest(3);
  table.room->Quit(4);
  table.Wait();
  // Player 3 needed two strokes and the other two one each, so his rank is settled and he is
  // rewarded at once. Players 1 and 2 have to wait for the second hole.
  EXPECT_EQ(table.rewards, (std::vector<Table::Prize>{{4, 0, 1}, {3, 3, 1}})) << "two go on for the first place";
  table.Wait();
  table.Begin({1, 2});
  // 3 metres are nearer than 5, so player 2 wins the second hole and the first rank.
  table.Shoot(1, false, 5), table.Rest(1, 5);
  table.Shoot(2, false, 3), table.Rest(2, 3);
  table.Wait();
  EXPECT_EQ(table.rewards, (std::vector<Table::Prize>{{4, 0, 1}, {3, 3, 1}, {2, 1, 1}, {1, 2, 1}}));
}

TEST(BattleRoom, LetsWhoStillPlaysPayForEachStroke) {
  Table table(ZRGameMode::FOUR_BATTLE, 4, 100);
  table.Begin({1, 2, 3, 4});
  for (const int inTheCup : {1, 2, 3, 4}) {
    for (int player = inTheCup; player <= 4; ++player) {
      table.Shoot(player, player == inTheCup, 5), table.Rest(player, 5);
    }
    table.Wait();
  }
  // The sums come from two payments. After the first round players 2, 3 and 4 each pay 100 to
  // player 1. After the next, 3 and 4 each pay 100 to both 1 and 2. That makes 300 + 200 = 500,
  // -100 + 200 = 100, and twice -100 - 200 = -300.
  EXPECT_EQ(table.gold, (std::map<std::int64_t, std::int32_t>{{1, 500}, {2, 100}, {3, -300}, {4, -300}}));
  EXPECT_EQ(table.Count<NtStrokeMoneyInfo>(4), 2) << "nobody loses more than four strokes";
}

TEST(BattleRoom, LetsNobodyGoMoreCheaplyThanHeCouldHaveStayed) {
  Table table(ZRGameMode::FOUR_BATTLE, 4, 100);
  table.Begin({1, 2, 3, 4});
  table.room->Quit(4);
  for (const int player : {1, 2, 3}) table.Shoot(player, true), table.Rest(player);
  table.Wait();
  // He pays the most that he could have lost, four strokes of 100. Shared among three in whole
  // numbers, 400 / 3 is 133 for each, so he loses 3 * 133 = 399.
  EXPECT_EQ(table.gold, (std::map<std::int64_t, std::int32_t>{{1, 133}, {2, 133}, {3, 133}, {4, -399}}));
}

TEST(BattleRoom, TellsOthersOfABallInTheCupWhenItHasDropped) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  table.Begin({1, 2});
  table.Shoot(1, true);
  EXPECT_EQ(table.Count<NtPlayComplete>(1), 1) << "who made the stroke can celebrate";
  EXPECT_EQ(table.Count<NtPlayComplete>(2), 0);
  table.Rest(1);
  EXPECT_EQ(table.Count<NtPlayComplete>(2), 1);
  // The rest of the ball must not tell him a second time what he has known since his stroke.
  EXPECT_EQ(table.Count<NtPlayComplete>(1), 1);
}

// The clock may only take a stroke in modes that show a clock.
TEST(BattleRoom, TakesStrokesByTheClockOnlyWhereThereIsOne) {
  for (const auto& [mode, hasClock] :
       {std::pair(ZRGameMode::FOUR_BATTLE, true), std::pair(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, true),
        std::pair(ZRGameMode::FREE_FOR_ALL_BATTLE, false), std::pair(ZRGameMode::CHALLENGE, false)}) {
    Table table(mode, mode == ZRGameMode::CHALLENGE ? 1 : 2);
    // Two seconds of grace are added to the limit, so -2 leaves no time at all and the next tick
    // finds the turn over.
    table.world.ShotLimit = TimeSpan::FromSeconds(-2);
    mode == ZRGameMode::CHALLENGE ? table.Begin({1}) : table.Begin({1, 2});
    table.Wait();
    EXPECT_EQ(table.Count<NtTakeShotComplete>(1) > 0, hasClock) << EnumName(mode);
  }
}

// A device may still show the last ball when the turn begins.
TEST(BattleRoom, CountsTheTimeForAShotFromWhenThePlayerSeesHisTurn) {
  Table table(ZRGameMode::FOUR_BATTLE, 2);
  table.world.ShotLimit = TimeSpan::FromSeconds(-1);  // and two of grace
  table.world.Pace = 1;
  table.Begin({1, 2});
  table.Wait(700);
  table.Say<AckSetupShot>(1);
  // The limit of -1 and the grace leave one second. By now 1200 milliseconds have passed since the
  // countdown but just 500 since he saw his turn, so he still has time. With the 600 below it is
  // 1100 since the first word and 600 since the second, so the time is up only if the second one
  // is ignored.
  table.Wait(500);
  EXPECT_EQ(table.Count<NtTakeShotComplete>(1), 0);
  table.Say<AckSetupShot>(1);  // wins no time
  EXPECT_EQ(table.Count<AckSetupShot>(2), 1) << "nobody looks at his aim again when he has been away";
  table.Wait(600);
  EXPECT_EQ(table.Count<NtTakeShotComplete>(1), 1);
}

// Or he finds his own ball before him, and a stroke that doesn't count.
TEST(BattleRoom, TellsWhoComesBackAfterHisTimeWasUpThatAnotherOnePlays) {
  Table table(ZRGameMode::FOUR_BATTLE, 2);
  const TimeSpan limit = std::exchange(table.world.ShotLimit, TimeSpan::FromSeconds(-2));
  table.Begin({1, 2});
  // The turn of player 1 has begun with no time left. The old limit is back before the next turn
  // begins, so player 2 doesn't lose his as well.
  table.world.ShotLimit = limit;
  table.Wait();
  auto states = table.ComeBack(1);
  EXPECT_EQ(states[1].PlayState, GolfPlayState::PAR_COMPLETE);
  EXPECT_EQ(states[2].PlayState, GolfPlayState::SETUP_SHOT);
}

// Who hasn't struck yet may still choose his clubs.
TEST(BattleRoom, TellsWhoComesBackHowManyTurnsWereLost) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 2);
  const TimeSpan limit = std::exchange(table.world.ShotLimit, TimeSpan::FromSeconds(-2));
  table.Begin({1, 2});
  table.world.ShotLimit = limit;
  table.ComeBack(1);
  // ComeBack has dropped what player 1 heard before, so this room info was sent to him on his
  // return.
  for (const auto& player : *table.Last<RsGameRoomInfo>(1)->arrPlayerInfo) {
    EXPECT_EQ(player->TimeOutShotCount, player->UserUID == 1 ? 1 : 0);
  }
}

TEST(BattleRoom, LetsAnotherBallBeChosenInPlaceOfALostOne) {
  Table table(ZRGameMode::CHALLENGE, 1);
  table.Begin({1});
  for (const auto type : {SHOT_TYPE::SHOT, SHOT_TYPE::OB}) {
    table.Shoot(1, false, 5, type), table.Rest(1, 5);
    // The setup of the next stroke must be the last packet after the rest. It allows another ball
    // after the lost one and not after the ordinary stroke.
    const auto setup = PacketAs<NtSetupShot>(table.told[1].back());
    ASSERT_TRUE(setup);
    EXPECT_EQ(setup->bChangeBall, type == SHOT_TYPE::OB);
  }
}

TEST(BattleRoom, TakesASpecialBallForEachHoleAndEachLostOne) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 2);
  table.Begin({1, 2});
  const auto choice = Ptr<EquipBall>::Make();
  choice->UID = 1;
  choice->mBallID = Table::SpecialBall;
  table.room->Receive(1, choice);
  // Both need the same three strokes, so they tie and a second hole follows, whose room info is
  // looked at below.
  for (const int player : {1, 2}) {
    table.Shoot(player, false, 5, SHOT_TYPE::OB), table.Rest(player, 5);
    table.Shoot(player, false, 5), table.Rest(player, 5);
    table.Shoot(player, true), table.Rest(player);
  }
  table.Wait(), table.Wait();
  const auto nextHole = table.Last<RsGameRoomInfo>(1);
  ASSERT_TRUE(nextHole);
  for (const auto& player : *nextHole->arrPlayerInfo) {
    // Player 1 has lost a ball and gone on to a second hole, and both of his special balls are
    // used up. Player 2 has struck the same way without choosing one and still has two.
    const bool took = player->UserUID == 1;
    EXPECT_EQ(player->SelectedBallIdx == Table::SpecialBall, took);
    EXPECT_EQ(player->Inventory->back()->quantity, took ? 0 : 2);
  }
}

TEST(BattleRoom, MeasuresALostBallFromWhereItWasPlayed) {
  for (const auto type : {SHOT_TYPE::SHOT, SHOT_TYPE::OB}) {
    Table table(ZRGameMode::NEARPIN_CHALLENGE, 1);
    float toPin = 0;
    table.world.EndShot = [&](std::int64_t, const BattleWorld::Shot& shot) { toPin = shot.ToPin; };
    table.Begin({1});
    table.Shoot(1, false, 5, type), table.Rest(1, 5);
    table.Wait();
    // A lost ball is played again from where it was struck, here the tee at 100 metres, so the 5
    // metres at which it ended don't count.
    const float metres = type == SHOT_TYPE::OB ? Table::Tee : 5;
    EXPECT_EQ(toPin, metres);
    ASSERT_TRUE(table.Last<NtEndGame>(1));
    EXPECT_EQ(table.Last<NtEndGame>(1)->gameResults->front()->NearpinDistance, metres);
  }
}

TEST(BattleRoom, LetsTheSameWindBlowForEverybodysShot) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  table.Begin({1, 2});
  for (const int player : {1, 2}) table.Shoot(player, false, 5), table.Rest(player, 5);
  const auto winds = [&](std::int64_t player) {
    std::vector<float> directions;
    for (const auto& packet : table.told[player]) {
      if (const auto setup = PacketAs<NtSetupShot>(packet)) directions.push_back(setup->WindDirection);
    }
    return directions;
  };
  // One setup comes at the beginning and one after the first stroke. Without this check two empty
  // lists would pass for the same wind.
  EXPECT_EQ(winds(1).size(), 2u);
  EXPECT_EQ(winds(1), winds(2));
}

TEST(BattleRoom, DoublesTheStakeOfATieWhenBothAgree) {
  constexpr int order[] = {1, 2, 1};  // whichever of the two players tees off first
  for (const bool agrees : {true, false}) {
    Table table(ZRGameMode::ONE_VS_ONE, 2);
    table.Begin({1, 2});
    for (const int player : order) table.Shoot(player, true), table.Rest(player);
    table.Wait();
    const auto answer = [&](std::int64_t player, bool doubles) {
      const auto packet = Ptr<RqUserBetting>::Make();
      packet->bBetting = doubles;
      table.room->Receive(player, packet);
    };
    answer(1, true);
    answer(2, agrees);
    table.Wait();
    table.Begin({1, 2});
    answer(2, true);  // too late
    // Player 1 ends 5 metres from the pin and player 2 ends 10, so player 1 wins whoever begins.
    // The stake of 100 changes hands if both have agreed in time; the yes of player 1 alone moves
    // nothing.
    for (const int player : order) table.Shoot(player, false, 5.0f * player), table.Rest(player, 5.0f * player);
    table.Wait();
    EXPECT_EQ(table.gold, (std::map<std::int64_t, std::int32_t>{{1, agrees ? 100 : 0}, {2, agrees ? -100 : 0}}));
  }
}

TEST(BattleRoom, LetsTheOnlyOneWinWhoHolesHoweverManyShotsHeNeeds) {
  Table table(ZRGameMode::ONE_VS_ONE, 2);
  table.Begin({1, 2});
  for (int turn = 0; turn < 10; ++turn) {
    table.Shoot(1, false, 5), table.Rest(1, 5);
    // It isn't known who tees off, and a stroke out of turn doesn't count, so the setups that
    // player 2 was given are counted instead of the turns. He holes with his ninth stroke, while
    // player 1 stays 5 metres away.
    table.Shoot(2, table.Count<NtSetupShot>(2) == 9), table.Rest(2);
  }
  table.Wait();
  EXPECT_EQ(table.rewards, (std::vector<Table::Prize>{{2, 1, 1}, {1, 2, 1}}));
}

TEST(BattleRoom, LetsNobodyWinWhoHasNotPlayed) {
  Table table(ZRGameMode::FOUR_BATTLE, 4);
  table.world.ShotLimit = TimeSpan::FromSeconds(-2);
  table.Begin({1, 2, 3, 4});
  for (int turn = 0; turn < 50; ++turn) table.Wait(3);  // each time everybody is told whose turn was lost
  table.Wait();
  ASSERT_EQ(table.rewards.size(), 4u);
  // Without a single stroke all four share the last rank, 4, not the first.
  for (const auto& prize : table.rewards) EXPECT_EQ(prize.Rank, 4);
}

TEST(BattleRoom, LetsNobodyWinByAMomentWhenTheTimeIsUp) {
  Table table(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  // Each look at the clock is a millisecond later than the one before. If the room took the time
  // anew for each player, the two would differ and one would win; instead they share rank 1.
  table.world.Now = [&table] { return table.now += std::chrono::milliseconds(1); };
  table.Begin({1, 2});
  for (const int player : {1, 2}) table.Shoot(player, false, 5), table.Rest(player, 5);
  table.Wait(int(table.world.HoleLimit.TotalMilliseconds()) + 3000);
  EXPECT_EQ(table.rewards, (std::vector<Table::Prize>{{1, 1, 2}, {2, 1, 2}}));
}

TEST(BattleRoom, LetsGolfersPlayWithClubsLikeThePlayers) {
  BattleWorld world;
  world.DescribeRoom = [](RsGameRoomInfo&) { return BattleWorld::Rules{2}; };
  std::vector<std::int64_t> clubs;
  std::vector<std::size_t> owned;
  BattleRoom room({}, world, [&](std::int64_t, const auto& packet) {
    const auto info = PacketAs<RsGameRoomInfo>(packet);
    if (!info) return;
    for (const auto& player : *info->arrPlayerInfo) {
      clubs.push_back(player->BagItem->front()->ItemUID);
      owned.push_back(player->Inventory->size());
    }
  });
  ZRPlayerInfo player;
  player.UserUID = 1;
  player.BagItem.Emplace().push_back(ZRBagItemInfo{1, 105, 0});
  player.Inventory.Emplace() = {ZRUserItem{105}, ZRUserItem{106}};
  room.Enter(player);
  // The room has two places and one player, so a golfer takes the other. He plays with the club
  // from the player's bag, 105, and owns just that one, while the player still owns two.
  room.Start();
  EXPECT_EQ(clubs, (std::vector<std::int64_t>{105, 105}));
  EXPECT_EQ(owned, (std::vector<std::size_t>{2, 1})) << "with all clubs of eight players a packet is too long";
}

TEST(BattleRoom, TellsTheOthersOfAnotherBagAndShowsItsClubsInTheEnd) {
  Table table(ZRGameMode::FOUR_BATTLE, 2);
  table.Begin({1, 2});
  const auto choice = Ptr<NtGolfBagSlotChoice>::Make();
  choice->Slot = 2;
  table.room->Receive(1, choice);
  const auto heard = table.Last<EquipBag>(2);
  ASSERT_TRUE(heard);
  EXPECT_EQ(heard->UID, 1);
  EXPECT_EQ(heard->mBagID, 2);
  for (const int player : {1, 2}) table.Shoot(player, true), table.Rest(player);
  table.Wait(60);
  const auto end = table.Last<NtEndGame>(2);
  ASSERT_TRUE(end);
  for (const auto& result : *end->gameResults) {
    const auto& clubs = *result->ResultEquipItem->BagClubs;
    ASSERT_EQ(clubs.size(), 1u);
    // Player 1 has changed to bag 2, whose only club is item 20; player 2 has kept bag 1 with item
    // 10.
    EXPECT_EQ(clubs[0]->itemUID, result->UID == 1 ? 20 : 10);
  }
}
