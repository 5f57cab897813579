/*
 * Holds only the COMPONENT line for Light; its fields are in the header.
 */
#include "engine/shows/Light.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(Light)
