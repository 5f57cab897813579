/*
 * Downloads to a file over HTTP and looks every frame whether data still comes. DownloadFile ties
 * a Watch to the call: Look passes on progress or aborts, and the answer's handler ends the
 * watching before it calls done. The time of the last data is shared, so a download that receives
 * keeps the waiting ones alive.
 */
#include "downloads/FileDownload.hpp"

#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"

namespace {

constexpr std::int64_t LongestSilence = 30'000;  // milliseconds

// When data last came for any download. A download that waits for its turn gets none of its own, and yet isn't lost.
std::int64_t lastSign = 0;

struct Watch {
  Ptr<HttpCall> Call;
  std::function<void(const HttpProgress&)> Progressed;
  std::uint64_t Received = 0;
  bool GaveUp = false;
  Subscription Frames;

  void Look() {
    const HttpProgress progress = Call->Progress();
    if (progress.Received != Received) {
      Received = progress.Received;
      lastSign = Time::Milliseconds();
      Progressed(progress);
    } else if (Time::Milliseconds() - lastSign > LongestSilence) {
      // With data last seen at 10,000 ms, by whichever download, this is reached from 40,001 ms
      // on.
      GaveUp = true;
      Call->Abort();
    }
  }
};

}  // namespace

Ptr<HttpCall> DownloadFile(std::string url, std::filesystem::path file, std::uint64_t most,
                           std::function<void(const HttpProgress&)> progressed, Http::Done done) {
  const auto watch = std::make_shared<Watch>();
  watch->Progressed = std::move(progressed);
  // Without this, a first download after a long pause would be given up at its first Look.
  lastSign = Time::Milliseconds();
  HttpRequest request;
  request.Url = std::move(url);
  request.File = std::move(file);
  request.MaxSize = most;
  watch->Call = Host<Http>().Send(std::move(request), [watch, done = std::move(done)](HttpAnswer answer) {
    watch->Frames.End();
    // Tells silence apart from a cancel by the caller, which leaves GaveUp false.
    if (watch->GaveUp && answer.End == HttpEnd::Aborted) answer.End = HttpEnd::TimedOut;
    const std::uint64_t received = watch->Call->Progress().Received;
    if (answer.IsSuccess()) watch->Progressed({received, received});
    done(std::move(answer));
  });
  // A strong pointer here would make the Watch own itself through Frames.
  watch->Frames = EveryFrame([weak = std::weak_ptr(watch)] {
    if (const auto watch = weak.lock()) watch->Look();
  });
  return watch->Call;
}

std::string ProblemOf(const HttpAnswer& answer) {
  switch (answer.End) {
    case HttpEnd::Answered:
      return "the server answered " + std::to_string(answer.Status);
    case HttpEnd::Aborted:
      return "Cancelled";
    case HttpEnd::TimedOut:
      return "the server doesn't answer";
    default:
      return answer.Error;
  }
}
