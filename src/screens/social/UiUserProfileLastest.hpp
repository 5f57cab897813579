#pragma once

#include <array>
#include <vector>

#include "engine/OrderedMap.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "ui/UiGolfUserProfile.hpp"

// A match that a player has played, and who the others were.
struct UiUserProfileBattleHistoryData {
  using Details = OrderedMap<std::int64_t, Maybe<PinewickCommon::UserSocialDetail>>;
  Details SocialDetails;
  PinewickCommon::ProfileBattleHistory historyData;
  std::int64_t currentTargetUid = 0;
};

class UiUserProfileBattleHistoryCell : public ListRowOf<UiUserProfileBattleHistoryData> {
 public:
  Ref<Image> mainBg;
  Ref<Image> colorFrame;     // how he came off
  Ref<Image> gameModeFrame;  // which sort of match it was
  Ref<Image> rankImage;      // his place, or that he gave up
  Ref<Label> gameModeDescription, agoDescription;
  Ref<Label> tourInfo;  // with the parameter "0"
  Ref<UiGolfUserProfile> currentTargetProfile;
  std::array<Ref<UiGolfUserProfile>, 3> otherPlayerTextures;
  Ref<SceneObject> friendModeIcon;
  FIELDS(mainBg, colorFrame, gameModeFrame, rankImage, gameModeDescription, agoDescription, tourInfo,
         currentTargetProfile, otherPlayerTextures, friendModeIcon)

  void UpdateItemData(const Ptr<UiUserProfileBattleHistoryData>& data) override;
  // Modes that are played alike have one name.
  static PinewickCommon::ZRGameMode FilterGameMode(PinewickCommon::ZRGameMode mode);

  void OnWake() override;

 private:
  void showPlayers(const UiUserProfileBattleHistoryData& data);
  void showOwnPicture();
};

// The last matches of a player, the newest first.
class UiUserProfileLastest : public Component {
 public:
  Ref<Label> battleInfo;  // duels, with the parameters "0" played, "1" won and "2" the share
  Ref<RecyclingList> infiniteScroll;
  Template<UiUserProfileBattleHistoryCell> itemBase;
  Ref<Label> emptyText;
  FIELDS(battleInfo, infiniteScroll, itemBase, emptyText)

  void Initialize(const PinewickCommon::PlayerProfile& profile, std::int64_t currentTargetUid,
                  const UiUserProfileBattleHistoryData::Details& details);
  // Nothing is said of his matches before it is known who played in them.
  void ShowScrollView(bool show);
};
