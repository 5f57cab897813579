/*
 * Lets web requests fail and checks that the player gets one dialog that offers a restart, and not
 * one for each error. The errors reach the register through the dispatcher and the web client, and
 * the dialog appears on the canvas of the PopupManager.
 */
#include <gtest/gtest.h>

#include "protocol/norvik/Promotions.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ProtoWebClientEventRegister.hpp"

TEST(ProtoWebClientEventRegister, OffersARestartOnceHoweverManyErrorsCome) {
  RecordingHost host;
  Stage stage;
  HandDrivenHttp http;
  Norvik::ThreadSafeDispatcher::Initialize();
  const auto client = Norvik::WebClient::GetInstance("http://common/");
  const auto failOnce = [&] {
    client->Request(NorvikGame::KeyCountReq());
    stage.Frames();
    http.Last().Fail();
    stage.Frames();
  };
  const auto fail = [&] {
    failOnce();
    stage.Seconds(21);  // the request is given up, too
  };
  stage.Make<ProtoWebClientEventRegister>();
  // An error without a place for its dialog must not keep later errors from showing one.
  fail();  // there is no PopupManager yet
  PopupManager& popups = stage.Make<PopupManager>();
  const auto dialogs = [&] { return popups.PopupCanvas()->Object().All<Norvik::DialogWindow>(); };
  failOnce();
  ASSERT_EQ(dialogs().size(), 1u);
  // Giving up the request is a second error, and it must not open a second dialog.
  stage.Seconds(21);
  ASSERT_EQ(dialogs().size(), 1u);
  dialogs()[0]->DialogOk->Clicked.Raise();
  stage.Frames();
  EXPECT_EQ(host.Calls, std::vector<std::string>{"relaunch"});
  fail();
  EXPECT_EQ(dialogs().size(), 1u);
  // Once the dialog has been removed, the next error may open a new one.
  popups.RemoveSystemDialogs();
  EXPECT_TRUE(dialogs().empty());
  fail();
  EXPECT_EQ(dialogs().size(), 1u);
}
