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

  void OnWake() override;

 private:
  void begin();
  void count(CountingText& text, SceneObject& place, Tween& throb, std::int64_t before, std::int64_t now) const;

  bool _isKnown = false;  // whether the player's amounts have come
  Tween _goldThrob, _gemThrob, _keyThrob;

  void showKeys(float count);
  Routine countKeys();
};
