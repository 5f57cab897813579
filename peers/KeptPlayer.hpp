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

// What the player holds of a kind of ticket other than keys.
struct KeptTicket {
  PinewickCommon::TicketKind Kind{};
  std::int32_t Count = 0;
  FIELDS(Kind, Count)
};

// How often the player has bought something since the last time that the count began anew.
struct KeptPurchases {
  std::int32_t Item = 0;
  std::int32_t Count = 0;
  std::int64_t Until = 0;  // the count holds until then, in seconds since 1970
  FIELDS(Item, Count, Until)
};

// What the player has of the prize wheel of a tour.
struct KeptWheel {
  std::int32_t Tour = 0;
  std::int32_t Pins = 0;  // pins, which buy free spins
  std::int32_t Spins = 0;
  std::vector<std::int32_t> Taken;  // numbers of spins for which the player was rewarded
  std::int64_t Pot = 2'000;         // the jackpot in gems
  std::int32_t Order = 0;           // how often the player had the prizes changed
  std::int64_t NextVideo = 0;       // when the next video can be watched, in seconds since 1970
  std::int64_t Shown = 0;           // the day whose prizes the player has been told, counted from 1970
  FIELDS(Tour, Pins, Spins, Taken, Pot, Order, NextVideo, Shown)
};

// Something that the player gets each day for a while.
struct KeptSubscription {
  std::int32_t Item = 0;
  std::int64_t Bought = 0;  // in seconds since 1970
  std::int32_t Taken = 0;   // days whose part the player has taken, as bits
  FIELDS(Item, Bought, Taken)
};

// A mail with something in it. Its texts are MAIL_<Name>_HEADER and MAIL_<Name>_BODY.
struct KeptMail {
  std::int64_t Seq = 0;
  PinewickGame::MailBoxTab Tab{};
  std::string Name;
  std::int32_t Gold = 0, Gem = 0, Chest = 0;
  std::int64_t Until = 0;            // the mail is kept until then, in seconds since 1970
  std::int32_t Ball = 0, Balls = 0;  // kind of ball, and how many
  FIELDS(Seq, Tab, Name, Gold, Gem, Chest, Until, Ball, Balls)
};

struct KeptMember {
  std::int64_t Id = 0;
  PinewickCommon::eClanMemberGrade Grade{};
  std::int32_t Season = 0;  // the last season of the clan league whose end the member has seen
  std::int64_t Seen = 0;    // when the member was there last, in seconds since 1970
  std::int32_t Point = 0;   // points that the member has won for the clan in this season
  std::int32_t LastPoint = 0;
  FIELDS(Id, Grade, Season, Seen, Point, LastPoint)
};

struct KeptJoining {
  std::int64_t Id = 0;
  std::int64_t Time = 0;  // when the player asked
  FIELDS(Id, Time)
};

// An invitation of the player into a clan.
struct KeptInvitation {
  std::int64_t Clan = 0;
  std::int64_t Until = 0;  // in seconds since 1970; 0 while the player hasn't heard of the invitation
  FIELDS(Clan, Until)
};

struct KeptChatLine {
  std::int64_t Tick = 0;
  PinewickCommon::eClanMessageType Type{};
  std::string Message;
  std::int64_t Who = 0;
  FIELDS(Tick, Type, Message, Who)
};

// A clan. Its name and the rules for joining count for clans that players have founded.
struct KeptClan {
  std::int64_t Id = 0;  // 0 for none
  std::string Name, Icon, Country, Notice, Welcome;
  std::int32_t JoinType = 0, JoinCondition = 0;
  std::vector<KeptMember> Members;
  std::vector<KeptJoining> Joining;  // players who ask to join
  std::vector<KeptChatLine> Chat;
  std::vector<std::int32_t> Shapes;         // shapes for the badge that were bought
  std::int32_t League = 0, LastLeague = 0;  // both 0 until a season has ended
  FIELDS(Id, Name, Icon, Country, Notice, Welcome, JoinType, JoinCondition, Members, Joining, Chat, Shapes, League,
         LastLeague)

  void Take(const PinewickCommon::CreateClanParameter& options);  // takes the settings, but not the name
  KeptMember* Find(std::int64_t player);                          // null for a player who is no member
};

