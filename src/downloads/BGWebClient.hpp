#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Operations.hpp"
#include "engine/Signal.hpp"

namespace Norvik {

// The one downloader that all patchers share. The device's download service does the work and reports with messages to
// this component's object, whose fields stand between commas:
//
//   NativeAsyncCompleted           address, result code, reason of an error
//   NativeDownloadProgressChanged  address, bytes written, bytes expected
//   OBBInfo                        count, then name, size and address of each file
class BGWebClient : public Component {
 public:
  ENUM_MEMBER(ResultCode, std::int32_t, Completed, Cancelled, Error)

  struct ExpansionFile {
    std::string Name;
    std::int32_t Size = 0;
    std::string Address;
  };
  using OnOBBInfo = Callback<std::vector<ExpansionFile>>;

  static constexpr std::string_view ObjectName = "BGWebClient";
  // The client is made on first use, and survives scene loads.
  static BGWebClient& GetInstance();

  Signal<std::string, ResultCode> DownloadFileCompleted;
  Signal<std::string, std::int32_t, std::int32_t> DownloadProgressChanged;
  Signal<bool> InternaetReachabilityChanged;
  void ClearEvent();

  std::int32_t RefCount = 0;  // how many patchers use this client
  bool CheckRef() const { return RefCount > 0; }
  bool InternetReachable = true;

  void DownloadFileAsync(const std::string& uri, const std::string& fileName, std::uint64_t most);
  // Without an address the store is asked where the expansion file can be had.
  void GetOBBDownloadInfo(const std::string& publicKey, const std::string& obburl, OnOBBInfo callback);

  // Whether this device runs the apps of phones on a PC, without their download service.
  static bool IsGooglePlayGamesPCorEditor();

  void NativeAsyncCompleted(const std::string& text);
  void NativeDownloadProgressChanged(const std::string& text);
  void OBBInfo(const std::string& text);
  OPERATIONS(NativeAsyncCompleted, NativeDownloadProgressChanged, OBBInfo)

  void OnFrame() override;

 private:
  void reportFailure(std::string reason);

  OnOBBInfo _obbInfoCallback;
  TimeSpan _nextReport;
};

}  // namespace Norvik
