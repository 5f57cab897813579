#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "peers/KeptCompetitions.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Missions.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/common/PremiumPass.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/MailRecords.hpp"
#include "protocol/game/MissionRecords.hpp"

// What he holds of a kind of ticket other than keys.
struct KeptTicket {
  PinewickCommon::TicketKind Kind{};
  std::int32_t Count = 0;
  FIELDS(Kind, Count)
};

// How often he has bought something since it was last counted anew.
struct KeptPurchases {
  std::int32_t Item = 0;
  std::int32_t Count = 0;
  std::int64_t Until = 0;  // counts so long, in seconds since 1970
  FIELDS(Item, Count, Until)
};

// What he has of the prize wheel of a tour.
struct KeptWheel {
  std::int32_t Tour = 0;
  std::int32_t Pins = 0;  // for free spins
  std::int32_t Spins = 0;
  std::vector<std::int32_t> Taken;  // the numbers of spins that he was rewarded for
  std::int64_t Pot = 2'000;         // in gems
  std::int32_t Order = 0;           // of its prizes: how often he had them changed
  std::int64_t NextVideo = 0;       // in seconds since 1970
  FIELDS(Tour, Pins, Spins, Taken, Pot, Order, NextVideo)
};

// Something that he gets each day for a while.
struct KeptSubscription {
  std::int32_t Item = 0;
  std::int64_t Bought = 0;  // in seconds since 1970
  std::int32_t Taken = 0;   // the days whose part he has, as bits
  FIELDS(Item, Bought, Taken)
};

// A mail with something in it. Its texts are MAIL_<Name>_HEADER and MAIL_<Name>_BODY.
struct KeptMail {
  std::int64_t Seq = 0;
  PinewickGame::MailBoxTab Tab{};
  std::string Name;
  std::int32_t Gold = 0, Gem = 0, Chest = 0;
  std::int64_t Until = 0;            // it is kept so long, in seconds since 1970
  std::int32_t Ball = 0, Balls = 0;  // which ones, and how many
  FIELDS(Seq, Tab, Name, Gold, Gem, Chest, Until, Ball, Balls)
};

struct KeptMember {
  std::int64_t Id = 0;
  PinewickCommon::eClanMemberGrade Grade{};
  std::int32_t Season = 0;  // of the clan league, that he knows of
  std::int64_t Seen = 0;    // when he was there last, in seconds since 1970
  std::int32_t Point = 0;   // that he has won for the clan in this season
  std::int32_t LastPoint = 0;
  FIELDS(Id, Grade, Season, Seen, Point, LastPoint)
};

struct KeptJoining {
  std::int64_t Id = 0;
  std::int64_t Time = 0;  // when he asked
  FIELDS(Id, Time)
};

// A clan wants him.
struct KeptInvitation {
  std::int64_t Clan = 0;
  std::int64_t Until = 0;  // in seconds since 1970; 0 for one that he hasn't heard of
  FIELDS(Clan, Until)
};

struct KeptChatLine {
  std::int64_t Tick = 0;
  PinewickCommon::eClanMessageType Type{};
  std::string Message;
  std::int64_t Who = 0;
  FIELDS(Tick, Type, Message, Who)
};

// A clan. What it is called and how one gets in counts for those that players have founded.
struct KeptClan {
  std::int64_t Id = 0;  // 0 for none
  std::string Name, Icon, Country, Notice, Welcome;
  std::int32_t JoinType = 0, JoinCondition = 0;
  std::vector<KeptMember> Members;
  std::vector<KeptJoining> Joining;  // who asks to
  std::vector<KeptChatLine> Chat;
  std::vector<std::int32_t> Shapes;         // for its badge, that were bought
  std::int32_t League = 0, LastLeague = 0;  // 0 until a season has ended
  FIELDS(Id, Name, Icon, Country, Notice, Welcome, JoinType, JoinCondition, Members, Joining, Chat, Shapes, League,
         LastLeague)

  void Take(const PinewickCommon::CreateClanParameter& options);  // without the name
  KeptMember* Find(std::int64_t player);                          // null for a stranger
};

struct KeptClans {
  std::vector<KeptClan> Clans;
  std::int32_t Season = 0;  // of the clan league
  FIELDS(Clans, Season)

  static KeptClans Load(const std::filesystem::path& file);
  void Save(const std::filesystem::path& file) const;
};

// The quests of the premium pass that he has.
struct KeptQuests {
  PinewickCommon::PremiumQuestType Type{};
  std::int64_t Period = 0;     // a day, a week or four, since 1970
  std::int32_t Refreshes = 0;  // how often he took another one
  std::vector<PinewickCommon::PremiumQuest> Quests;
  FIELDS(Type, Period, Refreshes, Quests)
};

// What he has of the event that rewards who spends gems.
struct KeptGemEvent {
  std::int32_t Group = 0;  // which one
  std::int32_t Spent = 0;
  std::vector<std::int32_t> Taken;  // the numbers of gems that he was rewarded for
  FIELDS(Group, Spent, Taken)
};

// A player as the game server of this machine keeps him.
struct KeptPlayer {
  std::int64_t Id = 0;  // 0 until he has named himself
  std::string Nickname = "Player";
  std::string PhotoUrl;
  std::string Country = "US";
  std::int32_t NicknameChanges = 0;
  std::int32_t NationChanges = 0;
  // ServerBitMaskFlagType: how far he is in the tutorial, and whether clans may invite him.
  std::int32_t Flags = Number(ServerBitMaskFlagType::ALLOWCLANINVITE);
  std::int32_t Frame = 0;  // around his picture

