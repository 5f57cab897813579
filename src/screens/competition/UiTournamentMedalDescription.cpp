/*
 * Places a short text about a medal next to it, inside the page, and lets it grow into view.
 */
#include "screens/competition/UiTournamentMedalDescription.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "screens/competition/UiProfileTournamentView.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiTournamentMedalDescription, "Popup/MedalDescription")

void UiTournamentMedalDescription::Initialize(const PinewickCommon::TournamentHistory& history, SceneObject& medal) {
  if (Touches::All().size() > 1) return;
  SetActive(true);
  Object().SetIndex(-1);
  // The text stands below its medal, or above a medal at the lower edge, as far as there is room to both sides.
  const Vector2 size = RectTransform::Of(*this).Size(), page = RectTransform::Of(*Object().Parent()).Size();
  // On a page 1000 wide, a text 400 wide may move 300 to either side; one wider than the page
  // stays centred.
  const float room = std::max(page.x - size.x, 0.0f) / 2;
  const Vector3 place = Object().Parent()->ToLocal(medal.Position());
  const float apart = (size.y + RectTransform::Of(medal).Size().y) / 2;
  // With a page 800 high, a text of 100 and a medal of 60 at -300, the lower edge would be -430,
  // below -400, so the text goes up to -220.
  const bool isLow = place.y - apart - size.y / 2 < -page.y / 2;
  Object().SetLocalPosition(
      {std::clamp(place.x, -room, room), isLow ? place.y + apart : place.y - apart, Object().LocalPosition().z});
  text->SetText(FormatText("{0}\n{1}", tblStringEx::GetTournamentName(history.SeasonNo),
                           UiProfileTournamentView::RecordText(history)));
  Object().SetLocalScale(Vector3());
  _growth = ScaleTo(Object(), Vector3::One(), 0.3f);
}
