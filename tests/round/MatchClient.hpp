/*
 * Runs a whole client in one process against a faked game server and a real battle port, with a
 * robot that takes the player's shots. The constructor wires the answers, boots up to home or
 * login, and listens to the packets in both directions. Sent packets set isMyTurn, PlayUntil()
 * lets the robot shoot on that flag, and shoot() clears it again. Each packet also passes through
 * write(), which builds the Story that can be compared between the clients of a match.
 * LookForMatch() has to come before playing, unless the client comes back into a match.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <limits>
#include <string>
#include <vector>

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/ScreenText.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "peers/PlayerServer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "screens/results/SceneResult.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "support/Boot.hpp"
#include "support/Waiting.hpp"
#include "ui/Popups.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

// Runs a whole client, from its first scene to home and into matches. A robot plays for its player.
class MatchClient {
 public:
  // A client that comes back goes from the login into the match that it has left.
  MatchClient(std::int64_t id, std::uint16_t battlePort, bool comesBack = false) {
    boot.http.Servers["http://game/"] = [this](const HttpQuestion& question) { return game.Server().Reply(question); };
    // The game server only tells the way: the client gets the port of the battle server from the
    // constructor's argument, and the mode and the wish to reconnect are handed back as they were
    // asked.
    game.Server().On<PinewickGame::BattleConnectReq>([battlePort](const PinewickGame::BattleConnectReq& asked) {
      const auto answer = Ptr<PinewickGame::BattleConnectRes>::Make();
      answer->GameMode = asked.GameMode;
      answer->Host = "127.0.0.1";
      answer->Port = battlePort;
      answer->Reconnect = answer->OnlyReconnect = asked.OnlyReconnect;
      return answer;
    });
    game.Server().On<PinewickGame::ShortUserDataLoadReq>([this, id, comesBack](const auto&) {
      // Set while the request is being answered, so the client has its own id before it reads the
      // answer.
      LocalPlayer::Instance().UID = id;
      const auto answer = Ptr<PinewickGame::ShortUserDataLoadRes>::Make(boot.player);
      answer->ProtocolId = answer->Id;
      answer->Reconnect = comesBack;
      return answer;
    });
    boot.Until([] { return bool(SceneObject::Find("ButtonAllAgree")); });
    boot.Tap("ButtonAllAgree");
    // A client that comes back is only awaited at the login, since from there it goes into its
    // match and not home.
    boot.Until([&] { return boot.IsIn(comesBack ? SCENE_TYPE::LOGIN : SCENE_TYPE::HOME); });
    golf::PacketProxy& hub = *golf::PacketProxy::Instance();
    _sent = hub.RegisterSendFilter([this](const Packet& packet) {
      // The client acknowledges the setup of a shot when its turn comes. The flag is only ever
      // raised here, so it stays up over later packets until shoot() takes it down.
      isMyTurn |= packet->mID == PinewickRTNetClass::AckSetupShot::Id;
      const auto look = packet.As<PinewickRTNetClass::CameraStateAimSecondEnter>();
      EXPECT_FALSE(look && look->mSync->mPos == Vector3{}) << "who watches would see the horizon";
      write(packet);
      // True lets the packet go on to the server; the filter only looks.
      return true;
    });
    _heard = TheMatch().WhenRecivecPacket.Subscribe([this](const Packet& packet) { write(packet); });
  }

  // Plays until something has happened. False when that takes too long.
  bool PlayUntil(const std::function<bool()>& happened) {
    return RunUntil(
        boot.stage,
        [&] {
          // The turn alone isn't enough: it is flagged before the display is ready, so the flag
          // waits here, frame by frame, until canShoot() agrees.
          if (isMyTurn && canShoot()) shoot();
          return happened();
        },
        Stage::FrameLength, 180,  // enough on a busy machine, too
        std::chrono::microseconds(100));
  }
  // Whether the player's own ball of this shot is in the air.
  bool HasShot(int number) const {
    return _shots >= number && SimulatorManager::Instance() && view().mBallRenderer->IsRender();
  }
  // Plays the match to its end, through all of its holes.
  bool PlayToTheEnd() {
    return PlayUntil([this] {
      const SceneResult::Packet& end = SceneResult::lastEndGame;
      // The result scene can stand before the final packet is in, so the end also needs a packet
      // with bReward.
      return boot.IsIn(SCENE_TYPE::RESULT) && end && end->bReward;
    });
  }
  // Breaks the client's connection; then the player presses the buttons that he is shown.
  bool LoseTheLine() {
    // Has to be in place before the line breaks, because the client loads its user data anew and
    // learns from Reconnect that its match goes on.
    game.Server().On<PinewickGame::UserDataLoadReq>([](const auto&) {
      const auto answer = Ptr<PinewickGame::UserDataLoadRes>::Make();
      answer->Reconnect = true;
      return answer;
    });
    BattleClient::Instance().Disconnect();
    const auto isTold = [] { return ScreenText().find("connection to your match") != std::string::npos; };
    if (!PlayUntil(isTold)) return false;
    for (const auto& notice : SceneObject::FindAll<PinewickPopup::ConfirmPopup>()) notice->confirmButton->Tap();
    return true;
  }
  bool GoHome() {
    TheNetwork().MoveHomeScene();
    return PlayUntil([this] { return boot.IsIn(SCENE_TYPE::HOME); });
  }
  void LookForMatch(PinewickCommon::ZRGameMode mode, std::int32_t tour = 1) {
    TheUser().Gold = 1'000'000;
    // The mode is set before the request, which is given only the tour.
    TheNetwork().gameMode = mode;
    TheNetwork().RequestBattleServerConnect(tour);
  }

  // Tells why a match doesn't go on, for a test that fails.
  std::string Waiting() const {
    std::string text = ScreenText();
    // Cut to 500 characters a line, so that one long packet doesn't bury the others.
    for (const std::string& line : TheMatch().PacketLogAll()) text += line.substr(0, 500) + "\n";
    if (const auto views = SimulatorManager::Instance()) {
      text += FormatText("camera {0} ball {1} touches {2} turn {3}\n", view().mCameraManager->CurState(),
                         view().mBallRenderer->IsRender(), bool(GestureRecognizer::TakesTouches), isMyTurn);
    }
    return text;
  }

  // Tells what the client still knows of a match on its way into the next one.
  static std::string Remembers() {
    const MatchManager& match = TheMatch();
    const BattleClient& line = BattleClient::Instance();
    return FormatText("master {0} loaded {1} countdown {2} players on their way {3}, ", match.masterID,
                      match.IsLoadingComplete(), bool(match.WhenCountdownInfoChanged.Get()),
                      match.PlayerSnapShotData().size()) +
           FormatText("tour {0} hole {1} player {2} ticket {3}", line.TourIdx, line.HoleIndex, line.Suid,
                      line.AuthToken);
  }

  // Declared before boot and so destroyed after it: the handler in boot's network calls into this
  // server.
  PlayerServer game{"content"};
  Boot boot;
  std::vector<std::string> Story;  // who did what, in the words that every client of the match must use
  bool isMyTurn = false;

 private:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using Swing = golf::Simulator::Swing;

  static golf::Simulator& view() { return *SimulatorManager::Instance()->mFocusing; }
  static Ptr<Player> me() { return TheMatch().MyPlayerData(); }

  // Turns four kinds of packets into lines of the story and passes over all others. Sent and
  // received packets both come here, so the player's own shots are told like those of the rival.
  void write(const Packet& packet) {
    using namespace PinewickRTNetClass;
    if (const auto setup = PacketAs<AckSetupShot>(packet)) {
      // The count is the one before this shot: with CurrentCount 0, player 101 gives "101 has shot
      // 1".
      Story.push_back(FormatText("{0} has shot {1}", setup->UID, setup->CurrentCount + 1));
    }
    if (const auto shot = PacketAs<NtTakeShotComplete>(packet); shot && shot->Data) {
      const Vector3 end = shot->Data->resultPos;
      // Three decimals, so 12.34567 is told as 12.346 and smaller differences between two clients
      // don't show.
      Story.push_back(FormatText("{0} {1} to {2:F3} {3:F3}", shot->UID, shot->Data->shotType, end.x, end.z));
    }
    if (const auto over = PacketAs<NtPlayComplete>(packet)) {
      Story.push_back(FormatText("{0} {1} after {2}", over->UID, over->FinishType, over->ShotCount));
    }
    if (const auto end = PacketAs<NtEndGame>(packet)) {
      for (const auto& result : end->gameResults.OrEmpty()) {
        Story.push_back(FormatText("{0} is number {1}", result->UID, result->rank));
      }
    }
  }

  bool canShoot() const {
    // The manager is checked before view(), which reads through it. A shot also needs free
    // touches, the camera on the player himself and no ball left in the air from before.
    return boot.IsIn(SCENE_TYPE::GAME) && SimulatorManager::Instance() && GestureRecognizer::TakesTouches &&
           view().CurrentWatchPlayerUID() == me()->UserUID && !view().mBallRenderer->IsRender();
  }

  void shoot() {
    // Taken down first, so that the next frame doesn't shoot again; the next setup raises it.
    isMyTurn = false;
    ++_shots;
    const Vector3 from = me()->CurPos();
    const bool isGreen = TheTerrain().GetTerrainType(from) == PinewickRTNetClass::TERRAIN_TYPE::GREEN;
    const Swing swing = isGreen ? putt(from) : fullSwing(from);
    const auto packet = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
    packet->UID = me()->UserUID;
    packet->Data = swing;
    packet->ShotCount = std::uint8_t(me()->ShotCount());
    view().Shot(swing, packet);
  }

  // The full swing whose guide ends nearest to the cup.
  Swing fullSwing(Vector3 from) {
    const Vector3 way = view().FindWayPoint(from) - from;
    // Starts with the whole way, which is also what remains if every try ends out of bounds.
    float best = 1, nearest = std::numeric_limits<float>::max();
    const auto aim = [&](float part) {
      view().RefreshBall(from, from + way * part, nullptr, golf::REFRESH_TYPE::SYNC, false);
    };
    // Tries the whole way, then nine tenths, and so on, down to just above three tenths. On a tie
    // the longer shot stays, since only a smaller distance replaces it.
    for (float part = 1; part > 0.3f; part -= 0.1f) {
      aim(part);
      const float left = TheTerrain().GetHoleDistance(view().mTrajectoryData->ResultPos());
      if (view().mTrajectoryData->IsOB() || left >= nearest) continue;
      nearest = left;
      best = part;
    }
    // The guide still shows the last part that was tried, and MakeShotInfo() is given no aim of
    // its own, so the best one is set again.
    aim(best);
    return view().MakeShotInfo(1, 0, 0, 8, 0);
  }

  // The putt that drops, or ends nearest to the cup.
  Swing putt(Vector3 from) {
    const Vector3 way = TheTerrain().GetHolePos() - from;
    const auto trial = BallPhysics::Trajectory::Make();
    Swing best;
    float nearest = std::numeric_limits<float>::max();
    // Strong enough to roll this far past the cup: from 3 away, the speed is reckoned for 3.4
    // first and for 3.9 after that.
    for (const float beyond : {0.4f, 0.9f}) {
      // Goes through 21 directions, from straight ahead to 10 degrees on either side; i = 19 gives
      // -10 and i = 20 gives 10. Once a putt drops, nearest is 0 and the second speed isn't tried
      // either.
      for (int i = 0; i < 21 && nearest > 0; ++i) {
        const auto turn = float(i % 2 ? -(i + 1) / 2 : i / 2);  // counts 0 -1 1 -2 2 …
        // A new swing for each try, because best keeps pointing to the one it was given.
        const auto swing = Swing::Make();
        swing->SetClub(PinewickRTNetClass::CLUB_TYPE::TYPE_LP);
        swing->srcPos = from;
        swing->destPos = from + Quaternion::AngleAxis(turn, Vector3::Up()) * way;
        swing->swingspeed = TheBall().CalPuttingSwingSpeed(way.Magnitude() + beyond);
        // Reckoned on a trajectory of its own, so the guide on the display stays as it is.
        BallPhysics::Instance()->SyncShot(*swing, *trial);
        const float left = trial->IsHoleIn() ? 0 : TheTerrain().GetHoleDistance(trial->ResultPos());
        if (left >= nearest) continue;
        nearest = left;
        best = swing;
      }
    }
    return best;
  }

  int _shots = 0;
  // Declared last and so released first, before the members that their callbacks write to.
  Subscription _sent, _heard;
};
