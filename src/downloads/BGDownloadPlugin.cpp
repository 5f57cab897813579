/*
 * Downloads files and reports progress and the end as messages to the object "BGWebClient", with
 * fields between commas. A lost connection is tried again after a pause, while other failures are
 * reported at once. Questions about the expansion file are answered with a count of 0.
 */
#include "downloads/BGDownloadPlugin.hpp"

#include "downloads/FileDownload.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace {

constexpr int MostTries = 4;
constexpr float SecondsBetweenTries = 5;

void tell(const std::string& operation, const std::string& text) {
  Runtime::Current().Send("BGWebClient", operation, text);
}

// Whether a new try may help. It doesn't after a full disk, for one, which is as full the next time.
bool isLostConnection(HttpEnd end) {
  return end == HttpEnd::Unreachable || end == HttpEnd::TimedOut || end == HttpEnd::CutShort;
}

// `tries` includes the present one: starting from 4, there are at most three more, each 5 seconds
// after the last failure. Without the dispatcher there is nothing to wait with, so the first
// failure is final.
void download(const std::string& address, const std::string& file, std::uint64_t most, int tries) {
  const auto progressed = [address](const HttpProgress& progress) {
    tell("NativeDownloadProgressChanged",
         address + "," + std::to_string(progress.Received) + "," + std::to_string(progress.Announced));
  };
  DownloadFile(address, file, most, progressed, [=](const HttpAnswer& answer) {
    const auto& dispatcher = Norvik::ThreadSafeDispatcher::Instance();
    if (answer.IsSuccess()) {
      tell("NativeAsyncCompleted", address + ",0");
    } else if (isLostConnection(answer.End) && tries > 1 && dispatcher) {
      dispatcher->Invoke([=] { download(address, file, most, tries - 1); }, SecondsBetweenTries);
    } else {
      // The 2 is read by BGWebClient as ResultCode::Error, and the third field as the reason.
      tell("NativeAsyncCompleted", address + ",2," + EnumName(answer.End));
    }
  });
}

}  // namespace

void BGDownloadPlugin::downloads(const std::string& address, const std::string& file, const std::string&,
                                 std::uint64_t most) {
  download(address, file, most, MostTries);
}

std::string BGDownloadPlugin::getObbFilePath(std::int32_t) { return getWritableObbDir() + "/Pinewick.main.obb"; }
std::string BGDownloadPlugin::getWritableObbDir() { return Host<DataFolders>().Persistent / "obb"; }
void BGDownloadPlugin::getOBBDownloadInfo(const std::string&) { tell("OBBInfo", "0"); }
