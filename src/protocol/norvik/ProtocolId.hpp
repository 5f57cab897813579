/*
 * Gives the message numbers their names.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace NorvikGame {

// An entry without a value is one above the entry before it, so Auth is 102 and Handshake2 is 108.
// A name put inside a run shifts those after it, and they must stay equal to the keys given to
// Request and Response.
ENUM(ProtocolId, std::int32_t, None, MaintenanceCheck, MaintenanceCheckV2, Error = 99, Handshake = 101, Auth, AuthApple,
     AuthGoogle, AuthFacebook, AuthSteam, AuthAppleId, Handshake2, Alive = 201, TermsList, TermsConfirm, Withdraw,
     UpdateAdid, ApnsRegister = 301, FcmRegister, FcmUnregister, ShopProductList = 401, ConsumeAppleReceipt,
     ConsumeGoogleReceipt, SteamInitTransaction, SteamFinalizeTransaction, ConsumeOneStoreReceipt,
     ConsumeSamsungReceipt, EventList = 501, Notice, KeyCount = 601, Coupon = 701)

}  // namespace NorvikGame
