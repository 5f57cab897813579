/*
 * Draws a club as a card and keeps it current. SetModel() fixes what belongs to the club itself,
 * such as name, picture and stars, while ShowState() decides which of the parts for level, cards,
 * lock or amount are seen. A card with a level listens to its club and calls ShowState() at each
 * change; a card with an amount is drawn once. Subclasses change what a tap does and may cover the
 * state.
 */
#include "screens/bag/ItemClubView.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/home/UiMenuRedDotManager.hpp"
#include "screens/shop/ShopClubConfirmPopupViewModel.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ItemClubView, "Bag/ItemClub")

void ItemClubView::OnWake() {
  if (button) {
    Listen(button->Clicked, [this] {
      // A card may be tapped before it has a club, and OnTapped() relies on one.
      if (_club) OnTapped();
    });
  }
  // Kept apart from the club's own subscriptions, so that it outlasts a change of club and can be
  // ended alone. The answer reaches each listening card, hence the comparison of the index.
  _fitting = TheNetwork().WhenFittingClubRes.Subscribe([this](const auto& answer) {
    const auto& options = answer->FittingClubOptions.OrEmpty();
    if (answer->Result != PinewickGame::Result::OK || options.empty() || !_club) return;
    if (options.front().OrEmpty().ClubIdx == _club->Index()) showStars();
  });
}

void ItemClubView::OnTapped() {
  UiMenuRedDotManager::SeeItem(EquipCategory::Clubs, _club->Index());
  // Asks for the mark again, so it has to follow SeeItem().
  showNewMark();
  BagViewController::Instance().Popup(_club->Index(), _club->UID);
}

// --- What it shows

void ItemClubView::SetModel(const Ptr<ItemClub>& club) {
  _isAmount = false;
  _club = club;
  // Without this, a card that gets another club would still be redrawn by the one before.
  _changes.Clear();
  if (!club) return;
  showClub();
  lockText->SetParameter("0", club->ClubEx().TourGradeIdX);
  _changes += club->IsSelected.Subscribe([this](bool selected) {
    if (selectedObject) selectedObject->SetActive(selected);
  });
  _changes += club->Level().SubscribeToChanges([this](std::int32_t) { ShowState(); });
  _changes += club->Count().SubscribeToChanges([this](std::int32_t) { ShowState(); });
  // Unlike the two above, this one also reports the present value, which draws the state for the
  // first time.
  _changes += club->Progress().Subscribe([this](float) { ShowState(); });
}

void ItemClubView::SetModel(const Ptr<ItemClub>& club, std::int32_t amount) {
  _isAmount = true;
  _club = club;
  _changes.Clear();
  if (!club) return;
  showClub();
  selectedObject->SetActive(false);
  amountText->SetText(tblStringEx::GetItemAmountText(REWARD_TYPE::CLUB, amount));
  // Nothing is subscribed here, so the state has to be drawn directly.
  ShowState();
}

void ItemClubView::showClub() {
  const auto& pictures = CommonResourceContainer::Instance();
  nameText->SetTerm(_club->Name());
  iconImage->Sprite = pictures ? pictures->GetSpriteFromAtlas(CommonAtlasType::Club, _club->IconName()) : Sprite();
  gradeImage->Sprite = itemBaseAtlas.Find(GetGradeSpriteName(_club->Grade()));
  levelBgImage->Sprite = itemBaseAtlas.Find(GetLevelBgSpriteName(_club->Grade()));
  showNewMark();
  showStars();
}

// Shows what there is to say of the club's level. A beginner's club has none, a club may have to be found, and else it
// has a level and cards, or the last level.
void ItemClubView::ShowState() {
  const ItemClub& club = *_club;
  // A club of level 1 with 0 cards is locked: its level and slider are hidden. In another player's
  // profile the same club shows its level, but with UID 0 it gets no slider and no upgrade mark. A
  // beginner's club has neither lock nor level, only its text.
  const bool hasLevels = !_isAmount && !club.IsBasicItem(), isLocked = hasLevels && IsLocked(club);
  const bool isOfOthers = TheModels().SafeResolve<ShopClubConfirmPopupViewModel>()->UseByProfile();
  const bool isOwned = hasLevels && !isLocked && !(isOfOthers && club.UID == 0);
  const bool hasLevel = hasLevels && (isOfOthers || !isLocked), hasRoom = !HidesState();
  amountText->SetActive(_isAmount);
  beginnerClubText->SetActive(!_isAmount && !hasLevels && hasRoom);
  SetLockObjectActive(isLocked);
  levelBgImage->SetActive(hasLevel);
  levelText->SetActive(hasLevel);
  levelText->SetText(std::to_string(club.Level()));
  maxLevel->SetActive(hasLevel && club.IsMaxLevel() && hasRoom);
  slider->SetActive(isOwned && !club.IsMaxLevel() && hasRoom);
  slider->SetFill(club.Progress());
  // Follows the slider, so it must stay below the line that shows or hides it.
  sliderText->SetActive(slider->Object().IsActiveSelf());
  sliderText->SetText(club.CountString());
  canUpgradeImage->SetActive(isOwned && club.CanUpgrade());
}

void ItemClubView::SetLockObjectActive(bool active) {
  lockObject->SetActive(active);
  lockText->SetActive(active);
  if (active) maxLevel->SetActive(false);  // it stands in the same place; another player's club may have both
}

void ItemClubView::showNewMark() {
  // OnEnable() may come here before a club is set; the mark is then hidden.
  newText->SetActive(_club && RedDotModel::Instance().HasRedDotNewTextInItemView(EquipCategory::Clubs, _club->Index()));
}

void ItemClubView::showStars() {
  const auto& pictures = CommonResourceContainer::Instance();
  for (std::size_t i = 0; i < fittingSlotStarimages.size(); ++i) {
    // Slots beyond the club's options give none, like empty ones, and their stars are hidden.
    const ItemClub::ClubFittingOption* option = _club->GetClubFittingOption(std::int32_t(i));
    Image& star = *fittingSlotStarimages[i];
    star.Sprite = option && pictures ? pictures->GetClubFittingOptionTypeStarSprite(option->OptionType) : Sprite();
    star.SetActive(bool(star.Sprite));
  }
}

std::string ItemClubView::spriteOf(std::string_view name, std::int32_t grade) {
  // Grade 2 turns "club_card_0" into "club_card_02"; grade 4 gives an empty name.
  return grade >= 1 && grade <= 3 ? std::string(name) + std::to_string(grade) : "";
}
