/*
 * Keeps a sorted list of players, with the best first. Set and Retire both end in a stable sort by
 * comesBefore, so a place is simply the index in the list. Pointers from Find hold only until the
 * list changes.
 */
#include "hud/MatchRanking.hpp"

#include <algorithm>

bool MatchRanking::comesBefore(const Rank& a, const Rank& b) const {
  // Criteria in order: still in the match, has a value, fewer shots, Preferred, smaller value.
  // With 3 shots each, 41000 ms comes before 42500 ms, unless the slower one is Preferred.
  if (a.IsRetired != b.IsRetired) return b.IsRetired;
  // Two who have left are equal, whatever their shots.
  if (a.IsRetired) return false;
  if (a.Value.HasValue() != b.Value.HasValue()) return a.Value.HasValue();
  if (a.ShotCount != b.ShotCount) return a.ShotCount < b.ShotCount;
  if (Preferred != 0 && (a.Uid == Preferred) != (b.Uid == Preferred)) return a.Uid == Preferred;
  return a.Value && *a.Value < *b.Value;
}

// Equal ones keep their order, so that nobody jumps about for no reason.
void MatchRanking::sort() {
  std::ranges::stable_sort(_ranks, [this](const Rank& a, const Rank& b) { return comesBefore(a, b); });
}

void MatchRanking::Set(const Rank& rank) {
  const auto known = std::ranges::find(_ranks, rank.Uid, &Rank::Uid);
  if (known == _ranks.end()) {
    _ranks.push_back(rank);
  } else {
    const bool wasRetired = known->IsRetired;
    *known = rank;
    // A late result for somebody who left must not bring that player back.
    known->IsRetired |= wasRetired;
  }
  sort();
}

void MatchRanking::Retire(std::int64_t uid) {
  const Rank* known = Find(uid);
  // A copy, since Set sorts the list that `known` points into. An unknown player gets a new rank,
  // already retired.
  Rank rank = known != nullptr ? *known : Rank{.Uid = uid};
  rank.IsRetired = true;
  Set(rank);
}

void MatchRanking::Remove(std::int64_t uid) {
  std::erase_if(_ranks, [uid](const Rank& rank) { return rank.Uid == uid; });
}

const MatchRanking::Rank* MatchRanking::Find(std::int64_t uid) const {
  const auto known = std::ranges::find(_ranks, uid, &Rank::Uid);
  return known == _ranks.end() ? nullptr : &*known;
}

int MatchRanking::PlaceOf(std::int64_t uid) const {
  const Rank* known = Find(uid);
  // The list is contiguous, so the distance from its start is the place.
  return known == nullptr ? -1 : int(known - _ranks.data());
}

std::vector<MatchRanking::Rank> MatchRanking::Equals(std::int64_t uid) const {
  const Rank* mine = Find(uid);
  if (mine == nullptr || !mine->Value) return {};
  std::vector<Rank> equals;
  std::ranges::copy_if(_ranks, std::back_inserter(equals),
                       [&](const Rank& rank) { return rank.Value && rank.ShotCount == mine->ShotCount; });
  std::ranges::stable_sort(equals, {}, [](const Rank& rank) { return *rank.Value; });
  // The player is among the equals too, so a single entry means that nobody shares the count.
  return equals.size() > 1 ? equals : std::vector<Rank>();
}
