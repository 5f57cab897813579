/*
 * Draws the pass, its offers and the time of its season from PremiumPassModel and the
 * PremiumPassState of the user. Each change of the model runs show, which sets all parts anew, so
 * nothing else has to keep them in step. OnEnable asks for fresh data, and so does the countdown
 * when a season ends or begins. Purchases and taken rewards come in as server answers, which start
 * the unlock popup or hand over the reward.
 */
#include "screens/progress/UiPremiumPassBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/GrantedChest.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiPremiumPassBoard, "Home/PremiumPass")
HOME_TAB(UiPremiumPassBoard, PremiumPass)

using namespace PinewickGame;
using Pass = PremiumPassModel::Pass;

// The shop item that sells a pass.
static Ptr<ShopData> itemOf(Pass pass) {
  // The SubCategory of a shop item holds the number of its pass. The result is null when the pass
  // isn't on sale, and callers must check it.
  const Rows<ShopData> passes = ShopGoods::OnSale(PinewickCommon::ShopCategory::PremiumPass);
  const auto item = std::ranges::find(passes, Number(pass), [](const auto& one) { return one->SubCategory(); });
  return item != passes.end() ? *item : nullptr;
}

void UiPremiumPassBoard::OnWake() {
  missionTab->SetActive(false);
  pointShop->SetActive(false);
  Listen(PremiumPassModel::Instance().WhenChanged, &UiPremiumPassBoard::show);
  Listen(goldPassBuyButton->Clicked, [this] { onClickBuyButton(Pass::GOLD); });
  Listen(platinumPassBuyButton->Clicked, [this] { onClickBuyButton(Pass::FLATINUM); });
  Listen(missionButton->Clicked, [this] { missionTab->SetActive(true); });
  Listen(pointShopButton->Clicked, [this] { pointShop->SetActive(true); });
  Listen(infoButton->Clicked, [this] { infoBubble->SetActive(true); });
  Listen(helpButton->Clicked, [] { PlayerHelp::Open(Norvik::Help::HelpItem::ZendeskProbability); });
  Listen(Replies<PremiumPassBuyRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    // Made at the first purchase and then kept, so its listener is added once. Adding it for each
    // purchase would play the unlocking several times.
    if (!_premiumPassUnlockPopup) {
      _premiumPassUnlockPopup = PremiumPassUnlockPopupTemplate.Make(UIHomeBase::AboveTabs(*this));
      Listen(_premiumPassUnlockPopup->WhenDirectionEnd, [this](std::int32_t shopIndex) {
        uiPremiumPassTierList->PlayUnlock(PremiumPassModel::TrackOf(PremiumPassModel::PassOf(shopIndex)));
      });
    }
    _premiumPassUnlockPopup->Initialize(reply.Message->ShopIdx);
  });
  Listen(Replies<PremiumPassTierRewardItemRes>(), [this](const auto& reply) {
    // The track is read from the request, while the tier is read from the answer.
    if (reply.IsOk()) take(*reply.Message, reply.Request.template As<PremiumPassTierRewardItemReq>()->RewardStep);
  });
  show();
}

void UiPremiumPassBoard::OnEnable() {
  infoBubble->SetActive(false);
  missionTab->SetActive(false);
  pointShop->SetActive(false);
  PremiumPassModel::Refresh();
}

void UiPremiumPassBoard::show() {
  const PremiumPassModel& pass = PremiumPassModel::Instance();
  const PremiumPassState state = TheUser().PremiumPassState;
  // A season that has just closed still counts here, so its tiers and missions stay in view while
  // the point shop and the buying end.
  const bool hasSeason = state == PremiumPassState::Open || state == PremiumPassState::OpenButSeasonCloesed;
  commingSoonObject->SetActive(state == PremiumPassState::CommingSoon);
  for (const Ref<SceneObject>& part : {Ref(uiPremiumPassTierInfo->Object()), Ref(uiPremiumPassTierList->Object()),
                                       Ref(missionButton->Object()), Ref(pointShopButton->Object())}) {
    // The buttons are switched on here and may be switched off again below, so these steps must
    // keep their order.
    part->SetActive(hasSeason && pass.Data());
  }
  if (pass.Data() && pass.Data()->Quests.OrEmpty().empty()) missionButton->SetActive(false);
  if (state != PremiumPassState::Open || pass.IsComplete()) pointShopButton->SetActive(false);
  // Once the season is over, who looks at an offer right then mustn't pay for it any more.
  if (state != PremiumPassState::Open) {
    pointShop->SetActive(false);
    // The popup hangs on the popup canvas and not on this tab, so it has to be removed explicitly.
    if (_buyConfirmPopupObject) _buyConfirmPopupObject->Object().Destroy();
  }
  if (!hasSeason) missionTab->SetActive(false);
  tourText->SetActive(hasSeason && pass.Data());
  if (pass.Data()) {
    tourText->SetText(FormatText(GameText("INGAME_RESULT_CHEST_REWARD_TYPE"), pass.Data()->RewardGroup));
  }
  showPasses(state);
  if (hasSeason) uiPremiumPassTierList->UpdateInputData();
  showSeason();
}

