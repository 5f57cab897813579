/*
 * Checks the arithmetic and texts of single clubs and balls, without any screen: the way to the
 * next level, the sum of fitting options, the abilities of a ball and the keys of texts. No player
 * is loaded here, so the clubs come from the tables and start out as not owned.
 */
#include "bag/BagTest.hpp"
#include "tables/TableManager.hpp"
#include "ui/AbilityKeys.hpp"

using PinewickCommon::ClubFittingOption;

using ItemsTest = BagTest;

TEST_F(ItemsTest, AClubShowsItsWayToTheNextLevel) {
  const Ptr<ItemClub> club = bag->TryGetValue(Heron);
  // A count of -1 stands for a club the player doesn't own, and its text is empty.
  EXPECT_EQ(club->Count(), -1);
  EXPECT_EQ(club->CountString(), "");
  // Progress is count by need, 3 / 5 = 0.6, and may pass 1, as in 6 / 5 = 1.2. The last level
  // needs 0 cards and gives 0 instead of dividing.
  const struct {
    int Level, Count;
    std::string_view Text;
    float Progress;
    bool CanUpgrade;
  } cases[] = {
      {2, 3, "3/5", 0.6f, false}, {2, 6, "6/5", 1.2f, true}, {5, 6, "6/0", 0, false},  // 5 is the last level
  };
  for (const auto& one : cases) {
    club->Update(one.Level, one.Count);
    EXPECT_EQ(club->CountString(), one.Text);
    EXPECT_FLOAT_EQ(club->Progress(), one.Progress);
    EXPECT_EQ(club->CanUpgrade(), one.CanUpgrade) << one.Text;
    // Heron is the one club that changes here, so the count is 0 or 1 and can be compared with the
    // flag.
    EXPECT_EQ(bag->GetUpgradeableClubCount(), one.CanUpgrade);
  }
  club->Update(6, 1);
  EXPECT_EQ(club->Level(), 1) << "there is no such level";
}

TEST_F(ItemsTest, FittingAddsUpToALimit) {
  const Ptr<ItemClub> club = bag->TryGetValue(Heron);
  EXPECT_EQ(club->GetClubFittingOption(CLUB_ABIL_TYPE::POWER), 0);
  const auto option = [](int type, float value) { return ClubFittingOption{Heron, std::int16_t(type), 1, value}; };
  // Options of one type are summed and then limited: the ball guide gets 4 + 3.5 = 7.5, cut to 5,
  // and accuracy 130, cut to 100. Power has no such limit. The empty entry is passed over.
  club->clubFittingOptions = {{option(4, 4), {}, option(4, 3.5f), option(2, 130), option(1, 130)}};
  EXPECT_EQ(club->GetClubFittingOption(CLUB_ABIL_TYPE::BALL_GUIDE), 5);
  EXPECT_EQ(club->GetClubFittingOption(CLUB_ABIL_TYPE::ACCURACY), 100);
  EXPECT_EQ(club->GetClubFittingOption(CLUB_ABIL_TYPE::POWER), 130);
  EXPECT_EQ(club->GetClubFittingOption(CLUB_ABIL_TYPE::FIRST_BOUND), 0);
  // With a number the call returns the entry at that place, counted from 0. The empty entry 1 and
  // place 5, just past the end, give null.
  EXPECT_EQ(club->GetClubFittingOption(2)->EffectValue, 3.5f);
  EXPECT_EQ(club->GetClubFittingOption(1), nullptr);
  EXPECT_EQ(club->GetClubFittingOption(5), nullptr);
}

TEST_F(ItemsTest, ABallAddsToTheClub) {
  const auto row = Ptr<golf::TbBall>::Make();
  row->WindResistanceLevel = 1;
  row->WindResistanceValue = 10;
  row->ImpActValue = 7;  // a value whose level is missing
  row->OverPowerNeedleSpeed = 2.9f;
  const ItemBall ball(row, 3);
  EXPECT_EQ(ball.CountString(), "x 3");
  EXPECT_EQ(ball.GetAbil(CLUB_ABIL_TYPE::WIND_RESISTANCE), 10);
  // The fraction is dropped, not rounded: 2.9 counts as 2.
  EXPECT_EQ(ball.GetAbil(CLUB_ABIL_TYPE::IMPACT_OP), 2);
  EXPECT_EQ(ball.GetAbil(CLUB_ABIL_TYPE::IMPACT), 0);
  EXPECT_EQ(ball.GetAbil(CLUB_ABIL_TYPE::ACCURACY), 0);
}

TEST_F(ItemsTest, KeysAreNames) {
  EXPECT_EQ(ClubTypeToStringKey::ToStringKey(CLUB_TYPE::TYPE_PW), "TYPE_PW");
  EXPECT_EQ(BallAbilNameToStringKey::ToTerm(BallStatusType::SIDESPIN), "INGAME_BALLSPIN_SIDESPIN_TITLE");
  EXPECT_EQ(BallAbilNameToStringKey::ToTerm(BallStatusType::IMPACT_OP), "ERROR");
}
