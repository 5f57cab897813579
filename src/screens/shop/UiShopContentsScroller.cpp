/*
 * Builds a page of the shop by copying its templates under itself when it wakes, and scrolls it to
 * a group or an object. The scroll position is a share of the hidden height, with 1 at the top.
 */
#include "screens/shop/UiShopContentsScroller.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScrollView.hpp"
#include "screens/shop/ShopBallGroupView.hpp"
#include "screens/shop/ShopCurrencyGroups.hpp"

COMPONENT(UiShopContentsScroller)

void UiShopContentsScroller::OnWake() {
  for (const std::string& path : templatePaths) {
    // A path without a template is skipped, and the page goes without that group.
    if (const Ref<SceneObject> original = Templates::Find(path)) Copy(*original, &Object());
  }
}

void UiShopContentsScroller::SnapToByType(ShopContentsType type) {
  const auto to = [this](const auto& group) { group ? ScrollToTargetTransform(group->Object()) : SnapToTop(); };
  switch (type) {
    case ShopContentsType::BALL:
      return to(Object().First<ShopBallGroupView>());
    case ShopContentsType::GEM:
      return to(Object().First<ShopGemGroupView>());
    case ShopContentsType::COIN:
      return to(Object().First<ShopGoldGroupView>());
    default:
      return SnapToTop();
  }
}

void UiShopContentsScroller::SnapToTop() {
  const Ref<ScrollView> view = Object().Get<ScrollView>();
  if (!view) return;
  // Stops a glide that is still running, which would carry the page off again.
  view->Velocity = {};
  view->SetVerticalPosition(1);
}

void UiShopContentsScroller::ScrollToTargetTransform(const SceneObject& target) {
  const Ref<ScrollView> view = Object().Get<ScrollView>();
  const float hidden = view ? view->HiddenSize().y : 0;
  if (hidden <= 0) return;
  const auto top = [this](const SceneObject& object) {
    return Object().ToLocal(RectTransform::Of(const_cast<SceneObject&>(object)).Corners()[1]).y;
  };
  // With 1000 hidden, position 1 and a target 250 below the upper edge of the window, this gives 1
  // - 250 / 1000 = 0.75.
  view->SetVerticalPosition(view->VerticalPosition() - (top(Object()) - top(target)) / hidden);
}
