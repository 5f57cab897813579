/*
 * Turns folders of readable text tables into bundles and checks both the result and the list of
 * problems. The smaller tests write a few tables with write(), pack them with pack() and read them
 * back as the client does. The larger ones take the sample content, either unchanged or as a copy
 * with mistakes in it. Problems are compared as a complete set in any order, so an extra message
 * fails a test just like an absent one.
 */
#include <gmock/gmock.h>

#include <regex>
#include <span>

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
#include "tables/lookups/ShotBalanceEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/AllRows.hpp"
#include "tables/text/ContentPack.hpp"

using namespace testing;

namespace {

struct ContentPackTest : Test {
  // The asset's folder is made on demand, so a test can name a path such as
  // data_bundle/Tutorial/Words.txt directly.
  void write(const std::string& asset, std::string_view text) {
    const auto path = host.Folders.Content / "bundles" / "Default" / asset;
    std::filesystem::create_directories(path.parent_path());
    WriteFile(path, AsBytes(text));
  }
  // Packs the folder that the test has written, and lets the client read the result.
  std::vector<std::string> pack() {
    const ContentPack pack(host.Folders.Content, false);
    // The bundles are handed over even if there are problems, so a test can read what was packed
    // in spite of them.
    PutBundles(pack.Bundles);
    return pack.Problems;
  }

  Stage stage;
  RecordingHost host;
  // Comes last because members are initialised in the order of their declaration: the stage and
  // the host exist by the time the tables are first asked for.
  TableManager& tables = TheTables();
};

}  // namespace

