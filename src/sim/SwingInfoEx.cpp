/*
 * Works on a swing whose flight is described by a start, an aimed point and two accelerations. The
 * distance setters move the aimed point; SetAngle turns distance and carry time into the
 * accelerations, so both have to be set before it. GetArrowAngle reads the angle back from the
 * same numbers.
 */
#include "sim/SwingInfoEx.hpp"

#include <algorithm>

#include "engine/maths/UsableNumbers.hpp"
#include "engine/text/Text.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Util.hpp"

// TYPE_COUNT, the club of a fresh SwingInfoEx, is refused too.
bool SwingInfoEx::CanFly(const SwingInfo& received) {
  return HasUsableNumbers(received) && received.club >= CLUB_TYPE::TYPE_1W && received.club < CLUB_TYPE::TYPE_COUNT;
}

void SwingInfoEx::Copy(const SwingInfoEx& source) {
  allowCriticalPower = source.allowCriticalPower;
  allowOverPower = source.allowOverPower;
  ignoreHolecup = source.ignoreHolecup;
  isStopAtMaxBound = source.isStopAtMaxBound;
  isStopAtCarry = source.isStopAtCarry;
  isEndDrag = source.isEndDrag;
  dragAngle = source.dragAngle;
  dragPower = source.dragPower;
  // The cast picks the other overload; without it this one would call itself without end.
  Copy(static_cast<const SwingInfo&>(source));
}

void SwingInfoEx::Copy(const SwingInfo& source) {
  // The assignment below would overwrite bCheating, so this record's own value is put back.
  const bool unused = bCheating;
  SwingInfo::operator=(source);
  bCheating = unused;
}

void SwingInfoEx::SetClub(CLUB_TYPE type) {
  const bool changed = club != type;
  // Set before the signal is raised, so that handlers find the new club in place.
  club = type;
  if (changed && Host<FlightHost>().IsShownSwing(*this)) _whenClubTypeChanged.Raise(type);
}

void SwingInfoEx::SetDistance(float distance) { destPos = srcPos + direction().Normalized() * distance; }

float SwingInfoEx::distancexz() const { return Util::GetXZDistance(destPos, srcPos); }

void SwingInfoEx::SetDistancexz(float distance) {
  destPos = srcPos + Util::GetXZVector(direction()).Normalized() * distance;
}

void SwingInfoEx::SetAngle(float curlAngle, float angle) {
  xzangle = dragAngle = curlAngle;
  curlSideAcc = curlForwardAcc = 0;
  const float distance = distancexz(), time = carrytime * carrytime;
  if (distance == 0 || time == 0) return;  // no flight to bend
  const float sum = curlAngle + angle;
  // Half the acceleration times the squared time is the way covered: 100 m, 5 s and a sum of 30
  // degrees give -4 to the side, which is 50 m over the flight, and 1.07 forward.
  const float turn = sum * -Math::ToRadians;
  if (sum != 0) curlSideAcc = Math::Sin(turn) * (distance + distance) / time;
  curlForwardAcc = (1 - Math::Cos(turn)) * (distance + distance) / time;
}

// Undoes the sine of SetAngle: a curl of 10 with an arrow error of 20 reads back as -30 degrees,
// which gives 10 - 30 = -20.
float SwingInfoEx::GetArrowAngle() const {
  const float distance = distancexz(), time = carrytime * carrytime;
  if (distance == 0 || time == 0) return xzangle;
  return xzangle + Math::Asin(curlSideAcc * time / (distance + distance)) * Math::ToDegrees;
}

// Grows from 0.5 at 10 m to 1 at 100 m and stays level outside; 55 m gives 0.75.
float SwingInfoEx::HuristicForGuide() const {
  constexpr float least = 10, most = 100;  // metres
  return (std::max(std::min(distance(), most), least) - least) / (most - least) * 0.5f + 0.5f;
}

std::string SwingInfoEx::LogEx() const {
  // Values fill the numbered places by position, so text and arguments have to change together.
  return FormatText(
      "{0} allowOverPower:{1} ignoreHolecup:{2} isStopAtCarry:{3} isStopAtMaxBound:{4} dragAngle:{5} dragPower:{6} "
      "accuracy:{7} ballPower:{8} boundFactor:{9}",
      SwingInfoExtended::Log(*this), allowOverPower, ignoreHolecup, isStopAtCarry, isStopAtMaxBound, dragAngle,
      dragPower, accuracy, powerRate, boundFactor);
}

std::string SwingInfoExtended::Log(const PinewickRTNetClass::SwingInfo& info) {
  const auto place = [](Vector3 v) { return "(" + Util::PrintString(v) + ")"; };
  return FormatText(
      "SwingInfo swingspeed:{0} loft:{1} attack:{2} xzangle:{3} sidespin:{4} topspin:{5} club:{6} srcPos:{7} "
      "destPos:{8} resultPos:{9} findResult:{10} maxbound:{11} carrytime:{12} curlSideAcc:{13} curlForwardAcc:{14} "
      "useWind:{15} holeIn:{16} windDir:{17} windPower:{18} shotType:{19} resultTerrain:{20}",
      info.swingspeed, info.loft, info.attack, info.xzangle, info.sidespin, info.topspin, info.club, place(info.srcPos),
      place(info.destPos), place(info.resultPos), info.findResult, info.maxbound, info.carrytime, info.curlSideAcc,
      info.curlForwardAcc, info.useWind, info.holeIn, info.windDir, info.windPower, info.shotType, info.resultTerrain);
}
