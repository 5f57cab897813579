#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/LocalPlayer.hpp"
#include "protocol/common/Items.hpp"

class LeagueModel;
class TournamentEx;
enum class CLUB_ABIL_TYPE : std::int32_t;
enum class PremiumPassState : std::int32_t;
enum class REWARD_TYPE : std::int32_t;
enum class ServerBitMaskFlagType : std::int32_t;
namespace Norvik {
enum class NorvikAccountType : std::int32_t;
}
namespace NorvikGame {
struct NoticeRes;
}
namespace PinewickCommon {
struct TotalResult;
struct TourRouletteRedDotInfo;
struct TourStar;
struct TourStarChestKey;
struct TourTrophy;
struct UserSocialDetail;
struct tblClan;
}  // namespace PinewickCommon
namespace PinewickGame {
struct BattleResultLoadRes;
struct Challenge;
struct FreeRewardCountRes;
struct GetBagStateRes;
struct League;
struct NearpinChallengeInfoRes;
struct ShortUserDataLoadRes;
struct TournamentPlayInfoRes;
struct UserDataLoadRes;
}  // namespace PinewickGame
namespace PinewickRTNetClass {
enum class ZRPlayMode : std::int32_t;
struct TournamentParams;
}  // namespace PinewickRTNetClass

ENUM(SERVER_TUTORIAL_STEP, std::int32_t, SINGLE_PLAY, FIRST_AI_BATTLE, TUTORIAL_CHEST_OPEN, COUNT)

// The player who is signed in, as the game server last told. All screens follow this one state:
//
//   Listen(TheUser().Gold, &GoldLabel::Show);
//
// It keeps itself up to date with every answer that tells something new, whoever asked. What is a plain value here can
// be set; what needs more than that has a function.
//
// Nearly every screen includes this, so the records that few of them look into are only named here: include the header
// of the one that you use.
class PersonalUserData : public Singleton<PersonalUserData> {
  struct Records;
  const std::unique_ptr<Records> _records;

 public:
  using BitFlags = ServerBitMaskFlagType;

  PersonalUserData();
  ~PersonalUserData() override;

  // --- Answers about the whole player
  void UpdateUserData(const PinewickGame::UserDataLoadRes& answer);
  void UpdateShortUserDataLoad(const PinewickGame::ShortUserDataLoadRes& answer);  // at login
  void UpdateBattleResultLoad(const PinewickGame::BattleResultLoadRes& answer);    // after a match
  bool ReceivedUserDataLoadRes = false;
  Signal<> WhenUpdateUserData;  // everything is new

  // --- Who the player is
  std::int64_t UID() const { return LocalPlayer::Instance().UID; }  // 0 before sign-in
  const Maybe<std::string>& Nickname() const { return LocalPlayer::Instance().Nickname; }
  bool IsMyID(std::int64_t id) const { return LocalPlayer::Instance().Is(id); }
  bool IsMyNickName(std::string_view name) const { return Nickname() == name; }
  bool IsMyProfileUrl(std::string_view url) const;
  // The common server knows the player now.
  void OnAuthenticated();
  void UpdateNickName(std::string name);

  std::int32_t NicknameChangeCount = 0;
  Maybe<std::string> ProfileUrl;      // of the picture
  Maybe<std::string> BasePhotoUrl;    // of the picture that came with the linked account
  Maybe<std::string> CountryCode;     // chosen: "KR"
  Maybe<std::string> ConnectCountry;  // from where the player connects
  Property<std::int32_t> ProfileFrameIdx;
  std::int32_t ProfileFramePrefIdx = 0;  // the frame before
  Maybe<PinewickCommon::TotalResult>& TotalTourResultSummary;
  Ptr<NorvikGame::NoticeRes> noticeInfo;
  void UpdateNoticeInfo(const Ptr<NorvikGame::NoticeRes>& notice);

  // --- Accounts of other platforms
  using NorvikAccountType = Norvik::NorvikAccountType;
  static void SetLoginLinkFlag(NorvikAccountType type);
  static bool IsLinkedPlatform(NorvikAccountType type);
  static bool HasLinkedData();
  bool HasFacebookLinkReward() const;  // whether the reward was taken
  static bool CanGetFacebookLinkReward(const Ptr<PinewickGame::FreeRewardCountRes>& counts);
  Ptr<PinewickGame::FreeRewardCountRes> rewardCount;

  // --- Money
  Property<std::int64_t> Gold;
  Property<std::int32_t> Gem;
  void UpdateGold(std::int64_t change) { Gold = Gold + change; }
  std::int64_t GetGoodsAmountByRewardType(REWARD_TYPE type) const;  // -9999 for what is neither gold nor gems
  Maybe<PinewickCommon::PiggyBank> PiggyBank = PinewickCommon::PiggyBank();

