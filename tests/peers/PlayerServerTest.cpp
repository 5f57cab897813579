/*
 * Plays the game's client against a PlayerServer in the same process and checks what the server
 * answers, keeps and writes to disk. A request passes through the client's network to the server's
 * Reply, and the frames that follow bring the answer to subscribers and to the client's user data.
 * Many tests copy server->Player(), change the copy, give it back with SetPlayer and move the
 * shared clock PlayerServer::StoppedAt before they ask or end a match directly. Another signIn()
 * starts a new server over the same folder and so shows what was saved.
 */
#include <gtest/gtest.h>

#include <array>
#include <cmath>
#include <map>
#include <set>
#include <utility>

#include "engine/host/Files.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/GolfClient.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "gameclient/TournamentEx.hpp"
#include "gameclient/WebProcessors.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerServer.hpp"
#include "protocol/AchievementType.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Roulette.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "startup/BootScene.hpp"  // the whole client, as the answers change what its screens show
#include "support/HttpAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/rows/Leagues.hpp"
#include "tables/rows/Presentation.hpp"
#include "tables/rows/Shop.hpp"
#include "tables/rows/Tours.hpp"

using namespace PinewickGame;

namespace {

// Runs the client of the game and the server that it meets in ./play.
struct PlayerServerTest : testing::Test {
  PlayerServerTest() {
    PlayerServer::StoppedAt = 1'798'700'000;  // the same day each time, as leagues, quests and offers go with the date
    UseSampleContent();
    signIn();
  }
  // The clock is shared by the whole program, so a stopped one would reach into the tests that run
  // next.
  ~PlayerServerTest() override { PlayerServer::StoppedAt = 0; }

  void signIn() {
    // Called again, this is a restart: the new server gets the same folder and has nothing but the
    // files there. It is made before the old one is destroyed.
    server = std::make_unique<PlayerServer>("content", host.Folder.Path / "players", 1234);
    // The handler looks up `server` at each request, so requests after a restart reach the new
    // one.
    http.Servers["http://game/"] = [this](const HttpQuestion& question) { return server->Server().Reply(question); };
    Pinewick::ServiceGolf::ServerUrl = "http://game/";
    network.InitializeGameServer({});
    // The client works frame by frame. Without these frames the requests would still be on their
    // way when the next step needs their answers.
    stage.Frames(5);
    // From here on the client speaks as player 7. Tests switch to another player with the same
    // call, and server->Player() then follows whoever asked last.
    Pinewick::ServiceGolf::webClient->SyncSuidHash(7, 0);
    ClientNetworkManager::RequestUserDataLoad();
    stage.Frames(5);
  }

  // Sends a request, and brings the server's answer.
  template <class Answer>
  Result ask(const Protocol& request) {
    // The answer has to be of type Answer and arrive within the five frames, as the result is read
    // without a check. The subscription refers to this local and ends with it.
    Maybe<Result> result;
    const Subscription listening = Replies<Answer>().Subscribe([&](const auto& reply) { result = reply.Result; });
    network.RequestProtocolToGameServer(request);
    stage.Frames(5);
    return *result;
  }
  Result buy(std::int32_t item) {
    // Covers plain shop items. Special deals, beginner and weekly packages and passes have
    // requests of their own, which their tests fill in directly.
    ShopProductBuyReq request;
    request.ShopIdx = item;
    return ask<ShopProductBuyRes>(request);
  }
  // A clan that anybody may join.
  Result foundClan() {
    CreateClanReq request;
    request.Parameter.Emplace().Name = "Putters";
    request.Parameter->Country = "DK";
    request.Parameter->JoinType = PinewickCommon::eJoinType::Public;
    request.Parameter->JoinCondition = 1;
    return ask<CreateClanRes>(request);
  }
  // The shop's packages on offer, from a first to a last index.
  std::vector<std::int32_t> offered(std::int32_t first, std::int32_t last) {
    std::vector<std::int32_t> items;
    // Both limits belong to the range, so offered(item, item) asks for a single package. Each call
    // is a real look at the shop, and some offers count their time from it.
    const Subscription listening = Replies<ShopProductsRes>().Subscribe([&](const auto& reply) {
      for (const auto& deal : Present(reply.Message->PackageDeals)) {
        if (deal.ShopIdx >= first && deal.ShopIdx <= last) items.push_back(deal.ShopIdx);
      }
    });
    ask<ShopProductsRes>(ShopProductsReq());
    return items;
  }

  PinewickRTNetClass::ZRGameResult winDuel() {
    // Goes through a duel without playing it: ask for a match, begin it against the neighbour
    // 1007, and end it as first of two. No shots or holes are told to the server. The player needs
    // the fee of 100 gold, or the first step fails.
    BattleConnectReq request;
    request.TourIdx = 1;
    // The client keeps the mode as well as the request, so both are set together.
    request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
    EXPECT_EQ(ask<BattleConnectRes>(request), Result::OK);
    server->BeginMatch(server->Player().Id, {server->Player().Id, 1007});
    PinewickRTNetClass::ZRGameResult won;
    won.rank = 1;
    // EndMatch writes the rewards into the result that it is given, so callers can read gold,
    // trophies and clan points from what is returned.
    server->EndMatch(won, 2);
    return won;
  }

  static std::string productOf(std::int32_t item) {
    // Orders are delivered by product name while the shop goes by item number, so this finds the
    // one from the other. An item without a product gives an empty name.
    for (const auto& [index, product] : *TheTables().MarketProduct()) {
      if (product->ShopIdX == item) return *product->ProductName;
    }
    return "";
  }

  RecordingHost host;
  Localization texts;
  UseHost<Localization> useTexts{texts};
  Stage stage;
  HttpAtHand http;
  std::unique_ptr<PlayerServer> server;
  ClientNetworkManager& network = TheNetwork();
  PersonalUserData& user = TheUser();
  golf::WebProcessorHome home;
  // Hands every answer to the home screen's processor, as the running game does. It comes after
  // `network` and `home`, which it uses, and is destroyed before them. Tests that end matches
  // without entering them call scene.End() first.
  Subscription scene =
      network.RegisterWebClientProcessingEvent([this](const auto& one) { home.WebPacketProcess(one); });
};

}  // namespace

TEST_F(PlayerServerTest, KeepsThePlayerBetweenTwoStarts) {
  ClientNetworkManager::RequestUserDataLoad();
  stage.Frames(5);
  const std::int64_t gold = user.Gold;
  EXPECT_GT(user.GolfBag->size(), 10u);
  // The only one of these purchases that changes the gold, which is why the last check expects
  // exactly 1000 more.
  EXPECT_EQ(buy(601), Result::OK);  // 1000 gold for 50 gems
  EXPECT_EQ(buy(14001), Result::OK);
  // Refused until an order for the product has been delivered. One delivery pays for one purchase,
  // so the third attempt below is refused again.
  EXPECT_EQ(buy(501), Result::ShopReceiptVerifyFailed);  // this item costs real money
  server->Deliver(server->Player().Id, productOf(501), "order");
  EXPECT_EQ(buy(501), Result::OK);
  EXPECT_EQ(buy(501), Result::ShopReceiptVerifyFailed);
  // Read after all purchases and before the restart, so a purchase that was not saved, or one that
  // is charged again, would show.
  const std::int32_t gems = user.Gem;
  const std::size_t friends = server->Player().Friends.size();
  signIn();
  EXPECT_EQ(user.Gold, gold + 1000);
  EXPECT_EQ(user.Gem, gems);
  EXPECT_EQ(server->Player().Friends.size(), friends);
}

TEST_F(PlayerServerTest, DeliversEachOrderOnceAndOnlyWhatItCanKeep) {
  const std::int64_t me = server->Player().Id;
  // The same order number twice leaves one paid item, so a delivery can be repeated without harm.
  for (int i = 0; i < 2; ++i) server->Deliver(me, productOf(501), "first");
  EXPECT_EQ(server->Player().Paid.size(), 1u);
  // The player can't be saved when a folder stands where his file should go.
  const auto inTheWay = host.Folder.Path / "players" / (std::to_string(me) + ".json.new");
  std::filesystem::create_directory(inTheWay);
  // A delivery that can't be saved must fail and leave nothing in memory. If the order stayed
  // there, repeating it would count as a duplicate and the file would never get it.
  EXPECT_ANY_THROW(server->Deliver(me, productOf(501), "second"));
  EXPECT_EQ(server->Player().Paid.size(), 1u);
  std::filesystem::remove(inTheWay);
  // The same order number is accepted now, since the failed attempt left no trace.
  server->Deliver(me, productOf(501), "second");
  EXPECT_EQ(server->Player().Paid.size(), 2u);
}

TEST_F(PlayerServerTest, GoesOnWithAMatchWhenTheDiskIsFull) {
  scene.End();  // the test doesn't go into these matches
  winDuel();
  const std::int64_t me = server->Player().Id;
  const auto inTheWay = host.Folder.Path / "players" / (std::to_string(me) + ".json.new");
  std::filesystem::create_directory(inTheWay);
  server->BeginMatch(me, {me, 1007});
  PinewickRTNetClass::ZRGameResult won;
  won.rank = 1;
  // This must not throw although the save fails: the match counts in memory, and the file is made
  // up for later.
  server->EndMatch(won, 2);
  const std::int32_t trophies = server->Player().TrophyOf(1).Trophy;
  // Ten from the duel that was saved and ten from the one that couldn't be.
  EXPECT_EQ(trophies, 20);
  EXPECT_EQ(ask<ShopProductsRes>(ShopProductsReq()), Result::OK) << "whoever only looks changes nothing";
  std::filesystem::remove(inTheWay);
  // The first request after the disk has room again writes what was left over. The file is then
  // read directly, past the server, to prove it.
  EXPECT_EQ(ask<ShopProductsRes>(ShopProductsReq()), Result::OK);
  EXPECT_EQ(KeptPlayer::Load(inTheWay.parent_path() / (std::to_string(me) + ".json")).TrophyOf(1).Trophy, trophies);
}

TEST_F(PlayerServerTest, MakesNobodyWaitBecauseTheClockWasAhead) {
  constexpr std::int64_t today = 1'800'000'000, day = 24 * 3600;
  // The clock first runs 30 days ahead and then comes back. In the first round the player has no
  // keys and a fresh subscription, so the server notes times that lie a month in the future.
  for (const std::int64_t time : {today + 30 * day, today}) {
    PlayerServer::StoppedAt = time;
    KeptPlayer player = server->Player();
    if (time != today) {
      player.Keys = 0;
      player.Subscriptions = {{1502, time}};
    }
    server->SetPlayer(player);
    EXPECT_EQ(ask<TourStarChestKeyRefreshRes>(TourStarChestKeyRefreshReq()), Result::OK);
  }
  const KeptPlayer player = server->Player();
  // Once the clock is back, the next key must be due within a day and not in a month.
  EXPECT_LT(player.NextKey, today + day);
  EXPECT_EQ(player.Subscriptions.front().Bought, today) << "or it couldn't be bought again for a month";
  // Long before the first tournament the server has no season to work with, and must answer all
  // the same.
  PlayerServer::StoppedAt = server->Player().Competitions.Begun - 40 * day;
  EXPECT_EQ(ask<ShopProductsRes>(ShopProductsReq()), Result::OK) << "no tournament has begun then";
}

TEST_F(PlayerServerTest, GivesNoMoreTrophiesThanATourHas) {
  scene.End();                                         // the test doesn't go into these matches
  for (int match = 0; match < 21; ++match) winDuel();  // each victory brings ten trophies
  // 21 victories would bring 210, but the first tour stops at 200.
  EXPECT_EQ(server->Player().TrophyOf(1).Trophy, 200);
  EXPECT_EQ(winDuel().UserTourTrophy, 200) << "or the next win seems to cost trophies";
}

TEST_F(PlayerServerTest, PaysForMatchesAndOpensChestsWithWhatWasWon) {
  scene.End();  // the test doesn't go into these matches
  const std::int64_t gold = server->Player().Gold;
  GetItemTourStarChestReq open;
  open.TourId = 1;
  EXPECT_EQ(ask<GetItemTourStarChestRes>(open), Result::LackTourStar);
  std::int64_t bonus = 0;  // gold that the hour adds
  for (int match = 0; match < 10; ++match) {
    const PinewickRTNetClass::ZRGameResult won = winDuel();
    EXPECT_GE(won.RewardGold, 200);
    // At some hours matches pay more than 200. The surplus is added up here, so the sum below
    // holds at any hour.
    bonus += won.RewardGold - 200;
  }
  const KeptPlayer player = server->Player();
  // For ten matches: 10 times 200 won, 10 times 100 paid, which leaves 1000 and the bonus.
  EXPECT_EQ(player.Gold, gold + 10 * 100 + bonus);  // each match costs 100 and brings 200
  EXPECT_EQ(player.TrophyMax, 100);
  // The record names the opponents and leaves out the player himself.
  EXPECT_EQ(player.Matches.front().RoomPlayers, std::vector<std::int64_t>{1007});
  PinewickRTNetClass::ZRPlayerInfo seen;
  seen.UserUID = player.Id;
  server->Describe(seen);
  EXPECT_EQ(seen.winningStreak, 10);
  // The same request was refused before the ten wins, which brought the stars for it.
  EXPECT_EQ(ask<GetItemTourStarChestRes>(open), Result::OK);
  EXPECT_GT(user.Gold, player.Gold);
  // Opening takes a key besides the stars.
  EXPECT_EQ(user.KeyCount, player.Keys - 1);
}

TEST_F(PlayerServerTest, PaysForTheMissionsOfAMatchAlsoToWhoHasLost) {
  scene.End();
  BattleConnectReq request;
  request.TourIdx = 1;
  request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  EXPECT_EQ(ask<BattleConnectRes>(request), Result::OK);
  const std::int64_t me = server->Player().Id;
  server->BeginMatch(me, {me, 1007});
  PinewickRTNetClass::SwingInfo perfect;
  // One perfect first stroke fulfils the second of the two missions; the first depends on how the
  // hole ends.
  perfect.shotPerfectType = 1;
  server->EndShot(me, {perfect, 1, 4, 10, 1001});
  PinewickRTNetClass::RsGameRoomInfo room;  // the room to which the player comes back
  auto& missions = room.arrInGameMission.Emplace();
  // A player who comes back gets a room with bare mission numbers. RecallMissions fills in what he
  // had already done in this match.
  for (const std::int32_t mission : MissionsOf(network.gameMode)) {
    missions.push_back(PinewickRTNetClass::UserInGameMissionResult{.MissionId = mission});
  }
  server->RecallMissions(me, room);
  EXPECT_FALSE(missions[0]->bSuccess);
  EXPECT_TRUE(missions[1]->bSuccess);
  // The second argument is the score against par, so 1 is a bogey and the first mission fails for
  // good.
  server->EndHole(me, 1);
  const std::int64_t gold = server->Player().Gold;
  PinewickRTNetClass::ZRGameResult lost;
  lost.rank = 2;
  server->EndMatch(lost, 2);
  ASSERT_EQ(lost.arrInGameMissionResult.OrEmpty().size(), 2u);
  EXPECT_FALSE((*lost.arrInGameMissionResult)[0]->bSuccess) << "a bogey";
  EXPECT_TRUE((*lost.arrInGameMissionResult)[1]->bSuccess);
  // The 40 for the fulfilled mission come on top of RewardGold, which doesn't include them. They
  // are paid even to the second of two.
  EXPECT_EQ(server->Player().Gold, gold + lost.RewardGold + 40);
}

