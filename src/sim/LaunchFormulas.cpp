/*
 * Works out launch force and spin from factors in the physics table.
 */
#include "sim/LaunchFormulas.hpp"

#include "engine/maths/Math.hpp"
#include "sim/BallFactors.hpp"
#include "tables/rows/FactorModel.hpp"

float BallPhysicStellaModel::LaunchForce(float clubSpeed, float loft) {
  const golf::FactorModel& factors = TheFactors();
  const float along = Math::Cos(loft * Math::ToRadians), up = Math::Sin((90 - loft) * Math::ToRadians);
  // Sin(90 - loft) equals Cos(loft), so the cosine counts cubed: a loft of 60 degrees leaves an
  // eighth.
  return along * along * up * (clubSpeed * 1.67f / (factors.BALL_MASS / factors.DEFAULT_CLUBMASS + 1));
}

float BallPhysicStellaModel::SpinRate(float speed) {
  return speed * 0.71428573f / Math::Pi * TheBall().BALL_DIAMETER / 60;
}
