#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "ui/UiGolfUserProfile.hpp"

namespace PinewickCommon {
struct Friend;
}
namespace PinewickRTNetClass {
struct ZRPlayerInfo;
}

// A seat in a room of friends: shows who sits there, or that somebody is awaited. A tap opens the player's profile.
class UserProfileView : public Component {
 public:
  Ref<UiGolfUserProfile> profileObject;
  Ref<Label> nickName, state;
  Ref<SceneObject> loadingObject, emptyObject;
  Ref<Button> button;
  Ref<SceneObject> emoticonSpawnTr;
  FIELDS(profileObject, nickName, state, loadingObject, emptyObject, button, emoticonSpawnTr)

  void ShowMe();
  void SetProfile(std::int64_t uid);  // asks the server who that is
  void SetProfile(const PinewickRTNetClass::ZRPlayerInfo& player);
  void SetFriend(const PinewickCommon::Friend& record);
  void SetStateTextTerm(const std::string& term);  // hides the text when there is no term
  void SetActiveLoadingObject(bool show, std::int64_t uid);
  std::int64_t Uid() const { return _uid; }  // 0 for nobody
  const Ref<SceneObject>& EmoticonSpawnTr() const { return emoticonSpawnTr; }

  void OnWake() override;
  void OnEnable() override { emptyObject->SetActive(false); }
  void OnDisable() override;

 private:
  void showDetail(std::int64_t player, const PinewickCommon::UserSocialDetail& detail);
  void showPicture(std::int64_t player, const std::string& photo, const std::string& nation, std::int32_t frame);

  std::int64_t _uid = 0;
  std::int64_t _asked = 0;
};
