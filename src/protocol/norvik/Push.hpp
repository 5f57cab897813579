#pragma once

#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Protocol.hpp"

// Where the device can be reached by push messages.
namespace NorvikGame {

struct ApnsRegisterReq : Request<ProtocolId::ApnsRegister> {
  Maybe<std::string> DeviceToken;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, DeviceToken, Language)
};

struct ApnsRegisterRes : Response<ProtocolId::ApnsRegister> {};

struct FcmRegisterReq : Request<ProtocolId::FcmRegister> {
  Maybe<std::string> RegistrationId;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, RegistrationId, Language)
};

struct FcmRegisterRes : Response<ProtocolId::FcmRegister> {};

struct FcmUnregisterReq : Request<ProtocolId::FcmUnregister> {
  Maybe<std::string> RegistrationId;

  FIELDS_OF(Protocol, RegistrationId)
};

struct FcmUnregisterRes : Response<ProtocolId::FcmUnregister> {};

}  // namespace NorvikGame
