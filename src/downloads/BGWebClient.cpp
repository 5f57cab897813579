/*
 * Hands downloads to the device's plugin and turns the text messages that come back into signals.
 * Messages find the component by its object's name, so GetInstance uses that one object and keeps
 * it across scenes. A message is split at its commas and checked for enough fields before they are
 * read. News of a download also marks the internet as reachable, which OnFrame then compares with
 * what the device says.
 */
#include "downloads/BGWebClient.hpp"

#include <algorithm>
#include <stdexcept>

#include "downloads/BGDownloadPlugin.hpp"
#include "downloads/FileDownload.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/StringEx.hpp"
#include "sdk/WebClient.hpp"

using Norvik::BGWebClient;

COMPONENT(BGWebClient)

namespace {

// The fields are views into `message`, which must outlive them. Throwing on too few lets the
// callers index up to `least` without further checks.
std::vector<std::string_view> fieldsOf(std::string_view message, std::size_t least) {
  auto fields = G::Util::StringEx::Split(',', message);
  if (fields.size() < least) throw std::invalid_argument("a message without all of its fields");
  return fields;
}

}  // namespace

BGWebClient& BGWebClient::GetInstance() {
  if (const Ref<SceneObject> object = SceneObject::Find(ObjectName)) return object->GetOrAdd<BGWebClient>();
  SceneObject& object = SceneObject::Create(std::string(ObjectName));
  object.KeepAcrossScenes();
  return object.Add<BGWebClient>();
}

void BGWebClient::ClearEvent() {
  DownloadFileCompleted.Clear();
  DownloadProgressChanged.Clear();
  InternaetReachabilityChanged.Clear();
}

bool BGWebClient::IsGooglePlayGamesPCorEditor() {
  return Host<DeviceFacts>().SystemFeatures.contains("com.google.android.play.feature.HPE_EXPERIENCE");
}

void BGWebClient::DownloadFileAsync(const std::string& uri, const std::string& fileName, std::uint64_t most) {
  if (!IsGooglePlayGamesPCorEditor()) return Host<BGDownloadPlugin>().downloads(uri, fileName, "Update Data", most);
  DownloadFile(
      uri, fileName, most, [](const auto&) {},
      [self = Ref(*this), uri](const HttpAnswer& answer) {
        const ResultCode code = answer.IsSuccess() ? ResultCode::Completed : ResultCode::Error;
        // The client may be gone by the time the answer comes, hence the check of the Ref.
        if (self) self->DownloadFileCompleted.Raise(uri, code);
      });
}

void BGWebClient::GetOBBDownloadInfo(const std::string& publicKey, const std::string& obburl, OnOBBInfo callback) {
  if (!obburl.empty()) return callback({});
  // Stored before the plugin is asked, because its answer arrives in OBBInfo, which calls it. A
  // second question replaces the callback of the first.
  _obbInfoCallback = std::move(callback);
  Host<BGDownloadPlugin>().getOBBDownloadInfo(publicKey);
}

void BGWebClient::NativeAsyncCompleted(const std::string& text) {
  const auto fields = fieldsOf(text, 2);
  const auto code = ResultCode(ParseNumber<std::int32_t>(fields[1]));
  // A code outside the enum raises no signal, but still counts as a sign of the internet below.
  if (code >= ResultCode::Completed && code <= ResultCode::Error) {
    DownloadFileCompleted.Raise(std::string(fields[0]), code);
  }
  if (code == ResultCode::Error && fields.size() > 2) reportFailure(std::string(fields[2]));
  InternetReachable = true;
}

// Reports a failure to the server, at most one an hour.
void BGWebClient::reportFailure(std::string reason) {
  if (Time::Real() < _nextReport) return;
  _nextReport = Time::Real() + TimeSpan{TimeSpan::TicksPerHour};
  constexpr std::string_view copying = "CopyFailed";  // a failed copy, which the place follows
  // Cuts off the place, so that failed copies are all counted under one key, BGD_E_CopyFailed.
  if (reason.starts_with(copying)) reason.resize(copying.size());
  if (const Ref<WebClient> server = WebClient::GetInstance()) server->RequestKeyCount("BGD_E_" + reason);
}

void BGWebClient::NativeDownloadProgressChanged(const std::string& text) {
  const auto fields = fieldsOf(text, 3);
  DownloadProgressChanged.Raise(std::string(fields[0]), ParseNumber<std::int32_t>(fields[1]),
                                ParseNumber<std::int32_t>(fields[2]));
  InternetReachable = true;
}

void BGWebClient::OBBInfo(const std::string& text) {
  const auto fields = fieldsOf(text, 1);
  // Leaves out what stands behind an address's question mark: it is the right to download.
  for (const std::string_view field : fields) Log::Info("[" + std::string(field.substr(0, field.find('?'))) + "]");
  const auto count = std::size_t(std::max(ParseNumber<std::int32_t>(fields[0]), 0));
  // Checks again now that the count is known: two files need 1 + 3 * 2 = 7 fields, and the second
  // file starts at field 4. A negative count was raised to 0 above and gives an empty list.
  fieldsOf(text, 1 + 3 * count);
  std::vector<ExpansionFile> files;
  for (std::size_t i = 0; i < count; ++i) {
    const std::string_view* file = &fields[1 + 3 * i];
    files.push_back({std::string(file[0]), ParseNumber<std::int32_t>(file[1]), std::string(file[2])});
  }
  _obbInfoCallback(files);
}

void BGWebClient::OnFrame() {
  const bool reachable = Host<DeviceFacts>().Internet != InternetReach::None;
  // Stores the new state and compares it with the old in one step, so the signal is raised only on
  // a change.
  if (std::exchange(InternetReachable, reachable) != reachable) InternaetReachabilityChanged.Raise(reachable);
}
