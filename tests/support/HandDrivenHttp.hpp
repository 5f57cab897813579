#pragma once

#include <utility>
#include <vector>

#include "engine/Runtime.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"

// A network that does nothing by itself: every exchange waits until the test answers it or lets it fail, which it may
// also do after an abort. What it says arrives in the next frame, as from the real network.
class HandDrivenHttp : public Http {
 public:
  class Call : public HttpCall {
   public:
    Call(HttpRequest request, Http::Done done, bool answersAborted)
        : Request(std::move(request)), _done(std::move(done)), _answersAborted(answersAborted) {}

    void Answer(Bytes body, int status = 200) {
      const std::uint64_t size = body.size();
      finish({HttpEnd::Answered, status, size, std::move(body)});
    }
    // As a game service answers in the clear: the level goes first.
    void AnswerInTheClear(Bytes message) {
      message.insert(message.begin(), 0);
      Answer(std::move(message));
    }
    void Fail(HttpEnd end = HttpEnd::Failed) { finish({end, 0, {}, {}, "on purpose"}); }
    void Finish(HttpAnswer answer) { finish(std::move(answer)); }

    void Abort() override {
      IsAborted = true;
      if (_answersAborted) Fail(HttpEnd::Aborted);
    }
    HttpProgress Progress() const override { return Progressed; }
    bool IsWaiting() const { return _done && !IsAborted; }

    HttpRequest Request;
    HttpProgress Progressed;
    bool IsAborted = false;

   private:
    void finish(HttpAnswer answer) {
      if (_done) Runtime::Post([done = std::exchange(_done, nullptr), answer] { done(answer); });
    }
    Http::Done _done;
    const bool _answersAborted;
  };

  Ptr<HttpCall> Send(HttpRequest request, Done done) override {
    Calls.push_back(Ptr<Call>::Make(std::move(request), std::move(done), AnswersAborted));
    return Calls.back();
  }

  // Whether an abort ends an exchange at once, as in the real network. Otherwise the test can still answer it.
  bool AnswersAborted = false;

  Call& Last() { return *Calls.back(); }
  std::vector<Ptr<Call>> Calls;

 private:
  UseHost<Http> _use{*this};
};
