/*
 * Picks a picture on each frame from how long the line to the battle server has been silent in
 * either direction, and separately shows when the device itself has been without internet for
 * waitTime.
 */
#include "hud/UiNetworkIcon.hpp"

#include <algorithm>

#include "battle/BattleClient.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"

COMPONENT(UiNetworkIcon, "InGame/Network")
COMPONENT(UiNetworkDisconnectChecker, "InGame/Offline")

void UiNetworkIcon::OnWake() {
  mIconImage->SetEnabled(false);
  if (IsPractice(TheMatch().GetGameMode())) SetActive(false);
}

int UiNetworkIcon::state() const {
  const int last = int(mIconSprites.size()) - 1;
  const BattleClient& client = BattleClient::Instance();
  const auto balance = TheTables().TbBalance();
  if (!client.IsEnabled() || !balance) return last;
  const auto level = [&](double silence) { return BalanceEx::NetworkStep(*balance, silence); };
  // Receiving picks the group of four and sending the place in it: levels 2 and 1 give picture 2 *
  // 4 + 1 = 9.
  return std::min(last, level(client.LastPacketRecvSecond()) * 4 + level(client.LastPacketSendSecond()));
}

void UiNetworkIcon::OnFrame() {
  const int shown = state();
  mIconImage->SetEnabled(shown >= 1);
  if (shown >= 1) mIconImage->Override = mIconSprites[std::size_t(shown)];
}

void UiNetworkDisconnectChecker::OnFrame() {
  _shown -= Time::Delta();
  // While the icon is held nothing is measured, so it stays even if the net is back at once.
  if (_shown > 0) return;
  _timer = Host<DeviceFacts>().Internet != InternetReach::None ? 0 : _timer + Time::Delta();
  const bool isLost = _timer >= waitTime;
  disconnectIcon->SetActive(isLost);
  if (isLost) _shown = waitTime;
}
