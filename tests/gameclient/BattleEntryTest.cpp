/*
 * Checks how the client asks for a match: what the request contains, when it is held back and what
 * the player is told after a refusal. The fixture gives the player plenty of gold, so the fee
 * matters only where a test takes the gold away. Requests go out with the next frame, and one left
 * open blocks the next, which is why asked both reads and answers it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "gameclient/GameHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/NearpinRecords.hpp"
#include "protocol/game/Result.hpp"
#include "support/Lobby.hpp"

using namespace PinewickGame;
using PinewickCommon::ZRGameMode;

namespace {

constexpr std::int32_t FirstTour = 1;

struct BattleEntryTest : testing::Test {
  BattleEntryTest() {
    user.Gold = 1'000'000;
    lobby.network.gameMode = ZRGameMode::ONE_VS_ONE;
  }

  // The request for a match that was sent. The server refuses it.
  BattleConnectReq asked() {
    lobby.stage.Frames();
    // Takes a copy before the answer goes in, because the request is over after that.
    const BattleConnectReq request = lobby.Sent<BattleConnectReq>();
    lobby.Answer<BattleConnectRes>([](auto& answer) { answer.Result = Result::NotAllocateBattleServer; });
    return request;
  }

  Lobby lobby;
  PersonalUserData& user = TheUser();
  ClientNetworkManager& network = lobby.network;
};

}  // namespace

TEST_F(BattleEntryTest, BeginsEveryRequestAnew) {
  network.RequestBattleServerConnectForTrainingByAdvertisement(FirstTour);
  // Training by advertisement fills ChallengeStage with the largest 32-bit number. The plain
  // request at the end must show 0 there, which proves that nothing is carried over.
  EXPECT_EQ(asked().ChallengeStage, 2147483647);
  network.RequestBattleServerConnectForNearpinChallenge(FirstTour, 3, 2, 1, true);
  const BattleConnectReq nearpin = asked();
  EXPECT_EQ(nearpin.GameMode, ZRGameMode::NEARPIN_CHALLENGE);
  const auto level = Decode<NearpinChallengeParameter>(*nearpin.Parameters);
  EXPECT_EQ(level.Season, 3);
  EXPECT_EQ(level.Day, 2);
  EXPECT_TRUE(level.UseBuyCount);

  // The nearpin request went out in a mode of its own, so the mode is set anew for the plain one.
  network.gameMode = ZRGameMode::ONE_VS_ONE;
  EXPECT_TRUE(network.RequestBattleServerConnect(FirstTour));
  const BattleConnectReq plain = asked();
  EXPECT_EQ(plain.TourIdx, FirstTour);
  EXPECT_EQ(plain.ChallengeStage, 0);
  EXPECT_FALSE(plain.Parameters);
}

TEST_F(BattleEntryTest, TellsWhoIsRefusedTheServersNumberForIt) {
  struct Popups : GameHost {
    std::string Asked, Told;
    bool HasPopups() override { return true; }
    void Tell(const std::string&, const std::string& message, Callback<>) override { Told = message; }
    void Ask(const std::string&, const std::string& message, Callback<>) override { Asked = message; }
  } popups;
  const UseHost<GameHost> use{popups};
  BattleConnectRes refusal;
  refusal.Result = Result::LackGem;
  network.MatchToGameServer(refusal, {}, {});
  // The player lacks gems, yet gets a plain message and no question. The number of the result
  // stands at its end.
  EXPECT_EQ(popups.Asked, "");
  EXPECT_THAT(popups.Told, testing::EndsWith("(-1001)"));
}

TEST_F(BattleEntryTest, AsksForOneMatchAtATime) {
  EXPECT_TRUE(network.RequestBattleServerConnect(FirstTour));
  EXPECT_FALSE(network.RequestBattleServerConnect(FirstTour));
  // Switching the client off drops the open request, so the same one is accepted again afterwards.
  network.Enable(false);
  network.Enable(true);
  EXPECT_TRUE(network.RequestBattleServerConnect(FirstTour));
}

TEST_F(BattleEntryTest, TakesTheFeeFromWhoHasLearntToPlay) {
  user.Gold = 0;
  // Without the tutorial flag a player with no gold is let in.
  EXPECT_TRUE(network.RequestBattleServerConnect(FirstTour));
  asked();
  user.serverBitMaskFlag = Number(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
  EXPECT_FALSE(network.RequestBattleServerConnect(FirstTour));
  // Practice takes no fee, so it is open even with the flag set and no gold.
  network.gameMode = ZRGameMode::PRACTICE;
  EXPECT_TRUE(network.RequestBattleServerConnect(FirstTour));
}
