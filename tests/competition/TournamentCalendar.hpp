#pragma once

#include "gameclient/TournamentEx.hpp"
#include "protocol/common/Tournaments.hpp"

// A season of five stages, so many days after its beginning. Each is a day long, with time for counting at its end.
inline PinewickCommon::Tournament TournamentCalendar(std::int32_t season, double days) {
  constexpr double day = 24 * 60 * 60, counting = 600;
  static constexpr std::uint8_t steps[] = {1, 1, 1, 2, 3}, rounds[] = {1, 2, 3, 1, 1};
  PinewickCommon::Tournament record;
  record.Current.Emplace();
  for (int i = 0; i < 5; ++i) {
    const double opens = (i - days) * day;
    record.Current->push_back(PinewickCommon::TournamentSeason{
        season, steps[i], rounds[i], std::int64_t(opens + day - counting), std::int64_t(opens)});
  }
  record.Next = PinewickCommon::TournamentNextOpen{season + 1, std::int64_t((5 - days) * day)};
  return record;
}
