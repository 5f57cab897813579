/*
 * Turns presses, moves and releases into pointer events and taps on touch areas, and finds the
 * object in front at a point of the screen. The host's calls only queue closures; once a frame
 * beginFrame plays them into the list of touches and passes each touch to tell, which leads it
 * through down, drag and release. A grip keeps what a finger went down on until it lifts, so a
 * drag or tap is judged from there and not from where the finger is now. Everything lives in one
 * state, which is dropped when the runtime ends.
 */
#include "engine/ui/Touches.hpp"

#include <algorithm>
#include <functional>
#include <map>

#include "engine/Guard.hpp"
#include "engine/Runtime.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Overflow.hpp"
#include "engine/ui/PictureShapes.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/TouchArea.hpp"

namespace {

// What a finger that went down has to do with the screen.
struct Grip {
  Ref<TouchArea> Area;
  Ref<TouchArea> DragArea;  // set once the finger drags
  Vector2 Start;
  bool IsInside = true;
};

struct Tap {
  Ref<TouchArea> Area;
  Vector2 Place;
  // Below zero until a tap is stored, so that the first tap has nothing to come too late after.
  double Time = -1;
};

struct State {
  std::vector<std::function<void()>> FromHost;
  std::vector<Touch> All;
  std::map<int, Grip> Grips;
  Vector2 Last;
  Tap LastTap;
  int DragThreshold = 10;
  Subscription Frames;
};

State state;

// The pointer leads into state.All, so it holds only until a touch is added or erased.
Touch* touchOf(int finger) {
  const auto found = std::find_if(state.All.begin(), state.All.end(), [&](auto& one) { return one.Finger == finger; });
  return found != state.All.end() ? &*found : nullptr;
}

Ref<TouchArea> areaAt(Vector2 position) {
  const Ref<SceneObject> object = Touches::At(position);
  return object ? object->Above<TouchArea>() : nullptr;
}

void raise(const Ref<TouchArea>& area, Event<PointerEvent> TouchArea::*event, const Touch& touch, const Grip& grip) {
  if (!area) return;
  // Pressed names the area that the finger went down on, even when the event goes to a DragArea
  // further up.
  Guarded(area->Name(), [&] {
    ((*area).*event).Raise({touch.Position, touch.Delta, grip.Area ? Ref<SceneObject>(grip.Area->Object()) : nullptr});
  });
}

void drag(Grip& grip, const Touch& touch) {
  // IsInside never turns true again, so PointerExit comes at most once for a grip, and Holds stays
  // false even if the finger returns.
  if (grip.IsInside && areaAt(touch.Position) != grip.Area) {
    grip.IsInside = false;
    raise(grip.Area, &TouchArea::PointerExit, touch, grip);
  }
  // Measured straight from Start: with a threshold of 10, a finger from (100, 100) to (106, 108)
  // has gone exactly 10 and drags. Where no area takes drags, DragArea stays empty and the release
  // can still be a tap.
  if (!grip.DragArea && Distance(grip.Start, touch.Position) >= float(state.DragThreshold)) {
    grip.DragArea = grip.Area;
    while (grip.DragArea && !grip.DragArea->TakesDrags()) {
      SceneObject* above = grip.DragArea->Object().Parent();
      grip.DragArea = above != nullptr ? above->Above<TouchArea>() : nullptr;
    }
    raise(grip.DragArea, &TouchArea::DragBegun, touch, grip);
  }
  raise(grip.DragArea, &TouchArea::Dragged, touch, grip);
}

// The second tap of a hasty finger is meant for what the first one has just closed or covered.
bool comesTooLate(const Grip& grip) {
  constexpr double hasty = 0.3;  // seconds
  // This tap is stored even when it is dropped, which lets an insistent finger through: after a
  // tap on A at 5.0 s, one on B at 5.2 s is dropped, but the next on B at 5.4 s finds B as the
  // last area and counts.
  const Tap last = std::exchange(state.LastTap, {grip.Area, grip.Start, Time::SinceStart()});
  return last.Time >= 0 && Time::SinceStart() - last.Time < hasty && last.Area != grip.Area &&
         Distance(last.Place, grip.Start) < float(state.DragThreshold);
}

void release(Grip& grip, const Touch& touch) {
  // Listeners run before the tap is judged, so one that deactivates the area here also keeps OnTap
  // from being called.
  raise(grip.Area, &TouchArea::PointerUp, touch, grip);
  if (grip.DragArea) {
    raise(grip.DragArea, &TouchArea::DragEnded, touch, grip);
  } else if (grip.Area && grip.Area->IsActive() && grip.Area->TakesTaps() && areaAt(touch.Position) == grip.Area) {
    if (!comesTooLate(grip)) Guarded(grip.Area->Name(), [&] { grip.Area->OnTap(); });
  }
}

void tell(const Touch& touch) {
  state.Last = touch.Position;
  if (touch.Began) {
    Grip& grip = state.Grips[touch.Finger] = {areaAt(touch.Position), nullptr, touch.Position};
    if (const Ref<InputField> field = InputField::Focused(); field && grip.Area != field) field->End();
    raise(grip.Area, &TouchArea::PointerDown, touch, grip);
  }
  const auto held = state.Grips.find(touch.Finger);
  if (held == state.Grips.end()) return;
  Grip grip = held->second;  // a copy, since a listener may end the screen
  if (touch.Delta.SqrMagnitude() > 0) drag(grip, touch);
  if (touch.Ended) release(grip, touch);
  if (touch.Ended) {
    state.Grips.erase(touch.Finger);
  } else {
    // Until this line Holds has seen the grip as it was before the move.
    state.Grips[touch.Finger] = grip;
  }
}

void beginFrame() {
  // An ended touch stays listed for one frame so that WentUp can see it. It has to go before the
  // queue runs, or a new press of the same finger would find it and be ignored.
  std::erase_if(state.All, [](const Touch& touch) { return touch.Ended; });
  for (Touch& touch : state.All) touch.Began = false, touch.Delta = {};
  // The queue is taken out first, so what a listener adds meanwhile waits for the next frame and
  // doesn't change the list that is being walked.
  for (const auto& event : std::exchange(state.FromHost, {})) event();
  for (const Touch& touch : std::vector(state.All)) tell(touch);
}

void fromHost(std::function<void()> event) {
  // The first event subscribes. Dropping the state drops the subscription too, so the next event
  // after that subscribes anew.
  if (!state.Frames) {
    state.Frames = Runtime::Current().Input.Subscribe(beginFrame);
    Runtime::AtEnd([] { state = {}; });
  }
  state.FromHost.push_back(std::move(event));
}

bool isClearAt(const SceneObject& object, Vector3 point) {
  // A threshold of 0 turns the test off. With 0.5, a point whose alpha is 0.2 lets the touch
  // through to what is behind.
  const Ref<Image> image = object.Get<Image>();
  if (!image || image->AlphaThreshold <= 0) return false;
  const Vector3 place = object.ToLocal(point);
  return Host<PictureShapes>().AlphaAt(*image, {place.x, place.y}) < image->AlphaThreshold;
}

// The last one that is drawn is in front.
Ref<SceneObject> front(SceneObject& object, Vector3 point) {
  if (!object.IsActive()) return nullptr;
  if (const Ref<Canvas> canvas = object.Get<Canvas>(); canvas && !canvas->IsEnabled()) return nullptr;
  if (const Ref<ScrollView> list = object.Get<ScrollView>()) {
    // What sticks out of the list is cut off.
    if (list->Rect().IsOnScreen() && !list->Rect().Contains(point)) return nullptr;
  }
  // Children are asked before the object's own rectangle, so one that sticks out of its parent can
  // still be touched.
  const auto children = object.Children();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (const Ref<SceneObject> found = front(**child, point)) return found;
  }
  const Ref<RectTransform> rect = object.Get<RectTransform>();
  const bool isThere = rect && (rect->IsOnScreen() || object.Get<Overflow>());  // a canvas scrolls as a whole
  if (!isThere || !rect->Contains(point) || isClearAt(object, point)) return nullptr;
  const Ref<Graphic> graphic = object.Get<Graphic>();
  const bool isButton(object.Get<TouchArea>());
  if (object.Get<Label>() && !isButton) return nullptr;  // a tap on a text means the button that the text stands on
  // Where there is a graphic it decides alone: a button whose graphic is disabled or takes no
  // touches isn't hit itself.
  const bool takes = graphic ? graphic->IsEnabled() && graphic->TakesTouches : isButton;
  return takes ? Ref<SceneObject>(object) : nullptr;
}

}  // namespace

