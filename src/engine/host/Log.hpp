#pragma once

#include <cstdint>
#include <string_view>

enum class LogLevel : std::uint8_t { Info, Warning, Error };

// Where the log goes. Write is called by one thread at a time.
class LogSink {
 public:
  virtual ~LogSink() = default;
  virtual void Write(LogLevel level, std::string_view text) = 0;
};

// Safe from any thread. Without a sink of its own the program logs to its error output.
namespace Log {
void Write(LogLevel level, std::string_view text);
inline void Info(std::string_view text) { Write(LogLevel::Info, text); }
inline void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
inline void Error(std::string_view text) { Write(LogLevel::Error, text); }

// Answers what was set before. The sink must outlive its use; null means the error output.
LogSink* SetSink(LogSink* sink);
}  // namespace Log
