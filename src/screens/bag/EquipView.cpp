/*
 * Builds the tabs, the switches to the bags and a card for each type of club, then keeps them in
 * step with EquipModel and BagViewModel. A switch writes the new bag into EquipModel and a tab
 * writes the new category; listeners to these values then redraw the screen. A tapped card reports
 * its club to BagViewController, whose event decides which card unfolds. Toggles and cards are
 * made before the listeners that look them up by index or type.
 */
#include "screens/bag/EquipView.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScrollView.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/ClubBagBuyPopupViewModel.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(EquipClubView, "Bag/EquipClub")
COMPONENT(BagIndexToggleView, "Bag/BagToggle")
COMPONENT(BagCategoryToggle, "Bag/CategoryToggle")
COMPONENT(EquipView, "Bag/Equip")

// --- A club

void EquipClubView::OnWake() {
  ItemClubView::OnWake();
  infoButton->SetActive(false);
  // The club is read at the click, so the popup gets the one that the card holds by then.
  Listen(infoButton->Clicked, [this] { BagViewController::Instance().Popup(Club()->Index(), Club()->UID); });
}

void EquipClubView::Show(const Ptr<ItemClub>& club) {
  SetModel(club);
  typeNameText->SetTerm(EnumName(club->ClubEx().ClubType));
}

void EquipClubView::OnTapped() { BagViewController::Instance().EquipClubClick(Club()->Index()); }

void EquipClubView::SetExpanded(bool expanded) {
  // The button's own state remembers whether the card is unfolded. expand() comes here after every
  // scroll or tap, and without this check a folded card would play its folding again each time.
  if (expanded != infoButton->Object().IsActiveSelf()) {
    constexpr float room = 18, seconds = 0.2f;  // the ground grows downwards by so much
    const auto place = [this](float below) { RectTransform::Of(*gradeImage).SetOffsets({0, below}, {}); };
    // Unfolding moves the lower edge from 18 to 0, folding from 0 to 18. A tween that still runs
    // is stopped first, as both would set the same offsets.
    _growing.Kill();
    _growing = Tween::Value(*this, expanded ? room : 0, expanded ? 0 : room, seconds, place)
                   .SetEase(expanded ? Ease::OutBack : Ease::Linear);
  }
  // Has to come before ShowState(), which asks HidesState() and so reads whether this button is
  // active.
  infoButton->SetActive(expanded);
  ShowState();
}

// --- The switch to a bag

void BagIndexToggleView::SetOpen(bool open) {
  SetInteractable(open);
  lockImage->SetActive(!open);
  label->SetActive(open);
}

// --- The section

void EquipView::OnWake() {
  ViewModelContainer& models = TheModels();
  _bag = models.SafeResolve<BagViewModel>();
  _equipment = models.SafeResolve<EquipModel>();
  for (const auto& [type, group] : _bag->ClubGroups()) _cards[type] = card.Make(gridSlot.Get());
  listenToBags();
  listenToCategories();
  Listen(_equipment->EquipIndex, [this](std::int32_t) { showClubs(); });
  Listen(_equipment->WhenClubChanged, [this](EquipModel::CLUB_TYPE, std::int64_t) { showClubs(); });
  Listen(_bag->WhenUpdateData, [this](const BagViewModel::Inventory&) { showClubs(); });

  // Index 0 stands for no club, so this folds the cards.
  const auto close = [this](auto) { expand(0); };
  const auto info = models.SafeResolve<ClubInfoPopupViewModel>();
  Listen(BagViewController::Instance().WhenEquipClubClicked, &EquipView::expand);
  Listen(_equipment->EquipIndex, close);
  Listen(_bag->VisibleProperty(), close);
  Listen(models.SafeResolve<ClubComparePopupViewModel>()->VisibleProperty(), close);
  Listen(info->VisibleProperty(), [this, info](bool) { expand(info->Club() ? info->Club()->Index() : 0); });
  if (const Ref<ScrollView> list = Object().Above<ScrollView>()) {
    Listen(Stream(list->PositionChanged).Pairs(), [this](Vector2 before, Vector2 now) {
      // Sideways movement and tiny shifts don't count: from 0.5 to 0.50005 the cards stay as they
      // are, from 0.5 to 0.49 they fold.
      constexpr float least = 0.0001f;
      if (std::abs(now.y - before.y) >= least) expand(0);
    });
  }
}

// Shows the clubs of the bag. Where a club is unknown, the card keeps the one before.
void EquipView::showClubs() {
  for (const auto& [type, uid] : _equipment->CurrentEquipClubUids()) {
    const Ptr<ItemClub> club = _bag->TryGetValueByUid(type, uid);
    // A type without a card is skipped; find() is used because operator[] would add an empty card
    // for it.
    if (const auto found = _cards.find(type); club && found != _cards.end()) found->second->Show(club);
  }
}

