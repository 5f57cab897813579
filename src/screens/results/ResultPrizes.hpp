#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class Button;
class UiMissionClearAlarm;
class UiResultMissionStars;

// Something that a match has brought.
struct PrizeData {
  ENUM_MEMBER(PrizeType, std::int32_t, EntryFee, Scratch, DoubleUp, Trophy, Chest, Ticket, Star, TournamentStar, Text)

  PrizeType Type{};
  std::int32_t Data = 0;  // an amount, or the grade of a chest

  // How many stars a place in a tournament brings.
  static std::int32_t TournamentStars(std::int32_t rank);
};

// A prize with its picture, or a line of text.
class UiMyResultText : public Component {
 public:
  using PrizeType = PrizeData::PrizeType;

  Ref<Image> prizeIcon;
  Ref<Label> prizeText;  // text before the value
  Ref<Label> valueText;
  FIELDS(prizeIcon, prizeText, valueText)

  void InitializeIcon(PrizeType type, std::int32_t value);
  void InitializeText(const std::string& prefix, const std::string& suffix);

  PrizeType Prize() const { return _prize.Type; }
  std::int32_t Value() const { return _prize.Data; }

 private:
  PrizeData _prize;
};

// Shows what the winner of a match of two takes with him besides the gold.
class UiOneOnOnePrizeBoard : public Component {
 public:
  Template<UiMyResultText> prizeTextTemplate;
  Ref<SceneObject> prizeParent;
  Sprite trophyGoodsTex{"trophy_icon"};
  Ref<SceneObject> trophyParticleTarget;
  FIELDS(prizeTextTemplate, prizeParent, trophyGoodsTex, trophyParticleTarget)

  void Initialize(const UiResultBoardBase::Results& results);
  void AddText(const std::string& prefix, const std::string& suffix);  // adds a line before all others
  // The first prize of a sort; none where there is none.
  Ref<UiMyResultText> Find(PrizeData::PrizeType type) const;
  bool IsEmpty() const { return _lines.empty(); }

 private:
  static std::vector<PrizeData> prizesOf(const PinewickRTNetClass::ZRGameResult& mine);
  Routine flyTrophies();

  std::vector<Ref<UiMyResultText>> _lines;
};

// Explains the gold of a match of four: the fee, what single strokes have brought, and the double stake.
class UiOneToFourPrizeBoard : public Component {
 public:
  Ref<Label> entreeFeeText, scratchText, doubleUpText;
  FIELDS(entreeFeeText, scratchText, doubleUpText)

  void Initialize(std::int32_t entreeFee, std::int32_t scratch, std::int32_t doubleUp);
  void OnClickQuestionMarkButton() { SetActive(!Object().IsActiveSelf()); }
};

// Shows how the match has paid for the player: what it cost, what each part has brought, and his missions.
class UiMyResultBoard : public Component {
 public:
  ENUM_MEMBER(ResultType, std::int32_t, PRIZE, DOUBLEUP, MISSION, SCRATCH)
  using Missions = Maybe<std::vector<Maybe<PinewickRTNetClass::UserInGameMissionResult>>>;

  Ref<SceneObject> grid;
  Template<UiMyResultText> lineTemplate;
  Ref<Label> totalPrize;
  Ref<Button> missionButton;  // with a star for each mission that was cleared
  Ref<UiResultMissionStars> missionStars;
  std::vector<Ref<Image>> missingStars{3};  // the places of the stars
  Ref<UiMissionClearAlarm> uiMissionClearAlarm;
  FIELDS(grid, lineTemplate, totalPrize, missionButton, missingStars, missionStars, uiMissionClearAlarm)

  void Show(const PinewickRTNetClass::ZRGameResult& mine, std::int32_t entryFee);
  void SetMissionInfoUi(const Missions& missions);
  void AddResult(ResultType type, const std::string& left, const std::string& right);
  void SetTotalPrize(std::int64_t prize);
  void MissionInfoUiOnOff();

  void OnWake() override;
};

// A small sign with an amount, which a board puts where it belongs.
class ResultPrizeView : public Component {
 public:
  Ref<Image> frameImage;
  Ref<Label> goldText;
  FIELDS(frameImage, goldText)

  void Initialize(Vector3 spawnPosit, float distance, std::int32_t value);
};
