/*
 * Checks how the table manager reads, holds, replaces and derives its tables. A test puts files
 * into TableFiles, asks an accessor or calls its Load, and looks at the answer and at the number
 * of reads. Calling the accessor reads when nothing is held, while Load is used to read again, so
 * the tests of damaged or changed files use Load. The later tests run the load at start-up as a
 * routine, which needs frames of the stage to advance.
 */
#include <gmock/gmock.h>

#include "engine/Component.hpp"
#include "serialization/DecodeError.hpp"
#include "serialization/RecordFormat.hpp"
#include "tables/ImgFontKeys.hpp"
#include "tables/TableFiles.hpp"
#include "tables/TableLoader.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubSelectorDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/rows/AllRows.hpp"
#include "toolbox/TableAssets.hpp"
#include "toolbox/TableHelper.hpp"

using namespace testing;
using golf::TbClub;

namespace {

struct TableManagerTest : Test {
  // Asks for one table, and tells whether there was one and how often files were read.
  template <class Accessor>
  std::pair<bool, int> ask(Accessor&& accessor) {
    // Sets the count back to zero, so that the number returned covers this one question.
    files.Requests();
    const bool there(accessor());
    return {there, files.Requests()};
  }

  TableFiles files;
  // Declared after files, because members are built in order and TheTables() must find the manager
  // that belongs to this test.
  TableManager& tables = TheTables();
};

}  // namespace

TEST_F(TableManagerTest, LoadsMostTablesAtOnceForTools) {
  // Gives each table an empty file. That is enough for a load to succeed, since a table without
  // rows is still a table.
  EachTableFile([&]<class Row>() { files.Put<Row>({}); });
  EXPECT_TRUE(tables.LoadTables());
  for (const char* missing : {"tb_Tip", "tb_club_selector"}) {
    // The bytes have to be fetched while the file is still there. They are put back at the end of
    // each turn, so that the next turn fails because of its own missing file alone.
    const Bytes file = *TableManager::LoadStream(missing);
    files.Remove(missing);
    EXPECT_FALSE(tables.LoadTables()) << missing;
    files.PutBytes(missing, file);
  }
  EXPECT_TRUE(tables.LoadTables());
}

TEST_F(TableManagerTest, WritesRowsAsArraysInColumnOrder) {
  files.PutBytes("tb_GameTip", Bytes("\x81\x07\x99\x07\x02\x03\x04\x01\xa1T\xc0\xa0\xc3"));
  const auto tips = tables.GameTipDatas();
  ASSERT_TRUE(tips);
  const golf::TbGameTip& tip = *tips->At(7);
  // Values belong to columns by their position, so changing the order of a row's members changes
  // what existing files mean.
  EXPECT_EQ(std::tuple(tip.Id, tip.UseType, tip.Rate, tip.ForcedDisplay, tip.TipPageLayout), std::tuple(7, 2, 3, 4, 1));
  EXPECT_EQ(tip.TipTitle, "T");
  // No value and an empty string are kept apart: TipDesc has no value, while Resourse is empty.
  EXPECT_EQ(tip.TipDesc, std::nullopt);
  EXPECT_EQ(tip.Resourse, "");
}

TEST_F(TableManagerTest, ReadsATableOnceAndAMissingOneEachTime) {
  const auto balls = [&] { return tables.BallDatas(); };
  EXPECT_EQ(ask(balls), std::pair(false, 1));
  // A failed read isn't remembered: each question tries the file again, and so finds it once it
  // has been put there. After a success the table is held and costs no more reads.
  EXPECT_EQ(ask(balls), std::pair(false, 1));
  files.Put<golf::TbBall>(Numbered<golf::TbBall>({{}}));
  EXPECT_EQ(ask(balls), std::pair(true, 1));
  EXPECT_EQ(ask(balls), std::pair(true, 0));
}

TEST_F(TableManagerTest, GivesNothingForADamagedFileAndSkipsEmptyRows) {
  files.Put<golf::TbBall>(Numbered<golf::TbBall>({{}, {}}));
  const Bytes whole = WriteTable<golf::TbBall>(*tables.BallDatas());
  // Cuts the file off after each possible length short of the whole. Wherever the end falls, even
  // inside a row, the load must return false and must not give a table with part of the rows.
  for (std::size_t length = 0; length < whole.size(); ++length) {
    files.PutBytes("tb_ball", Bytes(ByteView(whole).first(length)));
    EXPECT_FALSE(tables.BallDatas.Load()) << length;
  }
  files.PutBytes("tb_ball", Bytes("\x91\xc0"));  // a list, where a map is expected
  EXPECT_FALSE(tables.BallDatas.Load());
  files.PutBytes("tb_Chest", Bytes("\x81\x01\xc0"));  // a map, where a list is expected
  EXPECT_FALSE(tables.ChestDatas.Load());

  files.PutBytes("tb_ball", Bytes("\x82\x01\xc0\x02\x90"));
  ASSERT_TRUE(tables.BallDatas.Load());
  // Key 1 has no row and is left out, so that users of the table don't meet a null row. Key 2
  // keeps its row.
  EXPECT_EQ(tables.BallDatas()->size(), 1u);
  EXPECT_TRUE(tables.BallDatas()->Contains(2));
}

