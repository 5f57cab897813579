/*
 * Keeps the star chest, the trophy reward and the practice lock of a card in step with the
 * player's data and the server's replies. A tap sends a request or opens a popup, and the reply
 * brings the lasting change. For the star chest the way leads through the card's record: it takes
 * in the successful reply, and its properties and signal then reach the card through followRecord.
 * Failed chest requests, trophy rewards and practice purchases are dealt with by the listeners set
 * up in listenToRewards.
 */
#include <algorithm>

#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/TrainingSelectHolePopupViewModel.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/shop/ShopPackagePopupContoller.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ViewModelContainer.hpp"

// What a tour's card gives besides matches: the star chest, the reward for all trophies, and practice.

using PinewickCommon::ZRGameMode;
using Flag = ServerBitMaskFlagType;

static Ptr<golf::TbChest> chestRow(std::int32_t index) { return TheTables().ChestDatas.Find(index); }

void CourseView::listenToRewards() {
  // Only failure is handled here. After a success the record changes the stars, and
  // updateStarChestInfo shows the chest again.
  Listen(Replies<PinewickGame::GetItemTourStarChestRes>(), [this](const auto& reply) {
    if (reply.IsOk()) return;
    chestWidget->SetActive(true);  // the chest was hidden when the player asked for it
    chestButton->SetInteractable(true);
  });
  Listen(Replies<PinewickGame::GetItemTrophyChestRes>(), [this](const auto& reply) {
    // The tour is read from the request that the reply belongs to, so a card showing another tour
    // doesn't celebrate this reward.
    const auto asked = reply.Request.template As<PinewickGame::GetItemTrophyChestReq>();
    if (reply.IsOk() && asked && asked->TourId == _tourNo) whenTrophyRewardCame(*reply.Message);
  });
  Listen(Replies<PinewickGame::ShopProductBuyRes>(), [this](const auto& reply) {
    if (reply.IsOk() && _cellData) whenPracticeBought(*reply.Message);
  });
}

// --- The star chest

void CourseView::followRecord() {
  // The old subscriptions go first, or a card that is given another tour would still be redrawn by
  // the stars of the last one.
  _record.Clear();
  _record += _cellData->Star().Subscribe([this](std::int32_t stars) { updateStarChestInfo(stars); });
  _record += _cellData->StarChestIndex().Subscribe([this](std::int32_t index) { updateChestSprite(index); });
  _record += _cellData->WhenBoxAppearAniStart.Subscribe([this] { whenBoxOpenEnd(); });
  PersonalUserData& user = TheUser();
  _record += user.Gold.Subscribe([this](std::int64_t) { showFees(); });
  _record += user.Gem.Subscribe([this](std::int32_t) { showFees(); });
}

void CourseView::updateStarChestInfo(std::int32_t stars) {
  const std::int32_t needed = _cellData->TourData.RequireStarToOpenBox;
  // A tour that needs no stars has no chest to fill, and the divisions below would be by zero.
  if (needed == 0) return;
  const std::int32_t stacks = stars / needed;
  const auto& config = GlobalConfig::Instance();
  const bool accumulates = !config || config->IsAccumulateStar;
  // With 23 stars and 10 needed there are 2 full chests. When stars accumulate, the card shows
  // "3/10", a fill of 0.3 and a stack of 2. Otherwise the 23 stay, the fill is not below 1, and
  // checkChestIsFull takes that as the sign to warn before a match. A missing config counts as
  // accumulating in both places.
  if (accumulates) stars %= needed;
  stackText->SetText(std::to_string(stacks));
  stackText->SetActive(accumulates && stacks > 0);
  chestProgressText->SetText(FormatText("{0}/{1}", stars, needed));
  chestProgress->SetFill(float(stars) / float(needed));
  fullObject->SetActive(stacks > 0);
  _fullChest.Show(*chestStand, stacks > 0);
  showTutorialStep(stacks);
  chestWidget->SetActive(true);
}

// If the row or the pictures are missing, the chest keeps the picture it has.
void CourseView::updateChestSprite(std::int32_t index) {
  const auto row = chestRow(index);
  const auto& pictures = CommonResourceContainer::Instance();
  if (row && pictures) chest->Sprite = pictures->GetChestIcon(row->ChestGrade);
}

