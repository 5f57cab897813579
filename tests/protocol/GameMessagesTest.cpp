/*
 * Holds the game's messages to the bytes that go over the wire. Each message is an array that
 * begins with its protocol id, and inside the union of requests or answers a key stands before it
 * that chooses the class. Some tests compare written bytes, others walk through all members of a
 * union to check names, numbers and cut-off input. The last two cover the envelope around a
 * request, whose stamp combines the time with a counter or a number of its own.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>
#include <map>
#include <string>

#include "engine/Time.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Union.hpp"
#include "support/Hex.hpp"

using namespace std::string_literals;

namespace {

// The body of a message after `fill` has filled it in.
template <class T, class Fill>
std::string body(Fill fill) {
  T message;
  fill(message);
  return ToHex(Encode(message));
}
// The same for a message as it is constructed, which shows the defaults of its fields.
template <class T>
std::string body() {
  return ToHex(Encode(T()));
}

}  // namespace

namespace PinewickGame {

// Encoded by their own type, so no union key comes first. AliveReq reads as an array of two, the
// id 201 as cc c9, and the state 2.
TEST(GameMessages, HaveTheirBytes) {
  const struct {
    std::string written;
    const char* bytes;
  } cases[] = {
      {body<HandshakeReq>([](auto& m) {
         m.ProtocolVersion = {1, 0, 0, 0};
         m.ClientVersion = {2, 1, 11, 0};
       }),
       "94 65 94 01 00 00 00 94 02 01 0b 00 c0"},
      {body<AliveReq>([](auto& m) { m.PlayState = PlayState::InGame; }), "92 cc c9 02"},
      {body<BattleConnectReq>([](auto& m) { m.OnlyReconnect = true; }), "96 cd 02 59 00 00 00 c0 c3"},
      {body<BattleConnectReq>([](auto& m) {
         m.ChallengeStage = std::numeric_limits<std::int32_t>::max();
         // The parameters are a message within the message: encoded first, then carried as five
         // raw bytes after c4 05. They hold 3, 2, 4 and an untouched flag as c2.
         m.Parameters = Encode(NearpinChallengeParameter{.Season = 3, .Level = 2, .Day = 4});
       }),
       "96 cd 02 59 00 00 ce 7f ff ff ff c4 05 94 03 02 04 c2 c2"},
      {body<UserDataLoadReq>(), "91 cd 02 bd"},
      {body<GetItemTourChestReq>([](auto& m) {
         m.SlotId = 3;
         m.IsUseGem = true;
       }),
       "93 cd 03 86 03 c3"},
      {body<BuyPinChestReq>([](auto& m) {
         m.UseCost = 300;
         m.SlotId = 1;
       }),
       "93 cd 03 92 cd 01 2c 01"},
      {body<BuyItemReq>([](auto& m) { m.Item.Emplace().Club.Emplace(); }), "92 cd 03 89 96 90 c0 c0 c0 c0 00"},
      {body<ChangeClanMemberGradeReq>([](auto& m) {
         m.TargetPlayerId = 5;
         m.Grade = PinewickCommon::eClanMemberGrade::SeniorMember;
         m.ClanId = 9;
       }),
       "94 cd 06 49 05 02 09"},
      {body<ClanChatReq>([](auto& m) {
         m.ClanId = 9;
         m.Message = "hi";
         m.MessageType = PinewickCommon::eClanMessageType::Chat;
       }),
       "95 cd 06 4c 09 a2 68 69 06 00"},
      {body<FriendPlayStateReq>([](auto& m) {
         // Two players make the array 92 0b 0c. The next case sets no list and gets c0, nil, and
         // not an empty array.
         m.Suids = {11, 12};
       }),
       "92 cd 05 7b 92 0b 0c"},
      {body<FriendPlayStateReq>(), "92 cd 05 7b c0"},
      {body<MailItemReceiveReq>([](auto& m) { m.MailSeq = 70000; }), "92 cd 05 16 ce 00 01 11 70"},
      {body<GetRewardShopWeeklyPackageReq>([](auto& m) {
         m.ShopProductId = 7;
         // DAY_2 goes out as 4, the enumerator's value, and not as the 2 in its name.
         m.DailyStep = int(eDayEnum::DAY_2);
       }),
       "93 cd 04 cc 07 04"},
      {body<AchievementRewardReq>([](auto& m) { m.AchievementId = 150; }), "92 cd 04 4d cc 96"},
      {body<TournamentJoinReq>([](auto& m) {
         m.Grade = 4;
         m.IsPreSeason = true;
       }),
       "93 cd 03 eb 04 c3"},
      {body<ShortUserDataLoadRes>(), "99 00 00 00 00 c0 c2 00 c0 c0"},
      {body<NearpinChallengeRankRewardRes>([](auto& m) { m.Rewards = {NearpinRankReward{.ChallengeLevel = 3}}; }),
       "96 cd 07 0d 00 91 99 03 00 00 00 00 00 00 c0 00 00 00 c0"},
  };
  for (const auto& [written, bytes] : cases) EXPECT_EQ(written, bytes);
}

TEST(GameMessages, TravelUnderTheirKeys) {
  EXPECT_EQ(ToHex(Encode(Ptr<Protocol>(Ptr<AchievementInfoReq>::Make()))), "92 d2 00 00 04 4e 91 cd 04 4e");
  // The key 99 is there twice, in four bytes as the key and in one as the id. The result is
  // negative: f0 is -16.
  EXPECT_EQ(ToHex(Encode(Ptr<ProtocolRes>(Ptr<ErrorRes>::Make(Result::AuthenticationExpired)))),
            "92 d2 00 00 00 63 92 63 f0");
  // These classes don't belong to the union, so they are written as nil.
  EXPECT_EQ(ToHex(Encode(Ptr<Protocol>(Ptr<FriendBattleInviteAnserReq>::Make()))), "c0");
  EXPECT_EQ(ToHex(Encode(Ptr<ProtocolRes>(Ptr<FriendBattleInviteAnserRes>::Make()))), "c0");
  // A key that the union doesn't know gives an empty pointer and no error, so who reads an answer
  // has to check for it.
  EXPECT_FALSE(Decode<Ptr<ProtocolRes>>(FromHex("92 cd 05 84 92 cd 05 84 00")));

  // The key outside is 1106, the id inside is 1105. The key decides which class is made, and the
  // id is then read from the message and kept as it came.
  const auto answer =
      Decode<Ptr<ProtocolRes>>(FromHex("92 cd 04 52 92 cd 04 51 05")).As<MissionComboClearByCurrencyRes>();
  ASSERT_TRUE(answer);
  EXPECT_EQ(answer->ProtocolId, ProtocolId::MissionComboReward);  // the id that the message itself has
  EXPECT_EQ(answer->Result, Result(5));
}

// Each message's class has the number that its name has in ProtocolId.
TEST(GameMessages, HaveTheNumbersOfTheirNames) {
  // Two ids have names that differ from their classes, so they are looked up here before the name
  // of the enumerator is used.
  const std::map<ProtocolId, std::string> others{{ProtocolId::ChangeMemberGrade, "ChangeClanMemberGrade"},
                                                 {ProtocolId::CongratulationReward, "RewardCongratulation"}};
  const auto check = [&](const auto& member, std::string_view kind) {
    const ProtocolId id{member.Key};
    const std::string name = (others.contains(id) ? others.at(id) : EnumName(id)) + std::string(kind);
    // Relies on type names in which the length stands before the class, such as 8AliveReq. The
    // length keeps a name from matching the tail of a longer one.
    EXPECT_THAT(member.Class.name(), testing::HasSubstr(std::to_string(name.size()) + name)) << member.Key;
  };
  for (const auto& member : Protocol::Members().All()) check(member, "Req");
  for (const auto& member : ProtocolRes::Members().All()) check(member, "Res");
}

TEST(GameMessages, ReadEveryAnswerWholeOrNotAtAll) {
  for (const auto& member : ProtocolRes::Members().All()) {
    const Ptr<ProtocolRes> fresh(std::shared_ptr<ProtocolRes>(member.New()));
    const Bytes bytes = Encode(fresh);
    EXPECT_EQ(ToHex(Encode(Decode<Ptr<ProtocolRes>>(bytes))), ToHex(bytes));
    // Each shorter beginning, from no bytes at all up to all but the last, has to throw. An answer
    // that is only partly read would pass for a real one.
    for (std::size_t size = 0; size < bytes.size(); ++size) {
      EXPECT_THROW(Decode<Ptr<ProtocolRes>>(ByteView(bytes).first(size)), DecodeError) << member.Key;
    }
    // The class under key 716 is the exception: its own id is 0.
    const auto key = member.Key == 716 ? 0 : member.Key;
    EXPECT_EQ(int(fresh->ProtocolId), key);
  }
}

TEST(GameEnvelope, HoldsACopyAndAStampOfItsOwn) {
  Time::Reset(DateTime::FromDate(2024, 5, 1));
  AliveReq request;
  const ProtocolReq first(7, request), second(7, request);
  // Changed after both envelopes were made. They must still send the old state and id, as the
  // bytes below show with c9 and 00.
  request.PlayState = PlayState::InGame;
  request.ProtocolId = ProtocolId::None;

  EXPECT_EQ(first.Protocol->RetryCount, 1);
  // The lowest eight bits of the stamp are a counter, so they are shifted out before the time is
  // compared.
  EXPECT_EQ(first.Ticks >> 8, Time::UtcNow().Ticks >> 8);
  // The counter goes back to 0 after 255, hence the comparison in eight bits.
  EXPECT_EQ(std::uint8_t(second.Ticks), std::uint8_t(first.Ticks + 1));
  EXPECT_EQ(ToHex(Encode(first)).substr(0, 5), "93 07");
  // A byte takes three characters here, so 33 skips eleven bytes: the array, the 7 and nine for
  // the stamp.
  EXPECT_EQ(ToHex(Encode(first)).substr(33), "92 d2 00 00 00 c9 92 cc c9 00");

  Time::Advance(TimeSpan::FromSeconds(1.5));
  // The counter replaces up to 255 ticks of the time. With 10,000 ticks in a millisecond that
  // stays well below the tolerance of 1.
  EXPECT_NEAR(first.GetDiffMilliSecV2(), 1500, 1);
  Time::Advance(TimeSpan::FromSeconds(30 * 86400));
  // 30 days are 2,592,000,000 milliseconds, more than 32 signed bits can hold, so the result stops
  // at the largest value.
  EXPECT_EQ(first.GetDiffMilliSecV2(), std::numeric_limits<std::int32_t>::max());
}

TEST(GameEnvelope, KnowsTheOlderStamps) {
  Time::Reset(DateTime{0x08dc'6a3f'1234'5678});
  ProtocolReq envelope;
  envelope.MakeUniqueTicks();
  // The time is moved up by eight bits to make room for the counter, and its upper bits fall away.
  // The byte dc turns into 5c because the sign bit is cleared as well.
  EXPECT_EQ(envelope.Ticks >> 8, 0x5c6a'3f12'3456'78);
  envelope.MakeUniqueTicks(-2);
  EXPECT_EQ(envelope.GetDiffMilliSec(), -2);
  // This form has the low 32 bits of the time, 0x12345678, in its upper half and the number in the
  // lower one. Adding 2 takes the -2 out again, and the shift by 40 leaves 0x123456.
  EXPECT_EQ(std::uint64_t(envelope.Ticks + 2) >> 40, 0x12'3456u);
}

}  // namespace PinewickGame
