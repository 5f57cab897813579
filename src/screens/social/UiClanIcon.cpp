/*
 * Draws a clan's badge from six images and turns its composition into text and back. The text
 * holds two shape indexes and three colours; InitByString reads it into a copy of the current
 * composition and then passes the parts to the setters. The setters store their value in
 * _composition and apply it to the images in the same call, so the record follows the picture.
 * UiClanIconView adds the clan's name and hides itself when there is no clan.
 */
#include "screens/social/UiClanIcon.hpp"

#include <cstdio>

#include "engine/ComponentKind.hpp"
#include "engine/Member.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/StringEx.hpp"
#include "protocol/common/Social.hpp"
#include "startup/CommonResourceContainer.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Leagues.hpp"

COMPONENT(UiClanIcon, "Clan/Badge")
COMPONENT(UiClanIconView, "Clan/BadgeWithName")

// --- Its text

std::string SelectedClanIconInfo::ToText(Color color) {
  const auto part = [](float share) { return unsigned(Math::RoundEven(Math::Clamp01(share) * 255)); };
  // Seven characters and the closing zero fill the buffer exactly: clamping keeps a share at 255
  // or less, so it takes two digits. Red 1, green 0.2 and blue 0 give "#FF3300"; alpha isn't
  // written.
  std::array<char, 8> text{};
  std::snprintf(text.data(), text.size(), "#%02X%02X%02X", part(color.r), part(color.g), part(color.b));
  return text.data();
}

std::string SelectedClanIconInfo::GetClanIconString() const {
  return FormatText("{0},{1},{2},{3},{4}", mainIconIdx, mainBgIdx, ToText(mainIconColor), ToText(mainBgColor),
                    ToText(frameColor));
}

// Anything but five parts is refused before a member changes. A number that can't be parsed keeps
// the value the member had, so the caller sets the fallback by what it reads into.
bool SelectedClanIconInfo::Read(std::string_view text) {
  const std::vector<std::string_view> parts = G::Util::StringEx::Split(',', text);
  if (parts.size() != 5) return false;
  mainIconIdx = TryParseNumber<std::int32_t>(parts[0]).ValueOr(mainIconIdx);
  mainBgIdx = TryParseNumber<std::int32_t>(parts[1]).ValueOr(mainBgIdx);
  ReadMember(parts[2], mainIconColor);
  ReadMember(parts[3], mainBgColor);
  ReadMember(parts[4], frameColor);
  return true;
}

// --- Its layers

namespace {

// These values index layerImages, so the images there must stand in this order.
enum Layer { BgFrame, IconFrame, BgColored, BgPlain, IconColored, IconPlain };

void draw(std::int32_t index, Image& frame, Image& colored, Image& plain) {
  const auto icons = TableManager::Instance().ClanIcons();
  const auto row = icons ? FindRow(*icons, index) : nullptr;
  const auto& pictures = CommonResourceContainer::Instance();
  // Without a row or the pictures the layers keep the sprites they had, though the setter has
  // already stored the new index.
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
  // The shape and its background have a frame layer each, and both take the one frame colour.
  for (const Layer layer : {BgFrame, IconFrame}) layerImages[layer]->Color = color;
}

void UiClanIcon::ShowMainIcon(bool show) {
  for (const Layer layer : {IconFrame, IconColored, IconPlain}) layerImages[layer]->SetActive(show);
}
void UiClanIcon::ShowBg(bool show) {
  for (const Layer layer : {BgFrame, BgColored, BgPlain}) layerImages[layer]->SetActive(show);
}

void UiClanIconView::Initiailze(const Maybe<PinewickCommon::ClanSimpleInfo>& clan) {
  if (!clan) return SetActive(false);
  Initiailze(clan->IconIndex.OrEmpty(), clan->Name.OrEmpty());
}
void UiClanIconView::Initiailze(std::string_view icon, const std::string& name) {
  // Undoes the hiding for a missing clan, since the same view may be filled again.
  SetActive(true);
  uiClanIcon->InitByString(icon);
  if (clanName) clanName->SetText(Verbatim(name));  // narrow rows have no room for it
}
