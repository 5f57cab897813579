#include "view3d/CameraManager.hpp"

#include "engine/Template.hpp"

COMPONENT(golf::CameraManager)
