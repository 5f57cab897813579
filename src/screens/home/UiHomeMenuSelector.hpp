#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "foundation/SingletonMono.hpp"

ENUM(MenuType, std::int32_t, PremiumPass, Bag, Home, Shop, Event, End)

// The bar at the bottom of the home screen, by which the player changes between its tabs.
class UiHomeMenuSelector : public SingletonMono<UiHomeMenuSelector> {
 public:
  Property<MenuType> CurrentMenu{MenuType::Home};
  void OnMenuItemSelected(MenuType menu) { CurrentMenu = menu; }

  // To where the shop sells gold, or gems.
  void OnGold() { OnMenuItemSelected(MenuType::Shop); }
  void OnGem() { OnMenuItemSelected(MenuType::Shop); }
};
