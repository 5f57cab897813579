/*
 * Films replays through the device's recording service. InitRecord moves from NOT_INIT over
 * PRCESS_INIT to END_INIT, which is reached only when the service answers; until then
 * StartRecording refuses. Exceptions at initialising and starting are reported, not passed to the
 * caller.
 */
#include "match/VideoRecordManager.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "match/CriticalError.hpp"
#include "sdk/ScreenRecording.hpp"

namespace golf {

static ScreenRecording& service() { return Host<ScreenRecording>(); }

void VideoRecordManager::Initialise() {
  // A second call does nothing, so there is one subscription and one request to the service.
  if (InitRecord != INIT_STATE::NOT_INIT) return;
  InitRecord = INIT_STATE::PRCESS_INIT;
  // Subscribed before the service is started, so that a failure during the start is heard too.
  _failed = service().Failed.Subscribe([this] { onFailed(); });
  try {
    service().Initialise([this](bool works) {
      InitRecord = INIT_STATE::END_INIT;
      _enableRecodrd = works;
    });
  } catch (const std::exception& error) {
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::VIDEO_RECORD_INIT_EXCEPTION, nullptr, "", &error);
  }
}

bool VideoRecordManager::CanRecord() const {
  // The service is asked again at each call, besides the answer kept from the start.
  return InitRecord == INIT_STATE::END_INIT && _enableRecodrd && service().IsAvailable();
}

bool VideoRecordManager::StartRecording() {
  if (!CanRecord()) return false;
  try {
    service().Start();
    return true;
  } catch (const std::exception& error) {
    const DeviceFacts& device = Host<DeviceFacts>();
    CriticalError::SendErrorStackTrace(
        CriticalError::ErrorType::REPLAY_PLAY_FAIL, nullptr,
        FormatText("Replay Record Fail Device:{0} os:{1}", device.Model, device.OperatingSystem), &error);
    return false;
  }
}

void VideoRecordManager::StopRecording() { service().Stop(); }
void VideoRecordManager::DiscardRecording() { service().Discard(); }
void VideoRecordManager::Save(std::function<void(Maybe<std::string>)> done) { service().Save(std::move(done)); }
void VideoRecordManager::Share() { service().Share(); }

void VideoRecordManager::onFailed() {
  // The film is stopped and thrown away before the listeners hear of it, so they never meet a
  // half-made one.
  StopRecording();
  DiscardRecording();
  WhenFailed.Raise();
}

}  // namespace golf
