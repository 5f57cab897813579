#pragma once

#include "engine/Component.hpp"

// The best players of this hole.
class UiInGameHoleRankingView : public Component {
 public:
  void RenewalRank() {}
};
