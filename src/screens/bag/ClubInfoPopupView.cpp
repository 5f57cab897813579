/*
 * Ties two club popups to their models. Signals from a model fill the ClubInfoPopupViewImple
 * panels, and taps on the buttons, including the upgrade buttons inside the panels, go back as
 * calls on the model.
 */
#include "screens/bag/ClubInfoPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/home/HomeParts.hpp"
#include "ui/AbilityKeys.hpp"

COMPONENT(ClubInfoPopupView, "Bag/ClubInfoPopup")
COMPONENT(ClubInfoPopupViewLink)
HOME_POPUP(ClubInfoPopupViewLink)
COMPONENT(ClubComparePopupView, "Bag/ClubComparePopup")
COMPONENT(ClubComparePopupViewLink)
HOME_POPUP(ClubComparePopupViewLink)

void ClubInfoPopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->WhenSetInfo, [this](const Ptr<ItemClub>& club) {
    imple->SetInfo(club);
    titleText->SetTerm(ClubTypeToStringKey::ToStringKey(club->ClubEx().ClubType));
  });
  Listen(imple->upgradeButton->Clicked, [this] { Model->Upgrade(); });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
}

void ClubComparePopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->WhenSetMyInfo, [this](const Ptr<ItemClub>& club) {
    myClub->SetInfo(club);
    // The title takes its type from the player's own club alone; a new target leaves it as it is.
    titleText->SetParameter("0", ClubTypeToStringKey::ToTerms(club->ClubEx().ClubType));
  });
  Listen(Model->WhenSetTargetInfo, [this](const Ptr<ItemClub>& club) { targetClub->SetInfo(club); });
  // The button is hidden, not just greyed out, while the model doesn't allow a change.
  Listen(Model->WhenSelectButtonEnabled, [this](bool enabled) { changeButton->SetActive(enabled); });
  // The flag tells the model which side to upgrade: true for the player's own club, false for the
  // one beside it.
  Listen(myClub->upgradeButton->Clicked, [this] { Model->Upgrade(true); });
  Listen(targetClub->upgradeButton->Clicked, [this] { Model->Upgrade(false); });
  Listen(changeButton->Clicked, [this] { Model->ChangeClub(); });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
}
