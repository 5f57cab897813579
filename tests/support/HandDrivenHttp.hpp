#pragma once

#include <utility>
#include <vector>

#include "engine/Runtime.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"

// A network that does nothing by itself: every exchange waits until the test answers it or lets it fail, which the test
// may also do after an abort. An answer arrives in the next frame, as from the real network.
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
    // Answers like a game service without encryption: the level stands before the message.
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

  // Whether the test can still answer an exchange after an abort. In the real network the abort ends it at once.
  bool AnswersAborted = false;

  Call& Last() { return *Calls.back(); }
  std::vector<Ptr<Call>> Calls;

 private:
  UseHost<Http> _use{*this};
};
