/*
 * Pins the wire format of the Norvik protocol: messages are encoded as MessagePack and compared as
 * hex text, then the union that carries them is checked by key, by class name and by a round trip.
 * Further tests decode records from raw bytes and look into the request envelope, whose stamp
 * joins the engine's clock to a counter.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>
#include <string>

#include "engine/Time.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/PurchasedInfo.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "serialization/Union.hpp"
#include "support/Encoded.hpp"
#include "support/Hex.hpp"

namespace NorvikGame {

TEST(NorvikMessages, HaveTheirBytes) {
  HandshakeReq handshake;
  handshake.ClientVersion = {2, 1, 11, 0};
  handshake.Language = "English";
  handshake.MarketType = Norvik::MarketType::GooglePlay;
  AuthSteamReq steam;
  // The largest value forces the ID into its full eight bytes, so a narrower or signed field would
  // show at once.
  steam.SteamId = std::numeric_limits<std::uint64_t>::max();
  steam.Duid = "d";
  steam.Os = Norvik::OsType::Windows;
  ConsumeGoogleReceiptReq receipt;
  receipt.Products = {GooglePurchasedProduct{.OrderId = "o", .Token = "t"}};
  const struct {
    std::string written;
    const char* bytes;
  } cases[] = {
      {encoded(handshake), "95 65 c0 94 02 01 0b 00 a7 45 6e 67 6c 69 73 68 02"},
      {encoded(steam), "dc 00 10 6a c0 00 cf ff ff ff ff ff ff ff ff c0 c0 00 04 c0 c0 c0 c2 a1 64 c0 c0 c0"},
      {encoded(receipt), "93 cd 01 93 91 94 c0 a1 6f c0 a1 74 c0"},
      {encoded(AuthReq()), "9d 66 c0 c0 c0 c0 c0 00 00 c0 c0 c0 c2 c0"},
      {encoded(AuthRes()), "9b 66 00 c0 00 00 00 00 00 00 00 00"},
      {encoded(AuthAppleIdRes()), "9e 6b 00 c0 00 00 00 c0 c0 c0 00 00 00 00 00"},
      {encoded(EventListReq()), "91 cd 01 f5"},
      {encoded(LogUrl{.Name = "n"}), "94 c0 a1 6e c0 c0"},
      {encoded(Norvik::AccountType::All), "ff"},
      {encoded(Norvik::Language::Hungarian), "2a"},
      {ToHex(Norvik::PurchasedInfo().Serialize()), "92 c0 c0"},
  };
  for (const auto& [written, bytes] : cases) EXPECT_EQ(written, bytes);
}

TEST(NorvikMessages, TravelUnderTheirKeys) {
  // The union is a pair of key and body: 701 comes first at a fixed width (d2 00 00 02 bd), then
  // again inside the body in the short form cd 02 bd. Handshake2Req comes out as nil instead of a
  // pair.
  EXPECT_EQ(encoded(Ptr<Protocol>(Ptr<CouponReq>::Make())), "92 d2 00 00 02 bd 92 cd 02 bd c0");
  EXPECT_EQ(encoded(Ptr<Protocol>(Ptr<Handshake2Req>::Make())), "c0");
  EXPECT_FALSE(Decode<Ptr<ProtocolRes>>(FromHex("92 6c 91 6c")));

  for (const auto& member : ProtocolRes::Members().All()) {
    const Ptr<ProtocolRes> fresh(std::shared_ptr<ProtocolRes>(member.New()));
    EXPECT_EQ(int(fresh->ProtocolId), member.Key);
    const std::string name = EnumName(fresh->ProtocolId) + "Res";
    // A mangled type name has the length before the name, as in 7AuthRes. Searching for both keeps
    // a longer class name with the same ending from passing.
    EXPECT_THAT(member.Class.name(), testing::HasSubstr(std::to_string(name.size()) + name));
    EXPECT_EQ(encoded(Decode<Ptr<ProtocolRes>>(Encode(fresh))), encoded(fresh));
  }
}

TEST(NorvikMessages, ReadTheRecordsThatTravelAsBytes) {
  const auto summaries = PlayerSummaries::FromBytes(FromHex("92 94 a1 41 01 02 03 c0"));
  EXPECT_EQ(summaries->Current->Gold, 2);
  EXPECT_FALSE(summaries->Other);
  EXPECT_FALSE(PlayerSummaries::FromBytes(FromHex("c0")));
  // One field is enough to read, although Serialize writes two.
  EXPECT_EQ(Norvik::PurchasedInfo::Deserialize(FromHex("91 a1 74"))->TransactionId, "t");
}

TEST(NorvikEnvelope, IsStampedWithTheLocalTimeAndACounter) {
  Time::Reset(DateTime::FromDate(2024, 5, 1));
  Time::SetLocalOffset(TimeSpan::FromSeconds(3600));
  const ProtocolReq first(7, EventListReq()), second(7, Handshake2Req());
  // The clock takes the bits above the lowest 8. The mask keeps 55 of its bits, so 55 + 8 leaves
  // the sign bit clear.
  EXPECT_EQ(first.Ticks >> 8, Time::LocalNow().Ticks & 0x7f'ffff'ffff'ffff);
  // The cast makes 255 + 1 wrap to 0, so the test holds wherever the counter starts.
  EXPECT_EQ(std::uint8_t(second.Ticks), std::uint8_t(first.Ticks + 1));
  // Skips eleven bytes at three characters each, because the stamp among them differs from request
  // to request.
  EXPECT_EQ(encoded(first).substr(33), "00 92 d2 00 00 01 f5 91 cd 01 f5");
  EXPECT_EQ(encoded(second).substr(33), "00 c0");
}

}  // namespace NorvikGame
