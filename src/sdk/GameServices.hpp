#pragma once

#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/ui/Texture.hpp"

// What the platform's service for players and the social network know of the player. Every operation calls back at its
// end, also when the player isn't signed in there.
namespace Norvik {

ENUM(GameServiceResult, std::int32_t, LoginRequired, Succeeded, Failed, PermissionRequired)
ENUM(SocialType, std::int32_t, GameCenter, GoogleGameService, Facebook, Steam)
ENUM(PhotoLoad, std::int32_t, None, Normal, HiRes)

struct SocialPlayerInfo {
  std::string id;
  std::string name;
  Ptr<Texture> photo;
  SocialType socialType = SocialType::GoogleGameService;
};

class GameServiceAchievements {
 public:
  using OnAchievementChanged = Callback<>;  // called at the end, whatever came of the change

  static void ShowAchievementsUI();
  static void UnlockAchievement(const std::string& id, const OnAchievementChanged& callback);
  // Brings an achievement to a number of steps.
  static void ProgressAchievement(const std::string& id, std::int32_t currentStep,
                                  const OnAchievementChanged& callback);
};

class GameServiceLeaderboards {
 public:
  static void ShowLeaderboardUI(const std::string& id = "");
  static void SubmitScore(const std::string& id, double score, const Callback<>& callback);
};

class GameServiceSocial {
 public:
  using Friends = Maybe<std::vector<SocialPlayerInfo>>;
  using OnLoadPlayerInfo = Callback<GameServiceResult, SocialPlayerInfo>;
  using OnLoadFriendsList = Callback<GameServiceResult, Friends>;

  static bool IsLoggedIn();
  static bool IsFBFriendsListGranted();
  static void LoadMyInfo(PhotoLoad photo, const OnLoadPlayerInfo& callback);
  static void LoadPlayerInfo(const SocialPlayerInfo& player, PhotoLoad photo, const OnLoadPlayerInfo& callback);
  // Loads the player's friends. Only the social network tells of them.
  static void LoadFriendsList(const OnLoadFriendsList& callback);
  static void LoadFBFriendsList(const Friends& known, const OnLoadFriendsList& callback);  // after the known ones
  static void LoadFBInvitableFriendsList(const OnLoadFriendsList& callback);
  // Makes friends of the players of the platform's service, of whom only the ids are known.
  static Friends ConvertSocialPlayerInfoList(const Maybe<std::vector<std::string>>& ids);
};

}  // namespace Norvik
