/*
 * Calls the result scene directly, without entering it: how it takes in the packet of a finished
 * match, and what it closes and silences on leaving. SetResult sorts the players within the packet
 * itself and pays the user, while OnExit acts on the shared view models and the sound manager.
 */
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "screens/results/SceneResult.hpp"
#include "support/Lobby.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ZRGameMode;

namespace {

constexpr std::int64_t Me = 77, Other = 5;

// Pairs a game mode with the UID that must stand first after sorting.
struct Case {
  ZRGameMode Mode;
  std::int64_t First;
};

}  // namespace

TEST(SceneResult, ListsThePlayersAndPaysThisOne) {
  const Lobby lobby;
  PersonalUserData& player = TheUser();
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  const Case cases[] = {{ZRGameMode::ONE_VS_ONE, Other}, {ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, Me}};
  for (const Case& each : cases) {
    // Set anew for each mode, so that the payment of the first doesn't add to the second.
    player.Gold = 1000;
    match.roomInfo->byGameMode = each.Mode;
    const auto packet = Ptr<PinewickRTNetClass::NtEndGame>::Make();
    packet->bReward = true;
    packet->gameResults.Emplace();
    // An empty entry comes first on purpose: it must not stay in front, where its UID is read
    // below.
    packet->gameResults->push_back({});
    packet->gameResults->push_back(PinewickRTNetClass::ZRGameResult{.rank = 2, .UID = 9});
    // Two players share rank 1. One mode keeps Other in front, who is also earlier in the packet;
    // the other mode puts the user first.
    packet->gameResults->push_back(PinewickRTNetClass::ZRGameResult{.rank = 1, .UID = Other, .RewardGold = 5});
    packet->gameResults->push_back(
        PinewickRTNetClass::ZRGameResult{.rank = 1, .UID = Me, .RewardGold = 300, .ScratchMinusGold = 20});
    SceneResult result;
    result.SetResult(packet);
    // A null packet neither replaces the stored one nor pays again.
    result.SetResult(nullptr);
    EXPECT_EQ(result.EndGamePacket(), packet);
    EXPECT_EQ(packet->gameResults->front()->UID, each.First) << EnumName(each.Mode);
    // 1000 + 300 - 20 = 1280; the 5 gold of the opponent don't count.
    EXPECT_EQ(player.Gold, 1280) << EnumName(each.Mode);
  }
}

// An invitation can be accepted while the player looks at the club of another.
TEST(SceneResult, ClosesTheClubThatIsLookedAt) {
  const Lobby lobby;
  const auto club = TheModels().SafeResolve<ClubComparePopupViewModel>();
  club->SetVisible(true);
  // This scene was never entered and holds no result, so leaving must work without either.
  SceneResult().OnExit();
  EXPECT_FALSE(club->Visible());
}

TEST(SceneResult, TakesTheSoundsOfTheCourseAlong) {
  Lobby lobby;
  const SoundManager& sounds = lobby.stage.Make<SoundManager>();
  lobby.stage.Frames();
  // Both sources have to be playing beforehand, or the checks after OnExit would prove nothing.
  for (const Ref<AudioSource>& music : {sounds.bgmSource, sounds.bgmSource2}) {
    music->Clip = {"wind"};
    music->Play();
  }
  SceneResult().OnExit();
  EXPECT_FALSE(sounds.bgmSource->IsPlaying());
  EXPECT_FALSE(sounds.bgmSource2->IsPlaying());
}
