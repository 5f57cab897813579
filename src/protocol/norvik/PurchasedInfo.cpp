/*
 * Turns a purchase record into bytes and back; whatever Decode throws goes on to the caller.
 */
#include "protocol/norvik/PurchasedInfo.hpp"

#include "serialization/RecordFormat.hpp"

namespace Norvik {

Bytes PurchasedInfo::Serialize() const { return Encode(*this); }
Maybe<PurchasedInfo> PurchasedInfo::Deserialize(ByteView bytes) { return Decode<Maybe<PurchasedInfo>>(bytes); }

}  // namespace Norvik
