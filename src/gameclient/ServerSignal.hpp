#pragma once

#include "engine/Signal.hpp"

// A signal that the game server's answers raise. An error of one listener is logged, and the others hear it all the
// same: the answer comes only once.
template <class... T>
class ServerSignal : public Signal<T...> {
 public:
  void Raise(const T&... values) const { this->RaiseToAll("an answer of the game server", values...); }
};
