/*
 * Fills the boards that show the players' places during a search, one kind of board per group of
 * modes. StartSlotMachine() puts the local player in his place at once and lets the other places
 * spin; StopSlotMachine() later settles them on the opponents that the match manager knows. Prizes
 * are worked out from the entry fee of the current tour and the tables. Since a board may be used
 * again for another search in the same mode, starting has to undo what the last search left.
 */
#include "screens/matching/UiMatchingBoards.hpp"

#include <algorithm>

#include "engine/shows/Animator.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/UiMatchingWidgets.hpp"
#include "hud/UiSlotMachine.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "screens/home/CourseView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiOneOnOneMatchingBoard, "Matching/OneOnOne")
COMPONENT(UiOneToThreeMatchingBoard, "Matching/OneToThree")
COMPONENT(UiFreeForAllMatchingBoard, "Matching/FreeForAll")
COMPONENT(UiNearPinChallengeMatchingBoard, "Matching/NearPinChallenge")

using PinewickCommon::ZRGameMode;
using PinewickRTNetClass::ZRPlayerInfo;

namespace {

Ptr<golf::TbMode> rowOf(ZRGameMode mode) { return TheTables().ModeDatas.Find(Number(mode)); }

// Without a tour the fee is 0, and so are the prizes that are multiples of it.
std::int32_t entryFee(ZRGameMode mode) {
  const auto tour = TheMatch().TourInfo();
  return tour ? TbTourEx::GetEntryFee(*tour, mode) : 0;
}

// Builds the player's entry from local user data, so it doesn't depend on the match having a
// player list yet. The slot machine is started and then stopped on this entry straight away.
void showMe(UiSlotMachineController& place) {
  const PersonalUserData& me = TheUser();
  ZRPlayerInfo player;
  player.UserUID = me.UID();
  player.TotalTrophy = me.TrophyNum;
  auto& detail = player.UserDetail.Emplace();
  detail.Suid = me.UID();
  detail.Nickname = me.Nickname();
  detail.PhotoUrl = me.ProfileUrl;
  detail.PhotoFrameId = me.ProfileFrameIdx;
  detail.Nation = me.CountryCode;
  place.StartSlotMachine(0);
  place.slotMachine->StopSlotMachine(player);
}

std::vector<Ptr<Player>> opponents() {
  // Works on a copy of the list, so that erasing the local player doesn't take him out of the
  // match itself.
  std::vector<Ptr<Player>> players = TheMatch().Players();
  std::erase_if(players, [](const Ptr<Player>& one) { return TheUser().IsMyID(one->UserUID); });
  return players;
}

}  // namespace

std::int32_t UiMatchingBoardBase::GetSkinsPrize() {
  // As long as the match has no mode of its own, the mode chosen for the network connection
  // counts.
  const ZRGameMode played = TheMatch().GetGameMode(),
                   mode = played == ZRGameMode::NONE ? TheNetwork().GameMode() : played;
  const auto row = rowOf(mode);
  const auto rewards = row && row->ScratchLock == 0 ? TheTables().GetRewardDatas(row->UserMax) : nullptr;
  if (!rewards || rewards->RewardGolds.empty()) return 0;
  // The first reward is a percentage of all entry fees: 4 players, a fee of 100 and a reward of 80
  // give 320. Multiplying in 64 bits and dividing last avoids an overflow on the way and loses no
  // more than the final fraction.
  return std::int32_t(std::int64_t(row->UserMax) * entryFee(mode) * rewards->RewardGolds.front() / 100);
}

// --- Two players

void UiOneOnOneMatchingBoard::OnWake() {
  myWinningStreakBoard->SetActive(false);
  const auto& summary = TheUser().TotalTourResultSummary;
  if (TheNetwork().GameMode() == ZRGameMode::ONE_VS_ONE && summary)
    myWinningStreakBoard->Initialize(summary->WinStreak);
  Listen(TheMatch().WhenReceivedEnterPlayer, [this](const ZRPlayerInfo& player) {
    // The signal may also report the local player, whose streak must not land on the opponent's
    // board.
    if (!TheUser().IsMyID(player.UserUID)) otherWinningStreakBoard->Initialize(player.winningStreak);
  });
}

