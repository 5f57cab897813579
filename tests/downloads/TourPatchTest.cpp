/*
 * Follows the download of a tour's courses from the list to the end, as the player and the waiting
 * parts of the game see it. TourPatchModel fetches the list, asks through a popup if something is
 * missing, downloads the courses, and then raises WhenAllComplete or OnPopupCancel. The fixture
 * notes these as "new", "known" or "cancelled", so a test can check that an attempt ends once and
 * in the right way. The last test covers the recorder that remembers tours by number.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "downloads/CourseBundleDownloadRecorder.hpp"
#include "downloads/TourPatchModel.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "support/PatchServerAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "tables/text/PatchPack.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using testing::ElementsAre;

namespace {

class TourPatchTest : public testing::Test {
 protected:
  TourPatchTest() {
    // Comes first, because the tour below is read from these tables.
    UseSampleContent();
    stage.Add<GlobalConfig>().PatchServer.Address = PatchServerAtHand::Address;
    // Built once for the whole run. Each test gets its own copy of the files and may erase some
    // without harm to the next.
    static const PatchPack pack("content");
    for (const ZipFile& file : pack.Files) server.Files[file.Name] = file.Data;
    // A copy of row 2, so the changes below don't reach the table.
    tour = Ptr<golf::TbTour>::Make(*FindRow(*TheTables().TourDatas(), 2));
    // The tour's second course is built in, and its third one is the first again.
    tour->CourseIdX2 = 1;
    tour->CourseIdX3 = 2;
    model = Ptr<TourPatchModel>::Make();
    // A size of zero means that nothing had to be fetched.
    events +=
        model->WhenAllComplete.Subscribe([this] { heard.push_back(model->TotalDownloadSize() > 0 ? "new" : "known"); });
    events += model->OnPopupCancel.Subscribe([this] { heard.push_back("cancelled"); });
  }

  template <class Popup>
  Ref<Popup> patch() {
    // Set anew each time, because the model puts it back to 0 when an attempt is over.
    model->SentTourNo = 2;
    model->Patch(tour);
    stage.Frames(20);
    // Empty when no popup of this type came up within the 20 frames.
    return popups.mCanvas->Object().First<Popup>();
  }

  RecordingLog log;
  RecordingHost host;
  PatchServerAtHand server;
  Stage stage;
  PopupManager& popups = stage.Make<PopupManager>();
  Ptr<golf::TbTour> tour;
  Ptr<TourPatchModel> model;
  std::vector<std::string> heard;
  Subscriptions events;
};

}  // namespace

TEST_F(TourPatchTest, DownloadsTheCoursesOfATourIfThePlayerAgrees) {
  // After a refusal no course may have been requested, just the list.
  patch<YesNoPopup>()->noButton->Tap();
  stage.Frames(20);
  EXPECT_THAT(server.TakeAsked(), ElementsAre("tour02Patch.bin"));
  EXPECT_EQ(model->SentTourNo, 0);

  patch<YesNoPopup>()->yesButton->Tap();
  EXPECT_TRUE(model->IsPatchingValue()) << "or a match would begin in the middle of it";
  stage.Frames(40);
  // The order and further requests are left open; these four must be among them.
  EXPECT_THAT(server.TakeAsked(), testing::IsSupersetOf({"tour02Patch.bin", "c02h01", "c02h03", "C02"}));
  // All courses are in the cache by now, so there is nothing to ask about.
  EXPECT_FALSE(patch<YesNoPopup>());
  EXPECT_THAT(heard, ElementsAre("cancelled", "new", "known"));
  EXPECT_FALSE(model->IsPatchingValue());
  EXPECT_EQ(model->CurrentDownloadingTourNo(), 2);
  // Loading a scene from the tour shows that the bundles are usable and not merely downloaded.
  popups.StartRoutine(Bundle::Service::Instance().LoadSceneAsync("C02H03", SceneMode::Added));
  stage.Frames(10);
  EXPECT_TRUE(SceneObject::Find("HolePreset"));
  EXPECT_EQ(model->SentTourNo, 0);
}

// Who taps 'Play' again while nothing seems to happen has asked for the list twice, and gets it twice.
TEST_F(TourPatchTest, AsksThePlayerOnceThoughTheListComesTwice) {
  const Ref<YesNoPopup> question = patch<YesNoPopup>();
  const std::string list = TourPatchModel::MakeTourString(2);
  // Fetches the list a second time by hand, so that it arrives while the question is still open.
  server.downloads(PatchServerAtHand::Address + ("Android/" + list),
                   Norvik::AssetBundleUtility::GetAssetBundlesPath() / list, "", 0);
  stage.Frames(20);
  EXPECT_EQ(popups.mCanvas->Object().All<YesNoPopup>().size(), 1U);
  question->yesButton->Tap();
  stage.Frames(40);
  EXPECT_THAT(heard, ElementsAre("new"));
}

// The match for which courses are fetched may be left in the middle of that, and the next one lack others.
TEST_F(TourPatchTest, EndsWithWhoeverHasWaitedForIt) {
  // This model is let go at the end of the statement, with its patch just begun. The fixture's
  // model must still get through.
  Ptr<TourPatchModel>::Make()->Patch(tour);
  patch<YesNoPopup>()->yesButton->Tap();
  stage.Frames(40);
  EXPECT_THAT(heard, ElementsAre("new"));
}

TEST_F(TourPatchTest, TellsOfAFailureAndOfAMatchThatBegins) {
  // Not even the list can be had, so a message comes up in place of the question.
  server.Files.clear();
  EXPECT_TRUE(patch<PinewickPopup::ConfirmPopup>());
  EXPECT_THAT(heard, ElementsAre("cancelled"));  // otherwise the buttons that wait for the download would stay off
  EXPECT_EQ(model->SentTourNo, 0);
  model->SentTourNo = 2;
  // The end of a request to begin a match clears the number, even without an answer.
  TheNetwork().WhenRequestEnded.Raise({Ptr<PinewickGame::BattleConnectReq>::Make(), nullptr});
  EXPECT_EQ(model->SentTourNo, 0);
  // Numbers have at least two digits: 2 gives "tour02" and 101 stays whole.
  EXPECT_EQ(TourPatchModel::MakeTourString(101), "tour101Patch.bin");
}

TEST_F(TourPatchTest, IsOverWhenOneFileFailsThoughOthersStillCome) {
  // The list still names this course, so its download is bound to fail.
  server.Files.erase("c02h01");
  patch<YesNoPopup>()->yesButton->Tap();
  stage.Frames(20);
  EXPECT_THAT(heard, ElementsAre("cancelled"));
  const std::string other = PatchServerAtHand::Address + std::string("Android/c02h03");
  // A late message about a file that is still under way must not make the model look busy again.
  Runtime::Current().Send("BGWebClient", "NativeDownloadProgressChanged", other + ",10,20");
  stage.Frames(2);
  EXPECT_FALSE(model->IsPatchingValue()) << "or nothing else could be played any more";
}

TEST(CourseBundleDownloadRecorder, KeepsTheNumbersOfTours) {
  const RecordingHost host;
  const Stage stage;
  CourseBundleDownloadRecorder& recorder = CourseBundleDownloadRecorder::Instance();
  for (const std::int32_t tour : {12, 7, 100}) EXPECT_TRUE(recorder.Add(tour));
  // A tour that is already recorded is refused and, as the list below shows, counted once.
  EXPECT_FALSE(recorder.Add(7));
  // The order is by name and not by time of adding, with 7 written as c07. Tour 100 is not among
  // these, and the last check shows that Clear leaves it in place.
  EXPECT_THAT(recorder.GetCourses(),
              ElementsAre(CourseBundleDownloadRecorder::Data{"c07", 1}, CourseBundleDownloadRecorder::Data{"c12", 1}));
  recorder.Clear();
  EXPECT_FALSE(recorder.IsContain(7));
  EXPECT_TRUE(recorder.IsContain("c100"));
}
