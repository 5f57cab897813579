#pragma once

#include "engine/Component.hpp"
#include "foundation/SingletonMono.hpp"

// The canvas that is drawn last, and what moves there.
class UiLastRenderCanvas : public SingletonMono<UiLastRenderCanvas> {};
class UiMoveToLastCanvas : public Component {
 public:
  void OnStart() override;
};