TEST_F(TableManagerTest, KeepsOrReplacesWhatIsHeldWhenTheFileIsReadAgain) {
  const auto put = [&] {
    files.Put<golf::TbBall>(Numbered<golf::TbBall>({{}}));
    files.Put<golf::TbGachaBall>(Numbered<golf::TbGachaBall>({{}}));
    files.Put<golf::TbPackageSubscription>(Numbered<golf::TbPackageSubscription>({{}}));
    files.Put<TbClub>(Numbered<TbClub>({{}}));
    files.Put<golf::TbClanLeagueReward>(Numbered<golf::TbClanLeagueReward>({{}}));
  };
  put();
  // Each table is asked for once, so that it is held before the files are read again. The pointers
  // serve to tell a replaced table from a kept one.
  const auto plain = tables.BallDatas();
  const auto never = tables.GachaBallDatas();
  const auto first = tables.PackageSubscriptionEx();
  const auto lookup = tables.ClubDatas();
  const auto beside = tables.ClanLeagueRewardExDatas();
  files.Requests();

  // These five tables differ in what Load does with a table that is already held, so a change to
  // one accessor can't be judged by another.
  const auto readAgain = [&] {
    return std::tuple(tables.BallDatas.Load(), tables.GachaBallDatas.Load(), tables.PackageSubscriptionEx.Load(),
                      tables.ClubDatas.Load(), tables.ClanLeagueRewardDatas.Load());
  };
  EXPECT_EQ(readAgain(), std::tuple(true, true, true, true, true));
  // Five loads make four reads, because the table of gacha balls is held and its Load doesn't go
  // back to the file.
  EXPECT_EQ(files.Requests(), 4);
  EXPECT_NE(tables.BallDatas(), plain);
  EXPECT_EQ(tables.GachaBallDatas(), never);
  // This file was read again, but the lookup made first stays in use, unlike that of the clubs,
  // which is replaced.
  EXPECT_EQ(tables.PackageSubscriptionEx(), first);
  EXPECT_NE(tables.ClubDatas(), lookup);
  // Loading the plain table leaves the lookup beside it as it was.
  EXPECT_EQ(tables.ClanLeagueRewardExDatas(), beside);
  EXPECT_EQ(plain->size(), 1u) << "who holds a replaced table keeps it";

  const auto replaced = tables.ClubDatas();
  for (const char* name : {"tb_ball", "tb_GachaBall", "tb_package_subscription", "tb_club", "tb_Clan_league_reward"}) {
    files.Remove(name);
  }
  // With the files gone, the load of the gacha balls still succeeds, as it doesn't need its file.
  // The others fail with different results: the balls are dropped, while the clubs keep the lookup
  // from before.
  EXPECT_EQ(readAgain(), std::tuple(false, true, false, false, false));
  EXPECT_FALSE(tables.BallDatas());
  EXPECT_EQ(tables.ClubDatas(), replaced);
  EXPECT_EQ(ask([&] { return tables.ClanLeagueRewardExDatas(); }), std::pair(true, 1)) << "its rows aren't held";
}

TEST_F(TableManagerTest, ReadsAFileOnceForTheTableAndTheLookupBesideIt) {
  files.Put<golf::TbEntryFee>(Numbered<golf::TbEntryFee>({{}}));
  files.Put<golf::TbTournamentReward>(Numbered<golf::TbTournamentReward>({{}}));
  // It doesn't matter which of the two is asked for first. The fees begin with the lookup and the
  // tournament rewards with the plain table, and either way the second question finds the rows
  // already read.
  EXPECT_EQ(ask([&] { return tables.EntryFeeDataEx(); }), std::pair(true, 1));
  EXPECT_EQ(ask([&] { return tables.EntryFeeDatas(); }), std::pair(true, 0));
  EXPECT_EQ(ask([&] { return tables.TournamentRewards(); }), std::pair(true, 1));
  EXPECT_EQ(ask([&] { return tables.TournamentRewardEx(); }), std::pair(true, 0));
}

