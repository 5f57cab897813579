/*
 * Maps what happens in a match to the chat reaction of an AI player, and reads the emoticons out
 * of a reaction's key. A Reaction names two fields of a TbAiChat row, the key and its rate, rather
 * than their values, so the same reactions serve every row. ToShot goes by the judgement of a
 * stroke, ToBall by where the ball lies, and in the hole by the score. Null means that there is
 * nothing to say.
 */
#include "hud/AiChat.hpp"

#include "engine/text/ParseText.hpp"
#include "foundation/StringEx.hpp"

using AiChat::Reaction;
using golf::IMPACT_TYPE;
using golf::TbAiChat;
using PinewickRTNetClass::ParResult;
using PinewickRTNetClass::TERRAIN_TYPE;

const Reaction AiChat::ToStart{&TbAiChat::GameStartKey, &TbAiChat::GameStartRate};

const Reaction* AiChat::ToShot(IMPACT_TYPE judgement) {
  // The reactions are static, so the pointers returned stay valid and nobody has to free them.
  static constexpr Reaction perfect{&TbAiChat::PerfectKey, &TbAiChat::PerfectRate};
  static constexpr Reaction nice{&TbAiChat::NiceKey, &TbAiChat::NiceRate};
  static constexpr Reaction crooked{&TbAiChat::HooksliceKey, &TbAiChat::HooksliceRate};
  switch (judgement) {
    case IMPACT_TYPE::CRITICAL:
    case IMPACT_TYPE::PERFECT:
    case IMPACT_TYPE::LUCKY:
      return &perfect;
    case IMPACT_TYPE::NICE:
    case IMPACT_TYPE::GOOD:
      return &nice;
    case IMPACT_TYPE::HOOK:
    case IMPACT_TYPE::SLICE:
    case IMPACT_TYPE::BAD:
      return &crooked;
  }
  return nullptr;
}

static const Reaction* toScore(ParResult score) {
  static constexpr Reaction holeInOne{&TbAiChat::HoleinoneKey, &TbAiChat::HoleinoneRate};
  static constexpr Reaction eagle{&TbAiChat::EagleKey, &TbAiChat::EagleRate};
  static constexpr Reaction birdie{&TbAiChat::BirdieKey, &TbAiChat::BirdieRate};
  static constexpr Reaction par{&TbAiChat::ParKey, &TbAiChat::ParRate};
  static constexpr Reaction bogey{&TbAiChat::BogeyKey, &TbAiChat::BogeyRate};
  static constexpr Reaction worse{&TbAiChat::DoublebogeyKey, &TbAiChat::DoublebogeyRate};
  // Compared as numbers, since most scores are strokes against par. A hole in one has its own
  // value and so isn't taken for an eagle. Two and three over par share a reaction; four over gets
  // none.
  switch (Number(score)) {
    case Number(ParResult::HOLE_IN_ONE):
      return &holeInOne;
    case -4:
    case -3:
    case -2:
      return &eagle;
    case -1:
      return &birdie;
    case 0:
      return &par;
    case 1:
      return &bogey;
    case 2:
    case 3:
      return &worse;
    default:
      return nullptr;
  }
}

// A cart road is as bad as water.
const Reaction* AiChat::ToBall(TERRAIN_TYPE place, ParResult score) {
  static constexpr Reaction fairway{&TbAiChat::FairwayKey, &TbAiChat::FairwayRate};
  static constexpr Reaction green{&TbAiChat::GreenKey, &TbAiChat::GreenRate};
  static constexpr Reaction rough{&TbAiChat::RoughKey, &TbAiChat::RoughRate};
  static constexpr Reaction bunker{&TbAiChat::BunkerKey, &TbAiChat::BunkerRate};
  static constexpr Reaction water{&TbAiChat::WaterhazzardKey, &TbAiChat::WaterhazzardRate};
  static constexpr Reaction outOfBounds{&TbAiChat::ObKey, &TbAiChat::ObRate};
  switch (place) {
    case TERRAIN_TYPE::FAIRWAY:
      return &fairway;
    case TERRAIN_TYPE::GREEN:
      return &green;
    case TERRAIN_TYPE::EDGE:
    case TERRAIN_TYPE::ROUGH_HEAVY:
    case TERRAIN_TYPE::ROUGH_SEMI:
      return &rough;
    case TERRAIN_TYPE::BUNKER:
      return &bunker;
    case TERRAIN_TYPE::ROAD:
    case TERRAIN_TYPE::WATERHAZARD:
    case TERRAIN_TYPE::OB_WATERHAZARD:
      return &water;
    case TERRAIN_TYPE::HOLE:
      // The score matters only here; for other places it is ignored.
      return toScore(score);
    default:
      // This relies on the order of the enum: what lies between these two values counts as out of
      // bounds. Water out of bounds has been dealt with above, and so gets the reaction for water.
      return place >= TERRAIN_TYPE::OB_FAIRWAY && place <= TERRAIN_TYPE::OB_ROAD ? &outOfBounds : nullptr;
  }
}

std::vector<std::int16_t> AiChat::Emoticons(const Maybe<std::string>& key) {
  std::vector<std::int16_t> emoticons;
  for (const std::string_view part : G::Util::StringEx::Split('/', key.OrEmpty())) {
    // Parts that aren't numbers are left out, while order and repeats are kept: 3/x/12/3 gives 3,
    // 12, 3.
    if (const auto number = TryParseNumber<std::int16_t>(part)) emoticons.push_back(*number);
  }
  return emoticons;
}
