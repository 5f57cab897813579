/*
 * Turns a clan badge into text and back, and draws it on six layered images. InitByString reads
 * the text into a copy of the current composition and passes each part to a setter, which records
 * it and updates the layers concerned. The shapes come from the clan icon table and the sprite
 * atlas, the colours from the composition. The view adds a name and hides itself when there is no
 * clan, while the late frame fits the layers to the badge's size.
 */
#include "ui/UiClanIcon.hpp"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Member.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/StringEx.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/common/Social.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Leagues.hpp"

COMPONENT(UiClanIcon, "Clan/Badge")
COMPONENT(UiClanIconView, "Clan/BadgeWithName")

// --- The badge as text

std::string SelectedClanIconInfo::ToText(Color color) {
  // Clamping keeps each share within two hex digits: 0.25 * 255 = 63.75 rounds to 64, written as
  // 40.
  const auto part = [](float share) { return unsigned(Math::RoundEven(Math::Clamp01(share) * 255)); };
  // Exactly enough for "#", six digits and the closing zero; alpha is not written.
  std::array<char, 8> text{};
  std::snprintf(text.data(), text.size(), "#%02X%02X%02X", part(color.r), part(color.g), part(color.b));
  return text.data();
}

std::string SelectedClanIconInfo::GetClanIconString() const {
  return FormatText("{0},{1},{2},{3},{4}", mainIconIdx, mainBgIdx, ToText(mainIconColor), ToText(mainBgColor),
                    ToText(frameColor));
}

// "#F00", "#F00F", "#FF0000", "#FF0000FF" or a name. What is none of these changes nothing.
void SelectedClanIconInfo::ReadColor(std::string_view text, Color& color) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"aqua", "#00FFFF"},   {"black", "#000000"},     {"blue", "#0000FF"},    {"brown", "#A52A2A"},
      {"cyan", "#00FFFF"},   {"darkblue", "#0000A0"},  {"fuchsia", "#FF00FF"}, {"green", "#008000"},
      {"grey", "#808080"},   {"lightblue", "#ADD8E6"}, {"lime", "#00FF00"},    {"magenta", "#FF00FF"},
      {"maroon", "#800000"}, {"navy", "#000080"},      {"olive", "#808000"},   {"orange", "#FFA500"},
      {"purple", "#800080"}, {"red", "#FF0000"},       {"silver", "#C0C0C0"},  {"teal", "#008080"},
      {"white", "#FFFFFF"},  {"yellow", "#FFFF00"}};
  // Names go first, because "blue" and "teal" have four letters and would otherwise be taken for
  // the short form.
  for (const auto& [name, value] : names) {
    if (EqualIgnoringCase(text, name)) return void(ReadMember(value, color));
  }
  if (text.size() != 4 && text.size() != 5) return void(ReadMember(text, color));
  std::string whole = "#";
  // Doubles each digit, so "#F00" becomes "#FF0000" and "#F00F" becomes "#FF0000FF".
  for (const char digit : text.substr(1)) whole.append(2, digit);
  if (text.front() == '#') ReadMember(whole, color);
}

// Only the number of parts decides the result. A number or colour that can't be read keeps its
// former value, and the call still returns true.
bool SelectedClanIconInfo::Read(std::string_view text) {
  const std::vector<std::string_view> parts = G::Util::StringEx::Split(',', text);
  if (parts.size() != 5) return false;
  mainIconIdx = TryParseNumber<std::int32_t>(parts[0]).ValueOr(mainIconIdx);
  mainBgIdx = TryParseNumber<std::int32_t>(parts[1]).ValueOr(mainBgIdx);
  ReadColor(parts[2], mainIconColor);
  ReadColor(parts[3], mainBgColor);
  ReadColor(parts[4], frameColor);
  return true;
}

// --- The badge's layers

