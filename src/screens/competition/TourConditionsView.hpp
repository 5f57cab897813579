#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace golf {
struct TbTour;
}

// What a tour is played under: its tee, its wind and the speed of its gauge.
class TourConditionsView : public Component {
 public:
  Ref<Image> teeIcon;
  Ref<Label> teeText;  // "0"
  Ref<Image> windIcon;
  Ref<Label> windText;  // from "0" to "1"
  Ref<Image> arrowIcon;
  Ref<Label> arrowText;  // "0"
  FIELDS(teeIcon, teeText, windIcon, windText, arrowIcon, arrowText)

  void SetRuleInfo(const golf::TbTour& tour);
};