struct KeptClans {
  std::vector<KeptClan> Clans;
  std::int32_t Season = 0;    // number of the season of the clan league
  std::int64_t LastId = 900;  // of the clan that was founded last, also when it has ended: invitations still name it
  FIELDS(Clans, Season, LastId)

  static KeptClans Load(const std::filesystem::path& file);
  void Save(const std::filesystem::path& file) const;
};

// The player's quests of the premium pass.
struct KeptQuests {
  PinewickCommon::PremiumQuestType Type{};
  std::int64_t Period = 0;     // number of the day, of the week or of four weeks, since 1970
  std::int32_t Refreshes = 0;  // how often the player took another quest
  std::vector<PinewickCommon::PremiumQuest> Quests;
  FIELDS(Type, Period, Refreshes, Quests)
};

// How the player's duels against somebody who can be his friend have ended.
struct KeptDuels {
  std::int64_t Rival = 0;
  std::int32_t Won = 0;
  std::int32_t Lost = 0;
  std::int32_t WonInARow = 0;
  std::int32_t LostInARow = 0;
  FIELDS(Rival, Won, Lost, WonInARow, LostInARow)
};

// What the player has of the event that rewards spending gems.
struct KeptGemEvent {
  std::int32_t Group = 0;  // number of the group of rewards
  std::int32_t Spent = 0;
  std::vector<std::int32_t> Taken;  // numbers of spent gems for which the player was rewarded
  FIELDS(Group, Spent, Taken)
};

// A player as the game server of this machine keeps him.
struct KeptPlayer {
  std::int64_t Id = 0;  // 0 until the player has a name
  std::string Nickname = "Player";
  std::string PhotoUrl;
  std::string Country = "US";
  std::int32_t NicknameChanges = 0;
  std::int32_t NationChanges = 0;
  // Flags of the type ServerBitMaskFlagType: how far the player is in the tutorial, and whether clans may invite him.
  std::int32_t Flags = Number(ServerBitMaskFlagType::ALLOWCLANINVITE);
  std::int32_t Frame = 0;  // frame around the player's picture

  std::int64_t Gold = 5'000;
  std::int32_t Gem = 200;
  std::int32_t Keys = 3;                       // keys for star chests
  std::int64_t NextKey = 0;                    // when the next key comes, in seconds since 1970
  std::int32_t Pins = 0;                       // pins towards the pin chest
  std::int64_t PinLock = 0;                    // when the pin chest is there again, in seconds since 1970
  std::vector<std::int64_t> FreeChests{0, 0};  // when each free chest can be opened

  std::int32_t TrophyMax = 0;
  std::vector<PinewickCommon::TourTrophy> Trophies;
  std::vector<PinewickCommon::TourStar> Stars;

  PinewickCommon::ZRGameMode Mode{};  // mode of the match that the player plays, or played last
  std::int32_t Tour = 0;
  std::int32_t Stake = 0;  // gold that the player paid for a match which still runs

  std::vector<PinewickCommon::UserItem> Inventory;
  std::vector<PinewickCommon::GolfBagItem> Bags;
  std::int32_t BagCount = 2;
  std::int32_t SelectedBag = 1;
  std::int32_t Ball = 0;

  std::vector<PinewickCommon::ClubFittingOption> Fittings;
  std::vector<KeptTicket> Tickets;
  std::vector<std::int32_t> Paid;   // shop items that the store took money for, and that are still to be given
  std::vector<std::string> Orders;  // the last orders of the store that have come here
  std::int64_t Seen = 0;            // when the player was here last, in seconds since 1970

  std::vector<PinewickGame::Achievement> Achievements;
  std::int64_t Day = 0;  // the day to which these missions belong, since 1970
  std::vector<PinewickCommon::DayWeekMission> Missions;
  std::int64_t Week = 0;  // the same for the missions of a week
  std::vector<PinewickCommon::DayWeekMission> WeekMissions;
  PinewickGame::ComboMission Combo = PinewickGame::ComboMission::Default();

