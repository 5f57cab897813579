#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "downloads/BGWebClient.hpp"
#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Ref.hpp"
#include "engine/Signal.hpp"
#include "engine/host/Http.hpp"
#include "foundation/bundles/PatchList.hpp"

namespace G::Network {

// Brings the files of a patch list up to date: it reads the list from a server, finds what is missing or stale, asks
// before it downloads, and unpacks archives in place. No function throws; ErrorOccurred tells what goes wrong, and then
// it is up to the listener to patch again.
//
// The downloads run in the device's background, all at once. After an error there the next run downloads by itself, one
// file after the other (the operations that end in NBG), and after a run without one it is the background's turn again.
class PatcherAsyncBG {
 public:
  using OnConfirm = Callback<>;
  using OnOpenConfirmDialog = Callback<std::int64_t, OnConfirm>;  // with the number of bytes

  // The address of the patch server ends with a slash.
  explicit PatcherAsyncBG(std::string url);
  ~PatcherAsyncBG();
  PatcherAsyncBG(const PatcherAsyncBG&) = delete;

  // Without `callback` the downloads begin without a question.
  void Patch(const std::string& patchName, const std::filesystem::path& dstFolder, const Util::KeyWords& key,
             OnOpenConfirmDialog callback, std::string patchbin = "Patch.bin", bool isOnlyUseBaseUrl = false);
  // Until its next run, no patcher hears of the downloads in the background any more.
  void ClearEvent() { _client->ClearEvent(); }

  static bool IsCached(std::string_view name, const Hash128& hash);
  static bool IsCacheable(const Hash128& hash) { return hash.IsValid(); }

  // --- The expansion file, which holds the game's main data beside the program
  static std::int64_t GetEngineOBBFileSize();  // the expected size; -1 when the device can't tell
  // The id that the file itself bears. Throws when it is no expansion file.
  static std::string GetEngineObbGuidFromObbFile(const std::filesystem::path& path);
  // Deletes a file that isn't the one of this build. Without a file, or with nothing to compare it to,
  // `testFileCreate` asks whether its folder can be written. False when the device refuses. `obbsize` becomes the
  // expected size, if that is known.
  static bool CheckOBBFilePermission(std::int32_t& obbsize, std::int32_t versionCode, bool testFileCreate);
  // Downloads the expansion file if it isn't there: from `obburl`, or from where the store says.
  void DownloadOBB(OnOpenConfirmDialog callback, std::int32_t versionCode, const std::string& obburl,
                   std::int32_t obbsize);

  // Tells a file's name, its bytes so far and in all, the files done and in all.
  Signal<std::string, std::int64_t, std::int64_t, std::int32_t, std::int32_t> Progressed;
  Signal<std::string, std::int32_t, std::int32_t> FileCompleted;
  Signal<PatcherItems> AllCompleted;
  Signal<std::string, std::string> ErrorOccurred;  // a file's name, and what happened
  Signal<std::int64_t, std::int64_t, std::int32_t, std::int32_t> TotalProgressed;
  Signal<bool> ReachabilityChanged;

 private:
  ENUM_MEMBER(PatchStep, std::int32_t, None, WaitPatchInfo, WaitDataFiles)

  struct Totals {
    std::int64_t Received = 0, Total = 0;
    std::int32_t Completed = 0, Count = 0;
  };

  void beginRun(OnOpenConfirmDialog callback);
  // Wraps an action for later, so that it does nothing once another run has begun.
  template <class Action>
  auto inThisRun(Action action) const {
    return [run = std::weak_ptr(_run), action](const auto&... values) {
      if (!run.expired()) action(values...);
    };
  }
  void post(std::function<void()> action) const;

  void takeList(const std::function<Bytes()>& read);
  PatcherItems outdated(ByteView list) const;
  void offer(std::int64_t size);
  void download();
  bool unpack(const PatcherItems& items);  // the files of one archive
  void finish();
  void fail(const std::string& fileName, const std::string& message);

  Totals totalProgress() const;
  bool isAllFinished() const;
  void tellProgress(const PatcherItem& item, std::int64_t received, std::int64_t expected) const;
  void tellCompleted(const PatcherItem& item) const;

  // --- In the background
  void listen();
  void onAsyncCompleted(const std::string& url, Norvik::BGWebClient::ResultCode code);
  void onFile(const PatcherItems& items, Norvik::BGWebClient::ResultCode code);
  PatcherItems searchItem(std::string_view url) const;

  // --- One after the other
  void downloadNextFileNBG();
  void onCompletedInForeground(const Ptr<PatcherItem>& item, const HttpAnswer& answer);

  void takeExpansionFiles(const std::vector<Norvik::BGWebClient::ExpansionFile>& files, std::string_view wanted);

  const std::string _baseUrl;
  std::string _uri;  // address of the folder with the patch list
  std::string _patchFileName = "Patch.bin";
  std::filesystem::path _dstFolder;
  Util::KeyWords _key{};
  OnOpenConfirmDialog _openConfirmDialog;

  std::shared_ptr<const bool> _run;  // exists as long as the run
  PatchStep _patchStep = PatchStep::None;
  PatcherItems _patcherItems;
  bool _isOffered = false;  // the download waits to be confirmed

  bool _hasErrorBGWebClient = false;
  Ref<Norvik::BGWebClient> _client;
  Subscriptions _background;

  Ptr<HttpCall> _clientNBG;
  std::size_t _currentIndex = 0;  // the next item for _clientNBG
};

}  // namespace G::Network
