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

// Tells which of the maker's other apps are on this device.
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

  // Shows a video. A second call, while one is asked for or shown, is refused with NoAd.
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
  bool _isOwn = false;  // whether the app is one of the maker's, whose showings are counted
  bool _isPlaying = false;
  bool _canBeClosed = false;
  int _duration = 0;  // 0 while the length isn't known
  RoutineSlot _progress;
};

// Counts how often these advertisements are seen and tapped. Nobody waits for an answer.
class InHouseAdTracker {
 public:
  static void Play(const std::string& placement, const std::string& adClipName, const std::string& targetPackage);
  static void Click();    // counts a tap on the last advertisement
  static void Install();  // counts the installation of this app, once on a device

  static void SetTrackerServerUrl(const std::string& url);  // for all later reports; at first that of the settings
  static std::string GetUDID();                             // id of the device itself
  static std::string GetIDFA() { return "00000000-0000-0000-0000-000000000000"; }  // only another platform has one
};

}  // namespace Norvik
