#include "swing/AimControler.hpp"

#include "engine/Template.hpp"

COMPONENT(AimControler)
