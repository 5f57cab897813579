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
  std::vector<Ref<Label>> parCounts{Rounds};  // a row may do with fewer
  Ref<Label> parTotal;                        // "9(+1)"
  Ref<Label> rankDigit;                       // of places without a badge
  FIELDS_OF(ResultFreeForAllUserView, timerTextBg, parCounts, parTotal, rankDigit)

  // What a round counts. Who didn't finish the hole gets strokes for it.
  static std::int32_t GetShotCount(const ZRGameResult& round);
  void SetParCount(const std::vector<ZRGameResult>& scoreBook, std::int32_t allRoundShotCount);

  void SetRank(const Rank& rank) override;
  // A player who has left is told at once.
  void ShowGaveUp() override;

 protected:
  void SetBottomText1ShotCount(const ZRGameResult& result) override;
  using ResultFreeForAllUserView::SetBottomText1ShotCount;

 private:
  void clearParCounts();
};

// The head of these columns: the par of each round.
class SceneChangeResultParCountView : public Component {
 public:
  std::vector<Ref<Label>> parCounts{SceneChangeResultUserView::Rounds};
  Ref<Label> parTotal;
  FIELDS(parCounts, parTotal)

  // By the number of the round; the first entry belongs to none.
  void SetHoleInfo(const Maybe<std::vector<std::int32_t>>& roundPars);
  // From what the players have done so far; the hole of now comes after it.
  using ScoreBook = Maybe<std::vector<Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>>>;
  void SetHoleInfo(const ScoreBook& scoreBook);

 private:
  void show(const std::vector<std::int32_t>& pars);
};

// Names the column of sums.
class ResultClassicGrid1stLineView : public Component {
 public:
  Ref<Label> totalLocal;
  FIELDS(totalLocal)

  void OnStart() override;
};

// Where gold and stars stand in a row: nearer together in modes without trophies.
class ResultClassicRewardLayout : public Component {
 public:
  Ref<Label> coinText, starText;
  Ref<SceneObject> coinPos, starPos, coinTournamentPos, starTournamentPos;
  FIELDS(coinText, starText, coinPos, starPos, coinTournamentPos, starTournamentPos)

  void Init();
  void OnStart() override { Init(); }
};
