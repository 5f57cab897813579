#pragma once

#include "engine/ui/Label.hpp"

// Tells players in Korea what they have to know before they buy. Others don't see it.
class ShopNotiElementView : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)

  static bool IsForPlayer();
  void OnWake() override { SetActive(IsForPlayer()); }
};
