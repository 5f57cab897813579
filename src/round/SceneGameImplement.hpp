#pragma once

#include "engine/Routine.hpp"
#include "protocol/battle/HolePackets.hpp"

class SceneGame;
namespace PinewickRTNetClass {
struct AckSetupShot;
}

// How a loaded hole is made ready for play.
class ISceneGameImplement {
 public:
  virtual ~ISceneGameImplement() = default;
  virtual Routine WaitFinishReady() = 0;
  virtual void OnExit() {}
  // Whether a ball that lies there is to be aimed anew for this shot.
  virtual bool CheckNeedRefreshBall(const PinewickRTNetClass::AckSetupShot&, Vector3) const { return true; }
};

// For a hole that begins.
class SceneGameImplementNormal : public ISceneGameImplement {
 public:
  explicit SceneGameImplementNormal(SceneGame& scene) : _scene(scene) {}
  Routine WaitFinishReady() override;
  // A challenge that begins on the green is ready as it is.
  bool CheckNeedRefreshBall(const PinewickRTNetClass::AckSetupShot& packet, Vector3 ball) const override;

 private:
  SceneGame& _scene;
};

// For a player who comes back. The server has told how far everybody is, with the last packets of each: these take the
// same way again that they took on the devices of the others.
class SceneGameImplementReconnect : public ISceneGameImplement {
 public:
  using SnapShot = Ptr<PinewickRTNetClass::NtInGamePlayerShotProcess>;

  explicit SceneGameImplementReconnect(SceneGame& scene) : _scene(scene) {}
  Routine WaitFinishReady() override;
  void OnExit() override;

 private:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  SnapShot focus() const;
  void restoreShots();
  void restoreEquipment();  // and who is done with the hole
  void restoreSetup(const SnapShot& focused);
  Routine restorePlayers(SnapShot focused);
  void restoreShot(const PinewickRTNetClass::NtInGamePlayerShotProcess& state);
  void replay(const Packet& packet);

  SceneGame& _scene;
};