  // --- Keys of the tours' star chests
  Property<std::int32_t> KeyCount;
  std::int32_t PrefKeyCount = 0;  // before the last record came
  const Maybe<PinewickCommon::TourStarChestKey>& ChestKey() const;
  void UpdateChestKey(const Maybe<PinewickCommon::TourStarChestKey>& key);
  Signal<> WhenChestKeyUpdated;
  // Nothing for tickets of other kinds.
  void GetTourChestKeyFromChest(const Maybe<PinewickCommon::TicketItem>& ticket);

  // --- What the player owns
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  void SetInventoryUserItem(const Maybe<PinewickCommon::UserItem>& item);  // replaced or added
  Maybe<std::vector<Maybe<PinewickCommon::TicketItem>>> TicketItems;
  Signal<PinewickCommon::TicketItem> WhenUpdateTicketItem;
  const PinewickCommon::TicketItem* GetTicketItem(PinewickCommon::TicketKind kind) const;  // null for none
  // False when the player holds no ticket of this kind.
  bool SetTicketItem(const Maybe<PinewickCommon::TicketItem>& ticket);
  bool AddTicketItem(const Maybe<PinewickCommon::TicketItem>& ticket);
  bool AddTicketItems(const Maybe<std::vector<Maybe<PinewickCommon::TicketItem>>>& tickets);
  Maybe<PinewickCommon::PinChest> PinChest;
  // The chests that the reward display shows next, where the answer doesn't name them.
  std::int32_t NearpinChallengeRewardBoxGrade = 0;
  std::int32_t ClanLeagueChangeRewardBoxGrade = 0;

  // --- Bags. Those above the third belong to the clan.
  static constexpr std::int32_t OwnBags = 3;
  static constexpr std::int32_t BagShopIndex = 16001;              // the shop item that is another bag
  Maybe<std::vector<Maybe<PinewickCommon::GolfBagItem>>> GolfBag;  // every club in every bag
  std::int32_t ChoiceBall = 0;
  const PinewickCommon::GolfBagSlot& BagSlot() const { return _bagSlot; }  // counts the player's own bags only
  Property<std::uint8_t> ClanSlot;                                         // bags that the clan lends
  void SetSelectedBag(std::int32_t bag) { _bagSlot.SelectedSlot = bag; }
  void SetGolfBagSlot(const Maybe<PinewickCommon::GolfBagSlot>& slot);
  // As the server packs it: the player's own bags + 10 * those of the clan. 0 changes nothing.
  void SetGolfBagSlotCount(std::uint8_t count);

  // --- Fitting of clubs
  ENUM_MEMBER(CLUB_FITTING_OPTION_TYPE, std::int32_t, NONE, POWER, ACCURACY, IMPACT, GUIDE, TOP_SPIN, BACK_SPIN, CURL,
              PERFECT_SHOT_DEGREE = 101, WIND_RESISTANCE, LUCKY_SHOT = 201, FULL_GUIDE)
  using FittingOptions = Maybe<std::vector<Maybe<PinewickCommon::ClubFittingOption>>>;

  PinewickCommon::ClubFittingOptionMap ClubFittingOptions;  // by club
  void SetClubFittingOptions(std::int32_t club, const FittingOptions& options);
  const FittingOptions& GetClubFittingOption(std::int32_t club) const;
  // Null when the club has fewer.
  const PinewickCommon::ClubFittingOption* GetClubFittingOption(std::int32_t club, std::int32_t index) const;
  // -1 for an ability that no fitting improves.
  static std::int32_t GetClubAbilTypeToFittingOptionType(CLUB_ABIL_TYPE ability);
  // The sum of the options of one type, at most as much as counts.
  static float SumOfFittingOptions(const FittingOptions& options, std::int32_t type);
  // How to write a value, for FormatText. Empty for what is none of the types.
  static std::string_view GetClubFittingOptionTypeDecimalPoint(std::int32_t type);

  // --- Tours
  std::int32_t TrophyMax = 0;  // the most trophies ever; they open the tours
  std::int32_t TrophyNum = 0;  // on all tours but the tutorial
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourTrophy>>> TourTrophys;
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> TourStars;
  std::int32_t GetMaxUnLockTour() const { return GetMaxTourIdx(TrophyMax); }
  static std::int32_t GetMaxTourIdx(std::int32_t trophyMax);
  void UpdateTotalTourTrophy();
  void UpdateTrophyData(std::int32_t tour, std::int32_t change);  // leaves the total alone
  void UpdateTourTrophysReward(std::int32_t tour);                // notes that the reward was taken
  bool IsReceiveTourTrophyReward(std::int32_t tour) const;
  bool IsMaxTourTrophyReward(std::int32_t tour) const;
  bool IsTourPracticeOpen(std::int32_t tour) const;
  void SetTourPracticeOpen(std::int32_t tour, bool open);
  void UpdateTourStar(std::int32_t tour, const Maybe<PinewickCommon::TourStar>& star);
  void AddTourStar(std::int32_t tour, std::int32_t stars);
  bool CanOpenTourChest(std::int32_t tour) const;

