/*
 * Turns a generic ticket into a tour star chest key, rejecting other ticket kinds, and
 * instantiates the serializer of the roulette record.
 */
#include "protocol/common/Tours.hpp"

#include <stdexcept>

#include "serialization/RecordFormat.hpp"

namespace PinewickCommon {

TourStarChestKey::TourStarChestKey(const TicketItem& ticket)
    : Count(ticket.Count), NextRefreshRemainSec(ticket.ResetRemainSec), UpdateTime(ticket.UpdateTime) {
  // TicketKind here is the member, not the enum type. Its default initializer has run before this
  // body, so it already holds TourStarChestKey.
  if (ticket.TicketId != TicketKind) throw std::invalid_argument("Ticket id is wrong, " + EnumName(ticket.TicketId));
}

}  // namespace PinewickCommon

template struct Format<PinewickCommon::TourRoulette>;
