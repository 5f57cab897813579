/*
 * Checks widgets from their geometry to what they tell: rectangles and canvases work out sizes,
 * labels fill in terms, controls report changes, and ScreenText writes down what is drawn.
 * Listeners add to calls, and taken() hands these over and empties the list, so a check covers
 * what happened since the one before. The RecordingHost supplies the screen size, which has to be
 * set before a canvas is asked for its own.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Localization.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/Toggle.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;

struct WidgetTest : testing::Test {
  RecordingHost host;
  Stage stage;
  std::vector<std::string> calls;
  std::vector<std::string> taken() { return std::exchange(calls, {}); }
};

// stage.Make gives these references child widgets named after the members, and ScreenText prints
// them in this order.
struct Basket : Component {
  Ref<Label> title;
  Ref<Image> gauge;
  Ref<Image> icon;
  Ref<Button> buyButton;
  Ref<Toggle> sound;
  Ref<Label> members;
  FIELDS(title, gauge, icon, buyButton, sound, members)
};

}  // namespace

TEST_F(WidgetTest, ARectangleFollowsItsParent) {
  SceneObject& parent = SceneObject::Create("parent");
  RectTransform& outer = RectTransform::Of(parent);
  EXPECT_EQ(outer.Size(), (Vector2{1280, 720}));  // the outer one has the size of the screen
  outer.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  outer.SetSize({200, 100});

  SceneObject& child = SceneObject::Create("child", &parent);
  RectTransform& inner = RectTransform::Of(child);
  inner.SetOffsets({10, 20}, {-30, -40});
  // 200 - 10 - 30 wide and 100 - 20 - 40 high. The upper and right margins are each 20 larger than
  // the opposite ones, which moves the middle by -10 both ways.
  EXPECT_EQ(inner.Size(), (Vector2{160, 40}));
  EXPECT_EQ(child.LocalPosition(), (Vector3{-10, -10, 0}));
  inner.SetPivot({0, 0});
  inner.SetAnchors({1, 1}, {1, 1});
  inner.SetAnchoredPosition({-5, -5});
  // The anchors are on the parent's upper right corner, {100, 50} from its middle, and the pivot
  // is the child's lower left corner, which gives 100 - 5 and 50 - 5.
  EXPECT_EQ(child.LocalPosition(), (Vector3{95, 45, 0}));
  child.SetLocalPosition({0, 0, 0});
  EXPECT_EQ(inner.AnchoredPosition(), (Vector2{-100, -50}));
  EXPECT_EQ(inner.Corners()[0], Vector3{});
}

TEST_F(WidgetTest, ACanvasKeepsTheWidthOrTheHeightThatItWasDesignedFor) {
  host.Facts.ScreenWidth = 1080;
  host.Facts.ScreenHeight = 2160;
  Canvas& canvas = stage.Add<Canvas>();
  canvas.ReferenceResolution = {540, 960};
  canvas.SetMatchHeight(0);
  // The width decides: 1080 / 540 = 2, so the height is 2160 / 2 = 1080. When the height decides,
  // the factor is 2160 / 960 = 2.25 and the width 1080 / 2.25 = 480.
  EXPECT_EQ(canvas.Size(), (Vector2{540, 1080}));
  canvas.SetMatchHeight(1);
  EXPECT_EQ(canvas.Size(), (Vector2{480, 960}));
  EXPECT_EQ(canvas.FromScreen({540, 0}), (Vector2{0, -480}));
}

TEST_F(WidgetTest, AScreenHasAllTheRoomThatItWasDrawnForInEveryShape) {
  Canvas& canvas = stage.Add<Canvas>();
  // The sizes fit a design of 540 by 960, turned for wide screens, scaled by the smaller of two
  // factors so that neither side falls short. For 768 by 1024 these are 768 / 540 = 1.42 and 1024
  // / 960 = 1.07; the second gives 720 by 960.
  struct {
    int Width, Height;
    Vector2 Size;
  } cases[] = {{1080, 2400, {540, 1200}}, {768, 1024, {720, 960}}, {1024, 768, {960, 720}}, {2400, 1080, {1200, 540}}};
  for (const auto& shape : cases) {  // all cases use the same canvas, as when a device is turned
    host.Facts.ScreenWidth = shape.Width;
    host.Facts.ScreenHeight = shape.Height;
    Layout::Arrange();
    EXPECT_LT(Distance(canvas.Size(), shape.Size), 0.01f) << shape.Width << "x" << shape.Height;
  }
}

TEST_F(WidgetTest, ALabelShowsTermsInThePlayersLanguage) {
  Host<Localization>().Import("Key\tEnglish\tDeutsch\nMEMBERS\t{[0]} of {[max]}\t{[0]} von {[max]}\n");
  Host<Localization>().SetLanguage("English");
  Label& label = stage.Make<Label>();
  label.SetActive(false);
  label.SetParameter("0", 5);
  label.SetTerm("MEMBERS");
  // With false the value is kept but the text isn't written anew, so the placeholder stays until
  // the next SetParameter.
  label.SetParameter("max", 50, false);
  EXPECT_EQ(label.Text(), "5 of {[max]}");
  label.SetParameter("0", 6);
  EXPECT_EQ(label.Text(), "6 of 50");
  Host<Localization>().SetLanguage("Deutsch");
  // Has to reach this label too, although it has been inactive since its creation.
  Label::LocalizeAll();
  EXPECT_EQ(label.Text(), "6 von 50");
  label.SetTerm("UNKNOWN");
  EXPECT_EQ(label.Text(), "6 von 50");
}

TEST_F(WidgetTest, MeasuresTextsWithoutTheirTags) {
  Label& label = stage.Make<Label>();
  label.FontSize = 20;
  label.SetText("<color=#ffffff>Größe</color> <sprite name=\"coin\">\n12");
  // Seven characters of 10, half the font size: five letters, a space and the sprite. Letters
  // count once even where they take two bytes in UTF-8. The height is two lines of 24.
  EXPECT_EQ(label.PreferredWidth(), 70);
  EXPECT_EQ(label.PreferredHeight(), 48);
  label.Rect().SetSize({45, 20});
  EXPECT_EQ(label.VisibleCharacters(), 4);
  EXPECT_EQ(Layout::PreferredWidth(label.Object()), 70);
}

TEST_F(WidgetTest, AButtonHearsTheReleaseBeforeTheClickAndNothingWhileOff) {
  Button& button = stage.Make<Button>();
  button.Listen(button.Clicked, [&] { calls.push_back("click"); });
  button.Listen(button.PointerUp, [&](const PointerEvent&) { calls.push_back("up"); });
  button.Tap();
  EXPECT_THAT(taken(), ElementsAre("up", "click"));
  button.SetInteractable(false);
  button.Tap();
  EXPECT_THAT(taken(), ElementsAre("up"));
  // Reaches the listener although the button is off. The tap on the inactive button then adds
  // nothing, not even the release.
  button.Clicked.Raise();  // a click that comes from code
  button.SetActive(false);
  button.Tap();
  EXPECT_THAT(taken(), ElementsAre("click"));
}

TEST_F(WidgetTest, InAGroupTheOthersAreOffBeforeTheNewOneTells) {
  Ref<ToggleGroup> group = stage.Add<ToggleGroup>();
  Toggle& first = stage.Make<Toggle>();
  Toggle& second = stage.Make<Toggle>();
  first.SetGroup(group);
  second.SetGroup(group);
  first.SetOn(true);
  // Looks at the first toggle during the call, since the final state couldn't show which change
  // came first.
  second.Listen(second.Changed, [&](bool on) { calls.push_back(on && !first.IsOn() ? "second alone" : "wrong"); });
  first.Listen(first.Changed, [&](bool on) { calls.push_back(on ? "first on" : "first off"); });
  second.Tap();
  second.Tap();  // one of the toggles has to stay on
  EXPECT_THAT(calls, ElementsAre("first off", "second alone"));
}

TEST_F(WidgetTest, AToggleOfAScreenCanBeUntickedAgain) {
  Toggle& box = Make<Toggle>();
  box.Listen(box.Changed, [&](bool on) { calls.push_back(on ? "on" : "off"); });
  box.Tap();
  box.Tap();
  EXPECT_THAT(calls, ElementsAre("on", "off"));
}

TEST_F(WidgetTest, ControlsTellWhatCodeSetsAndSettleWhenSetWhileTheyTell) {
  InputField& field = stage.Make<InputField>();
  field.CharacterLimit = 4;
  // Changes the text while it is being told. The listener after it hears just the settled AB, and
  // setting the same text again tells nothing, or this would go on for ever.
  field.Listen(field.Changed, [&](const std::string& text) { field.SetText(text == "ab" ? "AB" : text); });
  field.Listen(field.Changed, [&](const std::string& text) { calls.push_back(text); });
  field.SetText("ab");
  // The limit counts UTF-16 units: x, two for the emoji and y make 4, so z is cut off.
  field.SetText("x😀yz");
  EXPECT_THAT(taken(), ElementsAre("AB", "x😀y"));

  Slider& slider = stage.Make<Slider>();
  slider.Listen(slider.Changed, [&](float value) { calls.push_back(ToText(value)); });
  slider.SetRange(0, 10);
  // Cut to 10 and told; the call after it sets the same value and stays silent.
  slider.SetValue(12);
  slider.SetValue(10);
  Dropdown& choice = stage.Make<Dropdown>();
  choice.Listen(choice.Changed, [&](int index) { calls.push_back(choice.Options()[std::size_t(index)]); });
  choice.SetOptions({"a", "b"});
  choice.SetValue(1);
  EXPECT_THAT(taken(), ElementsAre("10", "b"));
}

TEST_F(WidgetTest, AListOfOptionsCanBeLeftWithoutAChoice) {
  Dropdown& choice = stage.Make<Dropdown>();
  choice.SetOptions({"a", "b"});
  choice.OnTap();
  const Ref<SceneObject> list = choice.Object().FindChild(choice.Name() + "Popup");
  list->FindChild("closeButton")->Get<Button>()->Tap();
  stage.Frames();
  // list is a Ref, which turns empty when the popup is destroyed, so it can still be asked
  // afterwards.
  EXPECT_FALSE(list);
  EXPECT_EQ(choice.Value(), 0);
}

TEST_F(WidgetTest, TheScreenCanBeRead) {
  Basket& basket = stage.Make<Basket>();
  EXPECT_EQ(ScreenText(), "");  // a widget without a canvas isn't drawn
  basket.Object().Add<Canvas>();
  // Labels and images that were given nothing to show are left out.
  EXPECT_EQ(ScreenText(), "Basket\n  buyButton button\n  sound toggle\n");
  basket.title->SetText("Shop");
  basket.gauge->SetFill(0.25f);
  basket.icon->Sprite = {"coin"};
  basket.buyButton->SetInteractable(false);
  SceneObject::Create("price", &basket.buyButton->Object()).Add<Label>().SetText("1,200");
  basket.members->SetParameter("max", 50);
  basket.sound->SetActive(false);
  SceneObject& soldOut = SceneObject::Create("soldOut", &basket.Object());
  SceneObject::Create("anchor", &basket.Object());
  // Switching an object without widgets off and on gets it listed, while anchor, which wasn't
  // switched, is left out.
  soldOut.SetActive(false);
  soldOut.SetActive(true);
  Canvas& front = stage.Add<Canvas>("front");
  front.SortingOrder = 1;
  SceneObject::Create("hint", &front.Object()).Add<Label>().SetText("Tap!");
  Canvas& hidden = stage.Add<Canvas>("hidden");
  SceneObject::Create("hint", &hidden.Object()).Add<Label>().SetText("never");
  hidden.SetEnabled(false);
  EXPECT_EQ(ScreenText(),
            "Basket\n"
            "  title \"Shop\"\n"
            "  gauge 25%\n"
            "  icon image coin\n"
            "  buyButton button off\n"
            "    price \"1,200\"\n"
            "  members [max=50]\n"
            "  soldOut\n"
            "front\n"
            "  hint \"Tap!\"\n");
}
