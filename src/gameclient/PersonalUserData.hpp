#pragma once

#include "engine/Signal.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "screens/competition/LeagueModel.hpp"
#include "sdk/Account.hpp"

// The state of the player who is signed in.
class PersonalUserData : public Singleton<PersonalUserData> {
 public:
  PersonalUserData();
  ~PersonalUserData() override;

  std::int64_t UID() const { return LocalPlayer::Instance().UID; }
  const Maybe<std::string>& Nickname() const { return LocalPlayer::Instance().Nickname; }
  bool IsMyID(std::int64_t id) const { return id != 0 && id == UID(); }

  std::string ConnectCountry;  // "KR"

  std::int64_t Gold() const { return WhenGoldChanged; }
  Property<std::int64_t> WhenGoldChanged;

  std::int32_t serverBitMaskFlag = 0;
  bool HasBitMaskFlag(ServerBitMaskFlagType flags) const {
    return (serverBitMaskFlag & Number(flags)) == Number(flags);
  }

  // Remembers that an account of this type belongs to the player.
  static void SetLoginLinkFlag(Norvik::Account::NorvikAccountType type) {
    PlayerPrefEx::SetPersonalInt(EnumName(type), 0);
  }

  bool HasLeagueChange = false;  // to be shown on the home screen
  LeagueModel leagueModel;
};
