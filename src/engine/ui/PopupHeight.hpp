#pragma once

class SceneObject;

// How high an object must be for what somebody has placed on it: things that hang from its top, things that stand on
// its bottom, and between them what grows, such as a list, which needs its rows. 0 when that can't be said.
float NeededHeight(const SceneObject& object);
