#include "view3d/ParticleMagnet.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(ParticleMagnet)
