/*
 * Requests and answers for events, the news page, counts by name and coupons. The two sides of a
 * pair share one number, such as 701 for CouponReq and CouponRes, which is also their key in the
 * union.
 */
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

struct EventListReq : Request<501> {};

struct EventListRes : Response<501> {
  // The list can be absent, which is not the same as empty, and so can a single entry, so both
  // levels need a check.
  Maybe<std::vector<Maybe<EventItem>>> Events;

  FIELDS_OF(ProtocolRes, Events)
};

// The page with the news.
struct NoticeReq : Request<502> {
  Maybe<std::string> Lang;

  FIELDS_OF(Protocol, Lang)
};

struct NoticeRes : Response<502> {
  Maybe<std::string> Url;  // address of the page
  DateTime UpdateTime;

  FIELDS_OF(ProtocolRes, Url, UpdateTime)
};

// Counts something by name.
struct KeyCountReq : Request<601> {
  Maybe<std::string> Key;

  FIELDS_OF(Protocol, Key)
};

struct KeyCountRes : Response<601> {};

struct CouponReq : Request<701> {
  Maybe<std::string> Coupon;

  FIELDS_OF(Protocol, Coupon)
};

struct CouponRes : Response<701> {
  Maybe<Bytes> Data;

  FIELDS_OF(ProtocolRes, Data)
};

}  // namespace NorvikGame
