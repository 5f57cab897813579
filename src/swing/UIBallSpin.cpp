/*
 * Turns touches on a round pad into a spin and keeps all that shows it in step. A press goes
 * through onPad and touch to setSpin, which clamps the point to the limits in _spin, moves marks,
 * scales and the ball's picture, writes the spin into the simulator and sends it on request. A new
 * club or ball changes the limits and then runs the same mark through setSpin again. What is heard
 * from another player takes the same way without being sent, so it isn't echoed.
 */
#include "swing/UIBallSpin.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "swing/boards/SpinScale.hpp"
#include "swing/boards/UiBallSelectBoard.hpp"
#include "swing/boards/UiBallStatus.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "view3d/BallPortrait.hpp"

COMPONENT(UIBallSpin)

// Where a point of the screen is in the world of the UI.
static Vector3 onCanvas(Vector2 point) {
  // The UI's world has its origin in the middle of the screen: on one of 1000 by 600, the point
  // (700, 300) becomes (200, 0, 0).
  point -= Canvas::ScreenSize() * 0.5f;
  return {point.x, point.y, 0};
}

// The ball's picture, where the mark may go, and the mark, on top of each other.
void UIBallSpin::OnWake() {
  constexpr float size = 220, markSize = 36;
  const auto show = [this](Image& part, std::string picture, float wide) {
    if (part.Object().Parent() != &pad->Object()) part.Object().SetParent(&pad->Object(), false);
    part.Sprite = {std::move(picture)};
    part.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    part.Rect().SetSize({wide, wide});
  };
  pad->Sprite = {"SpinPad"};
  pad->Rect().SetSize({size, size});
  RawImage& picture = SceneObject::Create("picture", &pad->Object()).Add<RawImage>();
  picture.Texture = portrait().Picture();
  picture.Color = {0.66f, 0.72f, 0.79f, 1};  // darker than the part of the pad that club and ball allow
  picture.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  picture.Rect().SetSize({size, size});
  show(*allowed, "SpinAllowed", size);
  show(*touchPointIcon, "SpinMark", markSize);
  // Taken before a press can change it, and before SetActive(false) below, since OnDisable writes
  // this value back.
  _originDragThreshold = Touches::DragThreshold();
  listen();
  showPractice();
  sendSpin();
  BoardRelay::TakeBackKey(Object());
  SetActive(false);
  // The packet asks whether the board is open at the moment of sending, so this one reports it
  // closed.
  sendSpin();
}

BallPortrait& UIBallSpin::portrait() {
  // Made by whichever of OnWake and ShowOn comes first. Both use the same picture, so pad and
  // button turn together.
  if (!_ball) _ball = BallPortrait::Create();
  return *_ball;
}

void UIBallSpin::ShowOn(RawImage& button) {
  constexpr float size = 12;
  button.Texture = portrait().Picture();
  _smallMark = SceneObject::Create("mark", &button.Object()).Add<Image>();
  _smallMark->Sprite = {"SpinMark"};
  _smallMark->Color = {0.12f, 0.3f, 0.6f, 1};  // stands out from the stripe
  // The mark lies on top of the button and would otherwise catch the touches meant for it.
  _smallMark->TakesTouches = false;
  _smallMark->Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  _smallMark->Rect().SetSize({size, size});
}

void UIBallSpin::listen() {
  Listen(PointerDown, [this](const PointerEvent& event) {
    NowSpinDraging.Raise(true);
    // The threshold belongs to all touches, not just to the pad, so PointerUp and OnDisable both
    // put the old one back.
    Touches::SetDragThreshold(ballSpinDragThreshold);
    // Decided once for the whole drag. A finger that started on the pad may leave it and still
    // move the mark, which setSpin clamps; one that started beside it moves nothing, even when it
    // slides onto the pad.
    _canSpinBall = onPad(event.Position).Magnitude() <= 1;
    touch(event);
  });
  Listen(Dragged, &UIBallSpin::touch);
  Listen(PointerUp, [this](const PointerEvent&) {
    NowSpinDraging.Raise(false);
    Touches::SetDragThreshold(_originDragThreshold);
    _canSpinBall = false;
  });
  Listen(closeButton->Clicked, [this] { ShowSpinUi(false, false); });
  Listen(swapBallButton->Clicked, &UIBallSpin::swapBall);
  Listen(uiBallSelectBoard->WhenCurrentUserBallChanged, [this](std::int32_t chosen) {
    showBall(chosen);
    putOnCourse(chosen);
    if (IsBallSpinBoardOn()) BoardRelay::Grow(pad->Object());
  });
  if (const Ref<golf::Simulator> view = BoardRelay::View()) {
    // Copying a swing tells its club once more, so the same club can come again.
    Own(view->WhenCurrentSimulatorClubTypeChanged([this](CLUB_TYPE type) {
      if (type != _shownClub) showClub(type);
    }));
    Listen(view->WhenWatchPlayerUidChanged, [this, view](std::int64_t) {
      // Called without comparing to _shownClub: another player's club of the same type can have
      // other abilities and another picture.
      showClub(view->currentSimulatorClubType());
      if (const Ptr<Player> player = view->CurrentWatchPlayer()) showBall(player->currentSelectedBallId());
    });
  }
}

