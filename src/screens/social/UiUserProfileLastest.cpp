/*
 * Shows a player's duel totals and his list of matches. Initialize gives every match its own data
 * object with the details of the players, sorts them and hands them to the recycling list, whose
 * cells are filled by UpdateItemData. A cell chooses its pictures from the mode and rank, then
 * showPlayers puts the profile's owner in one place and the others beside him.
 */
#include "screens/social/UiUserProfileLastest.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/social/AgoText.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiUserProfileBattleHistoryCell, "Popup/ProfileMatch")
COMPONENT(UiUserProfileLastest, "Popup/ProfileLatest")

using PinewickCommon::ZRGameMode;

void UiUserProfileLastest::ShowScrollView(bool show) {
  infiniteScroll->SetActive(show);
  battleInfo->SetActive(show);
  // Off in both cases. Initialize therefore calls this first and turns the text on afterwards if
  // there are no matches.
  emptyText->SetActive(false);
}

void UiUserProfileLastest::Initialize(const PinewickCommon::PlayerProfile& profile, std::int64_t currentTargetUid,
                                      const UiUserProfileBattleHistoryData::Details& details) {
  // A missing history leaves everything as it is, while one that came empty goes on and shows the
  // empty text.
  if (!profile.BattleHistories) return;
  ShowScrollView(true);
  const PinewickCommon::TotalResult& all = profile.TotalResult.OrEmpty();
  // Without duels the share is 0 rather than a division by zero. 3 victories in 8 duels give 37.5,
  // shown as "37.50".
  const float share = all.TwoSkinsMode == 0 ? 0 : float(all.Win) / float(all.TwoSkinsMode) * 100;
  battleInfo->SetParameter("0", all.TwoSkinsMode);
  battleInfo->SetParameter("1", all.TwoSkinsMode == 0 ? 0 : all.Win);
  battleInfo->SetParameter("2", all.TwoSkinsMode == 0 ? "0" : FormatText("{0:N2}", share));
  std::vector<Ptr<UiUserProfileBattleHistoryData>> matches;
  for (const auto& history : Present(profile.BattleHistories)) {
    matches.push_back(Ptr<UiUserProfileBattleHistoryData>::Make(details, history, currentTargetUid));
  }
  // PastSec is the time gone by, so the smallest is the newest: 60 comes before 3600. Equal times
  // keep the order in which they came.
  std::ranges::stable_sort(matches, {}, [](const auto& match) { return match->historyData.PastSec; });
  emptyText->SetActive(matches.empty());
  infiniteScroll->Show(itemBase, matches);
}

void UiUserProfileBattleHistoryCell::OnWake() {
  Listen(TheNetwork().WhenReceiveChangePhotoRes, [this](const auto&) { showOwnPicture(); });
}

void UiUserProfileBattleHistoryCell::showOwnPicture() {
  const PersonalUserData& me = TheUser();
  currentTargetProfile->SetProfile(me.UID(), me.ProfileUrl.OrEmpty());
}

void UiUserProfileBattleHistoryCell::UpdateItemData(const Ptr<UiUserProfileBattleHistoryData>& data) {
  const PinewickCommon::ProfileBattleHistory& match = data->historyData;
  const auto mode = ZRGameMode(match.GameMode);
  constexpr std::int32_t tutorialTour = 98;
  const bool hasOwnTour = IsTournament(mode) || mode == ZRGameMode::NEARPIN_CHALLENGE || mode == ZRGameMode::CHALLENGE;
  tourInfo->SetActive(!hasOwnTour);  // the number of such a tour says nothing
  // The tutorial's tour is shown as tour 1.
  tourInfo->SetParameter("0", match.TourId == tutorialTour ? 1 : match.TourId);
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    mainBg->Sprite = pictures->GetProfileHoleFrameByIdx(match.HoleNo);
  }
  // Rank 0 means given up and 1 won; any other rank is a loss.
  colorFrame->Sprite = Sprite{match.Rank == 0 ? "match_given_up" : match.Rank == 1 ? "match_won" : "match_lost"};
  // Frame and friend icon are chosen from the unfiltered mode, because FilterGameMode turns
  // TOURNAMENT and FRIEND_ONE_VS_ONE into ONE_VS_ONE and the difference would be lost.
  gameModeFrame->Sprite = Sprite{IsTournament(mode) ? "mode_tournament"
                                 : IsMaxTime(mode)  ? "mode_classic"
                                                    : "mode_rush"};
  // The name has room for one digit: rank 3 gives "result_rank_03".
  rankImage->Sprite = match.Rank == 0 ? Sprite{"match_give_up"} : Sprite{"result_rank_0" + std::to_string(match.Rank)};
  agoDescription->SetText(AgoText(match.PastSec));
  const auto row = TheTables().ModeDatas.Find(Number(FilterGameMode(mode)));
  if (row) gameModeDescription->SetText(GameText(row->ModeName.OrEmpty()));
  friendModeIcon->SetActive(IsFriends(mode));
  showPlayers(*data);
}

void UiUserProfileBattleHistoryCell::showPlayers(const UiUserProfileBattleHistoryData& data) {
  std::size_t others = 0;
  for (const std::int64_t player : data.historyData.RoomPlayers.OrEmpty()) {
    const bool isTarget = player == data.currentTargetUid;
    // A place is counted before the details are checked, so a player without details still takes
    // his. For A, target, B, C the others get 0, 1 and 2, and C stays at 2 even if B has no
    // details.
    const std::size_t place = isTarget ? 0 : others++;
    const auto* detail = data.SocialDetails.Find(player);
    // Details can be absent from the map or present but empty. The last test drops others beyond
    // the three pictures; the target, at place 0, passes it.
    if (detail == nullptr || !*detail || place >= otherPlayerTextures.size()) continue;
    (isTarget ? currentTargetProfile : otherPlayerTextures[place])->SetUserSocialDetail(**detail);
  }
  // Two others show pictures 0 and 1 and hide 2, which a match shown here before may have used.
  for (std::size_t i = 0; i < otherPlayerTextures.size(); ++i) otherPlayerTextures[i]->SetActive(i < others);
  // The player may have changed his own picture since the list came.
  if (TheUser().IsMyID(data.currentTargetUid)) showOwnPicture();
}

ZRGameMode UiUserProfileBattleHistoryCell::FilterGameMode(ZRGameMode mode) {
  switch (mode) {
    case ZRGameMode::TOURNAMENT:
    case ZRGameMode::FRIEND_ONE_VS_ONE:
      return ZRGameMode::ONE_VS_ONE;
    case ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE:
    case ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE:
      return ZRGameMode::FREE_FOR_ALL_BATTLE;
    case ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME:
    case ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME:
    case ZRGameMode::CLASSIC_ONE_HOLE_PLAY:
      return ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME;
    // The remaining modes, among them those returned above, keep their own name, so filtering
    // twice changes nothing.
    default:
      return mode;
  }
}
