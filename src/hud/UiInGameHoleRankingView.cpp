/*
 * Shows the best players of the hole with its statistics, and enters the player's own result among
 * them. Initialize fills the rows and one of two statistics boards from the match's HoleRankInfo.
 * RenewalRank changes that same list, so the entry is there for later views too, and then starts
 * slide, which waits for a quiet moment, fills the board again and moves it up and down. Show
 * opens the board at the top on request until the next touch, but not while slide is running,
 * because both move the same object.
 */
#include "hud/UiInGameHoleRankingView.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiStrokeEffectMaker.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(UiInGameBestUserView, "InGame/BestPlayer")
COMPONENT(UiHoleStatisticsBoard, "InGame/HoleStatistics")
COMPONENT(UiHoleRankNearPinTexts)
COMPONENT(UiInGameHoleRankingView, "InGame/HoleRanking")

using PinewickRTNetClass::ParResult;

// Stands in RenewUtcTicks for a record made just now: AgeText gives a dash for it, and the row
// lights its red dot.
static constexpr std::int64_t JustNow = -1;

// --- One player

std::string UiInGameBestUserView::AgeText(std::int64_t utcTicks) {
  if (utcTicks == JustNow) return "-";
  // Negative ticks count as 0, and a time still to come as 0 seconds ago. Units are cut down to
  // whole ones: 90000 seconds are 1 day, 7300 are 2 hours. Less than a minute still reads as 1
  // minute.
  const std::int64_t seconds =
      std::max<std::int64_t>(0, Time::UtcNow().Ticks - std::max<std::int64_t>(utcTicks, 0)) / TimeSpan::TicksPerSecond;
  const auto ago = [](std::int64_t number, const char* unit) {
    return FormatText("{0}{1} {2}", number, GameText(unit), GameText("INGAGE_HOLE_BEST_TIME_AGO"));
  };
  if (seconds >= 86400) return ago(seconds / 86400, "DAY");
  if (seconds >= 3600) return ago(seconds / 3600, "HOUR");
  return ago(std::max<std::int64_t>(1, seconds / 60), "MINUTE");
}

// A row without a player, or with one whose details are unknown, hides itself. That is how the
// board gets rid of rows it does not need.
void UiInGameBestUserView::Initialize(const Maybe<PinewickRTNetClass::HoleBestPlayer>& best, bool isNearPin) {
  SetActive(best && best->UserDetail);
  if (!best || !best->UserDetail) return;
  uiClanIconView->Initiailze(best->UserDetail->ClanInfo);
  uiGolfUserProfile->SetUserSocialDetail(*best->UserDetail);
  userName->SetText(Verbatim(best->UserDetail->Nickname.OrEmpty()));
  parResultText->SetText(isNearPin
                             ? FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), PinDistance(best->NearpinDistance))
                             : tblStringEx::GetParResutString(best->Score).OrEmpty());
  newRedDot->SetActive(best->RenewUtcTicks == JustNow);
  rankedTimeText->SetText(AgeText(best->RenewUtcTicks));
  const bool mine = LocalPlayer::Instance().Is(best->Suid);
  myFrame->SetActive(mine);
  otherFrame->SetActive(!mine);
}

// --- Statistics

