#pragma once

#include "engine/Signal.hpp"
#include "protocol/CommonEnums.hpp"
#include "ui/ViewModel.hpp"

// The popup that shows the screws with which clubs are fitted.
class ShopTicketConfirmPopupViewModel : public ViewModel {
 public:
  // Shows screws. Does nothing for other tickets.
  void SetTicket(PinewickCommon::TicketKind kind, std::int32_t count);
  Signal<> WhenSetTicket;

  PinewickCommon::TicketKind Kind{};
  std::int32_t Count = 0;
};
