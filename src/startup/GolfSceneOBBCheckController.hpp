#pragma once

#include <memory>

#include "downloads/PatcherAsyncBG.hpp"
#include "downloads/PatcherView.hpp"
#include "engine/ui/Slider.hpp"
#include "startup/BootScene.hpp"
#include "ui/UiMainBg.hpp"

// The first scene: finds the servers, sees to a current version of the program, and to the file with the game's data
// where a build has one.
class GolfSceneOBBCheckController : public BootScene {
 public:
  Template<ConfirmDialog> confirmDialog;
  Ref<SceneObject> patchView;
  Ref<Label> patchText;
  Ref<Slider> progress;
  OptionalRef<UiMainBg> uiMainBg;
  FIELDS_OF(BootScene, confirmDialog, patchView, patchText, progress, uiMainBg)

  void OnWake() override;
  void OnStart() override;

 protected:
  void OnNetworkError(std::int32_t protocol) override;

 private:
  void checkService();
  void showError(const Callback<>& retry);
  void onLive(const std::string& servers, const std::string& patchAddress, const Callback<>& retry);
  void startGame();
  void startAfterSplash();

  // --- The expansion file, and the permission to keep it
  Routine showRequestPermission(StringTag title, StringTag message, Callback<> onOk);
  void askForPermission();
  void requestAndroidPermission(std::size_t index);
  void startOBBDownload();
  void openConfirmDialog(std::int64_t size, const Callback<>& confirm);
  void onAllCompleted(std::size_t count);
  ConfirmDialog& openDialog(const std::string& text, const Callback<>& onOk);

  std::unique_ptr<G::Network::PatcherAsyncBG> _patcher;
  bool _toBeRestart = false;
  bool _isSecondTry = false;  // to shake hands
};
