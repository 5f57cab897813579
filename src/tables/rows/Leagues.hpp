/*
 * Plain row structs for the league and clan tables, one struct per table, with no logic of their
 * own. Each holds its table's name in File and lists its columns in FIELDS, so code that handles
 * rows in general needs nothing written for one type. Numbers start at 0 and flags at false, while
 * text columns are wrapped in Maybe. Rows refer to each other by bare integer ids such as
 * ClanLeagueIdX, which nothing here checks.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

struct TbLeague {
  // Belongs to the type and not to a row, so it takes no space in a row and can be read without
  // one.
  static constexpr const char* File = "tb_League";

  std::int32_t LeagueIdX = 0;
  Maybe<std::string> LeagueName;
  Maybe<std::string> LeagueNameText;
  std::int32_t LeagueType = 0;
  std::int32_t LeaguePlayTime = 0;
  std::int32_t LeagueCalculateTime = 0;
  std::int32_t TotalPlayer = 0;  // of one division, like the three below
  std::int32_t Promotion = 0;
  std::int32_t Maintain = 0;
  std::int32_t Demotion = 0;
  // Not one of the counts that the TotalPlayer comment covers, so don't assume it is part of the
  // same division's total.
  std::int32_t DoublePromotion = 0;
  std::int32_t BuffChestCard = 0;  // percent
  std::int32_t BuffChestGold = 0;
  std::int32_t BuffChestGem = 0;
  // Nothing here ties this flag to LeagueOpenSeason: a row can hold true with any season number.
  bool LeagueOpen = false;
  std::int32_t LeagueOpenSeason = 0;  // first season in which the league is open
  Maybe<std::string> LeagueResourceid;
  Maybe<std::string> LeagueResourceidFlag;
  // A new column needs an entry here as well as a member, or code that goes by this list won't see
  // it.
  FIELDS(LeagueIdX, LeagueName, LeagueNameText, LeagueType, LeaguePlayTime, LeagueCalculateTime, TotalPlayer, Promotion,
         Maintain, Demotion, DoublePromotion, BuffChestCard, BuffChestGold, BuffChestGem, LeagueOpen, LeagueOpenSeason,
         LeagueResourceid, LeagueResourceidFlag)
};

// Chests by league grade. Ranks follow the order of the rows, not the column.
struct TbLeagueChestReward {
  static constexpr const char* File = "tb_League_chest_reward";

  // Kept as a column but not the rank to go by. Sorting the rows or dropping one shifts the ranks
  // after it.
  std::int32_t Ranking = 0;
  // The grade picks a member and the rank picks a row: the chest for second place in grade 3 is
  // LeagueLevel3 of the second row, whatever Ranking says there.
  std::int32_t LeagueLevel1 = 0, LeagueLevel2 = 0, LeagueLevel3 = 0, LeagueLevel4 = 0, LeagueLevel5 = 0,
               LeagueLevel6 = 0, LeagueLevel7 = 0, LeagueLevel8 = 0, LeagueLevel9 = 0, LeagueLevel10 = 0,
               LeagueLevel11 = 0, LeagueLevel12 = 0, LeagueLevel13 = 0;
  FIELDS(Ranking, LeagueLevel1, LeagueLevel2, LeagueLevel3, LeagueLevel4, LeagueLevel5, LeagueLevel6, LeagueLevel7,
         LeagueLevel8, LeagueLevel9, LeagueLevel10, LeagueLevel11, LeagueLevel12, LeagueLevel13)
};

// Follows TbLeague up to Demotion, counting clans instead of players, then parts from it. Column
// 11 is DoublePromotion there and ClanMemberPlus here, so the two can't be handled by position.
struct TbClanLeague {
  static constexpr const char* File = "tb_Clan_league";

  std::int32_t ClanLeagueIdX = 0;
  Maybe<std::string> ClanLeagueName;
  Maybe<std::string> ClanLeagueNameText;
  std::int32_t ClanLeagueType = 0;
  std::int32_t ClanLeaguePlayTime = 0;
  std::int32_t ClanLeagueCalculateTime = 0;
  std::int32_t TotalClan = 0;
  std::int32_t Promotion = 0;
  std::int32_t Maintain = 0;
  std::int32_t Demotion = 0;
  std::int32_t ClanMemberPlus = 0;
  std::int32_t AddThrophies = 0;
  std::int32_t ClanSkillBuff = 0;
  std::int32_t ClubBag = 0;
  std::int32_t BuffChestGem = 0;
  bool ClanLeagueOpen = false;
  std::int32_t ClanLeagueOpenSeason = 0;
  FIELDS(ClanLeagueIdX, ClanLeagueName, ClanLeagueNameText, ClanLeagueType, ClanLeaguePlayTime, ClanLeagueCalculateTime,
         TotalClan, Promotion, Maintain, Demotion, ClanMemberPlus, AddThrophies, ClanSkillBuff, ClubBag, BuffChestGem,
         ClanLeagueOpen, ClanLeagueOpenSeason)
};

struct TbClanLeagueReward {
  static constexpr const char* File = "tb_Clan_league_reward";

  std::int32_t Id = 0;
  // Repeats the id of TbClanLeague to tie the reward to its league; Id numbers the reward row
  // itself.
  std::int32_t ClanLeagueIdX = 0;
  std::int32_t ClanLeagueRewardRank = 0;
  std::int32_t ItemType = 0;     // REWARD_TYPE
  std::int32_t ItemSubtype = 0;  // the chest's index when a chest is given
  std::int32_t ItemValue = 0;
  FIELDS(Id, ClanLeagueIdX, ClanLeagueRewardRank, ItemType, ItemSubtype, ItemValue)
};

// Clan points by finishing place.
struct TbClanpointTourmode {
  static constexpr const char* File = "tb_Clanpoint_tour_mode";

  std::int32_t IdX = 0;
  std::int32_t TourIdX = 0;
  // A number in spite of its name. It is read with TourIdX, as the points belong to a mode on a
  // tour.
  std::int32_t ModeName = 0;  // ZRGameMode
  // Second place in a row that starts 30, 20, 10 earns 20. There is no column beyond eighth place.
  std::int32_t Clanpoint1St = 0, Clanpoint2Nd = 0, Clanpoint3Rd = 0, Clanpoint4Th = 0, Clanpoint5Th = 0,
               Clanpoint6Th = 0, Clanpoint7Th = 0, Clanpoint8Th = 0;
  FIELDS(IdX, TourIdX, ModeName, Clanpoint1St, Clanpoint2Nd, Clanpoint3Rd, Clanpoint4Th, Clanpoint5Th, Clanpoint6Th,
         Clanpoint7Th, Clanpoint8Th)
};

struct TbClanIcon {
  static constexpr const char* File = "tb_ClanIcon";

  std::int32_t Index = 0;
  std::int32_t IconType = 0;  // 1 main icon, 2 background
  Maybe<std::string> Layer1, Layer2, Layer3;
  std::int32_t PriceType = 0;  // 0 for free
  // A float can't hold most decimal prices exactly: 0.99 becomes about 0.99000001. Go by PriceType
  // to tell a free icon, not by this value.
  float DisplayPriceValue = 0;
  FIELDS(Index, IconType, Layer1, Layer2, Layer3, PriceType, DisplayPriceValue)
};

}  // namespace golf
