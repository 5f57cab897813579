#include "ui/RedDots.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiBasicRedDot)
COMPONENT(UiBasicRedDotParticle)

void UiBasicRedDot::Initialize(int count, bool useNew, bool isGreenDot) {
  reddotNum = count;
  currentRedDotNum = count;
  if (!ActiveCheck()) return;
  numText->SetTerm(useNew ? "REDDOT_NEW" : "");
  if (!useNew) numText->SetText(std::to_string(count));
  SetRedDotBg(isGreenDot);
}

bool UiBasicRedDot::ActiveCheck() {
  SetActive(currentRedDotNum > 0);
  return currentRedDotNum > 0;
}
