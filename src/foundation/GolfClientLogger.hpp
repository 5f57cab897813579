#pragma once

#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <string_view>

#include "engine/DateTime.hpp"
#include "engine/text/Json.hpp"
#include "foundation/LogRecords.hpp"

namespace PinewickLog {

namespace DateTimeExtentions {
// Seconds since 1970, with fractions, whatever the kind of the date.
inline double ToUnixTimestamp(DateTime time) {
  return double(time.Ticks - DateTime::UnixEpochTicks) / double(TimeSpan::TicksPerSecond);
}
}  // namespace DateTimeExtentions

// Posts JSON to one log server and forgets it: nobody waits for the answer, and what fails is not sent again.
class GLogger {
 public:
  // The tag takes the place of what follows the last '/' of the address.
  explicit GLogger(std::string baseAddress) : _baseAddress(std::move(baseAddress)) {}

  void Send(const std::string& fullTag, std::string_view json);

 private:
  // Tags that the server refused: records with them aren't sent any more.
  struct BlackCheckSet {
    std::mutex Lock;
    std::set<std::string> Tags;
  };

  std::string _baseAddress;
  std::shared_ptr<BlackCheckSet> _blackCheckSet = std::make_shared<BlackCheckSet>();
};

// The game's way to the log server. Does nothing until the server's address is known.
class GolfClientLogger {
 public:
  static void Initialize(const std::string& webLogUrl);
  static void Destroy() { _webLogger.reset(); }

  static void LogKeyValueCount(std::string key);
  template <class Record>
  static void StorageLog(const std::string& tag, const Record& record) {
    if (_webLogger) _webLogger->Send("c.storage." + tag, ToJson(record));
  }
  template <class Record>
  static void WebLog(const std::string& tag, const Record& record) {
    StorageLog(tag, record);
  }
  // Sends a record under the name of its type.
  template <class Record>
  static void WebLog(const Record& record) {
    WebLog(EnumName(record.LogId), record);
  }

 private:
  static inline std::unique_ptr<GLogger> _webLogger;
};

}  // namespace PinewickLog