void UiOneOnOneMatchingBoard::StartSlotMachine() {
  vsEffect->SetActive(false);
  otherWinningStreakBoard->SetActive(false);
  showMe(*mySlotMachine);
  const bool isDoubled = TheMatch().IsBettingUserByLocal(TheUser().UID());
  // A player who has doubled his bet sees twice the fee at his place: 200 instead of 100.
  mySlotMachine->slotMachine->SetEntreeFee(entryFee(TheNetwork().GameMode()) * (isDoubled ? 2 : 1));
  help->SetActive(!IsSingleMode(TheNetwork().GameMode()));
  otherUserSlotMachine->StartSlotMachine(1);
}

void UiOneOnOneMatchingBoard::StopSlotMachine() {
  directionAnimator->SetTrigger("MatchingComplete");
  // Two players leave one opponent here. If the list holds none, the other place isn't stopped.
  for (const Ptr<Player>& player : opponents()) {
    otherUserSlotMachine->slotMachine->StopSlotMachine(*player);
    otherUserSlotMachine->slotMachine->SetEntreeFee(entryFee(TheNetwork().GameMode()));
  }
}

// The winner gets both fees: 100 each make 200.
std::int32_t UiOneOnOneMatchingBoard::GetPrize() const { return 2 * entryFee(TheNetwork().GameMode()); }

// --- More

void UiOneToThreeMatchingBoard::StartSlotMachine() {
  showMe(*mySlotMachine);
  mySlotMachine->slotMachine->InstantStop();
  // Places of an earlier search are removed first, because the board survives a new search in the
  // same mode and would otherwise gather more places each time. The exchange leaves the list empty
  // for the new ones.
  for (const auto& place : std::exchange(_otherUserSlotMachine, {})) place->Object().Destroy();
  const auto row = rowOf(TheNetwork().GameMode());
  const std::int32_t friends = TheUser().modeInfo.friendBattleUserNum;
  const std::int32_t players = IsFriends(TheNetwork().GameMode()) ? friends : row ? row->UserMax : 0;
  // Starts at 1 because place 0 is the local player's: 4 players give the places 1, 2 and 3. An
  // unknown mode counts as 0 players and makes none.
  for (std::int32_t i = 1; i < players; ++i) {
    UiSlotMachineController& place = placeTemplate.Make(grid.Get());
    place.StartSlotMachine(i);
    _otherUserSlotMachine.push_back(place);
  }
}

void UiOneToThreeMatchingBoard::StopSlotMachine() {
  const std::vector<Ptr<Player>> players = opponents();
  // Opponents take the places in list order. Stopping at the shorter list keeps the index valid
  // when players are missing or too many; places left over aren't stopped.
  for (std::size_t i = 0; i < std::min(players.size(), _otherUserSlotMachine.size()); ++i) {
    _otherUserSlotMachine[i]->slotMachine->StopSlotMachine(*players[i]);
  }
}

std::int32_t UiFreeForAllMatchingBoard::GetPrize() const {
  const ZRGameMode mode = TheNetwork().GameMode();
  const auto row = rowOf(mode);
  if (!row) return 0;
  const std::int32_t friends = TheUser().modeInfo.friendBattleUserNum;
  // Among friends the size of the group counts, up to the limit of the mode: 3 friends in a mode
  // for 8 are reckoned as 3, 10 as 8.
  return CourseView::Get1stReward(entryFee(mode), mode,
                                  IsFriends(mode) ? std::min(row->UserMax, friends) : row->UserMax);
}

// --- Alone near the pin

static std::string connecting() { return GameText("LOADING_TITLE_SERVER_CONNECTING"); }

void UiNearPinChallengeMatchingBoard::OnWake() {
  constexpr std::int32_t mostDots = 5;
  Own(Every(1, [this] {
    // Each second adds a dot to the text on the label. The sixth tick exceeds the limit and begins
    // again with the plain text and one dot.
    const bool startsAnew = ++_serverConnectCount > mostDots;
    if (startsAnew) _serverConnectCount = 0;
    textServerConnect->SetText((startsAnew ? connecting() : textServerConnect->Text()) + ".");
  }));
}

void UiNearPinChallengeMatchingBoard::StartSlotMachine() {
  showMe(*mySlotMachine);
  // The timer from OnWake() appends to whatever the label shows, so the plain text has to be put
  // there first.
  textServerConnect->SetText(connecting());
}
