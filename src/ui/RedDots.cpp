#include "ui/RedDots.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(UiBasicRedDot)
COMPONENT(UiBasicRedDotParticle)

void UiBasicRedDot::Initialize(int count, bool useNew, bool isGreenDot) {
  reddotNum = count;
  _currentRedDotNum.SetAndTell(count);  // the same number may count something else now
  if (!ActiveCheck()) return;
  numText->SetTerm(useNew ? "REDDOT_NEW" : "");
  if (!useNew) numText->SetText(std::to_string(count));
  SetRedDotBg(isGreenDot);
  // A badge that is wide enough for a word is made narrower for a number.
  const Vector2 room = RectTransform::Of(*this).Size();
  const float needed = room.y + 9 * float(std::to_string(count).size() - 1);
  const float spare = useNew ? 0 : std::max(room.x - needed, 0.0f) / 2;
  RectTransform::Of(*bgFrame).SetOffsets({spare, 0}, {-spare, 0});
}

bool UiBasicRedDot::ActiveCheck() {
  SetActive(_currentRedDotNum > 0);
  return _currentRedDotNum > 0;
}
