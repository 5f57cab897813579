/*
 * Passes the steps of a patch on to the callbacks that a viewer has set. Steps that change
 * IsPatching do so before the callback, which therefore sees the new state. PatchBinDownComplete
 * keeps the patch's continuation until the viewer calls Confirm.
 */
#include "downloads/PatcherViewModel.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "sdk/TextManager.hpp"

void PatcherViewModel::ClearActions() {
  // The stored continuation goes too, so a later Confirm calls nothing.
  WhenCheckDownloadFiles = WhenAllCompleted = WhenDisconnected = _confirmCallback = nullptr;
  WhenPatchBinDownComplete = nullptr;
  WhenProgressed = nullptr;
  WhenFileCompleted = nullptr;
  WhenTotalProgressed = nullptr;
  WhenErrorOccurred = nullptr;
  WhenCachingProgressChanged = 0;
}

void PatcherViewModel::CheckDownloadFiles() {
  IsPatching = true;
  WhenCheckDownloadFiles();
}
void PatcherViewModel::PatchBinDownComplete(std::int64_t size, Callback<> confirm) {
  // Stored before the viewer is told, since he may call Confirm from within the callback.
  _confirmCallback = std::move(confirm);
  WhenPatchBinDownComplete(size);
}
void PatcherViewModel::Confirm() {
  IsPatching = true;
  _confirmCallback();
}
void PatcherViewModel::OnProgressed(const std::string& name, std::int64_t received, std::int64_t size,
                                    std::int32_t done, std::int32_t count) {
  IsPatching = true;
  WhenProgressed(name, received, size, done, count);
}
void PatcherViewModel::OnTotalProgressed(std::int64_t received, std::int64_t size, std::int32_t done,
                                         std::int32_t count) {
  IsPatching = true;
  WhenTotalProgressed(received, size, done, count);
}
void PatcherViewModel::OnAllCompleted() {
  IsPatching = false;
  WhenAllCompleted();
}
void PatcherViewModel::OnErrorOccurred(const std::string& name, const std::string& message) {
  IsPatching = false;
  WhenErrorOccurred(name, message);
}
void PatcherViewModel::OnDisconnected() {
  IsPatching = false;
  WhenDisconnected();
}

std::string PatcherViewModel::DownloadQuestion(std::int64_t bytes) {
  constexpr float megabyte = 1 << 20;
  // 5242880 bytes give 5. Small sizes are raised to 0.01, so 1000 bytes, about 0.00095, don't show
  // as nothing.
  return FormatText(Norvik::TextManager::GetString(Norvik::TextManager::StringTag::DownloadAssetMessage),
                    std::max(float(bytes) / megabyte, 0.01f));
}
