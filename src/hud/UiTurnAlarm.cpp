#include "hud/UiTurnAlarm.hpp"

#include <array>

#include "battle/PacketHandlers.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/host/Log.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BallRendererNPC.hpp"
#include "view3d/UiBallMarkController.hpp"

COMPONENT(UiTurnAlarm, "InGame/TurnAlarm")

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

constexpr float TimeToRead = 2.1f;  // seconds
constexpr float TimeToGo = 1.4f;    // after a text that nothing follows
constexpr float TimeToGrow = 0.6f;

bool isAllAtOnce() { return IsAllAtOnce(TheMatch().GetGameMode()); }
bool isMe(std::int64_t uid) { return LocalPlayer::Instance().Is(uid); }
bool isReplay() { return SceneControler::IsIn(SCENE_TYPE::REPLAY); }

void letControlsReact(bool react) {
  if (const auto hud = UIInGameBase::Instance()) hud->CantUseInObserveButton(react);
}

// Whether the middle of the screen says that the hole or a turn is over.
bool isHoleOver() {
  const auto& words = TimeLineTurnOver::Instance();
  return words && words->IsPlay();
}

// Whether the announced shot is still to be made: a quick player may have struck while other words were read.
bool isStillToCome() {
  const Ptr<Player> player = TheView() ? TheView()->CurrentWatchPlayer() : nullptr;
  if (!player || player->HoleIn() || TheView()->mBallRenderer->IsRender()) return false;
  const auto marks = UiBallMarkController::Instance();  // seen from above, the balls fly on the marks
  const auto ball = marks ? marks->RendererOf(player->UserUID) : nullptr;
  return !ball || !ball->IsRender();
}

}  // namespace

void UiTurnAlarm::OnWake() {
  hideAll();
  banner->SetActive(false);
  if (isAllAtOnce()) {  // beside the players
    Layout::Place(*banner, "top right 8 350 344 110 | top right 8 208 300 110");
    Layout::Place(*loadingObject, "top right 30 464 300 30 | top right 38 322 240 30");
  }
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<PinewickRTNetClass::GolfDataBase>& packet) {
    const auto over = PinewickRTNetClass::PacketAs<PinewickRTNetClass::NtPlayComplete>(packet);
    const bool isIn = over && over->IsHoleInSuccess && isMe(over->UID);
    if (isIn && isAllAtOnce() && !TheMatch().processReconnect) _show.Start(*this, showHoleOut());
    const auto shot = PinewickRTNetClass::PacketAs<PinewickRTNetClass::NtTakeShotComplete>(packet);
    const bool isLate = shot && shot->Data && shot->Data->shotType == PinewickRTNetClass::SHOT_TYPE::TIME_OVER;
    const bool isSeen = isLate && TheView() && TheView()->CurrentWatchPlayerUID() == shot->UID;
    if (isSeen && !isAllAtOnce() && !TheMatch().processReconnect) ShowTimeover();
  });
  const auto& room = TheMatch().roomInfo;
  const auto mode = room ? TheTables().ModeDatas.Find(Number(room->byGameMode)) : nullptr;
  // A tie goes on after the last hole.
  const bool hasRounds = mode && mode->RoundCount > 1 && room->Round <= mode->RoundCount;
  holeStepText->SetActive(hasRounds);
  if (!hasRounds) return;
  holeStepText->SetTerm("INGAME_HOLE_STEP_FORMAT");
  holeStepText->SetParameter("cur", room->Round, false);
  holeStepText->SetParameter("max", mode->RoundCount);
}

void UiTurnAlarm::hideAll() {
  _end.Stop();
  _drag.End();
  loadingObject->SetActive(false);
  const std::array<SceneObject*, 6> parts{&mTurnInfo->Object(), &mShotInfo->Object(), &mChipInAlarm->Object(),
                                          lastShotObject.Get(), mTimeOver.Get(),      holeOut.Get()};
  for (SceneObject* part : parts) part->SetActive(false);
}

// The announcement of a shot makes way for the gauge, and for the word that judges the swing.
void UiTurnAlarm::leaveToSwing() {
  const Ref<golf::Simulator> shown = TheView();
  if (!shown) return;
  // Other words may have come first, and the player may have gone on without waiting for this announcement.
  const auto display = UIInGameBase::Instance();
  const bool isLate = shown->mGaugeImpact->IsDrawn() || shown->mGaugePutting->IsDrawn() || !isStillToCome() ||
                      (display && display->IsBoardOpen());
  if (isLate) return banner->SetActive(false);
  const auto drags = Stream(shown->mGaugeImpact->WhenBeginDrag).Merge(Stream(shown->mGaugePutting->WhenBeginDrag));
  _drag = drags.First().Subscribe([this] { banner->SetActive(false); });
}

