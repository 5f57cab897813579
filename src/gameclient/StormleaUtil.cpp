/*
 * Holds the program-wide actions: choosing the frame rate, restarting, and reporting an account
 * link. Both public restarts go through restart(), and a successful link shuts the connections
 * down before its message leads there too.
 */
#include "gameclient/StormleaUtil.hpp"

#include <algorithm>
#include <array>

#include "battle/BattleClient.hpp"
#include "engine/Time.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Localization.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"

namespace {

// Looks for the model number anywhere in the device's name, so a longer name that contains
// SM-G988N also gets 120.
int highestRate() {
  constexpr std::array fastModels = {"SM-N986U", "SM-G988N", "SM-G986U"};
  const std::string& model = Host<DeviceFacts>().Model;
  const bool fast = std::any_of(fastModels.begin(), fastModels.end(),
                                [&](const char* one) { return model.find(one) != std::string::npos; });
  return fast ? 120 : 60;
}

void restart(bool fromOptions) {
  // Captures by value, because the dispatcher may run this after restart() has returned.
  const auto relaunch = [fromOptions] {
    TheNetwork().gameMode = PinewickCommon::ZRGameMode::NONE;
    if (fromOptions) OptionData::isOptionLoginStep = true;
    TheNetwork().StopAlivePing();
    Host<Application>().Relaunch();
  };
  if (const auto& dispatcher = Norvik::ThreadSafeDispatcher::Instance()) {
    dispatcher->Invoke(relaunch);
  } else {
    relaunch();
  }
}

void tell(const char* message, Callback<> then = {}) {
  // A key without a translation is shown as it is, so the player still gets a message.
  const auto text = [](const char* key) { return Host<Localization>().Translation(key).ValueOr(key); };
  Host<GameHost>().Tell(text("COMMON_NOTICE_POPUP_TITLE"), text(message), std::move(then));
}

}  // namespace

void StormleaUtil::SetTargetRate(TARGET_FRAME mode) {
  Display& display = Host<Display>();
  display.VerticalSync = false;
  display.TargetFrameRate = highestRate();
  if (mode == TARGET_FRAME::IN_DRAG) return;
  const int option = OptionData::GetIntValue(OptionData::OptionKey::FpsOption, 1);
  // Option 2 keeps the highest rate set above, 1 (also the default) gives 45, and other values
  // give 30.
  if (option != 2) display.TargetFrameRate = option == 1 ? 45 : 30;
}

void StormleaUtil::RestartApp() { restart(true); }
void StormleaUtil::RestartApp_OnlyForAccountRestore() { restart(false); }

void StormleaUtil::ShowAccountLinkResult(bool result, Norvik::SignInCode code,
                                         Norvik::Account::NorvikAccountType accountType) {
  using Norvik::SignInCode;
  // Both the flag and the code must agree; SUCCESS with a false result is told as a failure.
  // NEED_TO_LOGOUT and Cancel show nothing here.
  if (result && code == SignInCode::SUCCESS) {
    PersonalUserData::SetLoginLinkFlag(accountType);
    BattleClient::Instance().SetEnabled(false);
    TheNetwork().Enable(false);
    if (const auto client = Norvik::WebClient::GetInstance()) client->SetEnabled(false);
    TheNetwork().StopAlivePing();
    tell("ACCOUNT_LINK_SUCCESS", &StormleaUtil::RestartApp);
  } else if (code != SignInCode::NEED_TO_LOGOUT && code != SignInCode::Cancel) {
    tell("ACCOUNT_LINK_FAIL");
  }
}

double StormleaUtil::GetRemainTimeFromNow(DateTime endTime) { return (endTime - Time::UtcNow()).TotalSeconds(); }

// t isn't clamped. From 100 to 200, 0.25 gives 50 + 75 = 125, and 1.5 goes beyond the end to 250.
std::int64_t StormleaUtil::Lerp(std::int64_t a, std::int64_t b, float t) {
  return Math::ToInt<std::int64_t>(float(b) * t + (1 - t) * float(a));
}
