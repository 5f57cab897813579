/*
 * Checks over loopback that a connected client hears of others who come and go, and that it
 * connects again by itself after a close, even when a login answer is cut. The lambda join makes a
 * client and waits until it is connected, while the Stage runs until the expected names turn up in
 * heard.
 */
#include <gtest/gtest.h>

#include "battle/ServerKeys.hpp"
#include "battle/VedivNorvikNetwork.hpp"
#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "peers/CommunityServer.hpp"
#include "support/Waiting.hpp"

using namespace PinewickCommon::Communication;

TEST(CommunityServer, TellsWhoComesAndGoes) {
  ServerKeys keys{.Community = "PqKZ0UzcrSJCNMvzX0oL76"};
  const UseHost<ServerKeys> use(keys);
  Stage stage;
  CommunityServer server;
  std::string heard;
  const auto join = [&](std::int64_t id) -> VedivNorvikNetwork& {
    auto& client = stage.Add<VedivNorvikNetwork>();
    // LocalPlayer is shared by both clients, so join waits for the connection before the next call
    // changes the UID.
    LocalPlayer::Instance().UID = id;
    client.connect(0, "127.0.0.1", server.Port(), nullptr);
    EXPECT_TRUE(RunUntil(stage, [&] { return client.EnableCommunity(); }));
    return client;
  };
  auto& first = join(1);
  first.SetExternalPacketHandler([&](const auto& messages) {
    for (const auto& message : messages) heard += EnumName(message->ProtocolId) + " ";
  });
  auto& second = join(2);
  ASSERT_TRUE(RunUntil(stage, [&] { return heard.find("SyncIn ") != std::string::npos; }));
  second.ForceClose();
  ASSERT_TRUE(RunUntil(stage, [&] { return heard.find("SyncOut ") != std::string::npos; }));

  // Set before Close, so that the fault meets the login that follows it.
  server.Line().Spoil(int(ProtocolId::AuthA), Fault::Cut);
  first.Close();
  EXPECT_FALSE(first.EnableCommunity());
  EXPECT_TRUE(RunUntil(stage, [&] { return first.EnableCommunity(); })) << "it comes back by itself";
}
