/*
 * Shows the scores of a tournament on the result screen and decides whether another match fits
 * into the current step. Initialize of the scrolling board gathers the score of each hole, fills
 * the line for the last hole and passes the list to the grid. HolesOfStep gives the length of the
 * step to both the board and the new game button. The button checks again with each update of the
 * user data, as the season may have closed or the rounds may be used up.
 */
#include "screens/results/UiTournamentResult.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "screens/competition/TournamentRanking.hpp"
#include "screens/results/SceneResult.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UiTournamentResultScrollInResult)
COMPONENT(UiResultNewGameButton)
COMPONENT(UiTournamentResult)

using PinewickCommon::ZRGameMode;
using PinewickRTNetClass::ParResult;
using enum UIResultBoard::ResultBoardType;

// --- The holes

std::int32_t UiTournamentResultScrollInResult::HolesOfStep() {
  constexpr const char* stored = "TournamentStepKey";
  const auto& tournament = TheUser().tournamentData;
  const auto table = TheTables().TbTournamentEx();
  const Preferences& device = Host<Preferences>();
  if (!table || (!device.Has(stored) && !tournament)) return 0;
  // The step stored on the device goes before the one in the player's data. With neither of them,
  // or without the table, the answer is 0, which makes both callers find no more holes to play.
  return table->GetTournamentHoleCountByStep(device.Has(stored) ? device.GetInt(stored)
                                                                : tournament->GetTournamentStep());
}

// Relies on Initialize having checked that this player's data exists, as it is used here without a
// test.
std::vector<std::int32_t> UiTournamentResultScrollInResult::holes(UIResultBoard::ResultBoardType type) {
  std::vector<std::int32_t> holes;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  for (const auto& round : me->TournamentRoundResult.OrEmpty()) holes.push_back(round.OrEmpty().parResult);
  const auto& scenes = SceneControler::Instance();
  const auto results = scenes ? scenes->GetScene<SceneResult>(SCENE_TYPE::RESULT) : nullptr;
  if (type == NearPinResult || !results || !results->EndGamePacket()) return holes;
  // A match has three holes. The server tells of the first two, and at the end of all three together.
  const auto* mine = UiResultBoardBase::FindMyResult(results->EndGamePacket()->gameResults);
  const std::size_t count = holes.size();
  // The third score is what the total leaves after the first two: with a total of -1 and holes of
  // 1 and -3, it is -1 - (-2) = 1. Subtracting just the last two entries keeps earlier matches of
  // the step out of it. If the player has no result, or fewer than two holes are stored, 0 is
  // added.
  holes.push_back(mine != nullptr && count >= 2 ? mine->AllRoundParResult - (holes[count - 1] + holes[count - 2]) : 0);
  return holes;
}

void UiTournamentResultScrollInResult::Initialize(UIResultBoard::ResultBoardType type) {
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData();
  _isNewGameTournamentRound = type != NearPinEnter && me && me->TournamentRoundResult &&
                              match.GetGameMode() == ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
  uiTournamentScrollGrid->SetActive(_isNewGameTournamentRound);
  // Hidden before the early return, so that a board used again doesn't keep an old score.
  holeResult->SetActive(false);
  if (!_isNewGameTournamentRound) return;
  const std::vector<std::int32_t> played = holes(type);
  const SceneResult::Packet& end = SceneResult::lastEndGame;
  const auto* mine = end ? UiResultBoardBase::FindMyResult(end->gameResults) : nullptr;
  if (mine != nullptr && !match.isNearPinMode()) {  // one shot towards the pin has no score
    holeResult->SetActive(true);
    holeResult->Initialize(ZRGameResultEx::GetShotCount(*mine), mine->AllRoundShotCount, mine->ParResult);
  }
  const std::int32_t most = HolesOfStep();
  _isNewGameShow = std::int32_t(played.size()) < most;
  // The last argument is the number of scores from before this match: six scores, with three holes
  // to a match, give 3.
  uiTournamentScrollGrid->InitShotList(played, most, std::ssize(played) - UiTournamentGrid::HolesOfMatch);
}

// --- Another match

void UiResultNewGameButton::OnWake() {
  const ClientNetworkManager& network = TheNetwork();
  // Returns before listening, so no later update of the user data can bring the button back in the
  // tutorial.
  if (network.GameMode() == ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME) return SetActive(false);
  Listen(network.WhenUpdateUserData, [this](const auto&) {
    const bool isTournament = TheMatch().GetGameMode() == ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
    if (isTournament) SetActive(CanPlayTournamentRound());
  });
}

bool UiResultNewGameButton::CanPlayTournamentRound() {
  const auto& tournament = TheUser().tournamentData;
  if (!tournament || !tournament->IsTournamentSeasonOpened() || tournament->NowServerCollectingResult()) return false;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  const auto mode = TheTables().ModeDatas.Find(Number(ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME));
  if (!me || !me->TournamentRoundResult || !mode) return false;
  const auto played = std::int32_t(me->TournamentRoundResult->size());
  // A whole match must still fit. In a step of 9 holes with 3 to a match, 6 played holes allow
  // another one and 7 don't. An unknown step counts as 0 holes, which makes the right side
  // negative and refuses.
  return played <= UiTournamentResultScrollInResult::HolesOfStep() - mode->RoundCount;
}

// --- One hole

void UiTournamentResult::Initialize(std::int32_t shots, std::int32_t total, ParResult result) {
  shotCount->SetText(std::to_string(shots));
  totalShotResult->SetText(std::to_string(total));
  // Falls back to the text of the enum value when the string table has no entry for the result.
  shotResult->SetText(tblStringEx::GetParResutString(Number(result)).ValueOr(ToText(result)));
}
