/*
 * Puts the known kinds of request through each way a request can end, from success to a new login.
 * Kinds come from the protocol's own register, so a newly registered one is tested without a
 * change here. One lobby serves all combinations, and whatever a round leaves open would therefore
 * show in the next.
 */
#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "support/Lobby.hpp"
#include "ui/ServerConnectingMask.hpp"

using namespace PinewickGame;

// Whatever happens to a request, its sender hears of one end, the player can touch the screen again, and the same can
// be asked once more.
TEST(EveryRequest, HasOneEnd) {
  Lobby lobby;
  const ServerConnectingMask& mask = lobby.stage.Make<ServerConnectingMask>();
  const struct {
    std::string_view Name;
    std::function<void(const Protocol&)> Happens;
  } fates[] = {
      {"success", [&](const Protocol&) { lobby.Answer(Result::OK); }},
      {"failure", [&](const Protocol&) { lobby.Answer(Result::SystemBusy); }},
      {"error", [&](const Protocol&) { lobby.Refuse(Result::UnknownError); }},
      {"silence", [&](const Protocol&) { lobby.StaySilent(); }},
      {"babble", [&](const Protocol&) { lobby.Babble(); }},
      {"switched off", [&](const Protocol&) { lobby.network.Enable(false), lobby.network.Enable(true); }},
      {"a new login", [&](const Protocol&) { lobby.SignIn(); }},
  };
  for (const auto& kind : Protocol::Members().All()) {
    // New returns an object that the shared pointer takes over and deletes.
    const Ptr<Protocol> request(std::shared_ptr<Protocol>(kind.New()));
    if (request->ProtocolId == ProtocolId::Handshake || request->ProtocolId == ProtocolId::Alive) continue;
    for (const auto& fate : fates) {
      SCOPED_TRACE(EnumName(request->ProtocolId) + ", " + std::string(fate.Name));
      int ends = 0;
      // Lives for one round only, like the counter it writes to.
      const Subscription listening = lobby.network.WhenRequestEnded.Subscribe(
          [&](const RequestEnd& end) { ends += end.Request->ProtocolId == request->ProtocolId; });
      lobby.network.RequestOnce(*request);
      // Asking again while the first is open must not lead to a second end.
      lobby.network.RequestOnce(*request);
      lobby.stage.Frames();
      // Stops the test if nothing is waiting, as the fates need an open request. It also shows
      // that the round before left this kind free to be asked again.
      ASSERT_EQ(lobby.Waiting()->ProtocolId, request->ProtocolId);
      fate.Happens(*request);
      EXPECT_EQ(ends, 1);
      while (lobby.IsAsked()) lobby.Refuse(Result::UnknownError);  // what the client asked because of the answer
      EXPECT_FALSE(mask.maskObjects->IsActive());
    }
  }
}
