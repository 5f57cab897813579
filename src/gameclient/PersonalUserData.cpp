/*
 * Keeps the client's copy of what the server knows about the player: money, trophies, items, bags,
 * tours, clan, competitions and passes. The large answers overwrite whole parts of it, and smaller
 * methods patch single entries in between. Many parts may be absent, so readers have an answer for
 * a missing one and several writers create it first. Signals are raised after the values are in
 * place. Two kinds of change go back to the server from here: the display flags and the forced
 * return from a clan bag.
 */
#include "gameclient/PersonalUserData.hpp"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/AttributionController.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/PremiumPassState.hpp"
#include "protocol/Reward.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "sdk/Account.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/WebClient.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/PremiumPass.hpp"
#include "tables/lookups/TbTourEx.hpp"

using namespace PinewickCommon;
using PinewickCommon::TourStarChestKey;

static constexpr std::int32_t TutorialTour = Number(ZRTourType::TUTORIAL);

struct PersonalUserData::Records {
  Maybe<TotalResult> Results;
  Maybe<TourStarChestKey> ChestKey;
  Maybe<PinewickCommon::TourRouletteRedDotInfo> Roulettes;
  Maybe<tblClan> Clan;
  LeagueModel League;
  Maybe<PinewickGame::Challenge> Challenge;
};

// Members after _records are initialised from what it holds, so the class has to declare it before
// them.
PersonalUserData::PersonalUserData()
    : _records(std::make_unique<Records>()),
      TotalTourResultSummary(_records->Results),
      TourRouletteRedDotInfo(_records->Roulettes),
      clanInfo(_records->Clan),
      leagueModel(_records->League),
      Challenge(_records->Challenge),
      NearpinChallengeInfoRes(Ptr<PinewickGame::NearpinChallengeInfoRes>::Make()),
      PremiumPassState(::PremiumPassState::Max) {}
// Defined here because the unique_ptr can delete Records only where that type is complete.
PersonalUserData::~PersonalUserData() = default;

// --- Answers about the whole player

void PersonalUserData::UpdateUserData(const PinewickGame::UserDataLoadRes& answer) {
  ReceivedUserDataLoadRes = true;
  // Gets the old trophy maximum and nickname next to the new ones, so it has to run before both
  // are overwritten below.
  if (const auto& attribution = AttributionController::Instance()) {
    attribution->Tour_open(TrophyMax, answer.TrophyMax, Nickname().OrEmpty(),
                           answer.UserDetail.OrEmpty().Nickname.OrEmpty());
  }
  UpdateUserSocialDetail(answer.UserDetail);
  Gold = answer.Gold;
  Gem = answer.Gem;
  TrophyMax = answer.TrophyMax;
  TourTrophys = answer.TourTrophys;
  PinChest = answer.PinSlot;
  Inventory = answer.Inventory;
  GolfBag = answer.GolfBag;
  tournamentData = Ptr<TournamentEx>::Make(answer.Tournament.OrEmpty());
  NicknameChangeCount = answer.NicknameChangeCount;
  TotalTourResultSummary = answer.TotalTourResultSummary;
  Challenge = answer.Challenge;
  _tutorialStep = SERVER_TUTORIAL_STEP(answer.TutorialStep);
  serverBitMaskFlag = answer.ModeOpenDisplayNo;
  ConnectCountry = answer.ConnectCountry;
  ChoiceBall = answer.ChoiceBall;
  ClubFittingOptions = answer.ClubFittingOptions;
  TicketItems = answer.TicketItems;
  TourRouletteRedDotInfo = answer.TourRouletteRedDotInfo;
  // An answer without a key leaves the old one standing and raises no signal.
  UpdateChestKey(answer.TourStarChestKey);
  TourStars = answer.TourStars;
  // Has to follow the social detail: a clan grade of 0 there clears ClanSlot, and the slot count
  // of this answer then has the last word.
  SetGolfBagSlot(answer.GolfBagSlot);
  HasTournamentReward = answer.HasTournamentReward;
  updateLeague(answer.League);
  PiggyBank = answer.PiggyBank;
  // TrophyNum is a sum over TourTrophys, so it is counted only after those are replaced.
  UpdateTotalTourTrophy();
  OptionData::LoadSavedOption();
  // Raised last, so that subscribers see the whole answer and not a mixture of old and new.
  WhenUpdateUserData.Raise();
}

