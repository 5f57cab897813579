/*
 * Drives the community connection against a TCP server played by hand, checking the bytes on the
 * wire and the messages that reach the game. The stage owns the connection and moves time on;
 * bytes that the server delivers are read on the following frames, and the handler set in the
 * constructor keeps each batch. Most tests start from signIn(), while those about addresses and
 * retries call connect() and count how often another address is asked for.
 */
#include <gtest/gtest.h>

#include "battle/ServerKeys.hpp"
#include "battle/VedivNorvikNetwork.hpp"
#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "serialization/Union.hpp"
#include "support/HandDrivenTcp.hpp"
#include "support/Hex.hpp"
#include "support/Stage.hpp"

using namespace PinewickCommon::Communication;
using Message = Ptr<Protocol>;

namespace {

// Puts the three header bytes before a payload: the whole length with the header included, low
// byte first, then the key byte. A payload of 5 bytes gets 08 00 02.
Bytes frame(ByteView payload, int key = 2) {
  Bytes bytes(payload);
  const std::size_t size = bytes.size() + 3;
  bytes.insert(bytes.begin(), {std::uint8_t(size), std::uint8_t(size >> 8), std::uint8_t(key)});
  return bytes;
}
template <class T>
Bytes frameOf() {
  return frame(Encode(Message(Ptr<T>::Make())));
}

class CommunityTest : public testing::Test {
 protected:
  CommunityTest() {
    community.SetExternalPacketHandler([this](const std::vector<Message>& messages) { batches.push_back(messages); });
  }
  bool connect(const std::string& address = "10.0.0.7", int result = 0) {
    return community.connect(result, address, 9000, [this] { ++questions; });
  }
  // Empties Sent after the login, so that a test sees just what the client sends from then on.
  void signIn() {
    connect();
    server.Last().Open();
    stage.Frames();
    server.Last().Sent.clear();
  }

  // The stage has to come before community, whose initialiser calls stage.Add.
  Stage stage;
  HandDrivenTcp server;
  VedivNorvikNetwork& community = stage.Add<VedivNorvikNetwork>();
  std::vector<std::vector<Message>> batches;
  int questions = 0;
};

}  // namespace

TEST_F(CommunityTest, SignsInWithTheCommonKey) {
  ServerKeys keys{.Community = "PqKZ0UzcrSJCNMvzX0oL76"};
  const UseHost<ServerKeys> use(keys);
  LocalPlayer::Instance().UID = 77;
  EXPECT_TRUE(connect());
  server.Last().Open();
  stage.Frames();

  G::Util::KeyChain chain;
  chain.Set(G::Util::KeyIndex::Common, keys.Community);
  const Bytes sent = server.Last().Sent;
  // Both login frames lie back to back in Sent. The low length byte is enough to split them as
  // long as a frame is shorter than 256 bytes.
  const ByteView first = ByteView(sent).first(sent[0]), second = ByteView(sent).subspan(sent[0]);
  ASSERT_EQ(second.size(), second[0]);
  EXPECT_EQ(first[2], 1);
  const auto plain = [&](ByteView one) {
    return ToHex(*chain.Decrypt(G::Util::KeyIndex::Common, one, 3, one.size() - 3));
  };
  EXPECT_EQ(plain(first), "92 d2 00 00 00 66 92 66 94 01 00 00 00");
  // 4d is the UID 77 as a number, and a2 37 37 is the same UID as text.
  EXPECT_EQ(plain(second), "92 d2 00 00 00 68 94 68 4d a2 37 37 01");

  server.Last().Sent.clear();
  server.Last().Deliver(frame(*chain.Encrypt(G::Util::KeyIndex::Common, FromHex("92 69 93 69 00 c0"), 0, 6), 1));
  stage.Frames();
  EXPECT_TRUE(community.EnableCommunity());
  const auto location = Ptr<SetLocation>::Make();
  location->State = ePlayerState::ONLINE;
  community.Send(location);
  // After the login is answered the payload goes out readable under key byte 2. 0f is 15: 3 header
  // bytes and 12 of payload.
  EXPECT_EQ(ToHex(server.Last().Sent), "0f 00 02 92 d2 00 00 01 36 93 cd 01 36 01 c0");
}

