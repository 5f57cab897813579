/*
 * Checks widgets that rewrite, move or style the text of a label. Most tests set a text or a
 * style, let the stage run for as long as the widget needs, and then read the label back. The
 * material tests compare pointers as well as values, since the point there is which labels share a
 * material and which have one of their own.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/physics/Material.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "ui/StyledMaterials.hpp"
#include "ui/TextScrollLeftToRight.hpp"
#include "ui/TextWidgets.hpp"

namespace {

struct TextWidgetsTest : testing::Test {
  RecordingHost host;
  Stage stage;

  // Makes a label with room for so many characters.
  Label& box(float characters, std::string text) {
    // At font size 20 a character is 10 units wide, so the width is the number of characters times
    // ten. The centred anchors keep it independent of the parent.
    Label& label = stage.Make<Label>();
    label.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    label.FontSize = 20;
    label.Rect().SetSize({characters * 10, 20});
    label.SetText(std::move(text));
    return label;
  }
};

}  // namespace

TEST_F(TextWidgetsTest, AnEllipsisLooksTwoCharactersAhead) {
  struct Case {
    float Room;
    const char* Text;
    const char* Shown;
  };
  // A text that fits stays whole, even if it fills the box exactly. Otherwise one character fewer
  // than the room is kept and the dots are added: room 5 keeps ABCD, room 1 keeps nothing. Umlauts
  // and an escaped <lt> count as one character each, although they take several bytes.
  for (const Case& one : {Case{5, "ABCDEFGH", "ABCD..."}, Case{5, "ABCDE", "ABCDE"}, Case{5, "ÄÖÜäöü", "ÄÖÜä..."},
                          Case{6, "Max<lt><lt><lt><lt>", "Max<lt><lt>..."}, Case{1, "AB", "..."}, Case{5, "", ""}}) {
    Label& label = box(one.Room, one.Text);
    label.Object().Add<UITextEllipsis>().DoEllipsis();
    EXPECT_EQ(label.Text(), one.Shown);
  }
  Label& label = box(5, "");
  label.Object().Add<UITextEllipsis>();
  label.SetText("ABCDEFGH");  // the label does it by itself when its text changes
  EXPECT_EQ(label.Text().substr(0, 4), "ABCD");
}

TEST_F(TextWidgetsTest, LineBreaksGoOrBecomeBlanks) {
  LineBreakRemove& remover = stage.Make<LineBreakRemove>();
  remover.text->SetText("a\nb<br>c");
  // The delayed version leaves the text alone until the next frame, and asking twice does no more
  // than asking once. Both the newline and the tag become a single blank.
  remover.DelayedReplaceLineBreakToSpace();
  remover.DelayedReplaceLineBreakToSpace();
  EXPECT_EQ(remover.text->Text(), "a\nb<br>c");
  stage.Frames();
  EXPECT_EQ(remover.text->Text(), "a b c");
  remover.text->SetText("a\nb<br>c");
  // This one works at once and puts nothing in place of the breaks, so no frame is needed.
  remover.RemoveLineBreak();
  EXPECT_EQ(remover.text->Text(), "abc");
}

TEST_F(TextWidgetsTest, ALongLineScrollsToItsEndAndBack) {
  TextScrollLeftToRight& scroll = stage.Make<TextScrollLeftToRight>();
  RectTransform::Of(scroll).SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  RectTransform::Of(scroll).SetSize({60, 20});
  scroll.right = true;
  scroll.scrollText->FontSize = 20;
  scroll.scrollText->SetText("0123456789");  // the text is 40 units too long
  // The first half second is added to the ten that the way to the end takes. The text is then 100
  // - 60 = 40 units to the left, and ten more seconds bring it back to the start before it sets
  // out again.
  stage.Seconds(0.5f + 10);
  EXPECT_NEAR(scroll.scrollText->Rect().AnchoredPosition().x, -40, 1);
  stage.Seconds(10);
  EXPECT_NEAR(scroll.scrollText->Rect().AnchoredPosition().x, 0, 1);
  stage.Seconds(1);
  EXPECT_LT(scroll.scrollText->Rect().AnchoredPosition().x, 0);
  // Six characters are exactly the 60 units of the box, so there is nothing to scroll and the text
  // has to come to rest at zero, wherever it was.
  scroll.scrollText->SetText("012345");
  stage.Seconds(25);
  EXPECT_EQ(scroll.scrollText->Rect().AnchoredPosition().x, 0);
}

TEST_F(TextWidgetsTest, TextsOfTheSdkGoByTag) {
  LocalizeText& text = stage.Make<LocalizeText>();
  text.textMesh = stage.Make<Label>();
  stage.Frames();
  EXPECT_EQ(text.textMesh->Text(), "");
  // An unknown key does not throw but gives Max, the value that stands for no tag.
  text.SetStringKey("no such tag");
  EXPECT_EQ(text.Text(), LocalizeText::StringTag::Max);
  text.SetStringKey("Quit");
  EXPECT_EQ(text.Text(), LocalizeText::StringTag::Quit);
  EXPECT_NE(text.textMesh->Text(), "");
}

TEST_F(TextWidgetsTest, TheEleventhClickShowsTheRevision) {
  host.Assets.AddResource("Version.txt", Bytes("rev 77"));
  BuildDateText& build = SceneObject::Create("build").Add<BuildDateText>();
  build.Object().Add<Label>();
  // Called by hand once the label exists, because the component was added to the object before it.
  build.OnWake();
  stage.Frames();
  const Ref<Label> label = build.Object().Get<Label>();
  // Clicks that arrive as a message and direct calls go into the same count: ten messages change
  // nothing and the direct call is the eleventh.
  for (int i = 0; i < 10; ++i) build.OnMessage("OnRevClick", "");
  EXPECT_EQ(label->Text(), "2.1.11");
  build.OnRevClick();
  EXPECT_EQ(label->Text(), "2.1.11 rev 77");
}

TEST_F(TextWidgetsTest, LabelsOfOneLookShareTheirMaterial) {
  // Each label gets a font material of its own with equal content, so equal pointers can only come
  // from the sharing by look.
  const auto materialFor = [&](const TextStyle& style) {
    Label& label = stage.Make<Label>();
    label.SetMaterial(Ptr<Material>::Make(Material{"font"}));
    label.Object().Add<UiStyledMaterialPreset>().Style = style;
    stage.Frames();
    return label.SharedMaterial();
  };
  TextStyle style;
  style.outLineThickness = 0.2f;
  const Ptr<Material> first = materialFor(style);
  // The thickness of the outline also widens the face of the letters by the same amount.
  EXPECT_EQ(first->Float("_FaceDilate"), 0.2f);
  EXPECT_EQ(materialFor(style), first);
  // Without an outline its thickness is not part of the look, so changing it to 0.5 still finds
  // the plain material.
  style.useOutline = false;
  const Ptr<Material> plain = materialFor(style);
  EXPECT_NE(plain, first);
  style.outLineThickness = 0.5f;
  EXPECT_EQ(materialFor(style), plain);
  style.useUnderLay = false;
  const Ptr<Material> flat = materialFor(style);
  EXPECT_EQ(flat->Float("_UnderlayDilate"), -1);
  // The offset of the shadow does count, even while the shadow is off: a different offset gives a
  // different material.
  style.underLayOffsetX = 1;
  EXPECT_NE(materialFor(style), flat);
  // A restart forgets the shared materials. The style is again that of the flat material, which is
  // still held here, yet a new one is made.
  StormleaUtil::WhenRestartIOSApp.Raise();
  style.underLayOffsetX = 0;
  EXPECT_NE(materialFor(style), flat);
}

TEST_F(TextWidgetsTest, OneLabelGetsAnOutlineAloneAndKeepsTheWeightOfItsLetters) {
  const auto look = Ptr<Material>::Make(Material{"font"});
  // The look brings its own letter weight. The outline of 0.2 must leave it at 0.1, unlike
  // UiStyledMaterialPreset, which sets the two together.
  look->Floats["_FaceDilate"] = 0.1f;
  Label& label = stage.Make<Label>();
  label.SetMaterial(look);
  SceneObject& object = label.Object();
  object.SetActive(false);
  object.Add<StyledMaterialPreset>().Style.outLineThickness = 0.2f;
  object.SetActive(true);
  EXPECT_EQ(label.SharedMaterial()->Float("_OutlineWidth"), 0.2f);
  EXPECT_EQ(label.SharedMaterial()->Float("_FaceDilate"), 0.1f);
  // The label works on a copy. Writing into the look itself would put the outline on every label
  // that uses it.
  EXPECT_EQ(look->Float("_OutlineWidth"), 0);
}

TEST_F(TextWidgetsTest, OneLabelLosesItsShadowAlone) {
  const auto look = Ptr<Material>::Make(Material{"font"});
  look->Floats["_UnderlayDilate"] = 0.5f;
  Label &flat = stage.Make<Label>(), &other = stage.Make<Label>();
  flat.SetMaterial(look);
  other.SetMaterial(look);
  // Both labels start with the same material, so the remover has to give this one its own before
  // it changes the shadow.
  flat.Object().Add<UiTextOutlineRemover>();
  EXPECT_EQ(flat.SharedMaterial()->Float("_UnderlayDilate"), -1);
  EXPECT_EQ(other.SharedMaterial()->Float("_UnderlayDilate"), 0.5f);
}
