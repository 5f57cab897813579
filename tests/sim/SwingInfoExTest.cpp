/*
 * Checks what a swing copies, when it tells its listeners of a new club, and how it works out
 * distances and angles. Copy() takes the values of the swing itself but leaves out the flags and
 * the time slice that belong to one device. Whether a change of club is told depends on the
 * installed FlightHost, which is asked if the swing is the shown one.
 */
#include <gtest/gtest.h>

#include "sim/Flight.hpp"
#include "sim/SwingInfoEx.hpp"

using flight::CLUB;

TEST(SwingInfoEx, CopyTakesTheSwingButNotThisDevicesPart) {
  SwingInfoEx from, to;
  from.loft = 12;
  from.dragPower = 1.1f;
  from.bCheating = from.isLocalPlayer = from.ignoreHolecup = true;
  from.timeslice_huristic = 0.5f;
  to.Copy(from);
  EXPECT_EQ(to.loft, 12);
  EXPECT_EQ(to.dragPower, 1.1f);
  EXPECT_TRUE(to.ignoreHolecup);
  EXPECT_FALSE(to.bCheating || to.isLocalPlayer);
  EXPECT_EQ(to.timeslice_huristic, 1);
  to.Copy(PinewickRTNetClass::SwingInfo(CLUB::TYPE_3I));
  EXPECT_EQ(to.club, CLUB::TYPE_3I);
  EXPECT_TRUE(to.ignoreHolecup);
}

TEST(SwingInfoEx, TellsOfAnotherClubOnlyWhereThePlayerSeesIt) {
  SwingInfoEx shown, hidden;
  struct Host : FlightHost {
    const SwingInfoEx* Shown = nullptr;
    bool IsShownSwing(const SwingInfoEx& swing) override { return &swing == Shown; }
  } host;
  host.Shown = &shown;
  const UseHost<FlightHost> used(host);
  std::vector<CLUB> told;
  const auto listen = [&](CLUB club) { told.push_back(club); };
  const Subscription a = shown.WhenClubTypeChanged(listen), b = hidden.WhenClubTypeChanged(listen);
  hidden.SetClub(CLUB::TYPE_5I);
  shown.SetClub(CLUB::TYPE_PW);
  shown.SetClub(CLUB::TYPE_PW);
  // This gives the shown swing the 5I of the hidden one, yet nothing is told: only SetClub with a
  // different club raises the event here.
  shown.Copy(hidden);
  EXPECT_EQ(told, std::vector{CLUB::TYPE_PW});
}

TEST(SwingInfoEx, DistancesAndAngles) {
  SwingInfoEx swing;
  swing.SetAngle(5, 5);
  EXPECT_EQ(swing.curlSideAcc, 0) << "without a carry time nothing bends";
  EXPECT_EQ(swing.GetArrowAngle(), 5);

  swing.destPos = {3, 5, 4};
  // The direction on the ground is kept and the height dropped: (3, 4) is 5 long, so 20 makes it
  // four times as long, (12, 16).
  swing.SetDistancexz(20);
  EXPECT_EQ(swing.destPos, (Vector3{12, 0, 16}));
  swing.carrytime = 2000;
  swing.SetAngle(10, -10);
  EXPECT_EQ(swing.curlSideAcc, 0);
  EXPECT_EQ(swing.xzangle, 10);
  swing.SetAngle(10, 2);
  EXPECT_NEAR(swing.GetArrowAngle(), -2, 1e-3f);
  for (const auto& [distance, factor] : {std::pair{5.0f, 0.5f}, {55, 0.75f}, {250, 1}}) {
    swing.SetDistance(distance);
    EXPECT_NEAR(swing.HuristicForGuide(), factor, 1e-5f);
  }
}
