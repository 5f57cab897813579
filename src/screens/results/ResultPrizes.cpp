/*
 * Turns a player's match result into rows of prizes and a statement of his gold. The board for a
 * match of two picks the prizes out of the result, makes a row for each from a template and keeps
 * these rows, so that its routine can later find the trophies and send particles from them. The
 * gold board adds text rows, then the sum, then the missions, and only then becomes visible.
 * Nothing here takes rows away, so filling either board a second time adds to what is there.
 */
#include "screens/results/ResultPrizes.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/RectTransform.hpp"
#include "hud/UiMission.hpp"
#include "match/AchievementManager.hpp"
#include "match/MatchManager.hpp"
#include "match/ZRGameResultEx.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/results/ResultWidgets.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"

COMPONENT(UiMyResultText, "Result/Prize")
COMPONENT(UiOneOnOnePrizeBoard)
COMPONENT(UiOneToFourPrizeBoard)
COMPONENT(UiMyResultBoard, "Result/MyResult")
COMPONENT(ResultPrizeView)

using enum PrizeData::PrizeType;

// Places count from 1: place 3 reads entry 2 of the array. A place outside 1 to 4, or a missing
// balance table, brings 0.
std::int32_t PrizeData::TournamentStars(std::int32_t rank) {
  const auto balance = TheTables().TbBalance();
  if (!balance) return 0;
  const std::array stars{balance->TOURNAMENT_1ST_STAR_POINT, balance->TOURNAMENT_2ND_STAR_POINT,
                         balance->TOURNAMENT_3RD_STAR_POINT, balance->TOURNAMENT_4TH_STAR_POINT};
  return rank >= 1 && rank <= std::int32_t(stars.size()) ? stars[std::size_t(rank - 1)] : 0;
}

// --- A prize

static const char* spriteOf(PrizeData::PrizeType type) {
  // Chests don't come here, as InitializeIcon takes their picture by grade. EntryFee, Scratch and
  // DoubleUp share the default picture.
  switch (type) {
    case Trophy:
      return "trophy_icon";
    case Star:
      return "star";
    case TournamentStar:
      return "t_star_icon";
    case Ticket:
      return "Ticket";
    case Text:
      return "Text";
    default:
      return "EntryFee";
  }
}

void UiMyResultText::InitializeIcon(PrizeType type, std::int32_t value) {
  // Find compares this type and flyTrophies reads this value later, so both are kept besides being
  // shown. For a chest the value is its grade, not an amount.
  _prize = {type, value};
  prizeIcon->SetActive(true);
  prizeText->SetActive(false);
  if (type != Chest) {
    prizeIcon->Sprite = {spriteOf(type)};
    return valueText->SetText(std::to_string(value));
  }
  const auto& pictures = CommonResourceContainer::Instance();
  // Without a container or a picture for the grade, the icon keeps the sprite it had; the name of
  // the chest is set either way.
  if (const Sprite chest = pictures ? pictures->GetChestIcon(value) : Sprite()) prizeIcon->Sprite = chest;
  valueText->SetText(tblStringEx::GetChestNameByGrade(value));
}

void UiMyResultText::InitializeText(const std::string& prefix, const std::string& suffix) {
  // The row is marked as Text with 0, so that Prize() can't report a sort it had before.
  _prize = {Text, 0};
  prizeIcon->SetActive(false);
  prizeText->SetActive(true);
  prizeText->SetText(prefix);
  valueText->SetText(suffix);
}

// --- The winner's prizes

