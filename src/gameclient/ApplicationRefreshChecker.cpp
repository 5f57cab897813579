/*
 * Measures how long the game was paused and picks what to renew. A pause notes the time and saves
 * the preferences; the return works out the seconds away, acts on them, and tells the listeners
 * after a short break as well.
 */
#include "gameclient/ApplicationRefreshChecker.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/StormleaUtil.hpp"

COMPONENT(ApplicationRefreshChecker)

void ApplicationRefreshChecker::OnPause(bool paused) {
  if (paused) {
    _pausedTime = Time::SinceStart();
    Host<Preferences>().Save();  // the system may end the program now
    return;
  }
  const double away = Time::SinceStart() - _pausedTime;
  // The longer limit is tested first, or it would never be reached. With 60 and 10 minutes, 2,700
  // seconds away are 45 minutes and reload the user's data; 3,600 seconds restart the game.
  if (away / 60 >= refreshMinute) {
    StormleaUtil::RestartApp();
  } else if (away / 60 >= userDataRefreshMinute) {
    ClientNetworkManager::RequestUserDataLoad();
  }
  WhenApplicationRecovered.Raise(away);
}
