#include "swing/WindInfo.hpp"

#include "engine/Template.hpp"

COMPONENT(WindInfo)
