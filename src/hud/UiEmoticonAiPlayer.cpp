/*
 * Lets computer players send emoticons at the start, after shots and when a ball comes to rest.
 * OnWake gives them their characters, each a pair of table rows: userReact for the player's
 * doings, selfReact for their own. OnStart then ties match and view events to routines that wait a
 * moment and end in say, where chance decides whether to speak and which emoticon to use. Comments
 * on a ball also need _aiLastTakeShotCompeteData, which the shot listener fills.
 */
#include "hud/UiEmoticonAiPlayer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/maths/Random.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "swing/GaugeImpact.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneParts.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(UiEmoticonAiPlayer)
SCENE_POPUP(UiEmoticonAiPlayer, InGameBase)

// Computer players take a moment to answer, as people do.
static float delay() {
  // Without the balance table they answer at once.
  const auto balance = TheTables().TbBalance();
  if (!balance) return 0;
  return ThreadSafeRandom::ThisThreadsRandom().Range(balance->AI_EMOTICON_DELAY_MIN, balance->AI_EMOTICON_DELAY_MAX);
}

// --- Who they are

void UiEmoticonAiPlayer::OnWake() { assignCharacters(); }

const UiEmoticonAiPlayer::Character* UiEmoticonAiPlayer::CharacterOf(std::int64_t player) const {
  const auto found = _assignedCharacterList.find(player);
  return found == _assignedCharacterList.end() ? nullptr : &found->second;
}

void UiEmoticonAiPlayer::assignCharacters() {
  constexpr std::int32_t allAtOnce = 1;
  std::map<std::int32_t, Character> byType;
  const auto table = TheTables().TbAiChat();
  for (const auto& [id, row] : table ? *table : Table<golf::TbAiChat>()) {
    if (row->PlayMode != allAtOnce) continue;
    // A character is spread over several rows. The type brings them together, and Target decides
    // which half a row fills; a half without a row stays null, and say skips it.
    Character& character = byType[row->CharacterType];
    (row->Target == "USER" ? character.userReact : character.selfReact) = row;
  }
  std::vector<Character> left;
  for (const auto& [type, character] : byType) left.push_back(character);
  std::int64_t sum = 0;
  for (const Ptr<Player>& player : TheMatch().Players()) sum += player->UserUID;
  // A sum doesn't depend on the order of the players, so the same players give the same seed on
  // each device. The picks below do follow the order of the list.
  Random dice{std::uint32_t(sum)};
  for (const Ptr<Player>& player : TheMatch().Players()) {
    if (!player->AIFlag || left.empty()) continue;
    const auto chosen = left.begin() + dice.Range(0, std::int32_t(left.size()));
    _assignedCharacterList[player->UserUID] = *chosen;
    // Taken out once chosen, so no two players share a character. With three characters and four
    // computer players, the last gets none.
    left.erase(chosen);
  }
}

// --- What they hear of

void UiEmoticonAiPlayer::OnStart() {
  if (_assignedCharacterList.empty()) return;
  using namespace PinewickRTNetClass;
  Listen(TheMatch().onReceiveCountDown, [this] {
    // The first countdown sets _hasGreeted in whatever round it comes, so joining in round 2
    // brings no greeting, nor does a second countdown in round 1.
    const bool isFirst = TheMatch().roomInfo && TheMatch().roomInfo->Round == 1 && !_hasGreeted;
    if (isFirst) StartRoutine(greet());
    _hasGreeted = true;
  });
  Listen(TheMatch().WhenReceivedTakeShotComplete, [this](const Shot& shot) {
    // Stored before the checks, since commentBall looks up the shot later, after the ball has
    // stopped.
    _aiLastTakeShotCompeteData[shot->UID] = shot;
    const Character* character = CharacterOf(shot->UID);
    if (character == nullptr || !shot->Data) return;
    StartRoutine(
        commentShot(shot->UID, AiChat::ToShot(golf::IMPACT_TYPE(shot->Data->shotPerfectType)), character->selfReact));
  });
  Listen(TheMatch().WhenReceivedNtBallFlightSync, [this](const Ptr<NtBallFlightSync>& ball) {
    if (CharacterOf(ball->UID) != nullptr) StartRoutine(commentOwnBall(ball->UID));
  });
  const auto view = TheView();
  if (!view) return;
  Listen(view->mGaugeImpact->WhenShotComplete, [this](const auto& impact) {
    // The view also shows other players' shots; those are left to the listeners above.
    if (!SimulatorManager::Instance()->IsMyPlayerFocusing()) return;
    for (const auto& [player, character] : _assignedCharacterList) {
      // Each routine draws its own delay, so the answers to one shot come apart.
      StartRoutine(commentShot(player, AiChat::ToShot(impact.impactType), character.userReact));
    }
  });
  Listen(view->mBallRenderer->whenBallStop, [this](auto) {
    if (SimulatorManager::Instance()->IsMyPlayerFocusing()) StartRoutine(commentPlayersBall());
  });
}

