/*
 * Checks how objects with parts come into being: as blanks, as copies, from templates and from
 * text. Stage::Make gives the references named in FIELDS child objects of their own, and Copy
 * duplicates such a tree. Templates::Find and Scenes::Load build one from a resource in the
 * RecordingHost, where the text states what differs from a blank. Parts have to be in place before
 * OnWake runs, and Room records whether they were.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;

struct Lamp : Component {
  Color color;
  float power = 1;
  std::string label;
  std::vector<Color> shades;
  FIELDS(color, power, label, shades)
};
COMPONENT(Lamp)

struct House;

struct Room : Component {
  struct Window {
    std::string view;
    Ref<Lamp> lamp;
    FIELDS(view, lamp)
  };
  // House refers to a Room and Room back to a House, so making a new part for each reference would
  // go on for ever. The kitchen gets the house that holds it instead.
  Ref<House> house;
  Ref<Lamp> lamp;
  std::vector<Window> windows;
  FIELDS(house, lamp, windows)

  bool hadLampWhenItWoke = false;
  // Remembers the state at the moment of waking, since a later look at lamp couldn't tell whether
  // it came in time.
  void OnWake() override { hadLampWhenItWoke = bool(lamp); }
};

struct House : Component {
  Ref<SceneObject> roof;
  Ref<Room> kitchen;
  std::vector<Ref<Lamp>> lamps{2};
  Template<Room> guestRoom;
  FIELDS(roof, kitchen, lamps, guestRoom)
};
COMPONENT(Room)
COMPONENT(House, "UI/Prefab/Town/House")

struct Folder : Component {
  Template<Folder> inner;
  FIELDS(inner)
};
COMPONENT(Folder, "Folder")

struct TemplateTest : testing::Test {
  RecordingLog log;
  RecordingHost host;
  Stage stage;
};

}  // namespace

TEST_F(TemplateTest, ABlankHasEveryPartBeforeItWakes) {
  House& house = stage.Make<House>();
  EXPECT_EQ(house.roof, house.Object().FindChild("roof"));
  EXPECT_EQ(house.lamps[1], house.Object().FindChild("lamps[1]")->Get<Lamp>());
  EXPECT_EQ(house.kitchen->house, Ref<House>(house));  // here the circle of references ends
  EXPECT_NE(house.kitchen->lamp, house.lamps[0]);
  EXPECT_TRUE(house.kitchen->hadLampWhenItWoke);
}

TEST_F(TemplateTest, ACopyPointsInsideItselfWhereItsOriginalDid) {
  House& house = stage.Make<House>();
  house.kitchen->lamp->power = 7;
  // One reference leads to a lamp inside the house, the other to one outside. The copy must get
  // its own counterpart of the first and share the second.
  house.lamps[0] = house.kitchen->lamp;
  house.kitchen->SetActive(false);
  const Ref<Lamp> outside = stage.Make<Lamp>();
  house.lamps[1] = outside;

  House& copy = Copy(house);
  EXPECT_TRUE(copy.kitchen->Object().IsBelow(copy.Object()));
  EXPECT_EQ(copy.kitchen->house, Ref<House>(copy));
  EXPECT_EQ(copy.lamps[0], copy.kitchen->lamp);
  EXPECT_EQ(copy.lamps[0]->power, 7);
  EXPECT_EQ(copy.lamps[1], outside);
  EXPECT_FALSE(copy.kitchen->Object().IsActiveSelf());
}

TEST_F(TemplateTest, ACopyMayStandInsideItsOriginal) {
  SceneObject& shelf = SceneObject::Create("shelf");
  SceneObject& box = SceneObject::Create("box", &shelf);
  SceneObject& copy = Copy(shelf, &box);
  EXPECT_EQ(copy.ChildCount(), 1);
  // The copy was put into the original box, yet its own box is empty; otherwise it would contain
  // itself.
  EXPECT_EQ(copy.FindChild("box")->ChildCount(), 0);
}

TEST_F(TemplateTest, ATemplateSleepsWhereNothingFindsIt) {
  House& house = stage.Make<House>();
  // The template has its parts but hasn't woken. Waking is left to the copies that Make returns.
  EXPECT_FALSE(house.guestRoom->hadLampWhenItWoke);
  house.guestRoom->lamp->power = 3;
  EXPECT_EQ(SceneObject::FindAll<Room>(true).size(), 1u);
  Room& room = house.guestRoom.Make(house.roof.Get());
  EXPECT_TRUE(room.hadLampWhenItWoke);
  EXPECT_EQ(room.lamp->power, 3);
  EXPECT_EQ(room.Object().Parent(), house.roof.Get());
  // Both houses lead to one template object, so the power of 3 set through the first also holds
  // for rooms made by the second.
  EXPECT_EQ(&*stage.Make<House>().guestRoom, &*house.guestRoom) << "screens that come and go leave nothing behind";
}

TEST_F(TemplateTest, AFileSaysWhatDiffersFromTheBlank) {
  host.Assets.AddResource("UI/Prefab/Town/House.template", Bytes(R"(
    # A house with a view
    kitchen
      windows:
        sea
        garden
          lamp: none
      + Lamp
      power: 2.5
      shades:
        #00ff00
        # not this one
        #0000ff
    lamps: 3
    lamps[2]
      color: #ff0000
      active: no
    roof: kitchen
    chimney
      position: 1 2
    nonsense: 4
    kitchen
      lamp: ../lamps[2]
  )"));
  const Ref<SceneObject> original = Templates::Find("UI/Prefab/Town/House");
  ASSERT_TRUE(original);
  EXPECT_EQ(original, Templates::Find("Town/House"));
  EXPECT_THAT(Templates::In("Town"), ElementsAre(original));
  EXPECT_THAT(log.Lines, ElementsAre("error: Town/House:21: no such member: nonsense: 4"));

  House& house = *Copy(*original).Get<House>();
  ASSERT_EQ(house.kitchen->windows.size(), 2u);
  EXPECT_EQ(house.kitchen->windows[1].view, "garden");
  EXPECT_TRUE(house.kitchen->windows[0].lamp);
  EXPECT_FALSE(house.kitchen->windows[1].lamp);
  EXPECT_EQ(house.kitchen->Object().Get<Lamp>()->power, 2.5f);
  // A hash with a space after it starts a remark, while one with digits is a colour, which leaves
  // two shades.
  EXPECT_THAT(house.kitchen->Object().Get<Lamp>()->shades, ElementsAre(Color{0, 1, 0, 1}, Color{0, 0, 1, 1}));
  EXPECT_EQ(house.lamps[2]->color, (Color{1, 0, 0, 1}));
  EXPECT_FALSE(house.lamps[2]->Object().IsActiveSelf());
  EXPECT_EQ(house.roof, Ref<SceneObject>(house.kitchen->Object()));
  EXPECT_EQ(house.kitchen->lamp, house.lamps[2]);
  EXPECT_FALSE(house.Object().FindChild("roof"));  // the house has no use any more for a roof of its own
  EXPECT_FALSE(house.kitchen->Object().FindChild("windows[1].lamp"));
  EXPECT_EQ(house.Object().FindChild("chimney")->LocalPosition(), (Vector3{1, 2, 0}));
  EXPECT_FALSE(Templates::Find("Town/Castle"));
}

TEST_F(TemplateTest, AFileMayNameItsOwnTemplate) {
  host.Assets.AddResource("UI/Prefab/Folder.template", Bytes("inner: Folder"));
  const Ref<SceneObject> original = Templates::Find("Folder");
  // The name is looked up for the very template being built, and it has to give that same object
  // instead of beginning another.
  EXPECT_EQ(Ref<SceneObject>(original->Get<Folder>()->inner->Object()), original);
}

TEST_F(TemplateTest, ASceneCanBeDrawnToo) {
  host.Assets.AddResource("Scenes/Village.scene", Bytes("house\n  + Room\nshed\n  + Lamp\n  power: 4\n"));
  EXPECT_TRUE(Scenes::Load("village", SceneMode::Added));
  stage.Frames(3);
  EXPECT_TRUE(SceneObject::Find("house")->Get<Room>()->hadLampWhenItWoke);
  EXPECT_EQ(SceneObject::Find("shed")->Get<Lamp>()->power, 4);
  Scenes::Unload("Village");
  EXPECT_FALSE(SceneObject::Find("house"));
}
