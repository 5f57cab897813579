#pragma once

#include "engine/ui/Label.hpp"

// What players in Korea have to be told before they buy. Others don't see it.
class ShopNotiElementView : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)

  static bool IsForPlayer();
  void OnWake() override { SetActive(IsForPlayer()); }
};
