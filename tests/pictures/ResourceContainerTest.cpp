/*
 * Checks which sprite, colour or number comes back for a given game value. The tests first put
 * atlases, tables or plain fields in place and then compare the names of the sprites returned,
 * where an empty name stands for no picture. CommonResourceContainer is tested on the stage of a
 * TableFiles object and finds its sprites in atlases, whereas DummyResourceContainer and
 * ChestParticleOption are filled directly through their fields.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "pictures/ChestParticleOption.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "tables/TableFiles.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/rows/Clubs.hpp"

using PinewickCommon::TicketKind;
using PinewickRTNetClass::TERRAIN_TYPE;
using testing::ElementsAre;

namespace {

struct ResourceContainerTest : testing::Test {
  // Registers an atlas as a resource whose text holds one sprite name per line. A test lists only
  // the sprites it needs.
  void atlas(const std::string& name, std::string_view sprites) {
    Host<Assets>().AddResource("UI/SpriteAtlas/" + name + ".atlas", Bytes(sprites));
  }
  TableFiles files;
  // Lives on the stage inside files, so files has to be declared first: members are initialised in
  // the order of declaration.
  CommonResourceContainer& pictures = files.OnStage.Add<CommonResourceContainer>();
};

}  // namespace

TEST_F(ResourceContainerTest, FindsPicturesByWhatTheyShow) {
  atlas("ItemCommonAtlas", "top_key\ncoin\ncard_club_bg_epic\nstonecoin_rare\nstonecoin_rare_02\nfittingstar_epic");
  atlas("AllLeagueBoardAtlas", "Rookie\nAmateur\nPro\nclan_league_ribbon_01\nclan_league_ribbon_04");
  atlas("TournamentOthers", "icon_speed_01\nicon_speed_05");
  atlas("ChestAtlas", "chest_03");
  // The lookups run while this array is being filled, so the atlases above must be registered
  // first. Many rows sit on both sides of a limit: star 299 is epic and 300 gives nothing, clan
  // frame 13 has a ribbon and 14 has none. League grades start with Rookie at 4 and Amateur at 5,
  // and large ones such as 99 stay at Pro. INT32_MAX and INT32_MIN show that extreme values must
  // still get an answer.
  const std::pair<Sprite, const char*> cases[] = {
      {TbChestExtension::GetSprite({.ChestGrade = 103}), "chest_03"},
      {pictures.GetRewardIcon(REWARD_TYPE::GOLD2, 0), "coin"},
      {pictures.GetRewardIcon(REWARD_TYPE::TICKET, 1), ""},
      {pictures.GetRewardIcon(REWARD_TYPE::TICKET, 2), "top_key"},
      {pictures.GetItemFrame(REWARD_TYPE::GEM), "card_club_bg_epic"},
      {pictures.GetClubFrameByGrade(4), ""},
      {pictures.GetTicketItemTypeSprite(TicketKind::FittingScrewRare), "stonecoin_rare"},
      {pictures.GetGradedTicketItemSprite(TicketKind::FittingScrewRare, 2), "stonecoin_rare_02"},
      {pictures.GetGradedTicketItemSprite(TicketKind::ChallengeTicket, 0), ""},
      {pictures.GetClubFittingOptionTypeStarSprite(299), "fittingstar_epic"},
      {pictures.GetClubFittingOptionTypeStarSprite(300), ""},
      {pictures.GetLeagueGradeBack(4), "Rookie"},
      {pictures.GetLeagueGradeBack(5), "Amateur"},
      {pictures.GetLeagueGradeBack(99), "Pro"},
      {pictures.GetLeagueGradeBack(INT32_MAX), "Pro"},
      {pictures.GetTicketItemTypeSprite(TicketKind(INT32_MIN)), ""},
      {pictures.GetClanLeagueFrame(4), "clan_league_ribbon_01"},
      {pictures.GetClanLeagueFrame(13), "clan_league_ribbon_04"},
      {pictures.GetClanLeagueFrame(14), ""},
      {pictures.GetArrowRotateIcon(9), "icon_speed_01"},
      {pictures.GetArrowRotateIcon(40), "icon_speed_05"},
      {pictures.GetArrowRotateIcon(-1), "icon_speed_05"},
  };
  for (const auto& [picture, name] : cases) EXPECT_EQ(picture.Name, name) << &picture - &cases[0].first;
}

TEST_F(ResourceContainerTest, LoadsAnAtlasWhenItIsThereAndFirstNeeded) {
  OrderedMap<std::int32_t, Ptr<golf::TbBall>> balls;
  const auto ball = Ptr<golf::TbBall>::Make();
  ball->BallResourceId = "range";
  balls.Add(1001, ball);
  files.Put<golf::TbBall>(balls);
  // The table already has the ball, but its atlas isn't there yet. This miss must not be
  // remembered, because the same call has to succeed once the bundles are in place.
  EXPECT_FALSE(pictures.GetBallSprite(1001));
  // The manifest names both bundles. In the atlas line "range 20 20" only the first word is the
  // sprite's name, and it matches the BallResourceId of ball 1001.
  PutBundles(std::vector{BundleOf("default_data", {{"tb_ball.txt", WriteTable<golf::TbBall>(balls)}}),
                         BundleOf("default_atlas_ballatlas", {{"BallAtlas.spriteatlas", Bytes("range 20 20")}}),
                         ManifestOf({{"default_data"}, {"default_atlas_ballatlas"}})});
  EXPECT_EQ(pictures.GetBallSprite(1001).Name, "range");
  // No row has the id 7, so the result is an empty sprite even though the atlas is now available.
  EXPECT_FALSE(pictures.GetBallSprite(7));
}

TEST_F(ResourceContainerTest, ListsMedalsFromTheHighestGradeOn) {
  atlas("TournamentOthers", "Rookie1\nPro2\nPro4\nPro5\nPro6");
  // Seven entries go in, one of them empty, and five medals come out, so an entry without a medal
  // is left out instead of leaving a gap. The atlas has no Amateur sprite at all.
  const auto medals = pictures.GetTournamentMedalIcons(std::vector<Maybe<PinewickCommon::TournamentHistory>>{
      PinewickCommon::TournamentHistory{1, 1, 3, 1, 1}, PinewickCommon::TournamentHistory{2, 4, 1, 1, 1},
      PinewickCommon::TournamentHistory{3, 4, 3, 1, 7}, std::nullopt, PinewickCommon::TournamentHistory{4, 4, 3, 1, 2},
      PinewickCommon::TournamentHistory{5, 4, 2, 1, 1}, PinewickCommon::TournamentHistory{6, 2, 3, 1, 1}});
  std::vector<std::string> names;
  for (const auto& medal : medals) names.push_back(medal.medalIcon.Name);
  // ElementsAre also checks the order: the Pro medals come first, with rising numbers, although
  // the list passed in begins with the record for Rookie.
  EXPECT_THAT(names, ElementsAre("Pro2", "Pro4", "Pro5", "Pro6", "Rookie1"));
}

TEST(DummyResourceContainer, AnswersWithWhatComesNearest) {
  Stage stage;
  DummyResourceContainer& pictures = stage.Add<DummyResourceContainer>();
  pictures.imgaeFontImages = {{"img_fairway"}, {"img_ob"}, {"img_WaterHazard"}};
  pictures.profileImages = {{"a"}, {"b"}};
  pictures.clubGradeColors = {{1, 0, 0}, {0, 1, 0}};
  EXPECT_EQ(pictures.GetTerrainInitializeSprite(TERRAIN_TYPE::FAIRWAY).Name, "img_fairway");
  // OB_FAIRWAY contains the names of two pictures, and img_ob must win over img_fairway, which
  // stands earlier in the list.
  EXPECT_EQ(pictures.GetTerrainInitializeSprite(TERRAIN_TYPE::OB_FAIRWAY).Name, "img_ob");
  EXPECT_EQ(pictures.GetTerrainInitializeSprite(TERRAIN_TYPE::WATERHAZARD).Name, "img_WaterHazard");
  // Uid 5 lies beyond the two pictures and still gets one. Both a remainder, 5 % 2 = 1, and a
  // limit at the last index would give "b", so this line doesn't tell them apart.
  EXPECT_EQ(pictures.GetDummyProfileByUid(5).Name, "b");
  EXPECT_EQ(pictures.GetClubGradeColor(0), (Color{1, 0, 0}));
  // Unlike the profile pictures, a grade beyond the list gets no neighbour's colour but all zeros.
  EXPECT_EQ(pictures.GetClubGradeColor(3), (Color{0, 0, 0}));
  // No shot result colours were set, so this is the fallback colour.
  EXPECT_EQ(pictures.GetDummyShotResultColor(0), (Color{1, 0, 1}));
}

TEST(ChestParticleOption, LetsFewerParticlesFlyForManyPieces) {
  ChestParticleOption option;
  option.goldLevel = {50, 100, 200};
  option.goldParticleNum = {31, 40};  // one number is missing
  // The expected values fit this reading: the first level not below the amount picks the number,
  // which is a maximum. For 30 the level is 50 and the maximum 31, so 30 fly; 51 falls under level
  // 100 and is cut to 40. For 150 the level is 200, which has no number, and the last one, 40, is
  // used.
  const auto particles = [&](std::int32_t gold) { return option.GetRewardAmount(REWARD_TYPE::GOLD, gold); };
  EXPECT_EQ(particles(30), 30);
  EXPECT_EQ(particles(31), 31);
  EXPECT_EQ(particles(51), 40);
  EXPECT_EQ(particles(150), 40);
  // The levels apply to gold only: 31 gems or boxes give a single particle.
  EXPECT_EQ(option.GetRewardAmount(REWARD_TYPE::GEM, 31), 1);
  EXPECT_EQ(option.GetRewardAmount(REWARD_TYPE::BOX, 31), 1);
}
