/*
 * Lets a player compose a clan badge out of a shape, a background and colours, and buy locked
 * shapes for gems. Taps, defaults, a saved badge and the random button go through the same OnClick
 * methods, which record the choice in _composition, move its marker and, for shapes and colours,
 * redraw the previews. OnWake must build the buttons first, since the markers are placed on them.
 * The owned shapes are asked for when the board is enabled, and the reply to a purchase reaches
 * both the popup and the board.
 */
#include "screens/social/UiClanIconMakeBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Clans.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/rows/Leagues.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UiClanIconMakeBoard, "Clan/BadgePopup")
COMPONENT(UiClanIconBuyPopup, "Clan/BadgeBuyPopup")
COMPONENT(UiIconMakeBoardIconView, "Clan/BadgeShape")
COMPONENT(UiIconMakeBoardColorView, "Clan/BadgeColor")

namespace {

constexpr Color white{1, 1, 1, 1};
constexpr Color red{1, 0, 0, 1};
constexpr std::int32_t mainIcon = 1, background = 2;

Ptr<golf::TbClanIcon> rowOf(std::int32_t index) { return TheTables().ClanIcons.Find(index); }
bool isFree(std::int32_t index) {
  const auto row = rowOf(index);
  return row && row->PriceType == 0;
}

std::vector<Color> palette() {
  const auto& pictures = CommonResourceContainer::Instance();
  return pictures ? pictures->clanIconColors.colors : std::vector<Color>();
}

void mark(SceneObject& marker, const Component& chosen) {
  // The marker becomes a child of the chosen button and sits at its origin, so one marker serves a
  // whole group.
  marker.SetParent(&chosen.Object(), false);
  marker.SetLocalPosition({});
}

// A random entry of the list, but not the last one if there are more.
template <class List>
const auto& anyButLast(const List& list) {
  // With 5 entries Next(4) picks index 0 to 3; with one entry the bound stays 1 and gives index 0.
  // An empty list has nothing to return, so callers check for that first.
  return *(list.begin() + ThreadSafeRandom::Next(std::max(std::int32_t(list.size()) - 1, 1)));
}

}  // namespace

void UiIconMakeBoardIconView::SetLock(bool lock) {
  _isLocked = lock;
  lockIcon->SetActive(lock);
}

// --- The board

void UiClanIconMakeBoard::OnWake() {
  uiClanIconBuyPopup->SetActive(false);
  makeCells();
  makeColors(*mainIconColors, _mainColors, &UiClanIconMakeBoard::OnClickMainIconColor);
  makeColors(*bgColors, _bgColors, &UiClanIconMakeBoard::OnClickBgColor);
  for (int i = 0; i < 3; ++i) Listen(frameButtons[i]->Clicked, [this, i] { OnClickFrameColor(Frame(i)); });
  Listen(randomButton->Clicked, &UiClanIconMakeBoard::OnClickRandomButton);
  Listen(saveButton->Clicked, &UiClanIconMakeBoard::OnClickSaveButtonClick);
  Listen(closeButton->Clicked, &UiClanIconMakeBoard::ClosePopup);
  Listen(uiClanIconBuyPopup->WhenLeftForShop, &UiClanIconMakeBoard::ClosePopup);

  // Defaults go through the click handlers, so composition, markers and previews start out alike.
  // The cells must exist by now, or the markers would find no button.
  if (const auto defaults = TheTables().ClanIconsEx()) {
    OnClickMainIcon(defaults->defaultIconIdx);
    OnClickBgIcon(defaults->defauiltBgIdx);
  }
  if (const std::vector<Color> colors = palette(); !colors.empty()) {
    OnClickMainIconColor(colors.front());
    OnClickBgColor(colors.front());
  }
  OnClickFrameColor(Frame::White);

  Listen(Replies<PinewickGame::GetClanItemRes>(), [this](const auto& reply) {
    if (!reply.IsOk() || !reply.Message->ItemList) return;
    // Locks are rebuilt from the prices before the owned shapes are opened, so shapes unlocked for
    // an earlier clan don't stay open.
    for (const auto& [index, cell] : _mainIcons) cell->SetLock(!isFree(index));
    for (const std::int32_t index : *reply.Message->ItemList) unlock(index);
  });
  Listen(Replies<PinewickGame::BuyClanItemRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    const PinewickGame::BuyClanItemRes& answer = *reply.Message;
    if (answer.PriceType == PinewickGame::PriceType::Gem) {
      TheUser().Gem = std::int32_t(answer.LastValue);
    }
    unlock(answer.BuyItemId);
  });
}

