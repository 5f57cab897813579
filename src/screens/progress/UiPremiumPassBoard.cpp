#include "screens/progress/UiPremiumPassBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/GrantedChest.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiPremiumPassBoard, "Home/PremiumPass")
HOME_TAB(UiPremiumPassBoard, PremiumPass)

using namespace PinewickGame;
using Pass = PremiumPassModel::Pass;

void UiPremiumPassBoard::OnWake() {
  missionTab->SetActive(false);
  pointShop->SetActive(false);
  Listen(PremiumPassModel::Instance().WhenChanged, &UiPremiumPassBoard::show);
  Listen(goldPassBuyButton->Clicked, [this] { OnClickBuyButton(Pass::GOLD); });
  Listen(platinumPassBuyButton->Clicked, [this] { OnClickBuyButton(Pass::FLATINUM); });
  Listen(missionButton->Clicked, [this] { missionTab->SetActive(true); });
  Listen(pointShopButton->Clicked, [this] { pointShop->SetActive(true); });
  Listen(helpButton->Clicked, [] { PlayerHelp::Open(Norvik::Help::HelpItem::ZendeskProbability); });
  Listen(Replies<PremiumPassBuyRes>(), [this](const auto& reply) {
    if (!reply.IsOk()) return;
    if (!premiumPassUnlockPopup) {
      premiumPassUnlockPopup = PremiumPassUnlockPopupTemplate.Make(&PopupManager::Instance()->PopupCanvas()->Object());
    }
    premiumPassUnlockPopup->Initialize(reply.Message->ShopIdx);
  });
  Listen(Replies<PremiumPassTierRewardItemRes>(), [this](const auto& reply) {
    if (reply.IsOk()) take(*reply.Message, reply.Request.template As<PremiumPassTierRewardItemReq>()->RewardStep);
  });
  show();
}

void UiPremiumPassBoard::show() {
  const PremiumPassModel& pass = PremiumPassModel::Instance();
  const PremiumPassState state = PersonalUserData::Instance().PremiumPassState;
  const bool hasSeason = state == PremiumPassState::Open || state == PremiumPassState::OpenButSeasonCloesed;
  commingSoonObject->SetActive(state == PremiumPassState::CommingSoon);
  for (const Ref<SceneObject>& part : {Ref(uiPremiumPassTierInfo->Object()), Ref(uiPremiumPassTierList->Object()),
                                       Ref(missionButton->Object()), Ref(pointShopButton->Object())}) {
    part->SetActive(hasSeason && pass.Data());
  }
  if (pass.Data() && pass.Data()->Quests.OrEmpty().empty()) missionButton->SetActive(false);
  const bool canBuy = state == PremiumPassState::Open && pass.Data();
  goldPassBuyButton->SetActive(canBuy && !pass.Owns(PremiumPassModel::Track::GOLD));
  platinumPassBuyButton->SetActive(canBuy && !pass.Owns(PremiumPassModel::Track::FLATINUM));
  if (hasSeason) uiPremiumPassTierList->UpdateInputData();
  showSeason();
}

void UiPremiumPassBoard::showSeason() {
  const auto& season = PremiumPassModel::Instance().Season();
  _season.Stop();
  timerText->SetActive(bool(season));
  if (!season) return;
  if (PersonalUserData::Instance().PremiumPassState == PremiumPassState::Open) {
    return countDown(season->Current->ClosedSec, "PREMIUMPASS_TIMER_SEASON");
  }
  if (!season->Next) return timerText->SetTerm("PREMIUMPASS_TIMER_ENDSEASON");
  countDown(season->Next->OpenSec, "PREMIUMPASS_MASK_REMAIN_DESCIPRION_TIME");
}

// Once it is over there is another season, or none.
void UiPremiumPassBoard::countDown(std::int32_t seconds, const char* term) {
  timerText->SetTerm(term);
  _season.Start(TimeSpan::FromSeconds(seconds + 1.0), [this](int left) {
    const auto& next = PremiumPassModel::Instance().Season()->Next;
    const std::string time = BoxViewModel::TimeToString(std::max(left - 1, 0), 2);
    const bool isOpen = PersonalUserData::Instance().PremiumPassState == PremiumPassState::Open;
    timerText->SetParameter("0", isOpen || !next ? time : std::to_string(next->Season));
    timerText->SetParameter("1", time);
    if (left == 0 && IsActive()) PremiumPassModel::Refresh();
  });
}

void UiPremiumPassBoard::OnClickBuyButton(Pass pass) {
  if (buyConfirmPopupObject) return;
  const auto shop = TableManager::Instance().ShopDatas();
  const auto* passes = shop ? shop->TryGetCatetoryValue(PinewickCommon::ShopCategory::PremiumPass) : nullptr;
  if (!passes) return;
  const auto item = std::ranges::find(*passes, Number(pass), [](const auto& one) { return one->SubCategory(); });
  if (item == passes->end()) return;
  buyConfirmPopupObject = uiPremiumpassConfirmPopup.Make(&PopupManager::Instance()->PopupCanvas()->Object());
  buyConfirmPopupObject->Initialize((*item)->Index());
}

// Chests have a show of their own, and keys count at once.
void UiPremiumPassBoard::take(const PremiumPassTierRewardItemRes& answer, PremiumPassModel::Track track) {
  const auto* tiers = PremiumPassModel::Instance().Tiers();
  const auto tier = tiers && answer.TierReward ? FindRow(*tiers, answer.TierReward->Tier) : nullptr;
  if (!tier) return;
  const Reward reward = PremiumPassModel::RewardOf(*tier, track);
  const auto tickets = Present(answer.ChestItem.OrEmpty().Ticket);
  if (reward.Type == REWARD_TYPE::BOX) {
    GrantedChest::Show(answer.ChestItem, reward.Index, PersonalUserData::Instance().leagueModel.GetLeagueGrade());
  } else if (reward.Type == REWARD_TYPE::ChestRandom) {
    AnswerSteps::ShowChest(answer.ChestItem, reward.Index);
  } else if (reward.Type == REWARD_TYPE::TOURCHEST_KEY && !tickets.empty()) {
    PersonalUserData::Instance().GetTourChestKeyFromChest(tickets.front());
  }
}
