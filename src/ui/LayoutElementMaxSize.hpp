#pragma once

#include "engine/Fields.hpp"
#include "engine/ui/Layout.hpp"

// Asks for as much room as the other elements of its object, up to a limit.
class LayoutElementMaxSize : public LayoutElement {
 public:
  float maxHeight = 0;
  float maxWidth = 0;
  bool useMaxWidth = false;
  bool useMaxHeight = false;
  FIELDS_OF(LayoutElement, maxHeight, maxWidth, useMaxWidth, useMaxHeight)

  float PreferredWidth() const override;
  float PreferredHeight() const override;
  int Priority() const override { return _ignoreOnGettingPreferredSize ? -1 : LayoutElement::Priority(); }

 private:
  mutable bool _ignoreOnGettingPreferredSize = false;
};
