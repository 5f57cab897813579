/*
 * Pins the bytes of the records shared with the servers, and the rules of the small classes among
 * them. A record is written as a MessagePack array of its fields, and through a pointer to its
 * base class it gets a pair around it with the key that names its class. The rest checks clans,
 * tickets and invitations directly, mostly at the edges: blank names, unreadable numbers, the last
 * tick before an end.
 */
#include <gtest/gtest.h>

#include "protocol/common/Clans.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/community/Messages.hpp"
#include "serialization/RecordFormat.hpp"
#include "serialization/Union.hpp"
#include "support/Hex.hpp"

using namespace PinewickCommon;
namespace Community = PinewickCommon::Communication;

TEST(CommonRecords, TravelInTheBytesThatTheServersKnow) {
  // The outer 92 is the pair of key and record. The key takes the full four bytes after d2 even
  // when it is small, while the same number inside the record is written as short as possible: 101
  // is d2 00 00 00 65 outside and 65 inside.
  auto handshake = Ptr<Community::HandshakeQ>::Make();
  handshake->Version = std::vector<std::uint16_t>{1, 0, 0, 0};
  EXPECT_EQ(ToHex(Encode(Ptr<Community::Protocol>(handshake))), "92 d2 00 00 00 66 92 66 94 01 00 00 00");
  EXPECT_EQ(ToHex(Encode(Ptr<Community::Protocol>(Ptr<Community::Alive>::Make()))), "92 d2 00 00 00 65 91 65");
  EXPECT_EQ(ToHex(Encode(Ptr<Community::Protocol>(Ptr<Community::GCSync>::Make()))),
            "92 d2 00 00 27 10 96 cd 27 10 00 00 00 c2 c0");

  auto jackpot = Ptr<GolfTourRouletteJackpotMessage>::Make();
  jackpot->MessageId = "a1";
  jackpot->JackpotGem = 500;
  // The conversion to the base pointer is what brings the key in. The records below are encoded by
  // themselves and start with their own array.
  EXPECT_EQ(ToHex(Encode(Ptr<GolfBaseMessage>(jackpot))), "92 d2 00 00 00 01 95 01 a2 61 31 00 c0 cd 01 f4");

  EXPECT_EQ(ToHex(Encode(ClubFittingUseGoldResult{})), "93 c0 c0 00");
  EXPECT_EQ(ToHex(Encode(GlobalPlayerScore{})), "97 00 00 00 c0 c0 c0 cb 00 00 00 00 00 00 00 00");
}

TEST(CommonRecords, OfShortArraysForgetWhatTheConstructorSet) {
  // The array has one element, so the second field is missing and becomes 0 instead of keeping a
  // default.
  const auto slot = Decode<GolfBagSlot>(FromHex("91 03"));
  EXPECT_EQ(slot.SelectedSlot, 3);
  EXPECT_EQ(slot.SlotCount, 0);
  EXPECT_EQ(Decode<TourStarChestKey>(FromHex("91 03")).TicketKind, TicketKind::TourStarChestKey);
}

TEST(TourStarChestKey, IsMadeOnlyFromItsOwnTicket) {
  EXPECT_EQ(::TourStarChestKey({.TicketId = TicketKind::TourStarChestKey, .Count = 3}).Count, 3);
  // The text of the error matters here as well as its type, so the exception is caught by hand,
  // and FAIL reports if none comes.
  try {
    ::TourStarChestKey({.TicketId = TicketKind::ChallengeTicket});
    FAIL();
  } catch (const std::invalid_argument& error) {
    EXPECT_STREQ(error.what(), "Ticket id is wrong, ChallengeTicket");
  }
}

TEST(Clan, TakesOverNewOptionsButNotTheName) {
  const CreateClanParameter options{"Birdies", "3,1", "NZ", eJoinType::Accept, 4, "Welcome", std::nullopt};
  tblClan clan;
  clan.Name = "EAGLES";
  // The name stays "EAGLES", which is why the options still count as a change. Once the name
  // matches apart from its case, nothing differs, so the other options were taken over.
  clan.UpdateParameter(options);
  EXPECT_TRUE(clan.IsChangeOption(options));
  clan.Name = "BIRDIES";
  EXPECT_FALSE(clan.IsChangeOption(options)) << "only the letter case differs";
  clan.WelComeMent = "";
  EXPECT_TRUE(clan.IsChangeOption(options)) << "absent and empty differ";
}

TEST(Clan, ReadsItsEmblem) {
  // The emblem is the number before the first comma. Spaces around it and a plus sign are allowed.
  // Text, blanks, a missing value and a number too large for 32 bits give 0.
  const std::pair<Maybe<std::string>, int> cases[] = {{"12,3,#FF0000,#00FF00,#0000FF", 12},
                                                      {"7", 7},
                                                      {" +7 ,1", 7},
                                                      {"x,1", 0},
                                                      {"99999999999", 0},
                                                      {"  ", 0},
                                                      {{}, 0}};
  for (const auto& [text, index] : cases) {
    CreateClanParameter options;
    options.IconIndex = text;
    EXPECT_EQ(options.IconEmblem(), index) << text.OrEmpty();
  }
}

TEST(Clan, SendsOnlyCompleteParameters) {
  CreateClanParameter options{"Birdies", {}, "NZ", eJoinType::Public, 1, {}, {}};
  EXPECT_FALSE(options.InvalidParameter());
  // A check for ordinary spaces alone would let this name through.
  options.Name = "　　　";  // spaces of full width
  EXPECT_TRUE(options.InvalidParameter());

  ClanSearchParamter search{"", "all", 5, false, false, 1};
  EXPECT_FALSE(search.InvalidParameter());
  // Without a name the search needs a grade, and 0 isn't one. With the name "B" the same 0 is
  // accepted.
  search.MinLeageGrade = 0;
  EXPECT_TRUE(search.InvalidParameter());
  search.Name = "B";
  EXPECT_FALSE(search.InvalidParameter());
}

TEST(Clan, ForgetsRequestsAfterADayAndInvitationsAfterTheirEnd) {
  const DateTime now = DateTime::FromDate(2024, 2, 29);
  tblClanRequireJoin request;
  // The two limits differ. A request is expired at exactly one day and not one tick earlier,
  // whereas an invitation is still good at the very moment of its end.
  request.CreateDate = now - TimeSpan{TimeSpan::TicksPerDay};
  EXPECT_TRUE(request.IsExpired(now));
  EXPECT_FALSE(request.IsExpired(now - TimeSpan{1}));

  ClanInvite invite;
  invite.ExpireDate = now;
  EXPECT_FALSE(invite.IsExpired(now));
  // Parts of a second are cut off, not rounded: 90.7 gives 90 and 0.5 gives 0.
  invite.CalculateRemainSecond(now - TimeSpan::FromSeconds(90.7));
  EXPECT_EQ(invite.RemainSecond, 90);
  invite.CalculateRemainSecond(now - TimeSpan::FromSeconds(0.5));
  EXPECT_EQ(invite.RemainSecond, 0);
}