void EquipView::expand(std::int32_t clubIndex) {
  for (const auto& [type, view] : _cards) {
    // A card without a club is left out, as SetExpanded() leads to ShowState(), which needs one.
    if (view->Club()) view->SetExpanded(view->Club()->Index() == clubIndex);
  }
}

// --- Bags

void EquipView::listenToBags() {
  for (int i = 0; i < EquipModel::AllBags; ++i) {
    const Ref<BagIndexToggleView> toggle = bagToggle.Make(gridEquipIndex.Get());
    equipIndexToggles.push_back(toggle);
    toggle->SetGroup(bagToggleGroup);
    // The player's own bags come first, and the numbers start again at 1 after them: with 5 own
    // bags, index 4 reads "5" and index 5 reads "1" behind the clan's picture.
    const bool isOfClan = i >= EquipModel::OwnBags;
    toggle->label->SetText(isOfClan ? "<sprite name=\"clan_point\">" + std::to_string(i - EquipModel::OwnBags + 1)
                                    : std::to_string(i + 1));
    Listen(toggle->Changed, [this, i](bool on) {
      // The listener to EquipIndex below switches the toggle on as well. The bag is then the
      // current one already, and the call ends here.
      if (!on || i == _equipment->EquipIndex) return;
      // Takes the new bag and the old one, so it has to run before EquipIndex is overwritten.
      _equipment->OnTogglePointerUp(i, _equipment->EquipIndex);
      _equipment->EquipIndex = i;
    });
  }
  Listen(_equipment->EquipIndex, [this](std::int32_t bag) { equipIndexToggles[std::size_t(bag)]->SetOn(true); });
  Listen(_equipment->MaxBagIndex(), [this](std::int16_t) { showOpenBags(); });
  Listen(_equipment->MaxClubBagIdnex(), [this](std::int16_t) { showOpenBags(); });
  Listen(newBagOpenButton->Clicked, [] { TheModels().SafeResolve<ClubBagBuyPopupViewModel>()->SetVisible(true); });
}

void EquipView::showOpenBags() {
  for (int i = 0; i < int(equipIndexToggles.size()); ++i) {
    equipIndexToggles[std::size_t(i)]->SetOpen(_equipment->IsOpen(i));
  }
  // The button depends on the tab as well as on the number of bags, which is why showCategory()
  // calls this method too.
  const bool isMissing = _equipment->MaxBagIndex() < EquipModel::OwnBags;
  newBagOpenButton->SetActive(isMissing && _equipment->currentSelectedCategory() == EquipCategory::Clubs);
}

// --- Tabs

void EquipView::listenToCategories() {
  for (const char* name : {"BAG_TAB_CLUBS", "BAG_TAB_BALLS", "BAG_TAB_SCREWS"}) {
    // The category is the tab's place in the list, 0 for the first, so the names above must keep
    // the order of EquipCategory.
    const EquipCategory own{std::int32_t(categories.size())};
    const Ref<BagCategoryToggle> tab = category.Make(gridCategory.Get());
    categories.push_back(tab);
    tab->label->SetTerm(name);
    tab->SetGroup(clubsOrBallsToggleGroup);
    Listen(tab->Changed, [this, own](bool on) {
      if (on) _equipment->SetEquipCategory(own);
    });
  }
  // A locked tab is made and only hidden, so that the places in the list still match the
  // categories.
  categories[std::size_t(EquipCategory::Screws)]->SetActive(_equipment->IsScrewUnlock());
  // Max has no tab. It is replaced before showCategory() listens, since that uses the category as
  // an index.
  if (_equipment->currentSelectedCategory() == EquipCategory::Max) _equipment->SetEquipCategory(EquipCategory::Clubs);
  Listen(_equipment->currentSelectedCategory(), &EquipView::showCategory);
  Listen(Stream(_equipment->currentSelectedCategory()).Pairs(), [this](EquipCategory before, EquipCategory) {
    // The marks are reset for the tab that is left, so they stay while the player looks at it.
    RedDotModel::Instance().ResetInvenRedDotCount(before);
    showRedDots();
  });
  Listen(RedDotModel::Instance().WhenItemSeen, &EquipView::showRedDots);
}

void EquipView::showCategory(EquipCategory category) {
  categories[std::size_t(category)]->SetOn(true);
  gridEquipIndex->SetActive(category == EquipCategory::Clubs);
  gridSlot->SetActive(category == EquipCategory::Clubs);
  showOpenBags();
  showRedDots();
}

void EquipView::showRedDots() {
  for (std::size_t i = 0; i < categories.size(); ++i) {
    categories[i]->redDot->SetActive(RedDotModel::Instance().HasRedDotNewTextInTab(EquipCategory(i)));
  }
}
