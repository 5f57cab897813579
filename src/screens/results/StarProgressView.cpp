/*
 * Keeps a star count and its gauge in step with the player's record, and asks the server for the
 * chest once there are enough stars. The tour comes from the match's room and is set before the
 * count, as its row says how many stars a chest takes. SetCurrent and SetMax both end in
 * updateProgress, which works out the fill and the look of a full chest. FlyIn steps the count
 * back, and a routine brings it up again star by star. A press of the button sends the request,
 * and a listener set up in OnWake takes the reply.
 */
#include "screens/results/StarProgressView.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "screens/home/CourseViewCellData.hpp"
#include "screens/results/ResultWidgets.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(StarProgressView, "Result/Stars")

using PinewickCommon::TourStar;

// Null both for a tour without an entry and for an entry that is empty.
static const TourStar* recordOf(std::int32_t tour) {
  const Maybe<TourStar>* star = TheUser().TourStars.OrEmpty().Find(tour);
  return star != nullptr && *star ? &**star : nullptr;
}

static bool starsAccumulate() {
  const auto& config = GlobalConfig::Instance();
  return !config || config->IsAccumulateStar;
}

void StarProgressView::OnWake() {
  // Comes before showRecord, which already draws the gauge in one of the two ways.
  _accumulates = starsAccumulate();
  stackText->SetActive(false);
  button->SetInteractable(false);
  showRecord();
  Listen(button->Clicked, &StarProgressView::onButtonClick);
  Listen(TheNetwork().WhenReceiveBattleResultLoadRes, [this](const auto&) { showChest(); });
  Listen(Replies<PinewickGame::GetItemTourStarChestRes>(), [this](const auto& reply) {
    const auto asked = reply.Request.template As<PinewickGame::GetItemTourStarChestReq>();
    // Drops replies to a request for another tour.
    if (!asked || !_tourData || asked->TourId != _tourData->TourNo || !reply.Message) return;
    if (reply.IsOk()) return whenOpened(reply.Message->NextTourStar.OrEmpty());
    if (*reply.Result != PinewickGame::Result::LackTourStar) return NetworkPopups::Refused(*reply.Result, "ERROR");
    // The server hasn't counted this match yet.
    NetworkPopups::Tell("ERROR", "INGAME_RESULT_WAIT_REWARD",
                        [] { TheNetwork().RequestProtocolToGameServer(PinewickGame::TourStarDataReq()); });
  });
}

// Hides the gauge on tours that have no chest.
void StarProgressView::OnEnable() {
  if (lacksChest()) SetActive(false);
}

// False while the tour is still unknown, so the gauge isn't hidden too early.
bool StarProgressView::lacksChest() const { return _tourData && _tourData->RequireStarToOpenBox < 1; }

// --- The tour

void StarProgressView::showRecord() {
  // Goes first, because it sets the tour whose record is read next.
  showChest();
  const TourStar* const record = _tourData ? recordOf(_tourData->TourNo) : nullptr;
  SetCurrent(record != nullptr ? record->Amount : 0, 0);
}

void StarProgressView::showChest() {
  const auto& room = TheMatch().roomInfo;
  if (!room) return;
  const std::int32_t tour = TourOfRewards(Number(room->byTourType));
  SetTour(tour);
  const auto& pictures = CommonResourceContainer::Instance();
  // The tour's default picture stands in until the record names a chest that the tables know.
  if (pictures) chestImage->Sprite = pictures->GetChestIcon(CourseViewCellData::DefaultTourChestGrade(tour));
  if (const TourStar* const record = recordOf(tour)) updateChestSprite(record->ChestIdx);
}

// An unknown tour leaves the previous one in place. Nothing is redrawn here: the gauge follows
// with the next SetCurrent or SetMax.
void StarProgressView::SetTour(std::int32_t tour) {
  const auto row = TheTables().TourDatas.Find(tour);
  if (!row) return;
  _tourData = row;
  _maxStar = row->RequireStarToOpenBox;
  tourText->SetParameter("no", TourOfRewards(tour));
}

void StarProgressView::updateChestSprite(std::int32_t index) {
  const auto row = TheTables().ChestDatas.Find(index);
  const auto& pictures = CommonResourceContainer::Instance();
  if (row && pictures) chestImage->Sprite = pictures->GetChestIcon(row->ChestGrade);
}

// --- The stars

void StarProgressView::SetCurrent(std::int32_t stars, float seconds) {
  _curStar = stars;
  updateProgress(seconds);
}

void StarProgressView::SetMax(std::int32_t stars) {
  _maxStar = stars;
  updateProgress(0);
}

