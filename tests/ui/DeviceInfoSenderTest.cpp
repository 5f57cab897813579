/*
 * Checks which devices have their frame rate measured and what is reported. The sender destroys
 * itself when there is nothing to measure, and the tests use that as its answer. The tables hold
 * one known device and no chipsets.
 */
#include <gtest/gtest.h>

#include "foundation/GolfClientLogger.hpp"
#include "support/HandDrivenHttp.hpp"
#include "tables/TableFiles.hpp"
#include "tables/rows/AllRows.hpp"
#include "ui/DeviceInfoSender.hpp"

namespace {

struct DeviceInfoSenderTest : testing::Test {
  DeviceInfoSenderTest() {
    PinewickLog::GolfClientLogger::Initialize("http://log/");
    golf::TbDeviceOption known;
    known.Device = "Known";
    TableFile<golf::TbDeviceOption> devices;
    devices.Add("Known", Ptr<golf::TbDeviceOption>::Make(known));
    files.Put<golf::TbDeviceOption>(devices);
    files.Put<golf::TbChipsetOption>({});
  }
  // The facts must be set before the component is added, as it decides during Add whether to stay.
  bool isMeasured(const char* model, const char* graphics) {
    Host<DeviceFacts>().Model = model;
    Host<DeviceFacts>().GraphicsDeviceVersion = graphics;
    return !files.OnStage.Add<DeviceInfoSender>().IsDestroyed();
  }

  TableFiles files;
  HandDrivenHttp http;
};

}  // namespace

TEST_F(DeviceInfoSenderTest, MeasuresOnlyDevicesThatTheTablesDontKnow) {
  EXPECT_FALSE(isMeasured("Other", "OpenGL ES 3.0"));  // there is no component that counts frames
  files.OnStage.Add<FPSCounter>();
  EXPECT_TRUE(isMeasured("Known", "OpenGL ES 3.0"));
  EXPECT_FALSE(isMeasured("Known", "OpenGL ES 3.2 V@1"));
  EXPECT_TRUE(isMeasured("Other", "OpenGL ES 3.2 V@1"));
}

TEST_F(DeviceInfoSenderTest, ReportsOnceWhatItSawAfterTheFirstSecond) {
  Stage& stage = files.OnStage;
  FPSCounter& counter = stage.Add<FPSCounter>();
  stage.Seconds(1);
  EXPECT_EQ(counter.FramesPerSec, 50);
  // The real counter is stopped so that it can't overwrite the rates set below.
  counter.SetEnabled(false);
  counter.StopRoutines();

  const Ref<DeviceInfoSender> sender = stage.Add<DeviceInfoSender>();
  stage.Seconds(0.5f);
  // Sends nothing, or there would be two calls at the end.
  sender->SetActive(false);  // it is too early to have measured anything
  sender->SetActive(true);
  stage.Seconds(1);
  for (const int fps : {60, 30, 45}) {
    counter.FramesPerSec = fps;
    stage.Frames();
  }
  sender->SetActive(false);
  ASSERT_EQ(http.Calls.size(), 1u);
  EXPECT_EQ(http.Last().Request.Url, "http://log/c.storage.FPS");
  // The average is (60 + 30 + 45) / 3 = 45. The 50 seen during the first second is left out; with
  // it the average would be higher.
  EXPECT_NE(AsText(http.Last().Request.Body).find(R"("MinFps":30,"AvgFps":45,"MaxFps":60)"), std::string::npos);
  EXPECT_FALSE(sender);
}