TEST_F(PlayerServerTest, PaysForEachMedalOfAChallengeOnce) {
  scene.End();
  const std::int64_t me = server->Player().Id;
  const std::int64_t gold = server->Player().Gold;
  const std::int32_t gems = server->Player().Gem;
  // Strokes that are just enough for bronze, and for gold.
  for (const auto& [shots, gemsWon] : {std::pair{6, 0}, {4, 5}}) {
    BattleConnectReq request;
    request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::CHALLENGE;
    request.TourIdx = 121;
    request.ChallengeStage = 1;
    ASSERT_EQ(ask<BattleConnectRes>(request), Result::OK);
    server->BeginMatch(me, {me});
    // Read after the match has begun, so the price of the try isn't mixed up with the gems that it
    // wins.
    const std::int32_t before = server->Player().Gem;
    PinewickRTNetClass::ZRGameResult result;
    result.ShotCount = shots;
    result.ParResult = PinewickRTNetClass::ParResult::PAR;
    server->EndMatch(result, 1);
    EXPECT_EQ(server->Player().Gem, before + gemsWon) << shots;
    // Measured from before both tries. Six strokes bring 100 gold; four strokes reach bronze as
    // well, but its 100 are not paid a second time.
    EXPECT_EQ(server->Player().Gold, gold + 100) << shots;
  }
  EXPECT_LT(server->Player().Gem, gems + 5) << "the second try had its price";
}

TEST_F(PlayerServerTest, TakesTheFeeOnceAMatchIsFoundAndLetsThePlayerBackUntilItsEnd) {
  scene.End();
  const KeptPlayer before = server->Player();
  BattleConnectReq request, back;
  request.TourIdx = 1;
  request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  back.OnlyReconnect = true;
  EXPECT_EQ(ask<BattleConnectRes>(request), Result::OK);
  EXPECT_EQ(server->Player().Gold, before.Gold) << "he may still cancel";
  // Being admitted is not being in a match: until BeginMatch there is nothing to go back to.
  EXPECT_EQ(ask<BattleConnectRes>(back), Result::NotAllocateBattleServer);
  // Only now is the fee of 100 taken, and the way back opens. LeaveMatch closes it again.
  server->BeginMatch(before.Id);
  EXPECT_EQ(ask<BattleConnectRes>(back), Result::OK);
  EXPECT_EQ(server->Player().Gold, before.Gold - 100);
  server->LeaveMatch(before.Id);
  EXPECT_EQ(ask<BattleConnectRes>(back), Result::NotAllocateBattleServer);
}

TEST_F(PlayerServerTest, ReturnsTheFeeOfAMatchThatEndedWithTheServer) {
  scene.End();
  BattleConnectReq request;
  request.TourIdx = 1;
  request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  const std::int64_t me = server->Player().Id;
  // The round in which the player leaves comes first. The other order would leave a mail of the
  // broken match in his file, and the count of 0 would fail.
  for (const bool hasLeft : {true, false}) {
    EXPECT_EQ(ask<BattleConnectRes>(request), Result::OK);
    server->BeginMatch(me);
    if (hasLeft) server->LeaveMatch(me);
    // The server goes away in the middle of the match, and the new one finds in the file that it
    // never ended.
    signIn();
    const std::vector<KeptMail> mails = server->Player().Mails;
    EXPECT_EQ(std::ranges::count(mails, "BROKEN_OFF", &KeptMail::Name), hasLeft ? 0 : 1);
    // The left side guards the right one: without a broken match the list of mails may be empty,
    // and back() must not be called.
    EXPECT_TRUE(hasLeft || mails.back().Gold == 100);
  }
}

TEST_F(PlayerServerTest, CountsNoHoleOfATournamentMatchThatEndedWithTheServer) {
  scene.End();
  TournamentJoinReq join;
  join.Grade = 1;
  ASSERT_EQ(ask<TournamentJoinRes>(join), Result::OK);
  BattleConnectReq request;
  request.TourIdx = 101;
  request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
  const std::int64_t me = server->Player().Id;
  const auto holes = [&] { return server->Player().Competitions.Tournament.Results.size(); };
  // Three holes make a match. After two of them the restart drops both, so the second round starts
  // at zero; after three the results are complete and stay.
  for (const std::size_t played : {2u, 3u}) {
    ASSERT_EQ(ask<BattleConnectRes>(request), Result::OK);
    server->BeginMatch(me);
    // Each hole is noted at once, even though an unfinished match doesn't count after a restart.
    for (std::size_t hole = 0; hole < played; ++hole) server->EndHole(me, 0);
    EXPECT_EQ(holes(), played);
    signIn();
    EXPECT_EQ(holes(), played == 3 ? 3u : 0u);
  }
}

TEST_F(PlayerServerTest, PaysOutNoMoreThanWasPaidIn) {
  scene.End();
  BattleConnectReq request;
  request.TourIdx = 1;
  request.GameMode = network.gameMode = PinewickCommon::ZRGameMode::FOUR_BATTLE;
  EXPECT_EQ(ask<BattleConnectRes>(request), Result::OK);
  // `sharing` tells how many players have this rank. EndMatch can be repeated here without another
  // match, as the mode and the tour stay with the player.
  const auto prize = [&](std::uint8_t rank, std::int32_t sharing, bool retire = false) {
    PinewickRTNetClass::ZRGameResult result;
    result.rank = rank;
    result.retire = retire;
    server->EndMatch(result, 4, 0, sharing);
    return result.RewardGold;
  };
  const std::int32_t first = prize(1, 1);
  const std::int32_t all = first + prize(2, 1) + prize(3, 1) + prize(4, 1);
  // Four who share the first place get a quarter each of the four prizes together.
  EXPECT_EQ(4 * prize(1, 4), all);
  // Two who share the first place split the first and second prize, and third and fourth are paid
  // as usual.
  EXPECT_EQ(2 * prize(1, 2) + prize(3, 1) + prize(4, 1), all);
  const std::int32_t pins = server->Player().Pins;
  // Giving up brings neither gold nor pins, even with the first rank.
  EXPECT_EQ(prize(1, 1, true), 0);
  EXPECT_EQ(server->Player().Pins, pins) << "nothing for giving up";
}

TEST_F(PlayerServerTest, CountsADuelThatEndsInATieForNobody) {
  KeptPlayer player = server->Player();
  // Setting mode and tour on the player saves the way through BattleConnect: EndMatch takes both
  // from him.
  player.Mode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  player.Tour = 1;
  player.Results.WinStreak = 3;
  server->SetPlayer(player);
  PinewickRTNetClass::ZRGameResult tied;
  tied.rank = 1;
  // A rank of 1 shared by two in a duel is a tie, not a win.
  server->EndMatch(tied, 2, 0, 2);
  const auto& all = server->Player().Results;
  // One draw, and the streak of 3 neither grows nor breaks.
  EXPECT_EQ(std::tuple(all.Win, all.Lose, all.Draw, all.WinStreak), std::tuple(0, 0, 1, 3));
  EXPECT_EQ(std::tuple(all.TwoSkinsMode, all.BrisaneMode, all.FirstRank), std::tuple(1, 0, 0));
  player = server->Player();
  // Two friends in a free-for-all are also two players with a winner. The mode decides how the
  // match counts, not the number of players.
  player.Mode = PinewickCommon::ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE;
  server->SetPlayer(player);
  PinewickRTNetClass::ZRGameResult won;
  won.rank = 1;
  server->EndMatch(won, 2);
  EXPECT_EQ(std::tuple(server->Player().Results.TwoSkinsMode, server->Player().Results.BrisaneMode), std::tuple(1, 1))
      << "two friends can play more than duels";
  // Neither the tie nor the win in the other mode may appear as a won duel; the achievement isn't
  // even begun.
  EXPECT_EQ(std::ranges::count(server->Player().Achievements, Number(AchievementType::ACHIEVEMENT_2P_BATTLE_VICTORIES),
                               &PinewickGame::Achievement::AchievementId),
            0);
}

TEST_F(PlayerServerTest, RemembersAllDuelsAgainstAFriend) {
  KeptPlayer player = server->Player();
  player.Mode = PinewickCommon::ZRGameMode::FRIEND_ONE_VS_ONE;
  player.Tour = 1;
  server->SetPlayer(player);
  const std::int64_t aFriend = player.Friends.front();
  const std::int64_t aStranger = 1007;
  const auto duel = [&](std::int64_t rival, std::uint8_t rank, std::int32_t sharing = 1) {
    server->BeginMatch(player.Id, {player.Id, rival});
    PinewickRTNetClass::ZRGameResult result;
    result.rank = rank;
    server->EndMatch(result, 2, 0, sharing);
  };
  // One loss, two wins and a tie. The tie changes neither count nor streak, so the friend's line
  // says 2 wins, 1 loss and a winning streak of 2.
  duel(aFriend, 2);
  duel(aFriend, 1);
  duel(aFriend, 1);
  duel(aFriend, 1, 2);  // a tie
  // Ten later losses to somebody else must not count against the friend, nor push the duels with
  // him out of memory.
  for (int match = 0; match < 10; ++match) duel(aStranger, 2);
  PinewickCommon::Friend told;
  const Subscription listening = Replies<FriendListRes>().Subscribe([&](const auto& reply) {
    for (const PinewickCommon::Friend& one : Present(reply.Message->Friends)) {
      if (one.FriendSuid == aFriend) told = one;
    }
  });
  ASSERT_EQ(ask<FriendListRes>(FriendListReq()), Result::OK);
  EXPECT_EQ(std::tuple(told.WinCount, told.LoseCount, told.WinStreak, told.LoseStreak), std::tuple(2, 1, 2, 0));
}

TEST_F(PlayerServerTest, CountsNoGroupMatchForWhoPlaysAlone) {
  using enum PinewickCommon::ZRGameMode;
  // Two modes are played alone and one with eight players. All three count as games, but only the
  // last as a group match and a first place; being first of one is no victory.
  for (const auto mode : {CHALLENGE, NEARPIN_CHALLENGE, FREE_FOR_ALL_BATTLE}) {
    KeptPlayer player = server->Player();
    player.Mode = mode;
    server->SetPlayer(player);
    PinewickRTNetClass::ZRGameResult first;
    first.rank = 1;
    server->EndMatch(first, mode == FREE_FOR_ALL_BATTLE ? 8 : 1);
  }
  const auto& all = server->Player().Results;
  EXPECT_EQ(std::tuple(all.TotalGame, all.BrisaneMode, all.FirstRank), std::tuple(3, 1, 1));
}

TEST_F(PlayerServerTest, PutsSomethingIntoTheFirstChest) {
  scene.End();
  network.gameMode = PinewickCommon::ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME;
  BattleConnectReq match;
  match.TourIdx = Number(PinewickCommon::ZRTourType::TUTORIAL);
  match.GameMode = network.gameMode;
  EXPECT_EQ(ask<BattleConnectRes>(match), Result::OK);
  PinewickRTNetClass::ZRGameResult won;
  // No rank is set, and still this match brings enough for the chest of the tutorial tour, which
  // is opened right after it.
  server->EndMatch(won, 4);
  const std::int64_t gold = server->Player().Gold;
  GetItemTourStarChestReq open;
  open.TourId = match.TourIdx;
  EXPECT_EQ(ask<GetItemTourStarChestRes>(open), Result::OK);
  // The chest itself holds gold, as the amount before was read after the match.
  EXPECT_GT(server->Player().Gold, gold);
}

// A chest holds everything that it promises, whatever luck the player has.
TEST_F(PlayerServerTest, FillsEachChestWithWhatItPromises) {
  // Without this switch the server refuses BuyItemReq, and no chest could be opened by its number.
  server->GiveWhatIsAskedFor();
  const auto& clubs = *TheTables().ClubDatas();
  KeptPlayer player = server->Player();
  player.Competitions.League.Grade = 5;  // this league adds a fifth of the cards
  server->SetPlayer(player);
  for (const auto& [index, chest] : TheTables().ChestDatas()->ChestsByIndex()) {
    // The chests are opened one after another by the same player, so each is measured by the
    // difference between two copies.
    const KeptPlayer before = server->Player();
    BuyItemReq wish;
    wish.Item.Emplace().Chest = index;
    EXPECT_EQ(ask<BuyItemRes>(wish), Result::OK);
    const KeptPlayer after = server->Player();
    // Cards by the grade of their club, from 0 to 3. A grade outside of that throws in at() and
    // doesn't spoil a neighbouring count.
    std::array<std::int32_t, 4> cards{};
    for (const PinewickCommon::UserItem& item : after.Inventory) {
      const auto club = clubs.TryGetValue(item.ItemIdx);
      // A club that the player had already counts with its new cards only; one that he didn't have
      // counts in full.
      const auto old = std::ranges::find(before.Inventory, item.ItemIdx, &PinewickCommon::UserItem::ItemIdx);
      if (club)
        cards.at(std::size_t(club->GradeIdX)) += item.Quantity - (old == before.Inventory.end() ? 0 : old->Quantity);
    }
    EXPECT_GE(after.Gold - before.Gold, chest->GoldMin) << index;
    EXPECT_LE(after.Gold - before.Gold, chest->GoldMax) << index;
    // The guaranteed clubs are of the two upper grades, so these two together must reach the
    // promised number.
    EXPECT_GE(cards[2] + cards[3], chest->GuaranteedClub1Value + chest->GuaranteedClub2Value) << index;
    // Each number is rounded by itself. With 12 cards and 2 of the bonus that gives 14 + 2 = 16,
    // while a fifth more of all 14 would round to 17. Cards of grade 0 stay out of the sum.
    const auto withExtra = [](std::int32_t count) { return std::lround(float(count) * 1.2f); };
    EXPECT_EQ(cards[1] + cards[2] + cards[3], withExtra(chest->TotalCardCnt) + withExtra(chest->BonusTourClubCnt))
        << index << ": as its page says";
  }
}

TEST_F(PlayerServerTest, SellsAChestWithTheBonusThatItsCardNames) {
  ASSERT_EQ(buy(1101), Result::OK);
  // The whole inventory is counted, which works because a new player has no cards of this tour
  // yet.
  std::int32_t ofNextTour = 0;
  for (const PinewickCommon::UserItem& item : server->Player().Inventory) {
    const auto club = TheTables().ClubDatas()->TryGetValue(item.ItemIdx);
    if (club && club->TourGradeIdX == 3) ofNextTour += item.Quantity;
  }
  EXPECT_EQ(ofNextTour, 3);
}

