/*
 * Tests what moves on screen: animators read from a template, tweens, sequences, easing curves and
 * the carousel. Time is driven by the Stage in frames of 0.02 seconds, so the tests stop at chosen
 * moments and look at states, values and the callbacks noted so far. End values are compared
 * exactly where rounding must not leave a rest. The animator test reaches its component through
 * text alone: the template names operations that Chest offers by name.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Operations.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Carousel.hpp"
#include "engine/ui/Widgets.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Chest : Component {
  std::vector<std::string> calls;
  void Sound(const std::string& name) { calls.push_back(name); }
  void Step(int number) { calls.push_back("step " + std::to_string(number)); }
  void Open() { calls.push_back("open"); }
  // Makes these methods callable by name from an animation's events. Step wants a number, so the
  // event's text "3" arrives as 3.
  OPERATIONS(Sound, Step, Open)
};
// The template's text mentions just an Animator; the Chest on its copy comes from this link to the
// template's name.
COMPONENT(Chest, "ChestShow")

struct ShowTest : testing::Test {
  // Declared before the stage, so it is there first and is destroyed last.
  RecordingHost host;
  Stage stage;
};

}  // namespace

TEST_F(ShowTest, AnAnimatorCallsOperationsByNameAtTheirTime) {
  host.Assets.AddResource("UI/Prefab/ChestShow.template", Bytes(R"(
    + Animator
    States:
      Closed
      Opening
        Trigger: Go
        Length: 1
        Next: Opened
        Events:
          Sound
            Time: 0.1
            Text: CREAK
          Step
            Time: 0.5
            Text: 3
          Open
            Time: 1
      Opened
  )"));
  Chest& chest = *Copy(*Templates::Find("ChestShow")).Get<Chest>();
  Animator& animator = *chest.Object().Get<Animator>();
  EXPECT_EQ(animator.CurrentState(), "Closed");
  animator.SetTrigger("Go");
  // A trigger is merely remembered here; the state changes with the next frame.
  EXPECT_EQ(animator.CurrentState(), "Closed");
  stage.Seconds(0.6f);
  EXPECT_EQ(animator.CurrentState(), "Opening");
  EXPECT_FLOAT_EQ(animator.NormalizedTime(), 0.6f);
  EXPECT_THAT(std::exchange(chest.calls, {}), ElementsAre("CREAK", "step 3"));
  animator.Speed = 2;
  // At double speed 0.2 seconds carry the animation from 0.6 to its end at 1. The two extra frames
  // leave room for rounding and the change to Opened.
  stage.Seconds(0.2f);
  stage.Frames(2);
  // An event placed at the very end must still be called, although the state is left there.
  EXPECT_THAT(chest.calls, ElementsAre("open"));
  EXPECT_EQ(animator.CurrentState(), "Opened");

  animator.SetTrigger("Vanish");  // there is no animation for this trigger
  animator.SetTrigger("Appear");
  // Takes the trigger back before a frame has used it, so Vanish stays the last word.
  animator.ResetTrigger("Appear");
  stage.Frames();
  EXPECT_EQ(animator.CurrentState(), "Vanish");
}

TEST_F(ShowTest, TweensReachTheirEndExactly) {
  Image& image = stage.Make<Image>();
  std::vector<std::string> calls;
  Tween fade = FadeTo(image, 0.1f, 0.2f)
                   .SetDelay(0.1f)
                   .OnStart([&] { calls.push_back("start"); })
                   .OnComplete([&] { calls.push_back("complete"); })
                   .OnKill([&] { calls.push_back("end"); });
  stage.Seconds(0.08f);
  // Still within the delay of 0.1 seconds.
  EXPECT_THAT(calls, IsEmpty());
  stage.Seconds(0.12f);
  // After 0.2 seconds in all the fade is halfway, so its value lies strictly between both ends.
  EXPECT_GT(image.Alpha(), 0.1f);
  EXPECT_LT(image.Alpha(), 1);
  stage.Seconds(0.1f);
  EXPECT_EQ(image.Alpha(), 0.1f);
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("start", "complete", "end"));

  // Works on a tween that has already ended and puts the starting value back at once. Complete
  // then jumps to the end without a frame, and no second start is noted.
  fade.Restart();
  EXPECT_EQ(image.Alpha(), 1);
  fade.Complete();
  EXPECT_EQ(image.Alpha(), 0.1f);
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("complete", "end"));

  // With no duration the target is reached inside the call.
  FadeTo(image, 0.7f, 0);
  EXPECT_EQ(image.Alpha(), 0.7f);
  const Tween last = FadeTo(image, 0, 1);
  image.Object().Destroy();
  stage.Frames(2);
  // A tween ends by itself when the object it works on is gone.
  EXPECT_FALSE(last);
}

TEST_F(ShowTest, ASequenceGoesOnWhenAnObjectOfItIsGone) {
  SceneObject& object = SceneObject::Create("object");
  bool done = false;
  const Tween pop = Sequence().Append(ScaleTo(object, {2, 2, 2}, 0.1f)).AppendCallback([&] { done = true; }).Run();
  // The scaling loses its object before the first frame, but the callback behind it must still
  // come.
  object.Destroy();
  stage.Seconds(0.2f);
  EXPECT_TRUE(done);
}

TEST_F(ShowTest, ASequenceRunsItsPartsInTurn) {
  SceneObject& object = SceneObject::Create("object");
  std::vector<std::string> calls;
  // Move and scale begin together; the callback waits for the longer one at 0.2 seconds, and the
  // way back runs from 0.2 to 0.4.
  Tween move = Sequence()
                   .Append(MoveTo(object, {10, 0, 0}, 0.1f).SetEase(Ease::Linear))
                   .Join(ScaleTo(object, {2, 2, 2}, 0.2f))
                   .AppendCallback([&] { calls.push_back("middle"); })
                   .Append(MoveTo(object, {0, 0, 0}, 0.2f))
                   .Run()
                   .OnComplete([&] { calls.push_back("done"); });
  stage.Seconds(0.06f);
  // 0.06 of 0.1 seconds on a straight line from 0 to 10.
  EXPECT_FLOAT_EQ(object.LocalPosition().x, 6);
  stage.Seconds(0.16f);
  EXPECT_EQ(object.LocalScale(), (Vector3{2, 2, 2}));
  EXPECT_THAT(calls, ElementsAre("middle"));
  stage.Seconds(0.2f);
  EXPECT_EQ(object.LocalPosition(), Vector3{});
  EXPECT_THAT(calls, ElementsAre("middle", "done"));
  EXPECT_FALSE(move);
}

TEST_F(ShowTest, EasingsStartAtNothingAndEndAtAll) {
  for (const Enumerator& ease : Enumerators<Ease>()) {
    EXPECT_EQ(Eased(Ease(ease.Value), 0), 0) << ease.Name;
    EXPECT_EQ(Eased(Ease(ease.Value), 1), 1) << ease.Name;
    // Close to the ends the curve must be near its end values too, which reveals a jump hidden
    // behind exact results at 0 and 1.
    EXPECT_NEAR(Eased(Ease(ease.Value), 0.999f), 1, 0.03) << ease.Name;
    EXPECT_NEAR(Eased(Ease(ease.Value), 0.001f), 0, 0.03) << ease.Name;
  }
  // 1 - (1 - 0.5)^2 = 0.75.
  EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
}

namespace {

struct Deck {
  int Pressed = 0;
};

// Remembers the last content and position it was given, so the test can read what a player would
// see.
struct Card : CarouselCell<std::string, Deck> {
  std::string text;
  float place = -1;
  void UpdateContent(const std::string& name) override { text = name; }
  void UpdatePosition(float position) override { place = position; }
};

struct Cards : Carousel<Card> {};

}  // namespace

TEST_F(ShowTest, ACarouselHasCardsForWhatIsInSight) {
  Cards& cards = stage.Make<Cards>();
  ScrollPositionController& position = stage.Make<ScrollPositionController>();
  // The controller knows nothing of the cards; this passes each change of position on to them.
  cards.Listen(position.PositionChanged, [&](float value) { cards.UpdatePosition(value); });
  cards.UpdateContents({"a", "b", "c", "d", "e", "f", "g", "h"});
  position.SetCount(8);
  const auto shown = [&] {
    // Sorted by place, because the order of the cells needn't be that on screen. Two cards at one
    // place would overwrite each other and show up as a missing letter.
    std::map<float, std::string> texts;
    for (const Ref<Card>& card : cards.Cells()) {
      if (card->Object().IsActive()) texts[card->place] = card->text;
    }
    std::string all;
    for (const auto& [place, text] : texts) all += text;
    return all;
  };
  // At the first item there is nothing to the left, so just the item and two to its right are in
  // sight.
  EXPECT_EQ(shown(), "abc");
  position.ScrollTo(5, 0.4f);
  stage.Seconds(0.5f);
  // Index 5 is f, with two neighbours on either side; the half second covers the whole scroll of
  // 0.4.
  EXPECT_EQ(shown(), "defgh");
  EXPECT_EQ(position.FocusedIndex(), 5);
}
