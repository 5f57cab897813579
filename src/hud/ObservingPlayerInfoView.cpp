/*
 * Shows over the balls of the other players, while the course is seen from above, what they are
 * doing and how their strokes turn out. The controller makes a view for each player but the local
 * one, and SetPlayer ties it to his camera states, packets and shots. Packets drive the arrow and
 * the judgement, camera states the aim and the drone, and a holed shot the score. In late frames
 * the view follows its ball and moves its words clear of the name tags. A new word hides those of
 * its kind over the other balls.
 */
#include "hud/ObservingPlayerInfoView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/TakenRoom.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/FlightHost.hpp"
#include "sim/SwingInfoEx.hpp"
#include "swing/AimControler.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "ui/NewsPlace.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiFollowingTarget.hpp"

COMPONENT(ObservingPlayerInfoView, "InGame/ObservedPlayer")
COMPONENT(ObservingPlayerIntoTextView, "InGame/WatchText")
COMPONENT(ObservingPlayerInfoController, "ObservingPlayerInfoRoot")

using namespace PinewickRTNetClass;

// --- The words

ImgFontKeys ObservingPlayerInfoView::GetImgFontFromShotIntervalToPar(std::int32_t shots, std::int32_t par) {
  const std::int32_t over = shots - par;
  // Asked before the difference to par, or one shot on a par 3 would give -2 and the word for
  // that.
  if (shots == 1) return ImgFontKeys::SCORE_JUDGMENT_HALL_IN_ONE;
  if (over < -2) return ImgFontKeys::SCORE_JUDGMENT_ALBATROSS;
  if (over > 3) return ImgFontKeys::END;
  // Needs the keys from two below to three above SCORE_JUDGMENT_PAR to stand in the order of the
  // scores: 5 shots on a par 4 give the key right after it.
  return ImgFontKeys(Number(ImgFontKeys::SCORE_JUDGMENT_PAR) + over);
}

void ObservingPlayerInfoView::ShowScore(Image& word, Label& count, std::int32_t shots) {
  const auto words = DummyResourceContainer::Instance();
  const ImgFontKeys score = GetImgFontFromShotIntervalToPar(shots, TheMatch().Par);
  // Without the container the sprite stays empty, and the count is shown instead of the word.
  word.Sprite = words ? words->GetImageFont(score) : Sprite();
  word.SetActive(bool(word.Sprite));
  count.SetActive(!word.Sprite);
  count.SetText(FormatText(GameText("INGAME_RESULT_SHOTS_FORMAT"), shots));
}

ImgFontKeys ObservingPlayerInfoView::GetImgFontFromTerrain(TERRAIN_TYPE terrain) {
  using enum TERRAIN_TYPE;
  using enum ImgFontKeys;
  switch (terrain) {
    case FAIRWAY:
      return TERRAIN_JUDGMENT_FAIRWAY;
    case GREEN:
      return TERRAIN_JUDGMENT_GREEN;
    case EDGE:
      return TERRAIN_JUDGMENT_EDGE;
    case ROUGH_HEAVY:
      return TERRAIN_JUDGMENT_HEAVY_ROUGH;
    case ROUGH_SEMI:
      return TERRAIN_JUDGMENT_SEMI_ROUGH;
    case BUNKER:
      return TERRAIN_JUDGMENT_BUNKER;
    case ROAD:
      return TERRAIN_JUDGMENT_ROAD;
    default:
      // Counts on the enum keeping the out-of-bounds terrains side by side, from WATERHAZARD to
      // OB_WATERHAZARD.
      return terrain >= WATERHAZARD && terrain <= OB_WATERHAZARD ? TERRAIN_JUDGMENT_OB : ImgFontKeys::END;
  }
}

// --- One player

void ObservingPlayerInfoView::SetPlayer(const Ptr<Player>& player) {
  _player = player;
  place->Initialize(nullptr);
  // The heights are read before makeWay first moves the words; read later, they could be those of
  // a lowered word.
  _judgementHeight = judgementText->Rect().AnchoredPosition().y;
  _scoreHeight = terrainInfoText->Rect().AnchoredPosition().y;
  listen();
  Listen(player->WhenSetCameraState, &ObservingPlayerInfoView::UpdateCameraState);
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<GolfDataBase>& packet) {
    // Packets of this player that come while he is not observed are dropped, not kept for later.
    if (packet->PlayerUID() == _player->UserUID && isObserving()) _handlers.Handle(packet);
  });
  Listen(player->ShotList().Added, [this](const Ptr<SwingInfoEx>& shot) { UpdateShotInfo(*shot); });
  const golf::Simulator& view = *TheView();
  Listen(view.WhenResultCalled, &ObservingPlayerInfoView::AllHide);
  // These signals tell of the view and not of the player, so his own state is asked for anew.
  const auto refresh = [this](auto) { UpdateCameraState(_player->CameraState()); };
  Listen(view.mCameraManager->WhenCameraStateChanged, refresh);
  Listen(view.WhenWatchPlayerUidChanged, refresh);
  // Last, since he may have left while the hole was loaded.
  Listen(player->mConnected, [this](bool isHere) {
    if (!isHere) Object().Destroy();
  });
}

