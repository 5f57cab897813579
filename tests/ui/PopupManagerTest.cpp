/*
 * Checks the order, reuse and closing of popups, and when their callbacks run. The manager puts
 * its popups on one canvas, and the tests find them there by type, from back to front, and tap
 * their buttons. Callbacks write into calls, so that both their number and their order can be
 * compared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

namespace {

using PinewickPopup::ConfirmPopup;
using PinewickPopup::WaitPopup;
using testing::ElementsAre;

struct PopupManagerTest : testing::Test {
  RecordingHost host;
  Stage stage;
  PopupManager& popups = stage.Make<PopupManager>();
  std::vector<std::string> calls;
  // Empties the list as well, so that a later check sees new calls only.
  std::vector<std::string> taken() { return std::exchange(calls, {}); }

  // The popups of a type, from back to front.
  template <class Popup>
  std::vector<Ref<Popup>> open() {
    return popups.mCanvas->Object().All<Popup>();
  }
  std::string screen() { return ScreenText(popups.mCanvas->Object()); }
};

}  // namespace

TEST_F(PopupManagerTest, TheNewestPopupIsInFrontAndAClosedOneIsUsedAgain) {
  popups.ShowConfirmPopUp("First", "one");
  popups.ShowConfirmPopUp("Second", "two");
  EXPECT_EQ(screen(),
            "mCanvas\n"
            "  ConfirmPopup\n    titleText \"First\"\n    messageText \"one\"\n    confirmButton button\n"
            "  ConfirmPopup\n    titleText \"Second\"\n    messageText \"two\"\n    confirmButton button\n");
  const Ref<ConfirmPopup> first = open<ConfirmPopup>()[0];
  first->confirmButton->Tap();
  ASSERT_EQ(open<ConfirmPopup>().size(), 1u);
  popups.ShowConfirmPopUp("Third", "three");
  // The closed popup comes back as the same object, but in front of the second one, though it was
  // behind it before.
  EXPECT_EQ(open<ConfirmPopup>()[1], first);
}

TEST_F(PopupManagerTest, ANoticeClosesBeforeItsCallbackAndAQuestionAfterIt) {
  const auto note = [this](const char* answer) {
    // Looks at the canvas while the callback runs, which shows whether the popup was closed before
    // or after it.
    return [this, answer] { calls.push_back(std::string(answer) + (open<PopupBase>().empty() ? " closed" : " open")); };
  };
  popups.ShowConfirmPopUp("", "", note("ok"));
  open<ConfirmPopup>()[0]->confirmButton->Tap();
  popups.ShowYesNoPopUp("", "", note("no"), note("yes"));
  open<YesNoPopup>()[0]->yesButton->Tap();
  // A missing callback for yes is allowed, as long as the answer is no.
  popups.ShowYesNoPopUp("", "", note("no"), nullptr);
  open<YesNoPopup>()[0]->noButton->Tap();
  EXPECT_THAT(calls, ElementsAre("ok closed", "yes open", "no open"));
  EXPECT_TRUE(open<PopupBase>().empty());
}

TEST_F(PopupManagerTest, ACloseSignalConfirmsOnceAlsoForAPopupThatFollowsFromTheCallback) {
  Signal<> paused;
  popups.ShowConfirmPopUp("", "", [&] {
    calls.push_back("first");
    popups.ShowConfirmPopUp(
        "", "", [&] { calls.push_back("second"); }, true, paused);
  });
  open<ConfirmPopup>()[0]->confirmButton->Tap();
  // The signal belongs to the second popup, which was opened inside the callback of the first. The
  // first Raise confirms it, and the next one must not call the callback again.
  paused.Raise();
  paused.Raise();
  EXPECT_THAT(calls, ElementsAre("first", "second"));
}

TEST_F(PopupManagerTest, AWaitStandsBehindEverythingAndCanBeGivenUpAfterAWhile) {
  using Type = PopupManager::WaitPopUpType;
  using State = WaitPopup::WaitPopupState;
  popups.ShowConfirmPopUp("notice", "");
  popups.ShowWaitPopUp("wait", "", Type::Reconnect, State::FirstWait, [&] { calls.push_back("given up"); });
  popups.ShowWaitPopUp("other", "", Type::Reconnect, State::FirstWait, {});
  // Index 0 is the back: the wait came after the notice and still stands behind it. The second
  // wait of the same type didn't replace the first, so the title stays.
  const Ref<WaitPopup> wait = open<PopupBase>()[0].As<WaitPopup>();
  ASSERT_TRUE(wait);
  EXPECT_EQ(wait->titleText->Text(), "wait");
  // The button works after 5 seconds: the tap at 4.9 does nothing, the one at 5.1 gives up.
  stage.Seconds(4.9f);
  wait->button->Tap();
  stage.Seconds(0.2f);
  wait->button->Tap();
  EXPECT_THAT(taken(), ElementsAre("given up"));

  popups.UpdateWaitPopUp("again", "", Type::Reconnect, State::FirstWait, {});
  popups.UpdateWaitPopUp("last", "", Type::Reconnect, State::SecondWait, {});
  stage.Seconds(6);
  // In the state SecondWait the button stays away, even after more than the 5 seconds.
  EXPECT_FALSE(wait->button->IsActive());
  popups.OffWaitPopup(Type::Reconnect);
  // Taking away a wait that is already gone does no harm.
  popups.OffWaitPopup(Type::Reconnect);
  EXPECT_TRUE(open<WaitPopup>().empty());
}
