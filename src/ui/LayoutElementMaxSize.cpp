#include "ui/LayoutElementMaxSize.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"

COMPONENT(LayoutElementMaxSize)

float LayoutElementMaxSize::PreferredWidth() const {
  if (!useMaxWidth) return LayoutElement::PreferredWidth();
  ignoreOnGettingPreferedSize = true;
  const float others = Layout::PreferredWidth(Object());
  ignoreOnGettingPreferedSize = false;
  return std::min(others, maxWidth);
}

float LayoutElementMaxSize::PreferredHeight() const {
  if (!useMaxHeight) return LayoutElement::PreferredHeight();
  ignoreOnGettingPreferedSize = true;
  const float others = Layout::PreferredHeight(Object());
  ignoreOnGettingPreferedSize = false;
  return std::min(others, maxHeight);
}
