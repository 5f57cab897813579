#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"

namespace Pinewick {
struct ReqAndRes;
}
namespace PinewickGame {
struct Protocol;
}

namespace golf {

// What a scene does with the requests to the game server while it is the current one.
class ISceneWebProcessor {
 public:
  virtual ~ISceneWebProcessor() = default;

  virtual void WebPacketProcess(const Ptr<Pinewick::ReqAndRes>& exchange) = 0;
  virtual void WebRetryFail(const Ptr<PinewickGame::Protocol>& request) = 0;
  virtual void ErrorOccurred(std::int32_t) {}
};

}  // namespace golf
