#pragma once

#include <cstdint>
#include <string>

#include "engine/Signal.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "tables/TablesFwd.hpp"
#include "ui/ServerCountdown.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickCommon {
struct ChestItem;
}

// The state of the challenge mode: the season, what another try costs, and the ways in. Its screens are on show while
// this model is visible. It outlives the home screen: matches, their results and the lobby all use this one.
class ChallengeViewModel : public ViewModel {
 public:
  static constexpr std::int32_t StagePerTour = 5;

  ChallengeViewModel();

  // --- The season. Both times are in seconds; below 1 it has closed, or has opened.
  Maybe<PinewickGame::Challenge> Challenge;
  Signal<PinewickGame::Challenge> WhenChallengeUpdated;
  Property<std::int64_t> WhenCloseTimerChanged;
  Property<std::int64_t> WhenOpenTimerChanged;
  bool IsOpen() const;

  // --- The player. A try is free from time to time; else it costs a ticket, or gems for who has none.
  Maybe<PinewickGame::ChallengePlayerInfo> PlayerInfo;
  Signal<PinewickGame::ChallengePlayerInfo> WhenChallengePlayerInfoChanged;
  Property<std::int32_t> RetrySeconds;          // until the next free try; 0 when there is one now
  Property<std::int32_t> EntryTicketPrice;      // price of a ticket in gems
  Property<std::int32_t> WhenTickCountChanged;  // number of tickets
  void SetPlayerInfo(const PinewickGame::ChallengePlayerInfo& info);

  // --- What the player does
  // Asks for his stages and opens the screens. When the server refuses he is told, and sent home.
  void Enter();
  void Leave();  // leaves the mode, also before the server has answered
  // Leads into a match. Does nothing for a stage that isn't open, or has no medal left.
  void Play(std::int32_t stage);
  // The course on which a stage's hole is, and the tour with that course; 0 for none.
  static std::int32_t CourseOf(const golf::TbChallenge& stage);
  static std::int32_t TourOf(std::int32_t stage);

  // Kept from the match for its result: how the mission went.
  std::string ChallengeMissionTitle;

  // The contents of a reward in words: "300Gold", and each kind on a line of its own.
  static std::string Describe(const Maybe<PinewickCommon::ChestItem>& reward);

  void Dispose() override;

 private:
  void update(const PinewickGame::Challenge& season);
  void payForTry();
  static void countDown(ServerCountdown& timer, std::int64_t seconds, Property<std::int64_t>& left);

  ServerCountdown _close, _open;
  Countdown _retry;
  Subscriptions _answers;
  Subscription _entering;
};
