/*
 * Drives what a player sees while he watches others: the panel with the watched player's club,
 * ball, wind and shot count, the clock of the round, and the controls that vanish meanwhile.
 * OnStart ties the panel to the events of the simulator view and the HUD. A choice by button or
 * strip only asks the view to watch somebody else; the panel is filled when the view reports the
 * change. The clock is read from UIIngameTimer on each frame until it is stopped.
 */
#include "hud/UiObservingInfo.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiObservingScrollView.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/RoundNews.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "swing/UIBallSpin.hpp"
#include "swing/boards/UiBallSelectBoard.hpp"
#include "swing/boards/UiWindInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/AbilityKeys.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiObservingUserInfo, "InGame/ObservingRow")
COMPONENT(UiObservingInfo, "InGame/Observing")
COMPONENT(UiObservingInfoTimerView)
COMPONENT(UiObservingInfoFreeForAllTimerView, "InGame/RoundTimer")
COMPONENT(UINotReactionInObserving)

using namespace PinewickRTNetClass;

namespace {

constexpr Color Plain{1, 1, 1, 1}, Weakened{1, 0.92f, 0.016f, 1}, Red{1, 0, 0, 1};

bool isAllAtOnce() { return IsAllAtOnce(TheMatch().GetGameMode()); }

}  // namespace

void UiObservingUserInfo::InitNormal(const std::string& text, const Sprite& icon) {
  name->SetText(text);
  name->Color = Plain;
  spriteFrame->Sprite = icon;
  windDecRatio->SetActive(false);
}

void UiObservingUserInfo::InitWind(const std::string& text, const std::string& reduction) {
  name->SetText(text);
  name->Color = reduction.empty() ? Plain : Weakened;
  windDecRatio->SetActive(!reduction.empty());
  windDecRatio->SetText(reduction);
}

// --- The player who is watched

void UiObservingInfo::OnStart() {
  shotCountText->SetActive(!isAllAtOnce());
  Listen(nextButton->Clicked, &UiObservingInfo::OnClickButton);
  Listen(players->PlayerSelected, [this](std::int32_t slot) {
    const Ptr<Player> player = TheMatch().GetPlayerBySlot(std::uint8_t(slot));
    if (player && player->CanTarget()) return watch(player->UserUID);
    // A slot that can't be watched puts the strip back on the player who is.
    if (_currentPlayer) players->Show(_currentPlayer->slotId);
  });
  const auto view = TheView();
  const auto hud = UIInGameBase::Instance();
  if (!view || !hud) return;
  if (hud->mWindText) Listen(hud->mWindText->WhenWindDataChanged, &UiObservingInfo::WhenWindChanged);
  Listen(hud->WhenClubTypeChanged, &UiObservingInfo::ClubTypeChanged);
  if (hud->spin) Listen(hud->spin->uiBallSelectBoard->WhenCurrentUserBallChanged, &UiObservingInfo::BallTypeChanged);
  Listen(view->WhenWatchPlayerUidChanged, &UiObservingInfo::UpdateObservingUserInfo);
  for (const Ptr<Player>& player : TheMatch().Players()) {
    Listen(player->mCurrentCameraSync.WhenProcessPacket, [this, player](GOLF_DATA_ID id) {
      if (id == AckSetupShot::Id) SetShotCounts(player->ShotCount());
    });
  }
  Listen(RoundNews::Instance().WhenProcessPacket, [this](GOLF_DATA_ID id) {
    using enum GOLF_DATA_ID;
    if (id == CMD_PacketCSNtEndTurn || id == CMD_PacketCSNtStrokeMoneyInfo) ShowObservingUi(false);
  });
}

void UiObservingInfo::ShowObservingUi(bool show) {
  userSelectBoard->SetActive(show);
  topImage->SetActive(show && IsUseObservingUi(TheMatch().GetGameMode()));
  if (!show) return;
  offerChoice();
  const auto board = IngameLeaderBoard::Instance();
  if (board && !isAllAtOnce()) board->ShowLeaderBoard(false);
}

