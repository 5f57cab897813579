#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/PerRuntime.hpp"
#include "engine/Ptr.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/battle/GolfData.hpp"

class Camera;
class Light;
class Player;
class UiBallMarkController;
class UiInGameHoleRankingView;
namespace golf {
class Simulator;
}

// Owns the two views of a match scene: the one on the full screen, and the one that observes another player. Once a
// frame it hands out the packets that wait with the players: to the view that watches a player, or to that player's
// ball on the course.
class SimulatorManager : public SingletonMono<SimulatorManager> {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  // --- How flights are computed, for the whole process
  static inline PerRuntime<bool> USE_LOW_PRECISION_WHEN_DRAG;      // coarse guides while a finger moves the aim
  static inline PerRuntime<float> TRAJECTORY_PRECISION{100};       // ms, the step of such a guide
  static inline PerRuntime<bool> SEND_FIREDATA_OVER_TIME;          // an own shot in pieces, one a frame
  static inline PerRuntime<int> SEND_FIREDATA_FRAME_DIVISION{15};  // steps in such a piece
  static inline PerRuntime<bool> DRAGUI_WITH_FIREDATA_CALC;        // the gauge moves on meanwhile
  static inline PerRuntime<bool> SHOW_ACTUAL_TRAJECTORY;           // the wind blows on guides and putts too

  Ref<golf::Simulator> mFocusing;
  Ref<golf::Simulator> mObserving;
  OptionalRef<Light> mSubLight;  // shines on the ball for a player who stands behind it
  FIELDS(mFocusing, mObserving, mSubLight)
  Ref<UiInGameHoleRankingView> uiIngameHoleRankView;  // part of the display, which sets it here

  bool IsWatchingPlayer(std::int64_t player) const { return bool(GetSimulator(player)); }
  bool IsFocusingPlayer(std::int64_t player) const;
  bool IsMyPlayerFocusing() const;
  Ref<golf::Simulator> GetSimulator(std::int64_t player) const;  // none when nobody watches the player

  // The hole is there and can be played.
  void StartSimul();
  void StopAll();

  // --- Packets
  void StartProcessPacket();
  void StopProcessPacket();
  void ProcessPacket();
  // Whether the match may deal with a packet: views and players are done with it.
  bool CanProcess(const Packet& packet) const;

  void OnWake() override;

 private:
  void processOthers();
  void processOther(Player& player, UiBallMarkController& marks);
  bool canProcessOther(const Packet& packet) const;
  void logSwitch(std::string_view what);

  bool _isProcessing = false;
  Ref<Camera> _stillEye;                      // looks on while the views rest
  std::vector<std::string> _processOnOffLog;  // for the report on a match that doesn't end
};
