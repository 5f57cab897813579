/*
 * Checks the helpers of the simulation: angles, reading between the entries of a table, rays,
 * packet files, rotations, wind directions, and the tables behind the clubs. Packets go through
 * real files below the persistent folder of a RecordingHost. TheBall() is shared by the tests, and
 * the one that refuses short tables leaves it without a model, so the later tests that need it
 * create a flight::World first.
 */
#include <gtest/gtest.h>

#include "engine/host/Files.hpp"
#include "sim/Flight.hpp"
#include "sim/PacketFile.hpp"
#include "sim/Util.hpp"
#include "sim/WindMaker.hpp"
#include "support/Hex.hpp"
#include "support/RecordingHost.hpp"

TEST(Util, FoldsTheAnglesOfTheTimingArrow) {
  // Only the upper end is folded: 190 turns into -170, while -190 stays as it is.
  for (const auto& [angle, folded] : {std::pair{190.0f, -170.0f}, {180, 180}, {-190, -190}, {540.004f, 180}}) {
    EXPECT_FLOAT_EQ(Util::AngleNormalized(angle), folded);
  }
  // The angle swings back once it has passed 90: 120 gives 180 - 120 = 60, and 200 gives -20.
  for (const auto& [angle, wave] : {std::pair{30.0f, 30.0f}, {120, 60}, {200, -20}, {300, -60}, {-30, -120}}) {
    EXPECT_FLOAT_EQ(Util::RotateAngleNormalized(angle, 90), wave);
  }
}

TEST(Util, ReadsATableBetweenItsEntries) {
  const float table[] = {10, 20, 30, 40};
  // The rate times the number of entries is a place counted from 1: 0.625 * 4 = 2.5 lies half-way
  // between 20 and 30. Places before the first entry or behind the last are held at the ends, so
  // 0.1 gives 10 and 9 gives 40.
  for (const auto& [rate, value] :
       {std::pair{0.0f, 10.0f}, {0.1f, 10}, {0.5f, 20}, {0.625f, 25}, {1, 40}, {9, 40}, {-9, 10}}) {
    EXPECT_FLOAT_EQ(Util::ArrayLerfValue(rate, table), value) << rate;
  }
  EXPECT_EQ(Util::ArrayLerfValue(0.5f, {}), 0);
}

TEST(Util, PutsARayOntoAPlane) {
  Vector3 cast{7, 7, 7};
  const Ray down{{1, 4, 2}, Vector3::Down()};
  // The ray runs along the first plane and away from the second, which lies above its start at 4.
  // In both cases the output keeps its old value.
  EXPECT_FALSE(Util::ProjectionPointOnVector(down, Vector3::Right(), {}, cast));
  EXPECT_FALSE(Util::ProjectionPointOnVector(down, Vector3::Up(), {0, 5, 0}, cast));
  EXPECT_EQ(cast, (Vector3{7, 7, 7}));
  EXPECT_TRUE(Util::ProjectionPointOnVector(down, Vector3::Up(), {0, 1, 0}, cast));
  EXPECT_EQ(cast, (Vector3{1, 1, 2}));
}

TEST(Util, StoresAPacketBelowTheDataFolder) {
  RecordingHost host;
  const std::string path = "REPLAY/REPLAY1/shot";
  const auto save = [&](std::uint32_t size) { return Util::SavePacket(path, std::vector<std::uint32_t>(size, 7)); };
  // A file that isn't there throws, whereas a damaged one, further down, gives an empty result.
  EXPECT_THROW(Util::LoadPacket<std::vector<std::uint32_t>>(path), std::system_error);
  EXPECT_EQ(save(3), 4);
  EXPECT_EQ(Util::LoadPacket<std::vector<std::uint32_t>>(path), std::vector<std::uint32_t>(3, 7));

  const auto file = host.Folders.Persistent / path;
  Bytes bytes = ReadFile(file);
  // The file starts with the length of the packet in four bytes, lowest first, followed by the
  // packet. The length doesn't count itself, which is why save(3) returned 4. It also lets the
  // reader ignore the byte that is added next.
  EXPECT_EQ(ToHex(bytes), "04 00 00 00 93 07 07 07");
  bytes.push_back(99);  // the tail of an older, longer file
  WriteFile(file, bytes);
  EXPECT_EQ(Util::LoadPacket<std::vector<std::uint32_t>>(path), std::vector<std::uint32_t>(3, 7));
  // In turn: a length that is cut short, a length of 0, a length of 9 with a single byte behind
  // it, and a length whose highest bit is set.
  for (const Bytes& damaged : {Bytes{4, 0, 0}, Bytes{0, 0, 0, 0}, Bytes{9, 0, 0, 0, 0x93}, Bytes{1, 0, 0, 128, 0x93}}) {
    WriteFile(file, damaged);
    EXPECT_EQ(Util::LoadPacket<std::vector<std::uint32_t>>(path), std::nullopt);
  }
  // The path runs through "shot", which is a file and can't be a folder. Saving reports this as -1
  // and doesn't throw.
  EXPECT_EQ(Util::SavePacket(path + "/below a file", std::vector<std::uint32_t>{1}), -1);
}