// An answer without a league keeps the one from before. Otherwise the model is emptied first, so
// that nothing from an earlier season stays in it.
void PersonalUserData::updateLeague(const Maybe<PinewickGame::League>& league) {
  if (!league) return;
  HasLeagueChange = league->NeedGradeUpdate;
  leagueModel = {};
  leagueModel.SetSeason(league->Season);
  leagueModel.LGrade = league->Grade.OrEmpty();
  leagueModel.LViewRank = league->View.OrEmpty();
  leagueModel.LDivisionRank = league->Division.OrEmpty();
}

void PersonalUserData::UpdateShortUserDataLoad(const PinewickGame::ShortUserDataLoadRes& answer) {
  UpdateUserSocialDetail(answer.UserDetail);
  TrophyMax = answer.TrophyMax;
  TourStars = answer.TourStars;
  // No trophies per tour are taken from this answer. The map is left present but empty, so
  // look-ups by tour find nothing instead of values from an earlier load.
  TourTrophys.Emplace();
  GetTourChestKeyFromChest(answer.TourStarChestKey);
  serverBitMaskFlag = answer.ClientBitFlags;
  OptionData::LoadSavedOption();
}

void PersonalUserData::UpdateBattleResultLoad(const PinewickGame::BattleResultLoadRes& answer) {
  Gem = answer.Gem;
  Gold = answer.Gold;
  // Compares the old trophy maximum with the new one and so must come before the assignment below.
  // The name counts as both old and new, because this answer doesn't change it.
  if (const auto& attribution = AttributionController::Instance()) {
    const std::string name = Nickname().OrEmpty();
    attribution->Tour_open(TrophyMax, answer.TrophyMax, name, name);
  }
  TrophyMax = answer.TrophyMax;
  // The tours and the pin chest are replaced only when the answer has them; otherwise the values
  // from before stay valid.
  if (answer.TourTrophies) {
    TourTrophys = answer.TourTrophies;
    UpdateTotalTourTrophy();
  }
  if (answer.PinChest) PinChest = answer.PinChest;
}

void PersonalUserData::UpdateUserSocialDetail(const Maybe<UserSocialDetail>& detail) {
  if (!detail) return;
  LocalPlayer::Instance().Nickname = detail->Nickname;
  ProfileUrl = detail->PhotoUrl;
  BasePhotoUrl = detail->AuthPhotoUrl;
  CountryCode = detail->Nation;
  ProfileFrameIdx = detail->PhotoFrameId;
  ProfileFramePrefIdx = detail->PhotoFrameId;
  const ClanSimpleInfo& clan = detail->ClanInfo.OrEmpty();
  ClanId = clan.ClanId;
  // Goes through the setter because grade 0 must also give up the clan's bags, which setting the
  // field alone wouldn't do.
  SetMyClanGrade(clan.Grade);
}

// --- Who the player is

bool PersonalUserData::IsMyProfileUrl(std::string_view url) const {
  // Upper and lower case don't matter. Without a picture of his own the player matches no address,
  // not even an empty one.
  return ProfileUrl && ToLower(*ProfileUrl) == ToLower(url);
}

void PersonalUserData::OnAuthenticated() {
  // The id has to be in place before attribution starts, since Init is given UID(). Without a web
  // client the id from before is used.
  if (const auto common = Norvik::WebClient::GetInstance()) LocalPlayer::Instance().UID = common->Suid;
  if (const auto& attribution = AttributionController::Instance()) attribution->Init(UID());
}

void PersonalUserData::UpdateNickName(std::string name) {
  LocalPlayer::Instance().Nickname = std::move(name);
  // Counted here so that the number is right at once; the next full load replaces it with the
  // server's count.
  ++NicknameChangeCount;
}

void PersonalUserData::UpdateNoticeInfo(const Ptr<NorvikGame::NoticeRes>& notice) {
  if (!notice) return;
  noticeInfo = notice;
  PlayerPrefEx::SetPersonalString("Notice", ToText(notice->UpdateTime));
}

