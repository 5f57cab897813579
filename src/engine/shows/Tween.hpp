#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Tasks.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/maths/Vector.hpp"

class Graphic;
class Image;
class Living;
class RectTransform;
class SceneObject;

ENUM(Ease, std::int32_t, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
     InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InBack, OutBack,
     InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce)
float Eased(Ease ease, float share);

ENUM(LoopType, std::int32_t, Restart, Yoyo)

// A value on its way from where it is to another one. It runs by itself from the next frame on, unless it is paused:
//
//   _fade = FadeTo(*image, 0, 0.5f).SetDelay(1).OnComplete([this] { Hide(); });
//
// The handle may be dropped or kept; the tween ends when the object that it moves is destroyed.
class Tween {
 public:
  // `begin` is asked when it starts, after the delay, and gives what applies a share of the way, 0 to 1.
  using Apply = std::function<void(float share)>;
  // With a target it ends when that is destroyed.
  static Tween Make(float seconds, std::function<Apply()> begin, Living* target = nullptr);
  static Tween Value(float from, float to, float seconds, std::function<void(float)> set);
  // For a `set` that uses its owner.
  static Tween Value(Living& owner, float from, float to, float seconds, std::function<void(float)> set);

  Tween() = default;

  Tween& SetEase(Ease ease);
  Tween& SetEase(Curve curve);
  Tween& SetDelay(float seconds);
  Tween& SetLoops(int count, LoopType type = LoopType::Restart);  // -1: for ever, with the breeze
  Tween& SetSpan(Span span);                                      // on which clock it runs
  Tween& SetTimeScale(float scale);
  Tween& OnStart(Callback<> callback);
  Tween& OnComplete(Callback<> callback);
  Tween& OnKill(Callback<> callback);  // however it ends

  Tween& Pause();
  Tween& Play();
  // From its beginning, also one that has ended.
  Tween& Restart();
  void Kill();
  // Jumps to its end. Does nothing to one that runs for ever.
  void Complete();

  bool IsRunning() const;
  explicit operator bool() const { return IsRunning(); }
  // With its delay and loops.
  float Duration() const;

 private:
  friend class Sequence;
  class State;
  explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}
  template <class Change>
  Tween& set(Change change);  // nothing for a handle without a tween
  std::shared_ptr<State> _state;
};

// Tweens one after the other, or together.
class Sequence {
 public:
  Sequence& Append(Tween tween);
  Sequence& Join(Tween tween);  // with the one before
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCallback(Callback<> callback);
  // The whole as one tween.
  Tween Run();

 private:
  struct Part {
    std::int64_t Start = 0;
    Tween Moves;
    Callback<> Calls;
    bool IsOver = false;
  };
  Sequence& add(std::int64_t start, Tween tween, Callback<> callback);
  std::vector<Part> _parts;
  std::int64_t _end = 0;
  std::int64_t _last = 0;
};

Tween MoveTo(SceneObject& object, Vector3 localPosition, float seconds);
Tween MoveInWorldTo(SceneObject& object, Vector3 position, float seconds);
Tween MoveTo(RectTransform& rect, Vector2 anchoredPosition, float seconds);
Tween ScaleTo(SceneObject& object, Vector3 scale, float seconds);
Tween TurnTo(SceneObject& object, Vector3 degrees, float seconds);
Tween FadeTo(Graphic& graphic, float alpha, float seconds);
Tween FillTo(Image& image, float share, float seconds);
