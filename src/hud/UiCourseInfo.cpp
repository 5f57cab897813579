/*
 * Fills a match banner with the tour's picture and ribbon, the hole and par, and a prize that is
 * set at once or counted up. Initialize works out _isPaid from the mode, and showPrize reads it
 * for each number it draws, so Initialize has to run before a prize is set. _totalPrize holds the
 * sum to be reached, not the number on show in the middle of a count.
 */
#include "hud/UiCourseInfo.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/MatchManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiCourseInfo, "Match/CourseInfo")

using PinewickCommon::ZRGameMode;

TourTheme TourTheme::Of(ZRGameMode mode, std::int32_t tour) {
  const auto pictures = CommonResourceContainer::Instance();
  if (!pictures) return {};
  // This mode takes its picture from the user's tournament data, not from the tour table. Without
  // that data the picture is empty, but the ribbon is still there.
  if (mode == ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME) {
    const auto& tournament = TheUser().tournamentData;
    return {tournament ? tournament->GetIconSprite(tournament->IsPreSeason()) : Sprite(),
            pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, "tournament_rewardbg")};
  }
  const auto row = TheTables().TourDatas.Find(tour);
  if (!row) return {};
  return {pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, row->TitleImageName.OrEmpty()),
          pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, row->RibbonName.OrEmpty())};
}

void UiCourseInfo::Initialize(SCENE_TYPE scene, ZRGameMode mode, std::int32_t tour, std::int32_t hole,
                              std::int32_t par) {
  // The last two digits are shown: hole 1207 reads as 7.
  holeInfoText->SetText(FormatText(GameText("RESULT_HOLE"), hole % 100));
  parCountText->SetText(FormatText(GameText("RESULT_PAR"), par));
  TourTheme theme = TourTheme::Of(mode, tour);
  // The challenges replace the picture alone; the ribbon is still the one the tour gave.
  if (mode == ZRGameMode::NEARPIN_CHALLENGE) theme.Picture = NearpinChallengeSprite;
  if (mode == ZRGameMode::CHALLENGE) theme.Picture = challengeSprite;
  tourTheme->Sprite = theme.Picture;
  tourTheme->SetActive(bool(theme.Picture));
  ribbon->Sprite = theme.Ribbon;
  // The near-pin challenge counts as unpaid here even if the mode asks for a fee, so its ribbon
  // stays hidden.
  _isPaid = IsNeedEntryFee(mode) && mode != ZRGameMode::NEARPIN_CHALLENGE;
  holeAndParParent->SetActive(scene == SCENE_TYPE::RESULT && !IsAllAtOnce(mode));
  if (scene == SCENE_TYPE::MATCHING) {  // where nobody pays nothing stands beside it
    Layout::Place(tourTheme->Object(), _isPaid ? "left 24 0 320 50 | center 0 0 320 50" : "center 0 0 320 50");
  } else if (scene == SCENE_TYPE::RESULT && mode == ZRGameMode::NEARPIN_CHALLENGE) {
    Layout::Place(tourTheme->Object(), "center 0 0 170 36");
  }
  directionAnimator->Play(TheMatch().isNearPinModeByClient ? "NearPinEnter" : "Normal");
  if (useTournamentPositOption && IsTournament(mode)) {
    RectTransform& rect = RectTransform::Of(*this);
    rect.SetAnchoredPosition(rect.AnchoredPosition() - Vector2{0, 30});
  }
}

// --- The prize

// The prize stands on the ribbon, which is there where everybody pays for it. It is 0 until they have.
void UiCourseInfo::showPrize(std::int32_t prize) const {
  ribbon->SetEnabled(_isPaid);
  // An unpaid match hides a prize of 0, while a paid one shows it.
  prizeParam->SetActive(_isPaid || prize > 0);
  prizeParam->SetText(FormatText("<sprite name=coin> {0}", tblStringEx::ToKMB(prize)));
}

void UiCourseInfo::SetPrizeText(std::int32_t prize, bool useDirection) {
  _totalPrize = prize;
  // A count still running would write its old number over the new prize in the next frame.
  _counting.Stop();
  useDirection ? void(_counting.Start(*this, countPrize(prize))) : showPrize(prize);
}

// Adds to the whole sum: 500 and then 200 shows 700, without counting.
void UiCourseInfo::SetAccumulatePrizeText(std::int32_t prize) { showPrize(_totalPrize += prize); }

Routine UiCourseInfo::countPrize(std::int32_t prize) {
  co_await Seconds(prizeWaitTime);
  // No prize from 0 up equals -1, so the first pass draws even a 0.
  std::int32_t shown = -1;
  for (float time = 0; time < prizeDirectionTime; time += Time::UnscaledDelta()) {
    // A prize of 1000 stands at 250 after a quarter of the time. The double keeps large prizes
    // exact where a float would round them.
    const std::int32_t now = Math::ToInt(double(prize) * Math::Ratio(time, prizeDirectionTime));
    // The text is built again just when the whole number has changed, not in each frame.
    if (std::exchange(shown, now) != now) showPrize(now);
    co_await NextFrame();
  }
  // The loop ends without having drawn the full prize, and doesn't run at all for a time of 0, so
  // the exact sum is set here.
  showPrize(prize);
}
