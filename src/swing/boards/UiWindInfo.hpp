#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// Tells how much of the wind the next shot will feel: less with a ball and a club that resist it.
class UiWindInfo : public Component {
 public:
  Ref<Label> windText;
  Ref<Label> registanceText;
  Ref<SceneObject> registanceObj;  // on show while anything resists, in the place of the caption
  Ref<SceneObject> caption;
  Ref<RawImage> windTexture;
  Ref<Image> windLevelIcon;
  SpriteAtlas atlas;
  FIELDS(windText, registanceText, registanceObj, caption, windTexture, windLevelIcon, atlas)

  void UpdateWindText(float windPower, float clubFittingOptionWindResistance);
  void UpdateDecreaseRatio(int registanceValue);  // of the ball, in percent

  float WindPower() const { return _windPower; }
  float GetCalculatedWind() const { return _windPower * (1 - totalResistance() * 0.01f); }
  Signal<float, float> WhenWindDataChanged;  // what is felt, and the resistance in percent
  const Ptr<Texture>& RenderTexture() const { return windTexture->Texture; }

  static int GetPercentIndex(float percent);
  static Color GetLevelColor(int level);

 private:
  float totalResistance() const { return _clubResistance + static_cast<float>(_ballResistance); }
  void show();

  float _windPower = 0;
  float _clubResistance = 0;
  int _ballResistance = 0;
};
