/*
 * Declares the popup for a tour chest and the card it uses for guaranteed clubs. The popup draws
 * itself when its model reports a chest, and passes each guarantee on to a card together with the
 * league's bonus.
 */
#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/rewards/OpenBoxPopupViewModel.hpp"
#include "ui/View.hpp"

// Cards of one grade that a chest holds for certain.
class GuaranteeCardInfo : public Component {
 public:
  Ref<Image> card;
  Ref<Label> gradeText, countText, bounusText;
  FIELDS(card, gradeText, countText, bounusText)

  void Show(std::int32_t grade, std::int32_t count, std::int32_t bonusPercent);
};

class OpenBoxPopupView : public MonoView<OpenBoxPopupViewModel> {
 public:
  Ref<Label> gradeText, tourText;
  Ref<Image> boxImage;
  Ref<Label> goldText, cardsText, bonusText;
  // Two, one for each guarantee that show reads from the chest's row; with fewer, its loop would
  // run past the end.
  std::vector<Ref<GuaranteeCardInfo>> cards{2};
  Ref<Label> unlockTimerText, anotherProcessText;
  Ref<Button> unlockStartButton, openNowButton, closeButton;
  Ref<Label> openPrice;
  FIELDS(gradeText, tourText, boxImage, goldText, cardsText, bonusText, cards, unlockTimerText, anotherProcessText,
         unlockStartButton, openNowButton, closeButton, openPrice)

  void OnAwake() override;

 private:
  void show();

  // Bound to the countdown of the chest on show, and replaced on each redraw.
  Subscription _time;
};

class OpenBoxPopupViewLink : public ViewLinker<OpenBoxPopupViewModel, OpenBoxPopupView> {};
