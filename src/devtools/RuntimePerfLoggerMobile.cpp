/*
 * Logs the frame rate and the processor load at intervals. OnFrame counts frames and time until
 * the interval is full, has LogNow write the line, and starts again from zero. The load comes from
 * two readings of the system's tick counters; without them, the work of a frame is compared with
 * the time it may take.
 */
#include "devtools/RuntimePerfLoggerMobile.hpp"

#include <algorithm>
#include <cmath>
#include <sstream>

#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/Time.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"

COMPONENT(RuntimePerfLoggerMobile)

Maybe<CpuTicks> CpuTicks::Read(std::string_view system, std::string_view process) {
  constexpr int kindsOfWork = 8;  // the columns behind these are counted in them already
  CpuTicks ticks;
  // The first line sums up all processors and starts with a label: "cpu 100 0 50 850" gives a
  // total of 1000.
  std::istringstream all{std::string(system.substr(0, system.find('\n')))};
  std::string word;
  all >> word;
  std::uint64_t count = 0;
  for (int i = 0; i < kindsOfWork && all >> count; ++i) ticks.Total += count;

  constexpr int before = 11;  // columns between the program's name, which may hold anything, and its own times
  // The search is for the last bracket, since a name may contain one itself.
  const std::size_t name = process.rfind(')');
  if (ticks.Total == 0 || name == process.npos) return {};
  std::istringstream own{std::string(process.substr(name + 1))};
  for (int i = 0; i < before; ++i) own >> word;
  std::uint64_t inProgram = 0, inSystem = 0;
  if (!(own >> inProgram >> inSystem)) return {};
  ticks.Process = inProgram + inSystem;
  return ticks;
}

Maybe<CpuTicks> CpuTicks::Now() {
  Maybe<CpuTicks> ticks;
  Guarded("processor times", [&] {
    const Bytes system = ReadFile("/proc/stat"), process = ReadFile("/proc/self/stat");
    ticks = Read(AsText(system), AsText(process));
  });
  return ticks;
}

void RuntimePerfLoggerMobile::OnFrame() {
  _accum += Time::UnscaledDelta();
  ++_frames;
  if (_accum < interval) return;
  LogNow();
  _accum = 0;
  _frames = 0;
}

void RuntimePerfLoggerMobile::LogNow() {
  // Divides by the time that really passed, which the last frame carries past the interval: 31
  // frames in 0.62 seconds are 50 a second.
  const double rate = _accum > 0 ? double(_frames) / double(_accum) : 0;
  Maybe<double> busy = GetOsCpuPercent();
  const double work = Host<Display>().FrameWork;
  if (!busy && work > 0) busy = std::min(100.0, work / GetFrameBudgetMs() * 100);
  Log::Info("### FrameRate : " + ToText(rate, "F" + std::to_string(decimalPlaces)) +
            ", Cpu Usage : " + FormatMaybePercent(busy) + ", Gpu Usage : " + FormatMaybePercent({}));
}

// The load since the last call.
Maybe<double> RuntimePerfLoggerMobile::GetOsCpuPercent() {
  // The new reading replaces the old one even if it is empty. The first call has nothing to
  // compare with and gives no value.
  const Maybe<CpuTicks> now = CpuTicks::Now(), before = std::exchange(_before, now);
  // Without this a total that stands still would divide by zero.
  if (!now || !before || now->Total <= before->Total) return {};
  // The total covers all processors, so one that is fully busy out of four counts as 25 percent.
  return std::min(100.0, double(now->Process - before->Process) / double(now->Total - before->Total) * 100);
}

double RuntimePerfLoggerMobile::GetFrameBudgetMs() {
  constexpr int usual = 60;  // frames a second
  const int target = Host<Display>().TargetFrameRate;
  // A target of 50 allows 20 ms for a frame; without a target it is 1000 / 60, about 16.7 ms.
  return 1000.0 / (target > 0 ? target : usual);
}

std::string RuntimePerfLoggerMobile::FormatMaybePercent(const Maybe<double>& value) const {
  if (!value || !std::isfinite(*value)) return "N/A";
  return ToText(*value, "F" + std::to_string(decimalPlaces)) + (showPercentSign ? "%" : "");
}
