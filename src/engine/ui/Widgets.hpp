#pragma once

// What most screens are made of.
#include "engine/ComponentKind.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
