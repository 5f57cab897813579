#pragma once

#include "foundation/SingletonMono.hpp"

// The banner at the end of a turn.
class TimeLineTurnOver : public SingletonMono<TimeLineTurnOver> {
 public:
  bool IsPlay() const { return _plays; }

 private:
  bool _plays = false;
};
