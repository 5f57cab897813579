/*
 * Turns a season's stars and purchases into a list of steps, and draws them with a free and a
 * special reward each. ListOf decides the state of both sides from the tables and the player's
 * record; the cells show these states and, on a click, send a claim or open details. A claim
 * doesn't change the states here: its answer asks for the play info again, and new states show
 * when UpdateTournamentRewardBoard gets the new stars. A purchase of the special offer brings its
 * stars along and updates the board directly.
 */
#include "screens/competition/UiTournamentStarRewardBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LogOut.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/rewards/UiSpecialRewardBuyPopup.hpp"
#include "serialization/Codec.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Shop.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiRewardBubble, "Tournament/Reward")
COMPONENT(UiTournamentStarRewardCell, "Tournament/Stars")
COMPONENT(UiTournamentStarRewardBoard, "Tournament/StarsPopup")

using PinewickCommon::ShopCategory;
using PinewickCommon::TournamentStar;
using ViewState = TournamentStarRewardData::ViewState;

// --- The rules

static bool holds(const std::vector<std::int32_t>& list, std::int32_t one) { return std::ranges::count(list, one) > 0; }

// Pairs free and special rewards by their position in the two table lists, and takes the needed
// stars from the free row alone. With 10 stars, rows that need 5 and 10 are reached, and one that
// needs 15 stays locked on both sides.
TournamentStarRewardData::List TournamentStarRewardData::ListOf(const TournamentStar& stars, std::int32_t group,
                                                                std::uint8_t grade) {
  const auto table = TheTables().TournamentRewardEx();
  const auto* free = table ? table->GetTournamentFreeRewards(group, grade) : nullptr;
  const auto* special = table ? table->GetTournamentSpecialRewards(group, grade) : nullptr;
  // A missing table leaves both pointers null, so it ends here too, and the code below can use the
  // table and both lists without further checks.
  if (!free || !special || free->size() != special->size()) return LogOut::LogAlwaysError("Invalid table Data"), List();
  const std::int32_t shopIndex = table->GetTournamentShopIdx(group, grade);
  const auto& purchases = stars.BuyRewardInfo.OrEmpty();
  // One purchase of whatever index opens the special side, while the rewards already taken are
  // looked up under the shop index of this group and grade.
  const bool hasBought = !purchases.BuyShopIndices.OrEmpty().empty();
  const auto* taken = purchases.RewardReceivedByShopIndex.OrEmpty().Find(shopIndex);
  const auto goodsOf = [](const golf::TbTournamentReward& row) {
    return Reward(REWARD_TYPE(row.RewardType), row.RewardSubType, row.RewardValue);
  };
  List list;
  for (std::size_t i = 0; i < free->size(); ++i) {
    const golf::TbTournamentReward &first = *(*free)[i], &second = *(*special)[i];
    const std::int32_t needed = first.RequireStarCnt;
    const bool isReached = stars.StarCount >= needed;
    ViewState freeState = ViewState::Lock, specialState = ViewState::Lock;
    if (isReached) {
      // Without a RewardedList a reached free reward is None: it shows neither lock nor check
      // mark, a click opens its details, and it doesn't count as claimable.
      freeState = !stars.RewardedList                  ? ViewState::None
                  : holds(*stars.RewardedList, needed) ? ViewState::Rewarded
                                                       : ViewState::UnLock;
    }
    // The special side needs both the stars and a purchase. No entry under the shop index means
    // that nothing was taken yet, so the reward is UnLock and not None.
    if (isReached && hasBought) {
      specialState = taken && holds(taken->OrEmpty(), needed) ? ViewState::Rewarded : ViewState::UnLock;
    }
    // A RewardType of -1 marks a side without a reward. The free side carries shop index 0, and
    // claim sends that index along, so the requests for the two sides of a step differ by it.
    list.push_back(Ptr<TournamentStarRewardData>::Make(
        needed, isReached, Side{goodsOf(first), first.RewardType != -1, freeState, 0},
        Side{goodsOf(second), second.RewardType != -1, specialState, shopIndex}));
  }
  return list;
}

// --- A reward

std::string UiRewardBubble::AmountText(const Reward& reward) {
  if (reward.Type == REWARD_TYPE::BOX) return "";
  // Gold is shortened by ToKMB; 5 of something else reads X5.
  return reward.Type == REWARD_TYPE::GOLD ? tblStringEx::ToKMB(reward.Amount) : FormatText("X{0}", reward.Amount);
}

void UiRewardBubble::Show(const Reward& reward, bool isLocked, bool isTaken) {
  const bool isChest = reward.Type == REWARD_TYPE::BOX;
  const auto chest = isChest ? TheTables().ChestDatas.Find(reward.Index) : nullptr;
  // A chest that the table doesn't know gets the picture of grade 1.
  goodsIcon->Sprite = isChest ? CommonResourceContainer::Instance()->GetChestIcon(chest ? chest->ChestGrade : 1)
                              : RewardLook::Picture(reward);
  itemCount->SetText(AmountText(reward));
  lockIcon->SetActive(isLocked);
  checkIcon->SetActive(isTaken);
}

// --- A number of stars

void UiTournamentStarRewardCell::OnWake() {
  // The handlers read _step when the click comes, not when they are set up, so a row that is used
  // again for another step claims the one it shows now.
  Listen(free->button->Clicked, [this] { claim(_step->Free, *free); });
  Listen(special->button->Clicked, [this] { claim(_step->Special, *special); });
}

