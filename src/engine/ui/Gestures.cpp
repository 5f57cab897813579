/*
 * Follows fingers from frame to frame and turns their movement into signals. Update takes the
 * touches of the frame, and once the fingers are complete it lets the subclass judge each movement
 * in step, raises Recognized when that says so, and Completed when a finger lifts off a recognized
 * gesture. The subclasses keep where the gesture began in begin, which take calls as the last
 * finger arrives, and compare later positions with it.
 */
#include "engine/ui/Gestures.hpp"

#include <algorithm>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"

float GestureRecognizer::PixelsPerCm() { return Host<DeviceFacts>().ScreenDotsPerInch / 2.54f; }

void GestureRecognizer::Reset() {
  _fingers.clear();
  _recognized = false;
}

Vector2 GestureRecognizer::TouchLocation() const {
  if (_fingers.empty()) return Touches::Position();
  Vector2 sum;
  for (const Touch& finger : _fingers) sum += finger.Position;
  return sum / static_cast<float>(_fingers.size());
}

void GestureRecognizer::Update() {
  if (!TakesTouches) return;
  const std::vector<Touch> touches = Touches::All();  // a listener may end the screen
  take(touches);
  if (_fingers.size() < _needed) return;
  const bool moved =
      std::any_of(_fingers.begin(), _fingers.end(), [](auto& one) { return one.Delta.SqrMagnitude() > 0; });
  if (moved && step()) {
    _recognized = true;
    Recognized.Raise();
  }
  const bool ended = std::any_of(_fingers.begin(), _fingers.end(), [](auto& one) { return one.Ended; });
  if (!ended) return;
  end();
  const bool wasRecognized = _recognized;
  // Raised before Reset, so that listeners can still read the fingers and IsRecognized.
  if (wasRecognized) Completed.Raise();
  Reset();
}

// Follows its fingers and takes new ones until it has enough.
void GestureRecognizer::take(const std::vector<Touch>& touches) {
  const auto now = [&](int finger) {
    return std::find_if(touches.begin(), touches.end(), [=](auto& touch) { return touch.Finger == finger; });
  };
  const auto isLost = [&](const Touch& one) {  // lifted while no touches were taken
    const auto found = now(one.Finger);
    return found == touches.end() || (found->Began && !one.Began);
  };
  // Lost fingers go first: the next line dereferences what now finds, and would fail on a finger
  // without a touch. A gesture that loses one must be recognized anew.
  if (std::erase_if(_fingers, isLost) > 0) _recognized = false;
  for (Touch& one : _fingers) one = *now(one.Finger);
  for (const Touch& touch : touches) {
    if (!touch.Began || _fingers.size() == _needed) continue;
    _fingers.push_back(touch);
    if (_fingers.size() == _needed) begin();
  }
}

// --- Pan

void PanRecognizer::begin() { _start = fingers().front().Position; }

bool PanRecognizer::step() {
  // Update sets the flag after step, so this is false in the first step that passes the distance.
  _continues = IsRecognized();
  return _continues || Distance(_start, TouchLocation()) >= _minDistanceCm * PixelsPerCm();
}

// --- Pinch

void PinchRecognizer::begin() { _distance = _previous = ::Distance(fingers()[0].Position, fingers()[1].Position); }

bool PinchRecognizer::step() {
  _previous = _distance;
  _distance = ::Distance(fingers()[0].Position, fingers()[1].Position);
  return _distance != _previous;
}

// --- Rotation

float RotationRecognizer::angle() const {
  const Vector2 way = fingers()[1].Position - fingers()[0].Position;
  return Math::Atan2(way.y, way.x) * Math::ToDegrees;
}

void RotationRecognizer::begin() {
  _angle = angle();
  _turned = 0;
}

bool RotationRecognizer::step() {
  _delta = Math::DeltaAngle(_angle, angle());
  _angle += _delta;
  // Turns add up with their sign: 6 degrees one way and 4 back leave 2 to compare with
  // _minDegrees.
  _turned += _delta;
  return IsRecognized() || std::abs(_turned) >= _minDegrees;
}
