#pragma once

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "protocol/battle/ResultPackets.hpp"

// The order of the players after a match of all against all.
class UiFreeForAllResult : public Component {
 public:
  ENUM_MEMBER(BoardType, std::int32_t, Normal, Round, NearPinEnter)

  void ResetUiObject() {}
  void MakeNormalGameResult(const Ptr<PinewickRTNetClass::NtEndGame>&, BoardType) {}
};
