/*
 * Plays the part of the device towards BGWebClient by sending it named messages whose text is a
 * list of fields parted by commas. The client turns them into events or callbacks, and the tests
 * note these in one list to compare content and order. Requests to the web go to HandDrivenHttp,
 * where they can be counted.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "downloads/BGWebClient.hpp"
#include "engine/text/Text.hpp"
#include "sdk/WebClient.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using Norvik::BGWebClient;
using testing::ElementsAre;

namespace {

class BGWebClientTest : public testing::Test {
 protected:
  // Runs a frame after the message, so that whatever it causes has been heard before the next
  // step.
  void send(const std::string& operation, const std::string& text) {
    stage.runtime.Send("BGWebClient", operation, text);
    stage.Frames();
  }

  RecordingLog log;
  RecordingHost host;
  Stage stage;
  HandDrivenHttp http;
  BGWebClient& client = BGWebClient::GetInstance();
  std::vector<std::string> heard;
  // Declared last and so destroyed first, before the list into which the handlers write.
  Subscriptions events;
};

}  // namespace

TEST_F(BGWebClientTest, TellsWhatTheDeviceReports) {
  events += client.DownloadFileCompleted.Subscribe(
      [this](const auto& url, auto code) { heard.push_back(url + " " + EnumName(code)); });
  events += client.DownloadProgressChanged.Subscribe([this](const auto& url, auto written, auto expected) {
    heard.push_back(FormatText("{0} {1} of {2}", url, written, expected));
  });
  events += client.InternaetReachabilityChanged.Subscribe(
      [this](bool reachable) { heard.push_back(reachable ? "online" : "offline"); });
  send("NativeDownloadProgressChanged", "a,1,2");
  // This lacks a field; further down, 7 is no known code and the last message has none. None of
  // the three may raise an event.
  send("NativeDownloadProgressChanged", "a,1");
  send("NativeAsyncCompleted", "a,0");
  send("NativeAsyncCompleted", "a,7");
  send("NativeAsyncCompleted", "a,");
  // No message tells of this: the client has to notice the change while frames run.
  host.Facts.Internet = InternetReach::None;
  stage.Frames(2);
  host.Facts.Internet = InternetReach::Carrier;
  stage.Frames(2);
  EXPECT_THAT(heard, ElementsAre("a 1 of 2", "a Completed", "offline", "online"));
  EXPECT_EQ(log.Lines.size(), 2u);
}

TEST_F(BGWebClientTest, CountsFailuresOnceAnHour) {
  Norvik::WebClient::GetInstance("http://common/");
  // The time passes in a frame of its own and earlier calls are cleared, so the count covers this
  // one failure.
  const auto sentAfter = [&](float seconds) {
    stage.runtime.Frame(TimeSpan::FromSeconds(seconds));
    http.Calls.clear();
    send("NativeAsyncCompleted", "a,2,CopyFailed: /some/file");
    stage.Frames(2);
    return http.Calls.size();
  };
  EXPECT_EQ(sentAfter(0), 1u);
  // 3500 seconds after the first report is within the hour; 200 more make 3700, and a report goes
  // out again.
  EXPECT_EQ(sentAfter(3500), 0u);
  EXPECT_EQ(sentAfter(200), 1u);
}

TEST_F(BGWebClientTest, LearnsWhereTheExpansionFileIsWithoutLoggingTheRightToIt) {
  const auto note = [this](const std::vector<BGWebClient::ExpansionFile>& files) {
    heard.push_back(std::to_string(files.size()));
    for (const auto& file : files) heard.push_back(FormatText("{0} {1} {2}", file.Name, file.Size, file.Address));
  };
  client.GetOBBDownloadInfo("key", "http://given/", note);
  client.GetOBBDownloadInfo("key", "", note);
  send("OBBInfo", "1,main.obb,1000,http://store/a?token=secret");
  // Announces two files but describes one, and must add nothing to what was heard.
  send("OBBInfo", "2,main.obb,1000,http://store/a");
  EXPECT_THAT(heard, ElementsAre("0", "0", "1", "main.obb 1000 http://store/a?token=secret"));
  // The listener needs the whole address with its token; the log must not show it.
  for (const std::string& line : log.Lines) EXPECT_EQ(line.find("secret"), std::string::npos);
}