const std::vector<Touch>& Touches::All() { return state.All; }
bool Touches::IsPressed() { return !state.All.empty() && !state.All.front().Ended; }
bool Touches::WentDown() { return !state.All.empty() && state.All.front().Began; }
bool Touches::WentUp() { return !state.All.empty() && state.All.front().Ended; }
Vector2 Touches::Position() { return state.All.empty() ? state.Last : state.All.front().Position; }
bool Touches::AnythingWentDown() {
  return Keys::WentDown(Key::Back) ||
         std::any_of(state.All.begin(), state.All.end(), [](auto& touch) { return touch.Began; });
}

bool Touches::Holds(const TouchArea& area) {
  return std::ranges::any_of(state.Grips, [&](const auto& one) {
    const Grip& grip = one.second;
    return grip.IsInside && grip.Area.Get() == &area && (!grip.DragArea || grip.DragArea == grip.Area);
  });
}

int Touches::DragThreshold() { return state.DragThreshold; }
void Touches::SetDragThreshold(int pixels) { state.DragThreshold = pixels; }

static Ref<SceneObject> exactlyAt(Vector2 position) {
  // Touches count from the lower left corner, the point from the middle: on a screen of 540 x 960,
  // (270, 480) becomes (0, 0).
  const Vector2 fromMiddle = position - Canvas::ScreenSize() * 0.5f;
  const Vector3 point{fromMiddle.x, fromMiddle.y, 0};
  const std::vector<SceneObject*> roots = Canvas::RootsAsDrawn();
  auto root = roots.rbegin();
  // Relies on the roots above popups being drawn last: this loop stops at the first other root,
  // and the loop after the popups goes on from there.
  for (; root != roots.rend() && Layout::IsAbovePopups(**root); ++root) {
    if (const Ref<SceneObject> found = front(**root, point)) return found;
  }
  const auto& popups = Layout::Popups();
  for (auto popup = popups.rbegin(); popup != popups.rend(); ++popup) {
    // The topmost active popup ends the search, with itself as the answer where nothing in it
    // takes the touch.
    if (!*popup || !(*popup)->IsActive()) continue;
    const Ref<SceneObject> found = front(**popup, point);
    return found ? found : *popup;
  }
  for (; root != roots.rend(); ++root) {
    if (const Ref<SceneObject> found = front(**root, point)) return found;
  }
  return nullptr;
}

