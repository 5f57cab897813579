#pragma once

#include <string>

#include "engine/Bytes.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace Norvik {

// Travels encoded, as the purchased data of a receipt answer.
struct PurchasedInfo {
  Bytes Serialize() const;
  // Nothing when the bytes hold none.
  static Maybe<PurchasedInfo> Deserialize(ByteView bytes);

  Maybe<std::string> TransactionId;
  Maybe<std::string> ProductId;

  FIELDS(TransactionId, ProductId)
};

}  // namespace Norvik
