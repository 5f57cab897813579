#pragma once

#include <functional>
#include <string>

#include "engine/SceneObject.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/shows/Director.hpp"
#include "protocol/BattleEnums.hpp"

// Parts of the cut scenes of a match. Those of one name that stand in a show are reached with DirectorBinder.

// The view on the full screen is in a state, whatever else plays one meanwhile.
class CameraStateClip : public DirectorClip {
 public:
  PinewickRTNetClass::CAMERA_STATE mState = PinewickRTNetClass::CAMERA_STATE::COUNT;
  FIELDS_OF(DirectorClip, mState)

  bool Stay(Director& show) override;
};

// The show rests until something has happened.
class DirectorPauseClip : public DirectorClip {
 public:
  ENUM_MEMBER(WAIT_TYPE, std::int32_t, WAIT_OBJECT_INACTIVE, WAIT_OBJECT_ACTIVE, WAIT_CALLBACK, WAIT_TIME,
              WAIT_CLIP_DURATION)
  WAIT_TYPE WaitType = WAIT_TYPE::WAIT_OBJECT_INACTIVE;
  OptionalRef<SceneObject> WaitObject;
  float WaitTime = 0;
  FIELDS_OF(DirectorClip, WaitType, WaitObject, WaitTime)

  // Adds a condition: the clip rests until the first of them answers false.
  void AddCallBack(std::function<bool()> waits) { _callbacks.push_back(std::move(waits)); }

  void Begin(Director& show) override;
  bool Stay(Director& show) override;

 private:
  bool needsWait() const;

  std::vector<std::function<bool()>> _callbacks;
  float _begun = 0;
  bool _isOver = false;
};

// Is left out when whoever was asked says so.
class JumpOrWaitClip : public DirectorClip {
 public:
  ENUM_MEMBER(STATE_JUMP, std::int32_t, JUMP, WAIT, INIT)

  void AddAction(std::function<STATE_JUMP()> asks) { _asks = std::move(asks); }

  void Begin(Director&) override { _state = STATE_JUMP::INIT; }
  bool Stay(Director& show) override;

 private:
  std::function<STATE_JUMP()> _asks;
  STATE_JUMP _state = STATE_JUMP::INIT;
};

// Is heard.
class SoundClip : public DirectorClip {
 public:
  std::string sound;
  FIELDS_OF(DirectorClip, sound)

  void Begin(Director& show) override;
};

// An object is on show meanwhile, such as a text.
class ActiveClip : public DirectorClip {
 public:
  OptionalRef<SceneObject> object;
  Curve alpha;  // opacity of the picture, from the clip's beginning (0) to its end (1); even without keys
  FIELDS_OF(DirectorClip, object, alpha)

  void Begin(Director& show) override;
  bool Stay(Director& show) override;
};

struct DirectorBinder {
  // Gives the first clip of that name its object.
  static void Bind(const Director& show, std::string_view name, const Ref<SceneObject>& object);
};