void CourseView::OnClickChestButton() {
  if (!_cellData || !canButtonClick(1500)) return;
  // Stars are checked before keys, so a player is offered keys only for a chest that is full. Once
  // the request is out the chest is hidden, until new stars or a failed reply bring it back.
  if (!_cellData->HasEnoughStarPoint()) return showChestInfoPopup();
  if (!CourseViewCellData::HasKey()) return CourseViewCellData::ActiveKeyBuyPopup();
  if (_cellData->OnStarChestClick()) chestWidget->SetActive(false);
}

void CourseView::showChestInfoPopup() const {
  const golf::TbTour& tour = _cellData->TourData;
  // Without the new system, the tour's trophy reward subtype serves as the row of the chest table.
  const auto row = chestRow(useNewRewardSystem ? _cellData->StarChestIndex().Get() : tour.TrophyMaxRewardSubtype);
  if (row) TheModels().SafeResolve<ShopChestPopupViewModel>()->SetChestForView(row);
}

// Shows the next chest, when the player has seen what was in the last one.
void CourseView::whenBoxOpenEnd() {
  // The record has already taken over the next chest's stars when this runs, so the animator is
  // enabled only if that chest is full as well.
  tourStarBoxAnim->SetEnabled(_cellData->HasEnoughStarPoint());
  tourStarBoxAnim->SetTrigger("Appear");
}

// Leads the player to the first full chest that he ever gets, with a hint. Not while a friend waits for him.
void CourseView::showTutorialStep(std::int32_t stacks) {
  // Runs with every change of the stars, so the flag keeps the guide from starting again once the
  // chest has been opened.
  PersonalUserData& user = TheUser();
  const auto& tutorial = ChestOpenTutorialManager::Instance();
  const bool isInvited = bool(TheModels().SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom);
  const bool isFirst = stacks > 0 && !isInvited && !user.HasBitMaskFlag(Flag::TUTORIAL_CHESTOPEN_CLEAR) && tutorial;
  // The button is off during the two seconds before the hint, so that the chest can't be opened
  // ahead of the guide. In all other cases this line turns it on again.
  chestButton->SetInteractable(!isFirst);
  if (!isFirst) return;
  constexpr float beforeHint = 2;
  ShopPackagePopupContoller::Instance().Clear();
  tutorial->ShowTouchBlockMask(true);
  user.UpdateServerTutorialStep(SERVER_TUTORIAL_STEP::TUTORIAL_CHEST_OPEN);
  tutorial->chestTour = _tourNo;
  const auto open = [self = Ref(*this)] {
    // The flag is set before the chest is asked for, so GetItemTourStarChestReq finds it there and
    // doesn't add it a second time.
    TheUser().AddBitMaskFlag(Flag::TUTORIAL_CHESTOPEN_CLEAR);
    if (const auto& manager = ChestOpenTutorialManager::Instance()) manager->EndChestTutorial();
    // The button stays off while a request is under way. If none could be sent, it is turned on at
    // once.
    if (self) self->chestButton->SetInteractable(!self->_cellData->OnStarChestClick());
  };
  // The timer belongs to the tutorial, not to the card: when the card is gone there is nothing to point at, and the
  // screen must be free again.
  tutorial->Own(After(beforeHint, [self = Ref(*this), open] {
    const auto& manager = ChestOpenTutorialManager::Instance();
    if (self) self->chestButton->SetInteractable(true);  // as long as the mask is there, it takes the touch
    // The tutorial may have ended during the wait, and then no step must be set.
    if (!manager || !ChestOpenTutorialManager::nowPlayingtutorial) return;
    if (!self || !self->IsActive()) return manager->EndChestTutorial();
    manager->SetStep(self->chestButton->Object(), open, "TUTORIAL_MASK_OPEN");
  }));
}

// --- The reward for all trophies

