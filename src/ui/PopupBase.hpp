#pragma once

#include "foundation/ObjectPool.hpp"

// A popup that is used again: hiding it brings it back to its pool.
class PopupBase : public PoolItem {
 public:
  virtual void ClosePopup() { SetActive(false); }
};