void UiHoleStatisticsBoard::Initialize(const Maybe<PinewickRTNetClass::HoleStatistics>& record,
                                       std::size_t firstLevel) {
  SetActive(bool(record));
  if (!record) return;
  const std::array<std::int64_t, 5> levels{record->ScoreLevel1Count, record->ScoreLevel2Count, record->ScoreLevel3Count,
                                           record->ScoreLevel4Count, record->ScoreLevel5Count};
  // Levels below firstLevel count neither for the total nor for the most, so the shares of the
  // remaining levels add up to 100.
  std::int64_t total = 0, most = 0;
  for (std::size_t i = firstLevel; i < levels.size(); ++i) {
    total += levels[i];
    most = std::max(most, levels[i]);
  }
  const MatchManager& match = TheMatch();
  // Starts as marked when nobody has a result, so that no cell gets the top frame. Otherwise the
  // first cell that reaches the most takes it, and later ones with the same count stay normal.
  bool isMarked = total == 0;
  for (std::size_t i = 0; i < std::min(cells.size(), cellFrames.size()); ++i) {
    // With a firstLevel of 1, cell 0 shows level 1, named by par result 1 - 2 = -1, and a fifth
    // cell would come to level 5, which does not exist, and is hidden.
    const std::size_t level = firstLevel + i;
    cells[i]->SetActive(level < levels.size());
    if (level >= levels.size()) continue;
    // Near the pin the distances stand above.
    const std::string names =
        match.isNearPinMode() ? "" : tblStringEx::GetParResutString(std::int32_t(level) - 2).OrEmpty() + "<br>";
    const double share = total == 0 ? 0 : double(levels[level]) / double(total) * 100;
    cells[i]->SetText(names + FormatText(GameText("PERCENT"), FormatText("{0:N1}", share)));
    const bool isTop = !isMarked && levels[level] == most;
    isMarked |= isTop;
    cellFrames[i]->Sprite = isTop ? topFrame : normalFrame;
  }
}

void UiHoleRankNearPinTexts::OnStart() {
  constexpr std::array metres{3, 6, 10, 20, 20};  // the last class is what lies beyond
  for (std::size_t i = 0; i < std::min(texts.size(), metres.size()); ++i) {
    const bool isBeyond = i + 1 == metres.size();
    texts[i]->SetText(FormatText(GameText("YARD_ABIL"), metres[i]) + (isBeyond ? "+" : ""));
  }
}

// --- The board

void UiInGameHoleRankingView::OnWake() {
  mainObject->SetActive(false);
  NewsPlace::WaitWhileActive(*mainObject);
  Initialize(TheMatch().HoleRankInfo);
}

void UiInGameHoleRankingView::OnFrame() {
  // A touch closes only a board that Show has opened. While slide moves it the flag is off, and
  // touches leave it alone.
  if (_isAskedFor && Touches::WentDown()) mainObject->SetActive(_isAskedFor = false);
}

void UiInGameHoleRankingView::Show() {
  const auto& info = TheMatch().HoleRankInfo;
  // Refused from the moment a renewal is started, even if it still waits for a quiet moment, and
  // when there is nobody to list.
  if (_renewal.IsRunning() || !info || info->BestPlayers.OrEmpty().empty()) return;
  Initialize(info);
  mainObject->SetPosition(topPos->Position());
  mainObject->SetActive(_isAskedFor = true);
}

void UiInGameHoleRankingView::Initialize(const Ptr<PinewickRTNetClass::NtHoleInfo>& rankInfo) {
  if (!rankInfo || SceneControler::IsIn(SCENE_TYPE::REPLAY)) return;
  const BestPlayers& players = rankInfo->BestPlayers.OrEmpty();
  for (std::size_t i = 0; i < userViweList.size(); ++i) {
    // Rows beyond the end of the list get an empty entry, which hides them.
    userViweList[i]->Initialize(i < players.size() ? players[i] : Maybe<BestPlayer>(), rankInfo->IsNearpin);
  }
  constexpr float around = 172, row = 68;  // in units
  RectTransform& card = RectTransform::Of(*mainObject);
  // The card grows with the rows in use: 3 players make 172 + 3 * 68 = 376 units. Players for whom
  // there is no row add nothing.
  card.SetSize({card.Size().x, around + row * float(std::min(players.size(), userViweList.size()))});
  const MatchManager& match = TheMatch();
  const bool isNearPin = match.isNearPinMode(), isPar3 = match.Par == 3 && !isNearPin;
  normalPinTextObject->SetActive(!isNearPin);
  nearPinTextObject->SetActive(isNearPin);
  // One board gets the statistics and the other an empty record, which hides it. The one for par 3
  // leaves out the lowest level.
  statistics->Initialize(isPar3 ? Maybe<PinewickRTNetClass::HoleStatistics>() : rankInfo->Statistics, 0);
  statisticsPar3->Initialize(isPar3 ? rankInfo->Statistics : Maybe<PinewickRTNetClass::HoleStatistics>(), 1);
}