// Among four who take turns there is somebody else to look at only now and then.
void UiObservingInfo::OnFrame() {
  const bool isChoice = TheMatch().ObservableUserNum() > 1;
  if (!userSelectBoard->IsActiveSelf()) return;
  // The button's own state remembers the last answer, so button and strip are redone only when the
  // choice appears or goes, as when the number of players to watch falls from 2 to 1.
  if (nextButton->Object().IsActiveSelf() != isChoice) offerChoice();
  // The watched player's club also changes with the stroke before, or with another bag, and no event tells of that.
  const auto view = TheView();
  if (view && _currentPlayer && _currentPlayer->GetInvenClubIdx(view->currentSimulatorClubType()) != _shownClub) {
    ClubTypeChanged(view->currentSimulatorClubType());
  }
}

void UiObservingInfo::offerChoice() const {
  // showPlayers reads whether the button is active, so the button comes first.
  nextButton->SetActive(TheMatch().ObservableUserNum() > 1);
  showPlayers();
}

void UiObservingInfo::showPlayers() const {
  std::vector<ObservingViewCellData> faces;
  for (const Ptr<Player>& player : TheMatch().Players()) {
    const bool isMe = LocalPlayer::Instance().Is(player->UserUID);
    // Only rivals who are connected and still playing the hole get a face; the strip itself needs
    // two of them.
    if (!isMe && !player->HoleOut() && player->mConnected) faces.push_back({player->slotId});
  }
  players->SetActive(nextButton->Object().IsActiveSelf() && faces.size() > 1);
  players->UpdateData(std::move(faces));
  if (_currentPlayer) players->Show(_currentPlayer->slotId);
}

void UiObservingInfo::watch(std::int64_t player) const {
  golf::Simulator& view = *TheView();
  // When the next player turns out to be the one already watched, nothing is set again.
  if (player != view.CurrentWatchPlayerUID()) view.SetWatchPlayer(player, true);
}

void UiObservingInfo::OnClickButton() { watch(TheMatch().GetObservableUserUID(TheView()->CurrentWatchPlayerUID())); }

void UiObservingInfo::UpdateObservingUserInfo(std::int64_t player) {
  // ClubTypeChanged below reads the club from _currentPlayer, so this is set first. A uid that
  // finds nobody leaves it null and the texts as they were.
  _currentPlayer = TheMatch().GetPlayerByUID(player);
  if (!_currentPlayer) return;
  players->Show(_currentPlayer->slotId);
  userName->SetText(Verbatim(_currentPlayer->Name()));
  if (_currentPlayer->UserDetail) userProfile->SetUserSocialDetail(*_currentPlayer->UserDetail);
  SetShotCounts(_currentPlayer->ShotCount());
  ClubTypeChanged(TheView()->currentSimulatorClubType());
}

void UiObservingInfo::ClubTypeChanged(CLUB_TYPE club) {
  const auto pictures = CommonResourceContainer::Instance();
  if (!_currentPlayer || !pictures) return;
  // Noted before the test for a missing club: a negative index then compares equal on the next
  // frame, and OnFrame doesn't call this again and again.
  _shownClub = _currentPlayer->GetInvenClubIdx(club);
  if (_shownClub < 0) return;
  clubInfo->InitNormal(GameText(ClubTypeToStringKey::ToStringKey(club)), pictures->GetClubSprite(_shownClub));
}

void UiObservingInfo::BallTypeChanged(std::int32_t ball) {
  const auto row = TheTables().BallDatas.Find(ball);
  const auto pictures = CommonResourceContainer::Instance();
  if (row && pictures) ballInfo->InitNormal(GameText(row->BallName.OrEmpty()), pictures->GetBallSprite(ball));
}

void UiObservingInfo::WhenWindChanged(float wind, float resistance) {
  // A wind of 3.2 with a resistance of 20 shows as 3.2 and -20%; a resistance of 0 gives the empty
  // text with which InitWind hides the reduction.
  windInfo->InitWind(FormatText("{0:N1}", wind), resistance == 0 ? "" : FormatText("-{0}%", resistance));
}

void UiObservingInfo::SetShotCounts(std::int32_t shots) {
  if (shots < 0) return;
  shotCountText->SetText(shots == 1 ? GameText("ONE_SHOT") : FormatText(GameText("SHOT_COUNTS"), shots));
}

// --- The time of the round

