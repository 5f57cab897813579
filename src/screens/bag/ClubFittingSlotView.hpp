#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "screens/bag/ItemClub.hpp"

// A place of a club for an option that fitting gives it.
class ClubFittingSlotView : public Component {
 public:
  Ref<Image> starImage;
  Ref<Label> text;
  Ref<Image> gageImage;            // how good the option is, among all of its kind
  Ref<SceneObject> specialObject;  // shown when one of the best options comes
  FIELDS(starImage, text, gageImage, specialObject)

  // Without an option the slot is empty, or closed for a club that can't be fitted. An option that has
  // just come takes some seconds to fill its gauge.
  void Show(const ItemClub& club, const ItemClub::ClubFittingOption* option, float seconds = 0);
  void Empty(float seconds);

  static void ShowText(Label& label, const ItemClub& club, const ItemClub::ClubFittingOption* option);
  void OnDestroyed() override { _filling.Kill(); }

 private:
  void fillTo(float share, float seconds);
  Tween _filling;
};