// --- The player joins them

bool UiInGameHoleRankingView::Insert(BestPlayers& players, const BestPlayer& mine, bool isNearPin, std::size_t most) {
  // Smaller is better for both values, and the list must already be sorted that way. The search
  // stops at the first entry that is not better, so the new record goes before its equals: 0 put
  // into -1, 0, 0 becomes the second. An older record of the same player that is better is met on
  // the way and ends the attempt.
  const auto value = [=](const BestPlayer& player) { return isNearPin ? player.NearpinDistance : float(player.Score); };
  auto place = players.begin();
  while (place != players.end() && (!*place || value(**place) < value(mine))) {
    if (*place && (*place)->Suid == mine.Suid) return false;
    ++place;
  }
  // A full list takes no new last entry. One placed further up can leave it longer than `most` by
  // one; the board then simply has no row for the last.
  if (place == players.end() && players.size() >= most) return false;
  // The iterator has to be taken anew, as inserting may move the elements. The search for the
  // player's older record starts behind the new one, which would otherwise be removed with it.
  place = players.insert(place, mine);
  const auto isMine = [&](const Maybe<BestPlayer>& player) { return player && player->Suid == mine.Suid; };
  players.erase(std::remove_if(place + 1, players.end(), isMine), players.end());
  return true;
}

// Needs the match to have a MyPlayerData; RenewalRank checks that before it calls.
UiInGameHoleRankingView::BestPlayer UiInGameHoleRankingView::myRecord() {
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData();
  BestPlayer record;
  record.Suid = me->UserUID;
  record.UserDetail = me->UserDetail;
  record.RenewUtcTicks = JustNow;
  // The list knows nothing worse than a triple bogey, except for practice.
  record.Score =
      Number(IsPractice(match.GetGameMode())
                 ? ParResult::NOT_COMPLETE
                 : std::min(MatchManager::GetParResult(me->ShotCount(), match.Par), ParResult::TRIPLE_BOGEY));
  // The distance is measured only for a ball outside the cup; otherwise the field keeps its
  // default.
  if (match.isNearPinMode() && !me->HoleIn()) {
    record.NearpinDistance = Distance(me->CurPos(), TheTerrain().GetHolePos());
  }
  return record;
}

void UiInGameHoleRankingView::RenewalRank() {
  const MatchManager& match = TheMatch();
  const auto& info = match.HoleRankInfo;
  if (!info || !match.MyPlayerData() || SceneControler::IsIn(SCENE_TYPE::REPLAY)) return;
  // Works on a copy, so a result that does not make the list leaves the match's ranking untouched.
  // The new list must be stored before slide starts, because slide reads it from the match.
  BestPlayers players = info->BestPlayers.OrEmpty();
  if (!Insert(players, myRecord(), match.isNearPinMode(), userViweList.size())) return;
  info->BestPlayers = std::move(players);
  _renewal.Start(*this, slide());
}

void UiInGameHoleRankingView::GiveWay() {
  // Gives up a ranking that is not on the screen at this moment; one that is visible may finish.
  // The record stays in the list either way, so Show can still bring it up.
  if (!mainObject->IsActive()) _renewal.Stop();
}

// Whether a banner says whose turn it is, or what the stroke can decide.
static bool isTurnToBeRead() {
  const auto& words = ImageFontManager::Instance();
  const auto& turn = UiTurnAlarm::Instance();
  return (words && words->HasTurnToTell()) || (turn && turn->IsTellingTurn());
}