void UiTurnAlarm::grow() const {
  banner->SetLocalScale({});
  ScaleTo(*banner, Vector3::One(), TimeToGrow).SetEase(Ease::OutQuart);
}

// --- A turn

void UiTurnAlarm::Initialize(std::int64_t player, std::int32_t shot, TurnType turn, TurnInfo info,
                             Callback<> whenGone) {
  _moveCompleteCallBack = std::move(whenGone);
  hideAll();
  TimeOverFlag = false;
  if (std::exchange(_isFirstDirection, false)) WhenFirstDirectionStarted.Raise();
  if (isAllAtOnce()) {
    if (IsShowLastShot(player, shot)) _show.Start(*this, showLastShot());
  } else if (!IsPractice(TheMatch().GetGameMode()) && !isReplay()) {
    if (turn == TurnType::MYTURN) SoundManager::Play("YOUR_TURN_01");
    _show.Start(*this, showTurn(player, shot, turn, info));
  }
}

Routine UiTurnAlarm::showTurn(std::int64_t uid, std::int32_t shot, TurnType turn, TurnInfo info) {
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  letControlsReact(false);
  banner->SetActive(true);
  grow();
  mTurnInfo->SetActive(true);
  mShotInfo->SetActive(true);
  leaveToSwing();
  if (isMe(uid)) {
    mTurnInfo->SetText(GameText("INGAME_TURN_ALARM_YOURTURN"));
  } else if (player) {
    mTurnInfo->SetText(FormatText(GameText("INGAME_TURN_ALARM_MYTURN"), Verbatim(player->Name())));
  }
  mShotInfo->SetText(FormatText(GameText("SHOT_COUNTS"), shot));
  // The next turn may have begun while other words were shown.
  const auto isSeen = [uid] { return TheView() && TheView()->CurrentWatchPlayerUID() == uid; };
  if (info != TurnInfo::NONE && isSeen() && CanPlayChipInAlarm()) {
    co_await Seconds(TimeToRead);
    if (isSeen() && isStillToCome()) {
      showChipIn(info);
      co_await While([isSeen, end = Time::SinceStart() + TimeToRead] {
        return isSeen() && isStillToCome() && Time::SinceStart() < end;
      });
    }
  } else {
    co_await Seconds(TimeToGo);
  }
  leave(turn);
}

void UiTurnAlarm::leave(TurnType turn) {
  letControlsReact(turn == TurnType::MYTURN);
  _drag.End();
  banner->SetActive(false);
  std::exchange(_moveCompleteCallBack, {})();
  WhenTurnAlarmDirectionEnd.Raise();
}

float UiTurnAlarm::DisappearTime() const { return isAllAtOnce() ? disappearTimeForFreeForAll : 2; }

// --- A shot that can decide the match

// Holing this shot wins only when no other player can still hole out with as few strokes.
UiTurnAlarm::TurnInfo UiTurnAlarm::WhatDecides(const Player& player) {
  using enum TurnInfo;
  const std::int32_t shots = player.ShotCount();
  bool isDraw = false, isOpen = TheMatch().PlayingUserNum() < 2;
  for (const Ptr<Player>& other : TheMatch().Players()) {
    if (other->UserUID == player.UserUID || !other->mConnected) continue;
    if (other->HoleIn() && other->ShotCount() < shots) return NONE;
    isDraw |= other->HoleIn() && other->ShotCount() == shots;
    isOpen |= !other->HoleOut() && other->ShotCount() <= shots;
  }
  return isDraw ? CHIPINTODRAW : isOpen ? NONE : CHIPINTOWIN;
}

bool UiTurnAlarm::CanPlayChipInAlarm() {
  const Ptr<Player> player = TheView() ? TheView()->CurrentWatchPlayer() : nullptr;
  if (!player) return false;
  const auto isInReach = [&](CLUB_TYPE club) {
    const float reach = player->GetClubTotalAbility(club, CLUB_ABIL_TYPE::POWER);
    return Distance(player->CurPos(), TheTerrain().GetHolePos()) <= reach;
  };
  switch (player->GetLastTerrainType()) {
    case TERRAIN_TYPE::GREEN:
      return true;
    case TERRAIN_TYPE::FAIRWAY:
    case TERRAIN_TYPE::EDGE:
      return TheView()->currentSimulatorClubType() != CLUB_TYPE::TYPE_2W;
    case TERRAIN_TYPE::ROUGH_SEMI:
    case TERRAIN_TYPE::ROUGH_HEAVY:
      return isInReach(CLUB_TYPE::TYPE_6I);
    case TERRAIN_TYPE::BUNKER:
      return isInReach(CLUB_TYPE::TYPE_SW);
    default:
      return false;
  }
}