std::vector<PrizeData> UiOneOnOnePrizeBoard::prizesOf(const PinewickRTNetClass::ZRGameResult& mine) {
  std::vector<PrizeData> prizes;
  // This stands before the check for the first place, so in this mode the others get a row too.
  // Fifth place gets one as well, showing 0.
  if (TheMatch().GetGameMode() == PinewickCommon::ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME) {
    prizes.push_back({TournamentStar, PrizeData::TournamentStars(mine.rank)});
  }
  // Everything below goes to the first place only.
  if (mine.rank != 1) return prizes;
  // Zero trophies make no row; any other number does.
  if (const std::int32_t trophies = ZRGameResultEx::GetClampedTrophyPlusMinusNum(mine)) {
    prizes.push_back({Trophy, trophies});
  }
  const auto& chests = mine.arrInGameRewardChest.OrEmpty();
  // Only the first chest of the list gets a row, however many there are.
  if (!chests.empty()) prizes.push_back({Chest, chests.front().OrEmpty().ChestGrade});
  if (mine.TourStarPoint > 0) prizes.push_back({Star, mine.TourStarPoint});
  return prizes;
}

void UiOneOnOnePrizeBoard::Initialize(const UiResultBoardBase::Results& results) {
  const auto* mine = UiResultBoardBase::FindMyResult(results);
  // Without a result of one's own, the board is neither filled nor switched on here, and no
  // routine starts.
  if (mine == nullptr) return;
  for (const PrizeData& prize : prizesOf(*mine)) {
    if (prize.Type == Trophy) {
      // The achievement is reported while the rows are made, so this belongs to a single filling
      // of the board, not to a refresh.
      AchievementManager::Instance().UpdateAchievementData(AchievementType::ACHIEVEMENT_TROPHY_ACQUISITION, prize.Data);
    }
    _lines.push_back(prizeTextTemplate.Make(prizeParent.Get()));
    _lines.back()->InitializeIcon(prize.Type, prize.Data);
  }
  SetActive(true);
  // The board starts at no size and grows to its full one in 0.4 seconds.
  Object().SetLocalScale({});
  ScaleTo(Object(), Vector3::One(), 0.4f);
  StartRoutine(flyTrophies());
}

void UiOneOnOnePrizeBoard::AddText(const std::string& prefix, const std::string& suffix) {
  UiMyResultText& line = prizeTextTemplate.Make(prizeParent.Get());
  // With index 0 the newest text comes first: adding A and then B shows B above A. The row isn't
  // put into _lines, so neither IsEmpty nor Find takes notice of it.
  line.Object().SetIndex(0);
  line.InitializeText(prefix, suffix);
}

Ref<UiMyResultText> UiOneOnOnePrizeBoard::Find(PrizeData::PrizeType type) const {
  const auto line = std::ranges::find(_lines, type, [](const auto& one) { return one->Prize(); });
  return line != _lines.end() ? *line : nullptr;
}

Routine UiOneOnOnePrizeBoard::flyTrophies() {
  // The wait outlasts the growing of the board, so the position read below is that of a row at
  // full size. The row is looked up after it; a board without trophies ends here quietly.
  co_await Seconds(2);
  const Ref<UiMyResultText> trophies = Find(Trophy);
  const auto& goods = UiGoodsParticleMaker::Instance();
  if (!trophies || !goods) co_return;
  goods->SpawnItemParticle(trophies->Object().Position(), trophyParticleTarget, trophyGoodsTex, trophies->Value(), true,
                           false);
}

// --- What it comes to

static std::string withSign(std::int64_t gold) { return FormatText(gold > 0 ? "+{0}" : "{0}", gold); }

void UiMyResultBoard::OnWake() {
  SetActive(false);
  Listen(missionButton->Clicked, &UiMyResultBoard::MissionInfoUiOnOff);
}

