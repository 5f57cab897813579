#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/norvik/Enums.hpp"
#include "protocol/norvik/Protocol.hpp"

// Reaching the common server, and news of the service's state.
namespace NorvikGame {

ENUM(VersionCheck, std::int32_t, None, Ok, UpdateRecommended, UpdateRequired, End)

struct LogUrl {
  Maybe<std::string> Name;
  Maybe<std::string> WebLogUrl;
  Maybe<std::string> RealTimeLogUrl;

  FIELDS(Gap, Name, WebLogUrl, RealTimeLogUrl)
};

struct LogVariable {
  Maybe<std::string> LogName;
  bool bOn = false;

  FIELDS(Gap, LogName, bOn)
};

// Asks for the state of the service and for the addresses of its servers.
struct MaintenanceCheckReq : Request<1> {
  Maybe<std::string> ServerName;  // the client version asks for its own addresses
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, ServerName, Language)
};

struct MaintenanceCheckRes : Response<1> {
  bool IsMaintenance = false;
  DateTime StartTime;
  DateTime EndTime;
  Maybe<std::string> ServerUrl;  // JSON with "Common", "Game" and "Log"
  Maybe<std::string> PatchUrl;
  Maybe<std::string> Message;

  FIELDS_OF(ProtocolRes, IsMaintenance, StartTime, EndTime, ServerUrl, PatchUrl, Message)
};

struct MaintenanceCheckV2Req : Request<2> {
  Maybe<std::string> ServerName;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, ServerName, Language)
};

struct MaintenanceCheckV2Res : Response<2> {
  bool IsMaintenance = false;
  DateTime StartTime;
  DateTime EndTime;
  Maybe<std::string> CommonUrl;
  Maybe<std::string> GameUrl;
  Maybe<std::string> PatchUrl;
  Maybe<std::string> Message;
  Maybe<LogUrl> LogUrlInfo;
  Maybe<std::vector<Maybe<LogVariable>>> LogOnOff;
  Maybe<OrderedMap<std::string, std::int32_t>> ServiceOptions;

  FIELDS_OF(ProtocolRes, IsMaintenance, StartTime, EndTime, CommonUrl, GameUrl, PatchUrl, Message, LogUrlInfo, LogOnOff,
            ServiceOptions)
};

struct HandshakeReq : Request<101> {
  Maybe<std::vector<std::uint16_t>> ProtocolVersion;
  Maybe<std::vector<std::uint16_t>> ClientVersion;  // four numbers
  Maybe<std::string> Language;
  Norvik::MarketType MarketType{};

  FIELDS_OF(Protocol, ProtocolVersion, ClientVersion, Language, MarketType)
};

struct HandshakeRes : Response<101> {
  bool ProtocolVersionOK = false;
  Maybe<std::vector<std::uint16_t>> ProtocolVersion;
  bool ClientVersionOK = false;
  Maybe<std::vector<std::uint16_t>> ClientVersion;
  std::uint32_t Key1 = 0;  // of the 128-bit key
  std::uint32_t Key2 = 0;
  std::uint32_t Key3 = 0;
  std::uint32_t Key4 = 0;
  Maybe<std::string> ContentsForUpdate;

  FIELDS_OF(ProtocolRes, ProtocolVersionOK, ProtocolVersion, ClientVersionOK, ClientVersion, Key1, Key2, Key3, Key4,
            ContentsForUpdate)
};

// A second form of the handshake. It stands in no union, so it is neither sent nor received.
struct Handshake2Req : Request<108> {
  Maybe<std::vector<std::uint16_t>> ProtocolVersion;
  Maybe<std::vector<std::uint16_t>> ClientVersion;
  Maybe<std::string> Language;
  Norvik::MarketType MarketType{};

  FIELDS_OF(Protocol, ProtocolVersion, ClientVersion, Language, MarketType)
};

struct Handshake2Res : Response<108> {
  VersionCheck ProtocolVersionCheck{};
  Maybe<std::vector<std::uint16_t>> ProtocolVersion;
  VersionCheck ClientVersionCheck{};
  Maybe<std::vector<std::uint16_t>> ClientVersion;
  std::uint32_t Key1 = 0;  // of the 128-bit key
  std::uint32_t Key2 = 0;
  std::uint32_t Key3 = 0;
  std::uint32_t Key4 = 0;
  Maybe<std::string> ContentsForUpdate;

  FIELDS_OF(ProtocolRes, ProtocolVersionCheck, ProtocolVersion, ClientVersionCheck, ClientVersion, Key1, Key2, Key3,
            Key4, ContentsForUpdate)
};

struct AliveReq : Request<201> {
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, Language)
};

struct AliveRes : Response<201> {
  std::int32_t Seq = 0;  // of the notice; each is shown once
  Norvik::BannerType Type{};
  Maybe<std::string> Title;
  Maybe<std::string> Sub;  // shown with the countdown
  Maybe<std::string> Message;
  TimeSpan RemainedTime;  // until what the notice announces

  FIELDS_OF(ProtocolRes, Seq, Type, Title, Sub, Message, RemainedTime)
};

}  // namespace NorvikGame