void UiTurnAlarm::showChipIn(TurnInfo info) {
  const Ptr<Player> player = TheView() ? TheView()->CurrentWatchPlayer() : nullptr;
  const bool isPutt = player && player->IsGreen(), wins = info == TurnInfo::CHIPINTOWIN;
  mTurnInfo->SetActive(false);
  mShotInfo->SetActive(false);
  mChipInAlarm->SetActive(true);
  const char* const key = isPutt ? (wins ? "INGAME_TURN_ALARM_PUTTING_WIN" : "INGAME_TURN_ALARM_PUTTING_DRAW")
                                 : (wins ? "INGAME_TURN_ALARM_WIN" : "INGAME_TURN_ALARM_DRAW");
  mChipInAlarm->SetText(GameText(key));
  grow();
}

// --- The last shot

bool UiTurnAlarm::IsShowLastShot(std::int64_t player, std::int32_t shot) const {
  const auto balance = TheTables().TbBalance();
  const auto hole = TheMatch().HoleInfo();
  const auto mode = TheMatch().GetGameMode();
  if (!isMe(player) || isReplay() || IsPractice(mode) || !balance || !hole) return false;
  if (!isAllAtOnce()) {
    Log::Error(FormatText("알 수 없는 모드에서 마지막 샷 알림을 출력하려고 함 {0}", mode));
    return shot == hole->Par;
  }
  const auto most = BalanceEx::ShotLimit(*balance, mode);
  return most && shot == *most + hole->Par;
}

Routine UiTurnAlarm::showLastShot() {
  banner->SetActive(true);
  grow();
  lastShotObject->SetActive(true);
  leaveToSwing();
  co_await Seconds(2 * TimeToRead + TimeToGo);
  leave(TurnType::MYTURN);
}

Routine UiTurnAlarm::startFreeForAll(std::int32_t shot) {
  TimeOverFlag = false;
  hideAll();
  banner->SetActive(false);
  if (shot != 1) co_await NextFrame();
  WhenTurnAlarmDirectionEnd.Raise();
}

// --- The end

void UiTurnAlarm::ShowTimeover() {
  if (mTimeOver->IsActive() || holeOut->IsActive()) return;
  _show.Stop();
  hideAll();
  if (isAllAtOnce()) {  // the players are gone
    Layout::Place(*banner, "top 0 350 540 110 | top right 8 208 300 110");
    Layout::Place(*loadingObject, "top 0 464 300 30 | top right 38 322 240 30");
  }
  if (const auto hud = UIInGameBase::Instance()) {
    // Boards would lie over the word, and who went to his ball now would stay there while the next one plays.
    const bool isMine = TheView() && !TheView()->NowWatchingOtherPlayer();
    isMine ? hud->ShowHidingUi(false) : hud->CloseBoards();
  }
  banner->SetActive(true);
  grow();
  mTimeOver->SetActive(true);
  TimeOverFlag = true;
  SoundManager::Play("TIMEOVER");
  if (const auto timer = UIIngameTimer::Instance()) {
    timer->ShowRedFrame(false);
    timer->StopTimer();  // the server's clock may be faster
  }
  ScaleEffectFinishedTime = float(Time::Game().TotalSeconds());
  _end.Start(*this, endTimeOver());
}

// The results follow, or only the next turn. What is said of the hole's end takes the place of both.
Routine UiTurnAlarm::endTimeOver() {
  co_await While([end = Time::SinceStart() + 2] { return !isHoleOver() && Time::SinceStart() < end; });
  if (isAllAtOnce()) {
    loadingObject->SetActive(true);
    co_await While([] { return !isHoleOver(); });
    loadingObject->SetActive(false);
  } else {
    TimeOverFlag = false;
  }
  banner->SetActive(false);
}

// The referee ends the player's hole before the ball has dropped and the score has been read: this waits for both.
Routine UiTurnAlarm::showHoleOut() {
  co_await While([] {
    const auto words = ImageFontManager::Instance();
    return (TheView() && TheView()->mBallRenderer->IsRender()) || (words && words->ShowsWord());
  });
  // The word that the whole hole is over comes in place of this one.
  if (isHoleOver()) co_return;
  ShowHoleOut();
  co_await While([end = Time::SinceStart() + TimeToRead] { return !isHoleOver() && Time::SinceStart() < end; });
  holeOut->SetActive(false);
}

void UiTurnAlarm::ShowHoleOut() {
  if (mTimeOver->IsActive()) return;
  hideAll();
  banner->SetActive(true);
  holeOut->SetActive(true);  // and heard
}
