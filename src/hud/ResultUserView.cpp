/*
 * Fills one row of a result board. Each of the Init methods goes through showPlayer first, which
 * hides the row and ends the work when the player or his social data is missing. Rank and gold are
 * set apart from that by SetRank and SetReward. Trophies and gold share showChange, which decides
 * on sign, colour and visibility.
 */
#include "hud/ResultUserView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/ZRGameResultEx.hpp"
#include "screens/social/UiGolfUserProfile.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(ResultUserView, "Result/User")

static constexpr Color Won{0.17f, 0.55f, 0.27f, 1}, Lost{0.85f, 0.2f, 0.16f, 1};

static void showChange(Label& label, std::int64_t change, std::string_view icon) {
  // A change of 0 hides the label. 5 becomes "+5" in the colour Won, while -5 brings its own sign
  // and gets Lost.
  label.SetActive(change != 0);
  label.SetText(FormatText("{0}{1} <sprite name={2}>", change > 0 ? "+" : "", change, icon));
  label.Color = change < 0 ? Lost : Won;
}

bool ResultUserView::showPlayer(const PlayerCard& player) {
  // The card can be there without its social part, and both are dereferenced below.
  const bool isKnown = player && player->Social;
  SetActive(isKnown);
  maskText->SetActive(false);
  if (!isKnown) return false;
  uiGolfUserProfile->SetUserSocialDetail(*player->Social);
  userIDText->SetText(player->Social->Nickname.OrEmpty());
  return true;
}

void ResultUserView::InitNormalGameResult(const ZRGameResult& result, const PlayerCard& player, std::int32_t shots) {
  if (!showPlayer(player)) return;
  const char* const format = shots == 1 ? "INGAME_RESULT_SHOT_FORMAT" : "INGAME_RESULT_SHOTS_FORMAT";
  bottomText1->SetText(FormatText(tblStringEx::GetText(format), shots));
  showTrophies(result);
}

void ResultUserView::InitNearPinResult(const ZRGameResult& result, const PlayerCard& player, Vector3 hole) {
  if (!showPlayer(player)) return;
  const bool isIn = result.ParResult == PinewickRTNetClass::ParResult::HOLE_IN_ONE;
  const Ptr<Player> inMatch = MatchManager::Instance().GetPlayerByUID(result.UID);
  bottomText1->SetActive(isIn || inMatch);
  // A hole in one counts as 0 wherever the ball is now. For a player who can't be found in the
  // match the 0 only fills a label that was hidden above.
  const float distance = isIn || !inMatch ? 0 : Distance(inMatch->CurPos(), hole);
  bottomText1->SetText(
      FormatText(tblStringEx::GetText("INGAME_RESULT_NEAR_PIN_SCORE"), FormatText("{0:N2}", distance)));
  showTrophies(result);
}

void ResultUserView::InitLeaver(const PlayerCard& player) {
  if (!showPlayer(player)) return;
  // An image and labels stand in one list here, so they need the casts to a common type.
  for (Component* part :
       {static_cast<Component*>(rankText.Get()), static_cast<Component*>(bottomText1.Get()),
        static_cast<Component*>(bottomText2.Get()), static_cast<Component*>(trophyRewardText.Get())}) {
    part->SetActive(false);
  }
  maskText->SetActive(true);
  maskText->SetText(tblStringEx::GetText("GAME_RESULT_GIVE_UP"));
}

void ResultUserView::showTrophies(const ZRGameResult& result) {
  // A mode without trophies passes 0, which hides the label.
  const bool hasNone = IsNoTrophy(MatchManager::Instance().GetGameMode());
  showChange(*trophyRewardText, hasNone ? 0 : ZRGameResultEx::GetClampedTrophyPlusMinusNum(result), "trophy");
}

// The rank is padded to two digits: 3 gives "result_rank_03".
void ResultUserView::SetRank(std::int32_t rank) { rankText->Sprite = {FormatText("result_rank_{0:D2}", rank)}; }

void ResultUserView::SetReward(std::int64_t gold) { showChange(*bottomText2, gold, "coin"); }
