/*
 * Lets a shot count only while the full screen shows this device's player.
 */
#include "match/ShotNews.hpp"

#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/ViewsHost.hpp"

bool golf::ShotNews::IsPlayed() const {
  return _isPlayed && Host<ViewsHost>().IsFocusingPlayer(LocalPlayer::Instance().UID);
}
