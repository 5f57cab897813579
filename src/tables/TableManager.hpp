#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <utility>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Ptr.hpp"
#include "engine/Routine.hpp"
#include "foundation/Singleton.hpp"
#include "tables/TableAccessor.hpp"
#include "tables/TablesFwd.hpp"

// All static game data. Each table is asked for by calling its accessor, or for one row:
//
//   const auto tours = TheTables().TourDatas();
//   const auto tour = TheTables().TourDatas.Find(number);
//
// It answers nothing while the table's file can't be read. A table that is replaced lives on with those who hold it.
// For the main thread only.
class TableManager : public Singleton<TableManager> {
  using enum Reload;

 public:
  TableManager();
  ~TableManager() override;

  // Physics and tuning.
  TableOf<golf::FactorModel> FactorModel;
  TableOf<golf::tb_Shot_Balance> ShotBalance;
  TableOf<golf::tb_Balance> TbBalance;
  Ptr<const golf::tb_Balance> Balance();  // never nothing: all is 0 while the table can't be read

  // Clubs, balls and devices.
  LookupOf<::ClubDatas, golf::TbClub> ClubDatas;
  LookupOf<::ClubStatusDatas, golf::TbClubStatus> ClubStatusDatas;
  // Sorted by the physics constants. Read again with each call until the constants are held, which this doesn't see to.
  Ptr<const ::ClubSelectorDatas> ClubSelectorDatas();
  TableOf<golf::TbBall> BallDatas;
  TableOf<golf::TbGachaBall> GachaBallDatas{Never};
  TableOf<golf::TbClubFittingCost> ClubFittingCostDatas{Never};
  TableOf<golf::TbClubFittingOption> ClubFittingOptionDatas{Never};
  LookupOf<::CurrencyIcons, golf::TbCurrencyIcon> CurrencyIcons;
  TableOf<golf::TbDeviceOption> DeviceOption;
  TableOf<golf::TbChipsetOption> ChipsetOption;

  // Tours, courses and modes.
  TableOf<golf::TbTour> TourDatas;
  TableOf<golf::TbCourse> CourseDatas;
  TableOf<golf::TbHole> HoleDatas;
  TableOf<golf::TbMode> ModeDatas;
  LookupOf<Table<TbTourListEx>, golf::TbTourList> TbTourList;  // by game mode

  // What a match costs and gives.
  TableOf<golf::TbEntryFee> EntryFeeDatas{Never};
  LookupBeside<TbEntryFeeEx, golf::TbEntryFee> EntryFeeDataEx{EntryFeeDatas};
  LookupOf<::ThrophyRewardDatas, golf::TbThrophyReward> ThrophyRewardDatas;
  TableOf<golf::TbChallenge> TbChallenge;
  TableOf<golf::TbNearpinChallengeCourse> NearpinChallengeCourseDatas{Never};
  LookupBeside<TbNearpinChallengeCourseExtension, golf::TbNearpinChallengeCourse> NearpinChallengeCourseExDatas{
      NearpinChallengeCourseDatas};
  TableOf<golf::TbNearpinChallengeReward> NearpinChallengeRewardDatas{Never};
  LookupBeside<TbNearpinChallengeRewardEx, golf::TbNearpinChallengeReward> NearpinChallengeRewardExDatas{
      NearpinChallengeRewardDatas};
  TableOf<golf::TbTourRoulette> TourRouletteDatas{Never};
  TableOf<golf::TbTourRouletteRewardList> TourRouletteRewardListDatas{Never};
  TableOf<golf::TbTourRouletteTryReward> TourRouletteTryRewardDatas{Never};
  LookupBeside<TbTourRouletteTryRewardEx, golf::TbTourRouletteTryReward> TourRouletteTryRewardDataEx{
      TourRouletteTryRewardDatas};

  // Shop, chests and rewards.
  LookupOf<::ShopDatas, golf::TbShop> ShopDatas;
  LookupOf<::ShopPackageDatas, golf::TbPackage> ShopPackageDatas;
  LookupOf<TbPackageSubscriptionEx, golf::TbPackageSubscription> PackageSubscriptionEx{KeepsFirst};
  TableOf<golf::TbShopPackCondition> ShopPackConditions;
  TableOf<golf::TbMarketProduct> MarketProduct;
  LookupOf<::ChestDatas, golf::TbChest> ChestDatas;
  // The prizes of a match with so many players.
  Ptr<TbRewardEx> GetRewardDatas(std::int32_t players);
  TableOf<golf::TbFreeReward> TbFreeReward;
  TableOf<golf::TbPiggyBank> PiggyBankDatas{Never};
  LookupOf<TbMonthlyLoginRewardEx, golf::TbMonthlyLoginReward> MonthlyLoginRewardEx;
  TableOf<golf::TbTimeBuff> TimeBuffs;