// --- Open or closed

void UIBallSpin::ShowSpinUi(bool show, bool activeBallSelect) {
  const Ref<golf::Simulator> view = BoardRelay::View();
  // Holds back only the opening; a request to close still goes through while another player is
  // watched.
  const bool four = view && view->useFourBattlePacketHandler && IsFourBalls(TheMatch().GetGameMode());
  if (show && four && view->NowWatchingOtherPlayer()) return;
  // Has to be set before SetActive, because OnEnable reads it to decide whether the choice of
  // balls opens too.
  _opensBallSelect = activeBallSelect;
  SetActive(show);
}

void UIBallSpin::OnEnable() {
  BoardRelay::Grow(Object());
  WhenActiveChange.Raise(true);
  sendSpin();
  Host<HudHost>().ShowViewButton(false);
  const Ref<golf::Simulator> view = BoardRelay::View();
  const Ptr<Player> player = view ? view->CurrentWatchPlayer() : nullptr;
  const bool mayChange = player && player->bChangeBall;
  swapBallButton->SetActive(mayChange && BoardRelay::IsMine());
  _tapBeside.Forget();
  uiBallSelectBoard->SetActive(_opensBallSelect);
  if (_opensBallSelect) uiBallSelectBoard->specialBallSelected = true;
  // Comes after the ball board was switched, as captions and hints are chosen by its state.
  showSwapButton();
}

void UIBallSpin::OnDisable() {
  // The board can close under a finger, so this undoes what the press set up without waiting for a
  // PointerUp.
  _canSpinBall = false;
  Touches::SetDragThreshold(_originDragThreshold);
  NowSpinDraging.Raise(false);
  WhenActiveChange.Raise(false);
  sendSpin();
  if (uiBallSelectBoard) uiBallSelectBoard->SetActive(false);
  // OnEnable hides the view button on everybody's board, but it comes back from here only when the
  // board is the player's own.
  if (BoardRelay::IsMine()) Host<HudHost>().ShowViewButton(true);
}

void UIBallSpin::OnFrame() {
  if (BoardRelay::IsMine() && _tapBeside.ClosesBoard(false)) ShowSpinUi(false, false);
}

void UIBallSpin::swapBall() {
  if (!BoardRelay::IsMine()) return;
  uiBallSelectBoard->SetActive(!uiBallSelectBoard->Object().IsActiveSelf());
  showSwapButton();
}

void UIBallSpin::showSwapButton() {
  const bool chooses = uiBallSelectBoard->Object().IsActiveSelf();
  confirmText->SetActive(chooses);
  changeBallText->SetActive(!chooses);
  swapBallButton->Object().GetOrAdd<ButtonRole>().Role = chooses ? "" : "changeButton";
  showHints();
}

void UIBallSpin::showHints() {
  constexpr float hardlyAny = 0.15f;
  const bool chooses = uiBallSelectBoard->Object().IsActiveSelf();
  // The largest of the three limits decides: 0.1, 0.14 and 0.05 show the limits hint, while a
  // single 0.2 is enough for the usual one.
  const bool isLimited = std::max({_spin.Top, _spin.Back, _spin.Side}) < hardlyAny;
  if (hint) hint->SetActive(!chooses && !isLimited);
  if (limitsHint) limitsHint->SetActive(!chooses && isLimited);
}

void UIBallSpin::showPractice() {
  if (practiceNotice) practiceNotice->SetActive(IsPractice(TheMatch().GetGameMode()));
  if (!freeObject) return;
  // Hidden first, so that each return below leaves it hidden. WhenSetChangeBall takes over only in
  // practice, with the stored "practice" number at 0 and at least one ball in stock beside the
  // default one.
  freeObject->SetActive(false);
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!IsPractice(TheMatch().GetGameMode()) || !me || PlayerPrefEx::GetPersonalInt("practice", 0) != 0) return;
  const auto& balls = me->invenModel.balls;
  const auto isChoice = [](const auto& ball) {  // beside the one that everybody has
    return ball.Key != TbBallEx::defaultBallIdx && ball.Value && ball.Value->quantity > 0;
  };
  if (std::none_of(balls.begin(), balls.end(), isChoice)) return;
  Listen(me->WhenSetChangeBall, [this](bool canChange) { freeObject->SetActive(canChange); });
}

