#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "battle/BattleServerHand.hpp"
#include "battle/PacketProxy.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "match/MatchManager.hpp"
#include "match/MissingCourse.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "support/Lobby.hpp"
#include "support/PatchServerAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/rows/Tours.hpp"
#include "tables/text/PatchPack.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

// A match on a course that this device lacks, while the lobby downloads others.
class CourseOfAMatch : public testing::Test {
 public:
  CourseOfAMatch() {
    for (const ZipFile& file : PatchPack("content").Files) server.Files[file.Name] = file.Data;
    UseSampleContent();
    stage.Add<GlobalConfig>().PatchServer.Address = PatchServerAtHand::Address;
    lobby = TheModels().SafeResolve<TourPatchModel>();
  }

  void AgreeToDownload() {
    stage.Frames(20);
    popups.mCanvas->Object().First<YesNoPopup>()->yesButton->Tap();
  }
  void AwaitEndOf(const RoutineHandle& fetching) {
    for (int frame = 0; frame < 100 && fetching.IsRunning(); ++frame) stage.Frames();
  }

  const RecordingHost host;
  PatchServerAtHand server;
  Stage stage;
  PopupManager& popups = stage.Make<PopupManager>();
  Ptr<TourPatchModel> lobby;
};

// Who accepts an invitation in the middle of a download gets the course of that match first.
TEST_F(CourseOfAMatch, EndsTheDownloadOfTheLobby) {
  const Ptr<golf::TbTour> tour = TheTables().TourDatas.Find(2);
  const auto shorter = Ptr<golf::TbTour>::Make(*tour);
  shorter->CourseIdX1 = 1;                // built in
  for (int hole = 0; hole < 6; ++hole) {  // the tour of the match has many courses, and the wanted one is the last
    const std::int32_t index = TbCourseEx::GetHoleIndexes(*TheTables().CourseDatas.Find(2))[std::size_t(hole)];
    TheTables().HoleDatas.Find(index)->HoleSceneFileName = "C9" + std::to_string(hole) + "H01";
  }
  lobby->Patch(shorter);
  AgreeToDownload();
  ASSERT_TRUE(lobby->IsPatchingValue());

  MissingCourse missing;
  const RoutineHandle fetching = popups.StartRoutine(missing.Fetch(tour, "C02H09"));
  AwaitEndOf(fetching);
  EXPECT_TRUE(Bundle::Service::Instance().HasScene("C02H09")) << "or the player is taken out of the match";
  EXPECT_FALSE(lobby->IsPatchingValue()) << "or no other tour could be downloaded any more";
}

// Who comes back into his match by way of home can tap 'Play' on another tour there.
TEST_F(CourseOfAMatch, ComesBeforeWhatTheLobbyDownloadsNext) {
  MissingCourse missing;
  const RoutineHandle fetching = popups.StartRoutine(missing.Fetch(TheTables().TourDatas.Find(2), "C02H09"));
  lobby->Cancel();
  lobby->Patch(TheTables().TourDatas.Find(3));
  AgreeToDownload();
  AwaitEndOf(fetching);
  EXPECT_FALSE(fetching.IsRunning()) << "or the player stays at home, and no match begins any more";
  EXPECT_TRUE(Bundle::Service::Instance().HasScene("C02H09"));
}

// To the server a line that just ends is a lost one, and it leads the player back into the match, to the same question.
TEST(MissingCourse, IsDeclinedOnlyWhenTheServerKnowsThatThePlayerLeaves) {
  using namespace PinewickRTNetClass;
  Lobby lobby;
  BattleServerHand server;
  BattleClient& line = BattleClient::Instance();
  lobby.stage.Add<GlobalConfig>().PatchServer.Address.clear();  // so that the download fails
  PopupManager& popups = lobby.stage.Make<PopupManager>();
  lobby.stage.Add<golf::PacketProxy>();
  SceneObject::Create("scenes").Add<SceneControler>().SetEnabled(false);
  MatchManager& match = TheMatch();
  match.Initialize();
  line.Match("battle.example", 7000, 2, 0, 0, Number(PinewickCommon::ZRGameMode::ONE_VS_ONE), 77, 0, 0, 0);
  lobby.stage.Seconds(0.6f);
  server.Last().Open();
  match.roomInfo = Ptr<RsGameRoomInfo>::Make();
  match.roomInfo->byGameMode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  match.roomInfo->HoleNo = 2001;
  match.roomInfo->Round = 2;
  match.tourIdx = 2;
  match.DoOnReceiveStartGame();
  lobby.stage.Seconds(2);
  server.Heard();

  popups.mCanvas->Object().First<YesNoPopup>()->noButton->Tap();
  lobby.stage.Frames(4);
  EXPECT_EQ(server.HeardIds(), std::to_string(Number(RqLeaveGameRoom::Id)));
  EXPECT_TRUE(line.IsEnabled());
  server.Say<RsLeaveGameRoom>();
  lobby.stage.Frames(4);
  EXPECT_FALSE(line.IsEnabled());
}
