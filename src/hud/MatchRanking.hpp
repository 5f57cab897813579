#pragma once

#include <cstdint>
#include <vector>

#include "engine/Maybe.hpp"

// The order of the players in a match in which all play at once, as far as it is known.
class MatchRanking {
 public:
  struct Rank {
    std::int64_t Uid = 0;
    std::int32_t ShotCount = 0;
    // How long the player took, in ms, or how far from the pin the ball lies, in metres. None before there is a result.
    Maybe<double> Value;
    bool IsRetired = false;
  };

  // A player who counts first among those with as many shots; 0 for none.
  std::int64_t Preferred = 0;

  // Takes in what is new of a player. Who has left stays last.
  void Set(const Rank& rank);
  void Retire(std::int64_t uid);
  void Remove(std::int64_t uid);

  const std::vector<Rank>& Ranks() const { return _ranks; }
  const Rank* Find(std::int64_t uid) const;
  int PlaceOf(std::int64_t uid) const;  // from 0; -1 for somebody without a rank

  // Those who have finished with as many shots as this player, the fastest first. Empty unless there are several.
  std::vector<Rank> Equals(std::int64_t uid) const;

 private:
  bool comesBefore(const Rank& a, const Rank& b) const;
  void sort();

  std::vector<Rank> _ranks;
};
