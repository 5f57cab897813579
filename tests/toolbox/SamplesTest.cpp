/*
 * Opens the sample account dialogs through the callback that the controller hands out, and
 * collects the answers in one string, so a missing or doubled answer shows up.
 */
#include <gtest/gtest.h>

#include "engine/host/Keys.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/Stage.hpp"
#include "toolbox/samples/AccountDialogController.hpp"

using Norvik::Account;

TEST(AccountDialogController, WaitsForAnAnswer) {
  Stage stage;
  Norvik::ThreadSafeDispatcher::Initialize();
  auto& dialogs = stage.Make<AccountDialogController>();
  std::string answers;
  const auto ask = [&](Account::DialogType type) {
    dialogs.Opener()(type, {}, "Ann", "Ben", {},
                     [&](Account::SelectButton button, const std::string&) { answers += EnumName(button) + " "; });
    stage.Frames(2);
  };
  ask(Account::DialogType::Logout);
  Keys::Press(Key::Back);
  stage.Frames(2);
  // The back key must neither answer nor close the dialog, since No is tapped on it afterwards.
  EXPECT_EQ(answers, "");
  dialogs.Object().First<AccountQuestion>()->No->Tap();
  stage.Frames();
  ask(Account::DialogType::MustLogout);
  dialogs.Object().First<AccountNotice>()->Ok->Tap();
  stage.Frames();
  ask(Account::DialogType::SelectSocialAccount);
  // GUEST arrives without a tap.
  EXPECT_EQ(answers, "NO YES GUEST ");
}
