#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/battle/GameResult.hpp"

class UiClanIconView;
class UiGolfUserProfile;
class UiUserProfileItemView;

// Shows what a player had in the bag in a match: clubs and ball, and on which hole.
class UiIngameUserBagInfo : public SingletonMono<UiIngameUserBagInfo> {
 public:
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;
  using UserSocialDetail = PinewickCommon::UserSocialDetail;
  using Clubs = std::vector<PinewickRTNetClass::ZRUserItem>;

  UiIngameUserBagInfo() { m_DontDestroy = false; }

  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Label> userName;
  Ref<UiClanIconView> uiClanIconView;
  std::vector<Ref<UiUserProfileItemView>> userProfileItemView{9};  // the last one shows the ball
  Ref<Label> courseNameLocal, holeInfo;
  Ref<Button> closeButton;
  FIELDS(uiGolfUserProfile, userName, uiClanIconView, userProfileItemView, courseNameLocal, holeInfo, closeButton)

  void OpenPopup(const Maybe<ZRGameResult>& result, const Maybe<UserSocialDetail>& player);
  void ClosePopup() { SetActive(false); }

  // The clubs of a bag, each once.
  static Clubs ClubsOf(const PinewickRTNetClass::ResultEquipItem& equipment);

  void OnWake() override { Listen(closeButton->Clicked, &UiIngameUserBagInfo::ClosePopup); }

 private:
  void showPlayer(const UserSocialDetail& player);
  void showBag(const ZRGameResult& result);
};

// Opens that popup, which is made when it is first asked for.
class UiIngameUserBagInfoButton : public Component {
 public:
  Template<UiIngameUserBagInfo> uiIngameUserBagInfoTemplate;
  FIELDS(uiIngameUserBagInfoTemplate)

  void OnClickUserBagInfoButton(const Maybe<PinewickRTNetClass::ZRGameResult>& result,
                                const Maybe<PinewickCommon::UserSocialDetail>& player);
};
