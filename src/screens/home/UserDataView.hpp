#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/CountingText.hpp"

// The bar that counts the player's money and keys.
class UserDataView : public SingletonMono<UserDataView> {
 public:
  Ref<SceneObject> goldTr, gemTr, keyTr;  // the places to which gold, gems and keys fly
  Ref<CountingText> gold, gem;
  Ref<Label> keyText;
  Ref<Button> goldButton, gemButton;  // lead to where gold and gems are sold
  Ref<Button> keyBuyButton;
  float keyTextDirectionTime = 0.2f;
  FIELDS(goldTr, gemTr, keyTr, gold, gem, keyText, goldButton, gemButton, keyBuyButton, keyTextDirectionTime)

  // While a chest is being opened, its contents aren't counted yet.
  void Hold(bool isHeld);

  void OnWake() override;

 private:
  // An amount, and what the counter shows while it waits or counts.
  struct Counter {
    std::int64_t Shown = 0, Now = 0;
    std::int64_t Before = 0;  // the amount before the last change
    TimeSpan Changed;
    Tween Throb;
  };
  void change(CountingText& text, Counter& counter, std::int64_t before, std::int64_t now);
  void count(CountingText& text, Counter& counter, std::int64_t before);

  void begin();

  bool _isKnown = false;  // whether the player's amounts have come
  bool _isHeld = false;
  Counter _gold, _gem;
  Tween _keyThrob;

  void showKeys(float count);
  Routine countKeys();
};
