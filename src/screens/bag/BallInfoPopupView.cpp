/*
 * Fills the popup about a kind of ball and passes the player's choice on to the bag. SetInfo on
 * the model keeps the ball, makes the popup visible and raises WhenSetInfo, which leads to show.
 * There the parts that stay fixed for this ball are filled in, and showState is subscribed to its
 * count and selection. The select button reads the ball from the model, so one has to be set
 * before it is tapped.
 */
#include "screens/bag/BallInfoPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/home/HomeParts.hpp"
#include "ui/SceneParts.hpp"
#include "ui/UiUtils.hpp"

COMPONENT(BallInfoPopupView, "Bag/BallInfoPopup")
COMPONENT(BallInfoPopupViewLink)
HOME_POPUP(BallInfoPopupViewLink)
HOME_MODEL(BallInfoPopupViewModel)

void BallInfoPopupViewModel::SetInfo(const Ptr<ItemBall>& ball) {
  if (!ball) return SetVisible(false);
  // Stored before the signal goes out, because showState and the select button read the ball from
  // here and not from the signal's argument.
  _ball = ball;
  SetVisible(true);
  WhenSetInfo.Raise(ball);
}

void BallInfoPopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(selectButton->Clicked, [this] {
    const ItemBall& ball = *Model->Ball();
    if (ball.Count() < 1 || ball.IsSelected) return;
    Model->SetVisible(false);
    BagViewController::Instance().ClickEquipBall(ball.Index());
  });
  for (const Ref<UiBallStatusView>& ability : abilities) {
    Listen(ability->WhenButtonClicked, [this](const UiBallStatusView* touched) {
      toolTipText->SetText(touched->ToolTipText());
      toolTipText->SetActive(true);
      constexpr float above = 50;
      // The offset is added in the popup's own space and the sum is turned back into world space,
      // so it scales with the popup. An ability at local (20, -100) puts the text at (20, -50).
      const Vector3 place = Object().ToLocal(touched->Object().Position());
      toolTipText->Object().SetPosition(Object().ToWorld(place + Vector3{0, above, 0}));
    });
  }
  Listen(Model->WhenSetInfo, &BallInfoPopupView::show);
}

void BallInfoPopupView::show(const Ptr<ItemBall>& ball) {
  const bool isBasic = ball->IsBasicItem();
  const auto& pictures = CommonResourceContainer::Instance();
  titleLocalizeText->SetTerm(ball->Name());
  descriptionText->SetTerm(ball->Row().BallDesc.OrEmpty());
  if (pictures) iconImage->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Ball, ball->IconName());
  infinityImage->SetActive(isBasic);
  remainText->SetActive(!isBasic);
  // An explanation left open belongs to an ability of the ball shown before.
  toolTipText->SetActive(false);
  const bool isSold = !isBasic && ShopBallPopupViewModel::ShopItems().Find(ball->Index()) != nullptr;
  packages->SetActive(isSold);
  if (isSold) packages->Show(ball->Index());
  // The position in the list is the ability's type, so the views have to stand in the order of
  // BallStatusType. A basic ball shows none of them.
  for (std::size_t i = 0; i < abilities.size(); ++i) {
    const ItemBall::Abil* ability = isBasic ? nullptr : ball->Abils().Find(BallStatusType(i));
    abilities[i]->SetActive(ability != nullptr);
    if (!ability) continue;
    abilities[i]->SetInfo(BallStatusType(i), ability->Level, ability->Value, ballStatusAtlas);
    Label& name = *abilities[i]->title;
    name.SetText(name.Text() + " " + UiUtils::ToRoman(ability->Level));
  }
  // The popup is smaller for a ball that isn't sold, of which there is less to say, and smallest for the one that
  // everybody has.
  Layout::Place(Object(), isSold    ? "center 0 0 470 692 | center 0 0 880 480"
                          : isBasic ? "center 0 0 470 350"
                                    : "center 0 0 470 460");
  // Lets go of the previous ball first; otherwise its changes would go on calling showState here.
  _changes.Clear();
  _changes += ball->Count().Subscribe([this](std::int32_t) { showState(); });
  _changes += ball->IsSelected.Subscribe([this](bool) { showState(); });
}

void BallInfoPopupView::showState() {
  const ItemBall& ball = *Model->Ball();
  remainText->SetText(std::to_string(ball.Count()));
  selectedText->SetActive(ball.IsSelected);
  selectButton->SetActive(!ball.IsSelected);
  selectButton->SetInteractable(ball.Count() > 0 || ball.IsBasicItem());
}
