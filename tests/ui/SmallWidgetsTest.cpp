/*
 * Puts small widgets and text helpers on a bare stage, one or two per test, and checks the state
 * that can be seen afterwards. Time moves when a test runs frames or seconds on the stage or
 * passes it on the clock, so delays and countdowns give the same result on each run. Host facts
 * such as the screen size are set through the recording host.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Localization.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Texture.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/AdjustYposBySpriteName.hpp"
#include "ui/ComponentEnableDelayTimer.hpp"
#include "ui/Countdown.hpp"
#include "ui/LayoutElementMaxSize.hpp"
#include "ui/RenderText.hpp"
#include "ui/Subscriber.hpp"
#include "ui/TapGuard.hpp"
#include "ui/UiDescriptionBubble.hpp"
#include "ui/UiExtensions.hpp"
#include "ui/UiMainBg.hpp"
#include "ui/UiUserResources.hpp"
#include "ui/UiUtils.hpp"

namespace {

struct SmallWidgetsTest : testing::Test {
  RecordingHost host;
  Stage stage;
};

}  // namespace

TEST_F(SmallWidgetsTest, TheIconFollowsTheShapeOfTheScreen) {
  UiMainBg& background = stage.Make<UiMainBg>();
  // The height does not simply grow with the aspect ratio: 16:9 gives the lowest value, the taller
  // 1080x2340 a higher one, and the squarer 3:4 the highest.
  for (const auto& [width, height, y] : {std::tuple{1080, 1920, 483.0f}, {1080, 2340, 536.1f}, {1536, 2048, 581.55f}}) {
    host.Facts.ScreenWidth = width;
    host.Facts.ScreenHeight = height;
    background.SetIconPos();
    EXPECT_NEAR(background.gameIcon->LocalPosition().y, y, 0.1f);
  }
}

TEST_F(SmallWidgetsTest, AnElementAsksForNoMoreThanItsLimit) {
  Label& label = stage.Make<Label>();
  label.FontSize = 20;
  LayoutElementMaxSize& limit = label.Object().Add<LayoutElementMaxSize>();
  limit.useMaxWidth = true;
  limit.maxWidth = 300;
  // A letter is 10 units wide at font size 20. Fifty letters would ask for 500 and are held to
  // 300, while twenty ask for 200, which is below the limit and passes unchanged.
  label.SetText(std::string(50, 'x'));
  EXPECT_EQ(Layout::PreferredWidth(label.Object()), 300);
  label.SetText(std::string(20, 'x'));
  EXPECT_EQ(Layout::PreferredWidth(label.Object()), 200);
}

TEST_F(SmallWidgetsTest, TheFirstNameThatFitsPlacesAnImage) {
  Image& image = stage.Make<Image>();
  // The image is hidden while the component is added, so the list of names is filled before the
  // component becomes active.
  image.SetActive(false);
  image.Object().Add<AdjustYposBySpriteName>().nameAndPos = {{"icon", {0, 5}}, {"icon_a", {0, 9}}};
  image.SetActive(true);
  // Both entries match this name, since upper and lower case count as equal and the start of the
  // name is enough. The first in the list wins although the second is longer, so the order of the
  // list matters.
  image.Sprite = {"Icon_A1"};
  stage.Frames();
  EXPECT_EQ(image.Rect().AnchoredPosition(), (Vector2{0, 5}));
  // A name that matches no entry takes the image back to zero instead of leaving it at the last
  // offset.
  image.Sprite = {"other"};
  stage.Frames();
  EXPECT_EQ(image.Rect().AnchoredPosition(), Vector2{});
}

TEST_F(SmallWidgetsTest, ADelayStartsOverWhenItsObjectIsHidden) {
  Label& label = stage.Make<Label>();
  ComponentEnableDelayTimer& timer = label.Object().Add<ComponentEnableDelayTimer>();
  timer.component = Ref<Component>(label);
  timer.delayTimeSec = 1;
  label.SetActive(false);
  label.SetActive(true);
  // The two waits add up to 1.8 seconds, more than the delay, but hiding the object between them
  // discards the first. The last 0.2 seconds bring the second run to 1.1.
  stage.Seconds(0.9f);
  label.SetActive(false);
  label.SetActive(true);
  stage.Seconds(0.9f);
  EXPECT_FALSE(label.IsEnabled());
  stage.Seconds(0.2f);
  EXPECT_TRUE(label.IsEnabled());
}

TEST_F(SmallWidgetsTest, GoldIsWrittenWithItsThousands) {
  UiUserResources& resources = stage.Make<UiUserResources>();
  TheUser().Gold = 1234567;
  // No frame runs between the assignment and this check, so the text must not depend on a later
  // update.
  EXPECT_EQ(resources.userGold->Text(), "1,234,567");
}

TEST_F(SmallWidgetsTest, ABubbleGoesWithTheNextTouch) {
  UiDescriptionBubble& bubble = stage.Make<UiDescriptionBubble>();
  EXPECT_FALSE(bubble.rootObject->IsActive());
  bubble.ShowBubble();
  Touches::Press({1, 1});
  stage.Frames();
  EXPECT_FALSE(bubble.rootObject->IsActive());
}

TEST_F(SmallWidgetsTest, WritesNumeralsAndRemainingTime) {
  // 3999 is the largest number accepted: MMM, CM, XC, IX. Zero has no numeral and gives an empty
  // text, while values outside 0 to 3999 throw.
  EXPECT_EQ(UiUtils::ToRoman(3999), "MMMCMXCIX");
  EXPECT_EQ(UiUtils::ToRoman(0), "");
  EXPECT_THROW(UiUtils::ToRoman(4000), std::out_of_range);
  EXPECT_THROW(UiUtils::ToRoman(-1), std::out_of_range);
  // The unit letters come from the localization table, so it must be filled before a time is
  // written.
  Host<Localization>().Import("Key\tEnglish\nDAY\td\nHOUR\th\nMINUTE\tm\nSECOND\ts\n");
  // The two highest units are written and the rest is cut, not rounded: 3700 seconds are 1h 1m 40s
  // and become "1h 1m". A second unit of zero stays, as in "1d 0h", but below a minute the seconds
  // stand alone.
  for (const auto& [seconds, text] :
       {std::pair{59, "59s"}, {60, "1m 0s"}, {3700, "1h 1m"}, {86400, "1d 0h"}, {0, "0s"}}) {
    EXPECT_EQ(UiUtils::ToHigherDeg(TimeSpan::FromSeconds(seconds)), text);
  }
  // 93784 is 86400 + 7200 + 180 + 4, so three units drop the last 4 seconds. Unlike ToHigherDeg,
  // TimeLeft keeps the minutes even when they are zero.
  EXPECT_EQ(UiUtils::TimeLeft(TimeSpan::FromSeconds(93'784), 3), "1d 2h 3m");
  EXPECT_EQ(UiUtils::TimeLeft(TimeSpan::FromSeconds(5), 3), "0m 5s");
}

TEST_F(SmallWidgetsTest, ListsScrollUntilATargetStandsInTheMiddle) {
  ScrollView& scroll = stage.Make<ScrollView>();
  // Both anchors sit in the centre of the parent, so size and position are plain units measured
  // from there.
  const auto place = [](RectTransform& rect, Vector2 size, Vector2 position) {
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetSize(size);
    rect.SetAnchoredPosition(position);
  };
  place(*scroll.Viewport, {100, 100}, {});
  place(*scroll.Content, {100, 500}, {});
  RectTransform& target = RectTransform::Of(SceneObject::Create("target", &scroll.Content->Object()));
  place(target, {100, 50}, {0, 100});
  scroll.SetVerticalPosition(0.5f);
  // The content is 500 high and the viewport 100, which leaves 400 to scroll. The target lies 100
  // above the centre, so the position moves by 100/400 from 0.5 to 0.75. A second call finds it in
  // the middle and must not move again.
  UIExtensions::ScrollToCeneterVertical(scroll, target);
  EXPECT_FLOAT_EQ(scroll.VerticalPosition(), 0.75f);
  UIExtensions::ScrollToCeneterVertical(scroll, target);
  EXPECT_FLOAT_EQ(scroll.VerticalPosition(), 0.75f);
  // Here the sum would be 0.5 + 225/400, about 1.06, so the result is held at 1 and the target
  // stays above the middle.
  place(target, {100, 50}, {0, 225});
  UIExtensions::ScrollToCeneterVertical(scroll, target);
  EXPECT_EQ(scroll.VerticalPosition(), 1);
  EXPECT_THROW(UIExtensions::NormalizeScrollDistance(scroll, 3, 1), std::out_of_range);
  place(*scroll.Content, {100, 100}, {});  // all of the content is in sight
  // With content as high as the viewport the distance to scroll is zero. The position has to stay
  // as it was instead of coming out of a division by zero.
  UIExtensions::ScrollToCeneterVertical(scroll, target);
  EXPECT_EQ(scroll.VerticalPosition(), 1);
}

TEST_F(SmallWidgetsTest, ATextEndsWhereItsLabelDoes) {
  Label& label = stage.Make<Label>();
  label.Rect().SetSize({10 * label.WidthOf("x"), 30});
  // Ten characters fit. Tags take no room, and an escaped <lt> counts as one character that is
  // never cut apart. A longer text keeps nine characters here and the dots come on top of them, so
  // the result may be wider than the label.
  for (const auto& [text, shown] : {std::pair("ten sharp!", "ten sharp!"),
                                    {"<color=#ff0000>red</color>", "<color=#ff0000>red</color>"},
                                    {"golf is <lt>3 for me", "golf is <lt>..."},
                                    {"eleven in all", "eleven in..."}}) {
    TextExtension::SetTextWithEllipsis(label, text);
    EXPECT_EQ(label.Text(), shown);
  }
}

TEST_F(SmallWidgetsTest, ReferencesKnowWhetherTheyWereEverSet) {
  using namespace EngineObjectExtensions;
  // A reference has three states: never set, set to a living object, and set to one that was
  // destroyed. The last is fake null, which is neither null nor assigned.
  Ref<SceneObject> object;
  EXPECT_TRUE(IsNull(object) && !IsFakeNull(object));
  object = SceneObject::Create("object");
  EXPECT_TRUE(IsAssigned(object) && !IsFakeNull(object));
  object->Destroy();
  EXPECT_TRUE(IsFakeNull(object) && !IsNull(object) && !IsAssigned(object));
}

TEST_F(SmallWidgetsTest, SubscribersAreTakenOffTogether) {
  Event<> event;
  int calls = 0;
  const auto subscriber = Ptr<Subscriber<>>::Make();
  const Callback<> count = [&] { ++calls; };
  // Subscribing the same subscriber to the same event again does not add a call: three
  // subscriptions, one call for each raise.
  subscriber->Subscribe(&event, count).Subscribe(&event, count).Subscribe(&event, count);
  event.Raise();
  EXPECT_EQ(calls, 1);
  CompositRemover remover;
  subscriber->AddTo(&remover);
  // The remover accepts null entries and still takes off the others.
  remover.Add(nullptr);
  remover.RemoveListener();
  event.Raise();
  EXPECT_EQ(calls, 1);
}

TEST_F(SmallWidgetsTest, CountsSecondsThroughAPause) {
  std::vector<int> told;
  Countdown countdown;
  // The seconds are rounded up, so 2.5 is told as 3. After 0.6 seconds 1.9 are left, told as 2.
  // The second that then passes at once leaves 0.9, told as 1, so no number is skipped before 0.
  countdown.Start(TimeSpan::FromSeconds(2.5), [&](int seconds) { told.push_back(seconds); });
  stage.Seconds(0.6f);
  Time::Pass(TimeSpan::FromSeconds(1));
  stage.Seconds(5);
  EXPECT_THAT(told, testing::ElementsAre(3, 2, 1, 0));
  EXPECT_FALSE(countdown.IsRunning());
}

TEST_F(SmallWidgetsTest, IgnoresTapsThatFollowTooSoon) {
  TapGuard guard(1);
  EXPECT_TRUE(guard.Accept());
  stage.Seconds(0.5f);
  EXPECT_FALSE(guard.Accept());
  // A refused tap does not start the wait again. Now 1.1 seconds have passed since the accepted
  // tap but only 0.6 since the refused one, and the tap counts.
  stage.Seconds(0.6f);
  EXPECT_TRUE(guard.Accept());
}

TEST_F(SmallWidgetsTest, ATextBecomesAPicture) {
  RenderText& text = stage.Make<RenderText>();
  text.SetText("hello");
  // The picture takes several frames to appear. The helper object used to draw it has to be gone
  // by then, or each text would leave one in the scene.
  stage.Frames(6);
  EXPECT_EQ(text.Object().Get<RawImage>()->Texture->Name, "hello");
  EXPECT_FALSE(SceneObject::Find("RenderTextRoot"));
}
