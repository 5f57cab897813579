/*
 * Fills the notice of a new bonus from the view model. The type chooses pictures and texts, the
 * value goes into the description, and the remaining time drives the timer.
 */
#include "screens/progress/GoodsBuffView.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/progress/RushBuffLook.hpp"

COMPONENT(GoodsBuffView, "Popup/GoodsBuffPopup")
COMPONENT(GoodsRewardViewLink)
HOME_POPUP(GoodsRewardViewLink)

void GoodsBuffView::OnAwake() {
  Listen(Model->CurrentBuffType, [this](PinewickCommon::BuffType type) {
    const RushBuffLook& look = RushBuffLook::Of(type);
    titleImage->Sprite = {look.PictureOf("rush_title_")};
    goodsImage->Sprite = {look.Goods};
    goodsImage->SetNativeSize();
    description->SetTerm(look.Term("EFFECT_DESC"));
    timeLimit->SetTerm(look.Term("TIME_LIMIT"));
  });
  Listen(Model->BuffValue, [this](std::uint8_t value) { description->SetParameter("0", int(value)); });
  Listen(Model->ExpireTime(), [this](std::int64_t seconds) {
    RushBuffLook::ShowTime(*timerText, seconds);
    // The notice closes by itself when the bonus has run out.
    if (seconds == 0) ClosePopup();
  });
  Listen(closeButton->Clicked, &GoodsBuffView::ClosePopup);
  // Comes last, when the listeners are in place.
  ShowWithModel(Object());
}
