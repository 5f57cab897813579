#pragma once

#include <string>
#include <string_view>

#include "engine/Maybe.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/physics/Material.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScrollView.hpp"

// Between the world and the screen, as the camera of the UI sees them.
namespace Vector3Extention {
Vector3 WorldToScreenPoint(Vector3 point);
Vector3 ScreenToWorldPoint(Vector3 point);
Vector2 WorldToScreenPoint(Vector2 point);
Vector2 ScreenToWorldPoint(Vector2 point);
// "1.0,2.5,3.0"
std::string ToStringNobracket(Vector3 point, std::string_view format);
template <class Detail>
const Detail& CheckSafeData(const Maybe<Detail>& detail) {
  return detail.OrEmpty();
}
}  // namespace Vector3Extention

namespace RectTransformExtension {
// Makes an object as large as its parent.
void StrechAllAnchorCenter(Ref<RectTransform> rect);
// Distances inward from the parent's edges.
void SetLeft(RectTransform& rect, float left);
void SetRight(RectTransform& rect, float right);
void SetTop(RectTransform& rect, float top);
void SetBottom(RectTransform& rect, float bottom);
}  // namespace RectTransformExtension

namespace UIExtensions {
// The box around a rectangle, in the axes of another one.
Bounds TransformBoundsTo(Ref<RectTransform> source, const SceneObject& target);
// A distance as a share of what the view hides along an axis: 0 x, 1 y, 2 z.
float NormalizeScrollDistance(const ScrollView& scrollView, int axis, float distance);
void ScrollToCeneterVertical(ScrollView& scrollView, const RectTransform& target);
void ScrollToCeneterHorizontal(ScrollView& scrollView, const RectTransform& target);
}  // namespace UIExtensions

namespace TextExtension {
// Ends with "..." what the label has no room for.
void SetTextWithEllipsis(Label& label, std::string value);
}  // namespace TextExtension

namespace SceneObjectExtension {
// "Canvas/Panel/Button"
std::string GetFullName(const SceneObject& object);
// Materials name their shader, so those from a bundle need no linking to the shaders of the program.
inline void LinkShaders(const SceneObject&) {}
inline void LinkShaders(const Ptr<Material>&) {}
}  // namespace SceneObjectExtension

// A reference can point to nothing, to an object, or to one that was destroyed.
namespace EngineObjectExtensions {
inline bool IsNull(const AnyRef& object) { return !object.WasSet(); }
inline bool IsAssigned(const AnyRef& object) { return bool(object); }
inline bool IsFakeNull(const AnyRef& object) { return object.WasSet() && !object; }
}  // namespace EngineObjectExtensions
