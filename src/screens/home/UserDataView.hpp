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
  Ref<SceneObject> goldTr, gemTr, keyTr;  // the places of the counters
  Ref<CountingText> gold, gem;
  Ref<Label> keyText;
  Ref<Button> goldButton, gemButton;  // to where they are sold
  Ref<Button> keyBuyButton;
  float keyTextDirectionTime = 0.2f;
  FIELDS(goldTr, gemTr, keyTr, gold, gem, keyText, goldButton, gemButton, keyBuyButton, keyTextDirectionTime)

  // While a chest is being opened, what was in it doesn't count yet.
  void Hold(bool isHeld);

  void OnWake() override;

 private:
  // What a counter shows while it waits.
  struct Counter {
    std::int64_t Shown = 0, Now = 0;
    std::int64_t Before = 0;  // the last change
    TimeSpan Changed;
    Tween Throb;
  };
  void change(CountingText& text, Counter& counter, std::int64_t before, std::int64_t now);
  void count(CountingText& text, Counter& counter, std::int64_t before);

  void begin();

  bool _isKnown = false;  // what he has
  bool _isHeld = false;
  Counter _gold, _gem;
  Tween _keyThrob;

  void showKeys(float count);
  Routine countKeys();
};
