#pragma once

#include <string>

#include "engine/Operations.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/Sprite.hpp"
#include "sdk/TextManager.hpp"

// Shows a text of the SDK on a label.
class LocalizeText : public Component {
 public:
  using StringTag = Norvik::TextManager::StringTag;

  OptionalRef<Label> textMesh;  // without one the label on the same object
  StringTag key = StringTag::Max;
  std::string stringKey;  // the name of the tag; counts before `key`
  FIELDS(textMesh, key, stringKey)

  StringTag Text() const { return key; }
  void SetText(StringTag tag);
  const std::string& StringKey() const { return stringKey; }
  void SetStringKey(const std::string& name);  // a name that is no tag changes nothing
  void SetText();

  void OnWake() override;
  void OnStart() override { SetText(); }
};

using ManagedText = LocalizeText;

// Cuts a text that is too long for its label, and ends it with "...".
class UITextEllipsis : public Component {
 public:
  static constexpr std::string_view ELLIPSIS = "...";

  OptionalRef<Label> m_Text;  // without one the label on the same object
  bool updateWhenEnabled = false;
  FIELDS(m_Text, updateWhenEnabled)

  void DoEllipsis();
  static bool NeedsEllipsis(const Label& label);
  float GetPreferredWidth(std::string_view text) const { return m_Text ? m_Text->WidthOf(text) : 0; }
  static bool IsOverSize(float boxWidth, float preferredWidth) { return boxWidth < preferredWidth; }

  void OnWake() override { initialize(); }
  void OnEnable() override;

 private:
  void initialize();
};

// Takes the line breaks out of a label's text.
class LineBreakRemove : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)

  void RemoveLineBreak() { replaceLineBreaks(""); }
  void ReplaceLineBreakToSpace() { replaceLineBreaks(" "); }
  void DelayedReplaceLineBreakToSpace();  // in the next frame

 private:
  void replaceLineBreaks(std::string_view with);
  Subscription _delayDisposable;
};

// Takes the shadow off one label; others that share its material keep theirs.
class UiTextOutlineRemover : public Component {
 public:
  OptionalRef<Label> textMesh;  // without one the label on the same object
  FIELDS(textMesh)
  void OnWake() override;
};

// Keeps a slider and an input field at the same number.
class SliderTextDelegator : public Component {
 public:
  Ref<InputField> mText;
  Ref<Slider> mSlider;
  FIELDS(mText, mSlider)

  void SliderToText(float value);
  void TextToSlider(const std::string& text);
  OPERATIONS(SliderToText, TextToSlider)
  void OnWake() override;
};

// The name of the game as artwork in the player's language.
class UiGameNameText : public Component {
 public:
  SpriteAtlas nameAtlas;
  Ref<Image> image;
  FIELDS(nameAtlas, image)
  void OnStart() override;
};

class UiNorvikRightsText : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)
  void OnStart() override;
};

// Shows the client's version on the label of its own object.
class BuildDateText : public Component {
 public:
  static std::string GetBuildVersionString();
  static std::string GetRevString();  // a blank and the revision, when the build says one
  void OnRevClick();                  // the 11th click shows the revision
  OPERATIONS(OnRevClick)

  void OnWake() override;
  void OnStart() override;

 private:
  Ref<Label> _styledLabel;
  int _revClickCount = 0;
};
using BuildDate = BuildDateText;
