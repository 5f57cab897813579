#pragma once

#include <cstdint>
#include <string>

#include "engine/Callback.hpp"
#include "ui/ViewModel.hpp"

// Stands between a patch and whoever shows it.
class PatcherViewModel : public ViewModel {
 public:
  // Called at each step of a patch. Whoever shows a patch sets those that he needs; they are cleared after it.
  Callback<> WhenCheckDownloadFiles;
  Callback<std::int64_t> WhenPatchBinDownComplete;  // with the bytes to download; waits for Confirm
  // Tells a file's name, its bytes so far and in all, the files done and in all.
  Callback<std::string, std::int64_t, std::int64_t, std::int32_t, std::int32_t> WhenProgressed;
  Callback<std::string, std::int32_t, std::int32_t> WhenFileCompleted;
  Callback<std::int64_t, std::int64_t, std::int32_t, std::int32_t> WhenTotalProgressed;
  Callback<> WhenAllCompleted;
  Callback<std::string, std::string> WhenErrorOccurred;  // a file's name, and what happened
  Callback<> WhenDisconnected;
  void ClearActions();

  bool IsPatching = false;

  // Tell of the move of downloaded files into the cache: the name of the patch list, and the progress from 0 to 1.
  Property<bool> IsCaching;
  Signal<std::string> WhenCachingStarted, WhenCachingFinished;
  Property<float> WhenCachingProgressChanged;

  // --- For the patch
  void CheckDownloadFiles();
  void PatchBinDownComplete(std::int64_t size, Callback<> confirm);
  void Confirm();
  void OnProgressed(const std::string& name, std::int64_t received, std::int64_t size, std::int32_t done,
                    std::int32_t count);
  void OnTotalProgressed(std::int64_t received, std::int64_t size, std::int32_t done, std::int32_t count);
  void OnAllCompleted();
  void OnErrorOccurred(const std::string& name, const std::string& message);
  void OnDisconnected();

  // The question whether so much may be downloaded.
  static std::string DownloadQuestion(std::int64_t bytes);

 private:
  Callback<> _confirmCallback;
};
