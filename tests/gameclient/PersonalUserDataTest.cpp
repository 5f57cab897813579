#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "support/Lobby.hpp"

using namespace PinewickCommon;

namespace {

struct PersonalUserDataTest : testing::Test {
  Lobby lobby;
  PersonalUserData& user = PersonalUserData::Instance();
};

}  // namespace

TEST_F(PersonalUserDataTest, TakesWhatAnAnswerWithoutItsRecordsHas) {
  PinewickGame::UserDataLoadRes answer;
  answer.Gold = 500;
  answer.HasTournamentReward = true;
  user.UpdateUserData(answer);
  EXPECT_EQ(user.Gold, 500);
  EXPECT_TRUE(user.HasTournamentReward);
}

TEST_F(PersonalUserDataTest, OpensToursByTrophies) {
  const std::int32_t lowest = user.GetMaxTourIdx(0);
  const std::int32_t highest = user.GetMaxTourIdx(1'000'000'000);
  EXPECT_EQ(lowest, 1);
  EXPECT_GT(highest, lowest);
  EXPECT_LT(highest, Number(ZRTourType::TUTORIAL));
}

TEST_F(PersonalUserDataTest, OpensOnlyChestsThatThereAre) {
  constexpr std::int32_t tour = 1, challenge = Number(ZRTourType::CHALLENGE);
  user.AddTourStar(challenge, 0);
  EXPECT_FALSE(user.CanOpenTourChest(challenge)) << "it has none";
  user.AddTourStar(tour, 19);
  EXPECT_FALSE(user.CanOpenTourChest(tour));
  user.AddTourStar(tour, 1);
  EXPECT_TRUE(user.CanOpenTourChest(tour));
}

TEST_F(PersonalUserDataTest, UnpacksTheBagsOfTheClan) {
  user.SetGolfBagSlotCount(13);
  user.SetGolfBagSlotCount(0);
  EXPECT_EQ(user.BagSlot().SlotCount, 3);
  EXPECT_EQ(user.ClanSlot, 1);
}

TEST_F(PersonalUserDataTest, PutsTheClansBagDownWithTheClan) {
  user.SetGolfBagSlot(GolfBagSlot{4, 13});
  user.SetMyClanGrade(0);
  lobby.stage.Frames();
  EXPECT_EQ(user.BagSlot().SelectedSlot, 1);
  EXPECT_EQ(lobby.Sent<PinewickGame::ChoiceGolfBagSlotReq>().GolfBagSlot, 1);
}

TEST_F(PersonalUserDataTest, HoldsOneTicketOfEachKind) {
  int told = 0;
  const Subscription listening = user.WhenUpdateTicketItem.Subscribe([&](const TicketItem&) { ++told; });
  TicketItem ticket{TicketKind::FittingScrewRare, 3};
  EXPECT_FALSE(user.SetTicketItem(ticket));
  EXPECT_TRUE(user.AddTicketItem(ticket));
  ticket.Count = 5;
  EXPECT_TRUE(user.AddTicketItem(ticket));
  EXPECT_EQ(user.TicketItems->size(), 1u);
  EXPECT_EQ(user.GetTicketItem(ticket.TicketId)->Count, 5);
  EXPECT_EQ(told, 2);
}

TEST_F(PersonalUserDataTest, TakesKeysOnlyFromTheirOwnTicket) {
  user.GetTourChestKeyFromChest(TicketItem{TicketKind::ChallengeTicket, 9});
  EXPECT_EQ(user.KeyCount, 0);
  TicketItem keys{TicketKind::TourStarChestKey, 2};
  keys.ResetRemainSec = -1;
  user.GetTourChestKeyFromChest(keys);
  EXPECT_EQ(user.KeyCount, 2);
  EXPECT_EQ(user.ChestKey()->NextRefreshRemainSec, 0);
}
