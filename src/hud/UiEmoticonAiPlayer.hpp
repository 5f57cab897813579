#pragma once

#include <cstdint>
#include <map>

#include "engine/Component.hpp"
#include "engine/Ptr.hpp"
#include "hud/AiChat.hpp"

class Player;
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
}

// Lets the computer players of a match greet, and comment on shots. Each has a character of its own, the same on every
// device; when there are none left the others stay silent.
class UiEmoticonAiPlayer : public Component {
 public:
  struct Character {
    Ptr<golf::TbAiChat> userReact;  // to the player
    Ptr<golf::TbAiChat> selfReact;  // to its own play
  };
  const Character* CharacterOf(std::int64_t player) const;  // null for none

  void OnWake() override;
  void OnStart() override;

 private:
  using Row = Ptr<golf::TbAiChat>;
  using Shot = Ptr<PinewickRTNetClass::NtTakeShotComplete>;

  void assignCharacters();
  Routine greet();
  Routine commentShot(std::int64_t player, const AiChat::Reaction* reaction, Row row);
  Routine commentOwnBall(std::int64_t player);
  Routine commentPlayersBall();
  void commentBall(std::int64_t player, const Row& row) const;
  void say(std::int64_t player, const AiChat::Reaction* reaction, const Row& row) const;

  std::map<std::int64_t, Character> _assignedCharacterList;  // by player
  std::map<std::int64_t, Shot> _aiLastTakeShotCompeteData;
  bool _hasGreeted = false;
};
