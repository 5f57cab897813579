#pragma once

#include <string>

namespace GooglePlayStore {

// A purchase as the store tells of it.
struct IABPurchase {
  std::string OriginalJson;
  std::string PackageName;
  std::string OrderId;
  std::string ProductId;
  std::string PurchaseToken;
  bool IsAutoRenewing = false;
};

}  // namespace GooglePlayStore
