#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/game/ChestRecords.hpp"
#include "screens/rewards/Swelling.hpp"
#include "ui/Countdown.hpp"

// The chests on the home screen that cost nothing but time. The server tells of them when it has opened one; until then
// there is nothing to show.
class FreeChestView : public Component {
 public:
  Ref<Button> button;
  Ref<Image> frame;
  Ref<Image> boxBig, smallBox;  // the second one stands for all others
  Ref<Label> openText;          // while a chest can be opened
  Ref<Label> timerText;         // until the first chest can be opened
  FIELDS(button, frame, boxBig, smallBox, openText, timerText)

  void OnWake() override;

 private:
  struct Chest {
    std::uint8_t Slot;
    TimeSpan Ready;  // on the player's watch
  };
  void take(const Maybe<std::vector<Maybe<PinewickGame::FreeChest>>>& chests);
  void show();

  std::vector<Chest> _chests;
  Countdown _next;
  Swelling _bigSwells, _smallSwells;
};
