#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "sdk/WebView.hpp"

namespace Norvik {

struct CrossPromotionGetAdUrlRes;

// The maker's other apps on this device. The system says which of these are there.
class CheckInHouseAppInstalled {
 public:
  virtual ~CheckInHouseAppInstalled() = default;
  virtual bool IsInstalled(const std::string&) const { return false; }
  static std::vector<std::string> GetInstalledInHouseApp();
};

// A video over the whole screen that shows another app of the maker, with a reward for whoever sees it to its end.
class InHouseAd : public Component {
 public:
  ENUM_MEMBER(InHouseAdStatus, std::int32_t, NoAd, RewardGranted)
  using OnEnd = Callback<InHouseAdStatus>;

  // A second one, while one is asked for or shown, is refused: it hears NoAd.
  static void ShowInHouseAd(const std::string& placement, const OnEnd& callback);
  static void CloseInHouseAd();

  Ref<Canvas> canvas;
  Ref<Image> background;
  Ref<Image> circularProgress;  // fills while the seconds run
  Ref<Label> secondsLeft;
  FIELDS(canvas, background, circularProgress, secondsLeft)

 private:
  void open(const std::string& placement, const CrossPromotionGetAdUrlRes& ad);
  void onMessage(const std::string& message);
  void onClick(Vector2 point);
  Routine countDown();
  Routine endWithoutVideo();
  static void end(InHouseAdStatus status);

  std::unique_ptr<WebPage> _page;
  std::string _landingUrl;
  bool _isOwn = false;  // counted
  bool _isPlaying = false;
  bool _canBeClosed = false;
  int _duration = 0;  // 0: not known yet
  RoutineSlot _progress;
};

// Counts what becomes of these advertisements. Nobody waits for it.
class InHouseAdTracker {
 public:
  static void Play(const std::string& placement, const std::string& adClipName, const std::string& targetPackage);
  static void Click();    // on the last one
  static void Install();  // of this app, once on a device

  static void SetTrackerServerUrl(const std::string& url);  // from now on; at first the one of the settings
  static std::string GetUDID();                             // the device's own id
  static std::string GetIDFA() { return "00000000-0000-0000-0000-000000000000"; }  // of another platform
};

}  // namespace Norvik
