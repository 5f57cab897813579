/*
 * Collects the abilities of a ball from its table row once, when the ball is made, and answers
 * later questions from that map. An ability that the ball lacks has no entry and counts as 0.
 */
#include "screens/bag/ItemBall.hpp"

#include "engine/maths/Math.hpp"
#include "tables/lookups/TbBallEx.hpp"

ItemBall::ItemBall(Ptr<golf::TbBall> row, std::int32_t count) : _row(std::move(row)), _count(count) {
  const auto add = [this](BallStatusType ability, std::int32_t level, std::int32_t value) {
    if (level > 0) _abils.Add(ability, {level, value});
  };
  add(BallStatusType::WINDRESISTANCE, _row->WindResistanceLevel, _row->WindResistanceValue);
  add(BallStatusType::SIDESPIN, _row->SidESpinLevel, _row->SidESpinValue);
  add(BallStatusType::IMPACT, _row->ImpActLevel, _row->ImpActValue);
  add(BallStatusType::POWER, _row->PowerLevel, _row->PowerLevelValue);
  // There is no level for this one, so the comparison serves as level: a speed of 5 gives level 1
  // and value 5, a speed of 0 no entry.
  add(BallStatusType::IMPACT_OP, _row->OverPowerNeedleSpeed > 0, Math::ToInt(_row->OverPowerNeedleSpeed));
}

bool ItemBall::IsBasicItem() const { return TbBallExtension::IsBasicBall(*_row); }

std::int32_t ItemBall::GetAbil(BallStatusType ability) const {
  // The answer is the Value of the entry; its Level is only found through Abils().
  const Abil* found = _abils.Find(ability);
  return found ? found->Value : 0;
}

// Translates the club's ability into the ball's. Those without a counterpart give 0.
std::int32_t ItemBall::GetAbil(CLUB_ABIL_TYPE ability) const {
  switch (ability) {
    case CLUB_ABIL_TYPE::POWER:
      return GetAbil(BallStatusType::POWER);
    case CLUB_ABIL_TYPE::IMPACT:
      return GetAbil(BallStatusType::IMPACT);
    case CLUB_ABIL_TYPE::IMPACT_OP:
      return GetAbil(BallStatusType::IMPACT_OP);
    case CLUB_ABIL_TYPE::SIDE_SPIN:
      return GetAbil(BallStatusType::SIDESPIN);
    case CLUB_ABIL_TYPE::WIND_RESISTANCE:
      return GetAbil(BallStatusType::WINDRESISTANCE);
    default:
      return 0;
  }
}
