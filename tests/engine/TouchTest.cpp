/*
 * Plays fingers on a simulated screen and checks what buttons, lists, carousels and pages make of
 * them. Touches holds the state of the fingers, and the widgets respond as the stage runs frames,
 * so the tests let frames pass between a finger's step and the look at its effect. Positions are
 * in pixels and a frame lasts 0.02 seconds, which is where the expected velocities come from.
 * Lists are read through the texts of their active rows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Carousel.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/PageScroller.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/Touches.hpp"
#include "engine/ui/Widgets.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;

struct TouchTest : testing::Test {
  Stage stage;
  std::vector<std::string> calls;

  // Puts both anchors on the middle, so position counts from the middle of the parent, or of the
  // screen if there is none, and size is the plain size.
  template <class T>
  T& place(Vector2 position, Vector2 size, SceneObject* parent = nullptr) {
    T& widget = stage.Make<T>(parent);
    widget.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    widget.Rect().SetSize(size);
    widget.Rect().SetAnchoredPosition(position);
    return widget;
  }
};

// Half of the 1280 by 720 screen, the point where a widget placed at {0, 0} has its centre.
constexpr Vector2 middle{640, 360};

struct Number {
  int Value;
};

struct NumberRow : ListRowOf<Number> {
  Ref<Label> text;
  FIELDS(text)
  void UpdateItemData(const Ptr<Number>& number) override { text->SetText(std::to_string(number->Value)); }
};

// Values equal their indices, so the texts of the rows tell which part of the list is in sight.
std::vector<Ptr<Number>> numbers(int count) {
  std::vector<Ptr<Number>> list;
  for (int i = 0; i < count; ++i) list.push_back(Ptr<Number>::Make(Number{i}));
  return list;
}

std::vector<std::string> shown(const RecyclingList& list) {
  std::vector<std::string> texts;
  for (const Ref<ListRow>& row : list.Rows()) {
    if (row->Object().IsActive()) texts.push_back(row.As<NumberRow>()->text->Text());
  }
  return texts;
}

}  // namespace

TEST_F(TouchTest, AFingerTapsWhatIsInFrontOfIt) {
  Button& back = place<Button>({0, 0}, {300, 300});
  Button& front = place<Button>({100, 0}, {100, 100});
  stage.Make<Button>();  // a button without a place
  place<Button>({0, 0}, {300, 300}).Object().SetLocalScale({0, 0, 1});
  place<Label>({0, 0}, {300, 300});  // a text doesn't take touches
  back.Listen(back.Clicked, [&] { calls.push_back("back"); });
  front.Listen(front.Clicked, [&] { calls.push_back("front"); });
  // The front button begins 50 pixels to the right of the middle. The first point therefore hits
  // just the back one, the second lies on both and goes to the one placed later, and the third
  // hits nothing.
  for (const Vector2 point : {middle, middle + Vector2{100, 0}, middle + Vector2{400, 0}}) {
    Touches::Press(point);
    stage.Frames();
    EXPECT_TRUE(Touches::WentDown());
    Touches::Release();
    stage.Frames();
    EXPECT_TRUE(Touches::WentUp());
  }
  stage.Frames();
  EXPECT_FALSE(Touches::WentUp());
  EXPECT_THAT(calls, ElementsAre("back", "front"));
  EXPECT_FALSE(Touches::IsOverUi(middle + Vector2{400, 0}));
}

TEST_F(TouchTest, AHastySecondTapIsMeantForWhatTheFirstOneHasClosed) {
  Button& behind = place<Button>({0, 0}, {300, 300});
  Button& door = place<Button>({0, 0}, {100, 100});
  behind.Listen(behind.Clicked, [&] { calls.push_back("behind"); });
  door.Listen(door.Clicked, [&] { door.SetActive(false); });
  // The first tap closes the door. The second follows about 0.1 seconds later and must not reach
  // the button behind; the third does, which leaves a single call.
  for (const float pause : {0.1f, 0.1f, 0.5f}) {
    Touches::Press(middle);
    stage.Frames();
    Touches::Release();
    stage.Seconds(pause);
  }
  EXPECT_THAT(calls, ElementsAre("behind"));
}

TEST_F(TouchTest, ADragThatBeginsOnAButtonScrollsTheListBehindIt) {
  ScrollView& scroll = place<ScrollView>({0, 0}, {300, 300});
  // Leaves 700 - 300 = 400 pixels to scroll, so a drag of 100 takes the position from 1, the top,
  // to 0.75. Its last 80 pixels fall into one frame: 80 / 0.02 = 4000.
  scroll.Content->SetSize({300, 700});
  Button& button = place<Button>({0, 0}, {100, 100}, &scroll.Object());
  button.Listen(button.Clicked, [&] { calls.push_back("click"); });
  button.Listen(button.PointerExit, [&](const PointerEvent&) { calls.push_back("exit"); });
  Touches::Press(middle);
  stage.Frames();
  EXPECT_TRUE(Touches::Holds(button));
  Touches::Move(middle + Vector2{0, 20});
  stage.Frames();
  EXPECT_FALSE(Touches::Holds(button)) << "it would look pressed";
  Touches::Move(middle + Vector2{0, 100});
  stage.Frames();
  EXPECT_FLOAT_EQ(scroll.VerticalPosition(), 0.75f);
  EXPECT_EQ(scroll.Velocity, (Vector2{0, 4000}));
  Touches::Release();
  stage.Frames();
  EXPECT_THAT(calls, ElementsAre("exit"));
  EXPECT_LT(scroll.VerticalPosition(), 0.6f) << "it rolls on";
  Touches::Press(middle + Vector2{0, 120});
  stage.Frames();
  EXPECT_EQ(scroll.Velocity, Vector2{});
}

TEST_F(TouchTest, ASecondThumbGoesOnWithTheListWhenTheFirstIsLifted) {
  ScrollView& scroll = place<ScrollView>({0, 0}, {300, 300});
  // The 4000 pixels to scroll leave room for the throw at the end, which has to go more than 0.1
  // of them, or 400 pixels.
  scroll.Content->SetSize({300, 4300});
  const auto move = [&](int finger, float to) {
    Touches::Move(middle + Vector2{0, to}, finger);
    stage.Frames();
  };
  Touches::Press(middle, 1);
  Touches::Press(middle, 2);
  stage.Frames();
  move(1, 40);
  move(2, 20);
  Touches::Release(1);
  stage.Frames();
  move(2, 60);
  // The second finger went from 20 to 60, and 40 pixels in 0.02 seconds are 2000. Measured from
  // the first finger's last place, 40, it would be 1000.
  EXPECT_EQ(scroll.Velocity, (Vector2{0, 2000}));
  const float held = scroll.VerticalPosition();
  // A finger at rest has to take the velocity away, or the list would move as time passes.
  stage.Seconds(0.5f);
  EXPECT_EQ(scroll.VerticalPosition(), held) << "it rolls away under the thumb";
  move(2, 100);
  Touches::Release(2);
  const float thrown = scroll.VerticalPosition();
  stage.Seconds(0.5f);
  EXPECT_LT(scroll.VerticalPosition(), thrown - 0.1f) << "it rolls on";
}

TEST_F(TouchTest, ASecondThumbGoesOnWithACarouselWhenTheFirstIsLifted) {
  ScrollPositionController& cards = place<ScrollPositionController>({0, 0}, {300, 300});
  cards.SetCount(10);
  Touches::Press(middle, 1);
  Touches::Press(middle, 2);
  stage.Frames();
  Touches::Move(middle - Vector2{100, 0}, 1);
  Touches::Move(middle - Vector2{100, 0}, 2);
  stage.Frames();
  Touches::Release(1);
  stage.Frames(3);
  Touches::Move(middle - Vector2{900, 0}, 2);
  stage.Frames();
  const float held = cards.Position();
  // With the second finger still down, the carousel must neither roll on nor settle on a card.
  stage.Frames(3);
  EXPECT_EQ(cards.Position(), held);
  EXPECT_GT(held, 1.4f);
}

TEST_F(TouchTest, WhatAListCutsOffIsInNobodysWay) {
  ScrollView& scroll = place<ScrollView>({0, 0}, {300, 300});
  // The button reaches from 100 to 200 above the middle, but the list ends at 150, so a touch at
  // 160 finds nothing.
  place<Button>({0, 150}, {100, 100}, &scroll.Object());
  EXPECT_TRUE(Touches::IsOverUi(middle + Vector2{0, 140}));
  EXPECT_FALSE(Touches::IsOverUi(middle + Vector2{0, 160}));
}

TEST_F(TouchTest, AListHasRowsForWhatIsInSight) {
  RecyclingList& list = place<RecyclingList>({0, 0}, {200, 100});
  list.Content->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  list.RowHeight = 50;
  list.Show(Template<NumberRow>(), numbers(100));
  // Two rows of 50 fill the height of 100, and the third lies at the edge.
  EXPECT_THAT(shown(list), ElementsAre("0", "1", "2"));
  list.JumpTo(60);
  EXPECT_THAT(shown(list), ElementsAre("60", "61", "62"));
  // 0 is the end: 100 rows are 5000 high, and the last 100 of that hold rows 98 and 99.
  list.SetVerticalPosition(0);
  EXPECT_THAT(shown(list), ElementsAre("98", "99"));
  list.JumpTo(99);
  EXPECT_THAT(shown(list), ElementsAre("98", "99")) << "it ends there";
  list.SetItems(numbers(103));
  EXPECT_THAT(shown(list), ElementsAre("101", "102")) << "who looks at the end sees what is new";
  list.Clear();
  EXPECT_THAT(shown(list), ElementsAre("101", "102"));
  list.SetItems(numbers(1));
  EXPECT_THAT(shown(list), ElementsAre("0"));
  // The content is 50 high in a view of 100 and anchored to the middle, yet its upper edge has to
  // meet that of the list.
  EXPECT_EQ(list.Content->Corners()[2].y, list.Rect().Corners()[2].y) << "a row alone is at the top";
  list.Rect().SetSize({200, -150});  // such a size comes for a moment when the screen is turned
  list.Refresh();
  EXPECT_TRUE(shown(list).empty());

  RecyclingList& undrawn = stage.Make<RecyclingList>();
  undrawn.Show(Template<NumberRow>(), numbers(60));
  EXPECT_EQ(shown(undrawn).size(), std::size_t(RecyclingList::MostRows));
  undrawn.SetItems(numbers(10));
  undrawn.JumpTo(4);
  EXPECT_EQ(shown(undrawn).size(), 10u) << "the first ones couldn't be reached";
}

TEST_F(TouchTest, AListMayGetOtherItemsWhileARowShowsItsOwn) {
  RecyclingList& list = stage.Make<RecyclingList>();
  auto items = numbers(3);
  // Without item 0 the first row shows 1. The later SetItems(numbers(2)) thus changes its text to
  // 0 and sets off LayoutChanged in the middle of the update.
  items.erase(items.begin());
  list.Show(Template<NumberRow>(), items);
  Label& first = *list.Rows()[0].As<NumberRow>()->text;
  first.Listen(first.LayoutChanged, [&] { list.SetItems(numbers(1)); });
  list.SetItems(numbers(2));
  // The inner call wins. The outer one has to notice this, or a second row would show an item that
  // the list no longer has.
  EXPECT_THAT(shown(list), ElementsAre("0"));
}

TEST_F(TouchTest, PagesComeAndGo) {
  PageScroller& pages = stage.Make<PageScroller>();
  pages.Listen(pages.PageChanged, [&](int page) { calls.push_back(std::to_string(page)); });
  for (const char* name : {"a", "b", "c"}) pages.AddPage(SceneObject::Create(name));
  pages.GoToPage(7);
  EXPECT_EQ(pages.RemovePage(0)->Name(), "a");
  EXPECT_EQ(pages.CurrentPage(), 1);
  EXPECT_EQ(pages.RemoveAllPages().size(), 2u);
  // 7 is cut to the last index, 2. Taking page 0 away moves the current page from 2 to 1, and a
  // scroller without pages is at 0.
  EXPECT_THAT(calls, ElementsAre("2", "1", "0"));
}

TEST_F(TouchTest, PagesThatTurnByThemselvesRestUnderAFinger) {
  PageScroller& pages = place<PageScroller>({0, 0}, {600, 400});
  for (const char* name : {"a", "b"}) pages.AddPage(SceneObject::Create(name));
  pages.TurnByItself();
  EXPECT_EQ(pages.CurrentPage(), 1);
  pages.TurnByItself();
  EXPECT_EQ(pages.CurrentPage(), 0);
  Touches::Press(middle);
  stage.Frames();
  pages.TurnByItself();
  EXPECT_EQ(pages.CurrentPage(), 0);
  Touches::Release();
  stage.Frames();
  // Now the press lands on a button inside the page, and the scroller still has to notice the
  // finger.
  place<Button>({0, 0}, {600, 400}, pages.Content->Child(0).Get());
  Touches::Press(middle);
  stage.Frames();
  pages.TurnByItself();
  EXPECT_EQ(pages.CurrentPage(), 0) << "most pages are buttons";
}

TEST_F(TouchTest, PagesGiveWayToAFingerAndTheNextOneComesFromItsSide) {
  PageScroller& pages = place<PageScroller>({0, 0}, {600, 400});
  for (const char* name : {"a", "b"}) pages.AddPage(SceneObject::Create(name));
  // Hides the fixture's place from here on. It tells how far the content is from its rest at 0,
  // with negative values to the left.
  const auto place = [&pages] { return pages.Content->LocalPosition().x; };
  const auto drag = [this](Vector2 way) {
    Touches::Press(middle);
    stage.Frames();
    Touches::Move(middle + way * 0.1f);
    stage.Frames();
    Touches::Move(middle + way);
    stage.Frames();
  };
  drag({-400, 0});
  EXPECT_LT(place(), 0);
  Touches::Release();
  stage.Frames();
  EXPECT_EQ(pages.CurrentPage(), 1);
  // Page 1 is already the current one but still has to slide in from the right.
  EXPECT_GT(place(), 0);
  stage.Seconds(1);
  EXPECT_EQ(place(), 0);
  drag({100, 300});
  EXPECT_EQ(place(), 0) << "that finger moves the list around them";
}

TEST_F(TouchTest, ADragBeginsAnewAfterOneWhoseEndWentUnseen) {
  PanRecognizer pan(0);
  std::vector<bool> steps;
  const Subscription heard = pan.Recognized.Subscribe([&] { steps.push_back(pan.IsContinuing()); });
  const auto drag = [&] {
    Touches::Press(middle);
    stage.Frames();
    pan.Update();
    for (const float way : {50.0f, 100.0f}) {
      Touches::Move(middle + Vector2{way, 0});
      stage.Frames();
      pan.Update();
    }
    Touches::Release();
    stage.Frames();  // the player's time is over, and nobody looks at the finger
  };
  drag();
  stage.Frames();
  drag();
  // false marks the first step of a drag. The recognizer wasn't updated after the release, yet the
  // second drag must not count as a continuation of the first.
  EXPECT_THAT(steps, ElementsAre(false, true, false, true));
}
