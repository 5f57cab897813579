#pragma once

#include "foundation/LocalPlayer.hpp"
#include "foundation/XXTea.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "protocol/game/Protocol.hpp"
#include "serialization/Union.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"

// A player who is signed in, with tables, texts and a game server that the test plays:
//
//   Lobby lobby;
//   lobby.stage.Make<SomeScreen>().upgradeButton->Tap();
//   EXPECT_EQ(lobby.Sent<UpgradeClubReq>().ClubUid, 5);
//   lobby.Answer<UpgradeClubRes>([](auto& answer) { answer.Gold = 100; });
class Lobby {
 public:
  Lobby() {
    UseSampleContent();
    LocalPlayer::Instance().UID = 77;
    Pinewick::ServiceGolf::ServerUrl = "http://game/";
    SignIn();
  }

  // Signs the player in, on a connection of its own.
  void SignIn() {
    network.InitializeGameServer({});
    stage.Frames();
    constexpr PinewickGame::Result fine{};
    Answer(fine);  // answers the handshake
    Answer(fine);  // answers the first sign of life
    network.StopAlivePing();
    network.ClearLoginWebProcess();
  }

  bool IsAsked() const { return _http.Calls.back()->IsWaiting(); }
  // The request that waits for an answer.
  Ptr<PinewickGame::Protocol> Waiting() const {
    const ByteView body = ByteView(_http.Calls.back()->Request.Body);
    const ByteView envelope = body.subspan(5);
    if (body[0] == 0) return Decode<PinewickGame::ProtocolReq>(envelope).Protocol;
    return Decode<PinewickGame::ProtocolReq>(*_cipher.Decrypt(envelope)).Protocol;
  }
  template <class Request>
  Request Sent() const {
    return *Waiting().template As<Request>();
  }

  // Answers the request that waits. When this returns, the client has dealt with the answer and sent the next request.
  template <class Message>
  void Answer(std::function<void(Message&)> fill = {}) {
    const auto answer = Ptr<Message>::Make();
    answer->ProtocolId = Message::Id;
    if (fill) fill(*answer);
    Answer(answer);
  }
  void Answer(const Ptr<PinewickGame::ProtocolRes>& answer) {
    _http.Last().AnswerInTheClear(Encode(answer));
    stage.Frames(2);
  }
  // Gives the right kind of answer to the request that waits, with nothing but a result in it.
  void Answer(PinewickGame::Result result) {
    const PinewickGame::ProtocolId asked = Waiting()->ProtocolId;
    for (const auto& kind : PinewickGame::ProtocolRes::Members().All()) {
      if (kind.Key != Number(asked)) continue;
      const Ptr<PinewickGame::ProtocolRes> answer(std::shared_ptr<PinewickGame::ProtocolRes>(kind.New()));
      answer->ProtocolId = asked;
      answer->Result = result;
      return Answer(answer);
    }
    throw std::logic_error("no answer to " + EnumName(asked));
  }
  void Refuse(PinewickGame::Result result) { Answer(Ptr<PinewickGame::ErrorRes>::Make(result)); }
  // Sends an answer that can't be deciphered.
  void Babble() {
    _http.Last().Answer({2, 1, 2, 3, 4});
    stage.Frames(2);
  }
  // Lets the client wait until it gives up.
  void StaySilent() { stage.Seconds(21); }

  RecordingHost host;
  Localization texts;
  Stage stage;
  ClientNetworkManager& network = TheNetwork();

 private:
  UseHost<Localization> _texts{texts};
  HandDrivenHttp _http;
  G::Util::XXTea _cipher{std::array<std::uint32_t, 4>{}};  // the key after a handshake that names none
};