TEST_F(TableManagerTest, KnowsBannersByNameOrNumberAndWordsOnce) {
  files.Put<golf::TbImgText>({{"READY", Ptr<golf::TbImgText>::Make()},
                              {"3", Ptr<golf::TbImgText>::Make()},
                              {"ready", Ptr<golf::TbImgText>::Make()},
                              {"END", Ptr<golf::TbImgText>::Make()}});
  const auto banners = tables.ImageFontDatas();
  ASSERT_TRUE(banners);
  // Two of the four keys are known. READY counts by its name and 3 by its number, while "ready"
  // differs in case and "END" is no known name, so both rows are skipped without failing the
  // table.
  EXPECT_EQ(banners->size(), 2u);
  EXPECT_TRUE(banners->Contains(ImgFontKeys::READY));
  EXPECT_TRUE(banners->Contains(ImgFontKeys::ROUND_START_NEAR_PIN_NOTICE));

  // The repeated word appears once in the result, and the empty word and the row without a word
  // are left out.
  files.Put<golf::TbBadword>(Numbered<golf::TbBadword>({{1, "bogey"}, {2, "bogey"}, {3, ""}, {4, {}}}));
  EXPECT_THAT(*tables.BadWords(), ElementsAre("bogey"));
}

TEST_F(TableManagerTest, PassesARepeatedKeyOnAndKeepsWhatIsHeld) {
  files.Put<golf::TbChest>({Ptr<golf::TbChest>::Make(golf::TbChest{.IdX = 1})});
  const auto before = tables.ChestDatas();
  files.Put<golf::TbChest>({Ptr<golf::TbChest>::Make(golf::TbChest{.IdX = 1, .Tour = 1}),
                            Ptr<golf::TbChest>::Make(golf::TbChest{.IdX = 1, .Tour = 2})});
  // Unlike a damaged file, which makes Load return false, a repeated key leaves it as an
  // exception, so callers have to expect both. The new lookup fails before it takes the place of
  // the old one.
  EXPECT_THROW(tables.ChestDatas.Load(), DuplicateKey);
  EXPECT_EQ(tables.ChestDatas(), before);
}

namespace {

// A component with nothing of its own, needed because a routine is started on a component.
struct RoutineHost : Component {};

// Puts the files that the load at start-up works with: one club with two levels, their status
// rows, the selector and the physics constants.
struct StartUpLoad : TableManagerTest {
  void SetUp() override {
    files.Put<TbClub>(Numbered<TbClub>({{.ClubIdX = 1, .MaxLevel = 2}}));
    files.Put<golf::TbClubStatus>(Numbered<golf::TbClubStatus>(
        {{.ClubIdX = 1, .Level = 1, .Power = 10}, {.ClubIdX = 1, .Level = 2, .Power = 30}}));
    files.Put<golf::TbClubSelector>(Numbered<golf::TbClubSelector>({{.Type1W = 1, .Type3W = 1}}));
    files.Put<golf::FactorModel>({.CLUB_MAX_DIST = std::vector<float>{200, 0, 180}});
  }
  void run() {
    RoutineHandle load = files.OnStage.Add<RoutineHost>().StartRoutine(tables.LoadTablesAsync());
    // The load must not finish within the call that starts it; the frames that follow carry it to
    // its end.
    EXPECT_TRUE(load.IsRunning());
    files.OnStage.Frames();
    EXPECT_FALSE(load.IsRunning());
  }
  RecordingLog log;
};

}  // namespace

TEST_F(StartUpLoad, ReadsThreeTablesAndDerivesPowerAndAbilities) {
  run();
  // Four files are there, but the load reads three of them; the club selector waits until it is
  // asked for.
  EXPECT_EQ(files.Requests(), 3);
  // The least power comes from level 1 and the greatest from level 2, which is the club's
  // MaxLevel. Both come from the status table, so the club table alone can't answer this.
  EXPECT_EQ(tables.ClubDatas()->TryGetMinPower(PinewickRTNetClass::CLUB_TYPE::TYPE_1W), 10.0f);
  EXPECT_EQ(tables.ClubDatas()->TryGetMaxPower(PinewickRTNetClass::CLUB_TYPE::TYPE_1W), 30.0f);
  EXPECT_EQ(tables.ClubStatusDatas()->TryGetMaxValue(1)->Abils.size(), 7u);
  // The questions above were answered from what the load had left in memory.
  EXPECT_EQ(files.Requests(), 0);
}

