/*
 * Builds in code the objects, virtual cameras and blends for the camera states of a view. A
 * short-lived Builder hangs one object per state below the state driven camera, puts the state
 * component on it and adds a camera or a mixer with child cameras where the state needs them.
 * connect() then gives the rig its animator, its output, the blends and the link from state name
 * to camera. The manager must already have its simulator, animator, real camera and state driven
 * camera. Flights come before ends, because an end state borrows a camera child from them.
 */
#include "view3d/CameraRig.hpp"

#include "engine/Time.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "engine/ui/Camera.hpp"
#include "match/MatchManager.hpp"
#include "protocol/CommonEnums.hpp"
#include "shot/Simulator.hpp"
#include "swing/GaugePutting.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/GroundInView.hpp"
#include "view3d/MixTwoCamera.hpp"
#include "view3d/MixingCameraChild.hpp"
#include "view3d/VirtualCameraHelper.hpp"
#include "view3d/states/AimStates.hpp"
#include "view3d/states/FlightStates.hpp"
#include "view3d/states/ObserverStates.hpp"
#include "view3d/states/QuietStates.hpp"
#include "view3d/states/StopSuccessState.hpp"
#include "view3d/states/SwingStates.hpp"

namespace golf {

namespace {

using PinewickRTNetClass::CAMERA_STATE;
using OFFSET = CAMERA_TIME_OFFSET_TYPE;
using MOVE = CAMERA_MOVE_TYPE;

constexpr BlendStyle Ease = BlendStyle::EaseInOut;

// A camera's offset from what it follows, and in whose directions that counts.
struct Place {
  BindingMode Binding = BindingMode::WorldSpace;
  Vector3 Offset;
  float Damping = 0;
};

// A camera that waits for a flight at one of its points, or goes along with it.
struct Shot {
  const char* Name;
  OFFSET At;
  float Time;
  MOVE Move;
  Vector3 Offset;  // as seen along the flight
  // Stored with its sign turned: 0.2 here becomes an ExitTimeOffset of -0.2.
  float Leaves;    // seconds before the last sample
  BlendDefinition Blend;
  // Only then does the camera get a Transposer on the ball. The others just turn towards it from
  // where they were put.
  bool FollowsBall = false;
  float FieldOfView = 50;
  float BallAt = 0.5f;  // in the picture, from above
};

class Builder {
 public:
  // Reads through the simulator at once, so its ball renderer and putting gauge must exist before
  // a Builder is made.
  explicit Builder(CameraManager& manager)
      : _manager(manager),
        _ball(manager.mSimulator->mBallRenderer->Object()),
        _cup(manager.mSimulator->mHoleCupTr),
        _putt(manager.mSimulator->mGaugePutting->Object()) {}

  void Build();

 private:
  // Makes the object of a state, with what the view does in it.
  template <class State>
  State& state() {
    // The object starts under a makeshift name, because the real one comes from the component that
    // is added to it. That name matters later: connect() names blend targets by the same enum
    // text.
    SceneObject& object = SceneObject::Create("state", &_manager.mStateDrivenCamera->Object());
    State& made = object.Add<State>();
    object.SetName(made.StateName());
    return made;
  }
  // Registered for the state of the object or of the one above it.
  VirtualCamera& camera(SceneObject& at, float fieldOfView, int mixIndex = 0) {
    // The state component must be on this object or above it before this call, since the helper
    // takes its state from there. The manager can then find the camera by state and mixIndex.
    VirtualCamera& camera = at.Add<VirtualCamera>();
    camera.Lens.FieldOfView = fieldOfView;
    VirtualCameraHelper& helper = at.Add<VirtualCameraHelper>();
    helper.mType = at.Above<CameraStateBase>()->CameraState();
    helper.mMixIndex = mixIndex;
    at.Add<CameraOffsetter>();
    at.Add<OverGround>();
    return camera;
  }
  // Callers number the children of each mixer from 0 in the order they make them, so mixIndex is
  // also the child's place in the mixer.
  VirtualCamera& childCamera(SceneObject& mixer, const char* name, float fieldOfView, int mixIndex) {
    return camera(SceneObject::Create(name, &mixer), fieldOfView, mixIndex);
  }
  static void follow(VirtualCamera& camera, const Ref<SceneObject>& target, const Place& place) {
    camera.Follow = target;
    Transposer& body = camera.Object().Add<Transposer>();
    body.Binding = place.Binding;
    body.FollowOffset = place.Offset;
    body.Damping = place.Damping;
  }
  static Composer& lookAt(VirtualCamera& camera, const Ref<SceneObject>& target, float screenY = 0.5f,
                          float damping = 0) {
    camera.LookAt = target;
    Composer& aim = camera.Object().Add<Composer>();
    aim.Screen.y = screenY;
    aim.Damping = damping;
    return aim;
  }
  template <class State>
  State& single(float fieldOfView) {
    // State and camera share one object. That is how camera() finds the state and connect() finds
    // the view to show for it.
    State& made = state<State>();
    camera(made.Object(), fieldOfView);
    return made;
  }
  // A camera beside something that it looks at.
  template <class State>
  State& beside(const Ref<SceneObject>& target, float fieldOfView, const Place& place, float screenY = 0.5f) {
    State& made = single<State>(fieldOfView);
    const auto view = made.Object().template Get<VirtualCamera>();
    follow(*view, target, place);
    lookAt(*view, target, screenY);
    return made;
  }
  Ref<MixingCamera> shots(SceneObject& mixer, const std::vector<Shot>& list);

