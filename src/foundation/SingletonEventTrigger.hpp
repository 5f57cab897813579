#pragma once

#include "engine/ui/TouchArea.hpp"
#include "foundation/SingletonMono.hpp"

// The same for a component that hears touches.
template <class T>
using SingletonEventTrigger = SingletonMono<T, TouchArea>;
