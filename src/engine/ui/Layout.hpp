#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/Widget.hpp"

class Image;

// What an object asks of the layout that it stands in. Negative sizes ask for nothing.
class LayoutElement : public Widget {
 public:
  virtual float PreferredWidth() const { return _preferredWidth; }
  virtual float PreferredHeight() const { return _preferredHeight; }
  // The highest one counts; one below 0 isn't asked.
  virtual int Priority() const { return _priority; }
  void SetPreferredSize(float width, float height) { _preferredWidth = width, _preferredHeight = height; }

  FIELDS(_preferredWidth, _preferredHeight, _priority)

 private:
  float _preferredWidth = -1;
  float _preferredHeight = -1;
  int _priority = 1;
};

// What stands on its object is placed on a wide tablet as it is on an upright screen: there is room below.
class UprightOnTablets : public Component {};

// Places its object anew when the screen is turned.
class PlaceByShape : public Component {
 public:
  std::string Upright, Wide, Tablet;
  FIELDS(Upright, Wide, Tablet)

  void OnWake() override { apply(); }
  void OnEnable() override { apply(); }  // the screen may have been turned meanwhile
  void OnFrame() override { apply(); }
  void PlaceAgain() { _screen = {}, _shown.clear(), apply(); }

 private:
  void apply();
  Vector2 _screen;
  std::string PlaceByShape::*_words = &PlaceByShape::Upright;  // that count on this screen
  std::string _shown;
};

namespace Layout {
// What an object's elements and label ask for; 0 when nothing does.
float PreferredWidth(const SceneObject& object);
float PreferredHeight(const SceneObject& object);

// Places an object on its parent, as a template says it: a side or corner with the distances from there, and the size.
// 0 is as large as the parent, less the distance on both sides. Or else the distances from all four sides:
//
//   place: top left 12 12 160 52
//   place: bottom 0 0 0 92
//   place: fill 0 80 0 92        left, top, right, bottom; in the middle: width, top, bottom
//   place: column 2 5            the second of five side by side
//   place: cell 4 3 90           the fourth in rows of three that are 90 high
//
// What follows a | counts while the screen is wider than high, and what follows another one only on a tablet, which is
// nearly as high as wide. False for other words.
bool Place(SceneObject& object, std::string_view words);

// An image that is drawn as a gauge: one that isn't full, or is called one.
bool IsGauge(const Image& image);

// Counts that somebody wants everything below arranged again: the code that draws arranges all in every frame anyway.
void Rebuild(SceneObject& object);
int Rebuilds();

// Finds room for everything on the canvases that nobody has placed, so that any screen can be seen and used:
//
// - What stands on a canvas is a column in its middle. Buttons share a row where they fit, several objects of one name
//   or component become cards. Lists take the room that is left; without one the last buttons go to the bottom, and the
//   course can be seen between.
// - What doesn't fit is squeezed by up to a fifth, and then scrolls.
// - What somebody has placed keeps its place and size, and what stands on it is arranged there.
// - What has a LayoutElement with a height is a tile of that size, with its own things placed on it. A width alone says
//   how wide a card must be. Rows of cards or tiles are equally full: four and four, not five and three.
// - Objects whose names end in Popup or Dialog stand in the middle of the screen, or where they were placed, over
//   everything else. They have a card, unless they fill the screen.
// - A button on them that is called "close…" and says nothing is the cross in their corner.
//
// Only who draws asks for it: without a window nothing has a room.
void Arrange();
const Signal<>& WhenArranged();  // before it is drawn

// The popups on show, from back to front. Nothing behind them can be touched.
const std::vector<Ref<SceneObject>>& Popups();
bool IsPopupOpen();
bool IsPopup(const SceneObject& object);
// A root that lies above the popups that are open: notices, and what covers the way to another scene.
bool IsAbovePopups(const SceneObject& root);

// Whether the object is one of several alike, each on a card of its own.
bool IsCard(const SceneObject& object);

// Whether the object is the ✕ in the corner of a popup.
bool IsCross(const SceneObject& object);

// The text of a button without a label: that of BUTTON_BUY_NOW for one that is called buyNowButton, or "Buy now".
std::string CaptionOf(std::string_view name);
}  // namespace Layout
