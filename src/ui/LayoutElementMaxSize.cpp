/*
 * Asks the layout for the object's preferred size while this element has stepped back, then caps
 * the answer: with a limit of 200, 300 becomes 200 and 150 stays.
 */
#include "ui/LayoutElementMaxSize.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"

COMPONENT(LayoutElementMaxSize)

float LayoutElementMaxSize::PreferredWidth() const {
  if (!useMaxWidth) return LayoutElement::PreferredWidth();
  // Drops the priority to -1 for the length of the call, in which the layout may come back to this
  // element.
  _ignoreOnGettingPreferredSize = true;
  const float others = Layout::PreferredWidth(Object());
  _ignoreOnGettingPreferredSize = false;
  return std::min(others, maxWidth);
}

float LayoutElementMaxSize::PreferredHeight() const {
  if (!useMaxHeight) return LayoutElement::PreferredHeight();
  _ignoreOnGettingPreferredSize = true;
  const float others = Layout::PreferredHeight(Object());
  _ignoreOnGettingPreferredSize = false;
  return std::min(others, maxHeight);
}
