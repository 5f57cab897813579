#pragma once

#include "foundation/SingletonMono.hpp"

// Tells where the match is played.
class UiInGameCourseInfo : public SingletonMono<UiInGameCourseInfo> {
 public:
  void CheckLoadingText() {}
};
