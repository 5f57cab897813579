/*
 * Registers a component that has no behaviour of its own.
 */
#include "ui/BezierCurveScript.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(BezierCurveScript)
