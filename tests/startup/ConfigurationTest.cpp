/*
 * Checks settings that reach the game from several places: the version text, options sent by a
 * server, the frame rate, and what linking an account leaves behind. The options are reached
 * through static calls and so outlive a test, while the later tests put a stage and preferences of
 * their own in place first. Results are read back from the host: its display, its preferences and
 * its list of calls.
 */
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "engine/host/Display.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "foundation/config/ProjectSettingsEx.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"
#include "web/SignIn.hpp"

using PinewickOption::GolfServiceOptionManager;

TEST(GlobalConfig, TellsTheVersionAsItWasFirstAskedFor) {
  GlobalConfig::VersionInfo version;
  EXPECT_EQ(version.GetVersionFull(), "DevForClient2.1.11.0");
  version.VersionName = "Live";
  // The first call has fixed the text, so the new VersionName doesn't show in it.
  EXPECT_EQ(version.GetVersionFull(), "DevForClient2.1.11.0");
  EXPECT_EQ(GlobalConfig::VersionInfo::ClientVersionToString(), "2.1.11");
}

TEST(ServiceOptions, ReadAsNothingUntilTheServerSendsThem) {
  GolfServiceOptionManager::Initialize({});
  // With no options at hand each getter falls back to a default of its own: true here, false for
  // the shop products.
  EXPECT_TRUE(GlobalConfig::ShowGooglePlayReview());
  EXPECT_FALSE(GlobalConfig::ShowAllShopProducts());
  GolfServiceOptionManager::Initialize(
      {{"ShowAllShopProducts", "1"}, {"ClanOff", "12ab"}, {"Rate", "0.5"}, {"On", "True"}});
  EXPECT_TRUE(GlobalConfig::ShowAllShopProducts());
  // A value must be a number as a whole: "12ab" gives 0, not 12, though its text can still be
  // read.
  EXPECT_EQ(GolfServiceOptionManager::FindInt("ClanOff"), 0);
  EXPECT_EQ(GolfServiceOptionManager::FindString("ClanOff"), "12ab");
  EXPECT_EQ(GolfServiceOptionManager::Find<double>("Rate"), 0.5);
  EXPECT_TRUE(GolfServiceOptionManager::Find<bool>("On"));
  EXPECT_FALSE(GolfServiceOptionManager::Find<bool>("ClanOff"));
  // Empties the shared options again, so that tests which run later in this process don't see
  // these.
  GolfServiceOptionManager::Initialize({});
}

TEST(StormleaUtil, FollowsTheFrameRateOptionExceptInADrag) {
  using enum StormleaUtil::TARGET_FRAME;
  Stage stage;
  Preferences preferences;
  const UseHost use(preferences);
  const auto rate = [](StormleaUtil::TARGET_FRAME mode) {
    StormleaUtil::SetTargetRate(mode);
    return Host<Display>().TargetFrameRate;
  };
  // The fresh preferences hold no FpsOption yet, which gives 45 in the lobby; a stored 0 gives 30.
  EXPECT_EQ(rate(LOBBY), 45);
  PlayerPrefEx::SetPersonalInt("FpsOption", 0);
  EXPECT_EQ(rate(LOBBY), 30);
  EXPECT_EQ(rate(IN_DRAG), 60);
  PlayerPrefEx::SetPersonalInt("FpsOption", 2);
  EXPECT_EQ(rate(OUT_DRAG), 60);
  // A lent value goes before the stored one without being written: the rate falls to 30 while the
  // preferences keep 2.
  OptionData::Lend(OptionData::OptionKey::FpsOption, 0);
  EXPECT_EQ(rate(OUT_DRAG), 30);
  EXPECT_EQ(PlayerPrefEx::GetPersonalInt("FpsOption", 1), 2) << "for who closes the game now";
  OptionData::GiveBack();
  EXPECT_EQ(rate(OUT_DRAG), 60);
}

TEST(StormleaUtil, BeginsAnewWithALinkedAccount) {
  using Norvik::SignInCode;
  RecordingHost host;
  Stage stage;
  const PopupManager& popups = stage.Make<PopupManager>();
  // Shows one result, confirms the popup if there is one and returns its message; empty means that
  // no popup came.
  const auto link = [&](bool result, SignInCode code) {
    StormleaUtil::ShowAccountLinkResult(result, code, Norvik::Account::NorvikAccountType::Facebook);
    const Ref<PinewickPopup::ConfirmPopup> popup = popups.mCanvas->Object().First<PinewickPopup::ConfirmPopup>();
    if (!popup) return std::string();
    const std::string message = popup->messageText->Text();
    popup->confirmButton->Tap();
    return message;
  };
  EXPECT_EQ(link(true, SignInCode::Cancel), "");
  // Success needs both arguments: a false result fails even with the code SUCCESS.
  EXPECT_EQ(link(false, SignInCode::SUCCESS), "ACCOUNT_LINK_FAIL");
  EXPECT_FALSE(PlayerPrefEx::HasPersonalKey("Facebook"));
  EXPECT_TRUE(host.Calls.empty());

  EXPECT_EQ(link(true, SignInCode::SUCCESS), "ACCOUNT_LINK_SUCCESS");
  EXPECT_TRUE(PlayerPrefEx::HasPersonalKey("Facebook"));
  EXPECT_FALSE(BattleClient::Instance().IsEnabled());
  // Compares the whole list, so a second relaunch or a call to quit would fail too.
  EXPECT_EQ(host.Calls, std::vector<std::string>{"relaunch"});
}
