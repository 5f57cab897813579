/*
 * Checks the rules of a match: scores, courses, ends of turns, shot limits, leaving, betting and
 * who can be watched. Most tests begin by sending a room, which creates the players, and then
 * change those players or send packets about them. All of this goes directly to
 * ProcessPacketSystem and takes effect at once, without the queue. Since the match is shared, a
 * further room in the same test acts on what the earlier one left behind.
 */
#include <gtest/gtest.h>

#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "sim/SwingInfoEx.hpp"
#include "support/Lobby.hpp"
#include "support/MatchPlayers.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

struct MatchRulesTest : testing::Test {
  Lobby lobby;  // signs in player 77
  MatchManager& match = TheMatch();

  Ptr<RsGameRoomInfo> room(ZRGameMode mode, std::int32_t round = 1, std::vector<std::int64_t> players = {77, 5}) {
    const auto info = Ptr<RsGameRoomInfo>::Make();
    info->byGameMode = mode;
    info->byTourType = PinewickCommon::ZRTourType::TOUR_01;
    info->HoleNo = 1001;
    info->Round = round;
    // The same in every room, so a second room with round 1 has to count as a new match without a
    // new id.
    info->ContextId = "a";
    for (const std::int64_t uid : players) {
      ZRPlayerInfo player;
      player.UserUID = uid;
      // The number of players already listed, so the slots run 0, 1, 2 in the order of the
      // argument.
      player.slotId = std::uint8_t(info->arrPlayerInfo.OrEmpty().size());
      (info->arrPlayerInfo ? *info->arrPlayerInfo : info->arrPlayerInfo.Emplace()).push_back(player);
    }
    match.ProcessPacketSystem(info);
    return info;
  }
  static void shoot(Player& player, std::int32_t shots, bool holed = false) {
    // MakeShotList takes the number of the shot in hand, one more than the shots played: 3 played
    // shots need 4. With holed set, at least one shot must have been played, or there is no last
    // entry to mark.
    player.MakeShotList(shots + 1, nullptr);
    if (holed) player.ShotList().Items().back()->holeIn = true;
  }
  template <class T>
  void tell(std::int64_t uid) {
    const auto packet = Ptr<T>::Make();
    packet->UID = uid;
    match.ProcessPacketSystem(packet);
  }
};

}  // namespace

TEST_F(MatchRulesTest, ScoresByParAndShots) {
  // One shot is a hole in one on any par here, also on par 3, where the difference is just -2.
  // Four under par still counts as an albatross (2 on par 6), and four over is no longer a result
  // (8 on par 4).
  struct {
    std::int32_t Shots, Par;
    ParResult Result;
  } const cases[] = {{1, 4, ParResult::HOLE_IN_ONE},  {1, 3, ParResult::HOLE_IN_ONE}, {2, 5, ParResult::ALBATROSS},
                     {2, 6, ParResult::ALBATROSS},    {2, 4, ParResult::EAGLE},       {4, 4, ParResult::PAR},
                     {7, 4, ParResult::TRIPLE_BOGEY}, {8, 4, ParResult::NOT_COMPLETE}};
  for (const auto& one : cases) EXPECT_EQ(MatchManager::GetParResult(one.Shots, one.Par), one.Result) << one.Shots;
  room(ZRGameMode::ONE_VS_ONE);
  match.holeIdx = 1003;  // a hole of par 5
  // This is the plain difference to par, with no special case for a single shot: 1 - 5 = -4.
  EXPECT_EQ(match.GetShotResultByShotCount(1), -4);
  EXPECT_EQ(match.GetShotResultByShotCount(2), -3);
}

TEST_F(MatchRulesTest, FindsTheCourseOfAHole) {
  // 2003 belongs to course 2, as its thousands say, but 9901 to course 99, as its hundreds say.
  // 3005 yields 0 in spite of its leading 3, so the digits alone don't decide. Numbers that are
  // too small or negative yield 0 as well.
  const std::pair<std::int32_t, std::int32_t> cases[] = {{999, 0}, {9901, 99}, {2003, 2}, {3005, 0}, {-4, 0}};
  for (const auto& [hole, course] : cases) EXPECT_EQ(MatchManager::GetCourseIdxFromHoleNo(hole), course) << hole;
}

TEST_F(MatchRulesTest, ATurnIsOverWhenEverybodyHasPlayedAsManyShots) {
  room(ZRGameMode::ONE_VS_ONE);
  Player &me = *match.GetPlayerByUID(77), &other = *match.GetPlayerByUID(5);
  // This player has holed out with 3 shots. The other has played 2, so the turn stays open until
  // he has played 3 too.
  shoot(me, 3, true);
  shoot(other, 2);
  EXPECT_FALSE(match.CheckTurnEnd(77));
  shoot(other, 3);
  EXPECT_TRUE(match.CheckTurnEnd(77));
  // Nobody has the id 99, and the answer for an unknown player is no.
  EXPECT_FALSE(match.CheckTurnEnd(99));
  match.TurnFinishClear();
  EXPECT_FALSE(match.IsTurnFinish(77));
  // Only player 5 is reported after the clearing, and that is enough for the answer about 77 to
  // become yes.
  match.TurnFinish(5);
  EXPECT_TRUE(match.IsTurnFinish(77));
}

