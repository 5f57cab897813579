#pragma once

// The store's own way of asking for a rating inside the game. Whether it shows anything is up to the store; this base
// class shows nothing.
class StoreReview {
 public:
  virtual ~StoreReview() = default;
  virtual void Ask() {}
};
