/*
 * Helpers for coordinates, rectangles, scroll views, labels and object names. The point
 * conversions go through the UIManager's camera, so they need its instance. The scroll functions
 * measure content and target in the view window's own axes, turn the distance between the middles
 * into a share of the hidden length, and set the scroll position from that.
 */
#include "ui/UiExtensions.hpp"

#include <stdexcept>

#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "ui/UIManager.hpp"

// --- Vector3Extention

Vector3 Vector3Extention::WorldToScreenPoint(Vector3 point) {
  return UIManager::Instance()->UiCamera()->WorldToScreenPoint(point);
}
Vector3 Vector3Extention::ScreenToWorldPoint(Vector3 point) {
  return UIManager::Instance()->UiCamera()->ScreenToWorldPoint(point);
}
Vector2 Vector3Extention::WorldToScreenPoint(Vector2 point) {
  const Vector3 result = WorldToScreenPoint(Vector3{point.x, point.y, 0});
  return {result.x, result.y};
}
Vector2 Vector3Extention::ScreenToWorldPoint(Vector2 point) {
  const Vector3 result = ScreenToWorldPoint(Vector3{point.x, point.y, 0});
  return {result.x, result.y};
}
std::string Vector3Extention::ToStringNobracket(Vector3 point, std::string_view format) {
  return ToText(point.x, format) + "," + ToText(point.y, format) + "," + ToText(point.z, format);
}

// --- RectTransformExtension

void RectTransformExtension::StrechAllAnchorCenter(Ref<RectTransform> rect) {
  if (!rect) return;
  rect->SetPivot({0.5f, 0.5f});
  rect->SetAnchors({0, 0}, {1, 1});
  // Offsets count from the anchors. With these at the parent's corners, zero offsets give the
  // parent's size.
  rect->SetOffsets({0, 0}, {0, 0});
  rect->Object().SetLocalScale(Vector3::One());
}
void RectTransformExtension::SetLeft(RectTransform& rect, float left) {
  rect.SetOffsets({left, rect.OffsetMin().y}, rect.OffsetMax());
}
void RectTransformExtension::SetBottom(RectTransform& rect, float bottom) {
  rect.SetOffsets({rect.OffsetMin().x, bottom}, rect.OffsetMax());
}
void RectTransformExtension::SetRight(RectTransform& rect, float right) {
  // OffsetMax grows to the right and upwards, so an inward distance is negated here and in SetTop:
  // 10 becomes -10.
  rect.SetOffsets(rect.OffsetMin(), {-right, rect.OffsetMax().y});
}
void RectTransformExtension::SetTop(RectTransform& rect, float top) {
  rect.SetOffsets(rect.OffsetMin(), {rect.OffsetMax().x, -top});
}

// --- UIExtensions

static float along(Vector3 point, int axis) {
  if (axis < 0 || axis > 2) throw std::out_of_range("Invalid Vector3 index!");
  return axis == 0 ? point.x : axis == 1 ? point.y : point.z;
}

Bounds UIExtensions::TransformBoundsTo(Ref<RectTransform> source, const SceneObject& target) {
  if (!source) return {};
  const auto corners = source->Corners();
  // Starts as an empty box on the first corner; starting from the origin would wrongly include
  // that point.
  Bounds box{target.ToLocal(corners[0]), {}};
  for (const Vector3 corner : corners) box.Encapsulate(target.ToLocal(corner));
  return box;
}

float UIExtensions::NormalizeScrollDistance(const ScrollView& scrollView, int axis, float distance) {
  const RectTransform& window = scrollView.Window();
  const Vector2 size = window.Size();
  const Bounds content = TransformBoundsTo(scrollView.Content, window.Object());
  const float hidden = along(content.Size(), axis) - along({size.x, size.y, 0}, axis);
  // Content of 1000 in a window of 400 hides 600, so a distance of 150 is a share of 0.25. When
  // nothing is hidden, 0 avoids a division by zero.
  return hidden != 0 ? distance / hidden : 0;
}

// The position at which the target's middle stands in the middle of the view.
static float centered(const ScrollView& scrollView, const RectTransform& target, int axis, float position) {
  const RectTransform& window = scrollView.Window();
  const Vector2 size = window.Size(), pivot = window.Pivot();
  // Local coordinates start at the pivot: with pivot y 1 and height 400, the middle lies at -200.
  const Vector3 middle{(0.5f - pivot.x) * size.x, (0.5f - pivot.y) * size.y, 0};
  const Bounds box = UIExtensions::TransformBoundsTo(*target.Object().Get<RectTransform>(), window.Object());
  const float offset = along(middle, axis) - along(box.Center, axis);
  // With that middle, a target at -500 is 300 away. If 600 is hidden, position 1 becomes 1 - 0.5 =
  // 0.5. Clamping stops at the ends of the content for targets near them.
  return Math::Clamp01(position - UIExtensions::NormalizeScrollDistance(scrollView, axis, offset));
}

void UIExtensions::ScrollToCeneterVertical(ScrollView& scrollView, const RectTransform& target) {
  scrollView.SetVerticalPosition(centered(scrollView, target, 1, scrollView.VerticalPosition()));
}
void UIExtensions::ScrollToCeneterHorizontal(ScrollView& scrollView, const RectTransform& target) {
  scrollView.SetHorizontalPosition(centered(scrollView, target, 0, scrollView.HorizontalPosition()));
}

// --- Others

void TextExtension::SetTextWithEllipsis(Label& label, std::string value) {
  // The whole text has to be set first, since the width and the count of visible characters are
  // measured on the label.
  label.SetText(value);
  if (label.PreferredWidth() <= label.Rect().Size().x) return;  // tags take no room
  std::size_t kept = 0;
  // One visible character is given up for the dots.
  for (int left = label.VisibleCharacters() - 1; left > 0;) {
    const std::size_t end = EndOfCharacter(value, kept);
    left -= value[kept] == '<' ? 1 : int(TextLength(std::string_view(value).substr(kept, end - kept)));
    // A character that needs more than what is left is dropped whole, so the cut never falls
    // inside it.
    if (left >= 0) kept = end;
  }
  label.SetText(value.substr(0, kept) + "...");
}

std::string SceneObjectExtension::GetFullName(const SceneObject& object) {
  // Climbs to the root first, so names are joined from the top down.
  return object.Parent() != nullptr ? GetFullName(*object.Parent()) + "/" + object.Name() : object.Name();
}
