#include <gmock/gmock.h>

#include "engine/host/Files.hpp"
#include "engine/text/Localization.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/AllRows.hpp"
#include "tables/text/ContentPack.hpp"

using namespace testing;

namespace {

struct ContentPackTest : Test {
  void write(const std::string& asset, std::string_view text) {
    const auto path = host.Folders.Content / "bundles" / "Default" / asset;
    std::filesystem::create_directories(path.parent_path());
    WriteFile(path, AsBytes(text));
  }
  // Packs what was written and hands it to the client.
  std::vector<std::string> pack() {
    const ContentPack pack(host.Folders.Content, false);
    PutBundles(pack.Bundles);
    return pack.Problems;
  }

  Stage stage;
  RecordingHost host;
  TableManager& tables = TableManager::Instance();
};

}  // namespace

TEST_F(ContentPackTest, TurnsReadableTablesIntoThoseThatTheClientReads) {
  write("data_bundle/tb_Hole.txt", "\xEF\xBB\xBFHoleNo Par\n101 4\n");
  write("data_bundle/tb_Course.txt",
        "# Comments and empty lines are left out.\n"
        "CourseNo  HoleIdX01  BgmBase  # the music\n\n"
        "7         101        \"two words\"\r\n"
        "8         -          \"\"\n"
        "CourseNo  HoleIdX18\n"
        "8         101\n");
  write("data_bundle/tb_TourList.txt", "ModeIdX Tour2\nPRACTICE TOUR_98\n");
  write("data_bundle/tb_Mode.txt", "ModeIdX\nPRACTICE\n");
  write("data_bundle/tb_Tour.txt", "TourNo WindSpeedMin TourOn\nTOUR_98 0.1 true\n");
  write("data_bundle/FactorModel.txt", "GRAVITY_MPMS 9.8e-6\nTERRAIN_FRICTION 0.3 3*0.1 2\nGUIDE_RATE_MAX 10\n");
  write("data_bundle/Tutorial/Words.txt", "as it is");
  write("string_bundle/string.txt", "# No texts yet.\n");
  EXPECT_THAT(pack(), IsEmpty());

  const auto courses = tables.CourseDatas();
  ASSERT_TRUE(courses);
  EXPECT_EQ(courses->At(7)->HoleIdX01, 101);
  EXPECT_EQ(courses->At(7)->BgmBase, "two words");
  EXPECT_EQ(courses->At(7)->HoleIdX18, 0);
  EXPECT_EQ(courses->At(8)->BgmBase, "");
  EXPECT_EQ(courses->At(8)->BgmAmbient, std::nullopt);
  EXPECT_EQ(courses->At(8)->HoleIdX18, 101);
  EXPECT_THAT(tables.TbTourList()->At(17)->TourList, ElementsAre(98));
  EXPECT_EQ(tables.TourDatas()->At(98)->WindSpeedMin, 0.1f);
  EXPECT_THAT(*tables.FactorModel()->TERRAIN_FRICTION, ElementsAre(0.3f, 0.1f, 0.1f, 0.1f, 2));
  EXPECT_EQ(tables.FactorModel()->GRAVITY_MPMS, 9.8e-6f);
  EXPECT_EQ(AsText(*TableManager::LoadStream("Tutorial/Words")), "as it is");
}

TEST_F(ContentPackTest, SaysInWhichFileLineAndColumnSomethingIsWrong) {
  write("data_bundle/tb_Hole.txt", "HoleNo Par Paar\n101 four 4\n101 4 4\n102 4\n");
  write("data_bundle/tb_Course.txt", "CourseNo HoleIdX01\n1 101\n2 103\n");
  write("data_bundle/tb_friends_rewards.txt", "Id RewardType RewardSubtype\n1 GOLD 5\n2 BALL 1001\n3 SILVER 1\n");
  write("data_bundle/tb_Tip.txt", "TipIdX TipType TipName\n1 Common TIP_WIND\n");
  write("data_bundle/FactorModel.txt", "\nGUIDE_RATE_MAX 1.5\n");
  write("string_bundle/string.txt", "Key English\nTIP_SLOPE \"Mind the slope\"\n");
  EXPECT_THAT(pack(),
              UnorderedElementsAre("tb_Hole.txt:1: Paar: there is no such column",
                                   "tb_Hole.txt:2: Par: \"four\" is no number that fits here",
                                   "tb_Hole.txt:3: HoleNo: a row above has this key",
                                   "tb_Hole.txt:4: 2 cells for 3 columns; a text with blanks stands in quotes",
                                   "tb_Course.txt:3: HoleIdX01: tb_Hole has no 103",
                                   "tb_ball.txt: there is no such file, and 1 values refer to it",
                                   "tb_friends_rewards.txt:4: RewardType: \"SILVER\" is no number that fits here",
                                   "tb_Tip.txt:2: TipName: string has no TIP_WIND",
                                   "FactorModel.txt:2: GUIDE_RATE_MAX: \"1.5\" is no number that fits here"));
}

