#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "battle/PacketHandlers.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Template.hpp"
#include "foundation/SingletonMono.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"

class AimControlerNPC;
class NPCAimUserProfile;
class UiBallMark;
class BallRendererNPC;
class Player;
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
}

// The balls of the other players on the course. It gets the packets of those whom no view watches: flies their shots
// again, compares where they end, and passes on to the match what concerns everybody.
class UiBallMarkController : public SingletonMono<UiBallMarkController> {
 public:
  Template<BallRendererNPC> ballTemplate;
  Template<AimControlerNPC> aimTemplate;
  Template<NPCAimUserProfile> aimProfileTemplate;
  Template<UiBallMark> markTemplate;
  FIELDS(ballTemplate, aimTemplate, aimProfileTemplate, markTemplate)

  UiBallMarkController();
  ~UiBallMarkController() override;

  // Makes a ball for every other player who is there. Only the first call counts.
  void Initialize();

  // --- Packets
  // A player's next packet waits until his ball has come to rest.
  bool CanProcess(std::int64_t player) const;
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet, bool useTimeOffset);

  // --- One ball; nothing happens for a player without one
  Ref<BallRendererNPC> RendererOf(std::int64_t player) const;
  Maybe<Vector3> BallPos(std::int64_t player) const;  // where the ball is shown
  void ResetBall(std::int64_t player, Vector3 pos);
  void LayBall(const Player& player);  // puts the ball where it has come to rest, unless it flies
  void SetBallObject(std::int64_t player, Ref<SceneObject> ball);
  void ActiveBallMesh(std::int64_t player);

  // --- All balls
  void ShowCourse(bool show);  // hides or shows the course with everything on it
  void StopAllBallMove();
  void WhenResult();
  // Shows or hides all that belongs to the balls, or only the balls. Who is done with the hole has none, except where
  // the nearest to the pin wins; and nobody's may be in the way of a stroke.
  void ActiveAllBallRenderer(bool show);
  void ShowAllBallRenderer(bool show);
  void SetAllBallsTranslucent(bool translucent);
  void OnFocusUserEnterGreen();

  void OnLateFrame() override;

 private:
  struct Rival {
    Ref<BallRendererNPC> Ball;
    Ref<AimControlerNPC> Aim;        // where others can be watched while they aim
    Ref<NPCAimUserProfile> Picture;  // his picture over the aim
    Ref<UiBallMark> Mark;            // over the ball: what a swing was worth
    BallPhysics::Trajectory Flight = BallPhysics::Trajectory::Make();
    bool IsToBeLaid = false;  // it is known where the ball lies, but it may still fly here
  };

  void hearAims();
  void add(const Ptr<Player>& player);
  void shoot(const PinewickRTNetClass::NtTakeShotComplete& shot);
  void placeAim(std::int64_t player, Vector3 source, Vector3 destination, PinewickRTNetClass::CLUB_TYPE club) const;
  void drawGuide(std::int64_t player, const Maybe<std::vector<Vector3>>& points) const;
  void updateAims() const;

  PinewickRTNetClass::PacketHandlers _handlers;
  std::map<std::int64_t, Rival> _rivals;  // by player
  Ref<SceneObject> _course;               // holds the balls
  bool _isInitialized = false;
};
