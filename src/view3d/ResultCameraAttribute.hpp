#pragma once

#include "engine/Fields.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/maths/Vector.hpp"

// Settings for the cameras of a match.

// How the camera of the result circles the cup.
struct ResultCameraAttribute {
  float camRadius = 8;  // metres
  float camHeight = 3.3f;
  float rotateSpeed = 10;   // degrees a second
  float xRotOffset = 7.2f;  // how much further the camera looks down, in degrees
  FIELDS(camRadius, camHeight, rotateSpeed, xRotOffset)
};

// How the camera above a flight turns after the ball, and how the one that sees it come does.
struct FlyCameraAttributes {
  Vector3 top_Offset;
  float top_RotateAngleMax = 1;  // degrees
  float top_RotateSpeed = 1;     // degrees a second
  Vector3 reverse_Offset;
  float notUse = 1;
  FIELDS(top_Offset, top_RotateAngleMax, top_RotateSpeed, reverse_Offset, notUse)
};

// What happens when a ball passes slowly by the cup.
struct HoleCupSlowEffectOptions {
  float slowDirectionStartDistance = 1;   // metres
  float slowDirectionStartAngleMax = 20;  // degrees
  float fovChangeSpeed = 1;               // seconds
  float fovChangeRatio = 1;               // the part of the angle of view that is left
  float slowDirectionMaxTime = 1;
  Curve slowCurve = Curve::Constant(1);
  FIELDS(slowDirectionStartDistance, slowDirectionStartAngleMax, fovChangeSpeed, fovChangeRatio, slowDirectionMaxTime,
         slowCurve)
};

// How long what a hole begins with is on show, in seconds.
struct StartDirectionTime {
  float HoleInfoShowTime = 1;
  FIELDS(HoleInfoShowTime)
};
