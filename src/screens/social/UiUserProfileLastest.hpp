#pragma once

#include <array>
#include <vector>

#include "engine/OrderedMap.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "ui/UiGolfUserProfile.hpp"

// A match that a player has played, and who the other players were.
struct UiUserProfileBattleHistoryData {
  using Details = OrderedMap<std::int64_t, Maybe<PinewickCommon::UserSocialDetail>>;
  Details SocialDetails;
  PinewickCommon::ProfileBattleHistory historyData;
  std::int64_t currentTargetUid = 0;
};

class UiUserProfileBattleHistoryCell : public ListRowOf<UiUserProfileBattleHistoryData> {
 public:
  Ref<Image> mainBg;
  Ref<Image> colorFrame;     // has a colour for how the match ended
  Ref<Image> gameModeFrame;  // shows which sort of match it was
  Ref<Image> rankImage;      // shows the player's place, or that he gave up
  Ref<Label> gameModeDescription, agoDescription;
  Ref<Label> tourInfo;  // the parameter "0" is the tour
  Ref<UiGolfUserProfile> currentTargetProfile;
  std::array<Ref<UiGolfUserProfile>, 3> otherPlayerTextures;
  Ref<SceneObject> friendModeIcon;
  FIELDS(mainBg, colorFrame, gameModeFrame, rankImage, gameModeDescription, agoDescription, tourInfo,
         currentTargetProfile, otherPlayerTextures, friendModeIcon)

  void UpdateItemData(const Ptr<UiUserProfileBattleHistoryData>& data) override;
  // The mode whose name is shown. Modes that are played alike have one name.
  static PinewickCommon::ZRGameMode FilterGameMode(PinewickCommon::ZRGameMode mode);

  void OnWake() override;

 private:
  void showPlayers(const UiUserProfileBattleHistoryData& data);
  void showOwnPicture();
};

// Lists the last matches of a player, the newest first.
class UiUserProfileLastest : public Component {
 public:
  Ref<Label> battleInfo;  // duels: the parameters "0", "1" and "2" are matches, victories and their share
  Ref<RecyclingList> infiniteScroll;
  Template<UiUserProfileBattleHistoryCell> itemBase;
  Ref<Label> emptyText;
  FIELDS(battleInfo, infiniteScroll, itemBase, emptyText)

  void Initialize(const PinewickCommon::PlayerProfile& profile, std::int64_t currentTargetUid,
                  const UiUserProfileBattleHistoryData::Details& details);
  // Shows or hides the matches. They stay hidden until it is known who played in them.
  void ShowScrollView(bool show);
};
