/*
 * Checks what a player is told about a hole: the panel with course, hole and par, the preview
 * picture with its tee mark, the course a hole belongs to and the prize after a tie. The fixture
 * sets up small tables, English texts and one picture before each test, and the expected names
 * follow from those rows. The panel test fills the match's room info, raises the change event and
 * lets frames pass before it looks. The prize test stands apart from the fixture and sends betting
 * answers through the match instead.
 */
#include <gtest/gtest.h>

#include "engine/text/Localization.hpp"
#include "engine/ui/DrawnPicture.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "support/MatchPlayers.hpp"
#include "support/SampleContent.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/Tours.hpp"

namespace {

struct HoleInfoTest : testing::Test {
  TableFiles files;

  HoleInfoTest() {
    golf::TbHole hole;
    hole.HoleNo = 3018;
    hole.Par = 4;
    hole.HolePreviewImageName = "h18";
    files.PutRows<golf::TbHole>({{3018, hole}, {7001, hole}});
    golf::TbCourse other, course;
    other.HoleIdX01 = 7001;
    course.HoleIdX01 = 3018;
    course.CourseNameIdX = 5;
    files.PutRows<golf::TbCourse>({{2, other}, {3, course}});
    // Tour 1 plays from tee 1 and tour 2 from tee 3. No tee list below has more than two places,
    // so tour 2 asks for a place that isn't there.
    golf::TbTour first, second;
    first.TeeIdX = 1;
    second.TeeIdX = 3;
    files.PutRows<golf::TbTour>({{1, first}, {2, second}});
    Host<Localization>().Import("Key\tEnglish\nCOMMON_HOLE\tHole\nCOMMON_PAR\tPar\nHOME_COURSE_NAME5\tPine Ridge\n");
    Host<Assets>().AddResource("Background/Course/c03/preview/h18", Bytes("picture"));
  }
};

}  // namespace

TEST_F(HoleInfoTest, TellsOfTheHoleAsSoonAsTheRoomIsKnown) {
  HoleInfoAndMiniMap& panel = files.OnStage.Make<HoleInfoAndMiniMap>();
  panel.tee->dataObject.holeList = {{3018, 0.5f, {{40, -20}}}};
  EXPECT_FALSE(panel.root->IsActive());

  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  match.roomInfo->HoleNo = match.holeIdx = 3018;
  match.roomInfo->CourseNo = 3;
  match.roomInfo->byTourType = PinewickCommon::ZRTourType::TUTORIAL;
  // No tour row has the number 98, yet the tutorial still has to show its mark, at the first place
  // in the list.
  match.tourIdx = 98;
  match.WhenRoomInfoChanged.Raise(match.roomInfo);
  // The panel opens on the third frame after the event, so two frames must leave it closed.
  files.OnStage.Frames(2);
  EXPECT_FALSE(panel.root->IsActive());
  files.OnStage.Frames(1);
  EXPECT_TRUE(panel.root->IsActive());
  EXPECT_EQ(panel.courseNameLocal->Text(), "Pine Ridge");
  EXPECT_EQ(panel.holeInfo->Text(), "Hole 18 / <color=#ffee2e>Par 4</color>");
  EXPECT_EQ(panel.prewView->Sprite.Name, "h18");
  EXPECT_TRUE(panel.prewView->IsActive() && panel.tee->pin->IsActive());
  EXPECT_EQ(panel.tee->pin->Rect().AnchoredPosition(), (Vector2{40, -20}));
  EXPECT_EQ(panel.tee->pin->Object().LocalScale().x, 0.5f);

  // Hiding empties the text and switches off the root and the picture by their own flags. Showing
  // it again needs no new room event.
  panel.SetActive(false);
  EXPECT_EQ(panel.holeInfo->Text(), "");
  EXPECT_FALSE(panel.root->IsActiveSelf() || panel.prewView->Object().IsActiveSelf());
  panel.SetActive(true);
  EXPECT_TRUE(panel.root->IsActive());
}

TEST_F(HoleInfoTest, APictureComesFromTheProgramOrFromItsBundle) {
  const golf::TbHole& hole = *TheTables().HoleDatas()->At(3018);
  const auto picture = [&](std::int32_t tour) { return HoleInfoAndMiniMap::GetHolePreviewSprite(hole, 3, tour).Name; };
  // Tour 1 finds the picture among the built-in resources. Tour 2 gets an empty sprite until a
  // bundle named h18 is there.
  EXPECT_EQ(picture(1), "h18");
  EXPECT_EQ(picture(2), "");
  PutBundles(std::vector{BundleOf("h18", {{"h18.png", Bytes("picture")}}), ManifestOf({{"h18"}})});
  EXPECT_EQ(picture(2), "h18");
}

