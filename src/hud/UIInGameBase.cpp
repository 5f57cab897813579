#include "hud/UIInGameBase.hpp"

#include "engine/Template.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/UIHoleIcon.hpp"
#include "hud/UIIngameTimer.hpp"
#include "hud/UiBallMarkController.hpp"
#include "swing/UIBallSpin.hpp"

COMPONENT(UIInGameBase, "InGameBase")
COMPONENT(UICarryInfo)
COMPONENT(UIHoleIcon)

COMPONENT(IngameLeaderBoard)
