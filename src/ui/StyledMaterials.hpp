#pragma once

#include <string>
#include <vector>

#include "engine/ui/Label.hpp"

// The outline and the drop shadow of a text.
struct TextStyle {
  bool useOutline = true;
  float outLineThickness = 0;
  Color outlineColor{1, 1, 1, 1};
  bool useUnderLay = true;
  float underLayDilate = 0;
  Color underlayColor{1, 1, 1, 1};
  float underLayOffsetX = 0;
  float underLayOffsetY = 0;
  FIELDS(useOutline, outLineThickness, outlineColor, useUnderLay, underLayDilate, underlayColor, underLayOffsetX,
         underLayOffsetY)

  void ApplyTo(Material& material) const;
};

// One material for all labels of the same look.
class UiStyledMaterialPool {
 public:
  struct MaterailInfo {
    std::string materialName;
    TextStyle Style;

    std::string ToString() const;
    // Parts of the style that are switched off aren't compared, except the colour and offsets of the drop shadow.
    friend bool operator==(const MaterailInfo& a, const MaterailInfo& b);
  };

  static Ptr<Material> Create(const Ptr<Material>& source, const TextStyle& style);
  static void ClearPool();
};

// Gives the label of its own object an outline and a drop shadow, or takes those of its material away.
class UiStyledMaterialPreset : public Component {
 public:
  TextStyle Style;
  bool usePool = true;  // false: the label gets a material of its own
  FIELDS(Style, usePool)
  void OnStart() override;
};

// The same for a label that shares its look with no other, from the first moment on. Its letters keep their weight.
class StyledMaterialPreset : public Component {
 public:
  TextStyle Style;
  FIELDS(Style)
  void OnWake() override;
};