// --- Accounts of other platforms

void PersonalUserData::SetLoginLinkFlag(NorvikAccountType type) { PlayerPrefEx::SetPersonalInt(EnumName(type), 0); }

// The player's mark of an account outlives the sign-in there; the platform's own service has to be signed in.
bool PersonalUserData::IsLinkedPlatform(NorvikAccountType type) {
  if (type != NorvikAccountType::GooglePlayGameService && type != NorvikAccountType::AppleGameCenter) {
    // Only the presence of the key counts. SetLoginLinkFlag writes 0, so testing the value would
    // make a linked account look unlinked.
    return PlayerPrefEx::HasPersonalKey(EnumName(type));
  }
  return Host<PlatformGames>().IsSignedIn() &&
         Norvik::Account::GameServiceAccountType == NorvikAccountType::GooglePlayGameService;
}

bool PersonalUserData::HasLinkedData() {
  using enum Norvik::NorvikAccountType;
  // A login with an Apple ID counts even when its mark was never saved.
  return std::ranges::any_of(std::array{GooglePlayGameService, AppleGameCenter, Facebook, AppleId}, IsLinkedPlatform) ||
         Norvik::Account::IsLoggedInAppleId();
}

static bool holdsFacebookReward(const PinewickGame::FreeRewardCountRes& counts) {
  return std::ranges::any_of(counts.Rewards.OrEmpty(), [](const auto& one) {
    return one.OrEmpty().RewardType == FreeRewardType::FacebookReward;
  });
}

// A known answer without a list counts as holding the reward; with no answer at all the result is
// false.
bool PersonalUserData::HasFacebookLinkReward() const {
  return rewardCount && (!rewardCount->Rewards || holdsFacebookReward(*rewardCount));
}

// The reward can be had while the list doesn't contain it. A missing list therefore gives false
// here, though HasFacebookLinkReward reads it as true.
bool PersonalUserData::CanGetFacebookLinkReward(const Ptr<PinewickGame::FreeRewardCountRes>& counts) {
  return counts && counts->Rewards && Norvik::Account::IsLoggedInFacebook() && !holdsFacebookReward(*counts);
}

// --- Money

std::int64_t PersonalUserData::GetGoodsAmountByRewardType(REWARD_TYPE type) const {
  if (type == REWARD_TYPE::GOLD) return Gold;
  if (type == REWARD_TYPE::GEM) return Gem;
  // Marks a type that isn't kept as money here. It is no balance, so a caller has to rule it out
  // before calculating with it.
  return -9999;
}

// --- Keys of the tours' star chests

const Maybe<TourStarChestKey>& PersonalUserData::ChestKey() const { return _records->ChestKey; }

void PersonalUserData::UpdateChestKey(const Maybe<TourStarChestKey>& key) {
  if (!key) return;
  // Saved before KeyCount changes, so that a subscriber can tell how many keys were added. Going
  // from 2 to 5 gives 2 and 5; a repeated answer with 5 then gives 5 and 5.
  PrefKeyCount = KeyCount;
  _records->ChestKey = key;
  KeyCount = key->Count;
  WhenChestKeyUpdated.Raise();
}

// The key can also arrive as a ticket. Other kinds are ignored, and a remaining time below zero
// becomes 0 before the usual update.
void PersonalUserData::GetTourChestKeyFromChest(const Maybe<TicketItem>& ticket) {
  if (!ticket || ticket->TicketId != TicketKind::TourStarChestKey) return;
  TourStarChestKey key(*ticket);
  key.NextRefreshRemainSec = std::max(key.NextRefreshRemainSec, 0);
  UpdateChestKey(key);
}

// --- What the player owns

void PersonalUserData::SetInventoryUserItem(const Maybe<UserItem>& item) {
  if (!item) return;
  if (!Inventory) Inventory.Emplace();
  // Items are the same when their ItemUID is, so an item sent again replaces its old state and
  // doesn't appear twice. Empty entries are passed over.
  const auto same =
      std::ranges::find_if(*Inventory, [&](const auto& one) { return one && one->ItemUID == item->ItemUID; });
  // The cast to void gives both branches the same type, which the conditional operator needs.
  same != Inventory->end() ? void(*same = item) : Inventory->push_back(item);
}