static bool isSeenFromAbove() {
  const auto view = TheView();
  return view && view->mCameraManager->CurState() == CAMERA_STATE::OBSERVER;
}

// True also means that there is a view, so callers may use TheView() after it without a check.
bool ObservingPlayerInfoView::isObserving() const { return isSeenFromAbove() && !_player->HoleOut(); }

void ObservingPlayerInfoView::AllHide() {
  hideShot();
  terrainInfoText->SetActive(false);
}

// The score of the hole is still to be read when all else is over.
void ObservingPlayerInfoView::hideShot() {
  aimTarget->SetActive(false);
  drone->SetActive(false);
  judgementText->SetActive(false);
  arrow->SetActive(false);
}

void ObservingPlayerInfoView::UpdateCameraState(CAMERA_STATE state) {
  // Seen from above, this player has holed out, and his score may stay; from elsewhere that goes
  // too.
  if (!isObserving()) return isSeenFromAbove() ? hideShot() : AllHide();
  if (state == CAMERA_STATE::COUNT) arrow->SetActive(false);  // the turn ended by time, with the ball drawn back
  aimTarget->SetActive(state == CAMERA_STATE::IMPACT_TEE || state == CAMERA_STATE::IMPACT);
  drone->SetActive(_player->IsAim());
  // The aim of the one whom the view follows lies on the course.
  golf::Simulator& view = *TheView();
  if (view.CurrentWatchPlayerUID() != _player->UserUID) return;
  // Reads whether aimTarget is active, so it must come after that was set above. The aim belongs
  // to the whole view, which is why the views of players not followed return before it.
  view.mAimControler->Show((_player->IsAim() || aimTarget->IsActive()) && !_player->IsGreen());
}

void ObservingPlayerInfoView::OnLateFrame() {
  if (!_player || !isSeenFromAbove()) return;
  // Once he has holed out the place is left where UpdateShotInfo put it, at the cup, but the words
  // still make way.
  if (isObserving()) {
    const Maybe<Vector3> at = place->PlaceOf(_player->GetCurPos());
    place->SetActive(bool(at));
    if (at) place->Object().SetPosition(*at);
  }
  makeWay(*judgementText, _judgementHeight);
  makeWay(*terrainInfoText, _scoreHeight);
}

// Lowers a word until it covers nothing that can be read, also below the ball.
void ObservingPlayerInfoView::makeWay(Image& word, float height) {
  if (!word.IsActive()) return;
  TakenRoom display;
  if (const auto names = ObservingPlayerInfoUIController::Instance()) {
    for (const Ref<SceneObject>& name : names->Object().Children()) display.Take(*name);
  }
  constexpr float step = 4;
  // Starts from the usual height each time, so a word rises again when the room is free. With a
  // height of 20 it tries 20, 16 and so on down to -20; if all are taken, it goes back to 20.
  for (float at = height; at >= -height; at -= step) {
    word.Rect().SetAnchoredPosition({0, at});
    if (!display.Touches(word.Rect())) return;
  }
  word.Rect().SetAnchoredPosition({0, height});
}

void ObservingPlayerInfoView::listen() {
  // A power of 0 gives half the size and 1 the full size, where both formulas meet; 1.2 already
  // gives 2. The arrow stays straight until the stroke is let go.
  _handlers.On<CameraStateImpactDrag>([this](const CameraStateImpactDrag& drag) {
    // Beyond full power the arrow grows fast.
    showArrow(drag.mPower <= 1 ? 0.5f + drag.mPower / 2 : 1 + (drag.mPower - 1) * 5, 0);
  });
  _handlers.On<CameraStateImpactEndDrag>([this](const CameraStateImpactEndDrag& stroke) {
    // A stroke that was called off or is weaker than the least drag gets no judgement.
    const bool isCancelled = stroke.mCast || stroke.mPower < Host<FlightHost>().ShotBalance().POWER_DRAG_MIN;
    if (isCancelled) return arrow->SetActive(false);
    aimTarget->SetActive(false);
    showArrow(stroke.mPower, stroke.mArrowAngleClamped);
    judge(ImageFontManager::GetJudgementKey(stroke.mArrowAngleClamped, stroke.mPower));
  });
  _handlers.On<CameraStatePuttingEndDrag>([this](const CameraStatePuttingEndDrag& stroke) {
    // A putt is judged by how far it is off, whichever the side.
    if (!stroke.mIsCancel) judge(ImageFontManager::GetImageEffectPutting(std::abs(stroke.mArrowAngleClamped)));
  });
  _handlers.On<NtPlayComplete>([this](auto&) { hideShot(); });
}

