/*
 * Builds small screens from scene objects and checks where Layout puts them and which of them a
 * touch meets. Each test runs in an upright and in a wide shape. Objects get their places when
 * Layout::Arrange or a frame runs, so that has to happen after a change and before a box or a
 * touch is looked at. Sizes given to Layout are in units of the canvas, while boxes and touches
 * are in pixels, with y going up from the lower edge.
 */
#include <gmock/gmock.h>

#include "engine/ui/Canvas.hpp"
#include "engine/ui/InTheMiddle.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/Touches.hpp"
#include "engine/ui/Widgets.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using testing::TestWithParam;
using testing::Values;

namespace {

// Where a widget is on the screen, in pixels.
struct Box {
  std::string Name;
  Vector2 Low, High;
  bool Contains(const Box& other) const {
    // Half a pixel of rounding is forgiven in both checks: a box may stick out by that much, and
    // two boxes that merely share an edge don't meet.
    constexpr float tolerance = 0.5f;
    return other.Low.x >= Low.x - tolerance && other.Low.y >= Low.y - tolerance && other.High.x <= High.x + tolerance &&
           other.High.y <= High.y + tolerance;
  }
  bool Meets(const Box& other) const {
    return Low.x < other.High.x - 0.5f && other.Low.x < High.x - 0.5f && Low.y < other.High.y - 0.5f &&
           other.Low.y < High.y - 0.5f;
  }
};

Box boxOf(const SceneObject& object) {
  const auto corners = RectTransform::Of(const_cast<SceneObject&>(object)).Corners();
  // Corners are measured from the middle of the screen, lower left first and upper right third. On
  // a screen of 450 by 800, (-225, -400) becomes (0, 0).
  const Vector2 middle = Canvas::ScreenSize() * 0.5f;
  return {object.Name(), Vector2{corners[0].x, corners[0].y} + middle, Vector2{corners[2].x, corners[2].y} + middle};
}

// Runs each test in the shape of a phone and in that of a desktop's window.
struct LayoutTest : TestWithParam<Vector2> {
  RecordingHost host;
  Stage stage;
  Canvas& canvas = SceneObject::Create("Canvas").Add<Canvas>();

  // The canvas exists before the screen gets its size, so it has to take up the size later, when
  // things are arranged.
  LayoutTest() {
    host.Facts.ScreenWidth = int(GetParam().x);
    host.Facts.ScreenHeight = int(GetParam().y);
  }
  Label& text(SceneObject& on, std::string name, std::string says) {
    Label& label = SceneObject::Create(std::move(name), &on).Add<Label>();
    label.SetText(std::move(says));
    return label;
  }
  Button& button(SceneObject& on, std::string name) { return SceneObject::Create(std::move(name), &on).Add<Button>(); }
  SceneObject& group(SceneObject& on, std::string name) { return SceneObject::Create(std::move(name), &on); }

