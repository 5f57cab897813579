#include "engine/host/Log.hpp"

#include <cstdio>
#include <mutex>
#include <utility>

#include "engine/text/Verbatim.hpp"

namespace {

// Infos are for the tools of developers, which have a sink.
class ErrorOutput : public LogSink {
  void Write(LogLevel level, std::string_view text) override {
    if (level == LogLevel::Info) return;
    static constexpr const char* names[] = {"info", "warning", "error"};
    std::fprintf(stderr, "[%s] %s\n", names[int(level)], Printable(text).c_str());
  }
};

// Never destroyed: threads and static objects may still log while the program ends.
struct Output {
  std::recursive_mutex Lock;  // a sink may log too
  ErrorOutput Default;
  LogSink* Sink = &Default;
};

Output& output() {
  static Output& one = *new Output;
  return one;
}

}  // namespace

namespace Log {

void Write(LogLevel level, std::string_view text) {
  Output& to = output();
  const std::lock_guard guard(to.Lock);
  to.Sink->Write(level, text);
}

LogSink* SetSink(LogSink* sink) {
  Output& to = output();
  const std::lock_guard guard(to.Lock);
  LogSink* const before = std::exchange(to.Sink, sink ? sink : &to.Default);
  return before == &to.Default ? nullptr : before;
}

}  // namespace Log