TEST_F(HoleInfoTest, ATeeWithoutAPlaceIsNotMarked) {
  HolePreviewTeePosView& tee = files.OnStage.Make<HolePreviewTeePosView>();
  // A scale of 0 counts as no scale given, so the mark is drawn at 1.
  tee.dataObject.holeList = {{3018, 0, {{1, 1}, {2, 2}}}};
  tee.SetTourAndHole(1, 3018);
  EXPECT_TRUE(tee.pin->IsActive());
  EXPECT_EQ(tee.pin->Object().LocalScale().x, 1);
  for (const auto& [tour, hole] : {std::pair{2, 3018}, {1, 3017}, {0, 3018}}) {
    // The mark is switched on before each bad pair, so the check proves that it goes off and
    // wasn't merely off already.
    tee.SetTourAndHole(1, 3018);
    tee.SetTourAndHole(tour, hole);
    EXPECT_FALSE(tee.pin->IsActive()) << tour << ", " << hole;
  }
}

TEST_F(HoleInfoTest, TheMarkStaysOnItsTeeWhenThePictureChangesItsSize) {
  // The place comes from the picture's own spot here, as no tee list is filled. The spot counts
  // from the bottom left and the anchor from the top left: 0.5 * 200 = 100 across and (1 - 0.25) *
  // 320 = 240 down, halved at scale 0.5.
  DrawnPicture::Read("h18", AsBytes("picture 200 320\nspot 0.5 0.25\n"));
  HolePreviewTeePosView& tee = files.OnStage.Make<HolePreviewTeePosView>();
  tee.SetTourAndHole(1, 3018);
  for (const float scale : {0.5f, 1.0f}) {
    Layout::Place(tee.Object(), FormatText("center 0 0 {0} {1}", 200 * scale, 320 * scale));
    Layout::Arrange();
    EXPECT_EQ(tee.pin->Rect().AnchoredPosition(), (Vector2{100, -240} * scale));
  }
}

TEST_F(HoleInfoTest, FindsTheCourseOfAHole) {
  // Hole 7001 belongs to course 2, so the table decides and not the leading digit. 3017 and 999
  // are in no row and give 0, while 9901 gives 99 without a row.
  for (const auto& [hole, course] : {std::pair{3018, 3}, {7001, 2}, {3017, 0}, {999, 0}, {9901, 99}}) {
    EXPECT_EQ(MatchManager::GetCourseIdxFromHoleNo(hole), course) << hole;
  }
}

TEST(CourseInfo, TellsWhatThoseWhoHaveTiedPlayFor) {
  using PinewickCommon::ZRGameMode;
  struct Case {
    ZRGameMode Mode;
    std::int64_t Rivals;
    std::size_t Others;
    bool IsDoubled;
    std::int32_t Prize;  // when each player pays 100 gold
  };
  // Two stakes of 100 make 200, or 400 once doubled. Two tied players with two others gone play
  // for 360, less than the 400 of four who are all tied.
  for (const Case& one : {Case{ZRGameMode::ONE_VS_ONE, 2, 0, false, 200}, Case{ZRGameMode::ONE_VS_ONE, 2, 0, true, 400},
                          Case{ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 2, 2, false, 360},
                          Case{ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 4, 0, false, 400}}) {
    Stage stage;
    UseSampleContent();
    MatchManager& match = TheMatch();
    match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = one.Mode;
    match.roomInfo->byTourType = PinewickCommon::ZRTourType::TOUR_01;
    match.roomInfo->byCreateMode = PinewickRTNetClass::ZRCreateMode::NEAR_PIN;
    // Only the number of those who have left is set; the entries themselves stay default.
    match.roomInfo->LeavePlayers.Emplace().resize(one.Others);
    match.tourIdx = 1;
    auto& rivals = match.roomInfo->GameStartPlayersForNearpin.Emplace();
    for (std::int64_t player = 1; player <= one.Rivals; ++player) {
      EnterPlayer(player);
      rivals.push_back(player);
      const auto answer = Ptr<PinewickRTNetClass::RsUserBetting>::Make();
      answer->UID = player;
      // The stake is doubled when the answers carry 0; with 1 it stays as it was.
      answer->retCode = one.IsDoubled ? 0 : 1;
      match.RecievePacket(answer);
    }
    match.ProcessPacket();
    EXPECT_EQ(UiInGameCourseInfo::Prize(), one.Prize);
  }
}
