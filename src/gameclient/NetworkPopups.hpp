#pragma once

#include <cstdint>
#include <string_view>

#include "engine/Callback.hpp"

namespace PinewickGame {
enum class ProtocolId : std::int32_t;
enum class Result : std::int32_t;
}  // namespace PinewickGame

// What the player is told when something with the game server goes wrong. The callback runs once he has confirmed it.
namespace NetworkPopups {

// Texts by their keys; the numbers fill the message.
void Tell(std::string_view titleKey, std::string_view messageKey, Callback<> then = {}, std::int32_t first = 0,
          std::int32_t second = 0);

void ConnectFail(PinewickGame::ProtocolId request, Callback<> then);
void ProcessFail(PinewickGame::ProtocolId request, PinewickGame::Result result, Callback<> then);
void Retry(PinewickGame::ProtocolId request, Callback<> again);
void BattleLost(Callback<> then);
void AccountInUse(Callback<> then);
void Maintenance(Callback<> then);

// The name of what the server answered.
void Refused(PinewickGame::Result result, std::string_view titleKey = "COMMON_NOTICE_POPUP_TITLE",
             Callback<> then = {});

}  // namespace NetworkPopups
