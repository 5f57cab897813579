#include "view3d/BallRig.hpp"

#include "engine/physics/MeshCollider.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "sim/BallFactors.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BallShapes.hpp"
#include "view3d/BoundEffectController.hpp"
#include "view3d/Clips.hpp"
#include "view3d/helpers/Facing.hpp"
#include "view3d/helpers/ScreenSize.hpp"

namespace {

TrailRenderer& trail(SceneObject& parent, std::string name, bool emits) {
  TrailRenderer& made = SceneObject::Create(std::move(name), &parent).Add<TrailRenderer>();
  made.Emits = emits;
  made.InitialThickness = 0.05f;
  made.Color.a = 0.8f;
  made.SetEnabled(false);
  return made;
}

BallGuideThicknessUpdater& widthOf(TrailRenderer& trail) {
  BallGuideThicknessUpdater& width = trail.Object().Add<BallGuideThicknessUpdater>();
  width.SetEnabled(false);
  width.mGuide = trail;
  width.SetEnabled(true);
  return width;
}

// Keeps a trail as wide to the eye in the distance as it is near by.
void stayVisible(TrailRenderer& trail) {
  BallGuideThicknessUpdater& width = widthOf(trail);
  width.mMinDistance = 8;
  width.mFadeDistance = 6;
}

}  // namespace

void BallRig::Build(BallRenderer& ball) {
  // A stroke is felt at once, and nobody waits long for the next one.
  ball.mStartBallTime = 0.3f;
  ball.mCloseGauge = 0.05f;
  ball.mFreezeAfterStop = 1;
  ball.mSlowRenderer2.mTimeScale = 0.3f;

  SceneObject& root = ball.Object();
  ball.mBallRoot = root;
  SceneObject& mesh = SceneObject::Create("BallMesh", &root);
  SceneObject& turning = SceneObject::Create("BallMeshParent", &mesh);
  ball.mBallMesh = mesh;
  ball.mBallMeshParent = turning;
  ball.mBallRendererObject = BallShapes::Show(&turning, "Ball", BallShapes::Ball());
  ball.mTeePin =
      BallShapes::Show(&root, "TeePin", BallShapes::Turned("TeePin", {{0.35f, 0.55f}, {0.12f, 0.2f}, {0.08f, -1}}));
  ball.mTeePin->Add<FixToParentPRS>().fixRotation = true;
  ball.mTeePin->Add<FollowTargetScale>().target = mesh;
  ball.mBallShadowRenderer =
      BallShapes::Show(&root, "BallShadow", BallShapes::Turned("BallShadow", {{0, 0}, {0.025f, 0}}))
          .Get<MeshRenderer>();
  SceneObject& blocking = BallShapes::Show(&mesh, "BallBehind", BallShapes::Ball());
  ball.mBallBlockingRenderer = blocking.Get<MeshRenderer>();
  ScalerByCameraDistance& size = blocking.Add<ScalerByCameraDistance>();  // as large as the ball, but never a dot
  size.minSize = 1;
  size.FixedSize = 0.15f;
  blocking.SetActive(false);

  // A finger is much thicker than a ball.
  SceneObject& touched = SceneObject::Create("Touch", &root);
  FixedTargetCollider& follows = touched.Add<FixedTargetCollider>();
  follows.target = mesh;
  follows.size = 5 * TheBall().BALL_DIAMETER;
  follows.OnFrame();
  ball.mTouchObject = touched;
  touched.Add<MeshCollider>().SetSharedMesh(BallShapes::Ball());

  ball.mTrail = trail(root, "FlightTrail", true);
  ball.mTrail->Life = 2.5f;
  ball.mTrail->Lengthwise = 0.2f;  // else a ball that flies straight ahead is lost in its trail
  stayVisible(*ball.mTrail);
  ball.mGuide = trail(root, "Guide", false);
  // The guide is made to be seen from high above.
  BallGuideThicknessUpdater& guide = widthOf(*ball.mGuide);
  guide.mMinDistance = 1000;
  guide.mMostWide = 0.005f;
  ball.mPuttingGuide = trail(root, "PuttingGuide", false);
  ball.boundEffectController = root.Add<BoundEffectController>();

  // The next turn is set up half a second after the last one; nobody sees the camera jump.
  ActiveClip& black = SceneObject::Create("Black", &ball.mBlackTransition->Object()).Add<ActiveClip>();
  black.Length = ball.mBlackTransition->Length;
  black.alpha = {{{0, 0, 0, 3}, {0.35f, 1}, {0.6f, 1}, {1, 0}}};

  // Sparks where ball or flagstick are hit. They stay there while the ball goes on.
  ball.mImpactEffectRoot = SceneObject::Create("HitEffects", root.Parent());
  SceneObject& ting = SceneObject::Create("FLAG_HIT", root.Parent());
  SceneObject::Create("Sparks", &ting).Add<ParticleSystem>();
  ting.SetActive(false);
  ball.mFlagTing = ting;
}
