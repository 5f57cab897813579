/*
 * Draws one group of clubs: a title, an info bubble that explains the type, and a card for each
 * club. SetModel can be called again with another group, and the cards made before are reused. The
 * bubbles share one reference to the last one opened, through which opening one closes another.
 */
#include "screens/bag/ClubTypeGroupView.hpp"

#include <cmath>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/ui/Canvas.hpp"

COMPONENT(ClubTypeInfoBubbleView)
COMPONENT(ClubTypeGroupView, "Bag/ClubTypeGroup")

// --- What they are for

static std::string descriptionOf(PinewickRTNetClass::CLUB_TYPE type) {
  using enum PinewickRTNetClass::CLUB_TYPE;
  switch (type) {
    case TYPE_1W:
      return "CLUB_BAG_DRIVER_DESC";
    case TYPE_2W:
      return "CLUB_BAG_WOOD_DESC";
    case TYPE_3I:
      return "CLUB_BAG_LONG_IRON_DESC";
    case TYPE_5I:
      return "CLUB_BAG_SHORT_IRON_DESC";
    case TYPE_6I:
      return "CLUB_BAG_ROUGH_IRON_DESC";
    case TYPE_PW:
      return "CLUB_BAG_WEDGE_DESC";
    case TYPE_SW:
      return "CLUB_BAG_SAND_WEDGE_DESC";
    case TYPE_LP:
      return "CLUB_BAG_PUTTER_DESC";
    default:
      return "";
  }
}

void ClubTypeInfoBubbleView::OnWake() {
  BubbleOff();
  Listen(infoButton->Clicked, [this] { show(!textObject->IsActiveSelf()); });
}

static PerRuntime<Ref<ClubTypeInfoBubbleView>> opened;  // one at a time

// Opens or closes the bubble. It stands above the button, or below it where there is no room above.
void ClubTypeInfoBubbleView::show(bool isOpen) {
  // The reference isn't cleared on closing, so this may close a bubble that is closed already,
  // which changes nothing.
  if (isOpen && *opened) (*opened)->BubbleOff();
  textObject->SetActive(isOpen);
  descriptText->SetActive(isOpen);
  if (!isOpen) return;
  opened = Ref<ClubTypeInfoBubbleView>(*this);
  constexpr float neededRoom = 200;
  // The distance from this object up to the top edge, with heights counted from the middle of the
  // canvas.
  const float room = Canvas::SizeFor(Object()).y / 2 - Object().Position().y;
  Vector3 place = textObject->LocalPosition();
  // Only the sign of the offset changes, so repeated openings don't move the bubble away. With a
  // room of 150, 150 - 200 is negative and an offset of 120 becomes -120; with a room of 300 it is
  // 120 again.
  place.y = std::copysign(place.y, room - neededRoom);
  textObject->SetLocalPosition(place);
}

void ClubTypeInfoBubbleView::OnFrame() {
  // Stores the new height and gets that of the last frame. A move of more than 0.5 within one
  // frame closes the bubble; a slower one leaves it open.
  const float height = std::exchange(_height, Object().Position().y);
  if (std::abs(height - _height) > 0.5f) BubbleOff();
}

void ClubTypeInfoBubbleView::OnDisable() {
  if (textObject && descriptText) BubbleOff();  // the bubble may be gone already, with the whole screen
}

void ClubTypeInfoBubbleView::SetClubType(PinewickRTNetClass::CLUB_TYPE type) {
  const std::string description = descriptionOf(type);
  // A type without a description gets no button, so an empty bubble can't be opened.
  infoButton->SetActive(!description.empty());
  descriptText->SetTerm(description);
}

// --- The clubs

void ClubTypeGroupView::SetModel(const Ptr<ClubTypeGroupModel>& group) {
  titleText->SetTerm(group->TitleString());
  bubbleView->SetClubType(group->ClubType());
  std::size_t place = 0;
  for (const auto& [index, club] : group->ClubDictionary()) {
    // A card is made only when all earlier ones are in use. After a group of six, a group of four
    // fills the first four, and the last loop hides the other two.
    if (place == _cards.size()) _cards.push_back(card.Make(grid.Get()));
    _cards[place++]->SetModel(club);
  }
  for (std::size_t i = 0; i < _cards.size(); ++i) _cards[i]->SetActive(i < place);
}
