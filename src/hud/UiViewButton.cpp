/*
 * Keeps the label and icon in step with the camera's state, and the club picture in step with the
 * watched player's bag. Both changes arrive through signals that OnStart listens to. A tap goes
 * the other way, to the camera manager; ViewButtonClick itself leaves the layout alone.
 */
#include "hud/UiViewButton.hpp"

#include "engine/ComponentKind.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UiViewButton, "InGame/ViewButton")

using PinewickRTNetClass::CAMERA_STATE;

void UiViewButton::OnStart() {
  camIcon->SetActive(false);
  clubIcon->SetActive(false);
  Listen(button->Clicked, &UiViewButton::ViewButtonClick);
  const auto view = TheView();
  // Without a view both icons stay hidden, and the click is all that is listened to.
  if (!view) return;
  SetViewButtonLayout(CAMERA_STATE::AIM_SECOND);
  Listen(view->WhenWatchPlayerUidChanged, &UiViewButton::follow);
  Listen(view->mCameraManager->WhenCameraStateChanged, &UiViewButton::SetViewButtonLayout);
}

void UiViewButton::SetViewButtonLayout(CAMERA_STATE state) {
  const bool isAtBall = state == CAMERA_STATE::IMPACT_TEE || state == CAMERA_STATE::IMPACT;
  // Other camera states leave the button as it was.
  if (!isAtBall && state != CAMERA_STATE::AIM_SECOND) return;
  localize->SetTerm(isAtBall ? "INGAME_BUTTON_CHANGE_TO_CAM_MODE" : "INGAME_BUTTON_CHANGE_TO_SHOT_MODE");
  camIcon->SetActive(isAtBall);
  clubIcon->SetActive(!isAtBall);
}

// Shows the club of this player's bag, and follows when he takes another bag: that may hold another club of the same
// type.
void UiViewButton::follow(std::int64_t uid) {
  // Ended even when the new uid finds nobody, or the bag of the player watched before would go on
  // changing the icon.
  _equipIndexChangeDisposable.End();
  const MatchManager& match = TheMatch();
  const Ptr<Player> player = uid == 0 ? match.MyPlayerData() : match.GetPlayerByUID(uid);
  if (!player) return;
  _equipIndexChangeDisposable = player->equipModel.WhenChangedEquipIndex.Subscribe([this](std::int32_t bag) {
    if (bag > 0) Initialize(_lastType);
  });
}

void UiViewButton::Initialize(CLUB_TYPE type) {
  _lastType = type;
  const auto view = TheView();
  const Ptr<TbClubEx> club = view ? view->GetPlayerClubDataEx(type) : nullptr;
  const auto pictures = CommonResourceContainer::Instance();
  // If either is not found, the old picture stays.
  if (club && pictures) {
    clubIcon->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Club, club->ClubResourceId.OrEmpty());
  }
}

void UiViewButton::ViewButtonClick() {
  const auto view = TheView();
  if (!view) return;
  golf::CameraManager& cameras = *view->mCameraManager;
  // A drag still under way is ended before the manager gets the click.
  if (cameras.IsDrag()) cameras.EndDrag();
  cameras.OnPointerClick();
}
