#pragma once

#include "peers/Store.hpp"

// Asks before it sells, as the store of a phone does.
class LocalStore : public Store {
 public:
  using Store::Store;
  void LaunchBillingFlow(const std::string& productId, const std::string& accountId) override;

 private:
  void answer(Code code, const std::string& productId, const std::string& accountId);
};