// Null for none.
static auto* ticketOf(TicketKind kind, auto& tickets) {
  using Found = decltype(&**tickets->begin());
  // Found is a pointer to const when the list is const, so one function serves both the reader and
  // the writer.
  if (!tickets) return Found();
  const auto found = std::ranges::find_if(*tickets, [&](auto& one) { return one && one->TicketId == kind; });
  return found == tickets->end() ? Found() : &**found;
}

const TicketItem* PersonalUserData::GetTicketItem(TicketKind kind) const { return ticketOf(kind, TicketItems); }

// Replaces a ticket only if one of its kind is held already. False means that nothing changed and
// no signal was raised.
bool PersonalUserData::SetTicketItem(const Maybe<TicketItem>& ticket) {
  TicketItem* held = ticket ? ticketOf(ticket->TicketId, TicketItems) : nullptr;
  if (!held) return false;
  *held = *ticket;
  WhenUpdateTicketItem.Raise(*ticket);
  return true;
}

bool PersonalUserData::AddTicketItem(const Maybe<TicketItem>& ticket) {
  if (!ticket) return false;
  // SetTicketItem has already raised the signal in this case. Going on would raise it twice and
  // put a second ticket of the same kind into the list.
  if (SetTicketItem(ticket)) return true;
  if (!TicketItems) TicketItems.Emplace();
  TicketItems->push_back(ticket);
  WhenUpdateTicketItem.Raise(*ticket);
  return true;
}

bool PersonalUserData::AddTicketItems(const Maybe<std::vector<Maybe<TicketItem>>>& tickets) {
  for (const auto& ticket : tickets.OrEmpty()) AddTicketItem(ticket);
  // Tells whether a list came at all, not whether it added something: an empty list gives true.
  return tickets.HasValue();
}

// --- Bags

void PersonalUserData::SetGolfBagSlot(const Maybe<GolfBagSlot>& slot) {
  if (!slot) return;
  _bagSlot.SelectedSlot = slot->SelectedSlot;
  SetGolfBagSlotCount(std::uint8_t(slot->SlotCount));
}

// One number carries two counts: the units are the player's own slots and the rest the clan's. 23
// gives SlotCount 3 and ClanSlot 2, while 5 gives 5 and 0. A count of 0 is taken as no news and
// changes nothing.
void PersonalUserData::SetGolfBagSlotCount(std::uint8_t count) {
  if (count == 0) return;
  _bagSlot.SlotCount = count % 10;
  ClanSlot = count / 10;
}

// --- Fitting of clubs

void PersonalUserData::SetClubFittingOptions(std::int32_t club, const FittingOptions& options) {
  // A club's options are replaced as a whole, but absent ones don't erase what is known.
  if (!options) return;
  if (!ClubFittingOptions) ClubFittingOptions.Emplace();
  (*ClubFittingOptions)[club] = options;
}

const PersonalUserData::FittingOptions& PersonalUserData::GetClubFittingOption(std::int32_t club) const {
  // Static, because the method returns a reference and a local object would be gone by then.
  static const FittingOptions none;
  const FittingOptions* options = ClubFittingOptions.OrEmpty().Find(club);
  return options ? *options : none;
}

const ClubFittingOption* PersonalUserData::GetClubFittingOption(std::int32_t club, std::int32_t index) const {
  const auto& options = GetClubFittingOption(club).OrEmpty();
  // The sign is tested before the cast, which would turn -1 into a huge number. Null also stands
  // for a place in the list that holds no option.
  if (index < 0 || std::size_t(index) >= options.size() || !options[index]) return nullptr;
  return &*options[index];
}

