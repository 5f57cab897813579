/*
 * Pins down the binary form of the battle packets and the way back to their classes. A packet
 * travels as a pair of union key and array of fields, and the id is one more field inside that
 * array, so key, class and id can disagree. The tests compare exact bytes, walk through all
 * registered members, and then check what decoding and PacketHandlers do with pairs that don't fit
 * together.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <memory>

#include "battle/PacketHandlers.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "serialization/Codec.hpp"
#include "serialization/Union.hpp"
#include "support/Hex.hpp"

using namespace PinewickRTNetClass;

namespace {

template <class T, class Fill>
Ptr<GolfDataBase> make(Fill fill) {
  auto packet = Ptr<T>::Make();
  fill(*packet);
  return packet;
}

Ptr<GolfDataBase> decode(std::string_view hex) { return Decode<Ptr<GolfDataBase>>(FromHex(hex)); }

// Adds a field that SwingInfo doesn't have, to stand for state that stays with the shooter.
struct WorkingSwing : SwingInfo {
  bool IsLocal = true;
};

}  // namespace

// The key takes a full int32 after d2 even when it is small. In the second case it is 5 while the
// id in the array is 6. A class that isn't a member of the union is written as nil, c0.
TEST(BattlePackets, TravelInTheBytesThatTheServerKnows) {
  const struct {
    Ptr<GolfDataBase> Packet;
    std::string_view Bytes;
  } cases[] = {
      {make<RqReadyGameRoom>([](auto& ready) { ready.state = 1; }), "92 d2 00 00 00 9e 94 cc 9e ca 00 00 00 00 01 00"},
      {make<CameraStateAimEndDrag>([](auto& drag) { drag.UID = 7; }), "92 d2 00 00 00 05 94 06 ca 00 00 00 00 07 00"},
      {make<ChangeBag>([](auto& bag) { bag.mSelectBagID = -1; }), "92 d2 00 00 00 17 96 17 ca 00 00 00 00 00 00 c2 ff"},
      {make<RqUserInfo>([](auto& info) {
         // Small numbers take one byte; 300 is 0x012c and needs cd and two more.
         info.Physics = std::vector<std::int32_t>{1, 300};
       }),
       "92 d2 00 00 00 99 94 cc 99 ca 00 00 00 00 c0 92 01 cd 01 2c"},
      {make<NtRetireLimitCountdown>([](auto& clock) {
         clock.LimitTimeInfo = RetireLimitTimeInfo{1, 2, 3};
       }),
       "92 d2 00 00 00 76 93 76 ca 00 00 00 00 93 01 02 03"},
      {make<NtDisconnectFromBattleServer>([](auto&) {}), "c0"},
  };
  for (const auto& one : cases) EXPECT_EQ(ToHex(Encode(one.Packet)), one.Bytes) << EnumName(one.Packet->mID);
}

TEST(BattlePackets, ComeBackAsTheClassThatWasSent) {
  const auto& members = GolfDataBase::Members().All();
  for (const auto& member : members) {
    // The keys of the two drag packets are swapped.
    const int id = member.Key == 5 ? 6 : member.Key == 6 ? 5 : member.Key;
    // Writes a member with no fields at all, which must decode to an object of its class with
    // defaults, as from a server that leaves fields out.
    Writer out;
    out.Array(2);
    out.WideInt32(member.Key);
    out.Array(0);
    const auto empty = Decode<Ptr<GolfDataBase>>(out.Take());
    ASSERT_TRUE(empty) << id;
    EXPECT_EQ(empty->mID, GOLF_DATA_ID::BASE) << "a missing id is zero";

    // The id has to be set by hand, since the decoded object has lost the one that its constructor
    // gives.
    empty->mID = GOLF_DATA_ID(id);
    const auto again = Decode<Ptr<GolfDataBase>>(Encode(empty));
    EXPECT_EQ(std::type_index(typeid(*again.Get())), member.Class);
    EXPECT_EQ(int(again->mID), id);
  }
}

// Each packet's class has the number that its name has in PacketId.
TEST(BattlePackets, HaveTheNumbersOfTheirNames) {
  using enum GOLF_DATA_ID;
  // Classes whose names can't be derived from their ids by the rules below.
  const std::map<GOLF_DATA_ID, std::string> others{
      {CAMERA_SYNC, "CameraSync"},
      {CAMERA_AIM_SECOND_BEGIN_DRAG, "CameraStateAimBeginDrag"},
      {CAMERA_AIM_SECOND_DRAG, "CameraStateAimDrag"},
      {CAMERA_AIM_SECOND_END_DRAG, "CameraStateAimEndDrag"},
      {CAMERA_AIM_SECOND_PINCH, "CameraStateAimPinch"},
      {CAMERA_AIM_SECOND_ROTATE, "CameraStateAimRotate"},
      {SELECT_BALL, "ChangeBall"},
      {SELECT_BAG, "ChangeBag"},
      {CMD_PacketCSReplyMatchingAcknowledge, "RsReplyMatchingAcknowledge"},
      {CMD_PacketCSNtPingStateAndPlayTimeCountdown, "NtPingState"},
      {CMD_PacketCSNtInGamePlayerSnapShot, "NtInGamePlayerShotProcess"},
  };
  for (const auto& member : GolfDataBase::Members().All()) {
    // New() hands over ownership, so the object is wrapped at once and gone after its id is read.
    const GOLF_DATA_ID id = std::unique_ptr<GolfDataBase>(member.New())->mID;
    std::string name;
    if (others.contains(id)) {
      name = others.at(id);
    } else if (const std::string known = EnumName(id); known.starts_with("CMD_PacketCS")) {
      // 12 is the length of the prefix CMD_PacketCS.
      name = known.substr(12);
    } else {  // a name such as CAMERA_AIM_ENTER
      bool isFirst = true;
      // Keeps the first letter of each word and lowers the rest: CAMERA_AIM_ENTER becomes
      // CameraAimEnter, and State goes in after the 6 letters of Camera.
      for (const char letter : known) {
        if (letter != '_') name += isFirst ? letter : char(letter - 'A' + 'a');
        isFirst = letter == '_';
      }
      if (name.starts_with("Camera")) name.insert(6, "State");
    }
    // The mangled name has its length in front, as in 19CameraStateAimEnter. Searching for the
    // number too keeps a longer class name with the same ending from matching.
    EXPECT_THAT(member.Class.name(), testing::HasSubstr(std::to_string(name.size()) + name)) << int(id);
  }
}

TEST(BattlePackets, OfANewerServerAreNothing) {
  EXPECT_FALSE(decode("c0"));
  // An unknown key and a known key with a nil body both give null. An array of one isn't a pair at
  // all, and that throws.
  EXPECT_FALSE(decode("92 6a 93 01 02 03"));
  EXPECT_FALSE(decode("92 01 c0"));
  try {
    decode("91 01");
    FAIL();
  } catch (const DecodeError& error) {
    EXPECT_STREQ(error.what(), "Invalid Union data was detected. Type:global::PinewickRTNetClass.GolfDataBase");
  }
}

TEST(BattlePackets, CarryTheShotWithoutTheShootersLocalFlags) {
  auto swing = Ptr<WorkingSwing>::Make();
  swing->SetClub(CLUB_TYPE::TYPE_PW);
  swing->destPos = {1, 2, 3};
  swing->posCount = 500;
  NtTakeShotComplete shot;
  // The field is declared as SwingInfo but holds the derived class, which the encoder has to
  // accept.
  shot.Data = swing;
  const auto packet = Decode<Ptr<GolfDataBase>>(Encode(Ptr<GolfDataBase>(Ptr<NtTakeShotComplete>::Make(shot))));
  const Ptr<NtTakeShotComplete> received = PacketAs<NtTakeShotComplete>(packet);
  EXPECT_EQ(received->Data->club, CLUB_TYPE::TYPE_PW);
  EXPECT_EQ(received->Data->destPos, (Vector3{1, 2, 3}));
  EXPECT_EQ(received->Data->posCount, 500);
}

TEST(BattlePackets, ReachOnlyHandlersWhoseIdAndClassFit) {
  std::int64_t shooter = 0;
  PacketHandlers handlers;
  handlers.On<NtSetupShot>([&](const NtSetupShot& setup) { shooter = setup.UID; });
  // 0x73 is 115, the id of NtSetupShot. It stands once as union key and once as the first field;
  // the last field is the UID.
  EXPECT_TRUE(handlers.Handle(decode("92 73 93 73 00 07")));
  EXPECT_EQ(shooter, 7);
  // The packet says that it is a setup, but holds the end of a hole.
  EXPECT_FALSE(handlers.Handle(decode("92 74 93 73 00 08")));
  // Key and id agree here, but no handler is registered for 116.
  EXPECT_FALSE(handlers.Handle(decode("92 74 93 74 00 08")));
  EXPECT_FALSE(handlers.Handle(nullptr));
  EXPECT_EQ(shooter, 7);
}
