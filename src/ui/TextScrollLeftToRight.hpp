#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/Label.hpp"

// Moves a one-line text that is longer than its box to its end, and back if it is told so, again and again.
class TextScrollLeftToRight : public Component {
 public:
  Ref<Label> scrollText;
  float scrollTime = 10;
  float startOffsetX = 0;
  float adjustWidth = 0;  // how much of the box doesn't count
  bool right = false;     // back again
  float runWidth = 3;     // a text that is only this much longer stays
  FIELDS(scrollText, scrollTime, startOffsetX, adjustWidth, right, runWidth)

  void RunText();

  void OnEnable() override { reset(); }
  void OnStart() override { reset(); }
  void OnFrame() override;

 private:
  void reset();

  bool _isRun = false;
  float _elapsed = 0;
  float _width = 0;
  Tween _sequence;
};
