/*
 * Answers questions about a tournament from the server's record: which stage is running, what time
 * is left, which results count now, and which pictures belong to the season. Most of the timing
 * comes from scanning the stages in order by OpenSec and ClosedSec, so their order in the list
 * matters. Season pictures and balls go through seasonOr() to a row of the name table.
 * Constructing an object also sets the season's balls in the shared shop data.
 */
#include "gameclient/TournamentEx.hpp"

#include <algorithm>
#include <utility>

#include "engine/DateTime.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tournaments.hpp"

namespace {

constexpr std::uint8_t Preliminary = Number(PinewickCommon::TournamentStepType::Preliminary);

// An open season has this many stages, and runs until this one closes.
constexpr std::size_t LastStage = 4;

Ptr<golf::TbTournamentName> nameOf(std::int32_t season) { return TheTables().TournamentName.Find(season); }

// Gives an empty sprite while the picture container doesn't exist; show() then hides the image.
Sprite picture(const Maybe<std::string>& name) {
  const auto& pictures = CommonResourceContainer::Instance();
  return pictures ? pictures->GetSpriteFromAtlas(CommonAtlasType::TournamentIcon, name.OrEmpty()) : Sprite();
}

void show(Image& image, const Sprite& sprite) {
  image.Sprite = sprite;
  image.SetActive(bool(sprite));
}

}  // namespace

// The record has to be in place first, as the season is read from it.
TournamentEx::TournamentEx(PinewickCommon::Tournament record) : TournamentPacketData(std::move(record)) {
  changeSeasonBalls();
}

// Gives the first stage that meets the condition, or null. A missing entry is tested as an empty
// stage, so conditions need no check of their own.
template <class Condition>
const TournamentEx::Stage* TournamentEx::find(Condition condition) const {
  for (const Maybe<Stage>& stage : stages()) {
    if (condition(stage.OrEmpty())) return &stage.OrEmpty();
  }
  return nullptr;
}

// --- The season

bool TournamentEx::IsTournamentSeasonOpened() const {
  // Index 4 is the fifth entry, so a list of four stages or fewer counts as not open.
  return stages().size() > LastStage && stages()[LastStage].OrEmpty().ClosedSec > 0;
}

std::int32_t TournamentEx::GetCurrentTournamentSeasonNo() const {
  return stages().empty() ? -1 : stages().front().OrEmpty().Season;
}

std::uint8_t TournamentEx::GetTournamentStep() const {
  if (stages().empty()) return 0;
  // Only the closing time is tested, so between two stages this is the one about to open. With
  // ClosedSec of -50, 0 and 300 it is the third. Once all have closed, the last stage's step
  // stands.
  const Stage* running = find([](const Stage& stage) { return stage.ClosedSec > 0; });
  return running ? running->Step : stages().back().OrEmpty().Step;
}

std::int64_t TournamentEx::GetTournamentRemainTime() const {
  const Stage* running = find([](const Stage& stage) { return stage.ClosedSec > 0; });
  return running ? running->ClosedSec : -1;
}

std::int32_t TournamentEx::GetCurrentPreliminaryRound() const {
  // Gives -1 in other steps, since a round is only looked for among preliminary stages.
  const Stage* running = find([](const Stage& stage) { return stage.ClosedSec > 0 && stage.Step == Preliminary; });
  return running ? running->Round : -1;
}

bool TournamentEx::NowServerCollectingResult() const {
  if (!IsTournamentSeasonOpened()) return false;
  // The first stage that hasn't closed decides: if it still has to open, the one before it is over
  // and its results are being gathered. OpenSec 30 with ClosedSec 500 gives true, -5 with 100
  // gives false.
  const Stage* next = find([](const Stage& stage) { return stage.ClosedSec >= 0; });
  return next && next->OpenSec >= 0;
}

std::uint8_t TournamentEx::GetCollectingStepType() const {
  // Starts at the second stage because the answer is the step before the one that opens next. With
  // OpenSec of -500, -20 and 60 it is the second stage's step. It doesn't check that collecting is
  // under way; NowServerCollectingResult tells that.
  for (std::size_t i = 1; i < stages().size(); ++i) {
    if (stages()[i].OrEmpty().OpenSec >= 0) return stages()[i - 1].OrEmpty().Step;
  }
  return 0;
}

