#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/CountingText.hpp"

// The bar that counts the player's money and keys.
class UserDataView : public SingletonMono<UserDataView> {
 public:
  Ref<SceneObject> goldTr, gemTr, keyTr;  // the places of the counters
  Ref<CountingText> gold, gem;
  Ref<Label> keyText;
  Ref<Button> keyBuyButton;
  Ref<Animator> keyTextAnimator;
  float keyTextDirectionTime = 0.2f;
  FIELDS(goldTr, gemTr, keyTr, gold, gem, keyText, keyBuyButton, keyTextAnimator, keyTextDirectionTime)

  // While a chest is being opened, what was in it doesn't count yet.
  void Hold(bool isHeld);

  void OnWake() override;

 private:
  // What a counter shows while it waits.
  struct Counter {
    std::int64_t Shown = 0, Now = 0;
    std::int64_t Before = 0;  // the last change
    TimeSpan Changed;
  };
  void count(CountingText& text, Counter& counter, std::int64_t before, std::int64_t now);

  bool _isHeld = false;
  Counter _gold, _gem;

  void showKeys(float count);
  Routine countKeys();
};
