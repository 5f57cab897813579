#pragma once

#include <map>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

namespace PinewickGame {
enum class ProtocolId : std::int32_t;
}

// Keeps the player from touching anything while a request that asked for it waits for its answer.
class ServerConnectingMask : public Component {
 public:
  using ProtocolId = PinewickGame::ProtocolId;

  Ref<SceneObject> maskObjects;
  FIELDS(maskObjects)

  void OnWake() override;
  void OnEnable() override;

 private:
  void add(ProtocolId id);
  // With `all` the whole count of the protocol goes.
  void remove(ProtocolId id, bool all = false);
  void update();

  std::map<ProtocolId, int> _waitingPacketData;  // how many requests of each kind are on their way
};
