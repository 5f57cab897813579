/*
 * Describes one reward by type, index and amount, with extra data for tournament medals. Building
 * it with arguments also settles its final type, and comparison covers every member.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

ENUM(REWARD_TYPE, std::int32_t, MESSAGE, GOLD, GEM, CLUB, SCREW, BALL, GOLD2, BOX, SCREW_BOX, TICKET, ChestRandom = 12,
     ChestRandomUpTour, ClubRandom, ClubRandomUpTour, ProfileFrame, TOURNAMENT_MEDAL = 999, TOURCHEST_KEY)

struct TournamentMedalData {
  std::int32_t rank = 0;
  std::int32_t grade = 0;
  std::int32_t step = 0;
  std::int32_t seasonNo = 0;
  friend bool operator==(const TournamentMedalData&, const TournamentMedalData&) = default;
};

// One entry of the reward display.
struct Reward {
  REWARD_TYPE Type = REWARD_TYPE::MESSAGE;
  std::int32_t Index = 0;
  std::int32_t Amount = 0;
  TournamentMedalData tournamentMedalData;

  Reward() = default;
  Reward(REWARD_TYPE type, std::int32_t index, std::int32_t amount, TournamentMedalData medal = {})
      : Type(type), Index(index), Amount(amount), tournamentMedalData(medal) {
    // Equals TicketKind::TourStarChestKey. A TICKET with index 2 and amount 5 becomes a
    // TOURCHEST_KEY, still with index 2 and amount 5.
    constexpr std::int32_t tourChestKey = 2;
    if (type == REWARD_TYPE::TICKET && index == tourChestKey) Type = REWARD_TYPE::TOURCHEST_KEY;
  }
  friend bool operator==(const Reward&, const Reward&) = default;
};
