#pragma once

#include <cstdint>
#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/rewards/Swelling.hpp"
#include "tables/TablesFwd.hpp"

class UiResultChestDescription;
namespace PinewickCommon {
struct TourStar;
}

// The stars toward the tour's chest, which count up after a match. A full chest can be opened at once.
class StarProgressView : public Component {
 public:
  Ref<SceneObject> chestStand;  // swells with the chest on it while it can be opened
  Ref<Image> chestImage;
  Ref<Label> tourText;  // its parameter "no" is the tour's number
  Ref<Image> progressMask;
  Ref<Label> progressText;
  float progressFillSpeed = 0.5f;  // seconds for a star
  Ref<SceneObject> starTransfrom;  // where stars fly to
  Ref<Label> stackText;            // how many chests are full
  Ref<Button> button;
  Ref<UiResultChestDescription> uiResultChestDescription;
  Ref<Animator> trophyMaxAnimator;
  std::vector<Ref<SceneObject>> fullObjects;   // shown with a full chest
  std::vector<Ref<Component>> fullComponents;  // components that work while the chest is full
  FIELDS(chestStand, chestImage, tourText, progressMask, progressText, progressFillSpeed, starTransfrom, stackText,
         button, uiResultChestDescription, trophyMaxAnimator, fullObjects, fullComponents)

  // --- The stars of a match, which the player's record holds already
  // Takes those that are `counted` off, and counts them as they fly in from a place, with what a buff has added.
  void FlyIn(Ref<SceneObject> from, const Sprite& picture, std::int32_t stars, std::int32_t counted);
  void DecreaseCurCountForDirection(std::int32_t stars, float seconds) { SetCurrent(_curStar - stars, seconds); }
  void IncreaseCount() { SetCurrent(_curStar + 1, progressFillSpeed); }
  void IncreaseComplete() { button->SetInteractable(true); }  // called when all stars have come
  void SetKeyBuyPopupOpenEvent(Callback<> action) { _showKeyBuyPopup = std::move(action); }

  void SetTour(std::int32_t tour);
  void SetCurrent(std::int32_t stars, float seconds);
  void SetMax(std::int32_t stars);
  std::int32_t Current() const { return _curStar; }
  void OnWake() override;
  void OnEnable() override;
  void OnDestroyed() override { _tween.Kill(); }

 private:
  bool lacksChest() const;
  Routine fly(Ref<SceneObject> from, Sprite picture, std::int32_t stars);
  void showRecord();
  void showChest();
  void updateProgress(float seconds);
  void fillStack(float seconds);
  void showCount(std::int32_t stars);
  void whenFilled();
  void updateChestSprite(std::int32_t index);
  void onButtonClick();
  void whenOpened(const PinewickCommon::TourStar& next);

  std::int32_t _curStar = 0;
  std::int32_t _maxStar = 0;
  std::int32_t _curStack = 0;
  bool _accumulates = true;
  bool _isFull = false;
  Tween _tween;
  Swelling _fullChest;
  RoutineSlot _flight;
  Ptr<golf::TbTour> _tourData;
  Callback<> _showKeyBuyPopup;
  Subscription _shown;  // waits until the player has seen what was in the chest
};