TEST_F(ContentPackTest, TurnsReadableTablesIntoThoseThatTheClientReads) {
  // The file starts with a UTF-8 byte order mark, which must not become part of the first column's
  // name.
  write("data_bundle/tb_Hole.txt", "\xEF\xBB\xBFHoleNo Par\n101 4\n");
  // The second heading adds a column to rows that are already there, matched by CourseNo, so a
  // wide table can be written in several blocks. Course 7 isn't repeated and keeps 0 for
  // HoleIdX18. A "-" stands for no value, while "" is an empty text. One line ends in CR LF, and
  // its quoted value must not pick up the CR.
  write("data_bundle/tb_Course.txt",
        "# Comments and empty lines are left out.\n"
        "CourseNo  HoleIdX01  BgmBase  # the music\n\n"
        "7         101        \"two words\"\r\n"
        "8         -          \"\"\n"
        "CourseNo  HoleIdX18\n"
        "8         101\n");
  // Names stand for numbers here: PRACTICE is 17 and TOUR_98 is 98. Tour1 isn't given, and the
  // list that the client sees has no gap for it. The tour has to exist in tb_Tour, which is why
  // that table is written as well.
  write("data_bundle/tb_TourList.txt", "ModeIdX Tour2\nPRACTICE TOUR_98\n");
  write("data_bundle/tb_Mode.txt", "ModeIdX\nPRACTICE\n");
  write("data_bundle/tb_Tour.txt", "TourNo WindSpeedMin TourOn\nTOUR_98 0.1 true\n");
  // 3*0.1 is short for three times 0.1, so the list has five values.
  write("data_bundle/FactorModel.txt", "GRAVITY_MPMS 9.8e-6\nTERRAIN_FRICTION 0.3 3*0.1 2\nGUIDE_RATE_MAX 10\n");
  // No table has this name, so the text is packed unchanged.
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
  // The unknown column is reported once, in the heading, and not again for its cells. The row with
  // the wrong Par still counts: its key makes the next row a duplicate, and course 1 may refer to
  // hole 101.
  write("data_bundle/tb_Hole.txt", "HoleNo Par Paar\n101 four 4\n101 4 4\n102 4\n");
  write("data_bundle/tb_Course.txt", "CourseNo HoleIdX01\n1 101\n2 103\n");
  // What a subtype refers to depends on the type beside it. The 5 of GOLD is left alone, but the
  // 1001 of BALL needs tb_ball, which isn't written. That is reported once for the file, with the
  // number of values that refer to it.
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
  // Keys are compared as numbers, which makes +7 the same club as 7.
  write("data_bundle/tb_club.txt", "ClubIdX MaxLevel ClubNameIdX\n7 1 3\n+7 2 3\n");
  // Each IdX is unique here, but the client looks levels up by club and level, and that pair
  // appears twice.
  write("data_bundle/tb_club_status.txt", "IdX ClubIdX Level\n1 7 1\n2 7 2\n3 7 1\n");
  write("data_bundle/tb_Chest.txt", "IdX ChestGrade BonusTourClubCnt\n1 1 0\n2 1 5\n3 1 6\n");
  write("data_bundle/tb_Shot_Balance.txt", "TERRAIN_CLUB_TYPE_MIN TYPE_1W TYPE_1w\nSHOT_TIMER 1 2\n");
  // The name differs from tb_Tip in one capital letter, and that is enough to make it unknown.
  write("data_bundle/tb_tip.txt", "TipIdX\n1\n");
  // A float can hold nan, so it needs its own refusal.
  write("data_bundle/tb_Tour.txt", "TourNo WindSpeedMin\nTOUR_98 nan\n");
  // The last text is cut in two because c is a hexadecimal digit and would otherwise be read as
  // part of \xF6. That byte followed by c is not valid UTF-8. CLUB_NAME_IDX_3 is present, but a
  // club's name is also needed in the form without line break, so tb_club gets a problem too.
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

namespace {

struct Mistake {
  const char* File;
  std::string_view Before, After;  // Before is replaced at its first place in the file
  const char* Problem;
};

// What the check says of the sample content with all these mistakes. Line numbers are left out, as they move with each
// change.
std::vector<std::string> problemsWith(std::span<const Mistake> mistakes) {
  const TemporaryFolder content;
  for (const char* folder : {"bundles", "resources/Sounds"}) {
    // Copying doesn't create the folders above its target, and resources doesn't exist yet. The
    // sounds are copied because the check compares FileName01 with the files.
    std::filesystem::create_directories((content.Path / folder).parent_path());
    std::filesystem::copy(std::filesystem::path("content") / folder, content.Path / folder,
                          std::filesystem::copy_options::recursive);
  }
  // Each round reads the file as the previous ones left it. Several mistakes can therefore share a
  // file, as long as none removes the text that a later one looks for.
  for (const Mistake& mistake : mistakes) {
    const std::string file = mistake.File;
    const auto path =
        content.Path / "bundles/Default" / (file == "string" ? "string_bundle" : "data_bundle") / (file + ".txt");
    std::string text(AsText(ReadFile(path)));
    const std::size_t at = text.find(mistake.Before);
    EXPECT_NE(at, std::string::npos) << mistake.Before;
    // A mistake that no longer matches the sample has already failed the test above; replacing at
    // npos would throw and hide the rest.
    if (at != std::string::npos) text.replace(at, mistake.Before.size(), mistake.After);
    WriteFile(path, AsBytes(text));
  }
  std::vector<std::string> problems = ContentPack(content.Path).Problems;
  for (std::string& one : problems) one = std::regex_replace(one, std::regex("\\.txt:[0-9]+"), ".txt");
  return problems;
}

}  // namespace

TEST_F(ContentPackTest, NamesEachMistakeInTheValuesOfAGame) {
  // All of these go into one copy, so each must cause exactly one problem and not disturb the
  // others. A # put into a line turns the rest of it into a comment: CLUB_MAX_DIST keeps the
  // single value 250, and a level's row vanishes. The problem may appear in another file than the
  // mistake: once the entry fee of a mode is renamed, it is tb_TourList that refers to a fee that
  // doesn't exist. In tb_League, 10 + 80 gives 90 for 100 players.
  const Mistake mistakes[] = {
      {"tb_club_status", "\n1025 ", "\n#", "tb_club_status.txt: club 102 has no level 5"},
      {"tb_club_status", "\n1011 ", "\n#", "tb_club_status.txt: club 101 has no level 1"},
      {"FactorModel", "\nCLUB_MAX_DIST ", "\nCLUB_MAX_DIST 250 #",
       "FactorModel.txt: CLUB_MAX_DIST: there are 1 values for 19 types of clubs"},
      {"tb_Hole", "C01H02               3", "C01H02               7", "tb_Hole.txt: Par: must be 5 or less"},
      {"tb_Hole", "330           345", "360           345", "tb_Hole.txt: DistanceTee1: is above DistanceTee2"},
      {"tb_Hole", "C01H04 ", "-      ", "tb_Hole.txt: HoleSceneFileName: the game needs this value"},
      {"tb_Course", "INGAME_BGM_01", "INGAME_BGM_99", "tb_Course.txt: BgmBase: tb_sound has no INGAME_BGM_99"},
      {"tb_Tour", "1           2           -       2", "1           2           -       4",
       "tb_Tour.txt: TeeIdX: must be 3 or less"},
      {"tb_Tour", "2           1           -       1", "2           -           -       1",
       "tb_Tour.txt: CourseIdX1: the game needs this value"},
      {"tb_Mode", "ONE_VS_ONE                                     2            0",
       "ONE_VS_ONE                                     1            0", "tb_Mode.txt: UserMin: is above UserMax"},
      {"tb_Entry_Fee", "1    ONE_VS_ONE                               TOUR_01                             100",
       "1    ONE_VS_ONE                               TOUR_01                            -100",
       "tb_Entry_Fee.txt: EntryFee: must be 0 or more"},
      {"tb_Entry_Fee", "CLASSIC_ONE_HOLE_PLAY", "PRACTICE             ",
       "tb_TourList.txt: Tour1: tb_Entry_Fee has no such mode and tour"},
      {"tb_club", "driver_2 ", "-        ", "tb_club.txt: ClubResourceId: the game needs this value"},
      {"tb_club", "TYPE_2W              201         1", "TYPE_2W              201         9",
       "tb_club.txt: GradeIdX: must be 3 or less"},
      {"tb_club", "CLUB_SWING_01", "CLUB_SWING_99", "tb_club.txt: SwingSound: tb_sound has no CLUB_SWING_99"},
      {"tb_club_selector", "GREEN                0       0       0       0       0       0       0       1",
       "GREEN                0       0       0       0       0       0       0       0",
       "tb_club_selector.txt: no club for GREEN"},
      {"tb_club_selector", "BUNKER               0       0       0       0       1       1       1       0",
       "BUNKER               0       0       0       0       1       1       1       1",
       "tb_club_selector.txt: TypeLp: putters are for the green"},
      {"tb_Chest", "50      100 ", "150     100 ", "tb_Chest.txt: GoldMin: is above GoldMax"},
      {"tb_Chest", "10800               2", "10800               0", "tb_Chest.txt: OpenPriceConst: must be above 0"},
      {"tb_sound", "home               0.6", "home               6  ", "tb_sound.txt: Volume: must be 1 or less"},
      {"tb_sound", "course_1 ", "course_9 ", "tb_sound.txt: FileName01: there is no file course_9"},
      {"tb_sound", "TITLE_BGM_01", "-           ", "tb_sound.txt: StringName: the game needs this value"},
      {"tb_shop", "1.99\n", "-1.99\n", "tb_shop.txt: PriceValue: must be 0 or more"},
      {"tb_ai_chat", "5/6", "5/17", "tb_ai_chat.txt: PerfectKey: tb_Emoticon has no picture 17"},
      {"tb_package", "GEM                           0         100", "GEM                           0           0",
       "tb_package.txt: ItemValue1: a reward of nothing"},
      {"tb_League", "100         10        90", "100         10        80",
       "tb_League.txt: TotalPlayer: 90 rise, stay and fall"},
      {"tb_Challenge", "1     1001       2    4              6              5              4",
       "1     1001       2    4              4              5              4",
       "tb_Challenge.txt: MaxShotCount2: is above MaxShotCount1"},
      {"FactorModel", "\nBALL_RADIUS ", "\nBALL_RADIUS 0 #", "FactorModel.txt: BALL_RADIUS: must be above 0"},
      {"string", "Dein Rang: {[0]}", "Dein Rang",
       "string.txt: German: NEARPIN_RANK has other places for values than the first language"},
      {"string", "\nNEARPIN_PRIZES                                     Preise", "\nNEARPIN_PRIZES -",
       "string.txt: German: there is no text for NEARPIN_PRIZES"},
      {"tb_ball", "BALL_NAME_RANGE", "BALL_NAME_RONGE", "tb_ball.txt: BallName: string has no BALL_NAME_RONGE"},
      {"tb_Mission", "MISSION_HOLE_IN_PAR                10", "MISSION_HOLE_IN_PAR               ten",
       "tb_Mission.txt: MissionReward: \"ten\" is no number that fits here"},
      {"tb_TourList", "PRACTICE                               TOUR_01",
       "PRACTICE                               77     ", "tb_TourList.txt: Tour1: tb_Tour has no 77"},
  };
  std::vector<std::string> expected;
  for (const Mistake& mistake : mistakes) expected.push_back(mistake.Problem);
  EXPECT_THAT(problemsWith(mistakes), UnorderedElementsAreArray(expected));
}

TEST_F(ContentPackTest, FindsTheSampleContentSoundAndComplete) {
  EXPECT_THAT(ContentPack("content").Problems, IsEmpty());
  // The check above works on the readable files; from here on the tables are read by the client's
  // own code.
  UseSampleContent();
  EXPECT_TRUE(tables.LoadTables());
  // Every row type is read by itself as well, and the file's name tells which one failed.
  EachTableFile([]<class Row>() { EXPECT_TRUE(ReadTable<Row>()) << Row::File; });

  // The tables are complete: every club has all its levels, and every tour can be played.
  for (const auto& [index, club] : *tables.ClubDatas()) {
    for (std::int32_t level = 1; level <= club->MaxLevel; ++level) {
      EXPECT_TRUE(tables.ClubStatusDatas()->TryGetValue(index, level)) << index << " at " << level;
    }
    const auto type = PinewickRTNetClass::CLUB_TYPE(club->ClubTypeIdX);
    // The icon of a type is looked up without its club, so it has to match the resource of the
    // basic club of that type.
    if (club->IsBasicItem()) {
      EXPECT_EQ(ShotBalanceEx::ClubIconName(type), club->ClubResourceId.OrEmpty());
    }
  }
  for (const auto& [number, tour] : *tables.TourDatas()) EXPECT_GT(TbTourEx::GetTournamentHoleNum(*tour), 0) << number;
  for (const Enumerator& category : Enumerators<PinewickCommon::ShopCategory>()) {
    // The value 0 is passed over; every other category needs at least one item.
    if (category.Value == 0) continue;
    const auto* items = tables.ShopDatas()->TryGetCatetoryValue(PinewickCommon::ShopCategory(category.Value));
    EXPECT_TRUE(items && !items->empty()) << category.Name;
  }
}

TEST_F(ContentPackTest, BringsTheTextsOfAllLanguages) {
  write("string_bundle/string.txt",
        "Key English German\nTEE \"Back tee\" \"Hinterer Abschlag\"\nPAR Par -\nHOLE \"A\thole\" Loch\n");
  // The problems aren't compared, since the "-" for PAR is one itself. The bundle is made all the
  // same.
  pack();
  Localization texts;
  texts.Import(AsText(*Bundle::Service::Instance().TryLoadAsset("Default/string_bundle/string.txt")));
  // Before a language is chosen, the first column answers.
  EXPECT_EQ(texts.Translation("TEE"), "Back tee");
  EXPECT_TRUE(texts.SetLanguage("German"));
  EXPECT_EQ(texts.Translation("TEE"), "Hinterer Abschlag");
  // A text that German lacks is not replaced by the English one.
  EXPECT_EQ(texts.Translation("PAR"), std::nullopt);
  EXPECT_EQ(texts.Translation("HOLE"), "Loch") << "a TAB in a text separates nothing";
}
