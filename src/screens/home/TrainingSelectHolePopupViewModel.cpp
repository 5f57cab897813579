/*
 * Gathers the courses and holes of a tour for the practice popup, sends the request to play one,
 * and starts the match with a room built here once the answer comes. SetTour fills the model and
 * opens the popup. A chosen hole passes through prepare(), which stores mode, tour and hole in
 * shared state before the request goes out. The subscription made in the constructor waits for a
 * successful practice answer, reads the stored hole back and hands the room to the match manager.
 * The remaining functions put the player's profile, items and bags into the form that a room
 * carries.
 */
#include "screens/home/TrainingSelectHolePopupViewModel.hpp"

#include <algorithm>
#include <limits>

#include "downloads/TourPatchModel.hpp"
#include "engine/Stream.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Result.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/EquipModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/WhileOpen.hpp"

HOME_MODEL(TrainingSelectHolePopupViewModel)

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;
using PinewickCommon::ZRItemType;

TrainingSelectHolePopupViewModel::TrainingSelectHolePopupViewModel() {
  // Two frames later the client has dealt with the answer.
  const auto ended = Stream(TheNetwork().WhenRequestEnded).DelayFrames(2);
  // Answers to other requests arrive here as well, so type, mode and result are checked before a
  // match is started.
  _answers = ended.Subscribe([this](const RequestEnd& end) {
    const auto answer = end.Answer.As<PinewickGame::BattleConnectRes>();
    const bool isPractice = answer && answer->GameMode == ZRGameMode::PRACTICE;
    if (!isPractice || answer->Result != PinewickGame::Result::OK) return;
    MatchManager& match = TheMatch();
    // The hole isn't taken from the answer but from modeInfo, where prepare() left it. The room
    // goes in before the start, which has no room of its own to pass on.
    match.ProcessPacketSystem(MakeRoomInfo(TheUser().modeInfo.selectedHoleNo));
    match.DoOnReceiveStartGame();
  });
}

TrainingSelectHolePopupViewModel::~TrainingSelectHolePopupViewModel() = default;

void TrainingSelectHolePopupViewModel::SetTour(std::int32_t number) {
  TableManager& tables = TheTables();
  const auto courses = tables.CourseDatas();
  const auto holes = tables.HoleDatas();
  const auto tour = tables.TourDatas.Find(number);
  // An unknown tour or a missing table leaves the model untouched: the former tour, courses and
  // visibility stay.
  if (!tour || !courses || !holes) return;
  _tour = *tour;
  // A tour without a fee for practice costs 0, and the popup then hides the button for the video.
  EntryFee = tables.EntryFeeDataEx.Find(number, ZRGameMode::PRACTICE).ValueOr(0);
  _courses.clear();
  for (const std::int32_t index : TbTourEx::GetCoursesIndex(_tour)) {
    const auto row = FindRow(*courses, index);
    // An index without a row is skipped, and so is an unknown hole below; the rest of the tour can
    // still be played.
    if (!row) continue;
    std::vector<std::int32_t> numbers = TbCourseEx::GetHoleIndexes(*row);
    // The popup fills its buttons in the order of Holes, so the numbers are sorted before they are
    // added.
    std::ranges::sort(numbers);
    Course course{*row, {}};
    for (const std::int32_t hole : numbers) {
      if (const auto known = FindRow(*holes, hole)) course.Holes.Add(hole, known);
    }
    _courses.push_back(std::move(course));
  }
  SetVisible(!_courses.empty());
}

// --- Into the match

void TrainingSelectHolePopupViewModel::OnClickEnterButton(std::int32_t hole) {
  // Only compares, and takes no gold. With a fee of 500, a player with 500 goes on, while one with
  // 499 is asked whether he wants to go to the shop.
  if (TheUser().Gold >= EntryFee) return MoveToTrainingScene(hole);
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("NOT_ENOUGH_ENTRY_FEE"), {},
                                           WhileOpen<TrainingSelectHolePopupViewModel>([](auto& choice) {
                                             choice.SetVisible(false);
                                             TheNetwork().GotoShopAndGold();
                                           }));
}

