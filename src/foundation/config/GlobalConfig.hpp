#pragma once

#include <cstdint>
#include <string>

#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "foundation/SingletonMono.hpp"
#include "foundation/config/TimeDisplaySetting.hpp"

// What the client is configured with. The values are set on the component in its scene.
class GlobalConfig : public SingletonMono<GlobalConfig> {
 public:
  ENUM_MEMBER(ResourceLoadType, std::uint8_t, AssetDatabase, Bundle, Client_Bundle)

  struct ExecuteConfig {
    ResourceLoadType resourceLoadType = ResourceLoadType::Client_Bundle;
    bool directGuestMode = false;
    bool UseConfirmPopupOnDefaultBundle = false;  // ask before the default bundles are downloaded
    bool isCourseBundle = true;                   // courses are downloaded; otherwise every tour is built in
    FIELDS(resourceLoadType, directGuestMode, UseConfirmPopupOnDefaultBundle, isCourseBundle)

    // The settings of these two are kept but not followed.
    ResourceLoadType LoadType() const { return ResourceLoadType::Bundle; }
    bool IsDirectGuestMode() const { return false; }
  };
  struct AddressConfig {
    std::string Address;
    FIELDS(Address)
  };
  struct VersionInfo {
    std::string VersionName = "DevForClient";  // the kind of build
    std::string versionFull;
    FIELDS(VersionName, versionFull)

    // With the kind of build; told to the server that knows whether the service is up. Settled by the first call.
    const std::string& GetVersionFull();
    static std::string ClientVersionToString();
    static std::string ClientFullVersionToString();
  };
  struct ContentsConfig {
    std::int32_t TrophyMax = -1;
    bool challengeStageUnlock = false;
    bool npcBallTranslucentWhenPutt = true;  // otherwise the balls of the others are hidden
    FIELDS(TrophyMax, challengeStageUnlock, npcBallTranslucentWhenPutt)

    bool ChallengeStageUnlock() const { return false; }
  };
  struct DebugInfo {
    bool showCameraDebugText = false;
    bool showAimControlDebugText = false;
    bool showDistanceDebugText = false;
    bool showFps = true;
    bool showCheatButton = true;
    bool hideForVideoCapture = false;
    FIELDS(showCameraDebugText, showAimControlDebugText, showDistanceDebugText, showFps, showCheatButton,
           hideForVideoCapture)
  };

  ExecuteConfig Execute;
  AddressConfig PatchServer{"http://localhost:8091/"};  // replaced by what the server of the service status says
  AddressConfig QaObbServerConfig{"http://localhost:8091/qa/"};
  AddressConfig GameServer{"http://localhost:11101/Gate"};  // asked first: is the service up, and where is the rest?
  bool collectBot = false;
  VersionInfo Version;
  ContentsConfig Contents;
  std::int64_t MaximumCacheSize = 1024;  // of downloaded bundles, in megabytes
  HoleOutTimeDisplaySetting::DisplayType displayType = HoleOutTimeDisplaySetting::DisplayType::TotalShotCountGroup;
  HoleOutTimeDisplaySetting::DisplayType resultDisplayType =
      HoleOutTimeDisplaySetting::DisplayType::AllRoundHoleOutTime;
  bool IsAccumulateStar = true;
  bool IsShotCountGroupColor = true;
  TimerDigitDisplaySetting::DisplayType timerDisplayType = TimerDigitDisplaySetting::DisplayType::ssPointQuotes;
  TimerDigitDisplaySetting::DisplayType resultTimerDisplayType = TimerDigitDisplaySetting::DisplayType::ssmm;
  DebugInfo Debug;
  bool OpenTutorial = true;  // otherwise the tutorial counts as finished
  FIELDS(Execute, PatchServer, QaObbServerConfig, GameServer, collectBot, Version, Contents, MaximumCacheSize,
         displayType, resultDisplayType, IsAccumulateStar, IsShotCountGroupColor, timerDisplayType,
         resultTimerDisplayType, Debug, OpenTutorial)

  static bool ShowAllShopProducts();
  static bool ShowGooglePlayReview();
  static bool IsCourseBundle() { return !Instance() || Instance()->Execute.isCourseBundle; }

  void OnStart() override;
};
