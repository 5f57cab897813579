/*
 * Draws the popup that sells keys and the timer for the next key. The packages are filled and
 * their buttons wired once, when the frame loads; checks and buying are left to the view model,
 * and the sound waits for a successful reply. The timer redraws as a whole whenever a time in its
 * model or the player's pass changes.
 */
#include "screens/rewards/KeyBuyPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/PremiumPassState.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "ui/AdManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(KeyPackageView, "Rewards/KeyPackage")
COMPONENT(KeyBuyPopup, "Popup/KeyBuyPopup")
COMPONENT(KeyTimerView)
HOME_VIEW(KeyBuyPopupView, "Popup/KeyBuyPopup")

void KeyPackageView::Show(std::int32_t shopIdx) {
  const std::string praise = KeyBuyPopupViewModel::GetKeyValuationKey(shopIdx);
  // An empty key means that there is no praise, so the label is hidden.
  saleText->SetActive(!praise.empty());
  saleText->SetTerm(praise);
  itemAmount->SetText(FormatText("X{0}", KeyBuyPopupViewModel::GetKeyAmountValue(shopIdx)));
  price->Set(PinewickGame::PriceType::Gem, KeyBuyPopupViewModel::GetKeyPrice(shopIdx));
}

void KeyBuyPopupView::OnFrameLoad() {
  KeyBuyPopup& popup = *Frame()->Get<KeyBuyPopup>();
  for (std::int32_t i = 0; i < std::int32_t(popup.packages.size()); ++i) {
    // Packages have consecutive shop ids: i = 2 is 14003. The id is captured by value below, as
    // the click comes long after the loop.
    const std::int32_t shopIdx = KeyBuyPopupViewModel::FirstPackage + i;
    popup.packages[std::size_t(i)]->Show(shopIdx);
    popup.Listen(popup.packages[std::size_t(i)]->buyButton->Clicked,
                 [this, shopIdx] { Model->OnBuyButtonClick(shopIdx); });
  }
  popup.Listen(Replies<PinewickGame::ShopProductBuyRes>(), [](const auto& reply) {
    // The check of the id keeps purchases of other shop items silent.
    if (reply.IsOk() && KeyBuyPopupViewModel::IsKeyPackage(reply.Message->ShopIdx)) SoundManager::Play("BUY_KEY");
  });
  popup.Listen(popup.closeButton->Clicked, [this] { Model->SetVisible(false); });
  popup.backButton->RegisterBackButtonEvent([this] { Model->SetVisible(false); });
}

void KeyTimerView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->RemainSec, [this](auto) { show(); });
  Listen(Model->RemainAdSec, [this](auto) { show(); });
  Listen(TheUser().PremiumPassState, [this](auto) { show(); });
  Listen(TheUser().PremiumPassType, [this](auto) { show(); });
}

void KeyTimerView::show() {
  using PinewickCommon::ePrimiumPassType;
  const PersonalUserData& user = TheUser();
  // The pass type counts only while the pass is open; otherwise 0 picks the plain look.
  const std::int32_t passes = user.PremiumPassState == PremiumPassState::Open ? Number(user.PremiumPassType.Get()) : 0;
  // The type is a set of bits. Platinum wins over whatever else is set and gives 2; without it the
  // lowest bit gives 1 or 0. The result indexes fontColors and iconPrefix.
  const std::size_t pass = (passes & Number(ePrimiumPassType::FLATINUM)) != 0 ? 2 : std::size_t(passes & 1);
  // When a video is due but can't be shown now, the countdown stays.
  const bool isVideoThere = Model->RemainAdSec <= 0 && AdManager::CanSeeAd();
  freeKeyObject->SetActive(isVideoThere);
  text->SetActive(!isVideoThere);
  text->Color = fontColors[pass];
  text->SetText(iconPrefix[pass] + BoxViewModel::TimeToString(Model->RemainSec, 2));
}