// Two players of one machine become friends by a link, and each hears what the other does.
TEST_F(PlayerServerTest, BringsPlayersTogether) {
  constexpr std::int64_t ann = 7, ben = 8;
  // All players share one client. This changes who the next request comes from, and nothing else.
  const auto be = [](std::int64_t player) { Pinewick::ServiceGolf::webClient->SyncSuidHash(player, 0); };
  // Holds the latest answer to AliveReq, whoever asked, so live() has to be called for the right
  // player before it is read.
  Ptr<AliveRes> news;
  const Subscription listening = Replies<AliveRes>().Subscribe([&](const auto& reply) { news = reply.Message; });
  const auto live = [&](std::int64_t player) {
    be(player);
    ask<AliveRes>(AliveReq());
  };
  std::string link;
  const Subscription issued =
      Replies<FriendInviteTokenIssueRes>().Subscribe([&](const auto& reply) { link = reply.Message->Token.OrEmpty(); });
  be(ann);
  ASSERT_EQ(ask<FriendInviteTokenIssueRes>(FriendInviteTokenIssueReq()), Result::OK);
  be(ben);
  FriendInviteAcceptReq accept;
  accept.Token = link;
  ASSERT_EQ(ask<FriendInviteAcceptRes>(accept), Result::OK);
  // The server's current player is Ben now, as he asked last.
  EXPECT_EQ(server->Player().Friends.back(), ann);

  // An invitation is a waiting room that lists the friend. The inviter is taken from the room's
  // players, so the host has to be in it.
  PinewickRTNetClass::RsGameRoomInfo room;
  room.ulGameRoomUID = 3;
  room.RoomState = ZRGameRoomState::WAIT;
  room.InviteFriends = {ben};
  PinewickRTNetClass::ZRPlayerInfo host;
  host.UserUID = ann;
  room.arrPlayerInfo.Emplace().push_back(host);
  server->TellFriends(room);
  live(ben);
  ASSERT_EQ(news->Rooms->size(), 1u);
  EXPECT_EQ(news->Rooms->front()->Suid, ann);
  // Once the match is on, the same room is no invitation any more and leaves Ben's list.
  room.RoomState = ZRGameRoomState::PLAYING;
  server->TellFriends(room);
  live(ben);
  EXPECT_TRUE(news->Rooms->empty());

  PinewickRTNetClass::ZRGameResult luck;
  // The result carries its own player. Without this number the hole in one would go to Ben, who
  // asked last.
  luck.UID = ann;
  luck.ParResult = PinewickRTNetClass::ParResult::HOLE_IN_ONE;
  // The third argument is the hole, which turns up again in Ann's match record below.
  server->EndMatch(luck, 2, 1002);
  live(ben);
  ASSERT_EQ(news->Congratulations.OrEmpty().size(), 1u);
  RewardCongratulationReq clap;
  clap.UniqueId = news->Congratulations->front()->UniqueId;
  // Taken before the first try, so it proves that the first congratulation is paid; the second is
  // refused.
  const std::int64_t gold = server->Player().Gold;
  EXPECT_EQ(ask<RewardCongratulationRes>(clap), Result::OK);
  EXPECT_GT(server->Player().Gold, gold);
  EXPECT_EQ(ask<RewardCongratulationRes>(clap), Result::CongratulationRewardTimeExpired) << "once is enough";
  // The news goes both ways: Ann hears who has congratulated her.
  live(ann);
  ASSERT_FALSE(news->Congratulator.OrEmpty().empty());
  EXPECT_EQ(news->Congratulator->back()->Suid, ben);

  be(ben);
  Maybe<PinewickCommon::PlayerProfile> record;
  const Subscription told =
      Replies<PlayerProfileRes>().Subscribe([&](const auto& reply) { record = reply.Message->Profile; });
  PlayerProfileReq visit;
  visit.Suid = ann;
  ASSERT_EQ(ask<PlayerProfileRes>(visit), Result::OK);
  ASSERT_EQ(record->BattleHistories->size(), 1u) << "her matches, not those of who asks";
  EXPECT_EQ(record->BattleHistories->front()->HoleNo, 1002);
}

// Two friends have invited each other at the same time, and each would wait for the other.
TEST_F(PlayerServerTest, KnowsTheRoomInWhichAFriendWaits) {
  using enum PinewickCommon::ZRGameMode;
  constexpr std::int64_t ann = 7, ben = 8, cid = 9;
  // Makes a room that is only a wish: it has a tour, a mode and guests, but no number and no
  // players.
  const auto roomOf = [](std::int32_t tour, PinewickCommon::ZRGameMode mode, std::vector<std::int64_t> invited) {
    PinewickRTNetClass::RsGameRoomInfo room;
    room.byTourType = PinewickCommon::ZRTourType(tour);
    room.byGameMode = mode;
    room.InviteFriends = std::move(invited);
    return room;
  };
  KeptPlayer host = server->Player();
  // Ann's list of friends is replaced, so Ben is on it and Cid is not, although her room invites
  // both.
  host.Friends = {ben};
  server->SetPlayer(host);
  auto open = roomOf(2, FRIEND_FREE_FOR_ALL_BATTLE, {ben, cid});
  open.ulGameRoomUID = 3;
  open.RoomState = ZRGameRoomState::WAIT;
  open.arrPlayerInfo.Emplace().push_back(PinewickRTNetClass::ZRPlayerInfo());
  open.arrPlayerInfo->front()->UserUID = ann;
  server->TellFriends(open);
  // A waiting room fits when its host invited the player and is his friend, the mode is the same,
  // its tour costs no more than the one he wants, and he wants to play with nobody besides her.
  // Room 0 means that none fits.
  const struct {
    const char* Why;
    std::int64_t Player;
    PinewickRTNetClass::RsGameRoomInfo Wish;
    std::uint64_t Room;
  } cases[] = {
      {"both want the same", ben, roomOf(2, FRIEND_FREE_FOR_ALL_BATTLE, {ann}), 3},
      {"hers costs less", ben, roomOf(3, FRIEND_FREE_FOR_ALL_BATTLE, {ann}), 3},
      {"hers costs more", ben, roomOf(1, FRIEND_FREE_FOR_ALL_BATTLE, {ann}), 0},
      {"another game", ben, roomOf(2, FRIEND_ONE_VS_ONE, {ann}), 0},
      {"he wants somebody else, too", ben, roomOf(2, FRIEND_FREE_FOR_ALL_BATTLE, {ann, cid}), 0},
      {"she can't invite him, he is no friend of hers", cid, roomOf(2, FRIEND_FREE_FOR_ALL_BATTLE, {ann}), 0},
  };
  for (const auto& one : cases) EXPECT_EQ(server->RoomOfFriend(one.Player, one.Wish), one.Room) << one.Why;
  EXPECT_EQ(server->Player().Tour, 2) << "he pays for the room in which he plays";
  Pinewick::ServiceGolf::webClient->SyncSuidHash(ben, 0);
  open.RoomState = ZRGameRoomState::PLAYING;
  // From here on the room is taken. FriendConnect is still granted, and the refusal is left to the
  // battle server.
  server->TellFriends(open);
  FriendConnectReq late;
  late.InviterSuid = ann;
  EXPECT_EQ(ask<FriendConnectRes>(late), Result::OK) << "the battle server tells him that he is late";
  open.RoomState = ZRGameRoomState::WAIT;
  // A new number and a waiting room again, so the end of the friendship is the one thing that can
  // keep Ben out.
  open.ulGameRoomUID = 4;
  server->TellFriends(open);
  FriendDeleteReq part;
  part.FriendSuid = ann;
  EXPECT_EQ(ask<FriendDeleteRes>(part), Result::OK);
  EXPECT_EQ(server->RoomOfFriend(ben, cases[0].Wish), 0u) << "who is no friend any more isn't invited either";
}

TEST_F(PlayerServerTest, LetsTwoPlayersLiveInOneClan) {
  constexpr std::int64_t ann = 7, ben = 8;
  const auto be = [](std::int64_t player) { Pinewick::ServiceGolf::webClient->SyncSuidHash(player, 0); };
  // Shared by members() and the clan subscription: founding a clan stores its number here, and
  // members() asks for that number.
  GetClanInfoReq look;
  // Writes each member as number, colon and grade, with a space after each. A clan that can't be
  // found gives "nobody".
  const auto members = [&] {
    std::string names;
    const Subscription listening = Replies<GetClanInfoRes>().Subscribe([&](const auto& reply) {
      // A refused answer has no clan to read, so the handler leaves before it touches the message.
      if (!reply.IsOk()) return;
      for (const auto& member : reply.Message->MemberList.OrEmpty()) {
        names += std::to_string(member->Social->Suid) + ":" + std::to_string(member->Grade) + " ";
      }
    });
    return ask<GetClanInfoRes>(look) == Result::OK ? names : "nobody";
  };
  be(ann);
  CreateClanReq found;
  PinewickCommon::CreateClanParameter& clan = found.Parameter.Emplace();
  clan.Name = "Putters";
  clan.Country = "DK";
  // With this kind of clan an application waits for an answer, which is why applying twice is
  // refused below and not simply granted.
  clan.JoinType = PinewickCommon::eJoinType::Accept;
  clan.JoinCondition = 1;
  const Subscription founded =
      Replies<CreateClanRes>().Subscribe([&](const auto& reply) { look.ClanId = reply.Message->Clan->ClanId; });
  ASSERT_EQ(ask<CreateClanRes>(found), Result::OK);
  // Kept apart because look.ClanId changes with the next clan that is founded.
  const std::int64_t last = look.ClanId;

  be(ben);
  EXPECT_EQ(ask<CreateClanRes>(found), Result::NameDuplicate);
  ApplyClanReq apply;
  apply.ClanId = look.ClanId;
  EXPECT_EQ(ask<ApplyClanRes>(apply), Result::OK);
  EXPECT_EQ(ask<ApplyClanRes>(apply), Result::AlreadyJoinRequest);
  ClanRequireJoinAcceptReq accept;
  accept.TargetPlayerId = ben;
  accept.Accept = true;
  // Ben isn't a member yet, so he has no say about applications, his own included.
  EXPECT_EQ(ask<ClanRequireJoinAcceptRes>(accept), Result::NotJoindClan) << "nobody lets himself in";
  be(ann);
  EXPECT_EQ(ask<ClanRequireJoinAcceptRes>(accept), Result::OK);
  // Grade 4 is the leader, and 1 is what a newcomer gets.
  EXPECT_EQ(members(), "7:4 8:1 ");

  ClanChatReq words;
  words.Message = "Hello Ben";
  EXPECT_EQ(ask<ClanChatRes>(words), Result::OK);
  be(ben);
  std::string heard;
  const Subscription listening = Replies<GetClanChatRes>().Subscribe(
      [&](const auto& reply) { heard = reply.Message->ChatList->front()->Message.OrEmpty(); });
  EXPECT_EQ(ask<GetClanChatRes>(GetClanChatReq()), Result::OK);
  EXPECT_EQ(heard, "Hello Ben");
  be(ann);
  ChangeClanMemberGradeReq promote;
  promote.TargetPlayerId = ben;
  // This is the grade that Ben has already. The request is granted but must not put a notice in
  // front of his chat.
  promote.Grade = PinewickCommon::eClanMemberGrade::Member;
  EXPECT_EQ(ask<ChangeClanMemberGradeRes>(promote), Result::OK);
  EXPECT_EQ(ask<GetClanChatRes>(GetClanChatReq()), Result::OK);
  EXPECT_EQ(heard, "Hello Ben") << "who keeps his grade wasn't promoted or demoted";
  be(ben);
  KickClanMemberReq kick;
  kick.TargetPlayerId = ann;
  // A member of grade 1 can't throw anybody out, least of all the leader.
  EXPECT_EQ(ask<KickClanMemberRes>(kick), Result::NotEnoughAuthority);

  // Clans must survive this restart as players do; everything below builds on the old one.
  signIn();  // signs in at a server that has started again
  be(ann);
  EXPECT_EQ(ask<LeaveClanRes>(LeaveClanReq()), Result::OK);
  // Ben had grade 1 and is moved to 4, so the clan is never without a leader.
  EXPECT_EQ(members(), "8:4 ") << "somebody leads it";
  be(ben);
  EXPECT_EQ(ask<LeaveClanRes>(LeaveClanReq()), Result::OK);
  EXPECT_EQ(members(), "nobody");
  // The name was refused as a duplicate before. With its last member gone the clan has vanished,
  // and the name is free.
  EXPECT_EQ(ask<CreateClanRes>(found), Result::OK);
  EXPECT_EQ(members(), "8:4 ");
  EXPECT_GT(look.ClanId, last) << "who was invited to the old clan isn't invited to the new one";
}

TEST_F(PlayerServerTest, ReplacesAChosenClubThatANewVersionLacks) {
  constexpr std::int32_t gone = 9999, driver = 102, unknownLevel = 99;
  KeptPlayer player = server->Player();
  // The level is beyond what the table of this club knows. The server can't play with it, but must
  // keep it.
  player.Item(driver).ItemLevel = unknownLevel;
  for (const std::int32_t club : {gone, driver}) {
    // Item() also adds the club when the player lacks it, so even a number that no table has gets
    // an item. exchange puts it into the bag and remembers the starter that should come back.
    const std::int64_t starter = std::exchange(player.Bags.front().ItemUID, player.Item(club).ItemUID);
    server->SetPlayer(player);
    ASSERT_EQ(ask<GetBagStateRes>(GetBagStateReq()), Result::OK);
    // The answer of the server is the base of the next round, so both replacements happen to the
    // same player.
    player = server->Player();
    EXPECT_EQ(player.Bags.front().ItemUID, starter);
  }
  EXPECT_EQ(player.Item(driver).ItemLevel, unknownLevel) << "who plays an older version once must not lose it";

  // Now the bag points to an item that the player doesn't own at all. He is lent a club, and it
  // must also stand in his inventory exactly once, or the client couldn't find it.
  std::erase_if(player.Inventory, [&](const auto& item) { return item.ItemUID == player.Bags.front().ItemUID; });
  server->SetPlayer(player);
  ask<UserDataLoadRes>(UserDataLoadReq());
  const std::int64_t lent = user.GolfBag->front()->ItemUID;
  EXPECT_EQ(std::ranges::count(Present(user.Inventory), lent, &PinewickCommon::UserItem::ItemUID), 1);
}

