/*
 * Shows a number of fitting screws of one kind, beside the number that the player owns. SetTicket
 * checks and stores the ticket, makes the model visible and raises a signal, on which the view
 * reads the model again. The close button and the back button just hide the model.
 */
#include "screens/shop/ShopTicketConfirmPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(ShopTicketConfirmPopupView, "Popup/ShopTicketConfirmPopup")
COMPONENT(ShopTicketConfirmPopupViewLink)
HOME_POPUP(ShopTicketConfirmPopupViewLink)

using PinewickCommon::TicketKind;

void ShopTicketConfirmPopupViewModel::SetTicket(TicketKind kind, std::int32_t count) {
  // Relies on the order of the enum: kinds between these two pass as well. Others leave the model
  // as it was.
  if (kind < TicketKind::FittingScrewNormal || kind > TicketKind::FittingScrewEpic) return;
  Kind = kind;
  Count = count;
  SetVisible(true);
  WhenSetTicket.Raise();
}

void ShopTicketConfirmPopupView::OnAwake() {
  const auto close = [this] { Model->SetVisible(false); };
  ShowWithModel(Object());
  Listen(Model->WhenSetTicket, &ShopTicketConfirmPopupView::show);
  Listen(closeButton->Clicked, close);
  backButton->RegisterBackButtonEvent(close);
  // The model may have got its ticket before the view listened, so the first drawing can't wait
  // for the signal.
  show();
}

void ShopTicketConfirmPopupView::show() {
  const Reward screws(REWARD_TYPE::TICKET, Number(Model->Kind), Model->Count);
  const PinewickCommon::TicketItem* owned = TheUser().GetTicketItem(Model->Kind);
  titleText->SetTerm("CLUB_FITTING_SCREW");
  iconImage->Sprite = ShopGoods::Picture(screws);
  amountText->SetText(FormatText("X {0}", Model->Count));
  remainAmountText->SetText(FormatText(GameText("SHOP_OWNED"), owned ? owned->TotalCount() : 0));
  descriptionText->SetTerm("CLUB_FITTING_SCREW_DESC_01");
  descriptionText->SetParameter("0", ShopGoods::Name(screws));
}
