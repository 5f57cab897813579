#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "foundation/SingletonMono.hpp"

namespace PinewickRTNetClass {
struct RsUserBetting;
}

// The screen that shows how a match ended.
class UIResultBoard : public SingletonMono<UIResultBoard> {
 public:
  ENUM_MEMBER(ResultBoardType, std::int32_t, WinOnePlayer, HoleOutFail, NearPinEnter, NearPinResult, ResultError)

  void ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>&) {}
  // The player comes back to where he had chosen this match.
  static void SetLobbyNextDepth();
};
