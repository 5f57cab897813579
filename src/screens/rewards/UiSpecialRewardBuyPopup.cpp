/*
 * Offers the shop product that belongs to the player's current tournament and grade. The offer is
 * looked up once on waking, and its price then decides the colour of the price text and whether
 * buy() sends a request. The popup stays open while the request is on its way, and closes when the
 * reply confirms this very product.
 */
#include "screens/rewards/UiSpecialRewardBuyPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/TournamentEx.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiSpecialRewardBuyPopup, "Popup/UiSpecialRewardBuyPopup")

void UiSpecialRewardBuyPopup::OnWake() {
  // Comes before the gem listener, which compares with the price found here.
  findOffer();
  Listen(TheUser().Gem, [this](std::int32_t gems) {
    gemText->Color = gems >= _price ? Color{1, 1, 1} : Color{1, 0, 0};
  });
  Listen(buyButton->Clicked, &UiSpecialRewardBuyPopup::buy);
  Listen(closeButton->Clicked, &UiSpecialRewardBuyPopup::ClosePopup);
  Listen(helpButton->Clicked, [] { PlayerHelp::Open(Norvik::Help::HelpItem::ZendeskProbability); });
  Listen(Replies<PinewickGame::ShopProductBuyRes>(), [this](const auto& reply) {
    // Replies to other purchases arrive here too. Comparing the index keeps the popup open for
    // those.
    if (reply.IsOk() && reply.Message->ShopIdx == _targetShopIdx) ClosePopup();
  });
}

void UiSpecialRewardBuyPopup::findOffer() {
  const PersonalUserData& user = TheUser();
  const auto rewards = TheTables().TournamentRewardEx();
  const auto shop = TheTables().ShopDatas();
  // The product depends on both the reward group and the grade. If the player's tournament data or
  // a table is missing, the offer stays unset.
  if (!user.tournamentData || !user.tournamentPlayInfo || !rewards || !shop) return;
  const auto item = shop->TryGetValue(rewards->GetTournamentShopIdx(user.tournamentPlayInfo->RewardGroup,
                                                                    user.tournamentData->GetCurrentTournamentGrade()));
  if (!item) return;
  _targetShopIdx = item->Index();
  // The price is narrowed to the type of the gem count for comparing, while the text shows the
  // table's own value.
  _price = std::int32_t(item->PriceValue());
  gemText->SetText(FormatText("{0}", item->PriceValue()));
  valueText->SetActive(bool(item->ValuationKey()));
  valueText->SetText(GameText(item->ValuationKey().OrEmpty()));
}

void UiSpecialRewardBuyPopup::OpenPopup() {
  if (const Ref<UIHomeBase> home = SceneObject::FindFirst<UIHomeBase>()) Object().SetParent(&home->Object(), false);
  SetActive(true);
}

void UiSpecialRewardBuyPopup::buy() {
  // Having exactly the price is enough, just as for the white text: 100 gems buy an offer at 100,
  // and 99 lead to the notice without a request.
  if (TheUser().Gem < _price) {
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { ClosePopup(); });
  }
  PinewickGame::ShopProductBuyReq request;
  request.ShopIdx = _targetShopIdx;
  TheNetwork().RequestProtocolToGameServer(request);
}
