/*
 * Small components that put text on labels or alter what is there, independent of each other. Some
 * look up their label in OnWake, before OnStart or an event needs it, and do nothing if there is
 * none. Others work by events: a layout change shortens a text, a slider and an input field pass
 * on their values, and clicks are counted until the revision appears.
 */
#include "ui/TextWidgets.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/physics/Material.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/config/GlobalConfig.hpp"

COMPONENT(LocalizeText)
COMPONENT(UITextEllipsis)
COMPONENT(LineBreakRemove)
COMPONENT(UiTextOutlineRemover)
COMPONENT(SliderTextDelegator)
COMPONENT(UiGameNameText)
COMPONENT(UiNorvikRightsText)
COMPONENT(BuildDateText)

using Norvik::TextManager;

// --- Texts of the SDK

void LocalizeText::OnWake() {
  if (!textMesh) textMesh = Object().Get<Label>();
}

void LocalizeText::SetText() {
  if (!textMesh) return;
  // A stringKey that names a tag replaces key; otherwise key stays as it was. Max stands for no
  // tag and empties the label.
  TryParseEnum(stringKey, key);
  textMesh->SetText(key == StringTag::Max ? "" : TextManager::GetString(key));
}

void LocalizeText::SetText(StringTag tag) {
  if (key != tag) {
    key = tag;
    // The name has to follow the tag, or SetText() would parse the old name and bring the old tag
    // back.
    stringKey = EnumName(tag);
  }
  SetText();
}

void LocalizeText::SetStringKey(const std::string& name) {
  // Parsing writes straight into key, so only the name is left to store.
  if (name == stringKey || !TryParseEnum(name, key)) return;
  stringKey = name;
  SetText();
}

// --- Texts that are too long

void UITextEllipsis::initialize() {
  if (!m_Text) m_Text = Object().Get<Label>();
  if (m_Text) Listen(m_Text->LayoutChanged, &UITextEllipsis::DoEllipsis);
}

void UITextEllipsis::OnEnable() {
  if (updateWhenEnabled) DoEllipsis();
}

bool UITextEllipsis::NeedsEllipsis(const Label& label) {
  return IsOverSize(label.Rect().Size().x, label.PreferredWidth());
}

// Takes characters as long as the next two fit as well.
void UITextEllipsis::DoEllipsis() {
  if (!IsActive() || !m_Text || !NeedsEllipsis(*m_Text)) return;
  const std::string text = m_Text->Text();
  const float width = m_Text->Rect().Size().x;
  std::size_t kept = 0;
  while (kept < text.size()) {
    // Steps by whole characters, so that a cut doesn't split one that takes several bytes.
    const std::size_t next = EndOfCharacter(text, kept);
    const std::size_t second = next < text.size() ? EndOfCharacter(text, next) : next;
    // With characters 10 wide and a box of 30, "ABCDE" passes at "AB" and "ABC" and stops at
    // "ABCD". Two are kept, which gives "AB..."; the place of the third goes to the dots.
    if (GetPreferredWidth(std::string_view(text).substr(0, second)) > width) break;
    kept = next;
  }
  m_Text->SetText(kept == text.size() ? text : text.substr(0, kept) + std::string(ELLIPSIS));
}

void LineBreakRemove::replaceLineBreaks(std::string_view with) {
  if (!text) return;
  std::string result = text->Text();
  for (const std::string_view lineBreak : {"\n", "<br>"}) {
    // The search goes on behind what was put in. Each break is replaced by itself, so two in a row
    // become two blanks.
    for (std::size_t at = 0; (at = result.find(lineBreak, at)) != std::string::npos; at += with.size()) {
      result.replace(at, lineBreak.size(), with);
    }
  }
  text->SetText(result);
}

void LineBreakRemove::DelayedReplaceLineBreakToSpace() {
  // The component may be destroyed before the next frame, hence the check of the Ref.
  _delayDisposable = AfterFrames(1, [self = Ref(*this)] {
    if (self) self->ReplaceLineBreakToSpace();
  });
}

void UiTextOutlineRemover::OnWake() {
  if (!textMesh) textMesh = Object().Get<Label>();
  // The same value that TextStyle uses for a shadow that is off. An outline isn't touched.
  if (textMesh) textMesh->OwnMaterial().Floats["_UnderlayDilate"] = -1;
}

// --- Numbers and names

void SliderTextDelegator::OnWake() {
  if (mSlider) Listen(mSlider->Changed, &SliderTextDelegator::SliderToText);
  if (mText) Listen(mText->Changed, &SliderTextDelegator::TextToSlider);
}

void SliderTextDelegator::SliderToText(float value) {
  if (mText) mText->SetText(ToText(value));
}

void SliderTextDelegator::TextToSlider(const std::string& text) {
  // Text that isn't a number, such as a half-typed entry, leaves the slider where it is.
  const Maybe<float> value = TryParseNumber<float>(text);
  if (value && mSlider) mSlider->SetValue(*value);
}

void UiGameNameText::OnStart() {
  const Sprite name = nameAtlas.Find(Host<Localization>().CurrentLanguage());
  // A language without artwork hides the image instead of showing the wrong name.
  image->SetActive(bool(name));
  if (name) image->Sprite = name;
}

void UiNorvikRightsText::OnStart() {
  // Read once at the start, in UTC; a label that stays open over New Year keeps the old year.
  const auto year = Time::UtcNow().Year();
  text->SetText("© 2020-" + std::to_string(year) + " NORVIK. All rights reserved.");
}

std::string BuildDateText::GetBuildVersionString() { return GlobalConfig::VersionInfo::ClientVersionToString(); }

std::string BuildDateText::GetRevString() {
  const Maybe<Bytes> revision = Host<Assets>().LoadResource("Version");
  return revision ? " " + std::string(AsText(*revision)) : "";
}

void BuildDateText::OnWake() {
  _styledLabel = Object().Get<Label>();
  // The button may sit on an object above the label. Without one the version is still shown, but
  // no clicks are counted.
  if (const Ref<Button> button = Object().Above<Button>()) Listen(button->Clicked, &BuildDateText::OnRevClick);
}

void BuildDateText::OnStart() {
  if (_styledLabel) _styledLabel->SetText(GetBuildVersionString());
}

void BuildDateText::OnRevClick() {
  // Ten clicks only count. The 11th shows the revision and sets the count back to 0, however much
  // time lies between them.
  if (++_revClickCount <= 10) return;
  _revClickCount = 0;
  if (_styledLabel) _styledLabel->SetText(GetBuildVersionString() + GetRevString());
}
