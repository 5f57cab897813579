/*
 * Shows the clubs of a player's bag, lets the owner choose another bag, and tells the other
 * players when the board opens or closes. Enabling and disabling the object are what send those
 * messages, so a plain SetActive is enough to announce a change. SetTarget points the board at the
 * player being watched and copies that player's open state. UpdateBagUi does the drawing, and also
 * records whether the bag is the user's own, which decides if clicks on bags count and if a tap
 * beside the board closes it.
 */
#include "swing/boards/UiClubInventory.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "shot/Simulator.hpp"
#include "swing/UIBallSpin.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AbilityKeys.hpp"
#include "ui/BackButton.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UiClubInventoryView, "InGame/BagClub")
COMPONENT(UiClubInventorySelectBagButton, "InGame/BagButton")
COMPONENT(UiClubInventory, "InGame/Bag")

// --- One club

void UiClubInventoryView::Initialize(const TbClubEx& club, std::int32_t level) {
  clubName->SetText(GameText(club.ClubNameTerm));
  clubType->SetText(GameText(ClubTypeToStringKey::ToStringKey(club.ClubType)));
  clubLevel->SetText(std::to_string(level));
  const auto pictures = CommonResourceContainer::Instance();
  if (!pictures) return;
  clubIcon->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Club, club.ClubResourceId.OrEmpty());
  backGround->Sprite = pictures->GetClubSmallFramebyIdx(club.ClubIdX);
  levelFrame->Sprite = pictures->GetClubLevelFrameByGrade(club.GradeIdX);
  // Without an option in a slot the sprite is empty, and an empty sprite hides the star.
  for (std::size_t i = 0; i < fittingSlotStarimages.size(); ++i) {
    const auto* option = TheUser().GetClubFittingOption(club.ClubIdX, static_cast<std::int32_t>(i));
    Image& star = *fittingSlotStarimages[i];
    star.Sprite = option != nullptr ? pictures->GetClubFittingOptionTypeStarSprite(option->OptionType) : Sprite();
    star.SetActive(bool(star.Sprite));
  }
}

// --- One bag

// A bag that this player doesn't have shows its lock also while somebody else plays with his.
void UiClubInventorySelectBagButton::SelectBag(bool select) {
  // The lock is read back from the button, so SetInteractable has to be called before this.
  const bool isLocked = !button->IsInteractable();
  button->Image().Sprite = isLocked ? lockSprite : select ? selectSprite : normalSprite;
  indexText->SetActive(!isLocked);
  lockIcon->SetActive(isLocked);
}

// --- The board

// The first ones are the player's own, the others belong to the clan.
static bool canUseBag(std::int32_t bag) {
  // Bags count from 1 across both groups. If OwnBags were 3, bag 4 would be the clan's first and
  // would need a ClanSlot of at least 1.
  const PersonalUserData& user = TheUser();
  return bag <= PersonalUserData::OwnBags ? bag <= user.BagSlot().SlotCount
                                          : bag - PersonalUserData::OwnBags <= user.ClanSlot;
}

void UiClubInventory::OnWake() {
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    Listen(buttons[i]->button->Clicked, [this, i] {
      // The index starts at 0 and bags at 1. While another player's bag is on show the click does
      // nothing.
      if (_showsOwnBag) OnClickBagIndexButton(static_cast<std::int32_t>(i) + 1);
    });
  }
  if (selectBagButton) Listen(selectBagButton->Clicked, &UiClubInventory::ClubInventoryUiOnOff);
  BoardRelay::TakeBackKey(Object());
  if (const Ref<golf::Simulator> view = BoardRelay::View()) {
    // With the camera behind the ball, the board would cover the ball. A view that is only shown anew passes DUMMY.
    Listen(view->mCameraManager->WhenCameraStateChanged, [this](PinewickRTNetClass::CAMERA_STATE state) {
      using enum PinewickRTNetClass::CAMERA_STATE;
      if (state != AIM && state != AIM_SECOND && state != DUMMY) SetActive(false);
    });
  }
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return;
  sendOpen(false);
  // Draws the player's own bag at once, so the board has contents before a target is set.
  UpdateBagUi(*me);
}

void UiClubInventory::OnEnable() {
  _tapBeside.Forget();
  if (selectBagButton) BoardRelay::Mark(*selectBagButton, true);
  BoardRelay::Grow(Object());
  sendOpen(true);
}

void UiClubInventory::OnDisable() {
  if (selectBagButton) BoardRelay::Mark(*selectBagButton, false);
  sendOpen(false);
}

void UiClubInventory::OnFrame() {
  // Another player's board stays open on a tap, since it follows what that player does.
  if (IsOwnBagOpen() && _tapBeside.ClosesBoard(BoardRelay::IsMine())) SetActive(false);
}

