/*
 * Fills the banner of a hole, works out the gold for the first place and takes the banner away
 * when play begins. OnWake fills it from the match; OnStart subscribes to what ends it: the first
 * turn starts makeWay, which waits before it calls Leave, while a drag on the gauge calls Leave at
 * once. Apart from that, CheckLoadingText runs the notice that the match is waiting, and the first
 * turn ends that too.
 */
#include "hud/UiInGameCourseInfo.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/UiCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/RoundHost.hpp"
#include "match/RoundNews.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/WindMaker.hpp"
#include "swing/GaugeImpact.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"

COMPONENT(UiInGameCourseInfo, "InGame/CourseInfo")
COMPONENT(UiIngameHoleInfoBoard, "InGame/HoleInfo")

using PinewickCommon::ZRGameMode;

void UiInGameCourseInfo::OnWake() {
  NewsPlace::WaitWhileActive(Object());
  loadingTextObject->SetActive(false);
  // showHole reads HoleInfo without asking again, so it must not run before the match has one.
  if (TheMatch().HoleInfo() && TheMatch().TourInfo()) showHole();
}

void UiInGameCourseInfo::OnStart() {
  if (const auto& mask = UiSceneChangeMask::Instance()) {
    Listen(mask->WhenFadeOutFinished(), [] {
      if (const auto words = ImageFontManager::Instance()) words->ShowCourseInfoIntro(true);
    });
  }
  Listen(RoundNews::Instance().WhenFirstTurn, [this] {
    if (IsActive()) _leaving.Start(*this, makeWay());  // a player back from a broken line has read the banner before
  });
  if (const auto view = TheView()) {
    Listen(view->mGaugeImpact->WhenBeginDrag, &UiInGameCourseInfo::Leave);  // the gauge needs the place
  }
}

// May be called repeatedly: a pending makeWay is dropped, and a banner that is already gone ends
// the call. Where there is an ImageFontManager the banner goes through it, otherwise it is just
// switched off.
void UiInGameCourseInfo::Leave() {
  _leaving.Stop();
  if (!IsActive()) return;
  const auto words = ImageFontManager::Instance();
  words ? words->ShowCourseInfoIntro(false) : SetActive(false);
}

// Ends the banner at the first shot, but gives the player time to see it: between two holes the standings cover it.
Routine UiInGameCourseInfo::makeWay() {
  // The 2.5 seconds count from when the mask over the scene is gone, or the player would lose part
  // of them behind it. No mask counts as gone.
  co_await Until([] {
    const auto& mask = UiSceneChangeMask::Instance();
    return !mask || !mask->MaskObject().IsActive();
  });
  co_await Seconds(2.5f);
  Leave();
}

void UiInGameCourseInfo::showHole() {
  const ZRGameMode mode = TheMatch().GetGameMode();
  const std::int32_t prize = Prize();
  prizeParam->SetText(FormatText("<sprite name=coin> {0}", tblStringEx::ToKMB(prize)));
  // This comes before the early return for CHALLENGE, so the prize is shown or hidden in that mode
  // as well.
  const bool showsPrize = IsNeedEntryFee(mode) && prize > 0;
  prizeParam->SetActive(showsPrize);
  if (mode == ZRGameMode::CHALLENGE) {
    tourImage->Sprite = challengeImage;
    ribbonObject->SetActive(false);
    Layout::Place(Object(), "top right 10 142 72 72");  // the tasks are told at the left
    Layout::Place(tourImage->Object(), "fill 10 10 10 10");
    return;
  }
  const auto hole = TheMatch().HoleInfo();
  // Only the last digit of HoleNo is passed on: 13 gives 3, and 10 gives 0.
  HoleInfoAndMiniMap::SetHoleInfoToText(hole->HoleNo % 10, hole->Par, holeInfoText);
  HoleInfoAndMiniMap::SetCourseNameToText(TheMatch().courseIdx, courseName);
  const TourTheme theme = TourTheme::Of(mode, TheMatch().tourIdx);
  tourImage->Sprite = theme.Picture;
  tourImage->SetActive(bool(theme.Picture));
  ribbonObject->Sprite = theme.Ribbon;
  ribbonObject->SetActive(mode != ZRGameMode::NEARPIN_CHALLENGE && mode != ZRGameMode::PRACTICE);
  // Two separate switches: the mode decides whether the ribbon's object is active, the prize
  // whether the ribbon itself is enabled.
  ribbonObject->SetEnabled(showsPrize);
  if (!showsPrize) Layout::Place(Object(), "bottom right 14 112 164 84 | top right 10 142 220 84");
}

