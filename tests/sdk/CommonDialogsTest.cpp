/*
 * Opens message and yes/no dialogs on a canvas and answers them by button or back key. The
 * delegate note adds each answer to one string, so the order of answers can be compared. The
 * fixture starts the dispatcher first, since its stack of back key listeners has to be empty again
 * once a dialog is closed.
 */
#include <gtest/gtest.h>

#include "engine/host/Keys.hpp"
#include "engine/ui/Canvas.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/Stage.hpp"

using Norvik::CommonDialogs;
using Norvik::DialogWindow;
using Norvik::ThreadSafeDispatcher;

namespace {

class CommonDialogsTest : public testing::Test {
 protected:
  CommonDialogsTest() { ThreadSafeDispatcher::Initialize(); }

  DialogWindow& window() { return *canvas.First<DialogWindow>(); }
  CommonDialogs::OnButtonDelegate note = [this](CommonDialogs::ButtonType button) {
    answers += EnumName(button) + " ";
  };

  Stage stage;
  SceneObject& canvas = stage.Add<Canvas>().Object();
  Template<DialogWindow> original;
  Template<Label> line;
  std::string answers;
};

}  // namespace

TEST_F(CommonDialogsTest, ShowAMessageInLines) {
  // The text is split at each "|", so "one||three" gives three lines, the middle one empty.
  CommonDialogs::ShowMessageDialog(original, line, canvas, "Title", "one||three", note, "Again");
  EXPECT_EQ(window().DialogTitle->Text(), "Title");
  std::string lines;
  for (const Ref<SceneObject>& one : window().DialogContent->Children()) {
    lines += one->Name() + "=" + one->Get<Label>()->Text() + " ";
  }
  EXPECT_EQ(lines, "0=one 1= 2=three ");
  EXPECT_FALSE(window().DialogYes);

  // Taken before the click, because this reference has to turn false once the window is gone.
  const Ref<DialogWindow> shown = window();
  window().DialogOk->Clicked.Raise();
  EXPECT_FALSE(shown);
  EXPECT_EQ(answers, "Ok ");
  EXPECT_EQ(ThreadSafeDispatcher::Instance()->systemBackKeyListenersSize(), 0u);
}

TEST_F(CommonDialogsTest, TakeTheBackKeyForANo) {
  CommonDialogs::ShowYesNoDialog(original, line, canvas, "Quit", "Really?", [this](CommonDialogs::ButtonType button) {
    note(button);
    // Opened from inside the answer to the first dialog; window() must then find this one.
    CommonDialogs::ShowYesNoDialog(original, line, canvas, "Quit", "Really really?", note);
  });
  Keys::Press(Key::Back);
  stage.Frames();
  EXPECT_EQ(answers, "No ");
  window().DialogYes->Clicked.Raise();
  EXPECT_EQ(answers, "No Yes ");
}
