#pragma once

#include <cstdint>

#include "engine/Tasks.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/UserProfileView.hpp"

// Shows on the home screen now and then that a friend is online, and keeps the list of friends fresh.
class UiHomeFriendOnlineNoticeView : public Component {
 public:
  using SelectDepth = UiMenu_HomeModel::SelectDepth;

  Ref<UserProfileView> root;
  float refreshSec = 30;
  float visibleDelaySec = 1;  // seconds after the screen has opened
  std::int32_t popupOffSec = 10;
  bool useDepth = false;  // whether the notice only comes on one screen of the Home tab
  SelectDepth selectDepth = SelectDepth::ModeSelect;
  FIELDS(root, refreshSec, visibleDelaySec, popupOffSec, useDepth, selectDepth)

  void OnEnable() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  void listChanged();
  void show();
  void refresh();
  void friendListReq(bool isCheckedCountZero) const;
  bool isPlaceRight() const;
  void hide() { root->SetActive(false); }

  std::int64_t _lastUid = 0;  // the friend who was shown last
  Subscription _off, _refresh, _throttle;
};
