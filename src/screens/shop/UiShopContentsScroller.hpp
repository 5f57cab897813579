#pragma once

#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/SceneObject.hpp"

// A page of the shop: its groups, one below the other. Each group is made from the template with its path.
class UiShopContentsScroller : public Component {
 public:
  ENUM_MEMBER(ShopContentsType, std::int32_t, BALL, GEM, COIN, NONE)

  std::vector<std::string> templatePaths;
  FIELDS(templatePaths)

  // Scrolls to where balls, gems or gold are sold; to the top for anything else.
  void SnapToByType(ShopContentsType type);
  void SnapToTop();
  // Scrolls until the target is the first thing in sight. Does nothing without a window: there everything is seen.
  void ScrollToTargetTransform(const SceneObject& target);

  void OnWake() override;
  void OnDisable() override { SnapToTop(); }  // the next visit begins at the top
};
