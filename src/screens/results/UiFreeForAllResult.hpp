#pragma once

#include "engine/Template.hpp"
#include "engine/ui/Sprite.hpp"
#include "screens/results/UiOneToFourResult.hpp"

class ResultFreeForAllUserView;
class StarProgressView;

// Shows the order of the players after a match of all against all.
class UiFreeForAllResult : public UiOneToFourResult {
 public:
  Template<ResultFreeForAllUserView> freeForAllUserViewTemplate;
  Ref<StarProgressView> star;
  Sprite starTexture{"star"};
  Ref<SceneObject> nearPinUi;  // shown when the match goes on near the pin
  FIELDS_OF(UiOneToFourResult, freeForAllUserViewTemplate, star, starTexture, nearPinUi)

  void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void SetKeyBuyEvent(const Callback<>& keyBuyEvent) override;
  void ResetUiObject();

  // Whether several share the first place after the last round, so that the nearest to the pin decides. With
  // `checkOnlyMyData`, whether this device's player is one of them.
  static bool IsNeedDisplayGoToNearPinFreeForAll(const Results& results, bool checkOnlyMyData);
  // The player's rank from the server, and the order by time among those who needed as many strokes.
  static Rank CalculateFreeForAllRank(const Results& results, const ZRGameResult& mine);

 private:
  ResultUserView& newRow() const override;
  ResultUserView& makeRow(const Results& results, const ZRGameResult& result, const PlayerCards& players);
  void flyStars(const ResultUserView& row, const ZRGameResult& mine);
  void makeLeavedPlayers(const NtEndGame& endGame);
  void makeLeavedPlayer(std::int64_t uid, const Maybe<PinewickRTNetClass::UserDisplyInfo>& player, std::size_t results);
};