void UiClanIconMakeBoard::makeCells() {
  const auto icons = TheTables().ClanIcons();
  if (!icons) return;
  for (const auto& [index, row] : *icons) {
    if (row->IconType != mainIcon && row->IconType != background) continue;
    const bool isMain = row->IconType == mainIcon;
    UiIconMakeBoardIconView& cell = iconTemplate.Make((isMain ? mainIcons : bgIcons).Get());
    cell.uiClanIcon->ShowMainIcon(isMain);
    cell.uiClanIcon->ShowBg(!isMain);
    isMain ? cell.uiClanIcon->SetMainIcon(index) : cell.uiClanIcon->SetBg(index);
    // A priced shape starts out locked until the server names it among those the clan owns.
    cell.SetLock(row->PriceType != 0);
    (isMain ? _mainIcons : _bgs).Add(index, cell);
    Listen(cell.button->Clicked, [this, isMain, &cell, index = index] {
      if (!cell.IsLocked()) return isMain ? OnClickMainIcon(index) : OnClickBgIcon(index);
      if (isMain) uiClanIconBuyPopup->Initilaize(index);  // backgrounds aren't for sale
    });
  }
}

void UiClanIconMakeBoard::makeColors(SceneObject& parent, Colors& colors, void (UiClanIconMakeBoard::*choose)(Color)) {
  for (const Color color : palette()) {
    UiIconMakeBoardColorView& cell = colorTemplate.Make(&parent);
    cell.colorIcon->Color = color;
    // Keyed by the text form, so a colour read from a saved badge finds its button even when its
    // float parts differ slightly from the palette's.
    colors.Add(SelectedClanIconInfo::ToText(color), cell);
    Listen(cell.button->Clicked, [this, choose, color] { (this->*choose)(color); });
  }
}

// Asks which shapes the clan owns. A player who founds a clan can't buy any for it yet, and only sees the free ones.
void UiClanIconMakeBoard::OnEnable() {
  // The clan may have changed since the board was last open, so what it owned is forgotten before
  // the new list is asked for.
  _owned.clear();
  const std::int64_t clan = TheUser().ClanId;
  for (const auto& [index, cell] : _mainIcons) cell->SetActive(clan != 0 || isFree(index));
  if (clan == 0) return;
  PinewickGame::GetClanItemReq request;
  request.ClanId = clan;
  TheNetwork().RequestProtocolToGameServer(request);
}

void UiClanIconMakeBoard::unlock(std::int32_t index) {
  _owned.insert(index);
  if (const auto* cell = _mainIcons.Find(index)) (*cell)->SetLock(false);
}

void UiClanIconMakeBoard::InitByString(std::string_view text) {
  SelectedClanIconInfo badge = _composition;
  if (!badge.Read(text)) return;
  OnClickMainIcon(badge.mainIconIdx);
  OnClickBgIcon(badge.mainBgIdx);
  OnClickMainIconColor(badge.mainIconColor);
  OnClickBgColor(badge.mainBgColor);
  // The text stores the frame's colour but not the mode, so the mode is worked out from it. White
  // is tested first: with a white shape and a white frame, Frame::White is chosen, and a later
  // change of the shape's colour leaves the frame white. A frame that matches neither colour also
  // becomes white.
  const bool isWhite = badge.frameColor == white;
  OnClickFrameColor(!isWhite && badge.frameColor == badge.mainIconColor ? Frame::MainIcon
                    : !isWhite && badge.frameColor == badge.mainBgColor ? Frame::Background
                                                                        : Frame::White);
}

// --- Choices

void UiClanIconMakeBoard::OnClickMainIcon(std::int32_t index) {
  _composition.mainIconIdx = index;
  if (const auto* cell = _mainIcons.Find(index)) mark(*selectedMainIcon, **cell);
  for (const auto& badge : clanFrameIcons) badge->SetMainIcon(index);
}
void UiClanIconMakeBoard::OnClickBgIcon(std::int32_t index) {
  _composition.mainBgIdx = index;
  if (const auto* cell = _bgs.Find(index)) mark(*selectedBg, **cell);
  for (const auto& badge : clanFrameIcons) badge->SetBg(index);
}