  // The tours whose roulette shows a badge.
  Maybe<PinewickCommon::TourRouletteRedDotInfo>& TourRouletteRedDotInfo;
  bool IsTourRouletteRedDot(std::int32_t tour) const;
  bool SetTourRouletteRedDot(std::int32_t tour, bool on);  // whether that was new

  // --- Clan
  Property<std::int64_t> ClanId;  // 0 for none
  Maybe<PinewickCommon::tblClan>& clanInfo;
  std::uint8_t myClanGrade = 0;  // an eClanMemberGrade
  std::int32_t ClanLeagueSeason = 0;
  bool IsMyClanId(std::int64_t id) const { return id == ClanId; }
  void SetMyClanInfo(const Maybe<PinewickCommon::tblClan>& info);
  // Without a grade the bags of the clan are gone, also the one that is in use.
  void SetMyClanGrade(std::uint8_t grade);

  // --- Competitions
  LeagueModel& leagueModel;
  bool HasLeagueChange = false;  // to be shown on the home screen
  std::int32_t BonusCardByLeagueGrade() const;
  static std::int32_t BonusRatioByLeagueGrade(std::int32_t grade);
  Ptr<TournamentEx> tournamentData;
  Ptr<PinewickGame::TournamentPlayInfoRes> tournamentPlayInfo;
  bool HasTournamentReward = false;
  // Takes what a match tells of its tournament, for a player whose own record hasn't come yet.
  void SetTournamentParam(const Maybe<PinewickRTNetClass::TournamentParams>& params);
  Maybe<PinewickGame::Challenge>& Challenge;
  Ptr<PinewickGame::NearpinChallengeInfoRes> NearpinChallengeInfoRes;
  std::uint8_t NearpinChallengeCurrentDay() const;
  std::int32_t NearpinChallengeClientCurrentLevel = 1;
  bool NearpinChallengeUseBuyCount = false;

  // --- Premium pass
  Property<PinewickCommon::ePrimiumPassType> PremiumPassType;  // bits
  Property<::PremiumPassState> PremiumPassState;
  void AddPremiumPassType(PinewickCommon::ePrimiumPassType passes);
  float GetPremiumPassPassiveGoldValue() const;  // a factor

  // --- What the player has seen or done, as the server remembers it
  std::int32_t serverBitMaskFlag = 0;
  bool HasBitMaskFlag(BitFlags flags) const { return (serverBitMaskFlag & Number(flags)) == Number(flags); }
  void AddBitMaskFlag(BitFlags flags);  // also saves all flags
  void RemoveBitMaskFlag(BitFlags flags);
  SERVER_TUTORIAL_STEP TutorialStep() const;
  void UpdateServerTutorialStep(SERVER_TUTORIAL_STEP step) { _tutorialStep = step; }

  // --- The match to come
  struct ModeInfo {
    bool isReconnect = false;  // to one that is running
    bool isDevMode = false;    // the next three replace what the player chose
    PinewickCommon::ZRGameMode selectedMode{};
    PinewickRTNetClass::ZRPlayMode playMode{};
    std::int32_t selectedHoleNo = 0;
    std::int32_t selectedTourNo = 0;
    std::int32_t selectedCourseNo = 0;
    std::int32_t ChallengeStageIndex = 0;
    bool IsTutorialSingleMode = false;
    std::int32_t friendBattleUserNum = 0;
  };
  ModeInfo modeInfo;

 protected:
  void OnInstance() override;

 private:
  // PlayerAnswers.cpp
  void onClan(std::int64_t clan);
  void onBagState(const PinewickGame::GetBagStateRes& answer);
  void onNewFrame(std::int32_t rewardType, std::int32_t frame);

  void UpdateUserSocialDetail(const Maybe<PinewickCommon::UserSocialDetail>& detail);
  void updateLeague(const Maybe<PinewickGame::League>& league);
  void leaveClanBag();
  void saveFlags() const;

  PinewickCommon::GolfBagSlot _bagSlot;
  SERVER_TUTORIAL_STEP _tutorialStep{};
  std::int64_t _lastClan = 0;
  Subscriptions _answers;
};

inline PersonalUserData& TheUser() { return PersonalUserData::Instance(); }