// --- The spin

// Where a point of the screen lies on the pad: from the pad's centre, 1 at its edge.
Vector2 UIBallSpin::onPad(Vector2 screen) const {
  // Working in the pad's own space keeps the result right wherever the pad stands and however it
  // is scaled. On a pad 220 wide, a point 55 to the right of the centre gives x = 0.5. Nothing is
  // clamped here: beyond the edge the result exceeds 1, which the test at the press relies on.
  const Vector3 point = pad->Object().ToLocal(onCanvas(screen));
  const float radius = pad->Rect().Size().x * 0.5f;
  return {Math::Ratio(point.x, radius), Math::Ratio(point.y, radius)};
}

void UIBallSpin::touch(const PointerEvent& event) {
  // Both the first press and each drag come through here, so a watcher's finger can't change the
  // spin of the player being watched.
  if (!_canSpinBall || !BoardRelay::IsMine()) return;
  setSpin(onPad(event.Position), true);
  BoardRelay::View()->UpdateDrag();
}

void UIBallSpin::showLimits() {
  const Vector2 low = _spin.Low(), high = _spin.High(), radius = pad->Rect().Size() * 0.5f;
  const Vector2 around = touchPointIcon->Rect().Size();  // the mark's middle goes to the edge
  // With a pad of 220 and a mark of 36, limits of -1 and 1 would give 2 * 110 + 36 = 256, which is
  // cut to 220. Upwards, limits of -0.4 and 0.8 give a height of 1.2 * 110 + 36 = 168, and the
  // middle moves up by 0.2 * 110 = 22. Sideways the limits are equal, so the middle stays at 0.
  const float wide = std::min((high.x - low.x) * radius.x + around.x, 2 * radius.x);  // not beyond the ball
  allowed->Rect().SetSize({wide, (high.y - low.y) * radius.y + around.y});
  allowed->Rect().SetAnchoredPosition({0, (high.y + low.y) * 0.5f * radius.y});
  topScale->SetLimits(-_spin.Back, _spin.Top);
  sideScale->SetLimits(-_spin.Side, _spin.Side);
  showHints();
}

void UIBallSpin::setSpin(Vector2 point, bool send) {
  // Keeps the clamped point, not the one asked for: a mark that a weaker club has pulled in stays
  // there when a stronger club follows.
  _mark = _spin.Clamped(point);
  const Vector3 angle = _spin.ToAngle(_mark);
  const auto put = [this](Image& shown, Vector2 size) {
    // The mark runs from -1 to 1 across the whole picture, hence the half: 0.5 on a pad of 220 is
    // 55 from the centre. The small mark uses the size of its own button in the same way.
    shown.Rect().SetAnchoredPosition({_mark.x * size.x * 0.5f, _mark.y * size.y * 0.5f});
  };
  put(*touchPointIcon, pad->Rect().Size());
  if (_smallMark) put(*_smallMark, _smallMark->Object().Parent()->Get<RawImage>()->Rect().Size());
  const float top = SpinPad::TopSpin(angle), side = SpinPad::SideSpin(angle);
  topScale->SetChosen(top);
  sideScale->SetChosen(side);
  if (const Ref<golf::Simulator> view = BoardRelay::View()) {
    view->TopSpin = top;
    view->SideSpin = side;
  }
  // An angle of 0.5 leaves the picture straight. With rotateMax at 90, 0.75 turns it by 45 degrees
  // and 0 by -90.
  if (_ball) _ball->Turn(Math::Lerp(-rotateMax, rotateMax, angle.x), Math::Lerp(-rotateMax, rotateMax, angle.y), 0);
  // Must be set before sendSpin, which takes the angle for the packet from here. Without send the
  // simulator and the pictures have still been updated; just the packet is left out.
  WhenSpinChanged = angle;
  if (send) sendSpin();
}

void UIBallSpin::sendSpin() const {
  const auto packet = Ptr<PinewickRTNetClass::SpinControl>::Make();
  packet->mOpenDialog = IsBallSpinBoardOn();
  packet->mBallAngle = WhenSpinChanged;
  BoardRelay::Send(packet);
}

// --- What club and ball allow

