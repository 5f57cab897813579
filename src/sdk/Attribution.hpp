#pragma once

#include <map>
#include <string>
#include <utility>

#include "engine/Callback.hpp"

// The service that knows from which advertisement a player came, and wants to hear what he does. Without it nobody
// hears.
class Attribution {
 public:
  using Values = std::map<std::string, std::string>;

  virtual ~Attribution() = default;
  virtual void SetUserId(const std::string&) {}
  virtual void Start(const std::string& /*developerKey*/, const std::string& /*appId*/) {}
  virtual void Send(const std::string& /*event*/, const Values&) {}
  virtual void SetPushToken(const std::string&) {}  // to notice that the game was removed
  // Tells the scene object of this name of the links that brought the player, with the message onDeepLinking.
  virtual void SendDeepLinksTo(const std::string& /*sceneObject*/) {}
  // A link with which the player invites others: whether there is one, and the link or what was wrong.
  virtual void MakeInviteLink(const std::string& /*templateId*/, const Values&,
                              const Callback<bool, std::string>& callback) {
    callback(false, "not available");
  }
};
