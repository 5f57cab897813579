#pragma once

#include "engine/Enum.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"
#include "ui/SceneBase.hpp"

class SimulatorManager;
class SwingInfoEx;
class UITutorialMessage;
namespace golf {
class Simulator;
}
namespace PinewickRTNetClass {
struct CameraStateImpactEndDrag;
struct NtBallFlightSync;
struct RsGameRoomInfo;
}  // namespace PinewickRTNetClass

// The first hole that a player plays, alone and without a server. He learns to swing, sees a drive that is the same for
// everybody, and putts from there until the ball is in the cup. Then he meets his first opponents.
class SceneTutorialSingle : public SceneBase {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  // A text that needs no tap leads on to the next step by itself.
  ENUM_MEMBER(TUTORIAL_STEP, std::int32_t, FADE, WAIT, IMPACT_INTRODUCE_0, IMPACT_INTRODUCE_1, IMPACT_INTRODUCE_2,
              IMPACT_INTRODUCE_3, IMPACT_PRACTICE_WAIT, IMPACT_PRACTICE_0, IMPACT_PRACTICE_1, IMPACT_PRACTICE_2,
              IMPACT_PRACTICE_3, PUTTING_PRACTICE_WAIT, PUTTING_PRACTICE_0, PUTTING_PRACTICE_1,
              PUTTING_PRACTICE_RESULT_SUCCESS, PUTTING_PRACTICE_RESULT_FAIL, END)
  ENUM_MEMBER(TUTORIAL_PUTTING_SHOT_TYPE, std::int32_t, LESS_POWER, OVER_POWER, PUTTING_FAIL, NOT_ACCURACY)

  SceneTutorialSingle();
  ~SceneTutorialSingle() override;
  static Ptr<SceneTutorialSingle> Instance();

  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::TUTORIAL_SINGLE; }
  Routine LoadScene(std::string name, SceneMode mode) override;
  void OnLoad() override;
  void OnExit() override;

  Property<TUTORIAL_STEP> WhenStateChanged{TUTORIAL_STEP::FADE};
  void StartTutorial();  // when the hole has been introduced
  // The player has read what the board says.
  void OnTouchEvent();
  void WhenSingleTutorialClear();
  void SetTutorialStepLast() { _skipTutorial = true; }
  bool SkipTutorial() const { return _skipTutorial; }
  void ResetSwing();  // the drive is read again

  // Whether the guide accepts a swing that hit the timing arrow at this angle.
  static bool IsAngleRangeInImpactShot(float angle);

 private:
  golf::Simulator& view() const;
  void makePlayer() const;
  void makeBoard();
  void say(int text, bool waitsForTap = false) const;

  // --- The swing
  Routine introduce();
  Routine practiseSwing();
  bool checkImpact();
  void showDoughnutGauge(bool show);
  void endSwing(PinewickRTNetClass::CameraStateImpactEndDrag& end);
  void showFailure();
  Routine drive();
  Routine flyDrive();

  // --- The putt
  Routine practisePutt();
  void checkPutt();
  Routine judgePutt(Ptr<PinewickRTNetClass::NtBallFlightSync> ball);

  // False keeps a packet from being sent.
  bool SendPacketHandler(const Packet& packet);

  Ref<SimulatorManager> _manager;
  Ref<UITutorialMessage> _tutouialMessage;
  TUTORIAL_PUTTING_SHOT_TYPE _puttingState{};
  bool _nowDraging = false;
  bool _skipTutorial = false;
  Ptr<SwingInfoEx> _swingInfoEx;
  Vector3 _puttingPos;  // where the drive stopped
  RoutineSlot _failure, _gaugeToCome;
  Subscriptions _untilExit;
};