// Has to run before either request is sent: the answer handler takes the hole from modeInfo, and
// MakeRoomInfo uses the tour kept in this model.
void TrainingSelectHolePopupViewModel::prepare(std::int32_t hole) {
  SetVisible(false);
  // What another tour lacks may still be looked up: its question would lie over the ball.
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // Cancels only what hasn't begun to patch; a patch that is already running goes on.
  if (!patch->IsPatchingValue()) patch->Cancel();
  TheNetwork().gameMode = ZRGameMode::PRACTICE;
  auto& choice = TheUser().modeInfo;
  choice.selectedTourNo = _tour.TourNo;
  choice.selectedHoleNo = hole;
}

void TrainingSelectHolePopupViewModel::MoveToTrainingScene(std::int32_t hole) {
  prepare(hole);
  TheNetwork().RequestBattleServerConnect(_tour.TourNo);
}

// Doesn't look at the gold, so call it only after the video has been watched, as the popup does.
void TrainingSelectHolePopupViewModel::MoveToTrainingSceneByAd(std::int32_t hole) {
  prepare(hole);
  TheNetwork().RequestBattleServerConnectForTrainingByAdvertisement(_tour.TourNo);
}

// --- The room

Ptr<RsGameRoomInfo> TrainingSelectHolePopupViewModel::MakeRoomInfo(std::int32_t hole) const {
  // The limits are multiplied by this on their way into the room: a limit of 30 in the balance
  // table becomes 30000.
  constexpr std::int32_t milliseconds = 1000;
  const auto balance = TheTables().Balance();
  const auto room = Ptr<RsGameRoomInfo>::Make();
  room->ulGameRoomUID = 1;
  // Must agree with the slotId of 1 in makePlayer(), so that the only player in the room is both
  // this one and its owner.
  room->byMySlotID = room->byOwnerSlotID = 1;
  room->byGameMode = ZRGameMode::PRACTICE;
  // The number of the tour serves as its type; 0, which a model without a tour may have, is
  // replaced by 1.
  room->byTourType = PinewickCommon::ZRTourType(_tour.TourNo != 0 ? _tour.TourNo : 1);
  room->byCreateMode = ZRCreateMode::WITH_TOGETHER;
  room->byPlayMode = ZRPlayMode::FREE_FOR_ALL;
  room->arrPlayerInfo.Emplace().emplace_back(makePlayer());
  room->CourseNo = MatchManager::GetCourseIdxFromHoleNo(hole);
  room->HoleNo = hole;
  room->ShotLimitTime = balance->SHOT_LIMIT_TIME * milliseconds;
  room->BallFlightLimitTime = balance->SHOT_ROLLING_ALIVE_TIME_LIMIT * milliseconds;
  // Fixed here at 600000 milliseconds, ten minutes, while the other limits come from the balance
  // table.
  room->GamePlayLimitTime = 600 * milliseconds;
  room->AckSetupShotLimitTime = balance->ETC_ALIVE_TIME_LIMIT * milliseconds;
  room->RoomState = ZRGameRoomState::WAIT;
  // Emplace() without arguments makes a field present but empty, so whoever reads the room finds a
  // value there instead of none.
  room->arrInGameMission.Emplace();
  room->Round = 1;
  room->ScoreBook.Emplace();
  room->InviteFriends.Emplace();
  room->WaitStatePastTime = 4;
  room->RoundHolePar = std::vector<std::int32_t>(4);
  room->LeavePlayers.Emplace();
  room->GameStartPlayersForNearpin.Emplace();
  room->ContextId = "PRACTICE";
  room->Tournament.Emplace();
  return room;
}

