#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "hud/UiResultBoardBase.hpp"

// Something that a match has brought.
struct PrizeData {
  ENUM_MEMBER(PrizeType, std::int32_t, EntryFee, Scratch, DoubleUp, Trophy, Chest, Ticket, Star, TournamentStar, Text)

  PrizeType Type{};
  std::int32_t Data = 0;  // an amount; of a chest its grade

  // What a place in a tournament is worth.
  static std::int32_t TournamentStars(std::int32_t rank);
};

// A prize with its picture, or a line of text.
class UiMyResultText : public Component {
 public:
  using PrizeType = PrizeData::PrizeType;

  Ref<Image> prizeIcon;
  Ref<Label> prizeText;  // before the value
  Ref<Label> valueText;
  FIELDS(prizeIcon, prizeText, valueText)

  void InitializeIcon(PrizeType type, std::int32_t value);
  void InitializeText(const std::string& prefix, const std::string& suffix);

  PrizeType Prize() const { return _prize.Type; }
  std::int32_t Value() const { return _prize.Data; }

 private:
  PrizeData _prize;
};

// What the winner of a match of two takes with him besides the gold.
class UiOneOnOnePrizeBoard : public Component {
 public:
  Template<UiMyResultText> prizeTextTemplate;
  Ref<SceneObject> prizeParent;
  Sprite trophyGoodsTex{"trophy_icon"};
  Ref<SceneObject> trophyParticleTarget;
  FIELDS(prizeTextTemplate, prizeParent, trophyGoodsTex, trophyParticleTarget)

  void Initialize(const UiResultBoardBase::Results& results);
  void AddText(const std::string& prefix, const std::string& suffix);  // before all others
  // The first prize of a sort; none where there is none.
  Ref<UiMyResultText> Find(PrizeData::PrizeType type) const;

 private:
  static std::vector<PrizeData> prizesOf(const PinewickRTNetClass::ZRGameResult& mine);
  Routine flyTrophies();

  std::vector<Ref<UiMyResultText>> _lines;
};

// What a place in a match of four is made of.
class UiOneToFourPrizeBoard : public Component {
 public:
  Ref<Label> entreeFeeText, scratchText, doubleUpText;
  FIELDS(entreeFeeText, scratchText, doubleUpText)

  void Initialize(std::int32_t entreeFee, std::int32_t scratch, std::int32_t doubleUp);
  void OnClickQuestionMarkButton() { SetActive(!Object().IsActiveSelf()); }
};

// A small sign with an amount, which a board puts where it belongs.
class ResultPrizeView : public Component {
 public:
  Ref<Image> frameImage;
  Ref<Label> goldText;
  FIELDS(frameImage, goldText)

  void Initialize(Vector3 spawnPosit, float distance, std::int32_t value);
};
