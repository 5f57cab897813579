#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace golf {
struct TbChallenge;
struct TbMission;
}  // namespace golf

// What a mission of the challenge mode is called: in a word or number on a card, and in a sentence. Missions without a
// kind that is known have no texts.
struct MissionText {
  std::string SummaryText;
  std::string DescText;
  std::string InGameProgressTerm;  // of the line that tells how it goes; empty when nothing is counted

  // The line itself. Missions about how well the ball is struck fill in the judgement, how often, and of how many.
  std::string GetInGameProgress(const std::array<std::string, 3>& params) const;

  // The weakest judgement that counts, as a text key; empty for a value that is none.
  static std::string MissionValueToJugementTerm(std::int32_t value);
};

namespace ChallengeMissionTextFactory {
// Throws std::invalid_argument for a kind of spin that the game doesn't have.
MissionText Create(const golf::TbMission& mission, const golf::TbChallenge& challenge);
// By the mission's number.
MissionText Create(std::int32_t mission, const golf::TbChallenge& challenge);
}  // namespace ChallengeMissionTextFactory
