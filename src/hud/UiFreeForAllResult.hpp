#pragma once

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "protocol/battle/ResultPackets.hpp"

// The order of the players after a match of all against all.
class UiFreeForAllResult : public Component {
 public:
  ENUM_MEMBER(BoardType, std::int32_t, Normal, Round, NearPinEnter)

  // Whether several share the first place after the last round, so that the nearest to the pin decides. With
  // `checkOnlyMyData`, whether this device's player is one of them.
  using Results = Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>;
  static bool IsNeedDisplayGoToNearPinFreeForAll(const Results& results, bool checkOnlyMyData);

  void ResetUiObject() {}
  void MakeNormalGameResult(const Ptr<PinewickRTNetClass::NtEndGame>&, BoardType) {}
};
