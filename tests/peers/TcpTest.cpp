/*
 * Connects a Tcp client to small TcpServer objects on this machine and checks what arrives, how a
 * connection ends and what happens after a stop. The fixture's server echoes, while tests that
 * need other behaviour build a server from their own callbacks. Connect hands back an object
 * before the outcome is known, so the tests wait with RunUntil on the stage before they look at
 * state or end. The last test covers IsIpAddress and needs no connection.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/host/Host.hpp"
#include "engine/host/Tcp.hpp"
#include "peers/TcpServer.hpp"
#include "support/Waiting.hpp"

namespace {

class TcpTest : public testing::Test {
 protected:
  std::unique_ptr<TcpConnection> connect(std::string host = "127.0.0.1") {
    return Host<Tcp>().Connect({std::move(host), server.Port()});
  }
  bool reaches(const TcpConnection& connection, TcpState state) {
    return RunUntil(stage, [&] { return connection.State() == state; });
  }
  // Reads everything until the end of the connection.
  std::string readAll(TcpConnection& connection) {
    std::string text;
    EXPECT_TRUE(RunUntil(stage, [&] {
      // A count of zero ends only this inner loop. The wait goes on until the state is Closed, so
      // a pause in the middle of the stream doesn't cut the text short.
      std::uint8_t block[100'000];
      while (const std::size_t count = connection.Receive(block)) text += AsText({block, count});
      return connection.State() == TcpState::Closed;
    }));
    return text;
  }

  // Sends all bytes back, and closes the connection at a full stop.
  static void echo(TcpPeer& peer, ByteView bytes) {
    peer.Send(bytes);
    // back() needs at least one byte. Only the last byte of a block counts, so a full stop further
    // forward doesn't close the connection.
    if (bytes.back() == '.') peer.Close();
  }

  Stage stage;
  TcpServer server{{nullptr, &TcpTest::echo, nullptr}};
};

}  // namespace

TEST_F(TcpTest, CarriesBytesBothWaysAndLosesNoneAtTheEnd) {
  const auto connection = connect("localhost");
  // The 2,000,001 bytes need at least 21 reads of 100,000, and the only full stop is the final
  // byte, so the echo closes after everything has been sent back.
  const std::string longText = std::string(2'000'000, 'x') + ".";
  connection->Send(AsBytes(longText));  // the connection isn't there yet
  EXPECT_EQ(readAll(*connection), longText);
  EXPECT_EQ(connection->End(), TcpEnd::ByPeer);
  EXPECT_EQ(connection->Unsent(), 0u);
  // Nothing is expected afterwards: the test only needs Send on a closed connection to return.
  connection->Send(AsBytes("nobody hears this"));
}

TEST_F(TcpTest, TellsWhyThereIsNoConnection) {
  std::uint16_t unused;
  {
    // The server lives just long enough to yield a port number; after this block nobody listens
    // there, so connecting is refused.
    const TcpServer gone({});
    unused = gone.Port();
  }
  const auto refused = Host<Tcp>().Connect({"127.0.0.1", unused});
  // The ending .invalid is reserved and doesn't resolve, which makes the lookup fail rather than
  // the connecting.
  const auto unknown = Host<Tcp>().Connect({"no-such-name.invalid", 80});
  EXPECT_TRUE(reaches(*refused, TcpState::Closed));
  EXPECT_EQ(refused->End(), TcpEnd::ConnectFailed);
  EXPECT_TRUE(reaches(*unknown, TcpState::Closed));
  EXPECT_EQ(unknown->End(), TcpEnd::NameNotFound);
}

TEST_F(TcpTest, ClosesAtOnceAndStillDeliversTheFarewell) {
  // Declared before the listener, so that it outlives the callback that refers to it.
  std::atomic<int> heard = 0;
  const TcpServer listener({nullptr, [&](TcpPeer&, ByteView bytes) { heard += int(bytes.size()); }, nullptr});
  const auto connection = Host<Tcp>().Connect({"127.0.0.1", listener.Port()});
  ASSERT_TRUE(reaches(*connection, TcpState::Connected));
  connection->Send(AsBytes("farewell"));
  connection->Close();
  // Checked without running the stage in between: Close must take effect on our side at once,
  // while the 8 bytes of "farewell" may still be on their way.
  EXPECT_EQ(connection->State(), TcpState::Closed);
  EXPECT_EQ(connection->End(), TcpEnd::ByUs);
  EXPECT_TRUE(RunUntil(stage, [&] { return heard == 8; }));
}

TEST_F(TcpTest, OutlivesAPeerThatBreaksOffAndManyAttempts) {
  const TcpServer rude({[](TcpPeer& peer) { peer.Break(); }, [](TcpPeer&, ByteView) {}, nullptr});
  for (int i = 0; i < 200; ++i) {
    const auto connection = Host<Tcp>().Connect({"127.0.0.1", rude.Port()});
    connection->Send(Bytes(100'000));
    // Rounds 0, 4, 8 and so on, 50 in all, wait for the end. The other 150 destroy the connection
    // straight after Send, whatever stage it has reached.
    if (i % 4 == 0) {
      ASSERT_TRUE(reaches(*connection, TcpState::Closed));
    }
  }
}

TEST_F(TcpTest, CallsNobodyOnceItHasStopped) {
  std::atomic<int> ticks = 0;
  // Each call arranges the next one a millisecond later. The inner lambda refers to tick by name,
  // so tick and ticks must outlive the clock and are declared before it.
  const std::function<void(TcpPeer&)> tick = [&](TcpPeer& peer) {
    ++ticks;
    peer.After(TimeSpan::FromMilliseconds(1), [&] { tick(peer); });
  };
  TcpServer clock({tick, nullptr, nullptr});
  const auto connection = Host<Tcp>().Connect({"127.0.0.1", clock.Port()});
  ASSERT_TRUE(RunUntil(stage, [&] { return ticks > 3; }));
  clock.Stop();
  // Read only after Stop has returned, since a tick may still count before that. In the 20
  // milliseconds that follow, a timer left running would have come round several times.
  const int last = ticks;
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_EQ(ticks, last);
}

TEST(IsIpAddress, TellsAddressesFromNames) {
  for (const char* text : {"10.0.0.1", "::1", "fe80::1"}) EXPECT_TRUE(IsIpAddress(text)) << text;
  // Near misses: three parts, a part above 255, and five parts.
  for (const char* text : {"", "localhost", "10.0.0", "10.0.0.256", "1.2.3.4.5"})
    EXPECT_FALSE(IsIpAddress(text)) << text;
}