void ObservingPlayerInfoView::showArrow(float size, float angle) {
  arrow->SetActive(true);
  arrow->Object().SetLocalScale(Vector3::One() * size);
  arrow->Object().SetLocalRotation(Quaternion::Euler(0, 0, -angle));
}

void ObservingPlayerInfoView::show(Image& text, ImgFontKeys word) const {
  const auto words = DummyResourceContainer::Instance();
  text.Sprite = words ? words->GetImageFont(word) : Sprite();
  text.SetActive(bool(text.Sprite));
  // The box takes the shape of each sprite, so that words of different length are not stretched:
  // at a scale of 0.3, 400 by 100 becomes 120 by 30.
  text.Rect().SetSize(text.Sprite.Size * wordScale);
}

// Hides this word over all players. Seen from above, words on two shots in a row would cover each other; the last one
// counts.
static void hideAll(Ref<Image> ObservingPlayerInfoView::*word) {
  for (const auto& one : SceneObject::FindAll<ObservingPlayerInfoView>()) {
    if (const Ref<Image> text = (*one).*word) text->SetActive(false);
  }
}

void ObservingPlayerInfoView::UpdateShotInfo(const SwingInfoEx& shot) {
  // Other shots end here, since only a holed one has a score.
  if (shot.resultTerrain != TERRAIN_TYPE::HOLE || !terrainInfoText || !isSeenFromAbove()) return;
  const Maybe<Vector3> cup = place->PlaceOf(shot.resultPos);
  if (!cup) return;
  hideShot();  // how his putt was
  place->SetActive(true);
  place->Object().SetPosition(*cup);
  // Must come before show, as it hides the word of this view too.
  hideAll(&ObservingPlayerInfoView::terrainInfoText);
  show(*terrainInfoText, GetImgFontFromShotIntervalToPar(_player->ShotCount(), TheMatch().Par));
  // Holds the word itself and asks whether it is still there, rather than reaching it through the
  // view.
  _score = After(1, [word = terrainInfoText] {
    if (word) word->SetActive(false);
  });
}

void ObservingPlayerInfoView::judge(ImgFontKeys word) {
  hideAll(&ObservingPlayerInfoView::judgementText);
  show(*judgementText, word);
  // The arrow goes together with the word, a second after the stroke.
  _judgement = After(1, [this] {
    judgementText->SetActive(false);
    arrow->SetActive(false);
  });
}

// --- A text

void ObservingPlayerIntoTextView::OnStart() {
  Listen(scrollSpeed, [this](float seconds) {
    _scrollTween.Kill();
    // A tween keeps the duration it was made with, so a new speed needs a new tween in place of
    // the old one.
    _scrollTween = Tween::Value(*this, 0, 1, seconds, [this](float share) { scroll->SetHorizontalPosition(share); });
    _scrollTween.SetDelay(1).SetLoops(-1);
  });
}

// News stands in the same place for a while.
void ObservingPlayerIntoTextView::OnLateFrame() {
  // Works by alpha, which leaves it to SetText whether the line is active. Any alpha set elsewhere
  // on these parts is overwritten here.
  for (const Ref<Graphic>& part : Object().All<Graphic>()) part->SetAlpha(NewsPlace::IsTaken() ? 0 : 1);
}

void ObservingPlayerIntoTextView::SetText(const std::string& text) {
  infoText->SetText(text);
  SetActive(!text.empty());
  scroll->SetHorizontalPosition(1);
  // An empty text is hidden, so its scrolling rests; a new one starts its run from the beginning.
  text.empty() ? _scrollTween.Pause() : _scrollTween.Restart();
}

// --- All of them

void ObservingPlayerInfoController::OnStart() {
  if (!SimulatorManager::Instance()) return;
  for (const Ptr<Player>& player : TheMatch().Players()) {
    // Goes through the players once, at the start; SetPlayer must follow Make at once, since the
    // view does nothing without a player.
    if (!LocalPlayer::Instance().Is(player->UserUID)) baseItem.Make(&Object()).SetPlayer(player);
  }
}