void StarProgressView::updateProgress(float seconds) {
  _tween.Kill();
  // Also keeps the divisions below from dividing by zero.
  if (_maxStar < 1) return progressMask->SetFill(0);
  if (_accumulates) {
    fillStack(seconds);
  } else {
    progressMask->SetFill(float(_curStar) / float(_maxStar));
    showCount(_curStar);
  }
  // The stack counts at once, so a chest looks full while the gauge is still moving. Without
  // accumulation the stack stays 0 and the fill decides.
  const bool isFull = _curStack >= 1 || progressMask->Fill() >= 1;
  for (const auto& object : fullObjects) object->SetActive(isFull);
  for (const auto& component : fullComponents) component->SetEnabled(isFull);
  // Only a change starts or ends the show, so further stars don't start it anew.
  if (std::exchange(_isFull, isFull) != isFull) _fullChest.Show(*chestStand, isFull);
  if (isFull) return;
  // Brings the chest back to how it was before the show of a full one.
  SceneObject& chest = chestImage->Object();
  chest.SetLocalScale(Vector3::One());
  chest.SetLocalRotation({});
}

// Moves the gauge. A chest that has just become full first fills it, and then it begins anew.
void StarProgressView::fillStack(float seconds) {
  _curStack = _curStar / _maxStar;
  const std::int32_t rest = _curStar % _maxStar;
  // With 10 stars to a chest, 7 give 0.7. 20 give a stack of 2 and a rest of 0, so the target is 1
  // rather than 0.
  const float target = rest == 0 && _curStack >= 1 ? 1 : float(rest) / float(_maxStar);
  // The gauge never runs backwards: for a lower target it jumps.
  if (seconds <= 0 || progressMask->Fill() > target) return whenFilled();
  _tween = FillTo(*progressMask, target, seconds).OnComplete([this] { whenFilled(); });
}

// Sets the fill to the rest, so 20 of 10 ends as an empty gauge, "0/10" and a stack of 2.
void StarProgressView::whenFilled() {
  const std::int32_t rest = _curStar % _maxStar;
  progressMask->SetFill(float(rest) / float(_maxStar));
  stackText->SetActive(_curStack > 0);
  stackText->SetText(std::to_string(_curStack));
  showCount(rest);
}

void StarProgressView::showCount(std::int32_t stars) { progressText->SetText(FormatText("{0}/{1}", stars, _maxStar)); }

void StarProgressView::FlyIn(Ref<SceneObject> from, const Sprite& picture, std::int32_t stars, std::int32_t counted) {
  showRecord();
  if (lacksChest()) return;
  const bool takesNoMore = !_accumulates && _tourData && TheUser().CanOpenTourChest(_tourData->TourNo);
  if (stars < 1 || takesNoMore) return IncreaseComplete();
  // With 12 stars on record and 3 of them counted, the gauge starts from 9.
  DecreaseCurCountForDirection(counted, 0);
  _flight.Start(*this, fly(std::move(from), picture, stars));
}

// Takes its arguments by value, as it outlives the call that started it. If the place or the
// particle maker is missing, the stars still count and the button is still freed.
Routine StarProgressView::fly(Ref<SceneObject> from, Sprite picture, std::int32_t stars) {
  co_await NextFrame();  // by then everything stands in its place
  const auto& goods = UiGoodsParticleMaker::Instance();
  if (goods && from) goods->SpawnItemParticle(from->Position(), starTransfrom, picture, stars, false, true);
  co_await Seconds(1.2f);
  for (std::int32_t i = 0; i < stars; ++i) {
    co_await Seconds(0.2f);
    IncreaseCount();
  }
  IncreaseComplete();
}

// --- The chest

void StarProgressView::onButtonClick() {
  if (!_tourData) return;
  // The division is whole: 9 stars of 10 give 0, and 10 give 1. The max guards against a tour not
  // yet giving a number.
  if (_curStar / std::max(_maxStar, 1) < 1) return uiResultChestDescription->ShowAlarmText();
  if (!CourseViewCellData::HasKey()) return _showKeyBuyPopup();
  CourseViewCellData::GetItemTourStarChestReq(_tourData->TourNo);
}

// Shows the next chest, once the player has seen what was in this one.
void StarProgressView::whenOpened(const TourStar& next) {
  const auto chests = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  // Keeps its own copy of the next record for use after the reply has been handled, and runs once.
  _shown = Stream(chests->WhenBoxOpenAllCompleted).First().Subscribe([this, next] {
    SetCurrent(next.Amount, 0);
    updateChestSprite(next.ChestIdx);
    // Relies on SetCurrent above having renewed the stack: it fires only if another chest is full
    // already.
    if (_curStack > 0) trophyMaxAnimator->SetTrigger("Appear");
  });
}
