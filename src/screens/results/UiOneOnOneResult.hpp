#pragma once

#include "engine/Operations.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Sprite.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class Button;
class Label;
class ResultPrizeView;
class StarProgressView;
class UiMatchingWinningStreak;
class UiBettingBoard;
class UiMyResultBoard;
class UiOneOnOnePrizeBoard;

// The end of a match of two: who has won and what. After a tie both are offered to double the stake, and play on near
// the pin. Its animation calls the steps of the show.
class UiOneOnOneResult : public UiResultBoardBase {
 public:
  Ref<ResultUserView> otherUserResultView;
  Ref<UiOneOnOnePrizeBoard> prizeBoard;
  Ref<ResultPrizeView> goldPrize;  // at the winner's row
  Ref<UiMyResultBoard> myResultBoard;
  Ref<UiMatchingWinningStreak> myWinningStreakBoard, otherWinningStreakBoard;
  Ref<UiBettingBoard> uiBettingBoard;
  Ref<Button> bettingButton;  // the button that accepts the double stake
  Ref<Label> cantBettingText;
  Ref<Label> nearPinRemainTimeText;
  Ref<SceneObject> result_Coin_Effect, backGroundWinnerEffect, firstWinnerEffect;
  std::vector<Ref<SceneObject>> particleObjects;
  Ref<StarProgressView> star;
  Sprite starTexture{"star"};
  FIELDS_OF(UiResultBoardBase, otherUserResultView, prizeBoard, goldPrize, myResultBoard, myWinningStreakBoard,
            otherWinningStreakBoard, uiBettingBoard, bettingButton, cantBettingText, nearPinRemainTimeText,
            result_Coin_Effect, backGroundWinnerEffect, firstWinnerEffect, particleObjects, star, starTexture)

  void SetAnimation(ResultBoardType type, const Results& results) override;
  void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void CalculateMainPrize(const ZRGameResult& data) override;
  void SetRewardBoard(const Results& results) override;
  void SetTournamentBoard(const Results& results) override;
  void SetKeyBuyEvent(const Callback<>& keyBuyEvent) override;
  void StartBettingDirection(std::int64_t uid) override;
  void ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>& packet) override;
  void SetNearPinCountdonwTimer(std::int32_t remainTimeToStart) override;
  void OffParticles() override;
  Ref<SceneObject> GetEmoticonTr(std::int64_t uid) const override;

  // --- Steps of the show
  void ActiveWinnerIcon();
  void ActiveGoldEffect();
  void ShowWinningStreak();  // the winner's victories in a row
  void WhenWinnerDirecionEnd();
  OPERATIONS(ActiveWinnerIcon, ActiveGoldEffect, ShowWinningStreak, WhenWinnerDirecionEnd, OffParticles)

  void OnWake() override;

 private:
  ResultUserView& rowOf(std::int64_t uid) const;
  ResultUserView& winner() const { return _isMyPlayerWin ? *myResultView : *otherUserResultView; }
  void takeWinner(const ZRGameResult& result);
  void placeWinner();
  void showLeavers(const Results& results);
  void reportVictory(bool isNearPin) const;
  void showBettingBoard(bool show);
  Routine countDown();
  Routine emitStars();

  bool _isMyPlayerWin = false;
  bool _isDecided = false;
};