  std::vector<KeptPurchases> FreeRewards;  // free rewards that the player took
  std::int64_t LoginDay = 0;               // the day for which the player was rewarded last, since 1970
  std::int32_t LoginDays = 0;              // days of the calendar that the player has behind him
  std::int32_t LoginMonth = 0;             // the month whose calendar it is, counted since the year 0
  std::int64_t FirstDay = 0;               // first of the days through which new players are led
  std::vector<std::int32_t> FirstRewards;  // days among them for which the player was rewarded
  std::vector<KeptWheel> Wheels;
  PinewickCommon::PiggyBank Bank;

  std::int32_t PassSeason = 0;
  std::int32_t PassPoints = 0;
  PinewickCommon::ePrimiumPassType Passes{};
  std::vector<PinewickCommon::PremiumPassTierReward> PassRewards;         // rewards that the player took
  std::vector<PinewickCommon::PremiumPassBonusUsePoint> PassBonusPoints;  // points that the player spent
  std::vector<KeptQuests> Quests;
  std::vector<KeptPurchases> Purchases;
  KeptGemEvent GemEvent;
  std::vector<KeptSubscription> Subscriptions;

  std::vector<std::int64_t> Friends{2001, 2002, 2003, 2004};
  std::vector<std::uint8_t> FriendRewards;  // rewards that the player took
  std::int32_t Gossips = 0;                 // how often the player has heard of a friend's luck
  std::int64_t NextGossip = 0;              // when the player hears of another friend's luck, in seconds since 1970
  std::vector<KeptMail> Mails;
  bool HasMail = false;                 // the first mails were sent
  bool HasCoupon = false;               // the player has used the coupon of which they tell
  PinewickCommon::TotalResult Results;  // results of all matches
  PinewickCommon::ShotResult LongestShots;
  std::vector<PinewickCommon::ProfileBattleHistory> Matches;  // the last ones; the id is the time at which each ended
  std::vector<KeptDuels> Duels;

  KeptClan Clan;  // only in old files, where each player kept his clan himself
  std::vector<KeptInvitation> Invitations{{503}};
  std::int64_t NextClan = 0;  // when the player may join another clan, in seconds since 1970
  KeptCompetitions Competitions;

  FIELDS(Id, Clan, Invitations, NextClan, Competitions, Nickname, PhotoUrl, Country, NicknameChanges, NationChanges,
         Flags, Frame, Gold, Gem, Keys, NextKey, Pins, PinLock, FreeChests, TrophyMax, Trophies, Stars, Mode, Tour,
         Inventory, Bags, BagCount, SelectedBag, Ball, Fittings, Tickets, Paid, Achievements, Day, Missions, Week,
         WeekMissions, Combo, FreeRewards, LoginDay, LoginDays, LoginMonth, FirstDay, FirstRewards, Wheels, Bank,
         PassSeason, PassPoints, Passes, PassRewards, PassBonusPoints, Quests, Purchases, GemEvent, Subscriptions,
         Friends, FriendRewards, Mails, HasMail, HasCoupon, Results, LongestShots, Matches, Stake, Orders, Seen,
         Gossips, NextGossip, Duels)

  // Reads a file of JSON that people can read and change. Without a file there is a new player, who owns nothing yet.
  // The same happens when neither the file nor the one before it can be read; both are set aside, for somebody who can
  // mend them.
  static KeptPlayer Load(const std::filesystem::path& file);
  void Save(const std::filesystem::path& file) const;

  // Corrects all times after the clock was ahead by so much: whatever the player waits for comes as much earlier.
  void TurnBack(std::int64_t seconds);

  void CountDuel(std::int64_t rival, bool isWon, bool isTie = false);

  PinewickCommon::UserItem& Item(std::int32_t index);  // adds an item that the player doesn't have yet
  PinewickCommon::UserItem* FindItem(std::int64_t uid);
  PinewickCommon::TourTrophy& TrophyOf(std::int32_t tour);
  std::int32_t TotalTrophy() const;  // trophies as the player sees them himself
  PinewickCommon::TourStar& StarOf(std::int32_t tour);
  KeptPurchases& PurchasesOf(std::int32_t shopItem);
  KeptTicket& TicketOf(PinewickCommon::TicketKind kind);
};
