/*
 * Fills a scrolling list with one button per ball and keeps it in step with a player's inventory
 * and choice. A tap runs SendEquipBallPacket, which sends the choice and hands the same packet to
 * the local player's own data. The mark moves in choose, which is reached when the board opens or
 * through OnReceiveEquipBallPacket. Buttons are made once and kept; later calls change their
 * counts, visibility and marks.
 */
#include "swing/boards/UiBallSelectBoard.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "swing/boards/BoardRelay.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/UiExtensions.hpp"

COMPONENT(UiBallBoardView)
COMPONENT(UiBallSelectBoard)

// --- One ball

void UiBallBoardView::Initialize(const golf::TbBall& ball) {
  std::string name = GameText(ball.BallName.OrEmpty());
  std::erase_if(name, [](char c) { return c == '\r' || c == '\n'; });
  ballName->SetText(name);
  if (const auto pictures = CommonResourceContainer::Instance()) {
    ballIcon->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Ball, ball.BallResourceId.OrEmpty());
  }
  ShowSelectedIcon(false);
}

void UiBallBoardView::SetBallNum(std::int32_t count) {
  // Unlimited is -1, so it has to be told apart before the test for a positive count. At 0 the
  // button stays in sight but can't be pressed.
  const bool unlimited = count == Unlimited;
  button->SetInteractable(unlimited || count > 0);
  ballNum->SetActive(!unlimited);
  ballNum->SetText(std::to_string(count));
  infiniteMask->SetActive(unlimited);
}

// --- The board

void UiBallSelectBoard::OnWake() {
  sendOpen(false);
  makeCommonButtons();
}

void UiBallSelectBoard::makeCommonButtons() {
  const auto rows = TheTables().BallDatas();
  if (!rows) return;
  for (const auto& [index, ball] : *rows) {
    if (ball->DefaultDisplay) makeButton(*ball);
  }
}

void UiBallSelectBoard::makeButton(const golf::TbBall& ball) {
  // makeCommonButtons runs again with every SetTarget; this keeps it to one button per ball.
  if (_balls.contains(ball.BallIdX)) return;
  UiBallBoardView& view = uiBallBoardView.Make(&scrollRect->Content->Object());
  view.Initialize(ball);
  Listen(view.button->Clicked, [this, index = ball.BallIdX] { SendEquipBallPacket(index); });
  _balls[ball.BallIdX] = view;
}

void UiBallSelectBoard::OnEnable() {
  BoardRelay::Grow(Object());
  const Ref<golf::Simulator> view = BoardRelay::View();
  const Ptr<Player> player = view ? view->CurrentWatchPlayer() : nullptr;
  // The choice is shown before the inventory check, which may replace it with the default ball.
  // sendOpen comes last because its packet carries the chosen ball.
  if (player) {
    showCounts(*player);
    choose(player->currentSelectedBallId());
    CheckInventory(*player);
  }
  scrollToChosen();
  sendOpen(true);
}

// The common ball takes the place of one that has run out.
void UiBallSelectBoard::CheckInventory(const Player& player) {
  const std::int32_t chosen = player.currentSelectedBallId();
  const auto left = player.invenModel.balls.Find(chosen);
  // A ball without an inventory entry doesn't count as run out. The default ball is left out, as
  // it is the replacement itself.
  const bool ranOut = chosen != TbBallEx::defaultBallIdx && left != nullptr && *left && (*left)->quantity < 1;
  if (ranOut && LocalPlayer::Instance().Is(player.UserUID)) SendEquipBallPacket(TbBallEx::defaultBallIdx);
}

// Of many balls only a few are in sight. They find their places in the frame in which the board opens.
void UiBallSelectBoard::scrollToChosen() {
  _scroll = AfterFrames(1, [this] {
    const auto chosen = _balls.find(WhenCurrentUserBallChanged);
    if (chosen == _balls.end()) return;
    UIExtensions::ScrollToCeneterVertical(*scrollRect, RectTransform::Of(*chosen->second));
  });
}

void UiBallSelectBoard::showCounts(const Player& player) {
  const bool practice = IsPractice(TheMatch().GetGameMode());
  const bool mine = LocalPlayer::Instance().Is(player.UserUID);
  for (const auto& [index, view] : _balls) {
    const auto owned = player.invenModel.balls.Find(index);
    const std::int32_t count = owned != nullptr && *owned ? (*owned)->quantity : 0;
    // An owned quantity of 3 shows as 3 in a match and as unlimited in practice.
    const bool unlimited = index == TbBallEx::defaultBallIdx || (practice && count > 0);
    // A negative quantity is raised to 0, since -1 would mean Unlimited to SetBallNum.
    view->SetBallNum(unlimited ? UiBallBoardView::Unlimited : std::max(count, 0));
    // This has to follow SetBallNum, which sets the same button's state from the count.
    if (!mine) view->SetRaycastTarget(false);
  }
}

// Common balls are always there, others only for those who own them.
void UiBallSelectBoard::SetTarget(const Player& player) {
  makeCommonButtons();  // common balls stand first, also when the board hasn't been opened yet
  for (const auto& [index, owned] : player.invenModel.balls) {
    if (owned && owned->quantity != 0) makeButton(*owned);
  }
  for (const auto& [index, view] : _balls) {
    const auto ball = TheTables().BallDatas.Find(index);
    // Buttons made for an earlier target remain in _balls, so those that this player neither owns
    // nor gets by default are hidden here.
    view->SetActive((ball && ball->DefaultDisplay) || player.invenModel.balls.Find(index) != nullptr);
  }
  OnReceiveEquipBallPacket(player);
}

bool UiBallSelectBoard::IsOffered(std::int32_t ball) const {
  const auto view = _balls.find(ball);
  return view != _balls.end() && view->second->Object().IsActiveSelf();
}

void UiBallSelectBoard::OnReceiveEquipBallPacket(const Player& player) {
  choose(player.currentSelectedBallId());
  if (!LocalPlayer::Instance().Is(player.UserUID)) scrollToChosen();  // somebody else has tapped it
}

void UiBallSelectBoard::choose(std::int32_t ball) {
  for (const auto& [index, view] : _balls) view->ShowSelectedIcon(index == ball);
  scrollRect->Velocity = {};
  WhenCurrentUserBallChanged = ball;
}

// --- What the others hear

void UiBallSelectBoard::SendEquipBallPacket(std::int32_t ball) {
  const auto packet = Ptr<PinewickRTNetClass::EquipBall>::Make();
  packet->mBallID = ball;
  BoardRelay::Send(packet);
  // The local player's data takes the packet even when Send has dropped it.
  if (const Ptr<Player> me = TheMatch().MyPlayerData()) me->ProcessPacket(packet);
  specialBallSelected = true;
}

void UiBallSelectBoard::sendOpen(bool open) const {
  const auto packet = Ptr<PinewickRTNetClass::ChangeBall>::Make();
  packet->mOpenDialog = open;
  // The receiver takes its ball from this packet too, so the current choice goes along even when
  // only the board's state changes.
  packet->mSelectBallID = WhenCurrentUserBallChanged;
  BoardRelay::Send(packet);
}
