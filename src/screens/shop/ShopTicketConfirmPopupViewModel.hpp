#pragma once

#include "protocol/CommonEnums.hpp"
#include "ui/ViewModel.hpp"

// The popup that shows tickets: keys, screws.
class ShopTicketConfirmPopupViewModel : public ViewModel {
 public:
  void SetTicket(PinewickCommon::TicketKind kind, std::int32_t count) {
    Kind = kind;
    Count = count;
    SetVisible(true);
  }

  PinewickCommon::TicketKind Kind{};
  std::int32_t Count = 0;
};
