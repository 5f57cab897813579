#pragma once

#include <array>
#include <vector>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "ui/View.hpp"

// The four slots for chests that tours give. One chest is unlocked at a time.
class RewardBoxesViewModel : public ViewModel {
 public:
  static constexpr int MaxRewardBoxCount = 4;

  RewardBoxesViewModel();
  ~RewardBoxesViewModel() override;
  const std::array<Ptr<BoxViewModel>, MaxRewardBoxCount>& BoxModels() const { return _boxes; }
  // The slot whose chest is being unlocked; -1 for none.
  std::int32_t ProcessSlot() const;

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void fill(const Maybe<std::vector<Maybe<PinewickGame::TourChest>>>& chests);

  std::array<Ptr<BoxViewModel>, MaxRewardBoxCount> _boxes;
  Subscriptions _subscriptions;
};

class BoxView : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> slotOpened;  // behind a chest that can be opened, with sparks
  Ref<Image> boxImage;
  Ref<SceneObject> lockObject;
  Ref<Label> tourText, chestText;
  Ref<Label> timerText;  // until the chest is unlocked, or how long that will take
  Ref<Label> diaText;    // the price of opening the chest at once
  Ref<Label> tapToOpen, canOpenText;
  FIELDS(button, slotOpened, boxImage, lockObject, tourText, chestText, timerText, diaText, tapToOpen, canOpenText)

  void SetModel(const Ptr<BoxViewModel>& box);
  // No other chest is being unlocked.
  void SetUnlockable(bool unlockable) { tapToOpen->SetActive(unlockable && _box->State == BoxState::LOCKED); }

  void OnWake() override;
  void OnEnable() override;

 private:
  using BoxState = BoxViewModel::BoxState;
  void show(BoxState state);
  void rock(bool rocks);
  void greet();

  Ptr<BoxViewModel> _box;
  Tween _rocking;
};

// The slots for chests, only on show while one of them holds a chest.
class RewardBoxesView : public MonoView<RewardBoxesViewModel> {
 public:
  std::vector<Ref<BoxView>> boxes{RewardBoxesViewModel::MaxRewardBoxCount};
  FIELDS(boxes)

  void OnAwake() override;

 private:
  void update();
};
