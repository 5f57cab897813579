#pragma once

#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/Toggle.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

// A friend in a list: who he is, what he does, and how the matches against him went. Where friends are chosen for a
// match, the row has a check box.
class FriendElementView : public ListRowOf<FriendElementData> {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Image> onlineImage, offlineImage;
  Ref<Label> nameText, playState;
  Ref<Label> records;  // the parameters are "streak", "win" and "lose"
  Ref<Toggle> toggle;
  Ref<Label> toggleMark;
  Ref<Button> button;
  Ref<SceneObject> newFriend;
  Ref<Image> leagueIcon;
  Ref<UiClanIconView> clanIcon;
  bool useProfile = true;  // a tap opens the profile, and doesn't use the check box
  FIELDS(golfUserProfile, onlineImage, offlineImage, nameText, playState, records, toggle, toggleMark, button,
         newFriend, leagueIcon, clanIcon, useProfile)

  void UpdateItemData(const Ptr<FriendElementData>& data) override;

  void OnWake() override;

 private:
  void showPicture(const PinewickCommon::Friend& record);
  void showRecords(const PinewickCommon::Friend& record);
  void check(bool isOn);
  void tap();

  Ptr<FriendElementData> _savedData;
  std::string _photo;  // address of the picture that is shown
  Subscription _checked;
};