static PinewickCommon::UserSocialDetail myDetail() {
  const PersonalUserData& user = TheUser();
  PinewickCommon::UserSocialDetail detail;
  detail.Suid = user.UID();
  detail.Nickname = user.Nickname();
  detail.PhotoUrl = user.ProfileUrl;
  detail.Nation = user.CountryCode;
  detail.AuthPhotoUrl = user.BasePhotoUrl;
  detail.PhotoFrameId = user.ProfileFrameIdx;
  detail.Trophy = user.TrophyNum;
  // Both the id and the details are needed; otherwise ClanInfo stays unset, which tells a player
  // without a clan from one whose clan has empty fields.
  if (user.ClanId == 0 || !user.clanInfo) return detail;
  PinewickCommon::ClanSimpleInfo& clan = detail.ClanInfo.Emplace();
  clan.ClanId = user.ClanId;
  clan.Name = user.clanInfo->Name;
  clan.IconIndex = user.clanInfo->IconIndex;
  clan.LeagueGrade = user.clanInfo->LeagueGrade;
  clan.PlayerId = user.UID();
  // At least 1: a stored grade of 0 is sent as 1, and a 3 stays 3.
  clan.Grade = std::max(user.myClanGrade, std::uint8_t(1));
  return detail;
}

template <class T>
static Maybe<std::vector<Maybe<T>>> listOf(const std::vector<T>& items) {
  // The fields of the room take lists whose elements may be absent, so each item is copied into a
  // Maybe of its own.
  return std::vector<Maybe<T>>(items.begin(), items.end());
}

ZRPlayerInfo TrainingSelectHolePopupViewModel::makePlayer() {
  const PersonalUserData& user = TheUser();
  const auto equipped = TheModels().SafeResolve<EquipModel>();
  ZRPlayerInfo player;
  player.slotId = 1;
  player.UserDetail = myDetail();
  player.UserUID = user.UID();
  player.TotalTrophy = user.TrophyNum;
  player.Inventory = listOf(makeInventory());
  player.BagItem = listOf(makeBags());
  player.GolfBagSlot = PinewickCommon::GolfBagSlot{equipped->EquipIndex, user.BagSlot().SlotCount};
  player.SelectedBallIdx = equipped->BallIndex();
  player.bChangeBall = player.bLoadingDone = true;
  player.ChallengeStage.Emplace();
  player.TournamentHistory.Emplace();
  player.TournamentRoundResult.Emplace();
  player.ClubFittingOptions = user.ClubFittingOptions;
  return player;
}

// The player's things for practice: his balls, and all clubs, also those that he doesn't own.
std::vector<ZRUserItem> TrainingSelectHolePopupViewModel::makeInventory() {
  constexpr std::int32_t forEver = std::numeric_limits<std::int32_t>::max();
  const auto bag = TheModels().SafeResolve<BagViewModel>();
  const auto balls = TheTables().BallDatas();
  std::vector<ZRUserItem> items;
  for (const auto& owned : bag->AllItems().OrEmpty()) {
    const PinewickCommon::UserItem& item = owned.OrEmpty();
    // The table of balls decides what is a ball. Without that table no ball is added, but the
    // clubs below still are.
    if (!balls || !balls->Contains(item.ItemIdx)) continue;
    items.push_back({item.ItemUID, item.ItemIdx, ZRItemType::BALL, item.ItemLevel, item.Quantity, forEver});
  }
  for (const auto& [type, group] : bag->ClubGroups()) {
    for (const auto& [index, club] : group->ClubDictionary()) {
      // Left out only if both hold: no UID and a negative count. A club with UID 0 and count 0
      // stays in, which is how one that isn't owned gets into the room.
      if (club->UID == 0 && club->Count() < 0) continue;
      items.push_back({club->UID, index, ZRItemType::CLUB, club->Level(), club->Count(), forEver});
    }
  }
  return items;
}

std::vector<ZRBagItemInfo> TrainingSelectHolePopupViewModel::makeBags() {
  const auto equipped = TheModels().SafeResolve<EquipModel>();
  std::vector<ZRBagItemInfo> items;
  std::int16_t number = 0;
  for (const EquipModel::Bag& bag : equipped->AllEquipItems()) {
    // Counts from 1 and also counts empty bags, so a number always tells the place of the bag: if
    // the first bag is empty, the items of the second still carry 2.
    ++number;
    for (const auto& [type, uid] : bag) {
      // A UID of 0 marks a slot with nothing in it.
      if (uid != 0) items.push_back({number, uid, std::int16_t(Number(type))});
    }
  }
  return items;
}
