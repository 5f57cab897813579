/*
 * Requests the best players of the last tournament each time the rank button is enabled, and fills
 * a popup from the answer, which is made once and then reused. The popup splits the flat list into
 * groups and hands the players down to the views, together with a callback that brings a tapped
 * player back up to request his leader board. The answer to that is matched by Suid with _best,
 * which holds the card the info window needs. A preference key for each season decides whether the
 * popup also opens by itself.
 */
#include "screens/competition/UiBestPlayers.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/TournamentEx.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiBestPlayerView, "Tournament/BestPlayer")
COMPONENT(UiBestPlayerGroup, "Tournament/BestPlayers")
COMPONENT(UiBestPlayersPopup, "Tournament/BestPlayersPopup")
COMPONENT(UiTournamentRankButton, "Tournament/RankButton")

// --- The players

void UiBestPlayerView::OnWake() {
  // Both members are read at the time of the click, so listening before Initialize has run does no
  // harm, and a later Initialize simply replaces the player.
  Listen(button->Clicked, [this] { _tapped(_player); });
}

void UiBestPlayerView::Initialize(const BestPlayer& player, const Callback<BestPlayer>& tapped) {
  _player = player;
  _tapped = tapped;
  uiGolfUserProfile->SetUserSocialDetail(player.Card);
  if (player.Card.Trophy) uiGolfUserProfile->SetTrophy(*player.Card.Trophy);
  // The best one has the largest picture, and the smallest medal.
  constexpr float smaller = 0.85f;
  const bool isBest = player.Rank == 1;
  uiGolfUserProfile->Object().SetLocalScale(Vector3::One() * (isBest ? 1 : smaller));
  medal->Object().SetLocalScale(Vector3::One() * (isBest ? smaller : 1));
  userNameText->SetText(Verbatim(player.Card.Nickname.OrEmpty()));
  // Ranks 1 to 3 have a medal, such as "result_rank_02" for the second; other ranks get an empty
  // sprite name.
  medal->Sprite = {player.Rank >= 1 && player.Rank <= 3 ? "result_rank_0" + std::to_string(player.Rank) : ""};
}

void UiBestPlayerGroup::Initialize(std::int32_t group, const std::string& name, const std::vector<BestPlayer>& best,
                                   const Callback<BestPlayer>& tapped) {
  frame->Sprite = CommonResourceContainer::Instance()->GetUserProfileLeagueBackSprite(group);
  groupName->SetText(name);
  // The number of views is the limit. With three views, two players leave the last view hidden,
  // and of five players the first three are shown.
  for (std::size_t i = 0; i < players.size(); ++i) {
    players[i]->SetActive(i < best.size());
    if (i < best.size()) players[i]->Initialize(best[i], tapped);
  }
}

void UiBestPlayersPopup::OnWake() {
  Listen(closeButton->Clicked, [this] {
    SetActive(false);
    // Runs a copy, so the callback may replace WhenClosed while it is running.
    const Callback<> then = WhenClosed;
    then();
  });
}

void UiBestPlayersPopup::Initialize(const std::vector<BestPlayer>& best,
                                    const std::function<std::string(std::int32_t group)>& nameOf,
                                    Callback<BestPlayer> tapped) {
  for (std::size_t i = 0; i < groups.size(); ++i) {
    // Counts down, so the highest group comes first: with four views, index 0 is group 4 and index
    // 3 is group 1. Players of a group outside this range aren't shown.
    const auto group = std::int32_t(groups.size() - i);
    std::vector<BestPlayer> players;
    std::ranges::copy_if(best, std::back_inserter(players), [&](const BestPlayer& one) { return one.Group == group; });
    // Players of equal rank keep the order in which they were passed in.
    std::ranges::stable_sort(players, {}, &BestPlayer::Rank);
    groups[i]->SetActive(!players.empty());
    if (!players.empty()) groups[i]->Initialize(group, nameOf(group), players, tapped);
  }
}

// --- Those of the tournament

void UiTournamentRankButton::OnWake() {
  Listen(button->Clicked, [this] { _popup->SetActive(true); });
  Listen(Replies<PinewickGame::TournamentWorldBestRes>(), [this](const auto& reply) {
    if (!Object().IsActive()) return;  // the screen tells of a season's end instead
    // Season 0 or an empty list counts as no result, like a failed reply, and hides the button.
    const bool isThere =
        reply.IsOk() && reply.Message->Season != 0 && !Present(reply.Message->WorldBestPlayers).empty();
    button->SetActive(isThere);
    if (isThere) whenReceiveTournamentWorldBest(*reply.Message);
  });
  Listen(TheNetwork().WhenReceiveTournamentOtherPlayerInfo, [this](const auto& answer, std::int64_t player) {
    // Other screens may cause this event too, so an answer counts just while the popup is open and
    // the player is one of those it lists.
    if (!IsOnShow()) return;
    const auto best = std::ranges::find(_best, player, &BestPlayer::Suid);
    if (best == _best.end()) return;
    if (!_info) _info = Template<UiTournamentUserInfo>().Make(_popup->Object().Parent());
    constexpr std::uint8_t final = Number(PinewickCommon::TournamentStepType::Final);
    _info->Initialize(answer->LeaderBoard, best->Card, final, false);
  });
}

void UiTournamentRankButton::OnEnable() {
  // Hidden until an answer with players is here. The click opens _popup, which doesn't exist
  // before the first such answer.
  button->SetActive(false);
  TheNetwork().RequestProtocolToGameServer(PinewickGame::TournamentWorldBestReq());
}

void UiTournamentRankButton::whenReceiveTournamentWorldBest(const PinewickGame::TournamentWorldBestRes& answer) {
  _best.clear();
  for (const auto& one : Present(answer.WorldBestPlayers)) {
    // A player without a card has nothing to show and is left out.
    if (one.UserDetail) _best.push_back({one.Grade, one.Rank, one.Suid, *one.UserDetail});
  }
  if (!_popup) _popup = Template<UiBestPlayersPopup>().Make(UIHomeBase::AboveTabs(*this));
  _popup->Initialize(
      _best, [](std::int32_t grade) { return tblStringEx::GetTournamentNameByGrade(grade).OrEmpty(); },
      [season = answer.Season](const BestPlayer& player) {
        // The season is captured by value, since a tap can come long after the answer is gone.
        ClientNetworkManager::RequestTournamentOtherPlayerInfo(player.Suid, season, false);
      });
  if (const auto& state = TheUser().tournamentData) {
    state->SetIconSprite(*_popup->seasonIcon, false, answer.Season);
  }
  // The season is part of the key, so season 12 has "TournamentBestPlayerKey12" and the next
  // season starts unseen.
  const std::string seen = "TournamentBestPlayerKey" + std::to_string(answer.Season);
  _popup->SetActive(false);
  if (!PlayerPrefEx::HasPersonalKey(seen)) _showing.Start(*this, showAlone(seen));
}

// Shows the best players without being asked, once nothing else is on show.
Routine UiTournamentRankButton::showAlone(std::string seen) {
  co_await While(&Layout::IsPopupOpen);
  // Marked as seen after the wait and not before it, so a player who leaves while another popup is
  // open still gets to see it next time. The presence of the key is what counts, not its value.
  // The key is passed by value because the routine outlives the call that started it.
  PlayerPrefEx::SetPersonalInt(seen, 0);
  _popup->SetActive(true);
}
