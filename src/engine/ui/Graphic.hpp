#pragma once

#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/ui/Widget.hpp"

struct Material;

// What is drawn: a picture or a text.
class Graphic : public Widget {
 public:
  ::Color Color{1, 1, 1, 1};
  bool TakesTouches = true;

  float Alpha() const { return Color.a; }
  void SetAlpha(float alpha) { Color.a = alpha; }

  // Several graphics may share a material. OwnMaterial makes a copy for this one alone.
  const Ptr<Material>& SharedMaterial() const { return _material; }
  void SetMaterial(Ptr<Material> material);
  Material& OwnMaterial();

  FIELDS(Color, TakesTouches, _material)

 private:
  Ptr<Material> _material;
  bool _ownsMaterial = false;
};
