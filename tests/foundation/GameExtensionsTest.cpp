/*
 * Checks helpers that sort game modes into families, combine and examine chest contents, and
 * answer questions about ranks, rewards and results. The mode table compares complete sets, so a
 * mode that is missing from a family and one that wrongly joins it both fail. The chest tests mind
 * the difference between a list that is absent and one that is there but empty.
 */
#include <gtest/gtest.h>

#include <set>

#include "foundation/PacketClassExtention.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"

using namespace PinewickCommon;

TEST(ZRGameModeExtension, EachFamilyHasItsModes) {
  struct Case {
    const char* Name;
    bool (*IsOne)(ZRGameMode);
    std::set<int> Modes;
  };
  // The modes are written as numbers, so renumbering the enum fails here as well.
  const Case cases[] = {
      {"IsFourBalls", IsFourBalls, {2, 8}},
      {"IsOneVsOne", IsOneVsOne, {1, 3, 4}},
      {"IsSelectTurnMode", IsSelectTurnMode, {1, 3, 4}},
      {"IsFreeForAll", IsFreeForAll, {9, 11, 12}},
      {"IsMaxTime", IsMaxTime, {6, 13, 14, 15, 16, 18}},
      {"IsFriends", IsFriends, {4, 8, 11, 14}},
      {"IsTournament", IsTournament, {3, 16}},
      {"IsTutorial", IsTutorial, {12, 15}},
      {"IsSingleMode", IsSingleMode, {5, 7, 17}},
      {"IsPractice", IsPractice, {17}},
      {"IsNearPinChallenge", IsNearPinChallenge, {6}},
      {"IsClassicOneHolePlay", IsClassicOneHolePlay, {18}},
      {"IsUseObservingUi", IsUseObservingUi, {2, 6, 8, 9, 11, 12, 13, 14, 15, 16, 18}},
      {"IsMultyPlayer", IsMultyPlayer, {2, 6, 8, 9, 11, 12, 13, 14, 15, 16, 18}},
      {"IsNeedEntryFee", IsNeedEntryFee, {1, 3, 4, 6, 9, 11, 12, 13, 14, 15, 16, 18}},
      {"IsNoTrophy", IsNoTrophy, {3, 4, 8, 11, 14, 16, 17}},
      {"IsSpecialGold", IsSpecialGold, {1, 9, 13, 18}},
      {"IsSaveLastTour", IsSaveLastTour, {1, 2, 9, 13, 18}},
  };
  for (const Case& one : cases) {
    std::set<int> modes;
    // The range goes beyond the listed modes on both sides, because an unknown value mustn't
    // belong to a family.
    for (int mode = -1; mode <= 100; ++mode) {
      if (one.IsOne(ZRGameMode(mode))) modes.insert(mode);
    }
    EXPECT_EQ(modes, one.Modes) << one.Name;
  }
}

TEST(ChestItem, CombinesBundles) {
  ChestItem first, second;
  first.Gold.Emplace().push_back(GoldItem{100});
  first.Club.Emplace().push_back(ClubItem{1, 0, 2});
  first.Photo.Emplace();
  second.Gold.Emplace().push_back(GoldItem{200});
  second.Club.Emplace().push_back(ClubItem{1, 0, 3});
  second.Gem.Emplace().push_back(GemItem{5});
  // Gold is added up into one entry, 100 + 200 = 300, but the two club entries stay apart although
  // their first two numbers match. Empty bundles in between change nothing.
  const ChestItem all = CombineChestItem({first, ChestItem(), second, {}});
  EXPECT_EQ(all.Gold->size(), 1u);
  EXPECT_EQ(all.Gold->front()->Amount, 300);
  EXPECT_EQ(all.Gem->front()->Amount, 5);
  EXPECT_EQ(all.Club->size(), 2u);
  // Photo is absent from the result even though the first bundle had an empty list. The lists in
  // the next check are present although no bundle brought them.
  EXPECT_FALSE(all.Photo);
  EXPECT_TRUE(all.Ball && all.Ticket && all.DisplayBonusClub);
}

TEST(ChestItem, IsEmptyOnlyWhenAllItsListsAre) {
  ChestItem chest = CombineChestItem({});
  EXPECT_TRUE(IsEmpty(Maybe<ChestItem>()));
  // No Photo list counts as not empty: IsEmpty wants that list to be there and have nothing in it.
  // A chest that is absent altogether is empty.
  EXPECT_FALSE(IsEmpty(chest));
  chest.Photo.Emplace();
  EXPECT_TRUE(IsEmpty(chest));
  chest.Ball->push_back(BallItem{});
  EXPECT_FALSE(IsEmpty(chest));
}

TEST(TournamentPlayerRank, AnswersForTheStepReached) {
  TournamentPlayerRank rank;
  rank.QualifyingHole = 1, rank.OpeningHole = 2, rank.FinalHole = 3, rank.FinalShotCount = 30;
  const int holes[] = {-1, 1, 2, 3, -1};
  // The rank's own Step is the loop counter, so each pass asks about the step just set. Steps 0
  // and 4 have no hole and give -1.
  for (rank.Step = 0; rank.Step < 5; ++rank.Step) {
    EXPECT_EQ(GetStepHole(rank, false), holes[rank.Step]);
    // With true, the final shot count is returned whatever the step.
    EXPECT_EQ(GetStepShotCount(rank, true), 30);
  }
}

TEST(RewardTypeExtention, ShowsCountsForThingsThatAreCounted) {
  PinewickGame::Mail keys, plain;
  keys.Item.Emplace().Ticket.Emplace().push_back(PinewickGame::PostTicketItem{TicketKind::TourStarChestKey, 3});
  plain.Item.Emplace().Ticket.Emplace();
  EXPECT_TRUE(UseXString(REWARD_TYPE::CLUB, nullptr));
  // Tickets depend on the mail: one with a chest key shows a count, an empty ticket list doesn't.
  // For clubs the type is enough, so no mail is needed.
  EXPECT_TRUE(UseXString(REWARD_TYPE::TICKET, &keys));
  EXPECT_FALSE(UseXString(REWARD_TYPE::TICKET, &plain) || UseXString(REWARD_TYPE::GOLD, nullptr));
  EXPECT_TRUE(IsGold(REWARD_TYPE::GOLD2) && IsError(PinewickGame::Result(-1)) && IsOk(PinewickGame::Result::OK));
}