TEST_F(MatchRulesTest, LimitsTheShotsOnlyWhereAllPlayAtOnce) {
  const std::pair<ZRGameMode, bool> cases[] = {{ZRGameMode::ONE_VS_ONE, false},
                                               {ZRGameMode::FREE_FOR_ALL_BATTLE, true},
                                               {ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, true}};
  for (const auto& [mode, isLimited] : cases) {
    room(mode);
    // 6 is still below the limit, and 7 is the first number that reaches it where there is one.
    EXPECT_FALSE(match.IsMaxShotCount(6));
    EXPECT_EQ(match.IsMaxShotCount(7), isLimited) << EnumName(mode);
  }
}

TEST_F(MatchRulesTest, KeepsItsPlayersUntilAnotherMatchBegins) {
  room(ZRGameMode::FREE_FOR_ALL_BATTLE);
  const Ptr<Player> before = match.GetPlayerByUID(5);
  // Round 2 continues the match, so the same Player object must survive. A new object would lose
  // what the player has gathered since round 1.
  room(ZRGameMode::FREE_FOR_ALL_BATTLE, 2);
  EXPECT_EQ(match.GetPlayerByUID(5), before);
  // Round 1 again begins another match. Player 5 isn't in it, but his old object can still be had
  // through GetPrefPlayer.
  room(ZRGameMode::FREE_FOR_ALL_BATTLE, 1, {77, 6});
  EXPECT_FALSE(match.GetPlayerByUID(5));
  EXPECT_EQ(match.GetPrefPlayer(5), before);
}

TEST_F(MatchRulesTest, WhoLeavesStaysOnTheBoardOnlyBetweenTwo) {
  for (const ZRGameMode mode : {ZRGameMode::ONE_VS_ONE, ZRGameMode::FOUR_BATTLE}) {
    room(mode);
    tell<NtLeaveRoomPlayer>(5);
    tell<NtLeaveRoomPlayer>(5);  // the server tells this twice
    EXPECT_EQ(bool(match.GetPlayerByUID(5)), mode == ZRGameMode::ONE_VS_ONE) << EnumName(mode);
    // In both modes the match remembers who left, even where the player himself is gone from the
    // list.
    EXPECT_TRUE(match.TryGetLeavedInMatchPlayer(5));
    match.OnReceivedEnterPlayer({.UserUID = 5});
    EXPECT_FALSE(match.TryGetLeavedInMatchPlayer(5)) << "who has come back has a row on the board";
  }
}

TEST_F(MatchRulesTest, WhoLeavesInTheMiddleDeclinesTheBet) {
  room(ZRGameMode::ONE_VS_ONE);
  tell<RsUserBetting>(77);
  EXPECT_FALSE(match.IsBettingUserByLocal(77));  // the other player hasn't answered
  // Player 5 leaves first, and his answer comes after that. Together they add one answer, which
  // makes 2 with that of 77, and no bet, so one bettor remains.
  tell<NtLeaveRoomPlayerInGame>(5);
  tell<RsUserBetting>(5);
  EXPECT_EQ(match.ReceivedBettingPacketNum(), 2);
  EXPECT_EQ(match.BettingUserNum(), 1);
  // With both answers in, the question about 77 is settled, although he is the only one who bets.
  EXPECT_TRUE(match.IsBettingUserByLocal(77));
  EXPECT_FALSE(match.GetPlayerByUID(5)->mConnected);
  room(ZRGameMode::ONE_VS_ONE);
  EXPECT_EQ(match.ReceivedBettingPacketNum(), 0) << "in the next match nobody has answered yet";
}

TEST_F(MatchRulesTest, LooksAtTheNextPlayerWhoPlays) {
  room(ZRGameMode::FOUR_BATTLE, 1, {77, 5, 6, 7});
  match.GetPlayerByUID(5)->SetCameraState(CAMERA_STATE::AIM);
  // Nobody else can be watched yet, so the search comes back to the player it started from.
  EXPECT_EQ(match.GetObservableUserUID(5), 5);
  match.GetPlayerByUID(7)->SetCameraState(CAMERA_STATE::FLY);
  match.GetPlayerByUID(6)->SetCameraState(CAMERA_STATE::PUTTING_MOVE);
  // Player 6 comes next after 5 but is passed over, because PUTTING_MOVE doesn't count as playing.
  // From 7 the search wraps round past 77 to 5.
  EXPECT_EQ(match.GetObservableUserUID(5), 7);
  EXPECT_EQ(match.GetObservableUserUID(7), 5);
  EXPECT_EQ(match.ObservableUserNum(), 2);
}

TEST_F(MatchRulesTest, SurvivesARoomOnAHoleThatDoesNotExist) {
  // Made by hand because room() always takes hole 1001. It has no players either.
  const auto info = Ptr<RsGameRoomInfo>::Make();
  info->HoleNo = 4711;
  match.ProcessPacketSystem(info);
  EXPECT_EQ(match.Par, 0);
  EXPECT_FALSE(match.HoleInfo());
}
