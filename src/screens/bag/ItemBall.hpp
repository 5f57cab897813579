#pragma once

#include <cstdint>
#include <string>

#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "protocol/BallStatusType.hpp"
#include "protocol/ClubAbility.hpp"
#include "tables/rows/Clubs.hpp"

// One kind of ball, and how many of it the player has.
class ItemBall {
 public:
  struct Abil {
    std::int32_t Level = 0;
    std::int32_t Value = 0;
    friend bool operator==(Abil, Abil) = default;
  };

  ItemBall(Ptr<golf::TbBall> row, std::int32_t count);

  const golf::TbBall& Row() const { return *_row; }
  std::int32_t Index() const { return _row->BallIdX; }
  std::int32_t Grade() const { return _row->Grade; }
  const std::string& Name() const { return _row->BallName.OrEmpty(); }  // a text key
  const std::string& IconName() const { return _row->BallResourceId.OrEmpty(); }
  bool IsDefaultDisplay() const { return _row->DefaultDisplay; }
  bool IsBasicItem() const;  // everybody has as many of it as he needs

  const Property<std::int32_t>& Count() const { return _count; }
  void Update(std::int32_t count) { _count = count; }
  std::string CountString() const { return "x " + std::to_string(_count); }

  const OrderedMap<BallStatusType, Abil>& Abils() const { return _abils; }
  // The level of something that a ball can do better; 0 when this one doesn't.
  std::int32_t GetAbil(BallStatusType ability) const;
  // What the ball adds to an ability of the club that strikes it.
  std::int32_t GetAbil(CLUB_ABIL_TYPE ability) const;

  Property<bool> IsSelected;  // whether the ball is the one in play

 private:
  Ptr<golf::TbBall> _row;
  Property<std::int32_t> _count;
  OrderedMap<BallStatusType, Abil> _abils;
};