void UiClubInventory::ClubInventoryUiOnOff() {
  const Ref<BackButtonHandler> backKey = Object().Get<BackButtonHandler>();
  backKey->checkOtherUserTurn = false;  // it closes the player's own bag while the other one plays, too
  // Goes by the object's own switch, while the refresh below asks whether the board is really
  // active.
  SetActive(!Object().IsActiveSelf());
  backKey->checkOtherUserTurn = true;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (me && Object().IsActive()) UpdateBagUi(*me);
}

void UiClubInventory::OnClickBagIndexButton(std::int32_t bag) {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return;
  // Choosing the bag that is already in use sends no packet and redraws nothing.
  if (bag != me->equipModel.EquipIndex()) {
    const auto packet = Ptr<PinewickRTNetClass::NtGolfBagSlotChoice>::Make();
    packet->Slot = static_cast<std::uint8_t>(bag);
    if (const auto hub = golf::PacketProxy::Instance()) hub->SendPacket(packet);
    // The local model changes without waiting for an answer. It must do so before the redraw,
    // which takes the marked bag and the clubs from it.
    me->equipModel.SetEquipIndex(bag);
    UpdateBagUi(*me);
    // The clubs' resistance counts in the wind on display, and another bag can bring another club.
    if (const Ref<golf::Simulator> view = BoardRelay::View()) view->UpdateWindUI();
  }
}

void UiClubInventory::UpdateBagUi(const Player& player) {
  _showsOwnBag = TheUser().IsMyID(player.UserUID);
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    const auto bag = static_cast<std::int32_t>(i) + 1;
    // Must come before SelectBag, which chooses the lock picture by this state.
    buttons[i]->SetInteractable(canUseBag(bag));
    buttons[i]->SelectBag(bag == player.equipModel.EquipIndex());
  }
  if (selectedClubIdxText) selectedClubIdxText->SetText(std::to_string(player.equipModel.EquipIndex()));
  for (const auto& [type, item] : player.equipModel.CurrentEquipClubUids()) {
    // A club without a status or a table row is passed over, and no view is made for it.
    const auto status = player.TryGetClubStatus(type);
    const Ptr<TbClubEx> club = status ? TheTables().ClubDatas.Find(status->ClubIdX) : nullptr;
    if (!club) continue;
    // The map yields an empty reference for a type seen for the first time. The view is then made
    // once and filled anew on later calls, whichever player's bag is drawn.
    Ref<UiClubInventoryView>& view = _clubSlots[type];
    if (!view) view = clubInventoryTemplate.Make(clubInventoryParent.Get());
    view->Initialize(*club, status->Level);
  }
  if (const auto spin = UIBallSpin::Instance()) spin->WhenBagIdxChanged();
}

// --- Whose board it is

// Once the ball has left the tee, the bag is chosen for the hole.
static bool maySelectBag(const Player& player) {
  // A shot count of 1 allows the choice even when a valid shot exists, except in near-pin mode.
  // With a count of 2, or in that mode, it takes a player without any valid shot.
  const bool first = player.ShotCount() == 1 && !TheMatch().isNearPinMode();
  return first || !player.IsAnyValidShot();
}

void UiClubInventory::SetTarget(std::int64_t uid) {
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  if (!player) return;
  // Has to be stored before the button is updated, because ShowSelectBagButton looks the player up
  // by this id. An unknown id has returned above and leaves the former target in place.
  _currentWatchPlayer = uid;
  ShowSelectBagButton(true);
  const bool may = maySelectBag(*player);
  // Opens only if that player has the board open and may still choose; otherwise it closes, and
  // the contents aren't redrawn.
  SetActive(may && player->playerPacketContainer.IsInventoryClubOpened());
  if (may) UpdateBagUi(*player);
}

// Who waits for the other one's drive can choose his own bag meanwhile. That one's card has the button's usual place.
void UiClubInventory::ShowSelectBagButton(bool show) {
  if (!selectBagButton) return;
  using PinewickRTNetClass::CAMERA_STATE;
  const Ptr<Player> player = TheMatch().GetPlayerByUID(_currentWatchPlayer), me = TheMatch().MyPlayerData();
  const Ref<golf::Simulator> view = BoardRelay::View();
  const bool observes = view && view->mCameraManager && view->mCameraManager->CurState() == CAMERA_STATE::OBSERVER;
  // Both the watched player and the user must still be free to choose. When they are the same
  // player, the two tests agree.
  selectBagButton->SetActive(show && !observes && player && maySelectBag(*player) && me && maySelectBag(*me));
  Layout::Place(selectBagButton->Object(),
                player == me ? "bottom left 14 112 58 58 | bottom left 134 18 58 58" : "bottom right 20 20 58 58");
}

void UiClubInventory::sendOpen(bool open) const {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return;
  const auto packet = Ptr<PinewickRTNetClass::ChangeBag>::Make();
  packet->mOpenDialog = open;
  // The bag's number goes along on closing too, so each message tells the current choice.
  packet->mSelectBagID = me->equipModel.EquipIndex();
  BoardRelay::Send(packet);
  // A return into the match has told the player's own record that the board is open.
  if (BoardRelay::IsMine()) me->playerPacketContainer.RefreshChangeBagPacket(packet);
}