void UiPremiumPassBoard::showPasses(PremiumPassState state) {
  // Both passes follow the same rules, so each gets a row with references to its own parts.
  struct {
    Pass Kind;
    Button& Buy;
    Label& Value;
    SceneObject& Owned;
  } const passes[] = {{Pass::GOLD, *goldPassBuyButton, *goldPassValueText, *hasGoldPassIcon},
                      {Pass::FLATINUM, *platinumPassBuyButton, *platinumPassValueText, *hasPlatinumPassIcon}};
  const PremiumPassModel& model = PremiumPassModel::Instance();
  for (const auto& pass : passes) {
    const bool isOwned = model.Owns(PremiumPassModel::TrackOf(pass.Kind));
    const auto item = itemOf(pass.Kind);
    // After the season an unowned pass can still show its button, but the next line makes it dead.
    // It is also dead until the store is initialized.
    pass.Buy.SetActive(state != PremiumPassState::CommingSoon && model.Data() && !isOwned);
    pass.Buy.SetInteractable(state == PremiumPassState::Open && IAPController::Instance().IsInitialized());
    // A pass that isn't on sale has no praise, and the empty text hides the label.
    const std::string praise = item ? item->ValuationKey().OrEmpty() : "";
    pass.Value.SetActive(!praise.empty());
    pass.Value.SetTerm(praise);
    pass.Owned.SetActive(isOwned);
  }
}

void UiPremiumPassBoard::showSeason() {
  const auto& season = PremiumPassModel::Instance().Season();
  // show runs at every change of the model. Starting again from the same seconds would set the
  // timer back by the time that has already passed.
  if (season && _told == season) return;  // the countdown of this season runs already
  _told = season;
  _season.Stop();
  const PremiumPassState state = TheUser().PremiumPassState;
  // Before the first season there must be a next one to count towards; otherwise the timer is
  // hidden and stays stopped.
  const bool hasNews = season && (season->Next || state != PremiumPassState::CommingSoon);
  timerText->SetActive(hasNews);
  if (!hasNews) return;
  if (state == PremiumPassState::Open) {
    return countDown(season->Current->ClosedSec, "PREMIUMPASS_TIMER_SEASON");
  }
  const bool hasPlayed = state == PremiumPassState::OpenButSeasonCloesed;
  // Next may be missing after a season, and an empty record then stands in for it.
  countDown(season->Next.OrEmpty().OpenSec,
            hasPlayed ? "PREMIUMPASS_TIMER_ENDSEASON" : "PREMIUMPASS_MASK_REMAIN_DESCIPRION_TIME");
}

// Once a season has ended or begun, the server says what comes.
void UiPremiumPassBoard::countDown(std::int32_t seconds, const char* term) {
  timerText->SetTerm(term);
  // Runs one second longer than the season and shows one second less. With 10 seconds it starts at
  // 11 and shows 10; at 1 it shows 0, and at 0 it still shows 0 and asks the server, when the
  // season is surely over.
  _season.Start(TimeSpan::FromSeconds(seconds + 1.0), [this, seconds](int left) {
    const auto& next = PremiumPassModel::Instance().Season()->Next;
    const std::string time = BoxViewModel::TimeToString(std::max(left - 1, 0), 2);
    const bool isOpen = TheUser().PremiumPassState == PremiumPassState::Open;
    // The first parameter is the time during a season, but the number of the next season when one
    // is waited for. The second is the time in both cases.
    timerText->SetParameter("0", isOpen || !next ? time : std::to_string(next->Season));
    timerText->SetParameter("1", time);
    // A countdown that began without time doesn't ask, or it could go on asking. A hidden tab
    // doesn't ask either, since OnEnable does so when it opens.
    if (left == 0 && seconds > 0 && IsActive()) PremiumPassModel::Refresh();
  });
}

void UiPremiumPassBoard::onClickBuyButton(Pass pass) {
  const auto item = itemOf(pass);
  // One confirmation at a time: a second click while it is open does nothing.
  if (_buyConfirmPopupObject || !item) return;
  _buyConfirmPopupObject = uiPremiumpassConfirmPopup.Make(&PopupManager::Instance()->PopupCanvas()->Object());
  _buyConfirmPopupObject->Initialize(item->Index());
}

// Hands over a reward that was taken. Chests have a show of their own, and keys count at once.
void UiPremiumPassBoard::take(const PremiumPassTierRewardItemRes& answer, PremiumPassModel::Track track) {
  const auto* tiers = PremiumPassModel::Instance().Tiers();
  // The answer names the tier, and the reward itself is looked up in the model's tiers. If either
  // is missing, nothing is handed over.
  const auto tier = tiers && answer.TierReward ? FindRow(*tiers, answer.TierReward->Tier) : nullptr;
  if (!tier) return;
  const Reward reward = PremiumPassModel::RewardOf(*tier, track);
  const auto tickets = Present(answer.ChestItem.OrEmpty().Ticket);
  if (IsChest(reward.Type)) {
    GrantedChest::Show(answer.ChestItem, reward, TheUser().leagueModel.GetLeagueGrade());
  } else if (reward.Type == REWARD_TYPE::TOURCHEST_KEY && !tickets.empty()) {
    TheUser().GetTourChestKeyFromChest(tickets.front());
  }
}
