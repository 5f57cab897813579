#pragma once

#include "engine/PerRuntime.hpp"
#include "engine/Signal.hpp"
#include "engine/ui/Touches.hpp"

// Finds a gesture in the touches of the frames. Its owner updates it once a frame.
class GestureRecognizer {
 public:
  GestureRecognizer() = default;
  GestureRecognizer(const GestureRecognizer&) = delete;
  GestureRecognizer& operator=(const GestureRecognizer&) = delete;
  virtual ~GestureRecognizer() = default;

  // Whether recognizers see touches at all.
  static inline PerRuntime<bool> TakesTouches{true};
  static float PixelsPerCm();

  Signal<> Recognized;  // and again with every step of the gesture
  Signal<> Completed;   // a recognized gesture has ended

  void Update();
  // Lets go of the fingers that it follows; only a new touch begins again.
  void Reset();
  // Whether all fingers of the gesture are down, recognized or not.
  bool IsUnderWay() const { return _fingers.size() == _needed; }
  bool IsRecognized() const { return _recognized; }

  Vector2 TouchLocation() const;  // the middle of its fingers

 protected:
  explicit GestureRecognizer(std::size_t fingers) : _needed(fingers) {}

  const std::vector<Touch>& fingers() const { return _fingers; }
  virtual void begin() {}
  // After a movement; true when there is something to tell.
  virtual bool step() = 0;
  virtual void end() {}

 private:
  void take(const std::vector<Touch>& touches);

  std::size_t _needed = 1;
  std::vector<Touch> _fingers;
  bool _recognized = false;
};

// One finger that moves over the screen.
class PanRecognizer : public GestureRecognizer {
 public:
  explicit PanRecognizer(float minDistanceCm) : GestureRecognizer(1), _minDistanceCm(minDistanceCm) {}

  Vector2 StartPoint() const { return _start; }
  // False in the first step that is told of.
  bool IsContinuing() const { return _continues; }

 protected:
  void begin() override;
  bool step() override;

 private:
  float _minDistanceCm;
  Vector2 _start;
  bool _continues = false;
};

// Two fingers that move apart or together.
class PinchRecognizer : public GestureRecognizer {
 public:
  PinchRecognizer() : GestureRecognizer(2) {}

  float Distance() const { return _distance; }  // between the fingers, in pixels
  float PreviousDistance() const { return _previous; }
  bool IsOpening() const { return _distance > _previous; }

 protected:
  void begin() override;
  bool step() override;

 private:
  float _distance = 0, _previous = 0;
};

// Two fingers that turn about each other.
class RotationRecognizer : public GestureRecognizer {
 public:
  explicit RotationRecognizer(float minDegrees) : GestureRecognizer(2), _minDegrees(minDegrees) {}

  float DeltaDegrees() const { return _delta; }  // of the latest step, counterclockwise

 protected:
  void begin() override;
  bool step() override;

 private:
  float angle() const;

  float _minDegrees;
  float _angle = 0;
  float _turned = 0;
  float _delta = 0;
};
