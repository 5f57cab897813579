#pragma once

#include <vector>

#include "engine/physics/MeshRenderer.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Image.hpp"
#include "protocol/BattleEnums.hpp"
#include "sim/BallPhysics.hpp"
#include "view3d/FlightPace.hpp"

class BallObject;
class ParticleObject;
class Player;
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
}

// The ball of another player on the course: its flights, its trail, and the guides of that player's aim. It follows no
// camera, and flies as fast as the player's own ball does.
class BallRendererNPC : public Component {
 public:
  using Trajectory = BallPhysics::Trajectory;

  Ref<SceneObject> mBallRoot;           // stands where the ball lies
  Ref<SceneObject> mBall, mBallParent;  // hold the model, which turns with the flight
  Ref<MeshRenderer> mBallShadowRenderer;
  Ref<TrailRenderer> mTrail;

  ~BallRendererNPC() override;

  void Initialize(const Ptr<Player>& player);
  void SetBallObject(Ref<SceneObject> ball);

  // --- Playing a flight. For a player who comes late it begins `offset` seconds after its start.
  void StartRender(const Trajectory& data, float offset);
  void StopRender() { _data = nullptr; }
  bool IsRender() const { return bool(_data); }

  // --- The ball on the course
  Vector3 BallPos() const { return mBallRoot->Position(); }
  const Ref<SceneObject>& BallMeshTransform() const { return mBall; }
  void UpdatePosition(Vector3 pos) { mBallRoot->SetPosition(pos); }
  void UpdatePostion(Vector3 pos);  // on the ground at that point
  void Reset(Vector3 pos);          // without a trail that leads there
  void ActiveAll(bool show);
  void ActiveBallMesh(bool show) { mBall->SetActive(show); }
  void ActiveTrail(bool show) { mTrail->SetActive(show); }
  void ShowBall(bool show);
  void SetBallAlpha(bool translucent);
  void ClearTrail() { mTrail->Clear(); }
  void StopTrailRender();

  // --- What the player does. The guide is that of an aim or of a putt.
  void RenderImpactGuide(const std::vector<Vector3>& points);
  void ColourGuide();                                      // the guide of the watched player has the colour of his club
  void ShowGuide(PinewickRTNetClass::CAMERA_STATE state);  // only to a player who looks over the course
  // Looked at from above, every shot tells for a moment how good it was.
  void SetJudgement(const Ref<Image>& picture);
  void WhenReceiveTakeShotComplete(const PinewickRTNetClass::NtTakeShotComplete& shot);

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void build();
  // Two balls on one tee look like a fault.
  bool hidesOnTee(Vector3 pos) const;
  void place(Vector3 pos, float height, Vector3 normal);
  void placeAt(float frame);  // of the flight
  void hideOnTee();
  bool step(float seconds);
  void passBounce(float before);
  void finish();
  bool playHoleInEffect(const BallTrajectoryData& data) const;

  Ptr<Player> _player;
  Ref<SceneObject> _ballRendererObject;
  Ref<BallObject> _ballObject;
  Trajectory _data;  // of the flight that is shown
  FlightClock _clock;
  Quaternion _start;
  Subscription _shots;
  OptionalRef<Image> _takeShotCompleteObject;
  Subscription _judgement;
};
