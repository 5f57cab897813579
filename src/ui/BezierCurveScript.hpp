/*
 * An empty component that adds nothing to its base class.
 */
#pragma once

#include "engine/Component.hpp"

class BezierCurveScript : public Component {};
