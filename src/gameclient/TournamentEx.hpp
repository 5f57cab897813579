#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Sprite.hpp"
#include "protocol/common/Tournaments.hpp"

class Image;

// Where the tournament season stands, and the player in it: what every tournament screen asks. The times are those of
// the last answer; who shows one counts it down himself, and asks the server anew when it has run out.
//
// A season is a calendar of stages: rounds of the preliminary, the semi-final, the final. While a pre-season runs
// beside it, the player's grade there counts.
class TournamentEx {
 public:
  using TournamentStepType = PinewickCommon::TournamentStepType;

  // Balls in the packages of the shop follow the season from now on, for the whole client.
  explicit TournamentEx(PinewickCommon::Tournament record);

  PinewickCommon::Tournament TournamentPacketData;

  // --- The season
  bool IsPreSeason() const { return TournamentPacketData.PreSeason.HasValue(); }
  bool IsTournamentSeasonOpened() const;
  std::int32_t GetCurrentTournamentSeasonNo() const;  // -1 while no season is announced
  bool IsTournamentRegistered() const { return next().Season != 0; }
  std::int64_t GetNextTime() const { return next().OpenSec; }
  std::uint8_t GetTournamentStep() const;           // 0 without a season
  std::int64_t GetTournamentRemainTime() const;     // of the running stage; -1 for none
  std::int32_t GetCurrentPreliminaryRound() const;  // -1 for none

  // A stage has ended and the next one isn't open yet: the server ranks the players. Then the step that has ended, and
  // how long it takes.
  bool NowServerCollectingResult() const;
  std::uint8_t GetCollectingStepType() const;
  std::int64_t GetCollectingTime() const;

  // --- The player
  // 0 before he has joined.
  std::uint8_t GetCurrentTournamentGrade() const { return IsPreSeason() ? grade().PreGrade : grade().Grade; }
  bool IsPlayerJoiningTournament() const { return GetCurrentTournamentGrade() != 0; }
  bool IsMyPlayerJointournament() const { return grade().Grade != 0; }  // the regular season
  // Whether the player has a regular grade and none of a pre-season. That is so in an ordinary season, too.
  bool IsFirstPreSeason() const { return grade().Grade != 0 && grade().PreGrade == 0; }
  std::uint8_t GetMyTournamentStep() const { return grade().Step; }
  std::uint8_t GetMyPreliminaryRound() const { return grade().Round; }
  bool IsMyPlayerParticipateCurrentStep() const { return GetTournamentStep() == GetMyTournamentStep(); }
  bool GradeIsCurrentSeasonData() const;
  bool HasPassedPreliminary() const { return TournamentPacketData.PassTournament.OrEmpty().IsAdvanced; }
  bool CanJoinPreliminary() const { return !HasPassedPreliminary(); }
  // Whether the player has passed a round of the preliminary, and has nothing to play until it is over.
  bool IsWaitingForNextStep() const {
    return HasPassedPreliminary() && GetTournamentStep() == Number(PinewickCommon::TournamentStepType::Preliminary);
  }
  // How the last step has ended for the player, as a text that differs with every such result. Empty without one.
  std::string GetPassTournamentAdvancedValue(bool isFirstPreSeason) const;

  // Of all results of a season those that count for what is played now. Those of a pre-season all do.
  using Results = std::vector<PinewickCommon::TournamentRoundResult>;
  Results CurrentResults(const Maybe<std::vector<Maybe<PinewickCommon::TournamentRoundResult>>>& all,
                         bool isPreSeason) const;

  // --- How the tournament is shown
  static std::string GetTimeString(std::int64_t seconds);
  // Below 1 the season is the one that runs or else comes next.
  Sprite GetIconSprite(bool isPreSeason, std::int32_t season = 0) const;
  Sprite GetBannerSprite(std::int32_t season = 0) const;
  // An image without a picture is hidden.
  void SetIconSprite(Image& image, bool isPreSeason, std::int32_t season = 0) const;
  void SetBannerSprite(Image& image, std::int32_t season = 0) const;

 private:
  using Stage = PinewickCommon::TournamentSeason;
  const std::vector<Maybe<Stage>>& stages() const { return TournamentPacketData.Current.OrEmpty(); }
  template <class Condition>
  const Stage* find(Condition condition) const;
  const PinewickCommon::TournamentGrade& grade() const { return TournamentPacketData.Grade.OrEmpty(); }
  const PinewickCommon::TournamentNextOpen& next() const { return TournamentPacketData.Next.OrEmpty(); }
  std::int32_t seasonOr(std::int32_t season) const;
  void changeSeasonBalls() const;
};