std::int64_t TournamentEx::GetCollectingTime() const {
  for (std::size_t i = 1; i < stages().size(); ++i) {
    if (const std::int64_t opens = stages()[i].OrEmpty().OpenSec; opens >= 0) return opens;
  }
  return -1;
}

// --- The player

bool TournamentEx::GradeIsCurrentSeasonData() const {
  return !stages().empty() && grade().Season == GetCurrentTournamentSeasonNo();
}

std::string TournamentEx::GetPassTournamentAdvancedValue(bool isFirstPreSeason) const {
  if (!TournamentPacketData.PassTournament) return "";
  const PinewickCommon::TournamentPass& pass = *TournamentPacketData.PassTournament;
  // The parts are joined without separators, so the text can't be split back reliably.
  return FormatText("{0}{1}{2}{3}{4}", pass.Season, pass.Step, pass.Round, pass.IsAdvanced, isFirstPreSeason);
}

TournamentEx::Results TournamentEx::CurrentResults(
    const Maybe<std::vector<Maybe<PinewickCommon::TournamentRoundResult>>>& all, bool isPreSeason) const {
  Results results = Present(all);
  if (isPreSeason) return results;
  const std::uint8_t step = GetTournamentStep();
  // While the player waits for the next step, his own preliminary round is used in place of the
  // running one.
  const std::int32_t round = IsWaitingForNextStep() ? GetMyPreliminaryRound() : GetCurrentPreliminaryRound();
  std::erase_if(results, [&](const auto& result) {
    // The round counts only in the preliminary: in round 2 the results of round 1 drop out, while
    // later steps keep all results of their step.
    return result.Step != step || (step == Preliminary && result.Round != round);
  });
  return results;
}

// --- How the tournament is shown

std::string TournamentEx::GetTimeString(std::int64_t seconds) {
  const TimeSpan left = TimeSpan::FromSeconds(double(seconds));
  std::string text = GameText("TOURNAMENT_LEAGUE_REMAIN_TIME") + " ";
  const auto add = [&](int count, const char* unit) { text += std::to_string(count) + GameText(unit); };
  // Days are left out at zero, the smaller units are not: 3,600 seconds show 1 hour, 0 minutes and
  // 0 seconds.
  if (left.Days() > 0) add(left.Days(), "DAY");
  add(left.Hours(), "HOUR");
  add(left.Minutes(), "MINUTE");
  add(left.Seconds(), "SECOND");
  return text;
}

std::int32_t TournamentEx::seasonOr(std::int32_t season) const {
  // Anything below 1 means that no season was named; the open season is taken then, or else that
  // of next().
  if (season >= 1) return season;
  return IsTournamentSeasonOpened() ? GetCurrentTournamentSeasonNo() : next().Season;
}

Sprite TournamentEx::GetIconSprite(bool isPreSeason, std::int32_t season) const {
  if (isPreSeason) return picture("banner_tournament_preseason_title");
  // Without stages there is no season to look up. That and a season missing from the table both
  // end in an empty sprite.
  const auto row = stages().empty() ? nullptr : nameOf(seasonOr(season));
  return row ? picture(row->TitleImage) : Sprite();
}

Sprite TournamentEx::GetBannerSprite(std::int32_t season) const {
  if (IsPreSeason()) return picture("banner_tournament_pack_preseason_title");
  const auto row = stages().empty() ? nullptr : nameOf(seasonOr(season));
  return row ? picture(row->BannerImage) : Sprite();
}

void TournamentEx::SetIconSprite(Image& image, bool isPreSeason, std::int32_t season) const {
  show(image, GetIconSprite(isPreSeason, season));
}

void TournamentEx::SetBannerSprite(Image& image, std::int32_t season) const { show(image, GetBannerSprite(season)); }

void TournamentEx::changeSeasonBalls() const {
  // Passes 0 so that seasonOr() chooses the season. Without a row or shop data the balls stay as
  // they were.
  const auto row = stages().empty() ? nullptr : nameOf(seasonOr(0));
  const auto packages = row ? TheTables().ShopPackageDatas() : nullptr;
  if (packages) packages->SetSeasonBalls(*row);
}
