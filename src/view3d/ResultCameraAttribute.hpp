#pragma once

#include "engine/Fields.hpp"

// How the camera of the result circles the cup.
struct ResultCameraAttribute {
  float camRadius = 8;  // metres
  float camHeight = 3.3f;
  float rotateSpeed = 10;   // degrees a second
  float xRotOffset = 7.2f;  // degrees above the cup
  FIELDS(camRadius, camHeight, rotateSpeed, xRotOffset)
};
