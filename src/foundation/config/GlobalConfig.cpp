/*
 * Hands the values set in the scene to the parts of the client that use them, and writes the
 * version texts. OnStart copies the values once, so a later change of a field doesn't reach them
 * by itself. The shop switch comes from the server's options instead and is looked up anew at each
 * call.
 */
#include "foundation/config/GlobalConfig.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "foundation/config/ProjectSettingsEx.hpp"

COMPONENT(GlobalConfig)

namespace {

std::string versionText(std::size_t numbers) {
  std::string text;
  for (std::size_t i = 0; i < numbers; ++i) {
    text += (i > 0 ? "." : "") + std::to_string(ProjectSettingsEx::clientVersion[i]);
  }
  return text;
}

}  // namespace

const std::string& GlobalConfig::VersionInfo::GetVersionFull() {
  if (versionFull.empty()) versionFull = VersionName + ClientFullVersionToString();
  return versionFull;
}
std::string GlobalConfig::VersionInfo::ClientVersionToString() { return versionText(3); }
std::string GlobalConfig::VersionInfo::ClientFullVersionToString() { return versionText(4); }

bool GlobalConfig::ShowAllShopProducts() {
  return PinewickOption::GolfServiceOptionManager::FindInt("ShowAllShopProducts") != 0;
}
bool GlobalConfig::ShowGooglePlayReview() {
  return PinewickOption::GolfServiceOptionManager::FindInt("ShowGooglePlayReviewInGame") == 0;
}

void GlobalConfig::OnStart() {
  Host<Display>().NeverSleeps = true;
  // From megabytes to bytes: 1024 << 20 is 1,073,741,824.
  Host<Assets>().Cache().SetMaximumSize(std::uint64_t(MaximumCacheSize) << 20);
  HoleOutTimeDisplaySetting::Type = displayType;
  HoleOutTimeDisplaySetting::ResultType = resultDisplayType;
  TimerDigitDisplaySetting::Type = timerDisplayType;
  TimerDigitDisplaySetting::ResultType = resultTimerDisplayType;
}
