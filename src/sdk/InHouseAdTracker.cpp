/*
 * Builds JSON records about in-house advertisements, compresses them and posts them over HTTP.
 * Play fills a record that is kept per runtime, and Click sends that record again, so a tap
 * carries the Uuid of its showing and needs an earlier Play. Install sends a shorter record,
 * guarded by a stored flag. All three go through send, which waits for the advertising id before
 * it calls post.
 */
#include "engine/PerRuntime.hpp"
#include "engine/assets/Hash128.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Json.hpp"
#include "foundation/GCompressor.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/Advertising.hpp"
#include "sdk/InHouseAd.hpp"

namespace Norvik {
namespace {

constexpr const char* InstallReported = "NVInstallInfo";

struct InHouseAdInfo {
  std::string Uuid;  // id of this showing of the video
  std::string Placement, AdClipName, SourcePackage, TargetPackage, Udid, Adid;
  FIELDS(Uuid, Placement, AdClipName, SourcePackage, TargetPackage, Udid, Adid)
};

struct InHouseAdInstall {
  std::string TargetPackage, Udid, Adid;
  FIELDS(TargetPackage, Udid, Adid)
};

PerRuntime<InHouseAdInfo> adInfo;
PerRuntime<std::string> receiverUrl;  // empty for the address of the settings

// The number of tries includes this one: with 2, a failed send is repeated once, and a second
// failure is dropped. The address is read anew for each try.
void post(const Bytes& body, int tries) {
  HttpRequest request{HttpMethod::Post, receiverUrl->empty() ? Host<ProjectSettings>().adTracker : *receiverUrl};
  request.Body = body;
  Host<Http>().Send(std::move(request), [=](const HttpAnswer& answer) {
    if (!answer.IsSuccess() && tries > 1) post(body, tries - 1);
  });
}

// Sends a record, with the device's id for advertisers if there is one.
template <class Record>
void send(const char* tag, Record record) {
  // The record is captured by value because the id may come after the caller has returned. The
  // callback writes Adid into its own copy, so the shared adInfo keeps an empty one.
  Host<Advertising>().GetId([tag, record](const Maybe<AdvertisingId>& id) mutable {
    record.Adid = id ? id->Id : "";
    post(G::Util::GCompressor::Compress(tag + ToJson(record)), 2);
  });
}

// A random id for a showing. Two devices may draw the same one.
std::string newUuid() {
  // Play calls this before it replaces adInfo, so the Uuid mixed in here is still that of the
  // previous showing.
  const std::string origin = Host<DeviceFacts>().UniqueId + std::to_string(ThreadSafeRandom::Next()) + adInfo->Uuid;
  std::string text = Hash128::Of(AsBytes(origin)).Text();
  // Goes from back to front, so that a dash doesn't shift the places still to come: 32 characters
  // become groups of 8-4-4-4-12.
  for (const std::size_t place : {20, 16, 12, 8}) text.insert(place, 1, '-');
  return text;
}

}  // namespace

void InHouseAdTracker::SetTrackerServerUrl(const std::string& url) { receiverUrl = url; }
std::string InHouseAdTracker::GetUDID() { return Host<DeviceFacts>().UniqueId; }

void InHouseAdTracker::Play(const std::string& placement, const std::string& adClipName,
                            const std::string& targetPackage) {
  const DeviceFacts& device = Host<DeviceFacts>();
  adInfo = InHouseAdInfo{newUuid(), placement, adClipName, device.PackageId, targetPackage, device.UniqueId};
  send("InHouseAdPlay", *adInfo);
}

void InHouseAdTracker::Click() {
  if (adInfo->Placement.empty() || adInfo->AdClipName.empty() || adInfo->TargetPackage.empty()) {
    return Log::Info("InHouseAddInfo is not set");
  }
  send("InHouseAdClick", *adInfo);
}

void InHouseAdTracker::Install() {
  Preferences& stored = Host<Preferences>();
  if (stored.GetInt(InstallReported) != 0) return;
  const DeviceFacts& device = Host<DeviceFacts>();
  send("InHouseAdInstall", InHouseAdInstall{device.PackageId, device.UniqueId});
  stored.SetInt(InstallReported, 1);
  stored.Save();
}

}  // namespace Norvik
