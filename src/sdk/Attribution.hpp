#pragma once

#include <map>
#include <string>
#include <utility>

#include "engine/Callback.hpp"

// The service that knows from which advertisement a player came, and wants to hear what he does. Without the service
// nobody hears of it.
class Attribution {
 public:
  using Values = std::map<std::string, std::string>;

  virtual ~Attribution() = default;
  virtual void SetUserId(const std::string&) {}
  virtual void Start(const std::string& /*developerKey*/, const std::string& /*appId*/) {}
  virtual void Send(const std::string& /*event*/, const Values&) {}
  virtual void SetPushToken(const std::string&) {}  // lets the service notice that the game was removed
  // Lets the service tell a scene object of links that brought the player, with the message onDeepLinking.
  virtual void SendDeepLinksTo(const std::string& /*sceneObject*/) {}
  // Makes a link with which the player invites others. Brings whether there is one, and the link or what was wrong.
  virtual void MakeInviteLink(const std::string& /*templateId*/, const Values&,
                              const Callback<bool, std::string>& callback) {
    callback(false, "not available");
  }
};
