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
  std::string InGameProgressTerm;  // the text for how the mission goes; empty when nothing is counted

  // How the mission goes. Missions about how well the ball is struck fill in the judgement, how often, and of how many.
  std::string GetInGameProgress(const std::array<std::string, 3>& params) const;

  // The text key of the weakest judgement that counts; empty for a value that is none.
  static std::string MissionValueToJugementTerm(std::int32_t value);
};

namespace ChallengeMissionTextFactory {
// The texts of a mission. Throws std::invalid_argument for a kind of spin that the game doesn't have.
MissionText Create(const golf::TbMission& mission, const golf::TbChallenge& challenge);
// The same, by the mission's number.
MissionText Create(std::int32_t mission, const golf::TbChallenge& challenge);
}  // namespace ChallengeMissionTextFactory