void UiTournamentStarRewardCell::UpdateItemData(const Ptr<TournamentStarRewardData>& step) {
  _step = step;
  stepText->SetText(std::to_string(step->Stars));
  gaugeInner->SetActive(step->IsReached);
  const auto show = [](UiRewardBubble& bubble, const TournamentStarRewardData::Side& side) {
    // A side without a reward hides its whole bubble, and its Goods, made from a row of type -1,
    // aren't drawn.
    bubble.SetActive(side.IsThere);
    if (side.IsThere) bubble.Show(side.Goods, side.State == ViewState::Lock, side.State == ViewState::Rewarded);
  };
  show(*free, step->Free);
  show(*special, step->Special);
}

// Takes a reward, or tells more of one that can't be taken.
void UiTournamentStarRewardCell::claim(const TournamentStarRewardData::Side& side, const UiRewardBubble& bubble) const {
  if (side.State != ViewState::UnLock) return RewardDetails::Show(side.Goods);
  // The goods fly off before the server has answered. A chest is left out, as showChest opens it
  // once the answer is there.
  if (side.Goods.Type != REWARD_TYPE::BOX) UiGoodsParticleMaker::Fly(side.Goods, bubble.goodsIcon->Object());
  ClientNetworkManager::RequestTournamentRewardReq(_step->Stars, side.ShopIndex);
}

// --- All of them

// Opens the chest that was won. Its row in the table says what it looks like.
static void showChest(const PinewickGame::TournamentRewardRes& answer) {
  // For a chest, RewardSubType is the key into ChestDatas. The grade goes to the view model before
  // the items; without a row in the table only the items are passed on.
  if (REWARD_TYPE(answer.RewardType) != REWARD_TYPE::BOX || !answer.ChestItem) return;
  const auto display = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  const auto chest = TheTables().ChestDatas.Find(answer.RewardSubType);
  if (chest) display->OnRecvUsedChestGrade(std::int16_t(chest->ChestGrade));
  display->OnGetItemTourChest(answer.ChestItem);
}

void UiTournamentStarRewardBoard::OnWake() {
  const ClientNetworkManager& network = TheNetwork();
  Listen(network.WhenReceiveTournamentRewardRes, [](const auto& answer) {
    const auto& state = TheUser().tournamentData;
    // Asks for the same kind of season that the player is in; without tournament data it asks for
    // the regular one.
    ClientNetworkManager::RequestTournamentPlayInfo(state && state->IsPreSeason());
    showChest(*answer);
  });
  Listen(network.WhenReceiveShopProductBuy, [this](const auto& answer) {
    const auto item = TheTables().ShopDatas.Find(answer->ShopIdx);
    // Answers to other shop purchases arrive here as well. They must be dropped first, because
    // AdditionalInfo is decoded as stars.
    const bool isOurs = item && ShopCategory(item->TbShop->CategoryIdX) == ShopCategory::TournamentSpecialReward;
    if (!isOurs || !answer->AdditionalInfo) return;
    const auto stars = Decode<Maybe<TournamentStar>>(*answer->AdditionalInfo);
    if (stars) UpdateTournamentRewardBoard(*stars);
  });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(buyButton->Clicked, [this] {
    // The offer is made at the first click, beside this board under the same parent, and used
    // again after that.
    if (!_offer) _offer = Template<UiSpecialRewardBuyPopup>().Make(Object().Parent());
    _offer->OpenPopup();
  });
}

void UiTournamentStarRewardBoard::UpdateTournamentRewardBoard(const TournamentStar& stars) {
  const auto& state = TheUser().tournamentData;
  const auto& info = TheUser().tournamentPlayInfo;
  // The grade comes from the tournament data and the reward group from the play info, so without
  // either one the board stays as it was.
  if (!state || !info) return;
  const bool isBought = !stars.BuyRewardInfo.OrEmpty().BuyShopIndices.OrEmpty().empty();
  buyButton->SetInteractable(!isBought);
  boughtIcon->SetActive(isBought);
  starCount->SetText(std::to_string(stars.StarCount));
  const auto steps = TournamentStarRewardData::ListOf(stars, info->RewardGroup, state->GetCurrentTournamentGrade());
  if (steps.empty()) return;
  const auto claimable = [&steps](TournamentStarRewardData::Side TournamentStarRewardData::*side) {
    return std::int32_t(std::ranges::count_if(steps, [side](const auto& step) {
      const TournamentStarRewardData::Side& one = (*step).*side;
      // A side without a reward can still be UnLock once its stars are reached, so IsThere has to
      // be checked as well.
      return one.IsThere && one.State == ViewState::UnLock;
    }));
  };
  const std::int32_t free = claimable(&TournamentStarRewardData::Free);
  const std::int32_t special = claimable(&TournamentStarRewardData::Special);
  freeRedDot->Initialize(free);
  specialRedDot->Initialize(special);
  Claimable = free + special;
  list->Show(itemBase, steps);
  const auto reached = int(std::ranges::count_if(steps, [](const auto& step) { return step->IsReached; }));
  // Jumps only the first time a list is filled. With 10 of 20 steps reached it goes to index 8,
  // and never past 13; with 7 steps or fewer it stays at 0.
  if (std::exchange(_isFirstInit, false)) list->JumpTo(std::clamp(reached - 2, 0, std::max(int(steps.size()) - 7, 0)));
}