TEST(BallFactors, RefusesATableThatIsTooShort) {
  BallFactors& ball = TheBall();
  golf::FactorModel model = flight::Factors();
  model.SPIN_INIT_ANGLE_RATE->resize(15);
  model.TERRAIN_FRICTION->resize(8);
  // Tables of 15 and 8 entries are still long enough. A refused model doesn't leave the former one
  // in place: mCurModel becomes null, and reading a factor then throws.
  ball.SetFactor(&model);
  EXPECT_NE(ball.mCurModel, nullptr);
  model.SPIN_EFFECT_TERRAIN_BOUND->resize(9);
  ball.SetFactor(&model);
  EXPECT_EQ(ball.mCurModel, nullptr);
  EXPECT_THROW(ball.TIME_DELTA_MIN(), Missing);
  ball.SetFactor(nullptr);
  EXPECT_EQ(ball.mCurModel, nullptr);
}

TEST(BallFactors, ClubAnglesAndSpinsFollowTheTable) {
  flight::World world;
  const BallFactors& ball = TheBall();
  using flight::CLUB;
  EXPECT_FLOAT_EQ(ball.SPIN_REDUCE_RATE_FLY, std::exp2(-1 / 1.5f));
  EXPECT_FLOAT_EQ(ball.CalClubAngle(CLUB::TYPE_1W, 210), 8.5f);
  EXPECT_FLOAT_EQ(ball.CalClubAngle(CLUB::TYPE_1W, 500), 1) << "never below 1";
  EXPECT_FLOAT_EQ(ball.CalClubAngle(CLUB::TYPE_LP, 50, 50, 9), 0) << "but as it is for a club of one distance";
  // At 100 km/h the spin drops where the angle passes 30.
  EXPECT_FLOAT_EQ(ball.CalClubTopSpin(360, 30, CLUB::TYPE_SW), 30 * 100 * 5 / 60000.0f);
  EXPECT_FLOAT_EQ(ball.CalClubTopSpin(360, 31, CLUB::TYPE_SW), 31 * 100 * 4 / 60000.0f);
  EXPECT_EQ(BallFactors::CalSpin(3, 2, {0, 5, 0}), (Vector3{0, 2, 0}));
}

TEST(Util, TurnsOneDirectionIntoAnother) {
  const Vector3 east = Vector3::Right(), north = Vector3::Forward();
  EXPECT_FLOAT_EQ(Util::GetAngle(east * 3, north), 90);
  EXPECT_FLOAT_EQ((Util::FromToRotation(east, north) * east).z, 1);
  EXPECT_FLOAT_EQ((Util::FromToRotation(east, -east) * east).x, -1) << "opposite ones have no axis of their own";
  EXPECT_EQ(Util::FromToRotation(east, east * 2), Quaternion());
  EXPECT_FLOAT_EQ(Util::NormalEx({0, 1e-7f, 0}).y, 1);
  const Vector3 line[] = {{}, {4, 0, 0}, {4, 8, 0}};
  // The whole part of the index picks a point and the rest leads on to the next one, so 1.5 is the
  // middle between the second and the third. Just behind the last point the place stays there, but
  // an index equal to the number of points gives the origin.
  for (const auto& [index, place] :
       {std::pair{0.25f, Vector3{1, 0, 0}}, {1.5f, {4, 4, 0}}, {2.5f, {4, 8, 0}}, {3, {}}}) {
    EXPECT_EQ(Util::GetLerpPos(line, index), place) << index;
  }
}

TEST(WindMaker, DrawsADirectionAcrossNorth) {
  int before = 0;
  for (int i = 0; i < 400; ++i) {
    const float angle = WindMaker::NextBetweenClockwise(340, 10, 0, false);
    EXPECT_TRUE((angle >= 340 && angle < 360) || (angle >= 0 && angle < 10)) << angle;
    before += angle >= 340;
  }
  // The way from 340 to 10 is 30 degrees long, 20 of them before north: 400 * 20 / 30 is about
  // 267. The draws are random, hence the wide margin.
  EXPECT_NEAR(before, 267, 60) << "in proportion to the two parts of the way";
}

TEST(BallFactors, NamesClubsByGroupAndReach) {
  flight::World world;
  using enum PinewickRTNetClass::CLUB_TYPE;
  using enum PinewickRTNetClass::CLUB_GROUP;
  for (const auto& [club, group] : {std::pair{TYPE_1W, DRIVER},
                                    {TYPE_2W, WOOD},
                                    {TYPE_5W, WOOD},
                                    {TYPE_HB, IRON},
                                    {TYPE_9I, IRON},
                                    {TYPE_PW, WEDGE},
                                    {TYPE_SW, WEDGE},
                                    {TYPE_LP, PUTTER}}) {
    EXPECT_EQ(BallFactors::GetClubGroup(club), group) << EnumName(club);
  }
  float most = 0;
  // `most` receives the reach of the chosen club. No club reaches 500, so the driver is taken and
  // its own reach of 190 is given.
  EXPECT_EQ(TheBall().CalClub(20, most), TYPE_LP);
  EXPECT_EQ(most, 30);
  EXPECT_EQ(TheBall().CalClub(500, most), TYPE_1W);
  EXPECT_EQ(most, 190);
}
