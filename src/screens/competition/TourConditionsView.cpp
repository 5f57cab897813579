/*
 * Fills three pairs of label and picture from one row of the tour table.
 */
#include "screens/competition/TourConditionsView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "tables/lookups/TbTourEx.hpp"

COMPONENT(TourConditionsView, "Home/TourConditions")

void TourConditionsView::SetRuleInfo(const golf::TbTour& tour) {
  CommonResourceContainer& pictures = *CommonResourceContainer::Instance();
  // A tee without a text gives an empty parameter.
  teeText->SetParameter("0", TbTourEx::GetTeeStringByIdx(tour).OrEmpty());
  teeIcon->Sprite = pictures.GetTeeInfoIcon(tour.TeeIdX);
  windText->SetParameter("0", FormatText("{0}", tour.WindSpeedMin), false);
  windText->SetParameter("1", FormatText("{0}", tour.WindSpeedMax));
  // The wind picture is the one for 0 whatever the tour's wind is; only the two numbers tell tours
  // apart.
  windIcon->Sprite = pictures.GetWindIcon(0);
  arrowText->SetParameter("0", tour.ArrowSpeedConst);
  arrowIcon->Sprite = pictures.GetArrowRotateIcon(tour.ArrowSpeedConst);
}
