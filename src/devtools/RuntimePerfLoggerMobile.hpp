#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Component.hpp"
#include "engine/Maybe.hpp"

// How long the processors have worked since the system was started, in its own unit.
struct CpuTicks {
  std::uint64_t Total = 0;    // of all programs, and the time without work
  std::uint64_t Process = 0;  // for this program

  // Takes the times from the texts of /proc/stat and /proc/self/stat; nothing when they hold something else.
  static Maybe<CpuTicks> Read(std::string_view system, std::string_view process);
  static Maybe<CpuTicks> Now();
};

// Logs every so often how fast frames come and how busy the processors are. Nobody measures the graphics card.
class RuntimePerfLoggerMobile : public Component {
 public:
  float interval = 1;  // seconds between two lines in the log
  bool showPercentSign = false;
  int decimalPlaces = 1;
  FIELDS(interval, showPercentSign, decimalPlaces)

  void LogNow();
  std::string FormatMaybePercent(const Maybe<double>& value) const;
  static double GetFrameBudgetMs();  // how long a frame may take

  void OnFrame() override;

 private:
  Maybe<double> GetOsCpuPercent();

  float _accum = 0;
  int _frames = 0;
  Maybe<CpuTicks> _before;
};