void CourseView::setTrophyReward() {
  if (!_cellData) return;
  const golf::TbTour& tour = _cellData->TourData;
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    trophyRewardIcon->Sprite = trophyRewaedReceiveButtonIcon->Sprite =
        pictures->GetRewardIcon(REWARD_TYPE(tour.TrophyMaxRewardType), tour.TrophyMaxRewardSubtype);
  }
  const auto* entry = TheUser().TourTrophys.OrEmpty().Find(tour.TourNo);
  const PinewickCommon::TourTrophy state = entry != nullptr ? entry->OrEmpty() : PinewickCommon::TourTrophy();
  // The icon is shown until the reward has been collected, the button only between reaching the
  // goal and collecting.
  trophyRewardIcon->SetActive(!state.RewardComplete);
  trophyRewaedReceiveButton->SetActive(state.MaxComplete && !state.RewardComplete);
}

void CourseView::OnClickTrophyRewardButton() {
  // Nothing changes on the card yet; whenTrophyRewardCame does that when the server has agreed.
  if (canButtonClick(1000)) ClientNetworkManager::RequestItemTrophyChest(_tourNo);
}

void CourseView::whenTrophyRewardCame(const PinewickGame::GetItemTrophyChestRes& answer) {
  const golf::TbTour& tour = _cellData->TourData;
  const Reward reward(REWARD_TYPE(tour.TrophyMaxRewardType), tour.TrophyMaxRewardSubtype, tour.TrophyMaxRewardValue);
  // A chest is shown with the contents from the answer, and with grade 0 if its row is missing.
  // Other rewards fly, and are given the icon while it is still shown, before setTrophyReward can
  // hide it.
  if (IsChest(reward.Type)) {
    const auto row = chestRow(reward.Index);
    AnswerSteps::ShowChest(answer.ChestItem, row ? row->ChestGrade : 0);
  } else {
    UiGoodsParticleMaker::Fly(reward, trophyRewardIcon->Object());
  }
  // The player's data must be updated first, because setTrophyReward reads the state from there.
  TheUser().UpdateTourTrophysReward(_tourNo);
  setTrophyReward();
}

// --- Practice

void CourseView::OnClickTrainingButton() {
  if (!_cellData) return;
  // The same button serves both states: an open tour goes on to the choice of holes, a locked one
  // to the purchase.
  if (!_isLock) return TheModels().SafeResolve<TrainingSelectHolePopupViewModel>()->SetTour(_tourNo);
  const golf::TbTour& tour = _cellData->TourData;
  const std::int32_t price = TbTourEx::GetPracticeUnlockFee(tour, ZRGameMode::PRACTICE);
  // A player with exactly the price goes on to the question; one gem less leads to the offer of
  // gems.
  if (TheUser().Gem < price) {
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem();
  }
  const auto balance = TheTables().TbBalance();
  const bool isTutorial = balance && tour.TourNo == balance->TUTORIAL_AI_MATCHING_TOUR;
  // The product is copied, not read from the card later: the card may show another tour by the
  // time the player says yes.
  const auto buy = [index = tour.TrainingTourUnlock] {
    const auto row = TheTables().ShopDatas.Find(index);
    if (row) ShopPurchasePacketSender::Send(row->Category, index);
  };
  PopupManager::Instance()->ShowYesNoPopUp(
      GameText("COMMON_NOTICE_POPUP_TITLE"),
      FormatText(GameText("TRAINING_MODE_UNLOCK2"), isTutorial ? 1 : tour.TourNo, price), {}, buy);
}

// Replies to every purchase in the shop arrive here, so both the product of this tour and its
// category must match before the lock is opened.
void CourseView::whenPracticeBought(const PinewickGame::ShopProductBuyRes& answer) {
  const std::int32_t product = TbTourEx::GetPracticeUnlockFeeShopIdx(_cellData->TourData, _gameMode);
  const auto row = TheTables().ShopDatas.Find(answer.ShopIdx);
  if (answer.ShopIdx != product || !row || row->Category != PinewickCommon::ShopCategory::TrainingUnlock) return;
  TheUser().SetTourPracticeOpen(_tourNo, true);
  // The record's lock is cleared with the card's own, or the tour would count as locked again when
  // the card next reads it from there.
  _isLock = _cellData->IsLock = false;
  SetLock(true, "");  // the lock stays until the show has taken it away
  refreshTourData();
  PlayUnlockAni();
}
