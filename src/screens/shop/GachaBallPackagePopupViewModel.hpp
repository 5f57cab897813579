#pragma once

#include <vector>

#include "engine/Enum.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Items.hpp"
#include "tables/Table.hpp"
#include "ui/TapGuard.hpp"
#include "ui/ViewModel.hpp"

struct ShopData;
namespace golf {
struct TbGachaBall;
}

// A machine that gives random balls for gems. The server draws them.
class GachaBallPackagePopupViewModel : public ViewModel {
 public:
  ENUM_MEMBER(SUB_CATEGORY, std::int32_t, Chance_1 = 1, Chance_10)  // how many balls are drawn at once
  using Balls = std::vector<PinewickCommon::SelectedGachaBall>;

  GachaBallPackagePopupViewModel();

  void VisibleAndFocus(std::int32_t shopIndex);
  void OnClickCloseButton();  // does nothing while the machine is busy

  // The shop's item for so many balls; none when it isn't on sale.
  static Ptr<ShopData> ItemOf(SUB_CATEGORY draw);
  void Draw(SUB_CATEGORY draw);
  Property<bool> IsRefused;  // no more is drawn until the server tells its offers again, or the popup is opened anew
  Property<bool> IsSpin;     // from the request until the balls were shown
  Signal<Balls> WhenDrawn;   // starts the show, which calls SpinHasEnded at its end
  void SpinHasEnded() { IsSpin = false; }

  // The balls that lie in the machine: one of three sets.
  static std::vector<Reward> GetPreviewBalls();
  // Balls that might have come instead of the one that was drawn, with numbers that they might have had.
  static std::vector<Reward> MakePoolRandomBall(std::int32_t resultBallIndex);

  void Dispose() override { _answers.Clear(); }

 private:
  TapGuard _taps{0.5};
  Subscriptions _answers;
};