std::int32_t UiObservingInfoTimerView::SecondsLeft(float fullTime, float passed) {
  const float left = std::floor(fullTime - passed);
  // With 30 seconds in full and 10.2 passed, 19.8 is floored to 19 and shown as 20. Past the end
  // the difference is held at 0, so the clock stays on 1. A value that isn't finite gives 1 too,
  // since converting it to an integer would be undefined.
  return std::isfinite(left) ? std::int32_t(std::max(left, 0.0f)) + 1 : 1;
}

void UiObservingInfoTimerView::OnFrame() {
  const auto timer = UIIngameTimer::Instance();
  if (!timer || _isStopped || timer->FullTime() <= 0) return;
  const float share = timer->nowTick / timer->FullTime();
  circleBg->SetFill(share);
  needle->SetLocalRotation(Quaternion::Euler(0, 0, share * -360));
  const std::int32_t seconds = SecondsLeft(timer->FullTime(), timer->nowTick);
  // The text is set once per number, not on every frame; the free-for-all clock relies on this, as
  // its calls start a pop near the end. _seconds begins at 0, which SecondsLeft never returns, so
  // the first number is always written.
  if (std::exchange(_seconds, seconds) != seconds) SetTimerText(seconds);
}

void UiObservingInfoTimerView::SetTimerText(std::int32_t seconds) { secondsText->SetText(std::to_string(seconds)); }

void UiObservingInfoFreeForAllTimerView::OnStart() {
  clear();
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<GolfDataBase>& packet) {
    if (packet->mID == NtPlayComplete::Id && ++_completed == TheMatch().PlayingUserNum()) StopTimer();
  });
}

void UiObservingInfoFreeForAllTimerView::clear() {
  circleBg->SetActive(false);
  needle->SetActive(false);
  secondsText->SetText("");
  bigTimerText->SetText("");
}

void UiObservingInfoFreeForAllTimerView::StopTimer() {
  // The flag goes up first, so OnFrame doesn't fill the cleared clock again.
  UiObservingInfoTimerView::StopTimer();
  clear();
}

void UiObservingInfoFreeForAllTimerView::SetTimerText(std::int32_t seconds) {
  const auto balance = TheTables().TbBalance();
  const Ptr<Player> me = TheMatch().MyPlayerData();
  const bool isWaiting = IsMaxTime(TheMatch().GetGameMode()) && me && me->HoleOut();  // for the others
  // The clock stays hidden above the limit from the balance table, except for a player who has
  // holed out in a max-time mode. Without a balance row it is shown throughout.
  if (!isWaiting && balance && seconds > balance->SUDDEN_DEATH_TIME_LIMIT) return clear();
  circleBg->SetActive(true);
  needle->SetActive(true);
  secondsText->SetText(std::to_string(seconds));
  // From warningTime down the number also stands large: with 10, a count of 11 empties the big
  // text, and 10 turns the clock red.
  if (seconds > warningTime) return bigTimerText->SetText("");
  secondsText->Color = timerIcon->Color = Red;
  bigTimerText->SetText(std::to_string(seconds));
  // The last pop may still be running, and two would write the same alpha and scale.
  _pops.Kill();
  _pops = Tween::Value(*this, 0, 1, 1, [this, isLast = seconds <= 1](float share) {
    bigTimerText->SetAlpha(share);
    bigTimerText->Object().SetLocalScale(Vector3{1, 1, 1} * (0.8f + 0.2f * share));
    // SecondsLeft never goes below 1, so no later number would end the clock; the end of the last
    // pop does it.
    if (isLast && share >= 1) StopTimer();
  });
  _pops.SetEase(Curve::EaseInOut(0, 0, 1, 1));
}

// --- Controls that don't react

void UINotReactionInObserving::ReactionOnOff(bool on) {
  for (const Ref<SceneObject>& element : uiElements) element->SetActive(on);
}

void UINotReactionInObserving::OnStart() {
  if (const auto hud = UIInGameBase::Instance()) hud->RegisterNotReactionInObservingUi(*this);
  const auto views = SimulatorManager::Instance();
  // The elements take the present focus at once; without a SimulatorManager they stay as they are.
  if (views) ReactionOnOff(views->IsMyPlayerFocusing());
}
