#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "foundation/ObjectPool.hpp"

namespace PinewickGame {
struct PlayerProfileRes;
}

// A popup that is used again: hiding it brings it back to its pool.
class PopupBase : public PoolItem {
 public:
  virtual void ClosePopup() { SetActive(false); }
};

// The profile of a player.
class ProfilePopup : public PopupBase {
 public:
  virtual void Initialize(Ptr<PinewickGame::PlayerProfileRes> profile, std::int64_t userId) = 0;
};
