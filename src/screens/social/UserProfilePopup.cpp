#include "screens/social/UserProfilePopup.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(PinewickPopup::UserProfilePopup, "Popup/UserProfilePopup")
