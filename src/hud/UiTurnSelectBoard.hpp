#pragma once

#include <vector>

#include "engine/Callback.hpp"
#include "engine/maths/Random.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

// A card that lies face down until somebody has chosen.
class UiSelectBoardCard : public Component {
 public:
  Ref<Button> button;
  Ref<Image> selectFrame, cardImage;
  Ref<Label> cardDescription;  // a picture until the card is turned
  Sprite cardFront{"card"};
  FIELDS(button, selectFrame, cardImage, cardDescription, cardFront)

  void Initialize(Callback<int> onClick, int index);
  // Turns over, and says whether the player begins. The chosen one then takes the middle.
  void Reveal(bool isChosen, bool isFirstTurn);

  void OnWake() override;
};

// At the start of a match between two the player chooses one of two cards. They show who tees off first; the match
// has decided that already.
class UiTurnSelectBoard : public Component {
 public:
  static constexpr float selectTime = 4, timeToRead = 2;  // seconds

  std::vector<Ref<UiSelectBoardCard>> cards{2};
  Ref<Label> description;
  FIELDS(cards, description)

  void OnClickCard(int selectedIdx);
  void OnStart() override;

 private:
  Routine chooseInTheEnd();
  bool _isSelected = false;
};
