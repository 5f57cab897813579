/*
 * Passes the answers with short user data and battle results on to whoever listens to the network
 * manager's signals.
 */
#include "gameclient/AnswerSteps.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"

using namespace PinewickGame;

static const AnswerHandler<ShortUserDataLoadRes> shortUserData([](const auto& answer, const auto&) {
  TheNetwork().WhenShortUserData.Raise(answer);
});

static const PlainAnswer<BattleResultLoadRes> battleResult(&ClientNetworkManager::WhenReceiveBattleResultLoadRes);
