#pragma once

#include <cstdint>

#include "protocol/game/Profile.hpp"
#include "ui/PopupBase.hpp"

namespace PinewickPopup {

// What can be told of another player.
class UserProfilePopup : public PopupBase {
 public:
  void Initialize(Ptr<PinewickGame::PlayerProfileRes> profile, std::int64_t userId) {
    Profile = std::move(profile);
    UserId = userId;
  }

  Ptr<PinewickGame::PlayerProfileRes> Profile;
  std::int64_t UserId = 0;
};

}  // namespace PinewickPopup
