#pragma once

#include "gameclient/PersonalUserData.hpp"

// The banners of the home screen.
class HomeBannerView {
 public:
  static bool IsKR() { return PersonalUserData::Instance().ConnectCountry == "KR"; }
};
