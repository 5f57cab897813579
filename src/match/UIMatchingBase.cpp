#include "match/UIMatchingBase.hpp"

#include "match/MatchManager.hpp"

float UIMatchingBase::GetGameEnterDelayTime() {
  return IsSingleMode(MatchManager::Instance().GetGameMode()) ? 0.1f : 3.3f;
}
