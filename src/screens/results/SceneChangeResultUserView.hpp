#pragma once

#include <array>
#include <string>
#include <vector>

#include "screens/results/ResultFreeForAllUserView.hpp"

// A row of the standings between two rounds: the strokes of each round so far, and their sum.
class SceneChangeResultUserView : public ResultFreeForAllUserView {
 public:
  static constexpr std::size_t Rounds = 3;

  Ref<SceneObject> timerTextBg;
  std::vector<Ref<Label>> parCounts{Rounds};  // strokes of each round; a template may have fewer
  Ref<Label> parTotal;                        // strokes and the score, as "9(+1)"
  Ref<Label> rankDigit;                       // the place, when there is no badge for it
  FIELDS_OF(ResultFreeForAllUserView, timerTextBg, parCounts, parTotal, rankDigit)

  // The strokes that a round counts. A hole that wasn't finished counts with further ones.
  static std::int32_t GetShotCount(const ZRGameResult& round);
  void SetParCount(const std::vector<ZRGameResult>& scoreBook, std::int32_t allRoundShotCount);

  void SetRank(const Rank& rank) override;
  // Marks a player who has left, at once: between rounds no winner is celebrated.
  void SetMaskText(const std::string& text) override;

 protected:
  void SetBottomText1ShotCount(const ZRGameResult& result) override;
  using ResultFreeForAllUserView::SetBottomText1ShotCount;

 private:
  void clearParCounts();
};

// The head of the columns for the rounds: the par of each.
class SceneChangeResultParCountView : public Component {
 public:
  std::vector<Ref<Label>> parCounts{SceneChangeResultUserView::Rounds};
  Ref<Label> parTotal;
  FIELDS(parCounts, parTotal)

  // Takes the pars by the number of the round; the first entry belongs to none.
  void SetHoleInfo(const Maybe<std::vector<std::int32_t>>& roundPars);
  // Takes the pars from the players' results so far. The hole that is played next comes after them.
  using ScoreBook = Maybe<std::vector<Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>>>;
  void SetHoleInfo(const ScoreBook& scoreBook);

 private:
  void show(const std::vector<std::int32_t>& pars);
};

// The head of the column with the sums.
class ResultClassicGrid1stLineView : public Component {
 public:
  Ref<Label> totalLocal;
  FIELDS(totalLocal)

  void OnStart() override;
};

// Places gold and stars in a row: nearer together in modes without trophies.
class ResultClassicRewardLayout : public Component {
 public:
  Ref<Label> coinText, starText;
  Ref<SceneObject> coinPos, starPos, coinTournamentPos, starTournamentPos;
  FIELDS(coinText, starText, coinPos, starPos, coinTournamentPos, starTournamentPos)

  void Init();
  void OnStart() override { Init(); }
};
