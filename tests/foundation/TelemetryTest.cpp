/*
 * Checks the reports that the client sends about itself, down to the exact address and JSON text.
 * The HTTP layer is driven by hand and records the calls, and sent reads and empties that record,
 * so each comparison covers only what came after the one before. The logger needs an address
 * before it sends anything.
 */
#include <gtest/gtest.h>

#include "foundation/GolfClientLogger.hpp"
#include "foundation/LoadingTimeSender.hpp"
#include "foundation/LocalPlayer.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using PinewickLog::GolfClientLogger;

namespace {

class Telemetry : public testing::Test {
 protected:
  // Address and body of all reports since the last call.
  std::string sent() {
    std::string all;
    // The exchange leaves an empty list behind, so no report is seen twice.
    for (const auto& call : std::exchange(http.Calls, {})) {
      all += call->Request.Url + " " + std::string(AsText(call->Request.Body));
    }
    return all;
  }

  RecordingHost host;
  Stage stage;
  HandDrivenHttp http;
};

}  // namespace

TEST_F(Telemetry, SendsRecordsAsJsonOnceTheServerIsKnown) {
  GolfClientLogger::LogKeyValueCount("HomeLoaded");
  GolfClientLogger::Initialize("");
  GolfClientLogger::LogKeyValueCount("HomeLoaded");
  EXPECT_EQ(sent(), "");

  // The records logged before there was an address are dropped, not kept for later, since only one
  // report follows.
  GolfClientLogger::Initialize("http://log/api/");
  GolfClientLogger::LogKeyValueCount("HomeLoaded");
  EXPECT_EQ(http.Last().Request.ContentType, "application/json");
  EXPECT_EQ(sent(),
            "http://log/api/c.stream.keyValue "
            R"({"LogId":2,"LogSubId":0,"Version":0,"ContextId":"","Key":"HomeLoaded"})");

  LocalPlayer::Instance().UID = 42;
  // This address lacks the closing slash, and the expected URL has no api part.
  GolfClientLogger::Initialize("http://log/api");
  // Quotes and the line break must be escaped. The byte FF is not valid UTF-8 and has to become
  // the replacement character, or the JSON would be unreadable.
  GolfClientLogger::WebLog(PinewickLog::ClientExceptionLog("a \"quoted\"\n\xFFtext"));
  EXPECT_EQ(sent(),
            "http://log/c.storage.NetClientException "
            R"({"LogId":11,"LogSubId":0,"Version":0,"ContextId":"","PlayerId":42,"NickName":"",)"
            "\"Message\":\"a \\\"quoted\\\"\\n\uFFFDtext\",\"CallStack\":\"\"}");
  GolfClientLogger::Initialize("http://log");
  GolfClientLogger::WebLog("FPS", DeviceInfo());
  // The 25 characters are the address and the space after it. The body describes the device and is
  // not compared.
  EXPECT_EQ(sent().substr(0, 25), "http://log/c.storage.FPS ");
}

TEST_F(Telemetry, SendsNoTagAgainThatWasRefused) {
  GolfClientLogger::Initialize("http://log/");
  GolfClientLogger::WebLog(DeviceInfo());
  http.Last().Answer({}, 404);
  stage.Frames(2);
  // Throws away the refused report so that the next check sees only newer ones.
  sent();
  GolfClientLogger::WebLog(DeviceInfo());
  EXPECT_EQ(sent(), "");
  // The refusal holds for the one tag, and other records still go out.
  GolfClientLogger::LogKeyValueCount("HomeLoaded");
  EXPECT_NE(sent(), "");
}

TEST_F(Telemetry, ReportsSlowLoadingAndMismatches) {
  GolfClientLogger::Initialize("http://log/");
  PinewickRTNetClass::RsGameRoomInfo room;
  room.ContextId = "match-7";
  room.Round = 2;
  room.byCreateMode = PinewickRTNetClass::ZRCreateMode::WITH_FRIEND;

  LoadingTimeSender::DoOnReceiveStartGame();
  // One millisecond below the limit brings no report, while exactly 20,000 does.
  Time::Pass(TimeSpan::FromMilliseconds(19'999));
  LoadingTimeSender::DoOnLoadingDone(&room);
  EXPECT_EQ(sent(), "");

  LoadingTimeSender::DoOnReceiveStartGame();
  Time::Pass(TimeSpan::FromMilliseconds(20'000));
  LoadingTimeSender::DoOnLoadingDone(&room);
  EXPECT_EQ(sent(),
            "http://log/c.storage.LoadingTime "
            R"({"LogId":10,"LogSubId":0,"Version":0,"ContextId":"match-7","VersionSting":"1.0.0","DeviceModel":"PC",)"
            R"("GraphicsDeviceName":"","SceneName":"","SpendTimeMs":20000,"Uid":0,"Round":2,"CreateMode":2})");

  // Two starts in a row and an end without a room bring a report with Version 4003. It still
  // carries match-7, the ContextId of the room passed earlier.
  LoadingTimeSender::DoOnReceiveStartGame();
  LoadingTimeSender::DoOnReceiveStartGame();
  LoadingTimeSender::DoOnLoadingDone(nullptr);
  EXPECT_NE(sent().find(R"("Version":4003,"ContextId":"match-7",)"), std::string::npos);
}
