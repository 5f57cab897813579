#pragma once

#include <string>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Protocol.hpp"

namespace NorvikGame {

struct EventItem {
  Maybe<std::string> Image;  // address
  Maybe<std::string> Uri;    // where the event leads
  DateTime StartTime;
  DateTime EndTime;

  FIELDS(Image, Uri, StartTime, EndTime)
};

struct EventListReq : Request<ProtocolId::EventList> {};

struct EventListRes : Response<ProtocolId::EventList> {
  Maybe<std::vector<Maybe<EventItem>>> Events;

  FIELDS_OF(ProtocolRes, Events)
};

// The page with the news.
struct NoticeReq : Request<ProtocolId::Notice> {
  Maybe<std::string> Lang;

  FIELDS_OF(Protocol, Lang)
};

struct NoticeRes : Response<ProtocolId::Notice> {
  Maybe<std::string> Url;  // address of the page
  DateTime UpdateTime;

  FIELDS_OF(ProtocolRes, Url, UpdateTime)
};

// Counts something by name.
struct KeyCountReq : Request<ProtocolId::KeyCount> {
  Maybe<std::string> Key;

  FIELDS_OF(Protocol, Key)
};

struct KeyCountRes : Response<ProtocolId::KeyCount> {};

struct CouponReq : Request<ProtocolId::Coupon> {
  Maybe<std::string> Coupon;

  FIELDS_OF(Protocol, Coupon)
};

struct CouponRes : Response<ProtocolId::Coupon> {
  Maybe<Bytes> Data;

  FIELDS_OF(ProtocolRes, Data)
};

}  // namespace NorvikGame
