#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"

ENUM(HttpMethod, std::uint8_t, Get, Post)

struct HttpRequest {
  HttpMethod Method = HttpMethod::Get;
  std::string Url;
  std::string ContentType;
  Bytes Body;
  std::filesystem::path File;                // where the answer goes, one after the other; empty: into memory
  std::uint64_t MaxSize = 64 * 1024 * 1024;  // a longer answer is broken off
  TimeSpan TimeOut;                          // for all of it; zero: as long as it takes
  bool OnlyPublic = false;                   // refuses this device, and what is near it, wherever the address leads
};

// Unreachable: the question was never sent. Failed: anything else that went wrong.
ENUM(HttpEnd, std::uint8_t, Answered, Unreachable, Failed, TimedOut, Aborted, CutShort, TooLarge)

struct HttpAnswer {
  HttpEnd End = HttpEnd::Failed;
  int Status = 0;
  Maybe<std::uint64_t> Announced;  // how long the server said the body would be
  Bytes Body;                      // empty when it went to a file; what had come when it was cut short
  std::string Error;

  // All of it came, and the server calls it a success.
  bool IsSuccess() const { return End == HttpEnd::Answered && Status >= 200 && Status < 300; }
};

struct HttpProgress {
  std::uint64_t Received = 0;
  std::uint64_t Announced = 0;  // 0: unknown
};

// An exchange on its way. It goes on when this is dropped. Safe from any thread.
class HttpCall {
 public:
  virtual ~HttpCall() = default;
  virtual void Abort() = 0;
  virtual HttpProgress Progress() const = 0;
};

// Host<Http>() is the real network.
class Http {
 public:
  // Called once on the main thread, in a later frame, however the exchange ends. An answer that came just before an
  // abort still arrives. A file is there under its name only after a success, and then all of it.
  using Done = std::function<void(HttpAnswer)>;

  Http();
  virtual ~Http();

  virtual Ptr<HttpCall> Send(HttpRequest request, Done done);

 private:
  class Worker;
  std::shared_ptr<Worker> _worker;
};
