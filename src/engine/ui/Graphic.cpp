/*
 * Gives drawable widgets their material, shared or copied for one alone, their fill and size, and
 * a description in words.
 */
#include "engine/ui/Graphic.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/Material.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Texture.hpp"
#include "engine/ui/UiEffect.hpp"

COMPONENT(Image)
COMPONENT(RawImage)
COMPONENT(UiEffect)

RectTransform& Widget::Rect() const { return RectTransform::Of(*this); }

void Graphic::SetMaterial(Ptr<Material> material) {
  _material = std::move(material);
  _ownsMaterial = false;
}

Material& Graphic::OwnMaterial() {
  // The exchange lets the first call copy; later ones return that copy until SetMaterial clears
  // the flag. Without a material the copy is a default one.
  if (!std::exchange(_ownsMaterial, true)) _material = Ptr<Material>::Make(_material ? *_material : Material());
  return *_material;
}

void Image::SetFill(float share) { _fill = Math::Clamp01(share); }

void Image::SetNativeSize() { Rect().SetSize(Shown().Size); }

std::string Image::Describe() const {
  std::string text = Shown() ? "image " + Shown().Name : "";
  // A sprite named coin at a fill of 0.5 gives "image coin 50%"; a full one has no share.
  if (_fill < 1) text += (text.empty() ? "" : " ") + ToText(_fill * 100, "0") + "%";
  return text;
}

std::string RawImage::Describe() const { return Texture ? "picture " + Texture->Name : ""; }
