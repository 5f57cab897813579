#pragma once

#include <map>

#include "engine/Template.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class Button;
class UiMyResultText;
class UiOneToFourPrizeBoard;

// The end of a match of four, who play for one another's gold.
class UiOneToFourResult : public UiResultBoardBase {
 public:
  Template<ResultUserView> resultUserViewTemplate;
  Ref<SceneObject> normalUserViewParent;
  Ref<UiMyResultText> myChestData;
  OptionalRef<UiMyResultText> myTrophies, myStars;  // on a board whose rows don't tell them
  Ref<SceneObject> nearPinObject;                   // shown when the match goes on near the pin
  Ref<UiOneToFourPrizeBoard> prizeBoard;
  Ref<Button> prizeButton;  // shows and hides the board of prizes
  FIELDS_OF(UiResultBoardBase, resultUserViewTemplate, normalUserViewParent, myChestData, myTrophies, myStars,
            nearPinObject, prizeBoard, prizeButton)

  void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void CalculateMainPrize(const ZRGameResult& data) override { calculatedPrize = CalculateUserReward(data); }
  Ref<SceneObject> GetEmoticonTr(std::int64_t uid) const override;

  void OnWake() override;

  // Equal ranks share a place; players without a rank come last.
  static Rank CalculateMyRank(const Results& results, const ZRGameResult& result);
  static std::int64_t CalculateUserReward(const ZRGameResult& result);

 protected:
  using PlayerCards = Maybe<OrderedMap<std::int64_t, Maybe<PinewickRTNetClass::UserDisplyInfo>>>;
  // Makes or finds a player's row: there is one for each. The server's card counts more than what the match knows.
  ResultUserView& makeResultUserView(const ZRGameResult& result, const PlayerCards& players);

  std::map<std::int64_t, Ref<ResultUserView>> otherUserLists;

 private:
  virtual ResultUserView& newRow() const;
  void showMine(const ZRGameResult& mine);
  void standByRank(const Results& results) const;
  static void report(const ZRGameResult& mine);
};
