/*
 * Fills in the device's facts from what the operating system tells. The language comes from
 * environment variables, the formats of dates and times from the C library's locale data, the
 * system's name from `uname`. A fact that can't be read, or for which the game has no counterpart,
 * keeps the value that it had before. The network is followed apart from these: a subscription to
 * the runtime's input signal looks at the interfaces again every two seconds.
 */
#include "app/ThisDevice.hpp"

#include <ifaddrs.h>
#include <langinfo.h>
#include <locale.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <array>
#include <cstdlib>
#include <map>
#include <string_view>

#include "engine/Runtime.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "foundation/config/GlobalConfig.hpp"

// --- Language

// The locale that the user has chosen, such as "de_AT.UTF-8". The texts of a language may be there even if the system
// lacks the rest of it.
static std::string_view chosenLocale() {
  // LC_ALL goes before LC_MESSAGES, and that before LANG, as POSIX has it. A variable that is set
  // but empty counts as unset. The view points into the environment itself, so it holds only until
  // that variable is changed.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (value != nullptr && *value != 0) return value;
  }
  return "";
}

// The first entry whose start fits wins, so "zh_CN" and "zh_SG" must stand before the bare "zh":
// "zh_TW.UTF-8" passes both and becomes ChineseTraditional. A locale that fits no entry, such as
// "en_US.UTF-8", leaves the device's language as it was.
static void readLanguage(DeviceFacts& device) {
  struct Language {
    std::string_view Start, Long, Name;
  };
  constexpr std::array languages{Language{"ko", "kor", "Korean"},
                                 Language{"zh_CN", "zho", "ChineseSimplified"},
                                 Language{"zh_SG", "zho", "ChineseSimplified"},
                                 Language{"zh", "zho", "ChineseTraditional"},
                                 Language{"ja", "jpn", "Japanese"},
                                 Language{"es", "spa", "Spanish"},
                                 Language{"de", "deu", "German"},
                                 Language{"fr", "fra", "French"},
                                 Language{"id", "ind", "Indonesian"},
                                 Language{"pt", "por", "Portuguese"},
                                 Language{"it", "ita", "Italian"},
                                 Language{"th", "tha", "Thai"},
                                 Language{"vi", "vie", "Vietnamese"},
                                 Language{"ar", "ara", "Arabic"}};
  const std::string_view locale = chosenLocale();
  for (const Language& one : languages) {
    if (!locale.starts_with(one.Start)) continue;
    device.SystemLanguage = one.Name;
    // Cuts the region off: "zh_CN" gives "zh".
    device.LanguageCode = one.Start.substr(0, 2);
    device.LongLanguageCode = one.Long;
    return;
  }
}

// --- Dates and times

// The system's pattern for dates in the game's letters, or nothing when it has something else than numbers.
static std::string dateFormat(std::string_view system) {
  static const std::map<char, std::string_view> letters{
      {'d', "dd"}, {'e', "d"}, {'m', "MM"}, {'y', "yy"}, {'Y', "yyyy"}};
  std::string format;
  for (std::size_t i = 0; i < system.size(); ++i) {
    if (system[i] != '%') {
      if (std::string_view("./- ").find(system[i]) == std::string_view::npos) return "";
      format += system[i];
      continue;
    }
    // Steps over the percent sign, and over the flag in "%-d". A pattern that ends here has no
    // letter left and is refused like an unknown one. So "%d.%m.%Y" becomes "dd.MM.yyyy", while
    // "%B" gives nothing.
    if (++i < system.size() && system[i] == '-') ++i;
    const auto part = i < system.size() ? letters.find(system[i]) : letters.end();
    if (part == letters.end()) return "";
    format += part->second;
  }
  return format;
}

static void readFormats(DeviceFacts& device) {
  // Only the category for times is loaded, into an object of its own, so the locale of the program
  // itself stays as it is.
  const locale_t locale = newlocale(LC_TIME_MASK, "", locale_t());
  if (locale == locale_t()) return;
  // This name and the time pattern below are views into the locale's data, so the locale may be
  // freed only after their last use.
  const std::string_view name = nl_langinfo_l(_NL_LOCALE_NAME(LC_TIME), locale);
  const bool isChosen = name != "POSIX" && name != "C" && !name.starts_with("C.");
  const std::string date = dateFormat(nl_langinfo_l(D_FMT, locale));
  const std::string_view time = nl_langinfo_l(T_FMT, locale);
  if (isChosen && !date.empty()) device.ShortDate = date;
  // "%r" and "%I" both stand for a clock of twelve hours.
  if (time.find("%r") != time.npos || time.find("%I") != time.npos) device.ShortTime = "h:mm tt";
  freelocale(locale);
}

void DescribeThisDevice(DeviceFacts& device) {
  readLanguage(device);
  readFormats(device);
  utsname system{};
  if (::uname(&system) == 0) device.OperatingSystem = std::string(system.sysname) + " " + system.release;
}

// --- The network

static bool hasNetwork() {
  ifaddrs* first = nullptr;
  // A device that can't tell is taken to have a network.
  if (::getifaddrs(&first) != 0) return true;
  bool isThere = false;
  for (const ifaddrs* one = first; one != nullptr; one = one->ifa_next) {
    const bool isUp = (one->ifa_flags & IFF_UP) != 0 && (one->ifa_flags & IFF_RUNNING) != 0;
    // An interface may come without an address. One with several is listed once for each, so a
    // single IPv4 or IPv6 entry is enough.
    const int family = one->ifa_addr != nullptr ? one->ifa_addr->sa_family : AF_UNSPEC;
    isThere |= isUp && (one->ifa_flags & IFF_LOOPBACK) == 0 && (family == AF_INET || family == AF_INET6);
  }
  ::freeifaddrs(first);
  return isThere;
}

// Whether the servers run on this very machine, so that no network is needed.
static bool areServersHere() {
  const std::string& address = GlobalConfig::Instance() ? GlobalConfig::Instance()->GameServer.Address : "";
  return address.find("//localhost") != address.npos || address.find("//127.") != address.npos;
}

Subscription FollowNetwork() {
  constexpr double interval = 2;
  // Starting at minus the interval lets the first call through: at 0 seconds, 0 - (-2) is not less
  // than 2. Between two looks the fact isn't touched.
  return Runtime::Current().Input.Subscribe([last = -interval]() mutable {
    if (Time::SinceStart() - last < interval) return;
    last = Time::SinceStart();
    const bool isThere = areServersHere() || hasNetwork();
    Host<DeviceFacts>().Internet = isThere ? InternetReach::LocalNetwork : InternetReach::None;
  });
}