TEST_F(PlayerServerTest, LendsTheBagsOfAClanWhileAPlayerIsInIt) {
  constexpr std::int32_t lent = 4;
  ChoiceGolfBagSlotReq take;
  take.GolfBagSlot = lent;
  // Bag 4 isn't one of his own, and without a clan there is nobody to lend it.
  EXPECT_EQ(ask<ChoiceGolfBagSlotRes>(take), Result::WrongGolfBagIndex);
  ApplyClanReq apply;
  apply.ClanId = 501;  // a clan that everybody can join, and whose league adds a bag
  EXPECT_EQ(ask<ApplyClanRes>(apply), Result::OK);
  EXPECT_EQ(user.ClanSlot, 1);
  // The count of his own bags stays at 2. The lent one is counted separately in ClanSlot, though
  // its number is 4.
  EXPECT_EQ(user.BagSlot().SlotCount, 2);
  EXPECT_EQ(ask<ChoiceGolfBagSlotRes>(take), Result::OK);
  ASSERT_EQ(ask<GetBagStateRes>(GetBagStateReq()), Result::OK);
  // The lent bag comes filled, as an empty one couldn't be played with.
  EXPECT_GT(std::ranges::count_if(*user.GolfBag, [](const auto& club) { return club->BagIndex == lent; }), 5);

  EXPECT_EQ(ask<LeaveClanRes>(LeaveClanReq()), Result::OK);
  // Leaving takes the bag back at once.
  EXPECT_EQ(ask<ChoiceGolfBagSlotRes>(take), Result::WrongGolfBagIndex);
  ClientNetworkManager::RequestUserDataLoad();
  stage.Frames(5);
  // He had chosen the lent bag, so the server has to fall back to the first of his own.
  EXPECT_EQ(user.BagSlot().SelectedSlot, 1);
  EXPECT_EQ(ask<ApplyClanRes>(apply), Result::ClanJoinLimitTime) << "nobody goes from clan to clan";
}

