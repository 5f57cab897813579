#pragma once

#include <cstdint>
#include <vector>

#include "match/ImpactType.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/rows/Presentation.hpp"

// What a computer player says to what happens, by the row of its character: which emoticons, and how often.
namespace AiChat {

struct Reaction {
  Maybe<std::string> golf::TbAiChat::*Key;
  std::int32_t golf::TbAiChat::*Rate;  // in percent
};

extern const Reaction ToStart;
// Null for a judgement that no computer player comments on.
const Reaction* ToShot(golf::IMPACT_TYPE judgement);
// `score` counts for a ball in the cup.
const Reaction* ToBall(PinewickRTNetClass::TERRAIN_TYPE place, PinewickRTNetClass::ParResult score);

// Of a text such as "2/18".
std::vector<std::int16_t> Emoticons(const Maybe<std::string>& key);

}  // namespace AiChat