TEST_F(StartUpLoad, GoesOnWithoutAClubTableThatIsMissingOrWrong) {
  files.Remove("tb_club");
  run();
  EXPECT_EQ(log.Lines.size(), 1u);

  files.Put<golf::TbClubStatus>(
      Numbered<golf::TbClubStatus>({{.ClubIdX = 1, .Level = 1, .Power = 1}, {.ClubIdX = 1, .Level = 1, .Power = 2}}));
  run();
  // The log isn't emptied between the runs, so three lines mean that the second run added two.
  // Even the repeated level, which is an exception elsewhere, ends up as a line in the log and
  // lets the routine finish.
  EXPECT_EQ(log.Lines.size(), 3u) << "the repeated level, and the abilities";
}

TEST_F(StartUpLoad, MakesTheClubSelectorForGoodOnceThePhysicsConstantsAreThere) {
  using enum PinewickRTNetClass::CLUB_TYPE;
  const auto clubs = [&] {
    return *tables.ClubSelectorDatas()->TryGetValue(PinewickRTNetClass::TERRAIN_TYPE::FAIRWAY);
  };
  EXPECT_THAT(clubs(), ElementsAre(TYPE_1W, TYPE_3W)) << "in the order of the columns";
  // Asking for the selector doesn't fetch the constants by itself. Without them it can't sort by
  // distance, so it answers in a provisional order.
  EXPECT_FALSE(tables.FactorModel.Held());
  run();
  // The order has changed since the first question, which shows that the provisional selector
  // wasn't kept. From now on the same object is given each time.
  EXPECT_THAT(clubs(), ElementsAre(TYPE_3W, TYPE_1W)) << "the shortest first";
  EXPECT_EQ(tables.ClubSelectorDatas(), tables.ClubSelectorDatas());
}

TEST_F(StartUpLoad, ReadsMostTablesAheadOfUseWhenItIsToldTo) {
  TableManager::READ_TABLE_ONDEMAND = false;
  RoutineHandle load = files.OnStage.Add<RoutineHost>().StartRoutine(tables.LoadTablesAsync());
  // The work is spread over more than two frames, so a caller must wait for the routine and not
  // count on a fixed frame.
  files.OnStage.Frames(2);
  EXPECT_TRUE(load.IsRunning());
  files.OnStage.Frames();
  EXPECT_FALSE(load.IsRunning());
  // Few of these files exist here. Missing ones are tried as well, and must not stop the load.
  EXPECT_GT(files.Requests(), 50);
  EXPECT_EQ(tables.ClubDatas()->TryGetMaxPower(PinewickRTNetClass::CLUB_TYPE::TYPE_1W), 30.0f);
}

TEST_F(TableManagerTest, KeepsTablesInFilesOfTheirOwn) {
  const TemporaryFolder folder;
  // The folder "new" doesn't exist yet, so saving has to create it.
  const std::string path = (folder.Path / "new" / "balls.txt").string();
  using Loader = TableLoader<golf::TbBall>;
  for (const char* key : {"", "0000000000000000000000"}) {
    Loader::Save(path, Numbered<golf::TbBall>({{}, {.PowerLevel = 3}}), key);
    EXPECT_EQ(Loader::Load(path, key).At(2)->PowerLevel, 3);
  }
  EXPECT_THROW(Loader::Load(path), DecodeError) << "it is enciphered";

  const golf::TbTour tour{.TourNameEn = "Meadow", .BgName = ""};
  const std::string_view members[] = {"BgName", "TourNameEn", "NoSuchMember", "TourNo"};
  // The list follows the order in which the members were asked for. BgName is an empty text and
  // TourNo is unset, so both are reported; TourNameEn is filled, and a name that isn't a member is
  // passed over. Each entry ends with a space, the last one too.
  EXPECT_EQ(MakeErrorList(tour, members), "BgName가 비어있음 TourNo가 비어있음 ");
}

TEST_F(TableManagerTest, ReadsAToursAssetAndFindsTheFirstRowOfATour) {
  EXPECT_FALSE(golf::TbTourAsset::DataLoad());
  Rows<golf::TbTour> rows;
  // Tour 2 has two rows, with the tees 2 and 3. A repeated tour is no error here: the first row is
  // the one that is found.
  for (const auto& [tour, tee] : {std::pair{1, 1}, {2, 2}, {2, 3}}) {
    rows.push_back(Ptr<golf::TbTour>::Make(golf::TbTour{.TourNo = tour, .TeeIdX = tee}));
  }
  // Goes past TableFiles, which would add the ending of a table file to the name.
  PutBundles(std::vector{BundleOf("default_data", {{"TbTour.asset", Encode(rows)}}), ManifestOf({{"default_data"}})});
  const auto tours = golf::TbTourAsset::DataLoad();
  ASSERT_TRUE(tours);
  EXPECT_EQ(tours->TryGetValue(2)->TeeIdX, 2);
  EXPECT_FALSE(tours->ContainsKey(3));
}
