/*
 * Fills one result row of a match that many play at once. The setters share a few widgets and look
 * at each other's visibility: a shown pin distance keeps strokes from being written, and the mark
 * for an unfinished hole keeps the time away. The order of calls therefore matters. Rewards are
 * added up from the result and its buffs, and the stars are kept for RewardStar().
 */
#include "screens/results/ResultFreeForAllUserView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "match/MatchManager.hpp"
#include "match/ZRGameResultEx.hpp"
#include "screens/results/ResultPrizes.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/UiClanIcon.hpp"

COMPONENT(ResultFreeForAllUserView, "Result/FreeForAllUser")

using PinewickCommon::BuffType;
using PinewickRTNetClass::ZRGameResult;

void ResultFreeForAllUserView::OnWake() {
  ResultUserView::OnWake();
  // These start hidden and appear only when a setter has something to tell.
  for (SceneObject* part : {notHoleOutObject.Get(), goldBuffObject.Get(), starBuffObject.Get(), &timerText->Object(),
                            &holeOutTime->Object(), &gotoNearPinText->Object(), &nearPinYardText->Object()}) {
    part->SetActive(false);
  }
}

void ResultFreeForAllUserView::SetPlayerBasicInfo(const UserSocialDetail& player) {
  ResultUserView::SetPlayerBasicInfo(player);
  uiClanIconView->Initiailze(player.ClanInfo);
  myBg->SetActive(LocalPlayer::Instance().Is(player.Suid));
}

// --- Strokes, or the distance to the pin

// Shows the strokes of all rounds, also when the last hole wasn't finished.
void ResultFreeForAllUserView::SetBottomText1ShotCount(const ZRGameResult& result) {
  SetBottomText1ShotCount(result.AllRoundShotCount, true);
}

void ResultFreeForAllUserView::SetBottomText1ShotCount(std::int32_t shots, bool isHoleOut) {
  // The distance to the pin has taken this place, so strokes that come later are dropped.
  if (nearPinYardText->Object().IsActiveSelf()) return;
  notHoleOutObject->SetActive(!isHoleOut);
  bottomText1->SetActive(isHoleOut);
  // Without a finished hole the place in time goes too, and the stroke label keeps its old text
  // out of sight.
  if (!isHoleOut) return timerText->SetActive(false);
  bottomText1->SetText(std::to_string(shots));
  // One stroke has a word of its own.
  shotsUnit->SetTerm(shots == 1 ? "INGAME_RESULT_SHOT" : "TOURNAMENT_TIERANK_POPUP_SCORE");
}

void ResultFreeForAllUserView::SetShotCountColor(const std::vector<std::int32_t>& counts, std::int32_t mine) {
  const auto& config = GlobalConfig::Instance();
  if (!config || !config->IsShotCountGroupColor || counts.empty()) return;
  // The position of the player's strokes in counts picks the colour. With counts of 3, 4, 5 and 6
  // a player with 6 is at position 3, which is held to 2, the last of the three colours. Strokes
  // that aren't in the list get the first.
  const auto place = std::ranges::find(counts, mine);
  const std::size_t group = place != counts.end() ? std::size_t(place - counts.begin()) : 0;
  bottomText1->Color = shotCountcolors[std::min(group, shotCountcolors.size() - 1)];
}

// Shows the distance to the pin. Two distances that look the same get another digit.
void ResultFreeForAllUserView::SetNearPinDistance(float distance, const Results& others) {
  // A distance of 0 never gets the extra digit, even if others have it too.
  const bool needsMore = distance != 0 && IsSameDistance(distance, others);
  nearPinYardText->SetActive(true);
  // Goes by whole thousandths: 1.2344 becomes 1234 and is written as 1.234.
  nearPinYardText->SetText(needsMore ? FormatText("{0:N3}", Math::ToInt(double(distance) * 1000) / 1000.0)
                                     : PinDistance(distance));
  bottomText1->SetText("");
  for (SceneObject* other : {&bottomText1->Object(), notHoleOutObject.Get()}) other->SetActive(false);
}

void ResultFreeForAllUserView::SetPrepareNearPin() {
  gotoNearPinText->SetActive(true);
  // Hiding nearPinYardText also lets SetBottomText1ShotCount write strokes again.
  for (const Ref<Label>& text : {nearPinYardText, trophyRewardText, goldRewardText, starRewardText, clanRewardText}) {
    text->SetActive(false);
  }
}

void ResultFreeForAllUserView::SetMaskText(const std::string& text) {
  ResultUserView::SetMaskText(text);
  notHoleOutObject->SetActive(false);  // stands where this is told
}

