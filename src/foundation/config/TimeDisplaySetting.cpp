/*
 * Writes a time in the form asked for, cutting off what the form has no digits for and never
 * rounding up.
 */
#include "foundation/config/TimeDisplaySetting.hpp"

#include "engine/DateTime.hpp"
#include "engine/text/Text.hpp"

std::string TimerDigitDisplaySetting::Write(double milliseconds, DisplayType form) {
  using enum DisplayType;
  const TimeSpan span = TimeSpan::FromMilliseconds(milliseconds);
  // The seconds of the whole span, not those within the minute: 75,340 ms give 75, so the forms
  // that use them have no minutes.
  const std::int64_t seconds = span.Ticks / TimeSpan::TicksPerSecond;
  switch (form) {
    case ssmm:
      return ToText(span, R"(mm\:ss)");
    case ssQuotesmm:
      // Milliseconds to hundredths by whole division: 349 gives 34.
      return FormatText(R"({0:D2}"<size=80%>{1:D2})", seconds, span.Milliseconds() / 10);
    case ssPointQuotes:
      // From 10 seconds on the tenths are dropped: 9,900 ms is written +9.9" and 12,700 ms +12".
      if (seconds >= 10) return FormatText(R"(+{0}")", seconds);
      return FormatText(R"(+{0}.{1}")", seconds, span.Milliseconds() / 100);
    case ssff:
      return FormatText("{0}:{1:D2}", seconds, span.Milliseconds() / 10);
    default:
      return {};
  }
}
