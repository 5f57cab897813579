/*
 * Builds the text of the prize bubble from the entry fee, the number of players and the reward
 * table, and opens or closes the bubble. A press on the info button fetches the match from the
 * owner through WhenAsked and hands it to Show, which settles the number of players, has the text
 * made and fills in the pot. While the bubble is open, each frame looks for a new touch that
 * should close it.
 */
#include "screens/home/CourseViewPrizeInfoView.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiCourseViewGoldData)
COMPONENT(CourseViewPrizeInfoView)

using PinewickCommon::ZRGameMode;

namespace {

// With two friends chosen and room for four, the result is 3, the player included; with five
// chosen it is held at 4. Without friends the mode's maximum counts, and a mode without a row
// gives 0.
std::int32_t playersOf(const CourseViewPrizeInfoView::Match& match) {
  if (match.Players > 1) return match.Players;  // a player who is still alone sees what he can expect
  const auto mode = TheTables().ModeDatas.Find(Number(match.Mode));
  if (!mode) return 0;
  const auto friends = TheModels().SafeResolve<FriendsViewModel>();
  const auto chosen = IsFriends(match.Mode) ? std::int32_t(friends->CheckedPlayers().size()) : 0;
  return chosen > 0 ? std::min(chosen + 1, mode->UserMax) : mode->UserMax;
}

std::string hexOf(Color color) {
  std::string text;
  for (const float share : {color.r, color.g, color.b}) {
    const auto part = std::size_t(std::lround(share * 255));
    text += {"0123456789ABCDEF"[part / 16], "0123456789ABCDEF"[part % 16]};
  }
  return text;
}

// Says how many points the match can bring the clan.
std::string clanPoints(const CourseViewPrizeInfoView::Match& match) {
  const auto all = TheTables().ClanPointReward();
  const auto* points = all ? all->TryGetValue(match.Tour, match.Mode) : nullptr;
  if (points == nullptr || points->empty()) return "";
  const auto [least, most] = std::ranges::minmax(*points);
  return "<br><line-height=40%><br></line-height>" + GameText("CLAN_MEMBERS_TAB_CLANS_POINTS") +
         FormatText(" : {0}~{1}", least, most);
}

}  // namespace

void UiCourseViewGoldData::Initialize(const std::string& what, std::int64_t amount) {
  description->SetText(what);
  gold->SetText(FormatText("{0:#,###}", amount));
}

void CourseViewPrizeInfoView::OnStart() {
  // The match is asked for at each press, so the bubble follows a changed fee or number of
  // players.
  Listen(infoButton->Clicked, [this] {
    if (WhenAsked) Show(WhenAsked());
  });
  Listen(bubble->Clicked, &CourseViewPrizeInfoView::BubbleOff);
  BubbleOff();
}

// A press anywhere closes the bubble. Only the bubble's own button deals with a press by itself.
void CourseViewPrizeInfoView::OnFrame() {
  if (!bubble->IsActive()) return;
  for (const Touch& touch : Touches::All()) {
    const Ref<SceneObject> at = touch.Began ? Touches::At(touch.Position) : nullptr;
    // If a touch on the info button closed the bubble here, the click that follows would find it
    // closed and Show would open it again.
    const bool isOwn = at && (at == Ref(infoButton->Object()) || at->IsBelow(infoButton->Object()));
    if (touch.Began && !isOwn) BubbleOff();
  }
}

void CourseViewPrizeInfoView::Show(const Match& match) {
  if (bubble->IsActive()) return BubbleOff();
  if (!IsMaxTime(match.Mode) && !IsFreeForAll(match.Mode)) return;
  const std::int32_t players = playersOf(match);
  const std::string text = GetPrizeText(match, players, fontColor);
  // No text means that the reward table has nothing for this number of players, and the bubble
  // stays closed.
  if (text.empty()) return;
  bubbleText->SetText(text);
  // The fee is widened before it is multiplied, so a large pot doesn't overflow 32 bits.
  pot->Initialize(GameText("HOME_TOURVIEW_POT"), std::int64_t{match.EntryFee} * players);
  bubble->SetActive(true);
}

std::string CourseViewPrizeInfoView::GetPrizeText(const Match& match, std::int32_t players, Color color) {
  const auto rewards = TheTables().GetRewardDatas(players);
  if (!rewards) return "";
  std::string text = "<color=#" + hexOf(color) + ">";
  const auto pot = float(match.EntryFee * players);
  for (std::size_t i = 0; i < rewards->RewardGolds.size(); ++i) {
    // The table holds percentages of the pot. For a fee of 25 and three players the pot is 75, and
    // a share of 50 gives 37.5, rounded up to 38. Places that win nothing are left out, but the
    // others keep their rank, as it comes from the index.
    if (rewards->RewardGolds[i] <= 0) continue;
    if (i > 0) text += "\n";
    const float won = float(rewards->RewardGolds[i]) * 0.01f * pot;
    text += tblStringEx::GetRankText(std::int32_t(i) + 1) + " : " + tblStringEx::ToKMB(std::int32_t(std::ceil(won)));
  }
  if (IsMaxTime(match.Mode)) {
    text += "<br><line-height=40%><br><size=16></line-height>" + GameText("TOUR_REWARD_DETAIL_DESC") + "</size>";
  }
  return text + clanPoints(match);
}
