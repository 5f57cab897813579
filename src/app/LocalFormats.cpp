/*
 * Translates the date and time patterns of the system's locale into the game's letters. A field of
 * DeviceFacts is written only when there is something usable, so what it held before remains the
 * default.
 */
#include "app/LocalFormats.hpp"

#include <langinfo.h>
#include <locale.h>

#include <map>
#include <string_view>

#include "engine/host/DeviceFacts.hpp"

// The system's pattern in the game's letters, or nothing where it has something else than numbers.
static std::string dateFormat(std::string_view system) {
  static const std::map<char, std::string_view> letters{
      {'d', "dd"}, {'e', "d"}, {'m', "MM"}, {'y', "yy"}, {'Y', "yyyy"}};
  std::string format;
  for (std::size_t i = 0; i < system.size(); ++i) {
    if (system[i] != '%') {
      // Any other character gives up the whole pattern. "%d.%m.%Y" becomes "dd.MM.yyyy".
      if (std::string_view("./- ").find(system[i]) == std::string_view::npos) return "";
      format += system[i];
      continue;
    }
    // Skips the flag in "%-d", which then counts as "%d". A lone % at the end gives nothing.
    if (++i < system.size() && system[i] == '-') ++i;
    const auto part = i < system.size() ? letters.find(system[i]) : letters.end();
    if (part == letters.end()) return "";
    format += part->second;
  }
  return format;
}

void ReadLocalFormats(DeviceFacts& device) {
  const locale_t locale = newlocale(LC_TIME_MASK, "", locale_t());
  if (locale == locale_t()) return;
  const std::string_view name = nl_langinfo_l(_NL_LOCALE_NAME(LC_TIME), locale);
  const bool isChosen = name != "POSIX" && name != "C" && !name.starts_with("C.");
  const std::string date = dateFormat(nl_langinfo_l(D_FMT, locale));
  const std::string_view time = nl_langinfo_l(T_FMT, locale);
  if (isChosen && !date.empty()) device.ShortDate = date;
  if (time.find("%r") != time.npos || time.find("%I") != time.npos) device.ShortTime = "h:mm tt";
  // Comes last, because time and name still point into the locale's memory.
  freelocale(locale);
}
