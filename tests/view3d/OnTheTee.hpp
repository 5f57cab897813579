#pragma once

#include "battle/PacketProxy.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/Course.hpp"
#include "support/MatchPlayers.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "swing/AimControler.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/UIBallSpin.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/ParticleManager.hpp"

// This device's player on the tee of the sample hole, with a view and fingers. What would be sent is kept.
struct OnTheTee : Course {
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  RecordingHost host;
  BallPhysics& physics = stage.Add<BallPhysics>();
  golf::PacketProxy& hub = stage.Add<golf::PacketProxy>();
  ParticleManager& particles = stage.Add<ParticleManager>();
  SimulatorManager& views = stage.Make<SimulatorManager>();
  golf::Simulator& view = *views.mFocusing;
  golf::CameraManager& cameras = *view.mCameraManager;
  BallRenderer& ball = *view.mBallRenderer;
  Ptr<Player> me = EnterPlayer(1);

  std::vector<Packet> sent;
  std::vector<CAMERA_STATE> seen;  // camera states in the order in which they came
  Subscription filter = hub.RegisterSendFilter([this](const auto& packet) {
    sent.push_back(packet);
    return false;
  });
  Subscription states =
      cameras.WhenCameraStateChanged.SubscribeToChanges([this](auto state) { seen.push_back(state); });

  OnTheTee() {
    stage.Make<UIBallSpin>().SetActive(false);
    UseSampleContent();
    LocalPlayer::Instance().UID = 1;
    for (const auto club : world.Bag) ClubOf(*me, club).Power = world.Most(club);
    view.SetWatchPlayer(1);
    ball.mStartBallTime = 0.2f;
    view.RefreshBall(me->CurPos(), TheTerrain().GetHolePos(), nullptr, golf::REFRESH_TYPE::SYNC, true);
    stage.Seconds(1);
  }

  // Puts the view behind the ball, and waits until the cameras have come to rest.
  void StandBehindTheBall() {
    while (!cameras.IsImpactCamera()) {
      cameras.OnPointerClick();
      stage.Seconds(1);
    }
  }
  Vector2 OnScreen(Vector3 point) const {
    const Vector3 seenAt = cameras.mRealCamera->WorldToScreenPoint(point);
    return {seenAt.x, seenAt.y};
  }
  // Draws the ball back to a height of the screen, 0 at its lower edge, and keeps the finger there.
  void DrawBack(float toHeight) {
    const Vector2 from = OnScreen(ball.BallPos());
    Touches::Press(from);
    stage.Frames();
    constexpr int steps = 10;
    for (int i = 1; i <= steps; ++i) {
      const float share = float(i) / steps;
      Touches::Move({from.x, from.y + (toHeight * Canvas::ScreenSize().y - from.y) * share});
      stage.Frames();
    }
  }
  void LetGo() {
    Touches::Release();
    stage.Frames();
  }
  void WatchFlight() {
    for (int seconds = 0; ball.IsRender() && seconds < 60; ++seconds) stage.Seconds(1);
  }

  template <class T>
  std::vector<Ptr<T>> Sent() const {
    std::vector<Ptr<T>> found;
    for (const Packet& packet : sent) {
      if (const auto one = packet.template As<T>()) found.push_back(one);
    }
    return found;
  }
};
