/*
 * Feeds answers of the game server to the client and checks what becomes of the player's data. A
 * test lets a request go out, passes a frame and then has the Lobby answer or refuse it, because
 * an answer is matched to the question that is open. The events and PersonalUserData then show
 * what was taken from it.
 */
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "support/Lobby.hpp"
#include "ui/ViewModelContainer.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

struct PlayerAnswersTest : testing::Test {
  template <class Request, class Answer>
  void hear(std::function<void(Answer&)> fill, const Request& request = {}) {
    // The request has to be on its way before the answer is given, hence the frame between them.
    lobby.network.RequestProtocolToGameServer(request);
    lobby.stage.Frames();
    lobby.Answer<Answer>(std::move(fill));
  }

  Lobby lobby;
  PersonalUserData& user = TheUser();
};

}  // namespace

TEST_F(PlayerAnswersTest, AskForTheBagsOfANewClanOnce) {
  // Setting the clan is enough to send the question. Going on to clan 13 sends none, and leaving
  // with 0 clears the clan's slot without asking the server.
  user.ClanId = 12;
  lobby.stage.Frames();
  lobby.Answer<GetBagStateRes>([](auto& answer) { answer.GolfBagSlot = GolfBagSlot{4, 23}; });
  EXPECT_EQ(user.ClanSlot, 2);
  EXPECT_EQ(user.BagSlot().SelectedSlot, 4);
  user.ClanId = 13;
  lobby.stage.Frames();
  EXPECT_FALSE(lobby.IsAsked());
  user.ClanId = 0;
  EXPECT_EQ(user.ClanSlot, 0);
}

TEST_F(PlayerAnswersTest, TakeTheGoodsOfAPurchaseWhateverElseIsWrong) {
  hear<ShopProductBuyReq, ShopProductBuyRes>([](auto& answer) {
    answer.ShopIdx = 16001;
    answer.AdditionalInfo = Bytes{1, 2, 3};  // these bytes should be the bags
    answer.Gold = 70;
    answer.Gem = 7;
    // The first chest is empty and must not end the search, as the 3 keys come from the second
    // alone.
    answer.ChestItems.Emplace().emplace_back().Emplace();  // the second chest holds the keys
    answer.ChestItems->emplace_back().Emplace().Ticket = {TicketItem{TicketKind::TourStarChestKey, 3}};
  });
  EXPECT_EQ(user.Gold, 70);
  EXPECT_EQ(user.Gem, 7);
  EXPECT_EQ(user.KeyCount, 3);
}

TEST_F(PlayerAnswersTest, ShowWhatIsInAChest) {
  std::string shown;
  const auto chests = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  const Subscription listening = chests->WhenGetChest.Subscribe([&](const Ptr<ChestShow>& show) {
    shown += "grade " + std::to_string(show->Grade) + ", goods " + std::to_string(show->Rewards.size());
  });
  user.Inventory = {UserItem{1, 5}};
  hear<GetItemTourChestReq, GetItemTourChestRes>([](auto& answer) {
    answer.UsedChest.Emplace().ChestGrade = 3;
    answer.ChestItem.Emplace().Gold = {GoldItem{50}};
    // This is the player's total after the chest. It replaces the old amount, and the chest's 50
    // are not added again, so the player has 150 and not 200.
    answer.Gold = 150;
  });
  EXPECT_EQ(shown, "grade 3, goods 1");
  EXPECT_EQ(user.Gold, 150);
  EXPECT_EQ(user.Inventory->size(), 1u);  // the answer says nothing of the inventory
}

// When two questions are on their way, each answer belongs to its own question.
TEST_F(PlayerAnswersTest, KnowWhomAnAnswerIsAbout) {
  std::string heard;
  const Subscription listening = lobby.network.WhenReceiveProfileOtherPlayer.Subscribe(
      [&](const auto&, std::int64_t player) { heard += std::to_string(player) + " "; });
  // Both requests leave before either is answered, and the answers are empty. The ids can
  // therefore come only from the requests, in the order in which they were sent.
  ClientNetworkManager::RequestProfileOtherPlayer(5);
  ClientNetworkManager::RequestProfileOtherPlayer(6);
  lobby.stage.Frames();
  lobby.Answer<PlayerProfileRes>();
  lobby.Answer<PlayerProfileRes>();
  EXPECT_EQ(heard, "5 6 ");
}

TEST_F(PlayerAnswersTest, LeaveNothingLockedWhenATournamentAnswerFails) {
  ClientNetworkManager::RequestTournamentPlayInfo(false);
  // The second call adds no question while the first is open, so a single refusal leaves nothing
  // waiting.
  ClientNetworkManager::RequestTournamentPlayInfo(false);
  lobby.stage.Frames();
  lobby.Refuse(Result::SystemBusy);
  EXPECT_FALSE(lobby.IsAsked());
  // Asks with true this time, so that the request found below can't be one of the earlier two. A
  // lock left by the refusal would keep it from being sent.
  ClientNetworkManager::RequestTournamentPlayInfo(true);
  lobby.stage.Frames();
  EXPECT_TRUE(lobby.Sent<TournamentPlayInfoReq>().NeedPreSeason);
}