  void buildAims();
  void buildSwing(CameraStateImpact& state);
  void buildPutting();
  void buildFlight();
  void buildEnds();
  void buildObservers();
  void connect();

  CameraManager& _manager;
  Ref<SceneObject> _ball, _cup, _putt;
};

void Builder::Build() {
  SceneObject& root = _manager.mStateDrivenCamera->Object();
  root.SetActive(false);  // components wake once all their parts are there
  buildAims();
  // Both swing states get the same cameras. state() is called with the exact type, so each keeps
  // its own name and camera state although buildSwing() sees only the common base.
  buildSwing(state<CameraStateImpactTee>());
  buildSwing(state<CameraStateImpact>());
  buildPutting();
  buildFlight();
  buildEnds();
  buildObservers();
  // Has to come after all the build steps: it lists the states that exist below the rig at this
  // moment.
  connect();
  root.SetActive(true);
}

void Builder::buildAims() {
  // The game mode is asked once, here, so it must be settled before the rig is built. Only the
  // challenge gets a waiting camera that looks down on the ball from 6 metres; the other one has
  // no target yet.
  if (TheMatch().GetGameMode() == PinewickCommon::ZRGameMode::CHALLENGE) {
    beside<CameraStateWaitInit>(_ball, 50, {BindingMode::WorldSpace, {0, 6, 0}});
  } else {
    single<CameraStateWaitSecond>(50);
  }
  CameraStateAim& aim = single<CameraStateAim>(50);
  aim.mTopLeft.y = 0.6f;  // the aim stays clear of the display's upper edge
  single<CameraStateAimSecond>(50);
  single<CameraStateTopView>(50);
  // No camera is added for this state, so connect() finds no view on its object and leaves it
  // without an instruction.
  state<CameraStateDummy>();
  SceneObject& zoom = state<CameraStateZoomControl>().Object();
  zoom.Add<MixingCamera>();
  // Both offsets point the same way from the ball, the far one being eight times as long. A mix of
  // the two therefore stays on one line: halfway is (0, 4.5, -9), with the same slope as (0, 1,
  // -2).
  const Place places[] = {{BindingMode::WorldSpace, {0, 1, -2}}, {BindingMode::WorldSpace, {0, 8, -16}}};
  for (int i = 0; i < 2; ++i) {
    VirtualCamera& view = childCamera(zoom, i == 0 ? "Near" : "Far", 50, i);
    follow(view, _ball, places[i]);
    lookAt(view, _ball);
  }
}

// Child 0 stands behind the ball. While the finger draws the ball back, the other one glides away from it on rails.
void Builder::buildSwing(CameraStateImpact& state) {
  SceneObject& mixer = state.Object();
  mixer.Add<MixingCamera>();
  // The focus is a child of the ball and moves along with it. state() has already named the
  // mixer's object, so each swing state gets a focus with a name of its own.
  SceneObject& focus = SceneObject::Create(mixer.Name() + " focus", _ball.Get());
  state.cameraFocus = focus;
  VirtualCamera& behind = childCamera(mixer, "Behind", 50, 0);
  follow(behind, _ball, {BindingMode::WorldSpace, {0, 0.8f, -1.9f}});
  lookAt(behind, focus, 0.62f);
  behind.Object().Add<FlagInView>();
  state.transposerChidren = behind.Object();

  VirtualCamera& dolly = childCamera(mixer, "Dolly", 50, 1);
  dolly.Follow = _ball;
  lookAt(dolly, focus, 0.62f);
  dolly.Object().Add<FlagInView>();
  // The rails belong to the object of child 0 and begin at zero, so the dolly starts out from that
  // camera's place. Their far end is 0.35 back and 0.1 up.
  DollyPath& rails = behind.Object().Add<DollyPath>();
  rails.Points = {{}, {0, 0.1f, -0.35f}};
  TrackedDolly& track = dolly.Object().Add<TrackedDolly>();
  track.Path = rails;
  track.ZDamping = 0.3f;
}

void Builder::buildPutting() {
  // The offsets turn with the heading of the putting gauge but stay level. The first one serves
  // both the aim and child 0 of the putt, so the cut to PUTTING that connect() defines keeps the
  // same framing when that child is shown.
  const Place places[] = {{BindingMode::LockToTargetWithWorldUp, {0, 0.9f, -2.1f}},
                          {BindingMode::LockToTargetWithWorldUp, {0, 0.8f, -1.7f}},
                          {BindingMode::LockToTargetWithWorldUp, {0, 1, -2.4f}}};
  const auto watch = [this](VirtualCamera& view, const Place& place) {
    follow(view, _putt, place);
    lookAt(view, _putt, 0.62f);
    view.Object().Add<FlagInView>().height = 0.5f;
    view.Object().Add<StepNearer>();
  };
  watch(*single<CameraStatePuttingAim>(50).Object().Get<VirtualCamera>(), places[0]);
  CameraStatePutting& putting = state<CameraStatePutting>();
  SceneObject& mixer = putting.Object();
  mixer.Add<MixingCamera>();
  mixer.Add<MixTwoCamera>();
  const char* names[] = {"Long", "Short", "Dolly"};
  for (int i = 0; i < 3; ++i) watch(childCamera(mixer, names[i], 50, i), places[i]);

  CameraStatePuttingMove& moving = state<CameraStatePuttingMove>();
  // The camera behind the hole stands on the far side, at +3 along the putt. A blend would travel
  // across the hole, so that one cuts, while the cameras that start from the current position ease
  // in.
  const BlendDefinition soon{Ease, 0.5f, {}}, opposite{BlendStyle::Cut, 0, {}};
  putting.MixingSelector.mNextCameraState = CAMERA_STATE::PUTTING_MOVE;
  shots(moving.Object(),
        {{"Default", OFFSET::CURRENT_POS, 0, MOVE::COPY_CURRENT, {0, 1.2f, -2}, 0.2f, soon, true, 50, 0.68f},
         {"BehindHole", OFFSET::HOLE, 0, MOVE::MOVE_TO_HOLE, {0.3f, 1.1f, 3}, 0.2f, opposite},
         {"Hold", OFFSET::CURRENT_POS, 0, MOVE::COPY_CURRENT, {}, 0.2f, soon}});
  // The two lists belong together by index: each exit type has its offset at the same place in the
  // other list.
  putting.MixingSelector.ExitTimeTypes = {OFFSET::TIME};
  putting.MixingSelector.ExitTimeOffsets = {0.4f};
}

Ref<MixingCamera> Builder::shots(SceneObject& mixer, const std::vector<Shot>& list) {
  MixingCamera& mixing = mixer.Add<MixingCamera>();
  // The position in the list becomes the child's number, so reordering the entries changes which
  // camera a given index selects.
  for (std::size_t i = 0; i < list.size(); ++i) {
    const Shot& shot = list[i];
    VirtualCamera& view = childCamera(mixer, shot.Name, shot.FieldOfView, static_cast<int>(i));
    // The offset is used twice for such a shot: here as the lasting distance from the ball, and
    // below as the offset of the entry position.
    if (shot.FollowsBall) follow(view, _ball, {BindingMode::SimpleFollowWithWorldUp, shot.Offset, 0.4f});
    lookAt(view, _ball, shot.BallAt, 0.2f);
    view.Object().Add<GroundInView>();
    view.Object().Add<CameraOffset>();
    if (shot.Move == MOVE::MOVE_TO_HOLE) view.Object().Add<StepAside>().metres = shot.Offset.x;  // from the flagstick
    MixingCameraChild& child = view.Object().Add<MixingCameraChild>();
    child.EnterPositionOffsetType = shot.At;
    child.EnterPositionOffsetTime = shot.Time;
    child.EnterPostionMoveType = shot.Move;
    child.EnterPositionOffset = shot.Offset;
    child.ExitTimeOffset = -shot.Leaves;
    child.EnterBlendType = shot.Blend;
  }
  return mixing;
}

void Builder::buildFlight() {
  CameraStateFly& fly = single<CameraStateFly>(50);
  lookAt(*fly.Object().Get<VirtualCamera>(), _ball, 0.4f, 0.3f);
  fly.Object().Add<GroundInView>();

  // From 50 down to 26 degrees things look about twice as large, as tan 25 / tan 13 is roughly 2.
  // This suits a camera that stays behind while the ball flies off.
  constexpr float fromAfar = 26;
  const BlendDefinition cut{BlendStyle::Cut, 0, {}}, glide{Ease, 0.8f, {}};
  // The selector of FLY holds the mixer of FLY_SECOND, a different state, so the next camera can
  // be chosen while the first one is still showing. Offsets run along the flight: (7, 3, 35) is 35
  // ahead of the highest point, 7 aside and 3 up, looking back at the ball.
  fly.MixingSelector.m_MixingCamera =
      shots(state<CameraStateFlySecond>().Object(),
            {{"FromTop", OFFSET::HOLE, 0, MOVE::MOVE_TO_HOLE, {1, 5, 9}, 0.3f, cut},
             {"FromTopReverse", OFFSET::TOP_POSITION, 0, MOVE::MOVE, {7, 3, 35}, 1, cut},
             {"FromImpact", OFFSET::CURRENT_POS, 0, MOVE::COPY_CURRENT, {0, 4, -11}, 1, glide, true},
             {"FirstBound", OFFSET::BOUND_RATE, 1, MOVE::MOVE, {3, 2.5f, 14}, 1, cut},
             {"FromStart", OFFSET::CURRENT_POS, 0, MOVE::COPY_CURRENT, {}, 1, glide, false, fromAfar},
             {"WaitStop", OFFSET::LAST, 0, MOVE::MOVE, {2, 2.2f, 9}, 0.5f, cut},
             {"NewWaitStop", OFFSET::LAST, 0, MOVE::MOVE, {-4, 3, -9}, 0.5f, cut}});
  using TYPE = CameraStateFly::FLY_SECOND_TYPE;
  // Cameras that wait for the ball take over at its highest point, the others when it is on its way.
  fly.MixingSelector.ExitTimeTypes.assign(std::size_t(TYPE::COUNT), OFFSET::TOP_POSITION);
  // Both lists need an entry for each FLY_SECOND_TYPE, because the loop below writes to them by
  // that index.
  fly.MixingSelector.ExitTimeOffsets.assign(std::size_t(TYPE::COUNT), 0);
  for (const TYPE type : {TYPE::FOLLOW_FROM_IMPACT, TYPE::FOLLOW_FROM_START}) {
    fly.MixingSelector.ExitTimeTypes[std::size_t(type)] = OFFSET::TIME;
    fly.MixingSelector.ExitTimeOffsets[std::size_t(type)] = 0.8f;
  }
  lookAt(*single<CameraStateSlow>(40).Object().Get<VirtualCamera>(), _ball, 0.5f, 0.1f);
  state<CameraStateFlySuccess>();
}

void Builder::buildEnds() {
  // Shared by the green stop and the fadeout, with equal field of view and picture height. The cut
  // to STOP_FADEOUT in connect() thus doesn't move the picture after a stop on the green.
  const Place behind{BindingMode::WorldSpace, {0, 1.5f, -3.6f}, 0.4f};
  beside<CameraStateStop>(_ball, 50, {BindingMode::SimpleFollowWithWorldUp, {0, 1.8f, -4.5f}, 0.5f});
  beside<CameraStateStopGreen>(_ball, 50, behind, 0.62f);
  beside<CameraStateStopFadeout>(_ball, 50, behind, 0.62f);
  beside<CameraStatePuttingSuccess>(_cup, 45, {BindingMode::WorldSpace, {0, 1, -3.5f}}, 0.7f);
  beside<CameraStateHoleFadeout>(_cup, 45, {BindingMode::WorldSpace, {0, 1.2f, -4}}, 0.7f);
  beside<CameraStateStopSuccess>(_cup, 45, {BindingMode::WorldSpace, {0, 1.1f, 4}}, 0.75f);

  CameraStateStopHold& hold = single<CameraStateStopHold>(50);
  lookAt(*hold.Object().Get<VirtualCamera>(), _ball, 0.5f, 0.2f);
  hold.Object().Add<GroundInView>();
  // The root is still inactive here, so the search passes true. It relies on buildFlight() having
  // run and on a child named "FromStart"; without either, the lines that follow would go through
  // an empty reference.
  const Ref<CameraStateFlySecond> second = _manager.Object().First<CameraStateFlySecond>(true);
  hold.ExitHelper = second->Object().FindChild("FromStart")->Get<MixingCameraChild>();
}

void Builder::buildObservers() {
  single<CameraStateObserver>(50);
  CameraStateObserverSpeed& speed = state<CameraStateObserverSpeed>();
  speed.mRotateSpeed = 0.125f;  // a swipe over the whole screen turns by a quarter
  SceneObject& around = speed.Object();
  around.Add<MixingCamera>();
  // With the cup in the middle of the picture, the low camera looks down by about 20 degrees and
  // the high one by about 42.
  const Place places[] = {{BindingMode::WorldSpace, {0, 5, -14}}, {BindingMode::WorldSpace, {0, 22, -24}}};
  for (int i = 0; i < 2; ++i) {
    VirtualCamera& view = childCamera(around, i == 0 ? "Low" : "High", 50, i);
    follow(view, _cup, places[i]);
    lookAt(view, _cup);
  }
}

void Builder::connect() {
  StateDrivenCamera& rig = *_manager.mStateDrivenCamera;
  rig.States = _manager.mAnimator;
  rig.Output = _manager.mRealCamera;
  rig.DefaultBlend = {Ease, 0.5f, {}};
  const std::string any(CustomBlend::AnyCamera);
  const struct {
    CAMERA_STATE To;
    float Seconds;  // 0: a cut
  } ways[] = {{CAMERA_STATE::AIM, 0},     {CAMERA_STATE::PUTTING_AIM, 0},
              {CAMERA_STATE::PUTTING, 0}, {CAMERA_STATE::OBSERVER, 0},
              {CAMERA_STATE::FLY, 0},     {CAMERA_STATE::FLY_SECOND, 0.8f},
              {CAMERA_STATE::SLOW, 0.3f}, {CAMERA_STATE::PUTTING_MOVE, 0.5f},
              {CAMERA_STATE::STOP, 0.6f}, {CAMERA_STATE::STOP_FADEOUT, 0}};
  // Each target appears once, so the order of the entries doesn't matter. FLY_SECOND with 0.8
  // becomes an ease of 0.8 seconds, FLY with 0 a cut; targets not listed fall back to the default
  // ease of half a second.
  for (const auto& way : ways) {
    rig.CustomBlends.push_back({any, EnumName(way.To), {way.Seconds > 0 ? Ease : BlendStyle::Cut, way.Seconds, {}}});
  }
  for (const Ref<CameraStateBase>& state : rig.Object().All<CameraStateBase>(true)) {
    // Looks only at the state's own object. For a mixed state that yields the mixer and not one of
    // its children.
    const Ref<CameraView> view = state->Object().Get<CameraView>();
    if (view) rig.Instructions.push_back({state->StateName(), view});
  }
}

}  // namespace

void CameraRig::Build(CameraManager& manager) { Builder(manager).Build(); }

}  // namespace golf