// Gives the number of the fitting option that improves an ability, or -1 if none does. The pairs
// are written out, so the two enums needn't agree in their numbers.
std::int32_t PersonalUserData::GetClubAbilTypeToFittingOptionType(CLUB_ABIL_TYPE ability) {
  using enum CLUB_FITTING_OPTION_TYPE;
  static const OrderedMap<CLUB_ABIL_TYPE, CLUB_FITTING_OPTION_TYPE> improvedBy{
      {CLUB_ABIL_TYPE::POWER, POWER},
      {CLUB_ABIL_TYPE::ACCURACY, ACCURACY},
      {CLUB_ABIL_TYPE::IMPACT, IMPACT},
      {CLUB_ABIL_TYPE::TOP_SPIN, TOP_SPIN},
      {CLUB_ABIL_TYPE::BACK_SPIN, BACK_SPIN},
      {CLUB_ABIL_TYPE::CURL, CURL},
      {CLUB_ABIL_TYPE::BALL_GUIDE, GUIDE},
      {CLUB_ABIL_TYPE::PERFECT_SHOT_DEGREE, PERFECT_SHOT_DEGREE},
      {CLUB_ABIL_TYPE::WIND_RESISTANCE, WIND_RESISTANCE},
  };
  const CLUB_FITTING_OPTION_TYPE* type = improvedBy.Find(ability);
  return type ? Number(*type) : -1;
}

// The upper limit for the sum of one option type. Types without a limit get the largest float, so
// that the caller can take the minimum without a special case.
static float mostThatCounts(PersonalUserData::CLUB_FITTING_OPTION_TYPE type) {
  using enum PersonalUserData::CLUB_FITTING_OPTION_TYPE;
  switch (type) {
    case ACCURACY:
    case IMPACT:
    case TOP_SPIN:
    case BACK_SPIN:
    case CURL:
    case WIND_RESISTANCE:
      return 100;
    case GUIDE:
      return 5;
    default:
      return std::numeric_limits<float>::max();
  }
}

// Adds up the options of one type and cuts the sum at that type's limit. Three ACCURACY options of
// 40 make 120 and count as 100; two GUIDE options of 3 count as 5.
float PersonalUserData::SumOfFittingOptions(const FittingOptions& options, std::int32_t type) {
  float sum = 0;
  for (const auto& option : options.OrEmpty()) {
    if (option && option->OptionType == type) sum += option->EffectValue;
  }
  return std::min(sum, mostThatCounts(CLUB_FITTING_OPTION_TYPE(type)));
}

std::string_view PersonalUserData::GetClubFittingOptionTypeDecimalPoint(std::int32_t type) {
  const auto known = CLUB_FITTING_OPTION_TYPE(type);
  // The number comes in unchecked, so one that names no enumerator gets an empty format, as NONE
  // does. With the formats below 2.5 reads 2.50 for GUIDE and 2.5 for the others.
  if (known == CLUB_FITTING_OPTION_TYPE::NONE || !IsEnumerator(known)) return "";
  return known == CLUB_FITTING_OPTION_TYPE::GUIDE ? "{0:0.00}" : "{0:0.0}";
}

// --- Tours

std::int32_t PersonalUserData::GetMaxTourIdx(std::int32_t trophyMax) {
  std::int32_t highest = 1;
  for (const auto& [number, tour] : *TheTables().TourDatas()) {
    // The first tour that fails ends the search, so the table has to run from the easiest tour to
    // the hardest. If tours 1, 2 and 3 unlock at 0, 100 and 300 trophies, a maximum of 150 gives
    // 2. Even with no match the result starts from 1.
    if (tour->UnlockTotalTrophy > trophyMax || tour->TrophyMax < 1 || tour->TourNo == TutorialTour) break;
    highest = tour->TourNo;
  }
  // Trophies alone don't open a tour that lies beyond the highest one open at present.
  return std::min(highest, TbTourEx::GetMaxOpenTour());
}

// Counts afresh from zero, so it can be called after any change. The tutorial's trophies don't
// count, and without trophy data the old sum stays.
void PersonalUserData::UpdateTotalTourTrophy() {
  if (!TourTrophys) return;
  TrophyNum = 0;
  for (const auto& [number, trophy] : *TourTrophys) {
    if (trophy && trophy->TourIdx != TutorialTour) TrophyNum += trophy->Trophy;
  }
}

