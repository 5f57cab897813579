/*
 * Works out once, while a card's record is built, whether its tour is locked, and from then on
 * keeps the tour's stars and chest index in two properties that the card can follow. The values
 * come from the player's data at first, then from each update that carries stars, and after a
 * chest from the server's reply. That reply is held back until the player has finished with the
 * box. Requests for a match or a chest go out from here too, and return false if nothing was sent.
 */
#include "screens/home/CourseViewCellData.hpp"

#include "engine/Stream.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/home/CourseModel.hpp"
#include "screens/rewards/KeyBuyPopupViewModel.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/social/FriendsBattleWaitingRoomViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::TourStar;
using PinewickCommon::ZRGameMode;

CourseViewCellData::CourseViewCellData(golf::TbTour tour, ZRGameMode mode, std::int32_t nowTrophyMax,
                                       std::int32_t tourTrophy, Callbacks callbacks, float driverPower)
    : TourData(std::move(tour)),
      GameMode(mode),
      TourTrophy(tourTrophy),
      DriverPower(driverPower),
      Calls(std::move(callbacks)) {
  unlock(nowTrophyMax);
  const auto courses = TheModels().SafeResolve<CourseModel>();
  NeedShowUnlockAni = courses->UnlockTour == TourData.TourNo;
  listenToChest();
  updateStars(TheUser().TourStars);
  _subscriptions += TheNetwork().WhenUpdateUserData.Subscribe([this](const auto& answer) {
    // An update without stars is skipped, because updateStars takes an absent map for zero stars
    // and would empty the chest.
    if (answer->TourStars) updateStars(answer->TourStars);
  });
}

CourseViewCellData::~CourseViewCellData() = default;

// Opens the tour for a player who has trophies enough, or once had.
void CourseViewCellData::unlock(std::int32_t nowTrophyMax) {
  const PersonalUserData& user = TheUser();
  // The highest count decides first, so trophies lost later don't close a tour: with 300 needed,
  // 320 once and 250 now, it is open.
  IsLock = TourData.UnlockTotalTrophy > nowTrophyMax;
  if (GameMode == ZRGameMode::PRACTICE && user.IsTourPracticeOpen(TourData.TourNo)) IsLock = false;
  if (!IsLock) return;
  // With 300 needed and 260 now, NeedTrophy becomes "40". If the present count has already passed
  // the limit, the tour opens here after all.
  const std::int32_t missing = TourData.UnlockTotalTrophy - user.TrophyNum;
  IsLock = missing > 0;
  NeedTrophy = std::to_string(missing);
}

bool CourseViewCellData::OnPlayButtonClick(std::int32_t tour) {
  // The waiting room must know the tour before the connection is asked for; the player's own
  // choice is stored only once the request has gone out.
  if (IsFriends(TheNetwork().GameMode())) {
    TheModels().SafeResolve<FriendsBattleWaitingRoomViewModel>()->TourNo = tour;
  }
  if (!TheNetwork().RequestBattleServerConnect(tour)) return false;
  TheUser().modeInfo.selectedTourNo = tour;
  return true;
}

// --- The star chest

std::int32_t CourseViewCellData::DefaultTourChestGrade(std::int32_t tour) {
  return tour == Number(PinewickCommon::ZRTourType::TUTORIAL) ? 1 : 2;
}

void CourseViewCellData::updateStars(const Stars& stars) {
  constexpr std::int32_t anyChest = 14;
  // No entry, or an empty one, means zero stars and the first chest in the table with this tour
  // and its default grade. Index 0 stands for "none found yet", and 14 is taken if the search ends
  // without a match.
  const Maybe<TourStar>* star = stars.OrEmpty().Find(TourData.TourNo);
  if (star != nullptr && *star) {
    _starProperty = (*star)->Amount;
    _starChestIndexProperty = (*star)->ChestIdx;
    return;
  }
  const auto chests = TheTables().ChestDatas();
  std::int32_t first = 0;
  for (const auto& [index, chest] : chests ? chests->ChestsByIndex() : Table<golf::TbChest>()) {
    const bool isDefault = chest->ChestGrade == DefaultTourChestGrade(TourData.TourNo);
    if (first == 0 && chest->Tour == TourData.TourNo && isDefault) first = index;
  }
  _starProperty = 0;
  _starChestIndexProperty = first != 0 ? first : anyChest;
}

bool CourseViewCellData::HasKey() { return TheUser().KeyCount > 0; }

void CourseViewCellData::ActiveKeyBuyPopup() { TheModels().SafeResolve<KeyBuyPopupViewModel>()->SetVisible(true); }

bool CourseViewCellData::OnStarChestClick() {
  if (!HasEnoughStarPoint() || !HasKey()) return false;
  GetItemTourStarChestReq(TourData.TourNo);
  return true;
}

void CourseViewCellData::GetItemTourStarChestReq(std::int32_t tour) {
  PinewickGame::GetItemTourStarChestReq request;
  request.TourId = tour;
  TheNetwork().RequestProtocolToGameServer(request);
  // Whoever opens a chest by himself needs no guide to his first one any more.
  using enum ServerBitMaskFlagType;
  if (!TheUser().HasBitMaskFlag(TUTORIAL_CHESTOPEN_CLEAR)) TheUser().AddBitMaskFlag(TUTORIAL_CHESTOPEN_CLEAR);
}

void CourseViewCellData::listenToChest() {
  _subscriptions += Replies<PinewickGame::GetItemTourStarChestRes>().Subscribe([this](const auto& reply) {
    // Every card's record hears these replies, so those for other tours are dropped.
    if (!reply.IsOk() || reply.Message->TourId != TourData.TourNo) return;
    const auto rewards = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
    _shown = Stream(rewards->WhenBoxOpenAllCompleted).First().Subscribe([this, next = reply.Message->NextTourStar] {
      // Both values are set before the signal is raised, since its listener on the card asks
      // HasEnoughStarPoint and must get the new count.
      _starProperty = next.OrEmpty().Amount;
      _starChestIndexProperty = next.OrEmpty().ChestIdx;
      WhenBoxAppearAniStart.Raise();
    });
  });
}
