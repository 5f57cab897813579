#pragma once

#include <string>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/BuyButton.hpp"

// Sells a pass, and tells what it is good for.
class UiPremiumpassConfirmPopup : public Component {
 public:
  Ref<Label> title;
  Ref<Image> icon;
  Ref<Label> description, valueText;
  Ref<Label> goldPassiveText, keyPassiveText;  // what the pass does all the time
  Ref<BuyButton> confirmButton;
  Ref<Label> gemText;  // the price
  Ref<Button> closeButton;
  FIELDS(title, icon, description, valueText, goldPassiveText, keyPassiveText, confirmButton, gemText, closeButton)

  void Initialize(std::int32_t shopIndex);

  void OnWake() override;

 private:
  void buy();
  std::int32_t _shopIndex = 0;
};

// Celebrates a new pass, once the player has read the thanks for it. After the show a tap closes it.
class UiPremiumpassUnlockPopup : public Component {
 public:
  Ref<Label> membershipText;
  Ref<Animator> animator;
  Ref<Button> mask;
  FIELDS(membershipText, animator, mask)

  void Initialize(std::int32_t shopIndex);
  Signal<std::int32_t> WhenDirectionEnd;  // with the pass

  void OnWake() override;

 private:
  Routine celebrate();

  RoutineSlot _celebration;
  bool _isAnimEnd = false;
  std::int32_t _shopIndex = 0;
};

// A notice of one line above all screens, which fades by itself.
class UiPremiumPassAlarmDescription : public SingletonMono<UiPremiumPassAlarmDescription> {
 public:
  Ref<Image> bgObject;
  Ref<Label> description;
  FIELDS(bgObject, description)

  static constexpr const char* BelowCounters = "top 0 76 440 64 | top 0 64 440 60";
  void Initialize(const std::string& term, const std::string& parameter = {}, const char* place = BelowCounters);
  void Off() { SetActive(false); }

  void OnStart() override { Off(); }

 private:
  Tween _fade;
};