// Null for none.
static auto* trophyOf(std::int32_t tour, auto& trophies) {
  // A tour can be missing from the map or be there with an empty entry; callers get null for both.
  auto* found = trophies ? trophies->Find(tour) : nullptr;
  return found && *found ? &**found : nullptr;
}

// Trophies can't fall below zero: 10 with a change of -30 becomes 0. A tour without an entry is
// left out, and TrophyNum isn't touched; UpdateTotalTourTrophy counts that.
void PersonalUserData::UpdateTrophyData(std::int32_t tour, std::int32_t change) {
  if (TourTrophy* trophy = trophyOf(tour, TourTrophys)) trophy->Trophy = std::max(trophy->Trophy + change, 0);
}

void PersonalUserData::UpdateTourTrophysReward(std::int32_t tour) {
  if (TourTrophy* trophy = trophyOf(tour, TourTrophys)) trophy->RewardComplete = true;
}

// Like the two questions after it, this answers false for a tour that has no entry.
bool PersonalUserData::IsReceiveTourTrophyReward(std::int32_t tour) const {
  const TourTrophy* trophy = trophyOf(tour, TourTrophys);
  return trophy && trophy->RewardComplete;
}

bool PersonalUserData::IsMaxTourTrophyReward(std::int32_t tour) const {
  const TourTrophy* trophy = trophyOf(tour, TourTrophys);
  return trophy && trophy->MaxComplete;
}

bool PersonalUserData::IsTourPracticeOpen(std::int32_t tour) const {
  const TourTrophy* trophy = trophyOf(tour, TourTrophys);
  return trophy && trophy->IsPracticeOpen;
}

void PersonalUserData::SetTourPracticeOpen(std::int32_t tour, bool open) {
  if (!TourTrophys) TourTrophys.Emplace();
  Maybe<TourTrophy>& trophy = (*TourTrophys)[tour];
  // A new entry needs its own number, because UpdateTotalTourTrophy recognises the tutorial by
  // TourIdx and not by the key of the map.
  if (!trophy) trophy.Emplace().TourIdx = tour;
  trophy->IsPracticeOpen = open;
}

void PersonalUserData::UpdateTourStar(std::int32_t tour, const Maybe<TourStar>& star) {
  if (!star) return;
  if (!TourStars) TourStars.Emplace();
  (*TourStars)[tour] = star;
}

// Adds to the stars held, whereas UpdateTourStar puts the given state in their place. The first
// stars of a tour create its entry.
void PersonalUserData::AddTourStar(std::int32_t tour, std::int32_t stars) {
  if (!TourStars) TourStars.Emplace();
  Maybe<TourStar>& held = (*TourStars)[tour];
  if (!held) held.Emplace().TourId = tour;
  held->Amount += stars;
}

bool PersonalUserData::CanOpenTourChest(std::int32_t tour) const {
  const Maybe<TourStar>* stars = TourStars.OrEmpty().Find(tour);
  const auto row = TheTables().TourDatas.Find(tour);
  const std::int32_t needed = row ? row->RequireStarToOpenBox : 0;  // 0 where there is no chest, as in challenges
  // Without the test for more than 0, a tour that has no chest would pass with 0 stars. If 20 are
  // needed, 19 give false and 20 give true.
  return needed > 0 && stars && *stars && (*stars)->Amount >= needed;
}

bool PersonalUserData::IsTourRouletteRedDot(std::int32_t tour) const {
  return TourRouletteRedDotInfo.OrEmpty().RedDotTours.OrEmpty().contains(tour);
}

// Tells whether anything changed: switching a tour on twice gives true and then false. Switching
// off one that has no dot gives false.
bool PersonalUserData::SetTourRouletteRedDot(std::int32_t tour, bool on) {
  if (!TourRouletteRedDotInfo) TourRouletteRedDotInfo.Emplace();
  auto& tours = TourRouletteRedDotInfo->RedDotTours;
  if (!tours) tours.Emplace();
  return on ? tours->insert(tour).second : tours->erase(tour) != 0;
}

// --- Clan

void PersonalUserData::SetMyClanInfo(const Maybe<tblClan>& info) {
  // No clan info means no clan, so the grade goes to 0 and takes the clan's bags with it. Info
  // that is there doesn't set the grade.
  if (!info) SetMyClanGrade(0);
  clanInfo = info;
}

