#pragma once

#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/SceneObject.hpp"

// A page of the shop: its groups, one below the other. Each is made from the template of its path.
class UiShopContentsScroller : public Component {
 public:
  ENUM_MEMBER(ShopContentsType, std::int32_t, BALL, GEM, COIN, NONE)

  std::vector<std::string> templatePaths;
  FIELDS(templatePaths)

  // To where balls, gems or gold are sold; to the top for anything else.
  void SnapToByType(ShopContentsType type);
  void SnapToTop();
  // Until it is the first thing to be seen. Nothing without a window: there everything is in sight.
  void ScrollToTargetTransform(const SceneObject& target);

  void OnWake() override;
  void OnDisable() override { SnapToTop(); }  // the next visit begins there
};
