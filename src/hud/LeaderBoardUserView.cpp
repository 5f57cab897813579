/*
 * Shows one player on the leaderboard: name, profile, shot count or distance, result and state.
 * Initialize ties the row to a UID, which touches and flying gold refer to later. SetState decides
 * which parts still apply, and its LEAVEOUT state blocks later shot counts. Subclasses change the
 * wording and the reaction to a result through the virtual methods.
 */
#include "hud/LeaderBoardUserView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/RectTransform.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/LeaderBoardUserStateView.hpp"
#include "hud/ObservingPlayerInfoView.hpp"
#include "match/Player.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "ui/UiParticleManager.hpp"

COMPONENT(LeaderBoardUserView, "InGame/LeaderBoardUser")

static constexpr Color Highlight{1, 0.92156863f, 0.015686275f, 1};

void LeaderBoardUserView::OnWake() { shotResultFrameImage->SetActive(false); }

void LeaderBoardUserView::Initialize(const Ptr<Player>& player, bool isMine) {
  _uid = player->UserUID;
  _isMine = isMine;
  userIDText->SetText(Verbatim(player->Name()));
  if (player->UserDetail) userProfile->SetUserSocialDetail(*player->UserDetail);
  // Only the rows of others have state lamps, so the own row doesn't follow the camera.
  stateView->SetActive(!isMine);
  if (!isMine) stateView->Follow(*player);
}

void LeaderBoardUserView::SetState(UserState state) {
  _state = state;
  if (state == UserState::HOLEOUT || state == UserState::LEAVEOUT) stateView->SetActive(false);
  // Nothing takes this back: a player who holed out and then disconnects still counts as holed
  // out.
  if (state == UserState::HOLEOUT) _isHoleOut = true;
  if (state == UserState::LEAVEOUT) SetRetired();
  if (!eventTrigger) return;
  if (state == UserState::PLAING) eventTrigger->SetEnabled(true);
  if (state == UserState::LEAVEOUT || state == UserState::DISCONNECT) eventTrigger->SetEnabled(false);
}

void LeaderBoardUserView::RegisterTouchCallBack(Callback<std::int64_t> callback) {
  if (!eventTrigger) return;
  // _uid is read when the touch comes, so the callback gets the UID the row has by then.
  Listen(eventTrigger->PointerDown, [this, callback](const PointerEvent&) { callback(_uid); });
}

// --- How the player does

void LeaderBoardUserView::SetShotCount(std::int32_t count) {
  // An unchanged count doesn't start the animation again, and a row that was left keeps the text
  // SetRetired gave it. Since _shotCount starts at 0, a first count of 0 writes nothing.
  if (count == _shotCount || _state == UserState::LEAVEOUT) return;
  shotCountText->SetText(GetShotCountText(count));
  _shotCount = count;
  // The old tween has to end before the scale jumps to 1.5, or it would go on shrinking the text
  // beside the new one.
  _settling.Kill();
  shotCountText->Object().SetLocalScale(Vector3::One() * 1.5f);
  _settling = ScaleTo(shotCountText->Object(), Vector3::One(), shotCountEventTime);
}

std::string LeaderBoardUserView::GetShotCountText(std::int32_t count) const {
  return FormatText(GameText("SHOT_COUNTS"), count);
}

void LeaderBoardUserView::UpdateDistanceToHole(float distance, bool isFinal) {
  // After the final distance later ones are ignored, so a late update can't replace the
  // highlighted result.
  if (_fixPosition) return;
  _fixPosition = isFinal;
  shotCountText->SetText(FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), PinDistance(distance)));
  if (isFinal) shotCountText->Color = Highlight;
}

void LeaderBoardUserView::SetHoleOutIcon(std::int32_t shots) {
  ObservingPlayerInfoView::ShowScore(*shotResultFrameImage, *shotCountText, shots);
}

// --- What flies and stands over the row

void LeaderBoardUserView::ScratchDirectionStart(std::int64_t giver, std::int64_t getter) const {
  const auto board = IngameLeaderBoard::Instance();
  const auto gold = UiParticleManager::Instance();
  // The row that gets the gold stays out of it.
  if (getter == _uid || !board || !gold) return;
  const Ref<SceneObject> from = board->GetLeaderBoardPosit(giver), to = board->GetLeaderBoardPosit(getter);
  if (from && to) gold->SpawnMagnetGold(from->Position(), to->Position(), 0.5f, {}, false);
}

Ref<SceneObject> LeaderBoardUserView::GetEmoticonPos(const Ref<SceneObject>& parent) {
  if (!parent) return emoticonPos;
  // The place is made once. A later call with another parent gets the same object, still under the
  // first parent.
  if (!_generatedEmoticonPos) {
    _generatedEmoticonPos = SceneObject::Create("greetings", parent.Get());
    RectTransform::Of(*_generatedEmoticonPos).SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    _generatedEmoticonPos->SetLocalScale(emoticonPos->LocalScale());
    // Puts the new place over the row at once, not only in the next frame.
    OnFrame();
  }
  return _generatedEmoticonPos;
}

void LeaderBoardUserView::OnFrame() {
  // It hangs under another parent and doesn't move with the row, so its position is copied each
  // frame.
  if (_generatedEmoticonPos) _generatedEmoticonPos->SetPosition(emoticonPos->Position());
}

void LeaderBoardUserView::OnDestroyed() {
  // For the same reason it has to be destroyed here when the row goes.
  if (_generatedEmoticonPos) _generatedEmoticonPos->Destroy();
}