  // Nothing overlaps, nothing sticks out, and a thumb finds each button.
  void expectOrder() {
    // Labels and buttons are compared with each other, so a label on a button would count as an
    // overlap. That is why button() adds no text.
    std::vector<Box> seen;
    for (const Ref<Label>& label : canvas.Object().All<Label>()) seen.push_back(boxOf(label->Object()));
    for (const Ref<Button>& one : canvas.Object().All<Button>()) {
      seen.push_back(boxOf(one->Object()));
      EXPECT_GE((seen.back().High - seen.back().Low).y, 54 * canvas.ScaleFactor()) << one->Name();
    }
    const Box screen{"screen", {}, GetParam()};
    for (std::size_t i = 0; i < seen.size(); ++i) {
      EXPECT_TRUE(screen.Contains(seen[i])) << seen[i].Name << " sticks out";
      for (std::size_t j = 0; j < i; ++j) {
        EXPECT_FALSE(seen[i].Meets(seen[j])) << seen[i].Name << " overlaps " << seen[j].Name;
      }
    }
  }
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Shapes, LayoutTest, Values(Vector2{450, 800}, Vector2{1280, 720}));

TEST_P(LayoutTest, GivesWhateverIsOnAScreenAPlace) {
  text(canvas.Object(), "title", "The club house");
  for (int i = 0; i < 4; ++i) {
    SceneObject& card = group(canvas.Object(), "club[" + std::to_string(i) + "]");
    text(card, "name", "A driver with a rather long name");
    text(card, "power", "Power 230");
  }
  Button& play = button(canvas.Object(), "playButton");
  button(canvas.Object(), "backButton");
  Layout::Arrange();
  expectOrder();
  EXPECT_LT(boxOf(play.Object()).High.y, GetParam().y / 3) << "the last buttons are where the thumb is";
}

TEST_P(LayoutTest, APopupStandsInFrontAndKeepsTouchesFromTheRest) {
  Button& behind = button(canvas.Object(), "playButton");
  // Nothing but its name marks this group as a popup.
  SceneObject& popup = group(canvas.Object(), "AskPopup");
  text(popup, "message", "Do you want to leave?");
  Button& yes = button(popup, "yesButton");
  Layout::Arrange();
  const Box box = boxOf(popup), inside = boxOf(yes.Object());
  EXPECT_TRUE((Box{"", {}, GetParam()}.Contains(box)));
  EXPECT_TRUE(box.Contains(inside));
  const auto middleOf = [](const Box& one) { return (one.Low + one.High) * 0.5f; };
  EXPECT_EQ(Touches::At(middleOf(inside)).Get(), &yes.Object());
  // The touch ends at the popup, not at the button, even where the button lies outside the popup's
  // box.
  EXPECT_EQ(Touches::At(middleOf(boxOf(behind.Object()))).Get(), &popup);
  popup.SetActive(false);
  Layout::Arrange();
  EXPECT_EQ(Touches::At(middleOf(boxOf(behind.Object()))).Get(), &behind.Object());
}

TEST_P(LayoutTest, ThePopupThatWasOpenedLastStandsInFront) {
  SceneObject &name = group(canvas.Object(), "NamePopup"), &profile = group(canvas.Object(), "ProfilePopup");
  for (SceneObject* popup : {&name, &profile}) text(*popup, "title", "Your name");
  const Vector2 middle = GetParam() * 0.5f;
  Layout::Arrange();
  // At first the later of the two siblings is in front.
  EXPECT_EQ(Touches::At(middle).Get(), &profile);
  name.SetActive(false);
  Layout::Arrange();
  name.SetActive(true);
  Layout::Arrange();
  EXPECT_EQ(Touches::At(middle).Get(), &name);
}

TEST_P(LayoutTest, APopupCountsWithTheCanvasOfItsScreen) {
  canvas.SortingOrder = 14;
  SceneObject& service = group(canvas.Object(), "service");
  // This inner canvas has no order of its own set. The popup still counts with the 14 of the
  // outermost canvas, so a mask at 13 is below it and one at 15 above.
  service.Add<Canvas>();
  text(group(service, "AskPopup"), "message", "Do you want to leave?");
  Canvas& mask = SceneObject::Create("Mask").Add<Canvas>();
  Layout::Arrange();
  for (const int order : {13, 15}) {
    mask.SortingOrder = order;
    EXPECT_EQ(Layout::IsAbovePopups(mask.Object()), order > canvas.SortingOrder);
  }
}

TEST_P(LayoutTest, PlacesAnewEvenWhereAThingStandsAlready) {
  SceneObject& row = group(canvas.Object(), "row");
  for (int i = 0; i < 2; ++i) {
    // The first place is for an upright screen, the second for a wide one. The second round places
    // the same object again and has to choose in the same way.
    Layout::Place(row, "top left 0 0 100 80 | top left 0 0 200 80");
    EXPECT_EQ(RectTransform::Of(row).Size().x, GetParam().x > GetParam().y ? 200 : 100);
  }
}

TEST_P(LayoutTest, AWideTabletHasPlacesOfItsOwnOrThoseOfAnUprightScreen) {
  SceneObject& page = group(canvas.Object(), "page");
  page.Add<UprightOnTablets>();
  SceneObject &row = group(canvas.Object(), "row"), &onPage = group(page, "onPage");
  Layout::Place(row, "top 0 0 100 50 | top 0 0 200 50 | top 0 0 300 50");
  Layout::Place(onPage, "top 0 0 100 50 | top 0 0 200 50");
  const auto widthsOn = [&](int width, int height) {
    host.Facts.ScreenWidth = width, host.Facts.ScreenHeight = height;
    stage.Frames();
    return std::pair{RectTransform::Of(row).Size().x, RectTransform::Of(onPage).Size().x};
  };
  // At 4 to 3 the third place counts, but 1280 by 800 is too wide for a tablet and takes the
  // second. The page has no third place and asks for upright ones, so it takes its first.
  EXPECT_EQ(widthsOn(1024, 768), std::pair(300.0f, 100.0f));
  EXPECT_EQ(widthsOn(1280, 800), std::pair(200.0f, 200.0f));
  EXPECT_EQ(widthsOn(768, 1024), std::pair(100.0f, 100.0f));
}

TEST_P(LayoutTest, APopupIsAsHighAsWhatIsInIt) {
  SceneObject& popup = group(canvas.Object(), "MailPopup");
  Layout::Place(popup, "center 0 0 400 500");
  Layout::Place(text(popup, "title", "Mail").Object(), "top 0 20 300 40");
  Layout::Place(button(popup, "closeButton").Object(), "bottom 0 20 300 60");
  RecyclingList& list = group(popup, "list").Add<RecyclingList>();
  Layout::Place(list.Object(), "fill 10 80 10 100");
  list.RowHeight = 50;
  const auto heightWith = [&](int rows) {
    // The items are null, as just their number matters for the height.
    list.SetItems(std::vector<Ptr<int>>(std::size_t(rows)));
    Layout::Arrange();
    return RectTransform::Of(popup).Size().y;
  };
  EXPECT_FLOAT_EQ(heightWith(30), 500) << "and at most as it was placed";
  // The list leaves 80 above and 100 below, and its five rows need 250, so the popup shrinks to
  // 430. Thirty rows would need 1680 and are held at 500. The placed height has to be remembered,
  // or the popup couldn't grow again after it shrank.
  EXPECT_FLOAT_EQ(heightWith(5), 80 + 5 * 50 + 100);
  EXPECT_FLOAT_EQ(heightWith(30), 500);
  Layout::Place(popup, "center 0 20 400 0");
  // A height of 0 means as high as the canvas allows, less the 20 at either end.
  EXPECT_FLOAT_EQ(heightWith(30), canvas.Size().y - 40);
  EXPECT_FLOAT_EQ(heightWith(5), 80 + 5 * 50 + 100);
}

TEST_P(LayoutTest, RowsOfTilesAreEquallyFull) {
  SceneObject& grid = group(canvas.Object(), "grid");
  Layout::Place(grid, "center 0 0 500 400");  // where five fit
  std::vector<float> heights;
  for (int i = 0; i < 8; ++i) group(grid, "tile").Add<LayoutElement>().SetPreferredSize(90, 60);
  Layout::Arrange();
  for (const Ref<SceneObject>& tile : grid.Children()) heights.push_back(boxOf(*tile).Low.y);
  // Filling each row as far as possible would give five tiles and three; two rows of four are
  // wanted. Tiles of one row have the same lower edge.
  EXPECT_EQ(std::ranges::count(heights, heights.front()), 4);
}

TEST_P(LayoutTest, AFewTilesStandInTheMiddleWhereThatIsAskedFor) {
  SceneObject& grid = group(canvas.Object(), "grid");
  grid.Add<InTheMiddle>();
  Layout::Place(grid, "center 0 0 500 400");
  SceneObject& tile = group(grid, "tile");
  tile.Add<LayoutElement>().SetPreferredSize(90, 60);
  Layout::Arrange();
  const Box box = boxOf(tile);
  EXPECT_NEAR((box.Low.y + box.High.y) / 2, GetParam().y / 2, 0.5f);
}

TEST_P(LayoutTest, APopupEndsBelowTheGroundOfItsCells) {
  SceneObject& popup = group(canvas.Object(), "ScorePopup");
  Layout::Place(popup, "center 0 0 400 420");
  SceneObject& cell = group(popup, "cell");
  Layout::Place(cell, "top 0 60 100 90");
  Layout::Place(text(cell, "hole", "1").Object(), "top 0 0 0 20");
  SceneObject& ground = group(cell, "frame");
  ground.Add<Image>().Sprite = {"soft"};
  Layout::Place(ground, "fill 0 0 0 0");
  Layout::Arrange();
  // The label ends 80 below the top, but the image behind it fills the cell down to 150, and the
  // popup has to reach that far.
  EXPECT_GE(RectTransform::Of(popup).Size().y, 60 + 90);
}

TEST_P(LayoutTest, WhatIsTooMuchScrollsUntilItFitsAgain) {
  std::vector<Ref<SceneObject>> all;
  for (int i = 0; i < 40; ++i) all.push_back(text(canvas.Object(), "line", "Line").Object());
  Layout::Arrange();
  EXPECT_LT(boxOf(*all.back()).Low.y, 0);
  // Far more than there is to scroll, so it has to stop at the end, where the last line is in
  // sight.
  Touches::Scroll(GetParam() * 0.5f, 100'000);
  stage.Frames();
  Layout::Arrange();
  EXPECT_GE(boxOf(*all.back()).Low.y, 0);
  for (std::size_t i = 3; i < all.size(); ++i) all[i]->Destroy();
  // The frame lets the destroyed lines go before the rest is arranged. Three lines fit without
  // scrolling, so the distance scrolled before has to be given up, or they would stand outside the
  // screen.
  stage.Frames();
  Layout::Arrange();
  expectOrder();
  EXPECT_FALSE(Touches::IsOverUi({5, 5})) << "the course can be touched again";
}