// A thumb needs more room than some buttons have: a touch right beside one still means it.
Ref<SceneObject> Touches::At(Vector2 position) {
  const Ref<SceneObject> found = exactlyAt(position);
  if (found && found->Get<TouchArea>()) return found;
  constexpr float reach = 10, thumb = 54;  // units of a canvas that is 540 wide
  const Vector2 screen = Canvas::ScreenSize();
  // On 1080 x 1920 pixels a unit is 2 pixels, so the reach is 20.
  const float unit = std::min(screen.x, screen.y) / 540;
  for (const Vector2 away : {Vector2{reach, 0}, Vector2{-reach, 0}, Vector2{0, reach}, Vector2{0, -reach}}) {
    const Ref<SceneObject> near = exactlyAt(position + away * unit);
    if (!near || !near->Get<Control>()) continue;
    const Vector2 size = RectTransform::Of(*near).Size();
    // Only the side across which the touch missed has to be small: a button 200 wide and 40 high
    // gains room above and below, but not left and right.
    if ((away.x != 0 ? size.x : size.y) < thumb) return near;
  }
  return found;
}

Vector2 Touches::MiddleOf(const Component& thing) {
  const auto corners = RectTransform::Of(thing).Corners();
  // Corners 0 and 2 lie opposite each other, so their mean is the middle. Adding half the screen
  // undoes the shift in exactlyAt.
  const Vector3 middle = (corners[0] + corners[2]) * 0.5f;
  return Vector2{middle.x, middle.y} + Canvas::ScreenSize() * 0.5f;
}

bool Touches::CanReach(const TouchArea& area) {
  if (!area.IsActive() || !area.TakesTaps()) return false;
  const Vector2 place = MiddleOf(area), screen = Canvas::ScreenSize();
  if (place.x < 0 || place.y < 0 || place.x > screen.x || place.y > screen.y) return false;
  const Ref<SceneObject> touched = At(place);
  return touched && touched->Above<TouchArea>().Get() == &area;
}

void Touches::Press(Vector2 position, int finger) {
  fromHost([=] {
    if (touchOf(finger) == nullptr) state.All.push_back({finger, position, {}, true, false});
  });
}

void Touches::Move(Vector2 position, int finger) {
  fromHost([=] {
    Touch* touch = touchOf(finger);
    if (touch == nullptr) return;
    // Moves within one frame add up: from x = 0 over 3 to 5 gives a Delta of 5.
    touch->Delta += position - touch->Position;
    touch->Position = position;
  });
}

void Touches::Release(int finger) {
  fromHost([=] {
    if (Touch* touch = touchOf(finger)) touch->Ended = true;
  });
}

void Touches::Scroll(Vector2 position, float down) {
  fromHost([=] {
    const Ref<SceneObject> object = At(position);
    const Ref<ScrollView> list = object ? object->Above<ScrollView>() : nullptr;
    // The wheel has neither touch nor grip: the list hears Dragged alone, without DragBegun or
    // DragEnded, and Pressed is empty.
    if (list) raise(Ref<TouchArea>(list), &TouchArea::Dragged, {0, position, {0, down}, false, false}, {});
  });
}
