#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace golf {
struct TbTour;
}

// Shows under which conditions a tour is played: its tee, its wind and the speed of its gauge.
class TourConditionsView : public Component {
 public:
  Ref<Image> teeIcon;
  Ref<Label> teeText;  // the parameter "0" is the tee
  Ref<Image> windIcon;
  Ref<Label> windText;  // the parameters "0" and "1" are the least and the strongest wind
  Ref<Image> arrowIcon;
  Ref<Label> arrowText;  // the parameter "0" is the speed
  FIELDS(teeIcon, teeText, windIcon, windText, arrowIcon, arrowText)

  void SetRuleInfo(const golf::TbTour& tour);
};
