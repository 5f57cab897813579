#pragma once

#include "protocol/Reward.hpp"
#include "protocol/game/MailRecords.hpp"

inline bool IsGold(REWARD_TYPE type) { return type == REWARD_TYPE::GOLD || type == REWARD_TYPE::GOLD2; }
inline bool IsChest(REWARD_TYPE type) {
  return type == REWARD_TYPE::BOX || type == REWARD_TYPE::ChestRandom || type == REWARD_TYPE::ChestRandomUpTour;
}

namespace PinewickGame {

// The mail brings keys for tour star chests before any other ticket.
inline bool IsTourChestKey(const Mail& mail) {
  const auto& tickets = mail.Item.OrEmpty().Ticket.OrEmpty();
  return !tickets.empty() && tickets.front().OrEmpty().TicketId == PinewickCommon::TicketKind::TourStarChestKey;
}

}  // namespace PinewickGame

// Whether the amount is shown as "x 3". `mail` may be null.
inline bool UseXString(REWARD_TYPE type, const PinewickGame::Mail* mail) {
  return type == REWARD_TYPE::CLUB || type == REWARD_TYPE::BALL || (mail != nullptr && IsTourChestKey(*mail));
}
