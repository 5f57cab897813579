#pragma once

#include "peers/Store.hpp"

// A store that asks before it sells, as that of a phone does.
class LocalStore : public Store {
 public:
  using Store::Store;
  void LaunchBillingFlow(const std::string& productId, const std::string& accountId) override;
  bool IsAsking() const override { return _isAsking; }

 private:
  void answer(Code code, const std::string& productId, const std::string& accountId);

  bool _isAsking = false;
};
