/*
 * Fills the card for one reward of a chest. Initialize sets pictures and texts, then passes a club
 * to countClub and anything else to countGoods, which start countUp in the one slot _gaugeRoutine
 * if there is something to count. countUp moves the number in steps and only hands targets to the
 * gauge, whose own OnFrame raises the bar smoothly. The player's totals are taken to include the
 * reward already, so a count starts at the total less the amount added.
 */
#include "screens/rewards/UiChestOpenInfoBoard.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiChestOpenRewardGauge)
COMPONENT(UiChestMedalInfoBoard)
COMPONENT(UiChestOpenInfoBoard)

using PinewickCommon::TournamentStepType;
using enum REWARD_TYPE;

// --- The bar

void UiChestOpenRewardGauge::FillAmound(float amount) {
  // Setting the target as well keeps OnFrame from moving the bar on from here.
  _target = amount;
  gauge->SetFill(amount);
  fullGauge->SetActive(amount >= 1);
}

void UiChestOpenRewardGauge::SetTargetAmount(float targetAmount) {
  // 12 cards of 10 would be 1.2, and is taken as a full bar. A lower target goes straight to
  // FillAmound, because OnFrame only raises the bar.
  _target = Math::Clamp01(targetAmount);
  if (_target < gauge->Fill()) FillAmound(_target);
}

void UiChestOpenRewardGauge::OnFrame() {
  // FillAmound overwrites _target with the step just reached, so the real target is kept here and
  // put back afterwards. Without that the bar would stop after one frame. At a fillSpeed of 0.3,
  // going from 0 to 0.6 takes two seconds.
  const float target = _target;
  if (gauge->Fill() >= target) return;
  FillAmound(std::min(gauge->Fill() + Time::Delta() * fillSpeed, target));
  _target = target;
}

// --- A medal

void UiChestMedalInfoBoard::Show(const TournamentMedalData& medal) {
  tournamentName->SetText(tblStringEx::GetTournamentName(medal.seasonNo));
  tournamentGrade->SetTerm(tblStringEx::GetTournamentNameKeyByGrade(medal.grade).OrEmpty());
  // A grade of 0 or one beyond the list leaves the label in the colour it had.
  if (medal.grade > 0 && std::size_t(medal.grade) < TournamentGradeColor.size()) {
    tournamentGrade->Color = TournamentGradeColor[std::size_t(medal.grade)];
  }
  const TournamentStepType step{medal.step};
  const bool isFinal = step == TournamentStepType::Final;
  // Only the final and the semi-final have a name on show. In other steps the label is hidden, so
  // the term it still gets below does not matter.
  tournamentMedalName->SetActive(isFinal || step == TournamentStepType::SemiFinal);
  tournamentMedalName->SetTerm(isFinal ? "TOURUNAMENT_MEDAL_NAME_FINAL" : "TOURUNAMENT_MEDAL_NAME_OPENING");
  tournamentRank->SetParameter("0", tblStringEx::GetRankText(medal.rank));
}

// --- The card

void UiChestOpenInfoBoard::Initialize(const Reward& reward, int remaining, int bonusCount, bool isNew) {
  const bool isMedal = reward.Type == TOURNAMENT_MEDAL;
  itemTypeNum->SetText(FormatText(GameText("CHEST_CARDS_LEFT"), remaining));
  newItemRibbon->SetActive(isNew);
  newItemRibbon->Sprite = isMedal ? medalRibbon : normalRibbon;
  newItemRibbonText->SetActive(isNew);
  newItemRibbonText->SetTerm(isMedal ? "TOURUNAMENT_MEDAL_TITLE" : "CHEST_NEW_CLUB_OPEN");
  // With two extra cards, those with 1 and 0 cards remaining are marked.
  bonusObject->SetActive(!isMedal && remaining < bonusCount);
  medalInfoBoard->SetActive(isMedal);
  if (isMedal) medalInfoBoard->Show(reward.tournamentMedalData);
  setPictures(reward);
  setTexts(reward);
  // The old count writes to the same label and bar. It has to stop here because a medal, a club at
  // its highest level or a club that is not found starts no new count to replace it.
  _gaugeRoutine.Stop();
  reward.Type == CLUB ? countClub(reward) : countGoods(reward);
}

void UiChestOpenInfoBoard::setPictures(const Reward& reward) {
  const auto& pictures = CommonResourceContainer::Instance();
  const std::int32_t grade = RewardLook::ClubGrade(reward);
  itemIcon->Sprite = RewardLook::Picture(reward);
  itemFrame->Sprite = RewardLook::Frame(reward);
  // Goods without a club grade show their own picture here too; the next line hides the icon if
  // there is no picture, or for a medal.
  itemGradeIcon->Sprite = grade > 0 ? pictures->GetClubLevelFrameByGrade(grade) : RewardLook::Picture(reward);
  itemGradeIcon->SetActive(itemGradeIcon->Sprite && reward.Type != TOURNAMENT_MEDAL);
  cardBack->SetEnabled(reward.Type != TOURNAMENT_MEDAL);
  // Gold and gems have backs named after their type and clubs have backs by grade. All other goods
  // share the back of grade 1.
  cardBack->Sprite =
      RewardLook::FindByWord(frameBackSprites, reward.Type == GOLD || reward.Type == GEM
                                                   ? EnumName(reward.Type)
                                                   : EnumName(RewardLook::CLUBTYPE(reward.Type == CLUB ? grade : 1)));
}

