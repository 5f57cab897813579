#include "protocol/common/Tours.hpp"

#include <stdexcept>

namespace PinewickCommon {

TourStarChestKey::TourStarChestKey(const TicketItem& ticket)
    : Count(ticket.Count), NextRefreshRemainSec(ticket.ResetRemainSec), UpdateTime(ticket.UpdateTime) {
  if (ticket.TicketId != TicketKind) throw std::invalid_argument("Ticket id is wrong, " + EnumName(ticket.TicketId));
}

}  // namespace PinewickCommon
