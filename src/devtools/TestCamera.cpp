/*
 * Tries out different camera placements for one shot, from the ball to its target, tuned by text
 * fields and sliders. A new choice or number leads to frame, which borrows the game's camera
 * through lend and then sends the chosen entry's text as a message. The placement methods read the
 * camera, mSrc and mDst without checking them, so lend has to fill these and frame has to test
 * them first. Choosing the first entry gives the camera back.
 */
#include "devtools/TestCamera.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/cameras/VirtualCamera.hpp"
#include "shot/Simulator.hpp"
#include "sim/Util.hpp"
#include "view3d/AimFraming.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(TestCamera)

static float tangent(float degrees) { return Math::Tan(degrees * Math::ToRadians); }
// The arcsine in degrees: 0.5 gives 30, and anything from 1 upwards gives 90. The clamp keeps Acos
// within its domain, where it would otherwise yield no number.
static float leanOf(float share) { return 90 - Math::Acos(std::clamp(share, -1.0f, 1.0f)) * Math::ToDegrees; }

void TestCamera::OnWake() {
  // Each entry after the first must match the name of a placement method, because frame sends the
  // text itself.
  framing->SetOptions({"As it is", "Reset", "Reset1", "Reset2", "Reset3", "InitViewBottom", "InitViewBottom1",
                       "InitViewBottom2", "MoveBottom", "AlignCamera3", "AlignOblique"});
  for (const Ref<Slider>& slider : {horizOblique, vertOblique}) {
    slider->SetRange(-1, 1);
    // Set before the listener is attached, so this doesn't call SetObliqueness while the sliders
    // are still being prepared.
    slider->SetValue(0);
    Listen(slider->Changed, [this](float) { SetObliqueness(horizOblique->Value(), vertOblique->Value()); });
  }
  Listen(framing->Changed, [this](int) { frame(); });
  setBy(*pitch, mPitchX);
  setBy(*yaw, mYaw);
  setBy(*heightMargin, mHeightMargin);
  setBy(*width, mWidth);
  setBy(*lengths, mRate);
  setBy(*leftMargin, mTopLeft.x);
  setBy(*topMargin, mTopLeft.y);
  setBy(*bottomMargin, mBottomRight.y);
  SetObliqueness(0, 0);
}

// A text that is no number changes nothing.
void TestCamera::setBy(InputField& field, float& number) {
  // Holds a reference to the number, which therefore has to live as long as the listener; the
  // members passed by OnWake do.
  Listen(field.Changed, [this, &number](const std::string& text) {
    number = TryParseNumber<float>(text).ValueOr(number);
    frame();
  });
}

// Looks at the shot in the chosen way, unless there is none to look at.
void TestCamera::frame() {
  const bool isTest = framing->Value() > 0;
  lend(isTest);
  if (isTest && mCamera && mSrc && mDst) OnMessage(framing->Options()[std::size_t(framing->Value())], {});
}

void TestCamera::lend(bool toTest) {
  const Ref<golf::Simulator> simulator = TheView();
  if (!simulator) return;
  // The game's own steering rests during a test, so that it doesn't compete with the placement.
  simulator->mCameraManager->mStateDrivenCamera->SetEnabled(!toTest);
  mCamera = simulator->mCameraManager->mRealCamera;
  // Comes after mCamera is set, since the shift is written to it. Giving the camera back clears
  // the shift but leaves the sliders as they are.
  SetObliqueness(toTest ? horizOblique->Value() : 0, toTest ? vertOblique->Value() : 0);
  mSrc = simulator->mBallRenderer->mBallRoot;
  mDst = simulator->mTargetTr;
}

void TestCamera::SetObliqueness(float horizObl, float vertObl) {
  obliqueness->SetText(FormatText("shift : {0:0.00}, {1:0.00}", horizObl, vertObl));
  if (mCamera) mCamera->Oblique = {horizObl, vertObl};
}

// The way of the ball on the ground, and what the camera sees of it from a height of 1.
struct TestCamera::Way {
  // At a height h the view covers h * Seen() of the ground. With a field of view of 60 and a pitch
  // of 10, Ahead is tan 40 = 0.84 and Behind tan 20 = 0.36, so a length of 120 needs a height of
  // about 100.
  explicit Way(const TestCamera& test) : Start(test.mSrc->Position()), End(test.mDst->Position()) {
    const float half = test.mCamera->FieldOfView * 0.5f;
    Ahead = tangent(half + test.mPitchX);
    Behind = tangent(half - test.mPitchX);
  }