TEST_F(ContentPackTest, RefusesWhatWouldLeaveTheGameWithoutATable) {
  write("data_bundle/tb_club.txt", "ClubIdX MaxLevel ClubNameIdX\n7 1 3\n+7 2 3\n");
  write("data_bundle/tb_club_status.txt", "IdX ClubIdX Level\n1 7 1\n2 7 2\n3 7 1\n");
  write("data_bundle/tb_Chest.txt", "IdX ChestGrade BonusTourClubCnt\n1 1 0\n2 1 5\n3 1 6\n");
  write("data_bundle/tb_Shot_Balance.txt", "TERRAIN_CLUB_TYPE_MIN TYPE_1W TYPE_1w\nSHOT_TIMER 1 2\n");
  write("data_bundle/tb_tip.txt", "TipIdX\n1\n");
  write("data_bundle/tb_Tour.txt", "TourNo WindSpeedMin\nTOUR_98 nan\n");
  write("string_bundle/string.txt",
        "Key English English German\nTEE Tee T Abschlag\nTEE Tea T Tee\nPAR \"Par\nCUP Cup C -\nHOLE Hole H L\xF6"
        "ch\n"
        "CLUB_NAME_IDX_3 Iron I Eisen\n");
  EXPECT_THAT(pack(), UnorderedElementsAre(
                          "tb_club_status.txt:4: ClubIdX and Level: a row above has this key",
                          "tb_Chest.txt:4: Tour and ChestGrade: a row above has this key",
                          "tb_Shot_Balance.txt:1: TERRAIN_CLUB_TYPE_MIN: there is no TYPE_1w",
                          "tb_Shot_Balance.txt:2: SHOT_TIMER: there is only one value here",
                          "tb_tip.txt: there is no such table", "string.txt:3: Key: a row above has this key",
                          "string.txt:4: a quote isn't closed", "tb_club.txt:3: ClubIdX: a row above has this key",
                          "tb_club.txt:2: ClubNameIdX: string has no CLUB_NAME_IDX_3_NO_LINE_BREAK",
                          "tb_Tour.txt:2: WindSpeedMin: \"nan\" is no number that fits here",
                          "string.txt:1: English: the column stands here twice",
                          "string.txt:5: German: there is no text for CUP", "string.txt:6: the text isn't UTF-8"));
}

TEST_F(ContentPackTest, MissesTheLevelsOfAClubAndItsPlaceInTheLists) {
  const TemporaryFolder content;
  std::filesystem::copy("content/bundles", content.Path / "bundles", std::filesystem::copy_options::recursive);
  const auto change = [&](const char* file, std::string_view line, std::string_view other) {
    const auto path = content.Path / "bundles/Default/data_bundle" / file;
    std::string text(AsText(ReadFile(path)));
    const std::size_t at = text.find(line);
    ASSERT_NE(at, std::string::npos) << line;
    text.replace(at, text.find('\n', at) - at, other);
    WriteFile(path, AsBytes(text));
  };
  change("tb_club_status.txt", "1025 ", "# the last one is gone");
  change("tb_club_status.txt", "1011 ", "# the only one is gone");
  change("FactorModel.txt", "CLUB_MAX_DIST ", "CLUB_MAX_DIST 250");
  EXPECT_THAT(
      ContentPack(content.Path).Problems,
      UnorderedElementsAre("tb_club_status.txt: club 101 has no level 1", "tb_club_status.txt: club 102 has no level 5",
                           "FactorModel.txt: CLUB_MAX_DIST: there are 1 values for 19 types of clubs"));
}

TEST_F(ContentPackTest, FindsTheSampleContentSoundAndComplete) {
  EXPECT_THAT(ContentPack("content").Problems, IsEmpty());
  UseSampleContent();
  EXPECT_TRUE(tables.LoadTables());
  EachTableFile([]<class Row>() { EXPECT_TRUE(ReadTable<Row>()) << Row::File; });

  // Every club can be reached at every level, and every tour be played.
  for (const auto& [index, club] : *tables.ClubDatas()) {
    for (std::int32_t level = 1; level <= club->MaxLevel; ++level) {
      EXPECT_TRUE(tables.ClubStatusDatas()->TryGetValue(index, level)) << index << " at " << level;
    }
  }
  for (const auto& [number, tour] : *tables.TourDatas()) EXPECT_GT(TbTourEx::GetTournamentHoleNum(*tour), 0) << number;
  for (const Enumerator& category : Enumerators<PinewickCommon::ShopCategory>()) {
    if (category.Value == 0) continue;
    const auto* items = tables.ShopDatas()->TryGetCatetoryValue(PinewickCommon::ShopCategory(category.Value));
    EXPECT_TRUE(items && !items->empty()) << category.Name;
  }
}

TEST_F(ContentPackTest, BringsTheTextsOfAllLanguages) {
  write("string_bundle/string.txt",
        "Key English German\nTEE \"Back tee\" \"Hinterer Abschlag\"\nPAR Par -\nHOLE \"A\thole\" Loch\n");
  pack();
  Localization texts;
  texts.Import(AsText(*Bundle::Service::Instance().TryLoadAsset("Default/string_bundle/string.txt")));
  EXPECT_EQ(texts.Translation("TEE"), "Back tee");
  EXPECT_TRUE(texts.SetLanguage("German"));
  EXPECT_EQ(texts.Translation("TEE"), "Hinterer Abschlag");
  EXPECT_EQ(texts.Translation("PAR"), std::nullopt);
  EXPECT_EQ(texts.Translation("HOLE"), "Loch") << "a TAB in a text separates nothing";
}