void UiMyResultBoard::Show(const PinewickRTNetClass::ZRGameResult& mine, std::int32_t entryFee) {
  using enum ResultType;
  // Parts that come to 0 get no row. A gain of 50 reads "+50"; a loss brings its own minus sign.
  const auto add = [this](ResultType type, const char* key, std::int64_t gold) {
    if (gold != 0) AddResult(type, GameText(key), withSign(gold));
  };
  // Widening before the subtraction lets the difference be worked out in 64 bits.
  const std::int64_t scratch = std::int64_t(mine.ScratchPlusGold) - mine.ScratchMinusGold;
  // The fee comes in as a positive number but is a cost, so its sign is turned.
  add(PRIZE, "HOME_TOURVIEW_ENTRY", -std::int64_t(entryFee));
  add(PRIZE, "RESULT_PRIZE", mine.RewardGold);
  add(DOUBLEUP, "RESULT_DOUBLED", mine.BettingGold);
  add(SCRATCH, "RESULT_FROM_OTHERS", scratch);
  std::int64_t missions = 0;
  // The gold of each mission is added as the result gives it, without asking bSuccess.
  for (const auto& mission : mine.arrInGameMissionResult.OrEmpty()) missions += mission.OrEmpty().RewardGold;
  add(MISSION, "RESULT_MISSIONS", missions);
  // The total is the sum of the rows above. With a fee of 100, a reward of 180, no double stake,
  // 30 won and 10 lost by strokes, and 5 from missions, the rows are -100, +180, +20 and +5, and
  // the total is 105.
  SetTotalPrize(std::int64_t(mine.RewardGold) + mine.BettingGold + scratch + missions - entryFee);
  SetMissionInfoUi(mine.arrInGameMissionResult);
  SetActive(true);
}

void UiMyResultBoard::SetMissionInfoUi(const Missions& missions) {
  std::int32_t cleared = 0;
  std::size_t all = 0;
  // Emptied first, so that setting the missions again doesn't list them twice.
  uiMissionClearAlarm->ResetBoard();
  for (const auto& mission : missions.OrEmpty()) {
    const auto row = mission ? TheTables().GetMissionDatas(mission->MissionId) : nullptr;
    // A mission that is empty or that the tables don't know counts neither as present nor as
    // cleared.
    if (!row) continue;
    ++all;
    cleared += mission->bSuccess;
    uiMissionClearAlarm->AddText(mission->bSuccess, *row, false);
  }
  uiMissionClearAlarm->SetActive(false);
  missionButton->SetActive(all > 0);
  // One place is shown for each known mission, as far as there are places. Three missions with two
  // cleared give three places and two stars.
  for (std::size_t i = 0; i < missingStars.size(); ++i) missingStars[i]->SetActive(i < all);
  // ActiveStar only switches stars on, so those of an earlier call must go out first.
  for (const Ref<Image>& star : missionStars->stars) star->SetActive(false);
  missionStars->ActiveStar(cleared);
}

void UiMyResultBoard::AddResult(ResultType type, const std::string& left, const std::string& right) {
  UiMyResultText& line = lineTemplate.Make(grid.Get());
  line.Object().SetName(std::string(EnumName(type)));
  line.InitializeText(left, right);
}

void UiMyResultBoard::SetTotalPrize(std::int64_t prize) {
  constexpr Color won{0.54f, 0.43f, 0, 1}, lost{0.79f, 0.23f, 0.19f, 1};  // yellow and red for a light ground
  // A total of exactly 0 takes the colour of a gain. Unlike the rows, the total shows no plus
  // sign.
  totalPrize->Color = prize < 0 ? lost : won;
  totalPrize->SetText(std::to_string(prize));
}

void UiMyResultBoard::MissionInfoUiOnOff() {
  uiMissionClearAlarm->SetActive(!uiMissionClearAlarm->Object().IsActiveSelf());
}

// --- Signs

void UiOneToFourPrizeBoard::Initialize(std::int32_t entreeFee, std::int32_t scratch, std::int32_t doubleUp) {
  entreeFeeText->SetText(std::to_string(entreeFee));
  scratchText->SetText(std::to_string(scratch));
  doubleUpText->SetText(std::to_string(doubleUp));
}

void ResultPrizeView::Initialize(Vector3 spawnPosit, float distance, std::int32_t value) {
  Object().SetPosition(spawnPosit);
  // The distance becomes the height of the frame; its width stays.
  frameImage->Rect().SetSize({frameImage->Rect().Size().x, distance});
  goldText->SetText(std::to_string(value));
}
