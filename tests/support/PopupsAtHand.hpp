#pragma once

#include "engine/host/Host.hpp"
#include "gameclient/GameHost.hpp"

// Keeps what the player is told, without popups on a screen.
class PopupsAtHand : public GameHost {
 public:
  // Confirms the last message, as the player would, and brings its text; empty for none.
  std::string Read() {
    const std::string message = std::exchange(_message, "");
    std::exchange(_then, {})();
    return message;
  }

  bool HasPopups() override { return true; }
  void Tell(const std::string&, const std::string& message, Callback<> then) override {
    _message = message;
    _then = std::move(then);
  }

 private:
  std::string _message;
  Callback<> _then;
  UseHost<GameHost> _use{*this};
};
