#pragma once

#include "engine/ui/Button.hpp"
#include "screens/bag/ItemClub.hpp"

// Lets the player look at a club as it would be at higher levels.
class ClubLevelTuner : public Component {
 public:
  Ref<Button> downButton, upButton;
  FIELDS(downButton, upButton)

  // The look begins at the club's own level.
  void SetInfo(const Ptr<ItemClub>& club);
  void SetLevel(std::int32_t level);
  std::int32_t Level() const { return _level; }

  Signal<Ptr<ItemClub>> WhenTuned;  // brings a club like this one, at the level that was chosen

  void OnWake() override;

 private:
  std::int32_t cardsLeftAt(std::int32_t level) const;
  void switchButtons();

  Ptr<ItemClub> _club;
  std::int32_t _level = 1;
};
