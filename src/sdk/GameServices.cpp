/*
 * Carries requests for achievements, scores, players and friends to the platform's service or to
 * Facebook, and turns the answers into results for the caller. For a player's data, the login and
 * the player's `socialType` decide which of the two is asked. Answers from Facebook arrive as JSON
 * and are read leniently: what can't be read becomes an empty text or adds no friends. Some
 * callbacks go through the dispatcher and others run directly, so callers can't count on either.
 */
#include "sdk/GameServices.hpp"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/maths/Math.hpp"
#include "sdk/Account.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/SocialNetwork.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace Norvik {
namespace {

using nlohmann::json;

void post(std::function<void()> action) { ThreadSafeDispatcher::Instance()->Invoke(std::move(action)); }

// Wraps a callback of the service, so that it comes in the next frame.
Callback<> later(const Callback<>& callback) {
  return [callback] { post(callback); };
}

// Gives an empty text when the record isn't an object, the key is missing or the value isn't a
// text. An id sent as the number 12 is thus read as "".
std::string textIn(const json& record, const char* key) {
  const auto found = record.is_object() ? record.find(key) : record.end();
  return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

// Adds to the end of `friends` and leaves the earlier entries alone. Parsing doesn't throw here: a
// missing or broken answer fails the check for an object, is logged and adds nothing.
void addFriends(const Maybe<std::string>& answer, std::vector<SocialPlayerInfo>& friends) {
  const json parsed = json::parse(answer.OrEmpty(), nullptr, false);
  const auto data = parsed.is_object() ? parsed.find("data") : parsed.end();
  if (data == parsed.end() || !data->is_array())
    return Log::Error("the social network's list of friends can't be read");
  for (const json& one : *data) {
    friends.push_back({textIn(one, "id"), textIn(one, "name"), {}, SocialType::Facebook});
  }
}

// A player who has a photo already is returned as he is, without a request. For id "42" and a
// normal photo the path is "42/picture?type=square&height=128&width=128". Whatever picture comes
// is reported as Succeeded, so callers must look at `photo` itself.
void loadFacebookPhoto(SocialPlayerInfo player, PhotoLoad photo, const GameServiceSocial::OnLoadPlayerInfo& callback) {
  if (!Account::IsLoggedInFacebook()) return callback(GameServiceResult::LoginRequired, player);
  if (photo == PhotoLoad::None || player.photo) return callback(GameServiceResult::Succeeded, player);
  const char* size = photo == PhotoLoad::HiRes ? "512" : "128";
  const std::string path = player.id + "/picture?type=square&height=" + size + "&width=" + size;
  Host<SocialNetwork>().Picture(path, [=](const Ptr<Texture>& picture) mutable {
    player.photo = picture;
    callback(GameServiceResult::Succeeded, player);
  });
}

}  // namespace

// --- Achievements and leaderboards

void GameServiceAchievements::ShowAchievementsUI() { Host<PlatformGames>().ShowAchievements(); }

void GameServiceAchievements::UnlockAchievement(const std::string& id, const OnAchievementChanged& callback) {
  Host<PlatformGames>().Unlock(id, later(callback));
}

// The caller names the total, but the service is told the difference, so the present count has to
// be loaded first. With 4 steps done and `currentStep` 7, it is incremented by 3.
void GameServiceAchievements::ProgressAchievement(const std::string& id, std::int32_t currentStep,
                                                  const OnAchievementChanged& callback) {
  Host<PlatformGames>().LoadAchievements([=](const std::vector<PlatformGames::Achievement>& all) {
    const auto known = std::ranges::find(all, id, &PlatformGames::Achievement::Id);
    // An unknown id changes nothing, but the caller still gets his callback.
    if (known == all.end()) return post(callback);
    Host<PlatformGames>().Increment(id, currentStep - known->CurrentSteps, later(callback));
  });
}

void GameServiceLeaderboards::ShowLeaderboardUI(const std::string& id) { Host<PlatformGames>().ShowLeaderboard(id); }

void GameServiceLeaderboards::SubmitScore(const std::string& id, double score, const Callback<>& callback) {
  Host<PlatformGames>().SubmitScore(id, Math::ToInt<std::int64_t>(score), later(callback));
}

// --- Players

bool GameServiceSocial::IsLoggedIn() { return Account::IsLoggedInGameService(); }
bool GameServiceSocial::IsFBFriendsListGranted() { return Account::IsFBPermissionGranted("user_friends"); }

// Without a Facebook login the empty player is passed on. Its default `socialType` isn't Facebook,
// so LoadPlayerInfo asks the platform's service.
void GameServiceSocial::LoadMyInfo(PhotoLoad photo, const OnLoadPlayerInfo& callback) {
  if (!Account::IsLoggedInFacebook()) return LoadPlayerInfo({}, photo, callback);
  Host<SocialNetwork>().Graph(HttpMethod::Post, "/me?fields=name", [=](const Maybe<std::string>& answer) {
    // An unreadable answer only leaves the name empty; the photo is still loaded by the user id.
    const std::string name = textIn(json::parse(answer.OrEmpty(), nullptr, false), "name");
    LoadPlayerInfo({Account::GetFBUserId(), name, {}, SocialType::Facebook}, photo, callback);
  });
}

// On the platform's way the name comes first and the photo after it. Without a name the result is
// Failed and no photo is asked for.
void GameServiceSocial::LoadPlayerInfo(const SocialPlayerInfo& player, PhotoLoad photo,
                                       const OnLoadPlayerInfo& callback) {
  if (player.socialType == SocialType::Facebook) return loadFacebookPhoto(player, photo, callback);
  if (!IsLoggedIn()) return callback(GameServiceResult::LoginRequired, player);
  Host<PlatformGames>().GetPlayerName([=](const Maybe<std::string>& name) {
    if (!name) return callback(GameServiceResult::Failed, player);
    SocialPlayerInfo known = player;
    known.name = *name;
    if (photo == PhotoLoad::None) return callback(GameServiceResult::Succeeded, known);
    Host<PlatformGames>().GetPlayerPhoto(photo == PhotoLoad::HiRes, [=](const Ptr<Texture>& picture) mutable {
      known.photo = picture;
      post([=] { callback(GameServiceResult::Succeeded, known); });
    });
  });
}

void GameServiceSocial::LoadFriendsList(const OnLoadFriendsList& callback) {
  if (Account::IsLoggedInFacebook()) return LoadFBFriendsList({}, callback);
  if (!IsLoggedIn()) return callback(GameServiceResult::LoginRequired, Friends());
  // The platform's service has no friends to offer, so this succeeds with a null list rather than
  // an empty one. Callers must check for it.
  post([=] { callback(GameServiceResult::Succeeded, Friends()); });
}

// The permission is looked up after the token has been refreshed. If it is missing, the known
// friends come back unchanged.
void GameServiceSocial::LoadFBFriendsList(const Friends& known, const OnLoadFriendsList& callback) {
  if (!Account::IsLoggedInFacebook()) return callback(GameServiceResult::LoginRequired, known);
  Host<SocialNetwork>().RefreshToken([=] {
    if (!IsFBFriendsListGranted()) return callback(GameServiceResult::PermissionRequired, known);
    Host<SocialNetwork>().Graph(HttpMethod::Get, "/me/friends?fields=id,name", [=](const Maybe<std::string>& answer) {
      std::vector<SocialPlayerInfo> friends;
      if (answer) {
        // With 2 known friends and 3 in the answer the list has 5 entries. Duplicates aren't
        // removed.
        friends = known.OrEmpty();
        addFriends(answer, friends);
      }
      callback(GameServiceResult::Succeeded, friends);
    });
  });
}

// An answer that can't be read still counts as Succeeded, with an empty list.
void GameServiceSocial::LoadFBInvitableFriendsList(const OnLoadFriendsList& callback) {
  if (!Account::IsLoggedInFacebook()) return callback(GameServiceResult::LoginRequired, Friends());
  constexpr const char* path = "/me/invitable_friends?fields=id,name,picture.width(128).height(128).type(normal)";
  Host<SocialNetwork>().Graph(HttpMethod::Get, path, [=](const Maybe<std::string>& answer) {
    std::vector<SocialPlayerInfo> friends;
    addFriends(answer, friends);
    callback(GameServiceResult::Succeeded, friends);
  });
}

// A null list stays null, and an empty one stays empty. The players get no name, and the default
// `socialType` sends them to the platform's service in LoadPlayerInfo.
GameServiceSocial::Friends GameServiceSocial::ConvertSocialPlayerInfoList(const Maybe<std::vector<std::string>>& ids) {
  if (!ids) return {};
  std::vector<SocialPlayerInfo> players;
  for (const std::string& id : *ids) players.push_back({.id = id});
  return players;
}

}  // namespace Norvik