// Whether somebody strikes, gold passes for a stroke, or the next turn is announced: the ranking waits for that.
static bool isStrokeOnShow() {
  const auto view = TheView();
  const auto board = IngameLeaderBoard::Instance();
  // Asked before the view, so that gold on its way counts even where there is no view.
  if (board && board->strokeEffect && board->strokeEffect->root->IsActive()) return true;
  return view && (view->mBallRenderer->IsRender() || view->mGaugeImpact->IsDrawn() || view->mGaugePutting->IsDrawn() ||
                  isTurnToBeRead());
}

// A player in the cup gets gold for it when the others have played as many shots.
static bool isGoldToCome() {
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData();
  if (!me || !IsFourBalls(match.GetGameMode()) || match.isNearPinMode()) return false;
  // With 3 shots of his own, the player waits for anyone still out with 3 or fewer, but not for
  // one who has taken 4. Those who have lost the connection do not hold him up.
  return std::ranges::any_of(match.Players(), [&](const Ptr<Player>& player) {
    return player != me && player->mConnected && !player->HoleOut() && player->ShotCount() <= me->ShotCount();
  });
}

// Slides the ranking up and down again. While others still play, that happens between two strokes; a stroke that begins
// before the ranking is up makes it go and come again.
Routine UiInGameHoleRankingView::slide() {
  constexpr float up = 2.5f, stays = 1.5f, down = 1.5f;
  // The screen may be turned on the way.
  const auto place = [this](float way) {
    mainObject->SetPosition(Lerp(bottomPos->Position(), topPos->Position(), way));
    // A part of the banner "the hole is over" would look out behind the ranking. It may also come later.
    if (const auto done = TimeLineTurnOver::Instance()) done->text->SetActive(false);
  };
  const auto isFor = [](float seconds) {
    // The end is fixed when isFor is called, not when the waiting begins, so each condition is
    // made right where it is awaited. It also fails as soon as a stroke is on show, which cuts the
    // phase short.
    return [end = Time::SinceStart() + seconds] { return Time::SinceStart() < end && !isStrokeOnShow(); };
  };
  for (bool isRead = false; !isRead;) {
    // The quiet has to last: after 2 seconds it is checked again, and a stroke begun meanwhile
    // starts the wait anew.
    do {
      co_await While([] { return isStrokeOnShow() || isGoldToCome(); });
      co_await Seconds(2);
    } while (isStrokeOnShow());
    // If Show had opened the board, it now belongs to the slide, and a touch must no longer hide
    // it.
    _isAskedFor = false;
    // The list may have changed during the wait, so the rows are filled again.
    Initialize(TheMatch().HoleRankInfo);
    mainObject->SetActive(true);
    // The greetings lie below the ranking. Offered ones come again after it.
    if (const auto greetings = UiEmoticonManager::Instance()) {
      greetings->PutOffOffer();
      if (greetings->IsEmoticonWindowOn()) greetings->ShowEmoticonWindow(false);
    }
    place(0);
    // The tween does the moving; the routine only watches the clock and the strokes beside it.
    Tween moving = Tween::Value(*this, 0, 1, up, place).SetEase(Ease::OutCubic);
    co_await While(isFor(up));
    // Decided once the way up has ended: a stroke during it sends the loop round again, a later
    // one no longer does.
    isRead = !isStrokeOnShow();
    // Sets the place again as long as it stays, so the board follows when the screen is turned. If
    // the way up was cut short, this ends at once.
    co_await While([place, isTime = isFor(stays)] { return isTime() && (place(1), true); });
    if (!isStrokeOnShow()) {
      moving = Tween::Value(*this, 1, 0, down, place).SetEase(Ease::InCubic);
      co_await While(isFor(down));
    }
    // A tween cut short would go on moving the object, so it is ended before the board is hidden
    // and perhaps used again.
    moving.Kill();
    mainObject->SetActive(false);
  }
}
