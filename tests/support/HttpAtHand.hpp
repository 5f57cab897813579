#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/Runtime.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"
#include "peers/HttpServer.hpp"

// A network in which stand-in servers answer without sockets: their answers arrive in the next frame. An address
// without a server can't be reached.
class HttpAtHand : public Http {
 public:
  using Server = std::function<HttpReply(const HttpQuestion&)>;
  // The servers by the beginning of their addresses.
  std::map<std::string, Server, std::greater<>> Servers;

  Ptr<HttpCall> Send(HttpRequest request, Done done) override {
    HttpAnswer answer = Asked < BreaksAfter ? answerTo(request) : Nothing;
    if (Asked++ == SpoiltOne) {
      Spoil(answer.Body);
      answer.Announced = answer.Body.size();
    }
    const auto arrive = [answer = std::move(answer), done = std::move(done)] { done(answer); };
    if (Delay > 0) {
      _underWay.push_back(After(Delay, arrive));
    } else {
      Runtime::Post(arrive);
    }
    return Ptr<Sent>::Make();
  }

  float Delay = 0;  // until each answer comes, in seconds
  int Asked = 0;
  int BreaksAfter = 1'000'000;  // number of requests after which the network breaks
  int SpoiltOne = -1;           // number of the request whose answer is spoilt
  std::function<void(Bytes&)> Spoil;

 private:
  inline static const HttpAnswer Nothing{.End = HttpEnd::Unreachable, .Error = "there is no server"};

  struct Sent : HttpCall {
    void Abort() override {}
    HttpProgress Progress() const override { return {}; }
  };

  HttpAnswer answerTo(const HttpRequest& request) const {
    for (const auto& [address, server] : Servers) {
      if (!request.Url.starts_with(address)) continue;
      const HttpReply reply = server({"POST", request.Url.substr(address.size()), request.ContentType, request.Body});
      return {HttpEnd::Answered, reply.Status, reply.Body.size(), reply.Body};
    }
    return Nothing;
  }

  std::vector<Subscription> _underWay;
  UseHost<Http> _use{*this};
};
