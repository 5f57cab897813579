#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace PinewickCommon {
struct PlayerProfile;
struct TournamentHistory;
}  // namespace PinewickCommon

// Shows how a player has done in the tournaments of a grade.
class UiProfileTournamentView : public Component {
 public:
  Ref<Image> backFrame, subFrame;  // have the colours of the grade
  Ref<Image> gradeIcon;
  Ref<Label> gradeText;
  Ref<Label> preliminaries, semiFinals, finals, maxScore;  // the parameter "0" is the number
  Ref<Label> highestRecord;
  FIELDS(backFrame, subFrame, gradeIcon, gradeText, preliminaries, semiFinals, finals, maxScore, highestRecord)

  void Initialize(const PinewickCommon::PlayerProfile& profile, std::int32_t grade);
  // Says how far a player has come. Only in a final is there a rank worth telling.
  static std::string RecordText(std::int32_t step, std::string_view rank);
  static std::string RecordText(const PinewickCommon::TournamentHistory& history);
  static std::string HighestRecordText(const PinewickCommon::PlayerProfile& profile, std::int32_t grade);
};