// Grade 0 stands for no clan: the clan's slots go, and a clan bag in use is put down before the
// grade is stored.
void PersonalUserData::SetMyClanGrade(std::uint8_t grade) {
  if (grade == 0) {
    ClanSlot = 0;
    leaveClanBag();
  }
  myClanGrade = grade;
}

void PersonalUserData::leaveClanBag() {
  // Slots above OwnBags belong to the clan. Whoever uses one of his own keeps it, and the server
  // isn't asked.
  if (_bagSlot.SelectedSlot <= OwnBags) return;
  // Bag 1 counts here at once, without waiting for the server's answer to the request.
  _bagSlot.SelectedSlot = 1;
  PinewickGame::ChoiceGolfBagSlotReq request;
  request.GolfBagSlot = 1;
  TheNetwork().RequestProtocolToGameServer(request);
}

// --- Competitions

std::int32_t PersonalUserData::BonusCardByLeagueGrade() const {
  return BonusRatioByLeagueGrade(leagueModel.GetLeagueGrade());
}

std::int32_t PersonalUserData::BonusRatioByLeagueGrade(std::int32_t grade) {
  const auto league = TheTables().LeagueEx.Find(grade);
  // A grade that the table doesn't know brings no bonus.
  return league ? league->BuffChestCard : 0;
}

void PersonalUserData::SetTournamentParam(const Maybe<PinewickRTNetClass::TournamentParams>& params) {
  // Only fills a gap: tournament data that is already there, as after a full load, is kept.
  if (!params || tournamentData) return;
  Tournament record;
  record.Current.Emplace().emplace_back().Emplace().Season = params->TournamentSeason;
  record.Next.Emplace().Season = params->TournamentSeason;
  // Its presence alone marks the preseason; nothing is filled in.
  if (params->TournamentPreSeason) record.PreSeason.Emplace();
  tournamentData = Ptr<TournamentEx>::Make(std::move(record));
}

// The constructor makes an empty answer, so this can be read before the server has sent one.
// Whoever replaces it mustn't leave it null.
std::uint8_t PersonalUserData::NearpinChallengeCurrentDay() const { return NearpinChallengeInfoRes->CurrentDay; }

// --- Premium pass

void PersonalUserData::AddPremiumPassType(ePrimiumPassType passes) {
  // Passes are bits, so new ones join those already held: 1 and 2 make 3. Adding one again changes
  // nothing.
  PremiumPassType = ePrimiumPassType(Number(PremiumPassType.Get()) | Number(passes));
}

// A factor to multiply gold by, not a percentage: 20 percent more gives 1.2. It is 1 while no pass
// is open, none is owned or the table is missing.
float PersonalUserData::GetPremiumPassPassiveGoldValue() const {
  if (PremiumPassState != ::PremiumPassState::Open || PremiumPassType == ePrimiumPassType::NONE) return 1;
  const auto effects = TheTables().PremiumpassPassiveEffectEx();
  return effects ? 1 + float(effects->MoreGold(PremiumPassType)) * 0.01f : 1;
}

// --- What the player has seen or done

void PersonalUserData::AddBitMaskFlag(BitFlags flags) {
  serverBitMaskFlag |= Number(flags);
  saveFlags();
}

void PersonalUserData::RemoveBitMaskFlag(BitFlags flags) {
  serverBitMaskFlag &= ~Number(flags);
  saveFlags();
}

// Sends the whole mask and not just the change, so the flags must be updated before this is
// called.
void PersonalUserData::saveFlags() const {
  PinewickGame::SaveModeOpenDisplayReq request;
  request.DisplayNo = serverBitMaskFlag;
  TheNetwork().RequestProtocolToGameServer(request);
}

SERVER_TUTORIAL_STEP PersonalUserData::TutorialStep() const {
  const auto config = GlobalConfig::Instance();
  // With the tutorial switched off in the configuration, COUNT is returned in place of the stored
  // step, which itself stays as it was. Without a configuration the stored step counts.
  return config && !config->OpenTutorial ? SERVER_TUTORIAL_STEP::COUNT : _tutorialStep;
}
