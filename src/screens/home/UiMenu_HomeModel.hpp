#pragma once

#include "engine/Enum.hpp"
#include "ui/ViewModel.hpp"

// Where the player is in the Home tab.
class UiMenu_HomeModel : public ViewModel {
 public:
  ENUM_MEMBER(SelectDepth, std::int32_t, Start, ModeSelect, CourseSelect, Challenge, Tournament, OneVsOne, FourBattle,
              FreeForAll, Friends, FreeForAllMaxTime, FriendsCourseSelect, Practice, NearPinChallenge)

  Signal<SelectDepth> WhenChangedDepth;
};
