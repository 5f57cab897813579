#pragma once

#include "engine/ui/Widget.hpp"

// What an object asks of the layout that it stands in. Negative sizes ask for nothing.
class LayoutElement : public Widget {
 public:
  virtual float PreferredWidth() const { return _preferredWidth; }
  virtual float PreferredHeight() const { return _preferredHeight; }
  // The highest one counts; one below 0 isn't asked.
  virtual int Priority() const { return _priority; }
  void SetPreferredSize(float width, float height) { _preferredWidth = width, _preferredHeight = height; }
  void SetPriority(int priority) { _priority = priority; }

  FIELDS(_preferredWidth, _preferredHeight, _priority)

 private:
  float _preferredWidth = -1;
  float _preferredHeight = -1;
  int _priority = 1;
};

// Arranges the children of its object: in a row, a column or a grid.
class LayoutGroup : public Widget {
 public:
  float Spacing = 0;
  Vector2 CellSize{100, 100};
  FIELDS(Spacing, CellSize)
};

namespace Layout {
// What an object's elements and label ask for; 0 when nothing does.
float PreferredWidth(const SceneObject& object);
float PreferredHeight(const SceneObject& object);

// Arranges everything below again, now. Nothing is drawn here, so it is only counted.
void Rebuild(SceneObject& object);
int Rebuilds();
}  // namespace Layout
