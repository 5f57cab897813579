#pragma once

#include <functional>
#include <map>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Signal.hpp"
#include "screens/home/HomeDirectionController.hpp"
#include "ui/ServerCountdown.hpp"

// Asks at home what a tournament or a league season has brought, and lets the player see it: a board, then his chest.
class HomeDirections : public Component {
 public:
  using DirectionType = HomeDirectionController::DirectionType;

  // Makes the board that shows a kind of news. The board stands below an object, and calls back when the player has
  // seen it. A kind without a board leads right to its chest.
  using Board = std::function<void(SceneObject& parent, const Callback<>& then)>;
  static std::map<DirectionType, Board>& Boards();

  void OnStart() override;
  void OnDestroyed() override;

 private:
  void awaitTournament();
  void tell();
  void ask();
  void play();
  void show(DirectionType type, const Callback<>& then);
  void openTournamentChest();
  void openLeagueChest();

  ServerCountdown _tournament;  // until its next step or season begins or ends
  Subscription _waiting;        // for the end of other news
};
