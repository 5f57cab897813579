/*
 * Turns trouble with the game server into popups with a title, a message and a callback. The cases
 * that have text keys go through Tell, which looks the texts up and puts the numbers in;
 * maintenance and refusals bring their own message and skip it. All of them end in show, so the
 * network mask is switched off before a popup opens.
 */
#include "gameclient/NetworkPopups.hpp"

#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameHost.hpp"
#include "protocol/game/Result.hpp"
#include "sdk/TextManager.hpp"
#include "tables/lookups/tblStringEx.hpp"

using Norvik::TextManager;
using PinewickGame::ProtocolId;
using PinewickGame::Result;

static void show(const std::string& title, const std::string& message, Callback<> then) {
  TheNetwork().MaskForcedOnOff(false);  // the mask would lie over the popup's buttons
  Host<GameHost>().Tell(title, message, std::move(then));
}

void NetworkPopups::Tell(std::string_view titleKey, std::string_view messageKey, Callback<> then, std::int32_t first,
                         std::int32_t second) {
  // Both numbers are handed over for every message; a caller that has none leaves them at 0.
  show(GameText(titleKey), FormatText(GameText(messageKey), first, second), std::move(then));
}

void NetworkPopups::ConnectFail(ProtocolId request, Callback<> then) {
  Tell("NETWORK_ERROR_POPUP_TITLE", "NETWORK_ERROR_POPUP_RECONNECTION_FAIL", std::move(then), Number(request));
}

void NetworkPopups::ProcessFail(ProtocolId request, Result result, Callback<> then) {
  Tell("NETWORK_ERROR_POPUP_TITLE", "NETWORK_ERROR_FAIL_PROCESS", std::move(then), Number(request), Number(result));
}

void NetworkPopups::Retry(ProtocolId request, Callback<> again) {
  Tell("NETWORK_ERROR_POPUP_TITLE", "NETWORK_ERROR_POPUP_RECONNECTION_INFO", std::move(again), Number(request));
}

void NetworkPopups::BattleLost(Callback<> then) {
  Tell("POPUP_BATTLESERVER_DISCONNECTED_TITLE", "NETWORK_ERROR_CONNECTION_RERTY", std::move(then));
}

void NetworkPopups::AccountInUse(Callback<> then) {
  Tell("COMMON_NOTICE_POPUP_TITLE", "LOGIN_ERROR_PLAYING_ACCOUNT", std::move(then));
}

// These texts come from TextManager by tag, not by key, so Tell can't be used here.
void NetworkPopups::Maintenance(Callback<> then) {
  show(TextManager::GetString(TextManager::StringTag::ServerMaintenanceTitle),
       TextManager::GetString(TextManager::StringTag::ServerMaintenance), std::move(then));
}

// Only the title is looked up. The message is the enumerator's name, the same in every language.
void NetworkPopups::Refused(Result result, std::string_view titleKey, Callback<> then) {
  show(GameText(titleKey), EnumName(result), std::move(then));
}
