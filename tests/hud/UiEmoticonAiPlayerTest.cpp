/*
 * Tries how computer players choose their words and their characters. AiChat picks the column of
 * the chat table that holds the rate for a shot or for the place of a ball, and splits lists of
 * emoticons. UiEmoticonAiPlayer gives characters to the computers of the match, so they must have
 * entered before it is made.
 */
#include <gtest/gtest.h>

#include <set>

#include "hud/UiEmoticonAiPlayer.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "support/Lobby.hpp"

using golf::IMPACT_TYPE;
using golf::TbAiChat;
using PinewickRTNetClass::ParResult;
using PinewickRTNetClass::TERRAIN_TYPE;

TEST(UiEmoticonAiPlayer, HasAWordForWhatHappens) {
  // Compares pointers to members, so the test sees which column is asked without needing a row;
  // nullptr means that nothing is said.
  const auto rateOf = [](const AiChat::Reaction* reaction) { return reaction == nullptr ? nullptr : reaction->Rate; };
  EXPECT_EQ(rateOf(AiChat::ToShot(IMPACT_TYPE::LUCKY)), &TbAiChat::PerfectRate);
  EXPECT_EQ(rateOf(AiChat::ToShot(IMPACT_TYPE::BAD)), &TbAiChat::HooksliceRate);
  const struct {
    TERRAIN_TYPE Place;
    int Score;
    std::int32_t TbAiChat::*Rate;
  } cases[] = {
      {TERRAIN_TYPE::TEE, 0, nullptr},
      {TERRAIN_TYPE::ROAD, 0, &TbAiChat::WaterhazzardRate},
      {TERRAIN_TYPE::EDGE, 0, &TbAiChat::RoughRate},
      {TERRAIN_TYPE::OB_ROAD, 0, &TbAiChat::ObRate},
      {TERRAIN_TYPE::OB_WATERHAZARD, 0, &TbAiChat::WaterhazzardRate},
      {TERRAIN_TYPE::HOLE, -10, &TbAiChat::HoleinoneRate},
      {TERRAIN_TYPE::HOLE, -3, &TbAiChat::EagleRate},
      {TERRAIN_TYPE::HOLE, 3, &TbAiChat::DoublebogeyRate},
      {TERRAIN_TYPE::HOLE, 4, nullptr},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(rateOf(AiChat::ToBall(one.Place, ParResult(one.Score))), one.Rate) << EnumName(one.Place) << one.Score;
  }
  // A piece that is no number is dropped and the rest is kept.
  EXPECT_EQ(AiChat::Emoticons("12/x/15"), (std::vector<std::int16_t>{12, 15}));
}

// The sample content has three characters, and no two players may get the same one.
TEST(UiEmoticonAiPlayer, GivesNobodyTheCharacterOfAnother) {
  Lobby lobby;
  for (const std::int64_t id : {77, -1, -2, -3, -4}) {
    PinewickRTNetClass::ZRPlayerInfo player;
    player.UserUID = id;
    // Added to the negative ids, 10 gives slots 9 down to 6, all distinct and within a byte.
    player.slotId = std::uint8_t(id + 10);
    player.AIFlag = id < 0;
    TheMatch().OnReceivedEnterPlayer(player);
  }
  const auto& computers = lobby.stage.Make<UiEmoticonAiPlayer>();
  EXPECT_EQ(computers.CharacterOf(77), nullptr);
  std::set<std::int32_t> types;
  for (const std::int64_t id : {-1, -2, -3, -4}) {
    const auto* character = computers.CharacterOf(id);
    // No character counts as 0. Four computers give four different values, so each of the three
    // characters is used once and one player goes without.
    types.insert(character != nullptr ? character->userReact->CharacterType : 0);
  }
  EXPECT_EQ(types, (std::set<std::int32_t>{0, 1, 2, 3}));
}