TEST_F(PlayerServerTest, SellsAShapeToAClanOnce) {
  ASSERT_EQ(foundClan(), Result::OK);
  KeptPlayer player = server->Player();
  player.Gem = 10'000;
  server->SetPlayer(player);
  BuyClanItemReq buy;
  for (const auto& [index, shape] : *TheTables().ClanIcons()) {
    // Runs through the whole table, so the last shape that costs gems is the one bought.
    if (shape->PriceType == Number(PriceType::Gem)) buy.BuyItemId = index;
  }
  ASSERT_EQ(ask<BuyClanItemRes>(buy), Result::OK);
  // Read between the two purchases. The first must cost something, and the second is granted
  // without taking a gem, since the clan has the shape already.
  const std::int32_t gems = server->Player().Gem;
  EXPECT_LT(gems, 10'000);
  EXPECT_EQ(ask<BuyClanItemRes>(buy), Result::OK) << "of another leader, who hadn't heard of it yet";
  EXPECT_EQ(server->Player().Gem, gems);
}

TEST_F(PlayerServerTest, MovesClansBetweenTheirLeagues) {
  constexpr std::int64_t week = 7 * 24 * 60 * 60;
  // Seasons of clans are whole weeks on this clock, so this is one minute after the start of one.
  PlayerServer::StoppedAt = 3500 * week + 60;
  ASSERT_EQ(foundClan(), Result::OK);

  KeptPlayer player = server->Player();
  player.Mode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  player.Tour = 1;
  server->SetPlayer(player);
  PinewickRTNetClass::ZRGameResult won;
  won.rank = 1;
  std::int32_t points = 0;
  // The match can be ended again and again, as mode and tour stay set. Sixty wins at 5 points each
  // make 300, enough to rise.
  for (int i = 0; i < 60; ++i) {
    server->EndMatch(won, 2);
    points += won.AddClanPoint;
  }
  EXPECT_EQ(points, 60 * 5);

  Ptr<ClanLeagueChangeRes> change;
  Ptr<ClanLastSeasonMemberContributionRes> shares;
  Subscriptions listening;
  listening += Replies<ClanLeagueChangeRes>().Subscribe([&](const auto& reply) { change = reply.Message; });
  listening +=
      Replies<ClanLastSeasonMemberContributionRes>().Subscribe([&](const auto& reply) { shares = reply.Message; });
  // The season is closed by the first request in the next week, not by the clock alone.
  PlayerServer::StoppedAt += week;
  ASSERT_EQ(ask<ClanLeagueChangeRes>(ClanLeagueChangeReq()), Result::OK);
  // The clan stands first with the points of the season that has ended, although a new one has
  // begun at zero.
  EXPECT_EQ(change->Ranks->front()->Point, points);
  EXPECT_EQ(change->PrevLeagueGrade, 1);
  EXPECT_EQ(change->DemotionMaxRank, 0) << "there is no lower league to fall into";
  EXPECT_EQ(change->NextLeagueGrade, 2);
  EXPECT_EQ(change->RewardItem->ItemSubtype, 105) << "the prize of the league that was left";
  ClanLastSeasonMemberContributionReq look;
  look.ClanId = 901;  // number of the first clan that players have founded
  ASSERT_EQ(ask<ClanLastSeasonMemberContributionRes>(look), Result::OK);
  EXPECT_EQ(shares->Contribution->ClanPoint, points);
  EXPECT_EQ(shares->Contribution->Members->front()->Point, points);

  // Another week without a match: the clan had risen to 2 and falls back to 1.
  PlayerServer::StoppedAt += week;
  ASSERT_EQ(ask<ClanLeagueChangeRes>(ClanLeagueChangeReq()), Result::OK);
  EXPECT_EQ(change->NextLeagueGrade, 1) << "nobody played";

  PlayerServer::StoppedAt += 52 * week;  // the clock is ahead for a while
  // This request makes the server note a season that lies a year ahead.
  ASSERT_EQ(ask<ClanLeagueChangeRes>(ClanLeagueChangeReq()), Result::OK);
  PlayerServer::StoppedAt -= 52 * week;
  // With the clock back, this match has to count for the present week. If the server held on to
  // the future season, nothing would be closed for a year.
  server->EndMatch(won, 2);
  PlayerServer::StoppedAt += 2 * week;
  ASSERT_EQ(ask<ClanLastSeasonMemberContributionRes>(look), Result::OK);
  EXPECT_EQ(shares->Contribution->ClanPoint, won.AddClanPoint) << "or no season would end for a year";
}

TEST_F(PlayerServerTest, KeepsThePromisesOfAPass) {
  constexpr std::int64_t season = 28 * 24 * 60 * 60;
  // Passes run for 28 days, and this is one minute into such a season.
  PlayerServer::StoppedAt = 700 * season + 60;
  constexpr std::int32_t platinum = 1501, keyTime = 7200;
  KeptPlayer player = server->Player();
  // A player without keys is waiting for one, so there is a remaining time that the pass can
  // shorten.
  player.Keys = 0;
  player.NextKey = 0;
  server->SetPlayer(player);
  PremiumPassBuyReq buyPass;
  buyPass.ShopIdx = platinum;
  server->Deliver(player.Id, productOf(platinum), "order");
  std::int32_t untilKey = 0;
  const Subscription listening =
      Replies<PremiumPassBuyRes>().Subscribe([&](const auto& reply) { untilKey = reply.Message->ChestKeyRemainTime; });
  ASSERT_EQ(ask<PremiumPassBuyRes>(buyPass), Result::OK);
  // The pass takes a quarter off the wait: 7200 seconds become 5400.
  EXPECT_EQ(untilKey, keyTime * 3 / 4);

  GetFreeBaseRewardReq free;
  free.FreeRewardId = 1;
  const std::int64_t gold = server->Player().Gold;
  EXPECT_EQ(ask<GetFreeBaseRewardRes>(free), Result::OK);
  // The free gift of 150 gold grows by a fifth to 180.
  EXPECT_EQ(server->Player().Gold, gold + 150 * 12 / 10);
}

TEST_F(PlayerServerTest, UpgradesAClubForItsCards) {
  ASSERT_EQ(buy(1102), Result::OK);  // this buys a chest
  // A copy from before the upgrade; `club` refers into it, so it keeps the old level and quantity
  // for the comparison.
  const KeptPlayer before = server->Player();
  // The chest has just added cards, and the last item has enough of them for an upgrade. The first
  // item has not, which the end of the test uses.
  const PinewickCommon::UserItem& club = before.Inventory.back();
  UpgradeClubReq request;
  request.ClubUID = club.ItemUID;
  EXPECT_EQ(ask<UpgradeClubRes>(request), Result::OK);
  EXPECT_EQ(server->Player().Inventory.back().ItemLevel, club.ItemLevel + 1);
  EXPECT_LT(server->Player().Inventory.back().Quantity, club.Quantity);
  // The client has to know of the new amount, so its own data is compared here and not the
  // server's.
  EXPECT_LT(user.Gold, before.Gold);
  request.ClubUID = before.Inventory.front().ItemUID;
  EXPECT_EQ(ask<UpgradeClubRes>(request), Result::NotUpgradeLevel);
}

TEST_F(PlayerServerTest, FitsAClubAndSellsAnotherBag) {
  ASSERT_EQ(buy(1102), Result::OK);  // a chest, for the gems in it
  constexpr std::int32_t club = 104;
  KeptPlayer player = server->Player();
  // Cards are no obstacle then, and the refusals that follow have other reasons.
  player.Item(club).Quantity = 50;
  server->SetPlayer(player);
  FittingClubReq request;
  request.ClubIdx = club;
  // The lack of screws is reported although the level is too low as well. Paying with gold
  // uncovers that second reason.
  request.UseCurrency = PinewickCommon::ClubFittingUseCurrencyType::FittingScrew;
  EXPECT_EQ(ask<FittingClubRes>(request), Result::LackScrew);
  request.UseCurrency = PinewickCommon::ClubFittingUseCurrencyType::Gold;
  EXPECT_EQ(ask<FittingClubRes>(request), Result::WrongClubLevel);
  // The copy from before can be used again, as the two refused requests have taken nothing.
  player.Item(club).ItemLevel = 3;
  server->SetPlayer(player);
  EXPECT_EQ(ask<FittingClubRes>(request), Result::OK);
  EXPECT_GT(user.GetClubFittingOption(club, 0)->EffectValue, 0);

  EXPECT_EQ(buy(16001), Result::LackGem);
  // The chest's gems don't pay for a bag, so gems are bought with real money first.
  server->Deliver(server->Player().Id, productOf(502), "order");
  buy(502);
  EXPECT_EQ(buy(16001), Result::OK);
  // A new player has two bags.
  EXPECT_EQ(user.BagSlot().SlotCount, 3);
}

TEST_F(PlayerServerTest, SellsPracticeOnATourOnceAndForGood) {
  constexpr std::int32_t practiceOnTour2 = 2102;
  EXPECT_FALSE(user.IsTourPracticeOpen(2));
  EXPECT_EQ(buy(practiceOnTour2), Result::OK);
  // Read after the first purchase. The refused one must not cost anything, and the restart must
  // bring back the same amount.
  const std::int32_t gems = server->Player().Gem;
  EXPECT_EQ(buy(practiceOnTour2), Result::ShopProductSoldOut);
  signIn();
  // The practice is still open after the restart, so it is kept with the player and not with the
  // session.
  EXPECT_TRUE(user.IsTourPracticeOpen(2));
  EXPECT_EQ(user.Gem, gems);
}

TEST_F(PlayerServerTest, GivesWhatIsFreeOnceUntilItComesAgain) {
  const std::int64_t gold = server->Player().Gold;
  GetFreeBaseRewardReq free;
  free.FreeRewardId = 1;
  EXPECT_EQ(ask<GetFreeBaseRewardRes>(free), Result::OK);
  EXPECT_EQ(ask<GetFreeBaseRewardRes>(free), Result::FreeRewardAlreadyReceived);
  // Only the first of the two requests has paid its 150.
  EXPECT_EQ(server->Player().Gold, gold + 150);

  GetItemFreeChestReq chest;
  EXPECT_EQ(ask<GetItemFreeChestRes>(chest), Result::WrongChestState) << "there is no such slot";
  // The same request is granted as soon as it names a slot, and refused again until the chest has
  // come back.
  chest.SlotId = 1;
  EXPECT_EQ(ask<GetItemFreeChestRes>(chest), Result::OK);
  EXPECT_EQ(ask<GetItemFreeChestRes>(chest), Result::WrongChestState);
}

TEST_F(PlayerServerTest, LetsWhoComesLateInAMonthGetThroughItsCalendar) {
  constexpr std::int64_t day = 86'400, january = 1'798'761'600;  // 2027
  // Stops the clock at the given time and asks for the next gift in the calendar of a month. The
  // client names the calendar, and the server checks whether it is still the right one.
  const auto take = [this](std::int64_t time, std::int16_t month) {
    PlayerServer::StoppedAt = time;
    MonthlyLoginRewardItemReceiveReq request;
    request.RewardGroupId = month;
    return ask<MonthlyLoginRewardItemReceiveRes>(request);
  };
  // The first gift is taken on December 31 and the seventh on January 6. A calendar that was begun
  // late stays open for some days into the next month.
  for (int i = 0; i < 7; ++i) EXPECT_EQ(take(january + (i - 1) * day, 12), Result::OK) << i;
  // Still January 6: there is one gift a day.
  EXPECT_EQ(take(january + 5 * day, 12), Result::MonthlyLoginRewardAlreadyReceived);
  // On January 7 the December calendar is over, and the client is told to load the next one.
  EXPECT_EQ(take(january + 6 * day, 12), Result::MonthlyLoginRewardNeedRefresh);
  const std::int32_t gems = server->Player().Gem;
  EXPECT_EQ(take(january + 6 * day, 1), Result::OK);
  EXPECT_EQ(server->Player().Gem, gems + 5) << "the first gift of the next calendar";
  // This is February 8. January's calendar was begun but not finished, and its extra days are over
  // too.
  EXPECT_EQ(take(january + 38 * day, 1), Result::MonthlyLoginRewardNeedRefresh) << "a week later it is over";
  // This is March 4. February's calendar was never begun, so it has no claim to the first days of
  // March.
  EXPECT_EQ(take(january + 62 * day, 3), Result::OK) << "nothing of the one before was taken";
}

TEST_F(PlayerServerTest, TurnsTheWheelForPinsOrGems) {
  const std::int64_t before = server->Player().Gem;
  TourRoulettePlayReq spin;
  spin.Tour = 1;
  spin.UsePin = true;
  // A new player has no pins, so this try fails before anything is drawn.
  EXPECT_EQ(ask<TourRoulettePlayRes>(spin), Result::TourRouletteLackPinCount);
  spin.UsePin = false;
  EXPECT_EQ(ask<TourRoulettePlayRes>(spin), Result::OK);
  const KeptWheel wheel = server->Player().Wheels.front();
  EXPECT_EQ(wheel.Spins, 1);
  // The prize is drawn by chance, so either of two things must be true: the pot stands at 2010, or
  // the player has more gems than before.
  EXPECT_TRUE(wheel.Pot == 2010 || server->Player().Gem > before) << "the pot is only touched by who wins it";
  TourRouletteGetTryRewardReq step;
  step.Tour = 1;
  // One spin has been made and ten are needed.
  step.RequireTryCount = 10;
  EXPECT_EQ(ask<TourRouletteGetTryRewardRes>(step), Result::TourRouletteLackTryCount);

  KeptPlayer player = server->Player();
  // Enough for all three rewards, with one spin too many to see what becomes of the rest.
  player.Wheels.front().Spins = 61;
  server->SetPlayer(player);
  for (const std::int32_t spins : {10, 30, 60}) {
    step.RequireTryCount = spins;
    EXPECT_EQ(ask<TourRouletteGetTryRewardRes>(step), Result::OK);
  }
  // The last reward takes its 60 spins off, 61 - 60 = 1, and forgets which rewards were taken, so
  // that the round can begin again.
  EXPECT_EQ(server->Player().Wheels.front().Spins, 1) << "the rewards for spins begin anew";
  EXPECT_TRUE(server->Player().Wheels.front().Taken.empty());
}

TEST_F(PlayerServerTest, MailsWhatIsLeftOfAWeeklyPackageWhenItEnds) {
  constexpr std::int32_t gems = 1201, atOnce = 1;
  PlayerServer::StoppedAt = 1'800'000'000;
  BuyShopWeeklyPackageReq take;
  take.ShopProductId = gems;
  server->Deliver(server->Player().Id, productOf(gems), "first");
  ASSERT_EQ(ask<BuyShopWeeklyPackageRes>(take), Result::OK);
  GetRewardShopWeeklyPackageReq part;
  part.ShopProductId = gems;
  // The part that is due on the day of purchase. Taken now, it must not be mailed later.
  part.DailyStep = atOnce;
  ASSERT_EQ(ask<GetRewardShopWeeklyPackageRes>(part), Result::OK);

  // The first package has ended, with its seven daily parts untouched.
  PlayerServer::StoppedAt += 7 * 24 * 3600;
  server->Deliver(server->Player().Id, productOf(gems), "second");
  // Bought before the mail is asked for, so the new package must not wipe out what the old one
  // still owes.
  EXPECT_EQ(ask<BuyShopWeeklyPackageRes>(take), Result::OK) << "the next week can be bought at once";
  ask<MailListRes>(MailListReq());
  std::int32_t sent = 0;
  // Sums up the gems of the mails of this kind; others in the box don't count.
  for (const KeptMail& mail : server->Player().Mails) sent += mail.Name == "WEEKLY" ? mail.Gem : 0;
  // Seven daily parts of 20 gems. With the part that was taken at once it would be more.
  EXPECT_EQ(sent, 7 * 20);
}

TEST_F(PlayerServerTest, HasOtherPrizesOnTheWheelForGems) {
  PlayerServer::StoppedAt = 1'800'000'000;
  TourRouletteInfoReq look;
  look.Tour = 1;
  look.NeedRewardsInfo = true;
  std::set<std::int32_t> before, now;
  // Prizes are compared as sets of numbers, so their order on the wheel doesn't matter.
  const auto take = [](std::set<std::int32_t>& prizes, const auto& items) {
    for (const auto& prize : Present(items)) prizes.insert(prize.Id);
  };
  const Subscription shown =
      Replies<TourRouletteInfoRes>().Subscribe([&](const auto& reply) { take(before, reply.Message->RewardItems); });
  const Subscription renewed = Replies<TourRouletteRewardResetRes>().Subscribe(
      [&](const auto& reply) { take(now, reply.Message->RewardItems); });
  // The player has to see the wheel first: a renewal of prizes that were never shown would be
  // refused.
  ask<TourRouletteInfoRes>(look);
  TourRouletteRewardResetReq renew;
  renew.Tour = 1;
  EXPECT_EQ(ask<TourRouletteRewardResetRes>(renew), Result::OK);
  EXPECT_EQ(now.size(), 9u);
  // Takes away what was there before. Of nine prizes one stays, so eight remain.
  std::erase_if(now, [&](std::int32_t prize) { return before.contains(prize); });
  EXPECT_EQ(now.size(), 8u) << "all but the jackpot";
}

TEST_F(PlayerServerTest, SellsNothingOfANewDayToWhoStillSeesTheLastOne) {
  PlayerServer::StoppedAt = 1'800'000'000;
  TourRouletteInfoReq look;
  look.Tour = 1;
  look.NeedRewardsInfo = true;
  // Wheel and shop are both shown on the first day. This is what the player still has before him
  // when the date changes.
  ask<TourRouletteInfoRes>(look);
  ask<ShopProductsRes>(ShopProductsReq());

  PlayerServer::StoppedAt += 24 * 3600;
  const std::int32_t gems = server->Player().Gem;
  TourRoulettePlayReq spin;
  TourRouletteRewardResetReq renew;
  spin.Tour = renew.Tour = 1;
  // The server refuses instead of charging for prizes that the player hasn't seen. All three
  // refusals leave the gems as they were.
  EXPECT_EQ(ask<TourRoulettePlayRes>(spin), Result::TourRouletteNeedToRefresh);
  EXPECT_EQ(ask<TourRouletteRewardResetRes>(renew), Result::TourRouletteNeedToRefresh);
  EXPECT_EQ(ask<ShopSpecialDealResetRes>(ShopSpecialDealResetReq()), Result::ShopProductNeedToRefresh);
  EXPECT_EQ(server->Player().Gem, gems);

  std::size_t prizes = 0;
  const Subscription shown = Replies<TourRouletteInfoRes>().Subscribe(
      [&](const auto& reply) { prizes = reply.Message->RewardItems.OrEmpty().size(); });
  // The client doesn't ask for the prizes, but the day is a new one for the server, so it sends
  // all nine anyway.
  look.NeedRewardsInfo = false;  // his own clock hasn't got so far
  ask<TourRouletteInfoRes>(look);
  EXPECT_EQ(prizes, 9u);
  // Having been shown the new wheel is enough; the same request goes through now.
  EXPECT_EQ(ask<TourRoulettePlayRes>(spin), Result::OK);
}

TEST_F(PlayerServerTest, CountsNoPinsWhileTheirChestIsFullOrLocked) {
  scene.End();  // the test doesn't go into these matches
  KeptPlayer player = server->Player();
  // Ten pins fill the chest, so the next win adds none.
  player.Pins = 10;
  server->SetPlayer(player);
  winDuel();
  EXPECT_EQ(server->Player().Pins, 10) << "more would be gone with the next chest";
  const GetItemPinChestReq open;
  EXPECT_EQ(ask<GetItemPinChestRes>(open), Result::OK);
  // Opening has emptied the chest and locked it for a while. This win counts no pin, and the chest
  // can't be opened either.
  winDuel();
  EXPECT_EQ(server->Player().Pins, 0);
  EXPECT_EQ(ask<GetItemPinChestRes>(open), Result::ErrorOpenPinChest);
  // Paying unlocks it before its time, and from here on wins bring pins again.
  EXPECT_EQ(ask<BuyPinChestRes>(BuyPinChestReq()), Result::OK);
  winDuel();
  EXPECT_EQ(server->Player().Pins, 1);
}

TEST_F(PlayerServerTest, UsesUpASpecialBall) {
  constexpr std::int32_t playedOn = 0, common = 1001, special = 1002;
  KeptPlayer player = server->Player();
  player.Item(special).Quantity = 1;
  // The one special ball is also the one he has chosen, so using it up has to change the choice.
  player.Ball = special;
  server->SetPlayer(player);
  const PinewickRTNetClass::SwingInfo swing;
  // The check at the start of each round shows that a shot with ball 0 takes nothing. The second
  // shot names the special ball and uses up the last one.
  for (const std::int32_t ball : {playedOn, special}) {
    EXPECT_EQ(server->Player().Item(special).Quantity, 1);
    server->EndShot(player.Id, {swing, 1, 4, 100, ball});
  }
  EXPECT_EQ(server->Player().Item(special).Quantity, 0);
  EXPECT_EQ(server->Player().Ball, common) << "it goes on with the one that everybody has";
}

TEST_F(PlayerServerTest, CountsWhatShotsAreGoodFor) {
  using PinewickRTNetClass::TERRAIN_TYPE;
  constexpr std::int32_t perfectShots = 3;  // a mission of the first grade
  KeptPlayer player = server->Player();
  // Matches of the tutorial count already.
  player.Mode = PinewickCommon::ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME;
  // Puts the player on the third mission of the first grade, which counts perfect shots.
  player.Combo = {1, perfectShots};
  server->SetPlayer(player);
  PinewickRTNetClass::SwingInfo drive, putt;
  drive.shotPerfectType = 1;
  drive.startTerrain = TERRAIN_TYPE::TEE;
  drive.resultTerrain = putt.startTerrain = TERRAIN_TYPE::GREEN;
  drive.resultPos = {0, 0, 230};
  putt.holeIn = true;
  // This shot goes farther than the drive but ends out of bounds, so it must bring neither points
  // nor a record of 300.
  PinewickRTNetClass::SwingInfo lost;
  lost.shotType = PinewickRTNetClass::SHOT_TYPE::OB;
  lost.resultPos = {0, 0, 300};
  server->EndShot(player.Id, {lost, 1, 4, 2, 0});
  EXPECT_EQ(server->Player().PassPoints, 0);
  server->EndShot(player.Id, {drive, 1, 4, 2, 0});
  // Holed with the third stroke on a par 4, which makes a birdie.
  server->EndShot(player.Id, {putt, 3, 4, 0, 0});
  player = server->Player();
  // The drive was the one perfect shot.
  EXPECT_EQ(player.Combo.MissionCount, 1);
  const auto done = [&](AchievementType what) {
    // The entry is read without a check whether it was found, so this is for achievements that
    // have already begun.
    return std::ranges::find(player.Achievements, Number(what), &Achievement::AchievementId)->TotalAmount;
  };
  // The measured distance is that of the drive, not the 300 of the lost ball.
  EXPECT_EQ(done(AchievementType::ACHIEVEMENT_MAXIMUM_DISTANCE_REACHED), 230);
  EXPECT_EQ(done(AchievementType::ACHIEVEMENT_TRY_BIRDIE), 1);
  EXPECT_EQ(player.Results.Birdie, 1);
  EXPECT_EQ(player.Results.PerfectShotCnt, 1);
  EXPECT_EQ(player.LongestShots.MaxDriverShot, 230);
  EXPECT_GE(player.PassPoints, 20) << "these two shots do every quest that a day can bring";
}

TEST_F(PlayerServerTest, AHoleInOneDoesAnyQuestOfADay) {
  PinewickRTNetClass::SwingInfo drive;
  drive.shotPerfectType = 1;
  drive.startTerrain = PinewickRTNetClass::TERRAIN_TYPE::TEE;
  drive.resultPos = {0, 0, 230};
  // The ball is in with its first stroke on a par 4, so one shot is a drive, a perfect one and the
  // end of the hole together.
  drive.holeIn = true;
  // The quests change with the date, and eight days in a row try different ones. The points pile
  // up, so each day is compared with its own start.
  for (int day = 0; day < 8; ++day) {
    PlayerServer::StoppedAt = 1'800'000'000 + day * 86'400;
    const std::int32_t before = server->Player().PassPoints;
    server->EndShot(server->Player().Id, {drive, 1, 4, 0, 0});
    EXPECT_GE(server->Player().PassPoints, before + 20) << "day " << day;
  }
}

TEST_F(PlayerServerTest, AsksForSomethingElseEachDay) {
  constexpr std::int64_t day = 86'400;
  constexpr std::int32_t countsTheOthers = 1;
  std::set<std::int32_t> before;
  for (int i = 0; i < 8; ++i) {
    PlayerServer::StoppedAt = 1'800'000'000 + i * day;
    ASSERT_EQ(ask<AchievementInfoRes>(AchievementInfoReq()), Result::OK);
    std::set<std::int32_t> today;
    for (const auto& mission : server->Player().Missions) today.insert(mission.MissionId);
    // Three quests and one that counts them.
    EXPECT_EQ(today.size(), 4u);
    // Erasing does two things: it proves that the counting mission is there each day, and takes it
    // out of the comparison with the day before.
    EXPECT_EQ(today.erase(countsTheOthers), 1u);
    for (const std::int32_t mission : today) EXPECT_FALSE(before.contains(mission)) << mission;
    // Yesterday only: a quest may come back after a day's break.
    before = today;
    // Eight days reach into another week, and the number for the week stays the same.
    EXPECT_EQ(server->Player().WeekMissions.size(), 3u);
  }
}

TEST_F(PlayerServerTest, AsksForWhatIsWorthSomethingOnTheTour) {
  KeptPlayer player = server->Player();
  player.TrophyMax = 400;  // opens the third one
  server->SetPlayer(player);
  std::set<std::int32_t> missions;
  for (int day = 0; day < 8; ++day) {
    PlayerServer::StoppedAt = 1'800'000'000 + day * 86'400;
    ask<AchievementInfoRes>(AchievementInfoReq());
    // Gathers the quests of eight days. The comparison is exact, so a quest that doesn't suit this
    // player fails it just like one that never turns up.
    for (const auto& mission : server->Player().Missions) missions.insert(mission.MissionId);
  }
  EXPECT_EQ(missions, (std::set{1, 4, 5, 6, 7, 8, 9, 22, 23}));
}

TEST_F(PlayerServerTest, MailsTheRewardsOfMissionsThatAreDone) {
  constexpr std::int32_t fiveGems = 4, threeBalls = 5, anotherFiveGems = 7, goldenChest = 101;
  PlayerServer::StoppedAt = 1'800'000'000;
  ask<AchievementInfoRes>(AchievementInfoReq());
  KeptPlayer player = server->Player();
  // One mission is done and waiting, one is done and already taken, one isn't done. So only the
  // first may be mailed.
  player.Missions = {
      {fiveGems, fiveGems, 1, false}, {threeBalls, threeBalls, 20, true}, {anotherFiveGems, anotherFiveGems, 0, false}};
  player.WeekMissions = {{goldenChest, goldenChest, 50, false}};
  server->SetPlayer(player);
  // A week later both the day and the week of these missions have passed.
  PlayerServer::StoppedAt += 7 * 24 * 3600;
  // The second look must not mail the same rewards again; the sums below would double.
  for (int i = 0; i < 2; ++i) ask<MailListRes>(MailListReq());
  std::int32_t gems = 0, balls = 0, chest = 0;
  for (const KeptMail& mail : server->Player().Mails) {
    if (mail.Name != "MISSIONS") continue;
    gems += mail.Gem;
    balls += mail.Balls;
    chest += mail.Chest;
  }
  // The two missions have the same prize, so 10 would mean that the unfinished one was paid too.
  EXPECT_EQ(gems, 5);
  EXPECT_EQ(balls, 0);
  // The sum of chest numbers, which equals the one chest of the week as long as it comes once.
  EXPECT_EQ(chest, 103);
}

// The last mission of a grade only asks for the others, and must not block the way.
TEST_F(PlayerServerTest, TheLadderOfMissionsHasAnEnd) {
  KeptPlayer player = server->Player();
  // Third mission of the first grade, with all three of its count reached.
  player.Combo = {1, 3, 3};
  server->SetPlayer(player);
  ASSERT_EQ(ask<MissionComboRewardRes>(MissionComboRewardReq()), Result::OK);
  EXPECT_EQ(server->Player().Combo.MissionOrder, 4);
  // The fourth needs nothing more than the three before it, so it can be taken at once. That ends
  // the grade and starts the next at its first mission.
  ASSERT_EQ(ask<MissionComboRewardRes>(MissionComboRewardReq()), Result::OK);
  player = server->Player();
  EXPECT_EQ(player.Combo.MissionGrade, 2);
  EXPECT_EQ(player.Combo.MissionOrder, 1);
  // Finishing a grade also gives the player a frame.
  EXPECT_NE(player.Frame, 0);
  // The new grade begins with nothing counted, or the ladder would climb itself.
  EXPECT_EQ(ask<MissionComboRewardRes>(MissionComboRewardReq()), Result::MissionInsufficientCondition);
}

// Each mission must be counted, and must ask for something that players do.
TEST_F(PlayerServerTest, TheLadderOfMissionsIsClimbedByPlaying) {
  using PinewickRTNetClass::TERRAIN_TYPE;
  constexpr int grades = 5, most = 2'000;  // `most` is the number of holes
  const std::int64_t me = server->Player().Id;
  // One round is one hole. It ends when the last grade is done; a mission that nobody can fulfil
  // stops it at the limit, and the message names that mission.
  for (int hole = 0; server->Player().Combo.MissionGrade <= grades; ++hole) {
    const ComboMission at = server->Player().Combo;
    ASSERT_LT(hole, most) << "grade " << at.MissionGrade << ", mission " << at.MissionOrder;
    // Refilled before each hole, so that fees, keys and stars never hold up the climb.
    KeptPlayer player = server->Player();
    player.Gold = 10'000;
    player.Keys = 1;
    player.StarOf(1).Amount = 20;
    server->SetPlayer(player);
    winDuel();
    // Par goes 3, 4, 5 in turn, and each hole is a birdie. The third has par 5 and four strokes:
    // from the tee, twice from the fairway, and a putt.
    const std::int32_t par = 3 + hole % 3, strokes = par - 1;
    for (std::int32_t number = 1; number <= strokes; ++number) {
      PinewickRTNetClass::SwingInfo swing;
      const bool isPutt = number == strokes;
      swing.shotPerfectType = 1;
      swing.startTerrain = isPutt ? TERRAIN_TYPE::GREEN : number == 1 ? TERRAIN_TYPE::TEE : TERRAIN_TYPE::FAIRWAY;
      swing.resultTerrain = isPutt ? TERRAIN_TYPE::HOLE : TERRAIN_TYPE::GREEN;
      swing.resultPos = {0, 0, isPutt ? 5.0f : 245.0f};  // a good drive with good clubs
      swing.holeIn = isPutt;
      server->EndShot(me, {swing, number, par, 0, 0});
    }
    GetItemTourStarChestReq chest;
    chest.TourId = 1;
    // Some missions may need an opened chest. The answer doesn't matter here, and all rewards that
    // are due are taken right after it.
    ask<GetItemTourStarChestRes>(chest);
    while (ask<MissionComboRewardRes>(MissionComboRewardReq()) == Result::OK) continue;
  }
}

TEST_F(PlayerServerTest, RewardsOfAPassThatWereNotTakenComeByMail) {
  using namespace PinewickCommon;
  KeptPlayer player = server->Player();
  player.Mails.clear();
  // Makes the season on file the one before the present, so the server finds it ended at the next
  // request.
  --player.PassSeason;
  player.TrophyMax = 400;     // opens the third tour, which has prizes of its own
  player.PassPoints = 1'600;  // enough for all tiers, and for the last one once more
  player.Passes = ePrimiumPassType::GOLD;
  // The first basic reward is entered as taken, and nothing may be mailed for it.
  player.PassRewards = {{1, ePrimiumPassRewardType::BASIC}};
  server->SetPlayer(player);
  // Asked twice, as a second look at the mail must not send the season again.
  for (int i = 0; i < 2; ++i) ASSERT_EQ(ask<MailListRes>(MailListReq()), Result::OK);
  player = server->Player();
  // The points belonged to the old season and don't help in the new one.
  EXPECT_EQ(player.PassPoints, 0);
  std::int32_t gold = 0, gems = 0, chests = 0;
  for (const KeptMail& mail : player.Mails) {
    if (mail.Name != "SEASON") continue;
    gold += mail.Gold;
    gems += mail.Gem;
    chests += mail.Chest > 0;
  }
  // That is 22,000 in all.
  EXPECT_EQ(gold, 1'000 + 1'500 + 2'000 + 2'500 + 3'000 + 3'500 + 4'000 + 4'500);
  EXPECT_EQ(gems, 4 + 8 + 12 + 16 + 20 + 24 + 28 + 32 + 36);
  EXPECT_EQ(chests, 2);
}

TEST_F(PlayerServerTest, PaysMoreAtOtherHoursEachDay) {
  std::set<PinewickCommon::BuffType> met;
  const Subscription listening = Replies<BuffInfosRes>().Subscribe([&](const auto& reply) {
    const auto buffs = Present(reply.Message->CurrentBuffs);
    met.insert(buffs.empty() ? PinewickCommon::BuffType::None : buffs.front().BuffType);
  });
  // The hour of the day is the same each time, so a difference comes from the date alone.
  for (int day = 0; day < 5; ++day) {
    PlayerServer::StoppedAt = 1'800'000'000 + day * 24 * 3600;
    ask<BuffInfosRes>(BuffInfosReq());
  }
  EXPECT_EQ(met.size(), 3u) << "gold, stars and nothing";
}

TEST_F(PlayerServerTest, CountsTheGoldOfABonusForTheLeagueInEveryMode) {
  PlayerServer::StoppedAt = 1'800'000'000;  // matches bring a fifth more gold
  std::int32_t gold = 0;
  for (const auto mode : {PinewickCommon::ZRGameMode::ONE_VS_ONE, PinewickCommon::ZRGameMode::CLASSIC_ONE_HOLE_PLAY}) {
    KeptPlayer player = server->Player();
    player.Mode = mode;
    player.Tour = 1;
    server->SetPlayer(player);
    PinewickRTNetClass::ZRGameResult won;
    won.rank = 1;
    server->EndMatch(won, 2);
    // A win brings 200 and a fifth more, which is 240. The second mode has to reach 480, or its
    // bonus was lost for the league or for the total.
    gold += 240;
    EXPECT_EQ(server->Player().Competitions.League.Gold, gold);
    EXPECT_EQ(server->Player().Results.TotalReward, gold);
  }
}

TEST_F(PlayerServerTest, RewardsWhoSpendsGems) {
  Ptr<GemUseEventInfosRes> event;
  const Subscription listening =
      Replies<GemUseEventInfosRes>().Subscribe([&](const auto& reply) { event = reply.Message; });
  EXPECT_EQ(buy(601), Result::OK);  // costs 50 gems
  EXPECT_EQ(ask<GemUseEventInfosRes>(GemUseEventInfosReq()), Result::OK);
  EXPECT_EQ(event->GemUseEvent->TotalUseGem, 50);
  GemUseEventRewardReq request;
  request.EventGroup = event->GemUseEvent->EventGroup;
  // Within the 50 gems that were spent, so the reward is due, but only once. The one for 60 is out
  // of reach.
  request.GemToReceiveReward = 20;
  EXPECT_EQ(ask<GemUseEventRewardRes>(request), Result::OK);
  EXPECT_EQ(ask<GemUseEventRewardRes>(request), Result::ParameterError);
  request.GemToReceiveReward = 60;
  EXPECT_EQ(ask<GemUseEventRewardRes>(request), Result::ParameterError);
}

TEST_F(PlayerServerTest, RunsAPreSeasonForWhoIsOutOfATournament) {
  const auto join = [this](bool isPreSeason) {
    TournamentJoinReq request;
    request.Grade = 1;
    request.IsPreSeason = isPreSeason;
    return ask<TournamentJoinRes>(request);
  };
  // The pre-season is closed to a player who can still enter the tournament itself.
  EXPECT_EQ(join(true), Result::TournamentJoinFailCondition);
  EXPECT_EQ(join(false), Result::OK);
  KeptPlayer player = server->Player();
  constexpr std::int64_t day = 24 * 60 * 60;
  // Moving the beginning back by three days has the effect of time passing, while the clock stays
  // where it is.
  player.Competitions.Begun -= 3 * day;  // the semi-final has begun, and the player has played nothing
  // Written straight to the file and read by the server that signIn() starts.
  player.Save(host.Folder.Path / "players" / (std::to_string(player.Id) + ".json"));
  signIn();
  ASSERT_TRUE(user.tournamentData->IsPreSeason());
  EXPECT_FALSE(user.tournamentData->IsPlayerJoiningTournament());
  EXPECT_EQ(join(true), Result::OK);
  // Joined once already.
  EXPECT_EQ(join(true), Result::TournamentJoinFailCondition);
}

// After a step of a tournament there is a package, for players who got on or for those who didn't.
TEST_F(PlayerServerTest, OffersAPackageAfterAStepOfATournament) {
  // Remembered outside the helper, because each call moves the beginning and the next has to count
  // from the same point.
  const std::int64_t begun = server->Player().Competitions.Begun;
  EXPECT_EQ(offered(104, 106), std::vector<std::int32_t>());
  const auto after = [&](std::int64_t days, std::int32_t steps) {
    KeptPlayer player = server->Player();
    constexpr std::int64_t day = 24 * 60 * 60;
    // Half a day more puts the time into the middle of a day, away from its limits.
    player.Competitions.Begun = begun - days * day - day / 2;
    KeptTournament& mine = player.Competitions.Tournament = {.Season = 2, .Grade = 1, .Round = 1};
    // Nine holes make a step. With two steps, holes 0 to 8 go to the first and 9 to 17 to the
    // second, each numbered from 1 to 9.
    for (std::uint8_t hole = 0; hole < steps * 9; ++hole) {
      mine.Results.push_back({std::uint8_t(1 + hole / 9), 1, std::uint8_t(hole % 9 + 1), -3});
    }
    player.Save(host.Folder.Path / "players" / (std::to_string(player.Id) + ".json"));
    signIn();
    return offered(104, 106);
  };
  // On the first day the step isn't over, so even a player with all nine holes gets no offer.
  EXPECT_EQ(after(0, 1), std::vector<std::int32_t>());
  EXPECT_EQ(after(1, 1), std::vector{104});
  EXPECT_EQ(after(1, 0), std::vector{106});
  EXPECT_EQ(after(4, 2), std::vector{105});
  // One step was enough after a day but not after four, when two are needed to get on.
  EXPECT_EQ(after(4, 1), std::vector{106});
}

// The first bundles are for beginners, that of a tour for whoever has just come there, and clubs for those whose own
// ones can still get better.
TEST_F(PlayerServerTest, OffersAPlayerWhatSuitsHim) {
  constexpr std::int32_t ofTour1 = 101, ofTour2 = 102, ofTour3 = 107, first = 701, second = 702, clubs = 1301;
  PlayerServer::StoppedAt = 2'976 * 7 * 86'400;  // the week of these clubs
  const auto offers = [this](std::int32_t trophies, std::int32_t level) {
    KeptPlayer player = server->Player();
    player.TrophyMax = trophies;
    for (const std::int32_t club : {104, 204}) player.Item(club).ItemLevel = level;
    server->SetPlayer(player);
    // Each package is asked for in a fixed order, so the result doesn't depend on the order in
    // which the shop lists them. The first call covers both early tours.
    std::vector<std::int32_t> items = offered(ofTour1, ofTour2);
    for (const std::int32_t item : {ofTour3, first, second, clubs}) {
      for (const std::int32_t one : offered(item, item)) items.push_back(one);
    }
    return items;
  };
  // A new player sees the package of the first tour; with 100 trophies the second takes its place.
  EXPECT_EQ(offers(0, 1), (std::vector{ofTour1, first, second, clubs}));
  EXPECT_EQ(offers(100, 4), (std::vector{ofTour2, first, second, clubs}));
  // At 400 trophies the beginners' bundles are gone, and at level 5 these clubs can't use the
  // offer for them.
  EXPECT_EQ(offers(400, 5), std::vector{ofTour3});
}

// A deal stands on the screen at midnight. The next one has its place by then, and nobody has seen it.
TEST_F(PlayerServerTest, SellsNoDealBeforeItWasShown) {
  PlayerServer::StoppedAt = 1'800'000'000;
  const auto buy = [this] {
    ShopSpecialDealBuyReq request;
    request.ShopIdx = 302;
    return ask<ShopSpecialDealBuyRes>(request);
  };
  // A look at the shop is what makes a deal known. It is repeated after midnight, and only then
  // does the same purchase go through.
  ask<ShopProductsRes>(ShopProductsReq());
  PlayerServer::StoppedAt += 24 * 60 * 60;
  const std::int64_t gold = server->Player().Gold;
  EXPECT_EQ(buy(), Result::ShopProductSoldOut);
  // The refused purchase must be free.
  EXPECT_EQ(server->Player().Gold, gold);
  ask<ShopProductsRes>(ShopProductsReq());
  EXPECT_EQ(buy(), Result::OK);
}

// Only two plain clubs can still get better.
TEST_F(PlayerServerTest, SellsAnotherClubWheneverNewDealsArePaidFor) {
  KeptPlayer player = server->Player();
  player.Gem = 1'000;
  for (const auto& [index, club] : *TheTables().ClubDatas()) {
    // Every club is at its top level except 102 and 103, so a deal can only be for one of these
    // two.
    player.Item(index).ItemLevel = index == 102 || index == 103 ? 1 : std::uint8_t(club->MaxLevel);
  }
  server->SetPlayer(player);
  std::vector<std::int32_t> clubs;
  // Listens to the client's own event, after the server's answer has been read, and notes the
  // clubs among the deals.
  const Subscription deals = network.WhenReceiveShopSpecialDealResetRes.Subscribe([&](const auto& deal) {
    for (const auto& one : Present(deal->Items)) {
      if (REWARD_TYPE(one.ItemType) == REWARD_TYPE::CLUB) clubs.push_back(one.ItemIdx);
    }
  });
  for (int i = 0; i < 3; ++i) EXPECT_EQ(ask<ShopSpecialDealResetRes>(ShopSpecialDealResetReq()), Result::OK);
  ASSERT_EQ(clubs.size(), 3u);
  // The sum fits whichever of the two comes first. It is odd, so the same club twice could never
  // give it.
  EXPECT_EQ(clubs[0] + clubs[1], 102 + 103);
  // With two candidates the third renewal has to return to the first.
  EXPECT_EQ(clubs[2], clubs[0]);
}

TEST_F(PlayerServerTest, OffersNoPackageThatIsSoldOut) {
  EXPECT_EQ(offered(701, 702), (std::vector{701, 702}));
  // Bundles cost real money, so the order has to be there before the purchase.
  server->Deliver(server->Player().Id, productOf(701), "order");
  ShopBeginnerPackageBuyReq purchase;
  purchase.ShopIdx = 701;
  EXPECT_EQ(ask<ShopBeginnerPackageBuyRes>(purchase), Result::OK);
  EXPECT_EQ(offered(701, 702), std::vector{702});
}

TEST_F(PlayerServerTest, OffersBeginnersTheirPackagesForOneWeek) {
  // The player signed in about fifteen days before this time. The week therefore starts with the
  // first look at the offer, not with his arrival.
  constexpr std::int64_t day = 86'400, first = 1'800'000'000;
  for (const int past : {0, 3, 6}) {
    PlayerServer::StoppedAt = first + past * day;
    EXPECT_EQ(offered(701, 702).size(), 2u) << past;
  }
  // The seventh day is the first one without them, and they don't return.
  for (const int past : {7, 10, 100}) {
    PlayerServer::StoppedAt = first + past * day;
    EXPECT_EQ(offered(701, 702).size(), 0u) << past;
  }
}

// Once these offers came again each week, and so old files have the end of one.
TEST_F(PlayerServerTest, OffersWhoeverComesBackTheLastBeginnersPackagesOnceMore) {
  constexpr std::int64_t week = 7 * 86'400, last = 2'980 * week;
  KeptPlayer player = server->Player();
  // Both entries carry the end of an old week; the first was never bought and the second once.
  player.Purchases = {{701, 0, last}, {702, 1, last}};
  server->SetPlayer(player);
  // Just after that end. The unsold bundle comes back for one more week, and the one that was
  // bought doesn't.
  PlayerServer::StoppedAt = last + 1'000;
  EXPECT_EQ(offered(701, 702), std::vector{701});
  PlayerServer::StoppedAt += week;
  EXPECT_EQ(offered(701, 702), std::vector<std::int32_t>());
}

TEST_F(PlayerServerTest, HasOtherGoodsWhenAnOfferHasEnded) {
  KeptPlayer player = server->Player();
  player.TrophyMax = 100;  // tournaments are open
  server->SetPlayer(player);
  std::vector<std::vector<Reward>> before;
  std::int32_t next = 0;
  const Subscription listening = Replies<ShopProductsRes>().Subscribe([&](const auto& reply) {
    std::vector<std::vector<Reward>> ending;
    // Starts at thirty days, and is lowered to the time at which the next offer ends.
    next = 30 * 86'400;
    for (const ShopPackageDeal& deal : Present(reply.Message->PackageDeals)) {
      const auto goods = TheTables().ShopPackageDatas.Find(TheTables().ShopDatas.Find(deal.ShopIdx)->GoodsIndex());
      // `before` still holds the goods that ran out when the clock was moved; none of them may be
      // on offer again right away.
      EXPECT_EQ(std::ranges::count(before, goods->Rewards()), 0) << deal.ShopIdx;
      // An offer without an end can't be followed by another one.
      if (deal.CloseSec < 1) continue;
      // Keeps the offers that end first. With 500, 300, 300 and 900 seconds the 500 is dropped at
      // the first 300, both 300s stay, and 900 is ignored.
      if (deal.CloseSec < next) ending.clear();
      next = std::min(next, deal.CloseSec);
      if (deal.CloseSec == next) ending.push_back(goods->Rewards());
    }
    before = ending;
  });
  PlayerServer::StoppedAt = player.Competitions.Begun + 3'600;
  for (int i = 0; i < 12; ++i) {
    ClientNetworkManager::RequestUserDataLoad();
    ask<ShopProductsRes>(ShopProductsReq());
    // An empty list would let the comparison pass without comparing anything.
    EXPECT_FALSE(before.empty());
    // Jumps exactly to the end of the nearest offers, where their successors have to be in place.
    PlayerServer::StoppedAt += next;
  }
}

// The other player has been here before, and does everything better.
TEST_F(PlayerServerTest, RanksThePlayersWhomItKnowsTogether) {
  // This player exists as a file only. The sign-in below starts a server that has to find him in
  // the folder.
  KeptPlayer other;
  other.Id = 8;
  other.TrophyOf(1).Trophy = 9'000;
  // Taking over the first player's competitions gives both the same seasons, without which they
  // wouldn't be ranked together.
  KeptCompetitions& his = other.Competitions = server->Player().Competitions;
  his.League.Gold = 1'000'000;
  his.Tournament = {.Season = 2, .Grade = 1, .Round = 1};
  for (std::uint8_t hole = 1; hole <= 3; ++hole) his.Tournament.Results.push_back({1, 1, hole, -3});
  // A perfect shot on each of the seven days, as a missed one would count against him.
  for (std::uint8_t day = 0; day < 7; ++day) his.Nearpin.Shots.push_back({1, day, 0, 1});
  other.Save(host.Folder.Path / "players/8.json");
  signIn();
  TournamentJoinReq join;
  join.Grade = 1;
  EXPECT_EQ(ask<TournamentJoinRes>(join), Result::OK);
  // Four subscriptions add the leader of their ranking, so four requests must give four times
  // player 8.
  std::vector<std::int64_t> best;
  const Subscription league = Replies<GetLeagueRankDivisionRes>().Subscribe([&](auto& one) {
    best.push_back(one.Message->PlayerRank->front()->suid);
    // The lines between players who rise and fall depend on this number.
    EXPECT_EQ(one.Message->PlayerRank->size(), 100);
  });
  const Subscription world =
      Replies<GetGlobalRankRes>().Subscribe([&](auto& one) { best.push_back(one.Message->TopRanks->front()->Suid); });
  const Subscription tournament =
      Replies<TournamentPlayInfoRes>().Subscribe([&](auto& one) { best.push_back(one.Message->Ranks->front()->Suid); });
  const Subscription nearpin = Replies<NearpinChallengeRanksRes>().Subscribe(
      [&](auto& one) { best.push_back(one.Message->Ranks->front()->UserSocialDetail->Suid); });
  ask<GetLeagueRankDivisionRes>(GetLeagueRankDivisionReq());
  ask<GetGlobalRankRes>(GetGlobalRankReq());
  ask<TournamentPlayInfoRes>(TournamentPlayInfoReq());
  NearpinChallengeRanksReq near;
  near.Season = 2;
  near.ChallengeLevel = 1;
  ask<NearpinChallengeRanksRes>(near);
  EXPECT_EQ(best, (std::vector<std::int64_t>{8, 8, 8, 8}));
}

TEST_F(PlayerServerTest, RanksOnlyThoseNearThePinToWhomTheLevelIsOpen) {
  constexpr std::int32_t lastTour = 3;
  NearpinChallengeRanksReq request;
  request.Season = 2;
  request.ChallengeLevel = lastTour;
  // Counts the lines that were checked, since an empty ranking would pass without any check.
  std::size_t ranked = 0;
  const Subscription listening = Replies<NearpinChallengeRanksRes>().Subscribe([&](const auto& reply) {
    for (const auto& one : Present(reply.Message->Ranks)) {
      ++ranked;
      EXPECT_GE(*one.UserSocialDetail->Trophy, TheTables().TourDatas.Find(lastTour)->UnlockTotalTrophy);
    }
  });
  ask<NearpinChallengeRanksRes>(request);
  EXPECT_GT(ranked, 10u);
}

// What wins a lower league is nothing special in the highest, and there is no better one above that.
TEST_F(PlayerServerTest, TheHigherTheLeagueTheMoreItTakesToRise) {
  constexpr std::int32_t highest = 13;
  // Puts the player into an old league season with this grade and gold, and lets the server settle
  // it. Seventy days after the beginning, season 8 is over.
  const auto after = [this](std::int32_t grade, std::int64_t gold) {
    PlayerServer::StoppedAt = server->Player().Competitions.Begun + std::int64_t{70 * 86'400};
    KeptPlayer player = server->Player();
    // The highest grade reached is set along with the present one, so the two don't contradict
    // each other.
    player.Competitions.League = {.Season = 8, .Grade = grade, .MaxGrade = grade, .Gold = gold};
    server->SetPlayer(player);
    EXPECT_EQ(ask<LeagueUpdateGradeRes>(LeagueUpdateGradeReq()), Result::OK);
    return server->Player().Competitions.League.Grade;
  };
  constexpr std::int64_t manyEvenings = 200'000;
  EXPECT_EQ(after(5, manyEvenings), 6);
  // The same gold that lifts a player from 5 to 6 leaves him where he is one step below the top;
  // twice as much is needed there.
  EXPECT_EQ(after(highest - 1, manyEvenings), highest - 1);
  EXPECT_EQ(after(highest - 1, 2 * manyEvenings), highest);
  // Even ten times the gold can't lead beyond the last league.
  EXPECT_EQ(after(highest, 10 * manyEvenings), highest);
}

TEST_F(PlayerServerTest, TellsOfNoRiseInALeagueThatHasJustBegun) {
  KeptPlayer player = server->Player();
  player.Competitions.League.Grade = 2;
  server->SetPlayer(player);
  // League seasons last a week, so the one on file has ended and the next is a day old.
  PlayerServer::StoppedAt = player.Competitions.Begun + 8 * 86'400;
  const auto change = [this] {
    ClientNetworkManager::RequestUserDataLoad();
    stage.Frames(5);
    return user.leagueModel.GetLeagueChangeType();
  };
  // The old season isn't settled yet, and the client must not announce anything from the few
  // results of the new one.
  EXPECT_EQ(change(), LeagueModel::LeagueChangeType::NONECHANGE);
  EXPECT_EQ(ask<GetLeagueRankResultRes>(GetLeagueRankResultReq()), Result::ClosedLeagueSeason) << "after a match";
  ask<LeagueUpdateGradeRes>(LeagueUpdateGradeReq());
  // No gold was won in grade 2, so the player falls.
  EXPECT_EQ(server->Player().Competitions.League.Grade, 1);
  EXPECT_EQ(change(), LeagueModel::LeagueChangeType::NONECHANGE);
  player = server->Player();
  // With gold in the running season the place in the ranking means something, and the client may
  // tell of a rise.
  player.Competitions.League.Gold = 100'000;
  server->SetPlayer(player);
  EXPECT_EQ(change(), LeagueModel::LeagueChangeType::UP);
}

TEST_F(PlayerServerTest, ShowsARivalInTheLeagueOfHisDivision) {
  KeptPlayer player = server->Player();
  player.Competitions.League.Grade = 3;
  server->SetPlayer(player);
  std::int64_t rival = 0;
  // The first of the division is a neighbour, since the player has won no gold.
  const Subscription ranks = Replies<GetLeagueRankDivisionRes>().Subscribe(
      [&](const auto& reply) { rival = reply.Message->PlayerRank->front()->suid; });
  ask<GetLeagueRankDivisionRes>(GetLeagueRankDivisionReq());
  std::int32_t league = 0;
  const Subscription profile =
      Replies<PlayerProfileRes>().Subscribe([&](const auto& reply) { league = reply.Message->Profile->LeagueGrade; });
  PlayerProfileReq request;
  request.Suid = rival;
  ask<PlayerProfileRes>(request);
  // His profile is made by another request, and must agree with the division in which he was
  // shown.
  EXPECT_EQ(league, 3);
}

TEST_F(PlayerServerTest, ProfessionalsPlayBetterThanRookies) {
  constexpr std::uint8_t rookie = 1, professional = 4;
  constexpr std::int64_t season = 5 * 24 * 60 * 60;
  std::int32_t overPar = 0;
  const Subscription listening = Replies<TournamentPlayInfoRes>().Subscribe([&](const auto& reply) {
    // Begins anew with each answer, so the sum belongs to the latest field of 100.
    overPar = 0;
    EXPECT_EQ(reply.Message->Ranks->size(), 100u) << "with the player";
    for (const auto& rank : *reply.Message->Ranks) overPar += rank->QualifyingShotCount;
  });
  const auto scoreOf = [&](std::uint8_t grade) {
    // Each grade gets a season of its own, because a player can't join two tournaments in one.
    PlayerServer::StoppedAt = server->Player().Competitions.Begun + grade * season + 1;
    TournamentJoinReq join;
    join.Grade = grade;
    EXPECT_EQ(ask<TournamentJoinRes>(join), Result::OK);
    EXPECT_EQ(ask<TournamentPlayInfoRes>(TournamentPlayInfoReq()), Result::OK);
    return overPar;
  };
  const std::int32_t ofRookies = scoreOf(rookie);
  KeptPlayer player = server->Player();
  player.Gold = 10'000;
  server->SetPlayer(player);
  // A hundred players are summed up, so this asks for more than one stroke each on average.
  EXPECT_LT(scoreOf(professional), ofRookies - 100);
}

// Nobody wins a tournament that isn't open to him, or two at once, and his profile tells of the same one.
TEST_F(PlayerServerTest, HasChampionsWhoCouldWinTheirTournament) {
  // Keyed by player: somebody who had won in two tournaments would take one place instead of two,
  // and the number of champions would fall below 12.
  std::map<std::int64_t, PinewickCommon::TournamentWorldBestPlayer> champions;
  const Subscription listening = Replies<TournamentWorldBestRes>().Subscribe([&](const auto& reply) {
    for (const auto& one : Present(reply.Message->WorldBestPlayers)) champions[one.Suid] = one;
  });
  ask<TournamentWorldBestRes>(TournamentWorldBestReq());
  EXPECT_EQ(champions.size(), 12u) << "three of each grade";
  Maybe<PinewickCommon::PlayerProfile> his;
  const Subscription profile =
      Replies<PlayerProfileRes>().Subscribe([&](const auto& reply) { his = reply.Message->Profile; });
  for (const auto& [id, champion] : champions) {
    PlayerProfileReq request;
    request.Suid = id;
    ask<PlayerProfileRes>(request);
    const auto grade = PinewickCommon::TournamentGradeType(champion.Grade);
    // A tournament opens from a certain league on, so its winner must have reached that league at
    // some time.
    EXPECT_GE(his->LeagueMaxGrade, *BalanceEx::TournamentLeague(*TheTables().TbBalance(), grade));
    ASSERT_EQ(his->TournamentHistories->size(), 1u);
    EXPECT_EQ(his->TournamentHistories->front()->Grade, champion.Grade);
    EXPECT_EQ(his->TournamentHistories->front()->Rank, champion.Rank);
  }
}

TEST_F(PlayerServerTest, RemembersEachTournament) {
  constexpr std::int64_t season = 5 * 24 * 60 * 60;
  PlayerServer::StoppedAt = server->Player().Competitions.Begun + 1;
  TournamentJoinReq join;
  join.Grade = 1;
  // Two seasons in a row with one hole each, four over par and then three. The clock moves on
  // after each, which turns the tournament into history.
  for (const std::int32_t overPar : {4, 3}) {
    EXPECT_EQ(ask<TournamentJoinRes>(join), Result::OK);
    KeptPlayer player = server->Player();
    player.Competitions.Tournament.Results.push_back({1, 1, 1, overPar});
    server->SetPlayer(player);
    PlayerServer::StoppedAt += season;
  }
  PlayerServer::StoppedAt += season;  // the player has missed one season
  std::vector<std::int32_t> seasons;
  const Subscription listening = Replies<PlayerProfileRes>().Subscribe([&](const auto& reply) {
    for (const auto& one : Present(reply.Message->Profile->TournamentHistories)) seasons.push_back(one.SeasonNo);
    // Fewer strokes over par are better, so the best of 4 and 3 is 3.
    EXPECT_EQ(reply.Message->Profile->TournamentResults->front()->MaxScore, 3);
  });
  PlayerProfileReq request;
  request.Suid = server->Player().Id;
  ask<PlayerProfileRes>(request);
  // The newest comes first, and the season that was missed leaves no line.
  EXPECT_EQ(seasons, (std::vector{3, 2}));
  KeptPlayer player = server->Player();
  player.Gold = 10'000;
  server->SetPlayer(player);
  std::int32_t shownInClan = 0;
  const Subscription clan = Replies<CreateClanRes>().Subscribe(
      [&](const auto& reply) { shownInClan = reply.Message->Member->LastTournamentHistory->SeasonNo; });
  EXPECT_EQ(foundClan(), Result::OK);
  // The clan's page shows the latest tournament in which the player took part.
  EXPECT_EQ(shownInClan, 3);
}

TEST_F(PlayerServerTest, TellsHowFarFromThePinATryWas) {
  KeptPlayer player = server->Player();
  player.Mode = PinewickCommon::ZRGameMode::NEARPIN_CHALLENGE;
  player.Competitions.Nearpin.Match = {.Season = player.Competitions.Nearpin.Season, .Level = 1, .Day = 1};
  // Puts the same player back before each try, so the second one isn't measured against the first.
  const auto end = [&](float metres) {
    server->SetPlayer(player);
    PinewickRTNetClass::ZRGameResult result;
    result.UID = player.Id;
    result.NearpinDistance = metres;
    server->EndMatch(result, 1);
    EXPECT_EQ(result.NearpinDistance, metres);
    // Tells whether the try won a chest.
    return bool(result.NearpinChallengeResult);
  };
  EXPECT_FALSE(end(75)) << "a chest is for 25 m";
  // The try of 75 is told as it was, but kept as 25 for the ranking, the same that a missed day
  // counts.
  EXPECT_EQ(server->Player().Competitions.Nearpin.Shots.front().Yards, 25) << "nothing counts more in the ranking";
  EXPECT_TRUE(end(24));
}

TEST_F(PlayerServerTest, RewardsATryNearThePinThatEndsInTheNextWeek) {
  KeptPlayer player = server->Player();
  player.Mode = PinewickCommon::ZRGameMode::NEARPIN_CHALLENGE;
  // The match notes the season in which it was begun. That, not the time of its end, decides where
  // the shot belongs.
  player.Competitions.Nearpin.Match = {.Season = player.Competitions.Nearpin.Season, .Level = 1};
  server->SetPlayer(player);
  PlayerServer::StoppedAt = player.Competitions.Begun + 7 * 86'400;
  PinewickRTNetClass::ZRGameResult result;
  result.UID = player.Id;
  result.NearpinDistance = 5;
  server->EndMatch(result, 1);
  EXPECT_TRUE(result.NearpinChallengeResult);
  // By now the week of the match has become the last one, so the shot is filed there.
  EXPECT_EQ(server->Player().Competitions.LastNearpin.Shots.size(), 1);
}

// Each day that was missed counts as the player's page shows it, and no day that is still to come.
TEST_F(PlayerServerTest, AddsUpWhatTheWeekNearThePinShows) {
  PlayerServer::StoppedAt = std::int64_t{20'654} * 86'400;  // a Monday
  KeptPlayer player = server->Player();
  // One shot on Monday, at 1.5. The other days are empty.
  player.Competitions.Nearpin.Shots = {{1, 1, 1.5f, 4}};
  server->SetPlayer(player);
  std::vector<float> sums;
  const Subscription listening = Replies<NearpinChallengePlayerRecordRes>().Subscribe(
      [&](const auto& reply) { sums.push_back(reply.Message->TotalScore); });
  for (int day = 0; day < 3; ++day) {
    NearpinChallengePlayerRecordReq request;
    request.PlayerId = player.Id;
    request.Season = player.Competitions.Nearpin.Season;
    request.ChallengeLevel = 1;
    EXPECT_EQ(ask<NearpinChallengePlayerRecordRes>(request), Result::OK);
    PlayerServer::StoppedAt += 86'400;
  }
  // On Tuesday the day isn't over and costs nothing yet. On Wednesday the missed Tuesday adds 25,
  // so 1.5 becomes 26.5.
  EXPECT_EQ(sums, (std::vector{1.5f, 1.5f, 26.5f}));
}

// Its screen shows all of these cards, and adds them to the bag.
TEST_F(PlayerServerTest, TellsEachCardOfANearPinChestOnce) {
  KeptPlayer player = server->Player();
  player.Mode = PinewickCommon::ZRGameMode::NEARPIN_CHALLENGE;
  player.Competitions.Nearpin.Match = {.Season = player.Competitions.Nearpin.Season, .Level = 1, .Day = 1};
  player.Competitions.League.Grade = 5;  // adds cards of its own
  server->SetPlayer(player);
  PinewickRTNetClass::ZRGameResult result;
  result.UID = player.Id;
  result.NearpinDistance = 5;
  server->EndMatch(result, 1);
  const PinewickCommon::ChestItem& chest = *result.NearpinChallengeResult->ChestItem;
  ASSERT_TRUE(chest.DisplayBonusClub);
  // Adds up both lists by club. If the cards of the league stood in the two of them, the sum would
  // be higher than what the player got.
  std::map<std::int32_t, std::int32_t> told;
  for (const auto* cards : {&*chest.Club, &*chest.DisplayBonusClub}) {
    for (const auto& club : *cards) told[club->ClubIdx] += club->Amount;
  }
  KeptPlayer after = server->Player();
  // The amounts can be compared directly, since the player had no cards of these clubs before.
  for (const auto& [club, amount] : told) EXPECT_EQ(after.Item(club).Quantity, amount) << club;
}

// The player stays away so long that the same courses come again, which they do after three weeks.
TEST_F(PlayerServerTest, SendsTheNearPinRewardOfWhoStaysAway) {
  constexpr std::int64_t week = 7 * 24 * 60 * 60;
  KeptPlayer player = server->Player();
  for (std::uint8_t day = 0; day < 7; ++day) player.Competitions.Nearpin.Shots.push_back({1, day, 0, 1});
  server->SetPlayer(player);
  // Same courses, but another season: shots from three weeks ago must not pass for shots of this
  // week.
  PlayerServer::StoppedAt = player.Competitions.Begun + 3 * week;
  ask<UserDataLoadRes>(UserDataLoadReq());
  EXPECT_TRUE(server->Player().Competitions.Nearpin.Shots.empty());
  PlayerServer::StoppedAt += week;
  ask<UserDataLoadRes>(UserDataLoadReq());
  // The reward isn't lost by staying away. It waits in the mail, even though the player comes back
  // one more week later.
  ASSERT_FALSE(server->Player().Mails.empty());
  EXPECT_EQ(server->Player().Mails.back().Name, "NEARPIN");
  EXPECT_EQ(server->Player().Mails.back().Gem, 50);
}

TEST_F(PlayerServerTest, SaysWhatItDoesNotKnow) {
  EXPECT_EQ(ask<UnlockTourChestRes>(UnlockTourChestReq()), Result::UnknownProtocol);
  // The request is known to the server but answered like an unknown one until GiveWhatIsAskedFor()
  // is called, as in the next test.
  EXPECT_EQ(ask<BuyItemRes>(BuyItemReq()), Result::UnknownProtocol) << "only developers take what they like";
}

TEST_F(PlayerServerTest, GivesDevelopersWhatTheyAskFor) {
  server->GiveWhatIsAskedFor();
  const std::int64_t gold = server->Player().Gold;
  BuyItemReq request;
  BuyItem& wish = request.Item.Emplace();
  wish.Gold = {PinewickCommon::GoldItem{300}};
  // A number below zero names no ball. It is passed over without spoiling the rest of the wish,
  // and leaves no item behind.
  wish.Ball = {PinewickCommon::BallItem{1003, 4}, PinewickCommon::BallItem{-1, 4}};
  EXPECT_EQ(ask<BuyItemRes>(request), Result::OK);
  KeptPlayer player = server->Player();
  EXPECT_EQ(player.Gold, gold + 300);
  EXPECT_EQ(player.Item(1003).Quantity, 4);
  EXPECT_EQ(std::ranges::count(player.Inventory, -1, &PinewickCommon::UserItem::ItemIdx), 0);
}

TEST(KeptPlayer, ComesBackAsItWasSaved) {
  const std::filesystem::path file = std::filesystem::path(testing::TempDir()) / "kept-player.json";
  KeptPlayer player;
  player.Friends = {7};
  player.Save(file);
  EXPECT_EQ(KeptPlayer::Load(file).Friends, player.Friends);
}

TEST_F(PlayerServerTest, SetsAsideWhatNobodyCanRead) {
  const std::filesystem::path players = host.Folder.Path / "players";
  const std::string me = std::to_string(server->Player().Id);
  // The number is too large for 64 bits. The earlier copy next to it is empty, so neither of the
  // two can bring the player back.
  WriteFile(players / (me + ".json"), AsBytes(R"({"Gold": 99999999999999999999})"));
  WriteFile(players / (me + ".json.earlier"), AsBytes(""));
  // The broken file of another player must not keep this one from signing in.
  WriteFile(players / "8.json", AsBytes("{"));
  signIn();
  ASSERT_FALSE(server->Player().Mails.empty());
  // The player starts anew and is told of it, and his old file is kept under another name and not
  // overwritten.
  EXPECT_EQ(server->Player().Mails.front().Name, "LOST");
  EXPECT_TRUE(std::filesystem::exists(players / (me + ".json.unreadable")));
}

TEST_F(PlayerServerTest, LetsAnInvitationOfAClanEnd) {
  constexpr std::int64_t day = 86'400;
  PlayerServer::StoppedAt = 1'800'000'000;
  std::size_t invitations = 0;
  const Subscription listening = Replies<MailListRes>().Subscribe(
      [&](const auto& reply) { invitations = reply.Message->ClanInviteList.OrEmpty().size(); });
  // The invitation is there on the first day and two days later. At the end of the loop four days
  // have passed, and it has run out.
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(ask<MailListRes>(MailListReq()), Result::OK);
    EXPECT_EQ(invitations, 1u);
    PlayerServer::StoppedAt += 2 * day;
  }
  InviteClanAnswerReq late;
  late.ClanId = 503;
  late.Answer = true;
  // The client's last list still shows it, so the server has to check the time when the answer
  // comes and not only when it lists the mail.
  EXPECT_EQ(ask<InviteClanAnswerRes>(late), Result::InviteDataNotFound) << "he still looks at it";
  EXPECT_EQ(ask<MailListRes>(MailListReq()), Result::OK);
  EXPECT_EQ(invitations, 0u);
}

TEST_F(PlayerServerTest, TakesACouponOnce) {
  const auto redeem = [this](const char* code) {
    GetCouponRewardReq request;
    request.Coupon = code;
    return ask<GetCouponRewardRes>(request);
  };
  EXPECT_EQ(redeem("birdie"), Result::CouponNotExisted);
  EXPECT_EQ(redeem("fairway"), Result::OK);
  // Upper and lower case are the same code; otherwise each spelling could be redeemed once.
  EXPECT_EQ(redeem("FAIRWAY"), Result::CouponUserUsed);
}

TEST_F(PlayerServerTest, RivalsComeFromNationsThatHaveAFlag) {
  std::set<std::string> nations;
  for (const auto& [index, nation] : *TheTables().TbNationList()) {
    nations.insert(nation->NationCode.OrEmpty());
  }
  // The client looks for the flag by this code, so each rival's nation must be in the table.
  for (const Neighbour& rival : Neighbour::Rivals()) EXPECT_TRUE(nations.contains(rival.Nation)) << rival.Name;
}

TEST_F(PlayerServerTest, TellsOfTheJackpotsOfNeighbours) {
  std::string heard;
  const Subscription listening = Replies<MessageAlarmRes>().Subscribe([&](const auto& reply) {
    for (const auto& message : reply.Message->Messages.OrEmpty()) heard += *message->MessageId;
  });
  MessageAlarmReq request;
  EXPECT_EQ(ask<MessageAlarmRes>(request), Result::OK);
  // Without a number the client has heard nothing yet, and is given no old messages. From message
  // 1 on it gets what came later.
  EXPECT_EQ(heard, "") << "it was before this player came";
  request.MessageId = "1";
  EXPECT_EQ(ask<MessageAlarmRes>(request), Result::OK);
  EXPECT_NE(heard, "");
}

TEST_F(PlayerServerTest, NeighboursGoOnPlaying) {
  std::set<std::int64_t> bestClans;
  std::set<std::int32_t> trophies;
  const Subscription listening = Replies<ClanRanksRes>().Subscribe(
      [&](const auto& reply) { bestClans.insert(reply.Message->ClanRanks->front()->ClanId); });
  for (int week = 0; week < 5; ++week) {
    PlayerServer::StoppedAt = 1'800'000'000 + week * 7 * 86'400;
    ask<ClanRanksRes>(ClanRanksReq());
    // Five different values in five weeks: the neighbour's trophies change every time the week
    // does.
    trophies.insert(Neighbour::All().front().Trophies());
  }
  EXPECT_GT(bestClans.size(), 1u);
  EXPECT_EQ(trophies.size(), 5u);
}

TEST_F(PlayerServerTest, TellsOfTheLuckOfFriends) {
  std::set<std::int64_t> lucky, holes;
  std::set<std::array<std::int64_t, 3>> heard;
  std::int64_t player = 0;
  // Notes the listener as well, because the check for repeated news has to tell the two players
  // apart.
  const auto be = [&](std::int64_t one) { Pinewick::ServiceGolf::webClient->SyncSuidHash(player = one, 0); };
  SaveModeOpenDisplayReq played;
  played.DisplayNo = Number(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
  for (const std::int64_t one : {7, 8}) {
    be(one);
    ASSERT_EQ(ask<SaveModeOpenDisplayRes>(played), Result::OK);
  }
  const Subscription listening = Replies<AliveRes>().Subscribe([&](const auto& reply) {
    for (const auto& news : Present(reply.Message->Congratulations)) {
      lucky.insert(news.UserSocial->Suid);
      holes.insert(news.HoleId);
      EXPECT_TRUE(heard.insert({player, news.UserSocial->Suid, news.HoleId}).second) << "once is enough";
    }
  });
  for (int i = 0; i < 4; ++i) {
    PlayerServer::StoppedAt = 1'000'000'000 + i * 3 * 86'400;
    // Player 7 asks twice at the same time, with player 8 in between. His second answer must not
    // repeat the news of the first.
    for (const std::int64_t one : {7, 8, 7}) {
      be(one);
      ask<AliveRes>(AliveReq());
    }
  }
  // Over four dates the luck has to go round, both among the friends and among the holes.
  EXPECT_GT(lucky.size(), 1u) << "not always the same one";
  EXPECT_GT(holes.size(), 1u);
}