  std::int64_t Gold = 5'000;
  std::int32_t Gem = 200;
  std::int32_t Keys = 3;                       // of star chests
  std::int64_t NextKey = 0;                    // when another one comes, in seconds since 1970
  std::int32_t Pins = 0;                       // towards the pin chest
  std::int64_t PinLock = 0;                    // when that is there again, in seconds since 1970
  std::vector<std::int64_t> FreeChests{0, 0};  // when each can be opened

  std::int32_t TrophyMax = 0;
  std::vector<PinewickCommon::TourTrophy> Trophies;
  std::vector<PinewickCommon::TourStar> Stars;

  PinewickCommon::ZRGameMode Mode{};  // of the match that he plays, or played last
  std::int32_t Tour = 0;
  std::int32_t Stake = 0;  // in gold, that he paid for a match which still runs

  std::vector<PinewickCommon::UserItem> Inventory;
  std::vector<PinewickCommon::GolfBagItem> Bags;
  std::int32_t BagCount = 2;
  std::int32_t SelectedBag = 1;
  std::int32_t Ball = 0;

  std::vector<PinewickCommon::ClubFittingOption> Fittings;
  std::vector<KeptTicket> Tickets;
  std::vector<std::int32_t> Paid;   // shop items that the store took money for and that he hasn't been given yet
  std::vector<std::string> Orders;  // the last ones of the store that have come here
  std::int64_t Seen = 0;            // in seconds since 1970

  std::vector<PinewickGame::Achievement> Achievements;
  std::int64_t Day = 0;  // whose missions these are, since 1970
  std::vector<PinewickCommon::DayWeekMission> Missions;
  std::int64_t Week = 0;  // the same for a week
  std::vector<PinewickCommon::DayWeekMission> WeekMissions;
  PinewickGame::ComboMission Combo = PinewickGame::ComboMission::Default();

  std::vector<KeptPurchases> FreeRewards;  // that he took
  std::int64_t LoginDay = 0;               // on which he was rewarded last, since 1970
  std::int32_t LoginDays = 0;              // of the calendar that he has behind him
  std::int64_t FirstDay = 0;               // of those that new players are led through
  std::vector<std::int32_t> FirstRewards;  // the days among them that he was rewarded for
  std::vector<KeptWheel> Wheels;
  PinewickCommon::PiggyBank Bank;

  std::int32_t PassSeason = 0;
  std::int32_t PassPoints = 0;
  PinewickCommon::ePrimiumPassType Passes{};
  std::vector<PinewickCommon::PremiumPassTierReward> PassRewards;         // that he took
  std::vector<PinewickCommon::PremiumPassBonusUsePoint> PassBonusPoints;  // that he spent
  std::vector<KeptQuests> Quests;
  std::vector<KeptPurchases> Purchases;
  KeptGemEvent GemEvent;
  std::vector<KeptSubscription> Subscriptions;

  std::vector<std::int64_t> Friends{2001, 2002, 2003, 2004};
  std::vector<std::uint8_t> FriendRewards;  // that he took
  std::int32_t Gossips = 0;                 // how often he has heard of a friend's luck
  std::int64_t NextGossip = 0;              // when he hears of another one's, in seconds since 1970
  std::vector<KeptMail> Mails;
  bool HasMail = false;                 // the first ones were sent
  bool HasCoupon = false;               // he has used the one that they tell of
  PinewickCommon::TotalResult Results;  // of all matches
  PinewickCommon::ShotResult LongestShots;
  std::vector<PinewickCommon::ProfileBattleHistory> Matches;  // the last ones; the id is when each ended

  KeptClan Clan;  // of a file from before clans were kept by themselves
  std::vector<KeptInvitation> Invitations{{503}};
  std::int64_t NextClan = 0;  // when he may join another one, in seconds since 1970
  KeptCompetitions Competitions;

  FIELDS(Id, Clan, Invitations, NextClan, Competitions, Nickname, PhotoUrl, Country, NicknameChanges, NationChanges,
         Flags, Frame, Gold, Gem, Keys, NextKey, Pins, PinLock, FreeChests, TrophyMax, Trophies, Stars, Mode, Tour,
         Inventory, Bags, BagCount, SelectedBag, Ball, Fittings, Tickets, Paid, Achievements, Day, Missions, Week,
         WeekMissions, Combo, FreeRewards, LoginDay, LoginDays, FirstDay, FirstRewards, Wheels, Bank, PassSeason,
         PassPoints, Passes, PassRewards, PassBonusPoints, Quests, Purchases, GemEvent, Subscriptions, Friends,
         FriendRewards, Mails, HasMail, HasCoupon, Results, LongestShots, Matches, Stake, Orders, Seen, Gossips,
         NextGossip)

  // A file of JSON that people can read and change. Without one there is a new player, who owns nothing yet. So there
  // is when nobody can read it; then it is set aside, for whoever can mend it.
  static KeptPlayer Load(const std::filesystem::path& file);
  static bool IsSetAside(const std::filesystem::path& file);
  void Save(const std::filesystem::path& file) const;

  // The clock was ahead by so much: whatever he waits for comes as much earlier.
  void TurnBack(std::int64_t seconds);

  PinewickCommon::UserItem& Item(std::int32_t index);  // a new one for what he doesn't have
  PinewickCommon::UserItem* FindItem(std::int64_t uid);
  PinewickCommon::TourTrophy& TrophyOf(std::int32_t tour);
  std::int32_t TotalTrophy() const;  // as he sees it himself
  PinewickCommon::TourStar& StarOf(std::int32_t tour);
  KeptPurchases& PurchasesOf(std::int32_t shopItem);
  KeptTicket& TicketOf(PinewickCommon::TicketKind kind);
};