// Gives 0 as long as the tour or the room is unknown, which also keeps the prize off the banner.
std::int32_t UiInGameCourseInfo::Prize() {
  const auto tour = TheMatch().TourInfo();
  if (!tour || !TheMatch().roomInfo) return 0;
  const ZRGameMode mode = TheMatch().GetGameMode();
  const auto& room = *TheMatch().roomInfo;
  const std::int32_t fee = TbTourEx::GetEntryFee(*tour, mode);
  const auto rivals = std::int32_t(room.GameStartPlayersForNearpin.OrEmpty().size());
  // Who has left still counts: with 3 playing, 1 gone and an empty play-off list, this gives 4.
  // The larger number wins, so a play-off list longer than that sum is not cut short.
  std::int32_t players =
      std::max(rivals, TheMatch().PlayingUserNum() + std::int32_t(room.LeavePlayers.OrEmpty().size()));
  // A replay shows one player of a match that others were in, too.
  players = std::max(players, Host<RoundHost>().PlayersOfReplay());
  if (!TheMatch().isNearPinMode()) return FirstPrize(fee, players);
  // In a play-off for the first place, the winner gets what the places of all who are in it would have brought.
  const auto rewards = TheTables().GetRewardDatas(players);
  // RewardGolds holds percentages of all the fees. With places of 50 and 30, 2 rivals, 4 players
  // and a fee of 100, the share is 80 and the prize 80 * 0.01 * 4 * 100 = 320. If both rivals have
  // bet, 2 * 100 comes on top, making 520. Without a reward row the share stays 0.
  double share = 0;
  for (std::size_t i = 0; rewards && i < std::min(std::size_t(rivals), rewards->RewardGolds.size()); ++i) {
    share += rewards->RewardGolds[i];
  }
  const bool isDoubled = TheMatch().BettingUserNum() == rivals;  // by everybody who is still in
  return Math::RoundToInt(share * 0.01 * players * fee) + (isDoubled ? rivals * fee : 0);
}

// --- Until the first turn

void UiInGameCourseInfo::CheckLoadingText() {
  // Ends the notice in either state: one still counting down is stopped, one already on show is
  // hidden.
  _firstTurn = RoundNews::Instance().WhenFirstTurn.Subscribe([this] {
    _loading.Stop();
    loadingTextObject->SetActive(false);
  });
  if (IsActive()) _loading.Start(*this, showLoading());  // or the turn has begun
  if (!IsPractice(TheMatch().GetGameMode())) return;
  // Practice makes its own setup packet, for this device's player and with a random wind for the
  // tour, and hands it to the match as if it had been received.
  const auto setup = Ptr<PinewickRTNetClass::NtSetupShot>::Make();
  WindMaker wind(TheMatch().tourIdx);
  setup->UID = LocalPlayer::Instance().UID;
  setup->bChangeBall = true;
  setup->WindSpeed = wind.GetRandomSpeed();
  setup->WindDirection = wind.GetRandomDirection();
  TheMatch().RecievePacket(setup);
}

Routine UiInGameCourseInfo::showLoading() {
  co_await Seconds(loadingActiveDelay);
  // The mode is asked only after the delay; a near-pin challenge waits without a word.
  if (!IsNearPinChallenge(TheMatch().GetGameMode())) loadingTextObject->SetActive(true);
}

// --- The small board

void UiIngameHoleInfoBoard::OnWake() {
  // Without a room the texts stay as they are.
  if (!TheMatch().roomInfo) return;
  HoleInfoAndMiniMap::SetHoleInfoToText(TheMatch().roomInfo->HoleNo % 10, TheMatch().Par, holeInfoText, "#9A6400");
  HoleInfoAndMiniMap::SetCourseNameToText(TheMatch().courseIdx, holeNameText);
}
