#pragma once

#include "engine/Component.hpp"

// What is arranged on its object stands in the middle of its height, not at its upper edge.
class InTheMiddle : public Component {};