  Vector3 Start, End;
  // Flat, Along and Length are computed in the order of declaration, so they must stay below Start
  // and End.
  Vector3 Flat = Util::GetXZVector(End - Start);
  Vector3 Along = Flat.Normalized();
  float Length = Flat.Magnitude();
  float Ahead, Behind;
  float Seen() const { return Ahead + Behind; }
  float MiddleHeight() const { return (Start.y + End.y) * 0.5f; }
};

void TestCamera::move(Vector3 by) { mCamera->Object().SetPosition(mCamera->Object().Position() + by); }

// Turns place and direction alike, so middle keeps its spot in the picture while the surroundings
// swing around it.
void TestCamera::turnAround(Vector3 middle, float degrees) {
  SceneObject& camera = mCamera->Object();
  const Quaternion turn = Quaternion::AngleAxis(degrees, Vector3::Up());
  camera.SetPosition(middle + turn * (camera.Position() - middle));
  camera.SetRotation(turn * camera.Rotation());
}

// --- With the north on top

void TestCamera::faceDown(const Way& way, Vector3 from, float pitch) {
  const Vector3 side = Cross(way.Flat, Vector3::Up()).Normalized();
  mCamera->Object().SetPosition(from);
  mCamera->Object().SetRotation(Quaternion::LookRotation(Vector3::Down(), Vector3::Forward()) *
                                Quaternion::AngleAxis(pitch, side));
}

void TestCamera::lookDown(const Way& way, Vector3 middle, float height, float lean) {
  faceDown(way, {middle.x, way.MiddleHeight() + height, middle.z}, -mPitchX);
  // The turn goes around the end of the way, even when the camera was put above another point.
  turnAround(way.End, -lean);
}

void TestCamera::Reset() {
  const Way way(*this);
  const float height = way.Length * (1 + mHeightMargin) / way.Seen();
  lookDown(way, (way.Start + way.End) * 0.5f, height,
           leanOf(0.5f * Lens::Aspect() * mWidth / tangent(mCamera->FieldOfView * 0.5f)));
  move(way.Along * (way.Ahead * height - way.Length * 0.5f));
}

void TestCamera::Reset1() {
  const Way way(*this);
  // A leaning way takes up less of the picture's height: at 60 degrees, 100 counts as 50.
  const float lean = leanOf(Lens::Aspect() * mWidth), length = way.Length * Math::Cos(lean * Math::ToRadians);
  const float height = length * (1 + mHeightMargin) / way.Seen();
  lookDown(way, (way.Start + way.End) * 0.5f, height, lean);
  move(way.Along * (way.Ahead * height - length * 0.5f));
  // The sideways shift shrinks as mWidth grows and is gone at 1.
  move(mCamera->Object().Right() * (0.25f * length * (1 + mHeightMargin) * Lens::Aspect() * (1 - mWidth)));
}

void TestCamera::Reset2() {
  const Way way(*this);
  const float lean = leanOf(Lens::Aspect() * mWidth);
  // edge is half of what the lean takes off: at 60 degrees, 100 gives an edge of 25 and a length
  // of 50.
  const float edge = way.Length * (1 - Math::Cos(lean * Math::ToRadians)) * 0.5f, length = way.Length - 2 * edge;
  const float height = length * (1 + mHeightMargin) / way.Seen();
  lookDown(way, way.End, height, lean);
  move(way.Along * (way.Ahead * height - length - edge));
}

void TestCamera::Reset3() {
  const Way way(*this);
  // Here the margin is part of the length itself, so it enters the final move as well as the
  // height, and the lean shortens nothing.
  const float length = way.Length * (1 + mHeightMargin), height = length / way.Seen();
  lookDown(way, way.End, height, leanOf(Lens::Aspect() * mWidth));
  move(way.Along * (way.Ahead * height - length));
}

// --- With the end of the way on top