void UiChestOpenInfoBoard::setTexts(const Reward& reward) {
  const std::int32_t grade = RewardLook::ClubGrade(reward);
  const bool isClub = reward.Type == CLUB, isMedal = reward.Type == TOURNAMENT_MEDAL;
  itemNameText->SetActive(isClub || reward.Type == BALL);
  itemNameText->SetTerm(RewardLook::NameTerm(reward));
  itemPlusText->SetActive(!isMedal);
  itemPlusText->SetText(FormatText("+{0}", reward.Amount));

  const auto clubs = TheTables().ClubDatas();
  itemTypeText->SetTerm(isClub && clubs ? EnumName(clubs->GetClubType(reward.Index)) : EnumName(reward.Type));
  const bool isPurple = reward.Type == GEM || isMedal;
  itemTypeText->Gradient = reward.Type == GOLD ? gradientYellow : isPurple ? gradientPurple : gradientBlue;

  itemGradeText->SetActive(grade >= 1 && grade <= 3);
  // The array below has three places, for grades 1 to 3, so other grades must leave before it is
  // read.
  if (grade < 1 || grade > 3) return;
  itemGradeText->SetText(tblStringEx::GetClubGradeName(grade));
  itemGradeText->Gradient = std::array{gradientGrey, gradientYellow, gradientPurple}[std::size_t(grade - 1)];
}

// If the club is not found, its level, bar and number are hidden and no sound is played.
void UiChestOpenInfoBoard::countClub(const Reward& reward) {
  const Ptr<ItemClub> club = RewardLook::ClubWith(reward);
  gradeLevelText->SetActive(bool(club));
  uiChestOpenRewardGauge->SetActive(bool(club));
  itemGaugeNumText->SetActive(bool(club));
  if (!club) return;
  gradeLevelText->SetText(std::to_string(club->Level()));
  chestSoundPlayer->PlayRewardArriveSound(club->Grade());
  if (club->UpgradeCardCnt() <= 0) {  // nothing is left to reach
    itemGaugeNumText->SetTerm("CLUB_MAX_LEVEL");
    return uiChestOpenRewardGauge->FillAmound(1);
  }
  _gaugeRoutine.Start(*this, countUp(club->Count(), reward.Amount, club->UpgradeCardCnt()));
}

void UiChestOpenInfoBoard::countGoods(const Reward& reward) {
  const bool isMedal = reward.Type == TOURNAMENT_MEDAL;
  gradeLevelText->SetActive(false);
  uiChestOpenRewardGauge->SetActive(!isMedal);
  itemGaugeNumText->SetActive(!isMedal);
  chestSoundPlayer->PlayRewardArriveSound(reward.Type);
  if (isMedal) return;
  std::int64_t total = TheUser().GetGoodsAmountByRewardType(reward.Type);
  // The type alone does not tell which ball it is, so its count is looked up in the bag by index.
  // A ball that is not there counts from 0 up to the amount of the reward.
  if (reward.Type == BALL) {
    const auto ball = TheModels().SafeResolve<BagViewModel>()->TryGetBall(reward.Index);
    total = ball ? ball->Count() : reward.Amount;
  }
  // With 0 needed, countUp shows a plain number and the bar stays empty.
  _gaugeRoutine.Start(*this, countUp(total, reward.Amount, 0));
}

// With total 45, added 30 and needed 50 the card shows 15/50 for a second, then goes through ten
// steps from 15 to 42 in threes, and ends at 45/50. If fewer than ten were added, there is one
// step for each; if none were, the loop is skipped.
Routine UiChestOpenInfoBoard::countUp(std::int64_t total, int added, int needed) {
  const auto show = [this, needed](std::int64_t number) {
    itemGaugeNumText->SetText(needed > 0 ? FormatText("{0}/{1}", number, needed) : std::to_string(number));
    return needed > 0 ? float(number) / float(needed) : 0;
  };
  uiChestOpenRewardGauge->FillAmound(show(total - added));
  co_await Seconds(1);
  constexpr float throb = 1.2f;
  const int steps = std::min(added, pingpongTime);
  for (int i = 0; i < steps; ++i) {
    uiChestOpenRewardGauge->SetTargetAmount(show(total - added + std::int64_t{added} * i / steps));
    itemGaugeNumText->Object().SetLocalScale(Vector3::One() * throb);
    ScaleTo(itemGaugeNumText->Object(), Vector3::One(), pingpongDelay);
    co_await Seconds(pingpongDelay);
  }
  // The loop stops one step short of the total, since i never reaches steps; this line shows the
  // exact end.
  uiChestOpenRewardGauge->SetTargetAmount(show(total));
}