// --- What they say

Routine UiEmoticonAiPlayer::greet() {
  constexpr float afterTheBanner = 3, longestPause = 2;
  // With a delay of 1 second the first greeting comes after 4. The rest follow with pauses of up
  // to 2 seconds between them.
  co_await Seconds(delay() + afterTheBanner);
  for (const auto& [player, character] : _assignedCharacterList) {
    say(player, &AiChat::ToStart, character.userReact);
    co_await Seconds(ThreadSafeRandom::ThisThreadsRandom().Range(0.0f, longestPause));
  }
}

// The row is taken by value: the routine sleeps first, and a reference to the caller's pointer
// might not outlive the wait.
Routine UiEmoticonAiPlayer::commentShot(std::int64_t player, const AiChat::Reaction* reaction, Row row) {
  co_await Seconds(delay());
  say(player, reaction, row);
}

Routine UiEmoticonAiPlayer::commentOwnBall(std::int64_t player) {
  co_await Seconds(delay());
  // Can't be null: the listener starts this just for players with a character, and none is removed
  // later.
  commentBall(player, CharacterOf(player)->selfReact);
}

// All of them speak at once.
Routine UiEmoticonAiPlayer::commentPlayersBall() {
  co_await Seconds(delay());
  for (const auto& [player, character] : _assignedCharacterList) commentBall(player, character.userReact);
}

// A computer player judges its own last ball, also when the ball that has just come to rest is the player's.
void UiEmoticonAiPlayer::commentBall(std::int64_t player, const Row& row) const {
  const auto last = _aiLastTakeShotCompeteData.find(player);
  const Ptr<Player> who = TheMatch().GetPlayerByUID(player);
  // A player who hasn't finished a shot yet has no ball to judge and stays silent.
  if (last == _aiLastTakeShotCompeteData.end() || !last->second->Data || !who) return;
  say(player, AiChat::ToBall(last->second->Data->resultTerrain, who->ParResult()), row);
}

void UiEmoticonAiPlayer::say(std::int64_t player, const AiChat::Reaction* reaction, const Row& row) const {
  const auto& emoticons = UiEmoticonManager::Instance();
  if (reaction == nullptr || !row || !emoticons) return;
  // A Reaction holds pointers to members, so this one function reads the columns for a start, a
  // shot or a ball from the same row. A Rate of 30 speaks on a roll of 30 and is silent on 31.
  if ((*row).*reaction->Rate < ThreadSafeRandom::NextPercentage()) return;
  const std::vector<std::int16_t> words = AiChat::Emoticons((*row).*reaction->Key);
  constexpr std::int16_t unnamed = 39;
  // A row without emoticons of its own falls back to the fixed number instead of indexing an empty
  // list.
  emoticons->ShowEmoticon(
      player, words.empty() ? unnamed : words[std::size_t(ThreadSafeRandom::Next(std::int32_t(words.size())))]);
}
