#include "ui/RedDots.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"

COMPONENT(UiBasicRedDot)
COMPONENT(UiBasicRedDotParticle)

void UiBasicRedDot::Initialize(int count, bool useNew, bool isGreenDot) {
  reddotNum = count;
  currentRedDotNum = count;
  if (!ActiveCheck()) return;
  if (!useNew) {
    numText->SetText(std::to_string(count));
  } else if (const auto text = Host<Localization>().Translation("REDDOT_NEW")) {
    numText->SetText(*text);
  }
  SetRedDotBg(isGreenDot);
}

bool UiBasicRedDot::ActiveCheck() {
  SetActive(currentRedDotNum > 0);
  return currentRedDotNum > 0;
}
