#pragma once

#include "engine/Component.hpp"

// Makes its object a popup where its name doesn't.
class PopupRole : public Component {};