void UIBallSpin::showClub(CLUB_TYPE type) {
  if (!pad) return;  // the hole is left, while a guide still flies
  // Noted before the putter returns early, so that going back to the former club counts as a
  // change and shows its limits again.
  _shownClub = type;
  const Ref<golf::Simulator> view = BoardRelay::View();
  // The spin is reset and sent, while limits and icon stay as the club before left them.
  if (BallFactors::IsPutter(type)) return ResetSpinUi(true);
  // Ability points are percent of the pad's radius: 40 points let the mark go up to 0.4.
  _spin.Top = view->GetPlayerTotalClubState(type, CLUB_ABIL_TYPE::TOP_SPIN) * 0.01f;
  _spin.Back = view->GetPlayerTotalClubState(type, CLUB_ABIL_TYPE::BACK_SPIN) * 0.01f;
  showLimits();
  const auto pictures = CommonResourceContainer::Instance();
  const Ptr<TbClubEx> club = view->GetPlayerClubDataEx(type);
  if (club && pictures) {
    clubIcon->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Club, club->ClubResourceId.OrEmpty());
  }
  // The mark may now lie outside the new limits; running it through setSpin pulls it in and tells
  // the others.
  setSpin(_mark, true);
}

void UIBallSpin::WhenBagIdxChanged() {
  // Another bag can hold a different club of the same type, so this goes past the comparison with
  // _shownClub.
  if (const Ref<golf::Simulator> view = BoardRelay::View()) showClub(view->currentSimulatorClubType());
}

void UIBallSpin::showBall(std::int32_t chosen) {
  const Ref<golf::Simulator> view = BoardRelay::View();
  if (!view) return;
  if (_ball) _ball->SetBall(chosen);
  // Only the side limit is read here; top and back come from showClub. When the watched player
  // changes, both methods are needed to get all the limits right.
  _spin.Side = view->GetPlayerTotalClubState(CLUB_ABIL_TYPE::SIDE_SPIN) * 0.01f;
  showLimits();
  setSpin(_mark, true);
  view->UpdateDrag();
}

// Only the latest choice counts: meanwhile the board may have shown the balls of several other players.
void UIBallSpin::putOnCourse(std::int32_t chosen) {
  _nextBall = chosen;
  if (uiBallSelectBoard->Object().IsActive()) DequeueSimulatorBallChangeEvent();
}

void UIBallSpin::DequeueSimulatorBallChangeEvent() {
  const Ref<golf::Simulator> view = BoardRelay::View();
  // Without a view the choice is kept for the next call. Once it is on the course it is forgotten,
  // so later camera states don't set the same ball again.
  if (!_nextBall || !view) return;
  view->SetBallObject(*_nextBall);
  _nextBall.Reset();
}

// --- The boards of another player

void UIBallSpin::SetTarget(std::int64_t uid) {
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  if (!player) return;
  const CurrentCameraSync& heard = player->mCurrentCameraSync;
  const bool open = heard.IsBallSpinUiOpened();
  // Opens without the choice of balls; OnReceivePacket shows that when the player is heard to have
  // it open.
  ShowSpinUi(open, false);
  if (!open) return;
  // The heard angle is turned back into a point on the pad and clamped by the limits known here,
  // so the limits should already be those of this player.
  setSpin(_spin.ToPoint(SpinPad::Received(heard.GetSpinAngle())), false);
  uiBallStatus->UpdateContents(player->currentSelectedBallId());
}

void UIBallSpin::OnReceivePacket(const Player& player) {
  // The board shows one player at a time, so news of anybody but the watched one must not move its
  // mark.
  if (!BoardRelay::View() || player.UserUID != BoardRelay::View()->CurrentWatchPlayerUID()) return;
  // The choice of balls follows the other player's, but only while the spin board around it is
  // open.
  uiBallSelectBoard->SetActive(player.playerPacketContainer.IsBallSelectUiOpened() && IsBallSpinBoardOn());
  showSwapButton();
  setSpin(_spin.ToPoint(SpinPad::Received(player.mCurrentCameraSync.GetSpinAngle())), false);
}

void UIBallSpin::BallSelectSetTarget(const Player& player) {
  uiBallSelectBoard->SetTarget(player);
  uiBallStatus->UpdateContents(player.currentSelectedBallId());
}
// Takes the same way into the ball board as an equipped ball, but leaves uiBallStatus as it is.
void UIBallSpin::OnReceiveChangeBallPacket(const Player& player) {
  uiBallSelectBoard->OnReceiveEquipBallPacket(player);
}
void UIBallSpin::OnReceiveEquipBallPacket(const Player& player) {
  uiBallSelectBoard->OnReceiveEquipBallPacket(player);
  uiBallStatus->UpdateContents(player.currentSelectedBallId());
}
