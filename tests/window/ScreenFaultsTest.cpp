/*
 * Lays out small screens and checks which faults FaultsOf names, and which it doesn't. One test is
 * about buttons that lie over each other, the other about a text over a list. Faults of other
 * kinds are passed over.
 */
#include <gtest/gtest.h>

#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/ScrollView.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "window/ScreenFaults.hpp"
#include "window/ScreenPainter.hpp"

namespace {

struct ScreenFaults : testing::Test {
  ScreenFaults() {
    // The folder has to be set before Assets is made from it.
    host.Folders.Content = "content";
    host.Assets = ::Assets(host.Folders);
    host.Facts.ScreenWidth = 540;
    host.Facts.ScreenHeight = 960;
    canvas.Add<Canvas>();
  }
  RecordingHost host;
  Stage stage;
  SceneObject& canvas = SceneObject::Create("Canvas");
};

}  // namespace

TEST_F(ScreenFaults, NameAButtonWhoseTapsANeighbourTakes) {
  SceneObject& list = SceneObject::Create("list", &canvas);
  list.Add<ScrollView>();
  Layout::Place(list, "fill 0 0 0 0");
  const auto place = [&](const char* name, const char* words) {
    SceneObject& button = SceneObject::Create(name, &list);
    button.Add<Button>();
    Layout::Place(button, words);
  };
  // Gold hides 140 of the 200 units of free's width, and low the lower 40 of near's 100 in height.
  // Near hides just 10 of gold's width, which is not reported.
  place("free", "top left 20 20 200 100");
  place("gold", "top left 80 20 200 100");
  place("near", "top left 270 20 200 100");
  place("low", "top left 270 80 200 100");
  place("lost", "top left 40 450 100 60");
  place("over", "top left 20 440 200 100");
  place("row", "top left 20 300 500 100");
  place("buy", "top left 380 300 140 102");  // this button stands on the row
  // The screen is 540 wide. Next begins inside it at 500, but unseen begins at 560, so it takes no
  // tap that could be meant for next.
  place("next", "top left 500 600 200 100");
  place("unseen", "top left 560 600 200 100");
  Layout::Arrange();
  std::vector<std::string> covered;
  for (const std::string& fault : FaultsOf({})) {
    if (fault.starts_with("covered")) covered.push_back(fault);
  }
  // The comparison is exact in order too: lost comes before near, although near was placed first.
  EXPECT_EQ(covered, (std::vector<std::string>{"covered  Canvas/list/free  by Canvas/list/gold",
                                               "covered  Canvas/list/lost  by Canvas/list/over",
                                               "covered  Canvas/list/near  by Canvas/list/low"}));
}

// The painter draws a dark plate behind such a text, unless something else is seen behind it.
TEST_F(ScreenFaults, FindNoneInATextWhereAListHasScrolledAway) {
  SceneObject& list = SceneObject::Create("list", &canvas);
  list.Add<ScrollView>();
  // The list begins at 200. The row starts 100 above that and is 120 high, so it would span 100 to
  // 220, but the list shows just the part from 200 on. The title at 130 to 160 therefore has no
  // card behind it, even though the row's rectangle lies there.
  Layout::Place(list, "fill 0 200 0 0");
  SceneObject& row = SceneObject::Create("row", &list);
  row.Add<Image>().Sprite = {"card"};
  Layout::Place(row, "top 0 -100 500 120");
  SceneObject& title = SceneObject::Create("column", &canvas);
  title.Add<Label>().SetText("Free rewards");
  Layout::Place(title, "top 0 130 300 30");
  Layout::Arrange();
  Fonts fonts;
  // The painted marks are handed over here, as this fault depends on what is really seen behind
  // the text.
  for (const std::string& fault : FaultsOf(ScreenPainter(fonts).Paint()))
    EXPECT_FALSE(fault.starts_with("on nothing")) << fault;
}
