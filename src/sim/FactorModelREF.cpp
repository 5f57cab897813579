/*
 * Carries only the COMPONENT entry; the class is complete in its header.
 */
#include "sim/FactorModelREF.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(FactorModelREF)
