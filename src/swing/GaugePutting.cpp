#include "swing/GaugePutting.hpp"

#include "engine/Template.hpp"

COMPONENT(GaugePutting)
