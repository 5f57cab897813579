/*
 * Declares the single touch mask, which hides its mask object on waking until ShowMask turns it
 * on.
 */
#pragma once

#include "engine/Fields.hpp"
#include "foundation/SingletonMono.hpp"

// Blocks the whole screen.
class UiCommonTouchMask : public SingletonMono<UiCommonTouchMask> {
 public:
  Ref<SceneObject> maskObject;
  FIELDS(maskObject)
  void ShowMask(bool show);
  void OnWake() override { maskObject->SetActive(false); }
};
