#include "gameclient/PersonalUserData.hpp"

PersonalUserData::PersonalUserData() = default;
PersonalUserData::~PersonalUserData() = default;
