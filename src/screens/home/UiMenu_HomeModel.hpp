#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "ui/ViewModel.hpp"

// Knows where the player is in the Home tab, and where he is to land when he comes back to it. This model outlives the
// home screen: a match says here what is to be shown after it.
class UiMenu_HomeModel : public ViewModel {
 public:
  // The first five, FriendsCourseSelect and NearPinChallenge are screens; the others lead into a mode.
  ENUM_MEMBER(SelectDepth, std::int32_t, Start, ModeSelect, CourseSelect, Challenge, Tournament, OneVsOne, FourBattle,
              FreeForAll, Friends, FreeForAllMaxTime, FriendsCourseSelect, Practice, NearPinChallenge)

  SelectDepth NextDepth() const { return _nextDepth; }
  void SetNextDepth(SelectDepth depth) { PrefSetDepth = std::exchange(_nextDepth, depth); }
  SelectDepth PrefSetDepth = SelectDepth::Start;  // the depth that was set before the last one

  // The tour that was played last.
  std::int32_t LastTourIdx = 0;
  void SaveCurrentTourIdx();  // notes the tour of the match
  void SaveCurrentTourIdx(std::int32_t tour);

  Signal<SelectDepth> WhenSelectOrder;   // a change of screens begins
  Signal<SelectDepth> WhenChangedDepth;  // that change has ended
  Signal<> WhenDoClickBackButton;

 private:
  SelectDepth _nextDepth = SelectDepth::Start;
};
