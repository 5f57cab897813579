#pragma once

#include <cstdint>
#include <string_view>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"

ENUM(PermissionAnswer, std::int32_t, Granted, Denied, DeniedForGood)

// What the player has to allow the program on this device, by the system's names. On a system without such permissions
// everything is allowed.
class RuntimePermissions {
 public:
  virtual ~RuntimePermissions() = default;

  virtual bool IsGranted(std::string_view) const { return true; }
  virtual void Request(std::string_view, const Callback<PermissionAnswer>& callback) {
    callback(PermissionAnswer::Granted);
  }
  // Opens the page of the system's settings on which the player can change his mind.
  virtual void OpenSettings() {}
};
