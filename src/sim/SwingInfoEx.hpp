#pragma once

#include <functional>
#include <string>

#include "engine/Signal.hpp"
#include "protocol/battle/SwingInfo.hpp"

// A swing as the simulator works on it: the wire record, and what steers a flight on this device only.
class SwingInfoEx : public PinewickRTNetClass::SwingInfo {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  SwingInfoEx() : SwingInfo(CLUB_TYPE::TYPE_COUNT) {}
  SwingInfoEx(const SwingInfoEx&) = delete;
  SwingInfoEx& operator=(const SwingInfoEx&) = delete;

  bool allowCriticalPower = false;
  bool allowOverPower = false;
  bool ignoreHolecup = false;     // fly as if there were no cup
  bool isStopAtMaxBound = false;  // end with the flight's own limits only
  bool isStopAtCarry = false;     // end at the first contact
  bool isEndDrag = false;
  float dragAngle = 0;
  float dragPower = 0;  // 1 is full power, more is over-power
  // --- Never copied
  bool isLocalPlayer = false;
  float timeslice_huristic = 1;  // on the length of flying steps
  float coarseStep = 0;          // ms; when set, the length of every step, for an aim guide that follows a finger

  // Whether a swing that somebody sent can be flown: a club that there is, and numbers.
  static bool CanFly(const SwingInfo& received);

  // Both take over a swing without telling anybody that the club changes.
  void Copy(const SwingInfoEx& source);
  void Copy(const SwingInfo& source);

  // Tells of a change when the player sees this record at work.
  void SetClub(CLUB_TYPE type) override;
  [[nodiscard]] Subscription WhenClubTypeChanged(std::function<void(const CLUB_TYPE&)> handler) {
    return _whenClubTypeChanged.Subscribe(std::move(handler));
  }

  // --- From the ball to the aimed point, in metres. Setting a distance moves the aimed point.
  Vector3 direction() const { return destPos - srcPos; }
  float distance() const { return direction().Magnitude(); }
  void SetDistance(float distance);
  float distancexz() const;
  void SetDistancexz(float distance);

  // Bends the flight by the curl and the arrow's error together, in degrees.
  void SetAngle(float curlAngle, float angle);
  // The angle at which the bent flight leaves.
  float GetArrowAngle() const;
  // The factor on the flying steps of a guide: short ones fly in finer steps.
  float HuristicForGuide() const;

  // For logs: the swing, and what steers its flight here.
  std::string LogEx() const;

 private:
  Signal<CLUB_TYPE> _whenClubTypeChanged;
};

struct SwingInfoExtended {
  static std::string Log(const PinewickRTNetClass::SwingInfo& info);
};