void TestCamera::lookAhead(const Way& way, float length) {
  SceneObject& camera = mCamera->Object();
  const float height = length / way.Seen();
  camera.SetPosition({way.Start.x, way.MiddleHeight() + height, way.Start.z});
  // The camera is right above the start, so it looks straight down, with the way pointing up in
  // the picture.
  camera.SetRotation(Quaternion::LookRotation(way.Start - camera.Position(), way.Along));
  camera.SetRotation(Quaternion::AngleAxis(-mPitchX, -camera.Right()) * camera.Rotation());
  // length is Seen() * height, so this equals Ahead * height: 120 - 36 = 84 in the example at Way.
  move(way.Along * (length - way.Behind * height));
  // An aspect of 0.5, a width of 0.8 and a margin of 0.25 make 0.5, a lean of 30 degrees.
  turnAround(way.Start, -leanOf(Math::Clamp01(Lens::Aspect() * mWidth * (1 + mHeightMargin))));
}

void TestCamera::InitViewBottom() {
  const Way way(*this);
  lookAhead(way, way.Length * (1 + mHeightMargin));
}

void TestCamera::InitViewBottom1() {
  const Way way(*this);
  const float length = mRate * way.Length * (1 + mHeightMargin);
  // Marks how far the framed length reaches: 120 from the start for a way of 100, a margin of 0.2
  // and a rate of 1.
  if (mMarginMaker) mMarginMaker->SetPosition(way.Start + way.Along * length);
  lookAhead(way, length);
}

void TestCamera::InitViewBottom2() {
  // The fields for the left, top and bottom margins take effect only in this placement.
  const AimFraming::FromAbove framing{mTopLeft, mBottomRight, mPitchX, mYaw};
  const Lens lens{mCamera->FieldOfView, mCamera->NearClip, mCamera->FarClip};
  framing.Place(mSrc->Position(), mDst->Position(), lens).ApplyTo(*mCamera);
}

void TestCamera::MoveBottom() {
  const Way way(*this);
  const float length = way.Length * (1 + mHeightMargin);
  MoveBottom(length, way.Behind, way.Start, way.End, length / way.Seen(), -mPitchX, mYaw);
}

void TestCamera::MoveBottom(float finalDistance, float tany, Vector3 src, Vector3 dst, float newHeight, float pitch,
                            float yaw) {
  const Way way(*this);
  faceDown(way, {src.x, (src.y + dst.y) * 0.5f + newHeight, src.z}, pitch);
  // Turns before it moves, unlike lookAhead, so yaw doesn't turn the shift along the way.
  turnAround(src, -yaw);
  move(way.Along * (finalDistance - tany * newHeight));
}

// --- Along the way

void TestCamera::AlignCamera3() {
  // down is square to the way and points below it, so subtracting it later lifts the eye.
  const Vector3 way = mDst->Position() - mSrc->Position(), middle = mSrc->Position() + way * 0.5f;
  const Vector3 along = way.Normalized(), down = Cross(way, Cross(way, Vector3::Up())).Normalized();
  // mTeeTargetRate is the divisor for the length to be seen and mustn't be 0: at 0.8, a way of 100
  // asks for 125.
  const float length = way.Magnitude(), half = mCamera->FieldOfView * 0.5f, seen = length / mTeeTargetRate;
  const float away = length * 0.5f / tangent(half), wide = tangent(2 * half) * away, share = seen / (2 * away);
  // root - share solves t * t + 2 * share * t + (wide - seen) / wide = 0. When seen equals wide,
  // it is 0 and so is the tilt. The max keeps the root real when there is no solution.
  const float root = std::sqrt(std::max(share * share - (wide - seen) / wide, 0.0f));
  const float tilt = Math::Atan2(root - share, 1) * Math::ToDegrees;
  const Vector3 eye = middle - down * away - along * (away * tangent(tilt + half));
  mCamera->Object().SetPosition(eye);
  mCamera->Object().SetRotation(Quaternion::LookRotation(middle - eye, way));
}

void TestCamera::AlignOblique() {
  const Vector3 way = mDst->Position() - mSrc->Position(), middle = mSrc->Position() + way * 0.5f;
  Vector3 out = Cross(way, Vector3::Right()).Normalized();
  // The cross product may point either way; the eye belongs above the way.
  if (out.y < 0) out = -out;
  // For a way of 100, a rate of 0.8 and a field of view of 60, half of 125 over tan 30 puts the
  // eye about 108 away.
  const Vector3 eye = middle + out * (way.Magnitude() / mTeeTargetRate * 0.5f / tangent(mCamera->FieldOfView * 0.5f));
  mCamera->Object().SetPosition(eye);
  mCamera->Object().SetRotation(Quaternion::LookRotation(middle - eye, way));
}