namespace {

// Indices into layerImages, so the order here must match the order in which the template lists its
// images.
enum Layer { BgFrame, IconFrame, BgColored, BgPlain, IconColored, IconPlain };

void draw(std::int32_t index, Image& frame, Image& colored, Image& plain) {
  const auto row = TheTables().ClanIcons.Find(index);
  const auto& pictures = CommonResourceContainer::Instance();
  // Without a table row or the atlas the layers keep their previous sprites, though the setter has
  // recorded the new index already.
  if (!row || !pictures) return;
  const auto find = [&](const Maybe<std::string>& name) {
    return pictures->GetSpriteFromAtlas(CommonAtlasType::ClanIcon, name.OrEmpty());
  };
  frame.Sprite = find(row->Layer1);
  colored.Sprite = find(row->Layer2);
  plain.Sprite = find(row->Layer3);
}

}  // namespace

void UiClanIcon::InitByString(std::string_view text) {
  // Starting from the current composition means that unreadable parts fall back to what the badge
  // has now, and a text of the wrong form leaves it untouched.
  SelectedClanIconInfo composition = _composition;
  if (!composition.Read(text)) return;
  SetMainIcon(composition.mainIconIdx);
  SetBg(composition.mainBgIdx);
  SetMainIconColor(composition.mainIconColor);
  SetBgColor(composition.mainBgColor);
  SetFrameColor(composition.frameColor);
}

void UiClanIcon::SetMainIcon(std::int32_t index) {
  _composition.mainIconIdx = index;
  draw(index, *layerImages[IconFrame], *layerImages[IconColored], *layerImages[IconPlain]);
}
void UiClanIcon::SetBg(std::int32_t index) {
  _composition.mainBgIdx = index;
  draw(index, *layerImages[BgFrame], *layerImages[BgColored], *layerImages[BgPlain]);
}

void UiClanIcon::SetMainIconColor(Color color) { layerImages[IconColored]->Color = _composition.mainIconColor = color; }
void UiClanIcon::SetBgColor(Color color) { layerImages[BgColored]->Color = _composition.mainBgColor = color; }
void UiClanIcon::SetFrameColor(Color color) {
  _composition.frameColor = color;
  // One frame colour serves both shapes, so the borders of background and icon can't differ.
  for (const Layer layer : {BgFrame, IconFrame}) layerImages[layer]->Color = color;
}

void UiClanIcon::ShowMainIcon(bool show) {
  for (const Layer layer : {IconFrame, IconColored, IconPlain}) layerImages[layer]->SetActive(show);
}
void UiClanIcon::ShowBg(bool show) {
  for (const Layer layer : {BgFrame, BgColored, BgPlain}) layerImages[layer]->SetActive(show);
}

// A small badge is the large one from afar: with borders of the same width, the figure in it would be a dot.
void UiClanIcon::OnLateFrame() {
  constexpr float drawn = 72;  // the size for which the template places the layers
  const Vector2 size = RectTransform::Of(Object()).Size();
  // The shorter side decides, so the badge fits: 36 by 48 gives 36 / 72 = 0.5.
  const float scale = std::min(size.x, size.y) / drawn;
  // Stores the new scale and compares it with the old one, so the layers are touched only when the
  // size changes. The initial scale of 1 means a badge of 72 needs no change.
  if (std::exchange(_scale, scale) == scale) return;
  for (const auto& layer : layerImages) layer->Object().SetLocalScale(Vector3::One() * scale);
}

void UiClanIconView::Initiailze(const Maybe<PinewickCommon::ClanSimpleInfo>& clan) {
  if (!clan) return SetActive(false);
  Initiailze(clan->IconIndex.OrEmpty(), clan->Name.OrEmpty());
}
void UiClanIconView::Initiailze(std::string_view icon, const std::string& name) {
  SetActive(true);
  uiClanIcon->InitByString(icon);
  if (clanName) clanName->SetText(Verbatim(name));  // narrow rows have no label for the name
}