TEST_F(CommunityTest, HandsOverABatchAFrame) {
  signIn();
  const Bytes sync = frameOf<SyncIn>();
  Bytes stream = frameOf<Alive>();
  for (int i = 0; i < 2000; ++i) stream.insert(stream.end(), sync.begin(), sync.end());
  // Holding back 5 bytes cuts the last message in two, so it has to wait for the rest.
  server.Last().Deliver(ByteView(stream).first(stream.size() - 5));
  stage.Frames(2);
  server.Last().Deliver(ByteView(stream).last(5));
  stage.Frames();
  ASSERT_EQ(batches.size(), 3u);
  // The 2000 syncs come out as 1001 + 998 + 1. The Alive message is in no batch; it is answered
  // with one of its own.
  EXPECT_EQ(batches[0].size(), 1001u);
  EXPECT_EQ(batches[1].size(), 998u);
  EXPECT_EQ(batches[2].size(), 1u);
  EXPECT_EQ(server.Last().Sent, frame(Encode(Message(Ptr<Alive>::Make())), 1));
}

TEST_F(CommunityTest, GivesATalkativeServerItsShareOfAFrame) {
  signIn();
  const Bytes sync = frameOf<SyncIn>();
  for (int i = 0; i < 100'000; ++i) server.Last().Deliver(sync);
  stage.Frames(20);
  EXPECT_FALSE(server.Last().Arrived.empty());
  EXPECT_EQ(batches.size(), 20u);
}

TEST_F(CommunityTest, DropsWhatItCannotReadAndLeavesABrokenLine) {
  // A bad payload in a frame of sound length costs that one message, and the SyncOut behind it
  // still arrives. A length that can't be right, 2 or 0x1004 = 4100, leaves no way to find the
  // next frame, so the line is closed.
  const struct {
    std::string_view What, Bytes;
    bool IsFine;
  } cases[] = {{"an unknown message", "08 00 02 92 cd 03 e7 c0", true},
               {"no message at all", "03 00 02", true},
               {"rubbish", "05 00 01 ff ff", true},
               {"a length without the header", "02 00 02", false},
               {"more than a message can have", "04 10 02", false}};
  for (const auto& one : cases) {
    signIn();
    server.Last().Deliver(FromHex(one.Bytes));
    server.Last().Deliver(frameOf<SyncOut>());
    batches.clear();
    stage.Frames();
    EXPECT_EQ(batches.size(), one.IsFine ? 1u : 0u) << one.What;
    EXPECT_EQ(server.Last().State, one.IsFine ? TcpState::Connected : TcpState::Closed) << one.What;
    community.Close();
  }
}

TEST_F(CommunityTest, ComesBackAndAsksForAnotherAddressInTheEnd) {
  connect();
  std::string attempts;
  // Runs 27 seconds at 50 frames a second and breaks each attempt as soon as it is seen. The first
  // retry comes after 1 second, the others 3 seconds apart.
  for (int frames = 0; frames < 50 * 27; ++frames) {
    if (server.Last().State == TcpState::Connecting) {
      attempts += std::to_string(frames / 50) + " ";
      server.Last().Break(TcpEnd::ConnectFailed);
    }
    stage.Frames();
  }
  EXPECT_EQ(attempts, "0 1 4 7 10 13 ");
  EXPECT_EQ(questions, 3);
  connect();
  stage.Seconds(9.9f);
  EXPECT_EQ(server.Last().State, TcpState::Connecting);
  stage.Seconds(0.2f);
  EXPECT_EQ(server.Last().State, TcpState::Closed) << "an attempt doesn't last for ever";
  community.ForceClose();
  stage.Seconds(60);
  // Six attempts from the loop and one from the second connect(); after ForceClose a whole minute
  // adds none.
  EXPECT_EQ(server.Lines.size(), 7u);
}

TEST_F(CommunityTest, AsksAgainWhenTheAnswerIsOfNoUse) {
  // The result -9900 is accepted without a question, although the address is empty. The three
  // calls below each ask once, and none of them opens a line.
  EXPECT_TRUE(connect("", -9900));
  EXPECT_EQ(questions, 0);
  EXPECT_FALSE(connect("", -9899));
  EXPECT_FALSE(connect("  "));
  EXPECT_FALSE(connect("community.example"));
  EXPECT_EQ(questions, 3);
  EXPECT_TRUE(server.Lines.empty());
}

TEST(CommunityAlert, CarriesARecordOrNothing) {
  const auto card = [](std::string_view hex) {
    return VedivNorvikNetwork::MessagePacketDeserialize<PinewickCommon::UserSocialDetail>(FromHex(hex));
  };
  EXPECT_EQ(card("92 07 a2 42 6f")->Nickname, "Bo");
  // Empty input, a nil and a record that breaks off in the middle all give null instead of an
  // exception.
  for (const char* bytes : {"", "c0", "92 a1"}) EXPECT_FALSE(card(bytes)) << bytes;
}
