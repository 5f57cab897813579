/*
 * Passes texts on to the engine's log as information, warnings or errors. The Format functions
 * build the text first and hand it to the plain function of the same level. The hack variants end
 * as ordinary errors.
 */
#pragma once

#include <concepts>
#include <string_view>

#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"

// The game's way into the engine's log. `format` takes its arguments as "{0}", "{1}".
namespace LogOut {

inline void Log(std::string_view text) { ::Log::Info(text); }
inline void LogWarning(std::string_view text) { ::Log::Warning(text); }
inline void LogError(std::string_view text) { ::Log::Error(text); }
inline void LogHackError(std::string_view text) { LogError(text); }

void LogFormat(std::string_view format, const auto&... args) { Log(FormatText(format, args...)); }
void LogWarningFormat(std::string_view format, const auto&... args) { LogWarning(FormatText(format, args...)); }
void LogErrorFormat(std::string_view format, const auto&... args) { LogError(FormatText(format, args...)); }
void LogHackErrorFormat(std::string_view format, const auto&... args) { LogErrorFormat(format, args...); }

void LogFormatColor(std::string_view color, std::string_view format, const auto&... args) {
  // The caller's text is formatted first, because {0} and {1} mean the colour and the text here:
  // "red", "hole {0}" and 3 give "<color=red>hole 3</color>".
  LogFormat("<color={0}>{1}</color>", color, FormatText(format, args...));
}
// Red is the default, but only when the first argument isn't text. With a text there, the overload
// above takes the call and reads the first string as the colour.
template <class First, class... Rest>
requires(!std::convertible_to<const First&, std::string_view>) void LogFormatColor(std::string_view format,
                                                                                   const First& first,
                                                                                   const Rest&... rest) {
  LogFormatColor("red", format, first, rest...);
}

// Traces of unexpected states. They are switched off: neither function writes anything.
inline void LogAlwaysError(std::string_view) {}
// The arguments are still evaluated at the call, so their side effects remain.
void LogAssertFormat(bool, std::string_view, const auto&...) {}

}  // namespace LogOut
