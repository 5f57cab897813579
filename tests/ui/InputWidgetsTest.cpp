/*
 * Checks a group of buttons where one element is on, and a toggle that can be tapped or dragged.
 * Both are driven through their buttons and pointer events, and the callbacks are recorded in
 * order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "support/Stage.hpp"
#include "ui/ButtonGroup.hpp"
#include "ui/InputWidgets.hpp"

namespace {

using testing::ElementsAre;

struct InputWidgetsTest : testing::Test {
  Stage stage;
  std::vector<std::string> calls;
};

}  // namespace

TEST_F(InputWidgetsTest, AGroupHasOneElementOn) {
  // Created inactive, so that the elements, their faces and the initial IsOn are in place before
  // the group wakes.
  SceneObject& root = SceneObject::Create("group", nullptr, false);
  std::vector<Ref<ButtonGroupElement>> elements;
  for (const char* name : {"a", "b"}) {
    elements.push_back(SceneObject::Create(name, &root).Add<ButtonGroupElement>());
    for (const char* face : {"off", "on"}) SceneObject::Create(face, &elements.back()->Object()).Add<Button>();
  }
  elements[1]->IsOn = true;
  ButtonGroup& group = root.Add<ButtonGroup>();
  root.SetActive(true);
  const auto shown = [&](int element, const char* face) {
    return elements[std::size_t(element)]->Object().FindChild(face)->IsActiveSelf();
  };
  EXPECT_EQ(group.SelectdElement(), elements[1]->Id());
  EXPECT_TRUE(shown(0, "off") && !shown(0, "on") && shown(1, "on") && !shown(1, "off"));

  group.Listen(elements[0]->OnClickAsObservable(), [&] { calls.push_back("a"); });
  // A tap on either face counts as a click on the element. The second tap hits an element that is
  // already on and must leave it on.
  for (const char* face : {"off", "on"}) elements[0]->Object().FindChild(face)->Get<Button>()->Tap();
  EXPECT_THAT(calls, ElementsAre("a", "a"));
  EXPECT_EQ(elements[1]->State(), ButtonGroupElement::STATE::OFF);
  EXPECT_TRUE(shown(0, "on") && shown(1, "off"));
}

TEST_F(InputWidgetsTest, AToggleFollowsATapOrTheSideThatItWasDraggedTo) {
  ToggleSlider& toggle = stage.Make<ToggleSlider>();
  toggle.SetCallBack([&] { calls.push_back("on"); }, [&] { calls.push_back("off"); });
  toggle.Tap();
  // Changes the view without a callback; the tap before it is what recorded "off".
  toggle.ViewOnOff(false);
  PointerEvent event;
  event.Delta = {60, 0};  // 60 of the 100 units from off to on
  toggle.anim->Play("", 1);
  toggle.Dragged.Raise(event);
  EXPECT_NEAR(toggle.KnobPlace(), 0.6f, 0.001f);
  // Let go at 0.6, past the middle, the knob goes to on.
  toggle.PointerUp.Raise(event);
  EXPECT_TRUE(toggle.isOn());
  // Calls back although the toggle is already on, hence the second "on".
  toggle.SetIsOn(true);
  EXPECT_THAT(calls, ElementsAre("off", "on", "on"));
  stage.Frames(2);
  EXPECT_EQ(toggle.anim->NormalizedTime(), 0);
}
