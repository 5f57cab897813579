/*
 * Registers a device for push messages through APNs or FCM, and for FCM also takes it off again.
 * The answers have no fields of their own, so the outcome is the Result that they inherit.
 */
#pragma once

#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Protocol.hpp"

// Where the device can be reached by push messages.
namespace NorvikGame {

struct ApnsRegisterReq : Request<301> {
  Maybe<std::string> DeviceToken;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, DeviceToken, Language)
};

struct ApnsRegisterRes : Response<301> {};

struct FcmRegisterReq : Request<302> {
  Maybe<std::string> RegistrationId;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, RegistrationId, Language)
};

struct FcmRegisterRes : Response<302> {};

struct FcmUnregisterReq : Request<303> {
  Maybe<std::string> RegistrationId;

  FIELDS_OF(Protocol, RegistrationId)
};

struct FcmUnregisterRes : Response<303> {};

}  // namespace NorvikGame
