/*
 * Writes outline and drop shadow settings into text materials and lets labels of the same look
 * share one. UiStyledMaterialPreset asks the pool for a styled copy of the label's shared
 * material, or changes the label's own one when the pool is switched off; StyledMaterialPreset
 * works on the label's own one. The pool is a global that is emptied when WhenRestartIOSApp fires
 * and reset when the runtime ends.
 */
#include "ui/StyledMaterials.hpp"

#include <unordered_map>

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/physics/Material.hpp"
#include "foundation/CommonExtention.hpp"
#include "gameclient/StormleaUtil.hpp"

COMPONENT(UiStyledMaterialPreset)
COMPONENT(StyledMaterialPreset)

namespace {

// Grouped by the name of the source material, so a lookup compares styles only within one name.
struct Pool {
  std::unordered_multimap<std::string, std::pair<UiStyledMaterialPool::MaterailInfo, Ptr<Material>>> Materials;
  Subscription Restart;
};
Pool pool;

bool sameColor(Color a, Color b) {
  const float r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b, alpha = a.a - b.a;
  // Compares the squared distance with about 1e-10. One channel off by 0.000005 gives 2.5e-11 and
  // counts as equal; a step of 1/255 gives about 1.5e-5 and doesn't.
  return ((r * r + g * g) + blue * blue) + alpha * alpha < 9.99999944e-11f;
}

}  // namespace

void TextStyle::ApplyTo(Material& material) const {
  // Written even when the outline is off, because the material may already carry one that has to
  // go. The shadow is switched off in the same way below, with -1.
  material.Floats["_OutlineWidth"] = useOutline ? outLineThickness : 0;
  if (useOutline) {
    material.Floats["_FaceDilate"] = outLineThickness;
    material.Colors["_OutlineColor"] = outlineColor;
  }
  material.Floats["_UnderlayDilate"] = useUnderLay ? underLayDilate : -1;
  if (useUnderLay) {
    material.Floats["_UnderlayOffsetX"] = underLayOffsetX;
    material.Floats["_UnderlayOffsetY"] = underLayOffsetY;
    material.Colors["_UnderlayColor"] = underlayColor;
  }
}

bool operator==(const UiStyledMaterialPool::MaterailInfo& a, const UiStyledMaterialPool::MaterailInfo& b) {
  const TextStyle &x = a.Style, &y = b.Style;
  if (a.materialName != b.materialName || x.useOutline != y.useOutline) return false;
  if (x.useOutline && (x.outLineThickness != y.outLineThickness || !sameColor(x.outlineColor, y.outlineColor))) {
    return false;
  }
  return x.useUnderLay == y.useUnderLay && x.underLayDilate == y.underLayDilate &&
         sameColor(x.underlayColor, y.underlayColor) && x.underLayOffsetX == y.underLayOffsetX &&
         x.underLayOffsetY == y.underLayOffsetY;
}

std::string UiStyledMaterialPool::MaterailInfo::ToString() const {
  return FormatText(
      "{0}\nuseOutline {1} outLineThickness {2} outlineColor {3}\n"
      "useUnderLay {4} underLayDilate {5} underlayColor {6} underLayOffsetX {7} underLayOffsetY {8}",
      materialName, Style.useOutline, Style.outLineThickness, ToString255(Style.outlineColor), Style.useUnderLay,
      Style.underLayDilate, ToString255(Style.underlayColor), Style.underLayOffsetX, Style.underLayOffsetY);
}

Ptr<Material> UiStyledMaterialPool::Create(const Ptr<Material>& source, const TextStyle& style) {
  // The first use subscribes. ClearPool leaves Restart in place, so there is no second
  // subscription, while the reset at the end of the runtime lets a later use subscribe again.
  if (!pool.Restart) {
    pool.Restart = StormleaUtil::WhenRestartIOSApp.Subscribe(ClearPool);
    Runtime::AtEnd([] { pool = {}; });
  }
  // Sources are told apart by name alone: two materials of the same name and style get the copy
  // made from the first.
  const MaterailInfo info{source ? source->Name : "", style};
  const auto [first, last] = pool.Materials.equal_range(info.materialName);
  for (auto known = first; known != last; ++known) {
    if (known->second.first == info) return known->second.second;
  }
  const auto material = Ptr<Material>::Make(source ? *source : Material());
  style.ApplyTo(*material);
  pool.Materials.emplace(info.materialName, std::pair(info, material));
  return material;
}

void UiStyledMaterialPool::ClearPool() { pool.Materials.clear(); }

void UiStyledMaterialPreset::OnStart() {
  const Ref<Label> text = Object().Get<Label>();
  if (!text) return;
  if (usePool) {
    text->SetMaterial(UiStyledMaterialPool::Create(text->SharedMaterial(), Style));
  } else {
    Style.ApplyTo(text->OwnMaterial());
  }
}

void StyledMaterialPreset::OnWake() {
  const Ref<Label> text = Object().Get<Label>();
  if (!text) return;
  Material& material = text->OwnMaterial();
  // Read before ApplyTo, which overwrites it when the outline is on. With a weight of 0.1 and a
  // thickness of 0.3, the outline becomes 0.3 wide and the weight goes back to 0.1.
  const float weight = material.Float("_FaceDilate");
  Style.ApplyTo(material);
  material.Floats["_FaceDilate"] = weight;
}
