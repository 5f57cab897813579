/*
 * Holds a reference to one Graphic and adds no behaviour.
 */
#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/ui/Graphic.hpp"

class UiImageAfterEffect : public Component {
 public:
  Ref<Graphic> gr;
  FIELDS(gr)
};
