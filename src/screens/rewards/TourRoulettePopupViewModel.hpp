#pragma once

#include <map>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "protocol/game/Result.hpp"
#include "ui/Countdown.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct TourRouletteGetAdRewardRes;
struct TourRouletteGetTryRewardRes;
struct TourRouletteInfoRes;
struct TourRoulettePlayRes;
struct TourRouletteRewardResetRes;
}  // namespace PinewickGame
namespace golf {
struct TbTourRoulette;
}

// The prize wheels of the tours. The server chooses the prize; the wheel stops there, and then the goods count:
//
//   roulette->Show(tour);              // opens with the answer
//   roulette->SendTourRoulettePlayReq(usePin);
//   roulette->ApplyTourRoulettePlayRes();  // once the wheel has stopped
class TourRoulettePopupViewModel : public ViewModel {
 public:
  using Info = PinewickGame::TourRouletteInfoRes;
  using Spin = PinewickGame::TourRoulettePlayRes;

  TourRoulettePopupViewModel();
  ~TourRoulettePopupViewModel() override;

  void Show(std::int32_t tour);
  std::int32_t curTour = 0;

  // --- What the player can do
  void SendTourRoulettePlayReq(bool usePin);
  void ApplyTourRoulettePlayRes();
  // For a number of spins there is a reward.
  void SendTourRouletteGetTryRewardReq(std::int32_t tryRewardIndex);
  void SendTourRouletteRewardResetReq();  // changes the prizes, for gems
  void PlayAd();                          // shows a video, which gives pins

  // --- Prices of the tour; -1 for a tour without a wheel
  std::int32_t GetRouletteFeeGem() const;
  std::int32_t GetResetFeeGem() const;
  std::int32_t GetRequirePinCnt() const;
  std::int32_t GetMileageRate() const;  // in percent

  // --- What is new, once the player's state has it
  Signal<Ptr<Info>> WhenTourRouletteInfoRes;
  Signal<Ptr<Spin>> WhenTourRoulettePlayRes;
  Signal<Ptr<Spin>> WhenApplyTourRoulettePlayRes;
  Signal<Ptr<PinewickGame::TourRouletteGetTryRewardRes>> WhenTourRouletteGetTryRewardRes;
  Signal<Ptr<PinewickGame::TourRouletteGetAdRewardRes>> WhenTourRouletteGetAdRewardRes;
  Signal<Ptr<PinewickGame::TourRouletteRewardResetRes>> WhenTourRouletteRewardResetRes;
  Signal<> WhenTourRouletteRedDotInfoRes;  // see PersonalUserData::IsTourRouletteRedDot

  Property<std::int64_t> CumulativeAmount;  // of the jackpot
  Property<std::int32_t> InfoRemainSec;     // until there are other prizes
  Property<std::int32_t> InfoAdRemainSec;   // until there is another video

  void Dispose() override;

 private:
  void request(std::int32_t tour);
  void requestCumulativeAmountLater();
  void listen();
  void take(const Ptr<Info>& answer);
  void take(const Ptr<Spin>& answer);
  void refuse(Maybe<PinewickGame::Result> result);
  void takeRedDots();
  void setRedDot(std::int32_t tour, bool on);
  void forgetPrizes();
  void startVideoTimer(std::int32_t seconds);
  Ptr<golf::TbTourRoulette> row() const;

  std::map<std::int32_t, Ptr<Info>> _infos;  // by tour
  Ptr<Spin> _spin;                           // the spin whose wheel still turns
  Countdown _prizes, _video;
  Subscription _refresh, _jackpot, _redDots;
  Subscriptions _subscriptions;
};