// Recolours the cells as well as the previews, so the shapes on offer appear in the chosen colour.
// The preview whose frame follows the shape needs its frame set separately, and the last call
// refreshes the frame colour in _composition, which is a copy.
void UiClanIconMakeBoard::OnClickMainIconColor(Color color) {
  _composition.mainIconColor = color;
  if (const auto* cell = _mainColors.Find(SelectedClanIconInfo::ToText(color))) mark(*selectedMainColor, **cell);
  for (const auto& [index, cell] : _mainIcons) cell->uiClanIcon->SetMainIconColor(color);
  for (const auto& badge : clanFrameIcons) badge->SetMainIconColor(color);
  clanFrameIcons[std::size_t(Frame::MainIcon)]->SetFrameColor(color);
  OnClickFrameColor(_frame);
}
void UiClanIconMakeBoard::OnClickBgColor(Color color) {
  _composition.mainBgColor = color;
  if (const auto* cell = _bgColors.Find(SelectedClanIconInfo::ToText(color))) mark(*selectedBgColor, **cell);
  for (const auto& [index, cell] : _bgs) cell->uiClanIcon->SetBgColor(color);
  for (const auto& badge : clanFrameIcons) badge->SetBgColor(color);
  clanFrameIcons[std::size_t(Frame::Background)]->SetFrameColor(color);
  OnClickFrameColor(_frame);
}

// Stores a colour and not a link to it. With Frame::Background and a background going from red to
// blue, frameColor stays red until this runs again, which is why both colour handlers end with it.
void UiClanIconMakeBoard::OnClickFrameColor(Frame frame) {
  _frame = frame;
  mark(*selectedFrame, *clanFrameIcons[std::size_t(frame)]);
  _composition.frameColor = frame == Frame::MainIcon     ? _composition.mainIconColor
                            : frame == Frame::Background ? _composition.mainBgColor
                                                         : white;
}

// The locks aren't consulted here: a shape qualifies when it is free or in _owned, so before the
// server has answered just the free ones take part.
void UiClanIconMakeBoard::OnClickRandomButton() {
  std::vector<std::int32_t> allowed;
  for (const auto& [index, cell] : _mainIcons) {
    if (isFree(index) || _owned.contains(index)) allowed.push_back(index);
  }
  if (!allowed.empty()) OnClickMainIcon(allowed[std::size_t(ThreadSafeRandom::Next(std::int32_t(allowed.size())))]);
  if (!_bgs.empty()) OnClickBgIcon(anyButLast(_bgs).Key);
  if (const std::vector<Color> colors = palette(); !colors.empty()) {
    OnClickMainIconColor(anyButLast(colors));
    OnClickBgColor(anyButLast(colors));
  }
  OnClickFrameColor(Frame(ThreadSafeRandom::Next(3)));
}

void UiClanIconMakeBoard::OnClickSaveButtonClick() {
  _save(_composition);
  ClosePopup();
}

// --- The shop for it

void UiClanIconBuyPopup::OnWake() {
  Listen(TheUser().Gem, [this](std::int32_t) { showPrice(); });
  Listen(buyButton->Clicked, &UiClanIconBuyPopup::buy);
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(Replies<PinewickGame::BuyClanItemRes>(), [this](const auto& reply) {
    if (reply.IsOk()) SetActive(false);
  });
}

void UiClanIconBuyPopup::Initilaize(std::int32_t index) {
  SetActive(true);
  uiClanIcon->SetMainIcon(index);
  if (const std::vector<Color> colors = palette(); !colors.empty()) uiClanIcon->SetMainIconColor(colors.front());
  const auto row = rowOf(index);
  if (!row) return;
  // showPrice and buy compare _price with the gem balance, so it must be set before showPrice
  // runs.
  _price = Math::ToInt(row->DisplayPriceValue);
  priceText->SetText(FormatText("<sprite=\"coin_gem\" name=\"gem\">{0}", row->DisplayPriceValue));
  showPrice();
}

void UiClanIconBuyPopup::showPrice() { priceText->Color = TheUser().Gem >= _price ? white : red; }

void UiClanIconBuyPopup::buy() {
  PersonalUserData& user = TheUser();
  if (user.Gem >= _price) {
    PinewickGame::BuyClanItemReq request;
    request.ClanId = user.ClanId;
    // The badge itself remembers which shape is on sale; Initilaize put it there.
    request.BuyItemId = uiClanIcon->Composition().mainIconIdx;
    return TheNetwork().RequestProtocolToGameServer(request);
  }
  const auto& scenes = SceneControler::Instance();
  // Outside the home scene a lack of gems ends here without a popup.
  if (!scenes || scenes->curScene() != SCENE_TYPE::HOME) return;
  // The callback may run when this popup is already gone, so it holds a Ref and tests it. Raising
  // WhenLeftForShop then closes the board too.
  ShopSpecialDealGroupViewModel::PopupNotEnoughGem([self = Ref(*this)] {
    if (!self) return;
    self->SetActive(false);
    self->WhenLeftForShop.Raise();
  });
}
