/*
 * Posts JSON records to a log server, each to an address that ends in its tag. Initialize has to
 * come first, for without a logger nothing is sent. A tag that was answered with 403 or 404 is
 * remembered and stopped before its next request.
 */
#include "foundation/GolfClientLogger.hpp"

#include "engine/Runtime.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"

namespace PinewickLog {

namespace {

std::string resolve(std::string_view base, std::string_view relative) {
  base = base.substr(0, base.find_first_of("?#"));
  const auto scheme = base.find("://");
  const auto last = base.rfind('/');
  // The slashes of "://" don't begin a path: h/v1/in?x becomes h/v1/tag, but a base of only scheme
  // and host is kept whole.
  const bool hasPath = last != std::string_view::npos && (scheme == std::string_view::npos || last > scheme + 2);
  return std::string(hasPath ? base.substr(0, last) : base) + '/' + std::string(relative);
}

}  // namespace

void GLogger::Send(const std::string& fullTag, std::string_view json) {
  {
    const std::lock_guard guard(_blackCheckSet->Lock);
    if (_blackCheckSet->Tags.count(fullTag) > 0) return;
  }
  HttpRequest request{HttpMethod::Post, resolve(_baseAddress, fullTag), "application/json", Bytes(json)};
  // The callback shares the set, so an answer may come after the logger is gone.
  Host<Http>().Send(std::move(request), [blocked = _blackCheckSet, fullTag](const HttpAnswer& answer) {
    if (answer.Status != 403 && answer.Status != 404) return;
    const std::lock_guard guard(blocked->Lock);
    blocked->Tags.insert(fullTag);
  });
}

void GolfClientLogger::Initialize(const std::string& webLogUrl) {
  if (webLogUrl.empty()) return;
  _webLogger = std::make_unique<GLogger>(webLogUrl);
  Runtime::AtEnd(&Destroy);
}

void GolfClientLogger::LogKeyValueCount(std::string key) {
  if (_webLogger) _webLogger->Send("c.stream.keyValue", ToJson(LogKeyValue(std::move(key))));
}

}  // namespace PinewickLog
