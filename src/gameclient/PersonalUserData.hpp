#pragma once

#include "foundation/LocalPlayer.hpp"

// The state of the player who is signed in.
class PersonalUserData : public Singleton<PersonalUserData> {
 public:
  std::int64_t UID() const { return LocalPlayer::Instance().UID; }
  const Maybe<std::string>& Nickname() const { return LocalPlayer::Instance().Nickname; }
};
