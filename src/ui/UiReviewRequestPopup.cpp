/*
 * Asks for a rating in one of two ways. If ShowGooglePlayReview says so, OpenPopup leaves the
 * asking to StoreReview and the popup isn't shown; otherwise it shows its two buttons. Both
 * buttons close it, but only reviewOkButton opens the store page and sets the REVIEWPOPUP flag.
 */
#include "ui/UiReviewRequestPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/Host.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "sdk/StoreReview.hpp"

COMPONENT(UiReviewRequestPopup, "Popup/ReviewPopup")

void UiReviewRequestPopup::OnWake() {
  Listen(laterButton->Clicked, &UiReviewRequestPopup::ClosePopup);
  Listen(reviewOkButton->Clicked, &UiReviewRequestPopup::OnClickReviewButton);
  ClosePopup();
}

void UiReviewRequestPopup::OpenPopup() {
  if (GlobalConfig::ShowGooglePlayReview()) return Host<StoreReview>().Ask();
  SetActive(true);
}

// Opens the store, and notes on the server that this player needn't be asked again.
void UiReviewRequestPopup::OnClickReviewButton() {
  Host<Application>().OpenUrl(Host<Norvik::ProjectSettings>().storePage);
  TheUser().AddBitMaskFlag(ServerBitMaskFlagType::REVIEWPOPUP);
  ClosePopup();
}