// --- What it has brought

static std::int32_t buffOf(const ZRGameResult& result, BuffType type) {
  std::int32_t sum = 0;
  for (const auto& buff : result.GolfBuffResult.OrEmpty()) {
    if (buff && buff->BuffType == type) sum += buff->AppliedResult;
  }
  return sum;
}
// Asks whether there was such a buff at all, which a sum of 0 couldn't tell.
static bool hasBuff(const ZRGameResult& result, BuffType type) {
  return std::ranges::any_of(result.GolfBuffResult.OrEmpty(),
                             [type](const auto& buff) { return buff && buff->BuffType == type; });
}

static void showReward(Label& label, std::int32_t amount) {
  label.SetActive(amount > 0);
  label.SetText(std::to_string(amount));
}

void ResultFreeForAllUserView::SetResultInfo(const ZRGameResult* result) {
  ResultUserView::SetResultInfo(result);
  // No result: the rewards are hidden and nothing below may read it.
  if (result == nullptr) {
    for (const Ref<Label>& text : {trophyRewardText, goldRewardText, starRewardText, clanRewardText}) {
      text->SetActive(false);
    }
    return;
  }
  const PinewickCommon::ZRGameMode mode = TheMatch().GetGameMode();
  // The buff comes on top of the clamped change: -8 with a buff of 3 shows -5 in minusColor. A sum
  // of exactly 0 counts as plus.
  const std::int32_t trophies =
      ZRGameResultEx::GetClampedTrophyPlusMinusNum(*result) + buffOf(*result, BuffType::TrophyBuff);
  trophyRewardText->SetActive(!IsNoTrophy(mode));
  trophyRewardText->SetText(std::to_string(trophies));
  trophyRewardText->Color = trophies < 0 ? minusColor : plusColor;

  const std::int32_t gold = result->RewardGold + buffOf(*result, BuffType::GoldBuff);
  goldRewardText->SetActive(gold > 0);
  goldRewardText->SetText(tblStringEx::ToKMB(gold));
  // The mark needs both a buff and an amount, so it doesn't stand beside a hidden number.
  goldBuffObject->SetActive(gold > 0 && hasBuff(*result, BuffType::GoldBuff));

  const bool isTournament = IsTournament(mode);
  // A tournament gives stars by rank alone; the points and star buffs of the result aren't added
  // there.
  _rewardStar = isTournament ? PrizeData::TournamentStars(result->rank)
                             : result->TourStarPoint + buffOf(*result, BuffType::StarBuff);
  showReward(*starRewardText, _rewardStar);
  if (isTournament) starIcon->Sprite = tournamentStar;
  starBuffObject->SetActive(_rewardStar > 0 && hasBuff(*result, BuffType::StarBuff));
  showReward(*clanRewardText, result->AddClanPoint);
}

void ResultFreeForAllUserView::SetBottomText2(std::int64_t amount, Color color) {
  bottomText2->SetActive(amount != 0);
  // Takes only the tone from the caller; the label is opaque whatever alpha comes in.
  bottomText2->Color = {color.r, color.g, color.b, 1};
}

// --- Place and time

void ResultFreeForAllUserView::SetRank(const Rank& rank) {
  using enum HoleOutTimeDisplaySetting::DisplayType;
  rankText->SetActive(true);
  // Two digits, so rank 3 takes the picture result_rank_03.
  rankText->Sprite = {FormatText("result_rank_{0:D2}", rank.RankIndex)};
  switch (*HoleOutTimeDisplaySetting::ResultType) {
    case MyShotCountGroup:
    case TotalShotCountGroup:
      return showTime(rank.DeltaTime);
    case TotalTimeRank:
      // A rank of 0 hides the label.
      timerText->SetActive(rank.TimeRank > 0);
      return timerText->SetText(std::to_string(rank.TimeRank));
    case AllRoundHoleOutTime:  // in a match against the clock all have the same time
      return showTime(IsMaxTime(TheMatch().GetGameMode()) ? 0 : rank.AllRoundHoleOutTime);
    default:
      return;
  }
}

void ResultFreeForAllUserView::showTime(double time) {
  // A time of 0 hides the label, which is how SetRank suppresses it. This also reads the mark that
  // SetBottomText1ShotCount sets, so the strokes have to be set before the rank, or the time would
  // follow the row's former state.
  holeOutTime->SetActive(time != 0 && !notHoleOutObject->IsActiveSelf());
  if (time > 0) holeOutTime->SetText(TimerDigitDisplaySetting::Write(time, *TimerDigitDisplaySetting::ResultType));
}
