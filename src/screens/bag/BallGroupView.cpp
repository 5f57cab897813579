/*
 * Shows the balls as a grid of cards and keeps the chosen one marked. An update of the bag first
 * refreshes the selection and then starts a routine that makes or refreshes one card after
 * another. Each card follows its own ball through subscriptions, so count and selection change
 * without another filling. A tap clears the card's new mark and opens the popup of the ball.
 */
#include "screens/bag/BallGroupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/BallInfoPopupViewModel.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/bag/ItemClubView.hpp"
#include "screens/home/UiMenuRedDotManager.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/UiUtils.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(BallAbilView, "Bag/BallAbil")
COMPONENT(ItemBallView, "Bag/ItemBall")
COMPONENT(BallGroupView, "Bag/BallGroup")

// --- A ball

void BallAbilView::Show(BallStatusType type, std::int32_t level, const SpriteAtlas& atlas) {
  // The sprite's name is the type's name with the level behind it, so level 3 looks for a name
  // ending in 3.
  icon->Sprite = atlas.Find(EnumName(type) + std::to_string(level));
  skillText->SetText(UiUtils::ToRoman(level));
}

void ItemBallView::OnWake() {
  if (!button) return;
  Listen(button->Clicked, [this] {
    if (!_ball) return;
    // The item is marked as seen first, so that showNewMark reads the new state and the mark goes.
    UiMenuRedDotManager::SeeItem(EquipCategory::Balls, _ball->Index());
    showNewMark();
    WhenButtonClicked.Raise(_ball);
  });
}

void ItemBallView::SetModel(const Ptr<ItemBall>& ball) {
  // Cards are used again, and the callbacks act on this card whatever ball they came from. Without
  // this, an earlier ball would go on changing it.
  _changes.Clear();
  _ball = ball;
  if (!ball) return;
  const auto& pictures = CommonResourceContainer::Instance();
  nameText->SetTerm(ball->Name());
  iconImage->Sprite = pictures ? pictures->GetSpriteFromAtlas(CommonAtlasType::Ball, ball->IconName()) : Sprite();
  // Grade 0 borrows the sprite of grade 1.
  gradeImage->Sprite = itemBaseAtlas.Find(ItemClubView::GetGradeSpriteName(std::max(ball->Grade(), 1)));
  infinityImage->SetActive(ball->IsBasicItem());
  CountText->SetActive(!ball->IsBasicItem());
  _changes += ball->Count().Subscribe([this](std::int32_t) { CountText->SetText(_ball->CountString()); });
  _changes += ball->IsSelected.Subscribe([this](bool selected) { selectedObject->SetActive(selected); });
  showAbilities();
  showNewMark();
}

void ItemBallView::showAbilities() {
  std::size_t place = 0;
  for (const auto& [type, ability] : _ball->Abils()) {
    // Abilities beyond the last slot are left out. With 3 slots and 2 abilities, the loop fills
    // slots 0 and 1, and the one after it hides slot 2.
    if (place == abilities.size()) break;
    abilities[place]->SetActive(true);
    abilities[place++]->Show(type, ability.Level, ballStatusAtlas);
  }
  for (; place < abilities.size(); ++place) abilities[place]->SetActive(false);
}

void ItemBallView::showNewMark() {
  newText->SetActive(_ball && RedDotModel::Instance().HasRedDotNewTextInItemView(EquipCategory::Balls, _ball->Index()));
}

// --- All of them

void BallGroupView::OnWake() {
  const auto bag = TheModels().SafeResolve<BagViewModel>();
  const auto equipment = TheModels().SafeResolve<EquipModel>();
  // Holds both models by value, since the listeners outlive this call.
  const auto select = [bag, equipment] {
    for (const auto& [index, ball] : bag->Balls()) ball->IsSelected = index == equipment->BallIndex();
  };
  Listen(equipment->BallIndex(), [select](std::int32_t) { select(); });
  Listen(bag->WhenUpdateData, [this, select](const BagViewModel::Inventory&) {
    // The update may have added balls, which need their selection set before cards show them.
    select();
    fill();
  });
}

void BallGroupView::fill() {
  if (IsActive()) _filling.Start(*this, fillCards());
}

// Makes one card in each frame, so that no frame takes long.
Routine BallGroupView::fillCards() {
  ViewModelContainer& models = TheModels();
  // A copy, sorted by index. The routine pauses between cards, and the bag may add balls to its
  // own list meanwhile.
  std::map<std::int32_t, Ptr<ItemBall>> balls;
  for (const auto& [index, ball] : models.SafeResolve<BagViewModel>()->Balls()) {
    if (ball->IsDefaultDisplay() || ball->Count() > 0) balls.emplace(index, ball);
  }
  for (const auto& [index, ball] : balls) {
    Ref<ItemBallView>& card = _cards[index];
    if (!card) {
      card = baseItem.Make(grid.Get());
      // Listens once, when the card is made; doing so at each filling would open the popup several
      // times for one tap.
      Listen(card->WhenButtonClicked,
             [](const Ptr<ItemBall>& tapped) { TheModels().SafeResolve<BallInfoPopupViewModel>()->SetInfo(tapped); });
    }
    card->SetModel(ball);
    co_await NextFrame();
  }
}
