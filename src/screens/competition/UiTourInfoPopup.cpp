/*
 * Shows what a tour offers: its conditions, the chests to be won and the clubs it unlocks.
 * Initialize looks the tour up and hands it to setWinningReward and setUnlockClub, which each
 * gather their rows and pass them to showTiles. Tiles are made once and then reused, so a tile
 * wires its button in OnWake and reads its chest or club only when tapped. Taps on chests go to
 * the chest popup's model, taps on clubs to the popup manager.
 */
#include "screens/competition/UiTourInfoPopup.hpp"

#include <algorithm>
#include <tuple>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Keys.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiTourInfoPopup, "Home/TourInfoPopup")
COMPONENT(UiTourInfoClubView, "Home/TourInfoClub")
COMPONENT(UiTourInfoBoxView, "Home/TourInfoChest")

// --- A chest

void UiTourInfoBoxView::OnWake() {
  // The chest is null until Initialize has been given one, and a tap before that does nothing.
  Listen(button->Clicked, [this] {
    if (_chest) _tapped(_chest);
  });
}

void UiTourInfoBoxView::Initialize(const Ptr<golf::TbChest>& chest, Tapped callBack) {
  // A null chest leaves the tile as it was, with its earlier chest and callback.
  if (!chest) return;
  _chest = chest;
  _tapped = std::move(callBack);
  chestIcon->Sprite = CommonResourceContainer::Instance()->GetChestIcon(chest->ChestGrade);
  cardCount->SetText(FormatText("X {0}", chest->TotalCardCnt));
}

// --- A club

void UiTourInfoClubView::OnWake() {
  Listen(button->Clicked, [this] { _tapped(_club); });
}

void UiTourInfoClubView::Initialize(std::int32_t clubIdx, Tapped onClickClubIcon, bool usePackageImage) {
  _club = clubIdx;
  _tapped = std::move(onClickClubIcon);
  CommonResourceContainer& pictures = *CommonResourceContainer::Instance();
  if (!usePackageImage) {
    icon->Sprite = pictures.GetClubSprite(clubIdx);
    frame->Sprite = pictures.GetClubSmallFramebyIdx(clubIdx);
    return;
  }
  const Ptr<TbClubEx> club = TheTables().ClubDatas.Find(clubIdx);
  // The club and callback are already stored here, so a tile whose club has no row keeps its old
  // picture but still reports taps.
  if (!club) return;
  const std::string resource = club->ClubResourceId.OrEmpty();
  if (const Sprite picture = pictures.packageClubImagesDic.Find("packageitem_weekend_" + resource)) {
    icon->Sprite = picture;
  } else {
    Log::Info("image null? => " + resource);
  }
  // The package picture stands without a frame, so the frame is made fully transparent and the
  // icon takes the size of its own sprite.
  frame->Color = {0, 0, 0, 0};
  icon->SetNativeSize();
}

// --- The tour

void UiTourInfoPopup::OnWake() { Listen(closeButton->Clicked, &UiTourInfoPopup::OnClickCloseButton); }

// The return key of a keyboard opens a club's card.
void UiTourInfoPopup::OnFrame() {
  constexpr std::int32_t shown = 104;
  if (Keys::WentDown(Key::Return)) PopupManager::Instance()->ShowClubInfo(shown, 0);
}

void UiTourInfoPopup::Initialize(std::int32_t tourNo) {
  const Ptr<golf::TbTour> tour = TheTables().TourDatas.Find(tourNo);
  // An unknown tour returns before SetActive, so a closed popup stays closed and an open one keeps
  // its tour.
  if (!tour) return;
  title->SetParameter("0", tourNo);
  SetActive(true);
  conditions->SetRuleInfo(*tour);
  setWinningReward(*tour);
  setUnlockClub(tourNo);
}

// Shows a tile for each item, and keeps the others for the next tour.
template <class Tile, class Item, class Fill>
static void showTiles(std::vector<Ref<Tile>>& tiles, const std::vector<Item>& items, const Template<Tile>& made,
                      SceneObject& parent, Fill fill) {
  while (tiles.size() < items.size()) tiles.push_back(made.Make(&parent));
  // Walks over the tiles, not the items, so that leftovers get hidden: with 5 tiles from an
  // earlier tour and 3 items, tiles 0 to 2 are filled and 3 and 4 are switched off.
  for (std::size_t i = 0; i < tiles.size(); ++i) {
    tiles[i]->SetActive(i < items.size());
    if (i < items.size()) fill(*tiles[i], items[i]);
  }
}

// Both ends of the range count, and ids without a row are skipped: 5 to 7 with no row for 6 gives
// two tiles. A maximum below the minimum gives none.
void UiTourInfoPopup::setWinningReward(const golf::TbTour& tour) {
  std::vector<Ptr<golf::TbChest>> won;
  for (std::int32_t index = tour.TrophyMaxRewardChestIdXMin; index <= tour.TrophyMaxRewardChestIdXMax; ++index) {
    if (const auto chest = TheTables().ChestDatas.Find(index)) won.push_back(chest);
  }
  const auto tapped = [](const Ptr<golf::TbChest>& chest) {
    TheModels().SafeResolve<ShopChestPopupViewModel>()->SetChestForView(chest);
  };
  showTiles(_tourInfoBoxView, won, chestTemplate, *chestParent,
            [&](UiTourInfoBoxView& tile, const auto& chest) { tile.Initialize(chest, tapped); });
}

void UiTourInfoPopup::setUnlockClub(std::int32_t tourNo) {
  const auto table = TheTables().ClubDatas();
  Rows<TbClubEx> clubs = table ? table->GetClubListByTour(tourNo) : Rows<TbClubEx>();
  // Orders by grade, then by type within a grade: (2,0), (1,2), (1,1) becomes (1,1), (1,2), (2,0).
  // Clubs equal in both keep the order of the table.
  std::ranges::stable_sort(clubs, {}, [](const auto& club) { return std::tuple(club->GradeIdX, club->ClubType); });
  allUnlocked->SetActive(clubs.empty());
  const auto tapped = [](std::int32_t club) { PopupManager::Instance()->ShowClubInfo(club, 0); };
  showTiles(_tourInfoClubView, clubs, clubTemplate, clubParent->Content->Object(),
            [&](UiTourInfoClubView& tile, const auto& club) { tile.Initialize(club->ClubIdX, tapped, false); });
}