  // Tournaments, leagues and clans.
  LookupOf<::TbTournamentEx, golf::TbTournament> TbTournamentEx;
  LookupOf<::TbTournamentChestEx, golf::TbTournamentChest> TbTournamentChestEx;
  TableOf<golf::TbTournamentName> TournamentName;
  TableOf<golf::TbTournamentReset> TournamentReset;
  TableOf<golf::TbTournamentReward> TournamentRewards;
  LookupBeside<::TournamentRewardEx, golf::TbTournamentReward> TournamentRewardEx{TournamentRewards};
  LookupOf<TbLeagueEx, golf::TbLeague> LeagueEx;
  Ptr<const TbLeagueEx> LeagueDatas() { return LeagueEx(); }
  TableOf<golf::TbLeagueChestReward> TbLeagueChestRewards;
  LookupBeside<::TbLeagueChestRewardEx, golf::TbLeagueChestReward> TbLeagueChestRewardEx{TbLeagueChestRewards,
                                                                                         Replaces};
  TableOf<golf::TbClanLeague> ClanLeagueDatas;
  TableOf<golf::TbClanLeagueReward> ClanLeagueRewardDatas;
  LookupBeside<TbClanLeagueRewardEx, golf::TbClanLeagueReward> ClanLeagueRewardExDatas{ClanLeagueRewardDatas,
                                                                                       KeepsFirst, true};
  LookupOf<TbClanPointReward, golf::TbClanpointTourmode> ClanPointReward;
  TableOf<golf::TbClanIcon> ClanIcons;
  LookupBeside<TbClanIconEx, golf::TbClanIcon> ClanIconsEx{ClanIcons, Replaces, true};

  // Missions, achievements and the premium pass.
  Ptr<golf::TbMission> GetMissionDatas(std::int32_t mission);
  LookupOf<Table<TbAchievementEx>, golf::TbAchievement> TbAchievements;
  LookupOf<::TbPlatformAchievementEx, golf::TbPlatformAchievement> TbPlatformAchievementEx;
  LookupOf<::TbDayweekMissionEx, golf::TbDayweekMission> TbDayweekMissionEx;
  LookupOf<::TbComboMissionEx, golf::TbComboMission> TbComboMissionEx;
  LookupOf<::TbPremiumMissionEx, golf::TbPremiumMission> TbPremiumMissionEx;
  LookupOf<::TbPremiumPassEx, golf::TbPremiumPass> TbPremiumPassEx;
  LookupOf<::PremiumpassPassiveEffectEx, golf::TbPremiumpassPassiveEffect> PremiumpassPassiveEffectEx;
  TableOf<golf::TbPassPointPurchase> TbPremiumPassPointPurchase;

  // Texts, sounds and pictures.
  LookupOf<OrderedMap<ImgFontKeys, Ptr<golf::TbImgText>>, golf::TbImgText> ImageFontDatas{Overwrites};
  TableOf<golf::TbEmoticon> GetEmoticonDatas;
  TableOf<golf::TbSound> TbSounds;
  LookupOf<TbTipEx, golf::TbTip> TbTipData;
  TableOf<golf::TbGameTip> GameTipDatas;
  TableOf<golf::TbTutorialGuideString> TutorialGuideString;
  TableOf<golf::TbNationList> TbNationList;
  TableOf<golf::TbAiChat> TbAiChat;
  TableOf<golf::TbLocalpush> LocalPushes;
  LookupOf<TbProfileEx, golf::TbProfilePicture> ProfileTextureData;
  TableOf<golf::TbProfileLayoutItem> ProfileLayoutItems;
  TableOf<golf::TbFriendsRewards> FriendsRewards;
  // Words that names must not contain.
  LookupOf<std::set<std::string>, golf::TbBadword> BadWords;

  // The physics constants and the clubs, read again with every run; every other table waits until it is asked for.
  Routine LoadTablesAsync();
  // Switched off, that reads most tables ahead of use instead, spread over three frames.
  static inline PerRuntime<bool> READ_TABLE_ONDEMAND{true};
  // Most tables at once, for tools. False when any of them can't be read.
  bool LoadTables();
  // Works out the abilities of all clubs again, after a change of their levels.
  void LazyCompleteStats();
  void MakeCourseHoleTable() {}  // does nothing: courses name their holes themselves

  // The bytes of any file of the data bundle.
  static Maybe<Bytes> LoadStream(std::string_view file) { return ReadTableBytes(file); }

  // Answers that lookups found once and that hold from then on.
  struct Findings {
    std::int32_t MaxOpenTour = -1;
    std::int32_t BasicBallIndex = -1;
    OrderedMap<std::pair<std::int32_t, std::int32_t>, float> FittingMax;  // by club and option
    Ptr<const ::ClubRanges> ClubRanges;
  };
  Findings Found;

 private:
  void gatherPower();
  bool loadFirst();
  bool loadSecond();

  TableOf<golf::TbMission> _missions;
  LookupOf<Table<TbRewardEx>, golf::TbReward> _rewards{Overwrites};
  Ptr<::ClubSelectorDatas> _clubSelector;
};

inline TableManager& TheTables() { return TableManager::Instance(); }
